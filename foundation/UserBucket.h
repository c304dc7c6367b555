#pragma once

namespace quillow {

// Parts the players into groups for tests: always the same group of so many for the same device.
class UserBucket {
public:
    static int GetUniqueIndex(int max);
};

// Another division, independent of the first.
class UserUniqueIndex {
public:
    static int GetUniqueIndex(int max);
};

}  // namespace quillow
