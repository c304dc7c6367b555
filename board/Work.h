#pragma once

namespace quillow {

// Counts a routine that still changes the board, for as long as it runs.
class Work {
public:
    explicit Work(int& count) : count(count) { ++count; }
    Work(const Work&) = delete;
    ~Work() { --count; }

private:
    int& count;
};

}  // namespace quillow
