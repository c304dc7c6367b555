// As long as it lives, no file can grow beyond some bytes.
#pragma once
#include <signal.h>
#include <sys/resource.h>

namespace quillow {

class FullDisk {
public:
    explicit FullDisk(rlim_t room = 0) : whenReached(signal(SIGXFSZ, SIG_IGN))
    {
        getrlimit(RLIMIT_FSIZE, &before);
        const rlimit tight{room, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &tight);
    }
    FullDisk(const FullDisk&) = delete;
    ~FullDisk()
    {
        setrlimit(RLIMIT_FSIZE, &before);
        signal(SIGXFSZ, whenReached);
    }

private:
    rlimit before{};
    sighandler_t whenReached;
};

}  // namespace quillow
