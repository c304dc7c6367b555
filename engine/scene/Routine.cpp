#include "engine/scene/Routine.h"

#include <map>
#include <string>

#include "engine/data/AtReset.h"
#include "engine/data/Log.h"

namespace quillow {
namespace {

int depth = 0;                            // Calls of Run on the stack.
std::vector<Task<>> stopped;              // Kept while one of them may be on the stack.
std::map<std::string, double> returning;  // Errors, with the second in which they last came.
const AtReset atReset([] { returning.clear(); });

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

std::string ReportLostError(std::exception_ptr error)
{
    std::string text = "unknown";
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& e) {
        text = e.what();
    } catch (...) {
    }
    const double now = realTime.Now();
    std::erase_if(returning, [&](const auto& entry) { return entry.second < now - 1; });
    if (!returning.insert_or_assign(text, now).second) return "";
    const std::string line = "An error that nobody handled: " + text;
    EngineLog::Write(LogKind::Exception, line);
    return line;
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
