// For what must survive the death of the program at any moment.
#pragma once
#include <doctest/doctest.h>
#include <signal.h>
#include <sys/ptrace.h>
#include <sys/user.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <optional>

#include "engine/data/Preferences.h"

namespace quillow {

// The thread that saves doesn't live on in the new process, so it must have ended.
inline pid_t Fork()
{
    Preferences::WaitForDisk();
    return fork();
}

// A process of its own that does the work, and is stopped before that.
template <class Work>
pid_t StartStopped(const Work& work)
{
    const pid_t child = Fork();
    if (child == 0) {
        setpgid(0, 0);  // All its threads can be waited for by that.
        if (ptrace(PTRACE_TRACEME, 0, 0, 0) != 0) _exit(1);
        raise(SIGSTOP);
        work();
        _exit(0);
    }
    int status = 0;
    waitpid(child, &status, 0);
    REQUIRE(WIFSTOPPED(status));
    return child;
}

// Runs the work in a process of its own and kills that at the n-th stop of any of its threads, before or after a system
// call. True: it was killed, false: it came to its end first.
template <class Work>
bool RunAndKill(int stops, const Work& work)
{
    const pid_t child = StartStopped(work);
    ptrace(PTRACE_SETOPTIONS, child, 0, PTRACE_O_TRACECLONE);
    int status = 0;
    pid_t stopped = child;
    for (int i = 0; i < stops; ++i) {
        ptrace(PTRACE_SYSCALL, stopped, 0, 0);
        stopped = waitpid(-child, &status, __WALL);
        if (stopped == child && WIFEXITED(status)) return false;
    }
    kill(child, SIGKILL);
    while (waitpid(-child, &status, __WALL) > 0) {}
    return true;
}

#ifdef __x86_64__
// By work that answers with a bool. Nothing: it died of it, as sanitizers do with 1, at times after all was done.
enum class Told { Success, Nothing, Failure };

// Runs the work in a process of its own in which the n-th system call does nothing but fail.
// None: the work came to its end first.
template <class Work>
std::optional<Told> RunAndFail(int call, const Work& work)
{
    const pid_t child = StartStopped([&]() noexcept {
        for (const int deadly : {SIGSEGV, SIGABRT}) signal(deadly, SIG_DFL);
        _exit(int(work() ? Told::Success : Told::Failure));
    });
    int status = 0;
    const auto goOn = [&] {
        ptrace(PTRACE_SYSCALL, child, 0, 0);
        waitpid(child, &status, 0);
        return WIFSTOPPED(status);
    };
    const auto change = [&](auto register_, long long value) {
        user_regs_struct registers;
        ptrace(PTRACE_GETREGS, child, 0, &registers);
        registers.*register_ = static_cast<unsigned long long>(value);
        ptrace(PTRACE_SETREGS, child, 0, &registers);
    };
    for (int i = 0; i < 2 * call + 1; ++i)
        if (!goOn()) return std::nullopt;
    change(&user_regs_struct::orig_rax, -1);
    goOn();
    change(&user_regs_struct::rax, -EIO);
    ptrace(PTRACE_DETACH, child, 0, 0);
    waitpid(child, &status, 0);
    return WIFEXITED(status) ? Told(WEXITSTATUS(status)) : Told::Nothing;
}
#endif

}  // namespace quillow
