// For what must survive the death of the program at any moment.
#pragma once
#include <doctest/doctest.h>
#include <signal.h>
#include <sys/ptrace.h>
#include <sys/wait.h>
#include <unistd.h>

namespace quillow {

// Runs the work in a process of its own and kills that at its n-th stop before or after a system call.
// True: it was killed, false: it came to its end first.
template <class Work>
bool RunAndKill(int stops, const Work& work)
{
    const pid_t child = fork();
    if (child == 0) {
        if (ptrace(PTRACE_TRACEME, 0, 0, 0) != 0) _exit(1);
        raise(SIGSTOP);
        work();
        _exit(0);
    }
    int status = 0;
    waitpid(child, &status, 0);
    REQUIRE(WIFSTOPPED(status));
    for (int i = 0; i < stops; ++i) {
        ptrace(PTRACE_SYSCALL, child, 0, 0);
        waitpid(child, &status, 0);
        if (WIFEXITED(status)) return false;
    }
    kill(child, SIGKILL);
    waitpid(child, &status, 0);
    return true;
}

}  // namespace quillow
