// Room for the pictures of the first screens.
#pragma once

namespace quillow {

class Memory {
public:
    // A program's first use of memory takes far longer than any later one. Lets another thread go first, while the
    // window opens, so that no frame has to wait for it. To be called before there are other threads.
    static void WarmUp();
};

}  // namespace quillow
