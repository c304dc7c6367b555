// Routines: code that runs over many frames but reads as if it ran in one go.
//
//  Task<> BoardView::CoCrush(Point cell) {
//    PlayCrush(cell);
//    co_await Seconds(0.3);
//    co_await Until([this] { return fallingBlocks == 0; });
//    score += co_await CoCountStars();     // a task with a result
//  }
//  routines.Start(CoCrush(cell));          // ends with its owner at the latest
//
// After its first step a coroutine is resumed by Clock::Step and by nothing else, so no callback,
// destructor or event handler ever has a routine running in the middle of its own work.
#pragma once
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace quillow {

template <class T = void>
class Task;

namespace detail {

struct PromiseBase {
    std::coroutine_handle<> awaiting = std::noop_coroutine();
    std::exception_ptr error;

    struct ReturnToAwaiting {
        bool await_ready() noexcept { return false; }
        template <class Promise>
        std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> finished) noexcept
        {
            return finished.promise().awaiting;
        }
        void await_resume() noexcept {}
    };

    std::suspend_always initial_suspend() noexcept { return {}; }
    ReturnToAwaiting final_suspend() noexcept { return {}; }
    void unhandled_exception() { error = std::current_exception(); }
};

template <class T>
struct Promise : PromiseBase {
    std::optional<T> result;
    Task<T> get_return_object() { return Task<T>(std::coroutine_handle<Promise>::from_promise(*this)); }
    void return_value(T value) { result.emplace(std::move(value)); }
    T TakeResult() { return std::move(*result); }
};

template <>
struct Promise<void> : PromiseBase {
    Task<void> get_return_object();
    void return_void() {}
    void TakeResult() {}
};

}  // namespace detail

// Work that may take many frames. It begins when it is awaited or started; destroying it ends it
// wherever it waits.
template <class T>
class [[nodiscard]] Task {
public:
    using promise_type = detail::Promise<T>;

    explicit Task(std::coroutine_handle<promise_type> coroutine) : coroutine(coroutine) {}
    Task(Task&& other) noexcept : coroutine(std::exchange(other.coroutine, nullptr)) {}
    ~Task()
    {
        if (coroutine) coroutine.destroy();
    }

    void Start() { coroutine.resume(); }
    bool IsDone() const { return !coroutine || coroutine.done(); }
    T Result()
    {
        if (auto error = coroutine.promise().error) std::rethrow_exception(error);
        return coroutine.promise().TakeResult();
    }

    // co_await task: its first step runs at once; the awaiting coroutine goes on when it is done.
    bool await_ready() const { return false; }
    bool await_suspend(std::coroutine_handle<> awaiting)
    {
        Start();
        if (IsDone()) return false;
        coroutine.promise().awaiting = awaiting;
        return true;
    }
    T await_resume() { return Result(); }

private:
    std::coroutine_handle<promise_type> coroutine;
};

inline Task<void> detail::Promise<void>::get_return_object()
{
    return Task<void>(std::coroutine_handle<Promise>::from_promise(*this));
}

// Writes one log line and returns it; none while the same error comes back all the time, as those of each frame do.
std::string ReportLostError(std::exception_ptr error);

// Refers to a started routine, which may be gone already.
class Routine {
public:
    Routine() = default;
    bool IsRunning() const;

    // The routine never gets past the point where it waits. One that stops itself runs on to there.
    void Stop() const;

private:
    friend class Routines;
    explicit Routine(const std::shared_ptr<Task<>>& work) : work(work) {}

    std::weak_ptr<Task<>> work;
};

// The routines of one owner, usually a component. They end when it stops them or is destroyed.
class Routines {
public:
    Routines() = default;
    Routines(const Routines&) = delete;
    ~Routines() { StopAll(); }

    // Runs the first step of the work at once, the others on later frames.
    Routine Start(Task<> work);
    void StopAll();

    // Receives what a routine throws and does not catch; the other routines go on.
    static inline std::function<void(std::exception_ptr)> onError = ReportLostError;

private:
    std::vector<std::shared_ptr<Task<>>> running;
};

// For hooks and callbacks: what they throw is told like that of a routine, and the game goes on.
template <class Work>
void RunSafely(const Work& work)
{
    try {
        work();
    } catch (...) {
        Routines::onError(std::current_exception());
    }
}

// In seconds: sums of 1/60 must not cost a frame.
inline constexpr double timeTolerance = 1e-6;

// A source of steps to wait for: game time, real time, fixed steps, the end of the frame.
class Clock {
    struct Link {  // Of a ring.
        Link* previous = this;
        Link* next = this;
        Link() = default;
        Link(const Link&) = delete;
        ~Link() { Leave(); }
        void Leave()
        {
            previous->next = next;
            next->previous = previous;
            previous = next = this;
        }
        void JoinBefore(Link& other)
        {
            previous = other.previous;
            next = &other;
            previous->next = next->previous = this;
        }
    };

public:
    // A place in the clock's line. It is part of the waiting coroutine and leaves the line with it.
    struct Wait : Link {
        explicit Wait(Clock& clock) : clock(clock) {}
        bool await_ready() const { return false; }
        void await_suspend(std::coroutine_handle<> coroutine)
        {
            waiting = coroutine;
            JoinBefore(clock.line);
        }
        void await_resume() const {}
        Clock& clock;
        std::coroutine_handle<> waiting;
    };

    double Now() const { return now; }
    Wait NextStep() { return Wait(*this); }

    void Step(double seconds)
    {
        MoveOn(seconds);
        Resume();
    }

    // The two halves of a step: time passes; then every coroutine that was waiting goes on, first come first served.
    // Who begins to wait in between waits for the next step.
    void MoveOn(double seconds)
    {
        now += seconds;
        due.JoinBefore(line);
        line.Leave();
    }
    void Resume();

private:
    double now = 0;
    Link line, due;
};

inline Clock gameTime;    // Moves by the time scale.
inline Clock realTime;    // Moves always.
inline Clock endOfFrame;  // Resumes after layout, just before the frame is drawn.

inline Clock::Wait NextFrame(Clock& clock = gameTime)
{
    return clock.NextStep();
}

// NOLINTBEGIN(cppcoreguidelines-avoid-reference-coroutine-parameters): clocks outlive all routines.
inline Task<> Frames(int count, Clock& clock = gameTime)
{
    for (int i = 0; i < count; ++i) co_await NextFrame(clock);
}

// Waits at least one frame, even for 0 seconds.
inline Task<> Seconds(double seconds, Clock& clock = gameTime)
{
    const double end = clock.Now() + seconds - timeTolerance;
    do co_await clock.NextStep();
    while (clock.Now() < end);
}
// NOLINTEND(cppcoreguidelines-avoid-reference-coroutine-parameters)

template <class Condition>
Task<> Until(Condition condition)
{
    while (!condition()) co_await NextFrame();
}

inline Task<> Finished(Routine routine)
{
    while (routine.IsRunning()) co_await NextFrame();
}

// A result that a callback delivers later. Copies share it.
template <class T>
class Answer {
public:
    void Give(T result) const { *value = std::move(result); }
    Task<T> Wait() const { return WaitFor(value); }

private:
    static Task<T> WaitFor(std::shared_ptr<std::optional<T>> value)
    {
        while (!*value) co_await NextFrame();
        co_return **value;
    }
    std::shared_ptr<std::optional<T>> value = std::make_shared<std::optional<T>>();
};

}  // namespace quillow
