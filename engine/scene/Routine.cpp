#include "engine/scene/Routine.h"

#include "engine/data/Log.h"

namespace quillow {
namespace {

int depth = 0;                // Calls of Run on the stack.
std::vector<Task<>> stopped;  // Kept while one of them may be on the stack.

template <class Step>
void Run(Step step)
{
    ++depth;
    step();
    if (--depth == 0 && !stopped.empty()) std::exchange(stopped, {}).clear();
}

Task<> Guard(Task<> work)
{
    try {
        Task<> own = std::move(work);  // So that it goes, with its parameters, as soon as it is done.
        co_await own;
    } catch (...) {
        Routines::onError(std::current_exception());
    }
}

}  // namespace

void ReportLostError(std::exception_ptr error)
{
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& e) {
        EngineLog::Write(LogKind::Exception, std::string("A routine ended with an error: ") + e.what());
    } catch (...) {
        EngineLog::Write(LogKind::Exception, "A routine ended with an unknown error");
    }
}

bool Routine::IsRunning() const
{
    const auto found = work.lock();
    return found && !found->IsDone();
}

void Routine::Stop() const
{
    const auto found = work.lock();
    if (!found) return;
    Task<> ended = std::move(*found);
    if (depth > 0) stopped.push_back(std::move(ended));
}

Routine Routines::Start(Task<> work)
{
    if (running.size() == running.capacity()) std::erase_if(running, [](auto& routine) { return routine->IsDone(); });
    auto routine = running.emplace_back(std::make_shared<Task<>>(Guard(std::move(work))));
    Run([&] { routine->Start(); });
    return Routine(routine);
}

void Routines::StopAll()
{
    for (auto& routine : std::exchange(running, {})) Routine(routine).Stop();
}

void Clock::Resume()
{
    while (due.next != &due) {
        auto& first = static_cast<Wait&>(*due.next);
        first.Leave();
        Run([&] { first.waiting.resume(); });
    }
}

}  // namespace quillow
