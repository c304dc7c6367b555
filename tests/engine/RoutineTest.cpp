/*
 * Runs small coroutines and writes down in a string, letter by letter, in which order their steps
 * and clean-ups happen. Routines owns and starts them, Pass moves the game time on frame by frame,
 * and this resumes those whose wait is over. A Witness inside a coroutine tells when its frame is
 * destroyed, be it by a normal end, a stop or the end of the owner. Much of it concerns stops that
 * come at awkward times: from the routine itself, from another one or during clean-up.
 */
#include <doctest/doctest.h>

#include <stdexcept>
#include <string>

#include "engine/scene/Routine.h"

using namespace quillow;

namespace {

// A frame lasts 0.1 s unless told otherwise.
void Pass(int frames, double seconds = 0.1)
{
    while (frames-- > 0) gameTime.Step(seconds);
}

// Adds a letter when its coroutine ends, in whatever way.
struct Witness {
    Witness(std::string& story, char letter) : story(story), letter(letter) {}
    ~Witness() { story += letter; }
    std::string& story;
    char letter;
};

Task<> CoForever(std::string& story, char letter)
{
    const Witness witness(story, letter);
    for (;;) co_await NextFrame();
}

Task<int> CoAdd(int a, int b)
{
    co_await NextFrame();
    co_return a + b;
}

Task<int> CoFail()
{
    co_await NextFrame();
    throw std::runtime_error("no such popup");
}

struct Fixture {
    Routines routines;
    std::string story;
};

}  // namespace

TEST_CASE_FIXTURE(Fixture, "the first step runs inside the start, the others after their waits")
{
    // The lambdas here take what they need as parameters, which live in the coroutine's frame.
    // Captures would live in the lambda object and be gone if that ended before the coroutine.
    const auto work = [](std::string& story) -> Task<> {
        story += '1';
        co_await NextFrame();
        story += '2';
        co_await Seconds(0.25);
        story += '3';
        co_await Seconds(0);
        story += '4';
    };
    routines.Start(work(story));
    // The wait of 0.25 s starts at 0.1 s and is over at 0.35 s, so "3" comes with the frame at 0.4
    // s. Seconds(0) still waits for one more frame.
    const char* after[] = {"1", "12", "12", "12", "123", "1234"};
    for (const char* expected : after) {
        CHECK(story == expected);
        Pass(1);
    }
}

TEST_CASE_FIXTURE(Fixture, "tasks hand their results and errors to who awaits them")
{
    const auto work = [](std::string& story) -> Task<> {
        story += std::to_string(co_await CoAdd(2, 3));
        try {
            co_await CoFail();
        } catch (const std::exception& error) {
            story += error.what();
        }
    };
    routines.Start(work(story));
    // One frame for CoAdd, one for CoFail.
    Pass(2);
    CHECK(story == "5no such popup");
}

TEST_CASE_FIXTURE(Fixture, "an error that nobody catches ends its routine only")
{
    // The handler is static and so shared with all other tests; the old one is put back at the
    // end.
    const auto onError = std::exchange(Routines::onError, [this](std::exception_ptr) { story += 'e'; });
    const auto work = []() -> Task<> { co_await CoFail(); };
    routines.Start(work());
    const Routine other = routines.Start(CoForever(story, 'x'));
    // Failing routines before and after the endless one, which must survive both.
    routines.Start(work());
    Pass(2);
    CHECK(story == "ee");
    CHECK(other.IsRunning());
    Routines::onError = onError;
}

TEST_CASE_FIXTURE(Fixture, "routines end with their owner, with all clean-up")
{
    {
        Routines owner;
        owner.Start(CoForever(story, 'a'));
        const auto outer = [](std::string& story) -> Task<> {
            const Witness witness(story, 'o');
            co_await CoForever(story, 'i');
        };
        owner.Start(outer(story));
        Pass(2);
        CHECK(story.empty());
    }
    // Ended in the order of their start, and inside a routine the awaited task goes before the one
    // that awaits it: "i", then "o".
    CHECK(story == "aio");
    // Nothing that was destroyed may still be waiting for this frame.
    Pass(1);
}

TEST_CASE_FIXTURE(Fixture, "who waits for a stopped routine goes on")
{
    const Routine waited = routines.Start(CoForever(story, 'a'));
    const auto wait = [](Routine waited, std::string& story) -> Task<> {
        co_await Finished(waited);
        story += 'f';
    };
    routines.Start(wait(waited, story));
    Pass(3);
    CHECK(story.empty());
    waited.Stop();
    // A stop from outside cleans up at once, but whoever waited for the routine goes on with the
    // next frame.
    CHECK(story == "a");
    CHECK_FALSE(waited.IsRunning());
    // Stopping twice does no harm.
    waited.Stop();
    Pass(1);
    CHECK(story == "af");
}

TEST_CASE_FIXTURE(Fixture, "a routine that stops itself runs on to its next wait")
{
    const auto work = [](Routines& own, std::string& story) -> Task<> {
        const Witness witness(story, 'w');
        co_await NextFrame();
        own.StopAll();
        story += 'e';
        // Here the stopped routine ends: its Witness speaks and "X" is never reached.
        co_await CoAdd(1, 1);
        story += 'X';
    };
    routines.Start(work(routines, story));
    Pass(3);
    CHECK(story == "ew");

    const auto atOnce = [](Routines& own, std::string& story) -> Task<> {
        // Stopped within its own first step; as it never waits, it runs through to its end.
        own.StopAll();
        story += 'n';
        co_return;
    };
    routines.Start(atOnce(routines, story));
    CHECK(story == "ewn");
}

TEST_CASE_FIXTURE(Fixture, "a routine may destroy its owner")
{
    auto owner = std::make_unique<Routines>();
    // Takes the pointer by reference, so that the routine can destroy the very object that runs
    // it.
    const auto work = [](std::unique_ptr<Routines>& owner, std::string& story) -> Task<> {
        const Witness witness(story, 'w');
        co_await NextFrame();
        owner.reset();
        story += 'd';
        co_await NextFrame();
        story += 'X';
    };
    owner->Start(CoForever(story, 'a'));
    owner->Start(work(owner, story));
    Pass(3);
    // "d" comes first: even the clean-up of the other routine is put off until the running one
    // reaches its next wait.
    CHECK(story == "daw");
}

TEST_CASE_FIXTURE(Fixture, "a routine stops another that is due in the same frame")
{
    Routines others;
    const auto stop = [](Routines& others, std::string& story) -> Task<> {
        co_await NextFrame();
        others.StopAll();
        story += 's';
    };
    const auto late = [](std::string& story) -> Task<> {
        const Witness witness(story, 'l');
        co_await NextFrame();
        story += 'X';
    };
    others.Start(CoForever(story, 'a'));
    routines.Start(stop(others, story));
    // Started after the stopping routine, so it is still due in that frame when it gets stopped,
    // and must not add "X".
    others.Start(late(story));
    Pass(2);
    CHECK(story == "sal");
}

TEST_CASE_FIXTURE(Fixture, "a routine is stopped by one that it starts")
{
    const auto inner = [](Routines& routines, std::string& story) -> Task<> {
        routines.StopAll();
        story += 'i';
        co_await NextFrame();
        story += 'X';
    };
    const auto outer = [](Routines& routines, std::string& story, auto inner) -> Task<> {
        co_await NextFrame();
        routines.Start(inner(routines, story));
        story += 'o';
        co_await NextFrame();
        story += 'Y';
    };
    routines.Start(outer(routines, story, inner));
    Pass(4);
    // Both were stopped by the inner one. Each still finishes its current step, and neither gets
    // past its next wait.
    CHECK(story == "io");
}

TEST_CASE_FIXTURE(Fixture, "clean-up may stop and start routines")
{
    struct Closer {
        Routines& routines;
        std::string& story;
        ~Closer()
        {
            // Stops the endless routine too, which gives the "a". The farewell is started after
            // this and must live on to add "g".
            routines.StopAll();
            const auto farewell = [](std::string& story) -> Task<> {
                story += 'f';
                co_await NextFrame();
                story += 'g';
            };
            routines.Start(farewell(story));
        }
    };
    const auto work = [](Routines& routines, std::string& story) -> Task<> {
        const Closer closer{routines, story};
        for (;;) co_await NextFrame();
    };
    const Routine first = routines.Start(work(routines, story));
    routines.Start(CoForever(story, 'a'));
    Pass(1);
    first.Stop();
    CHECK(story == "af");
    Pass(1);
    CHECK(story == "afg");
}

TEST_CASE_FIXTURE(Fixture, "answers and conditions resume on the next frame")
{
    const Answer<int> answer;
    int falling = 3;
    // The answer is taken by value, yet Give on the test's own object reaches it: copies share one
    // result.
    const auto work = [](Answer<int> answer, int& falling, std::string& story) -> Task<> {
        story += std::to_string(co_await answer.Wait());
        co_await Until([&] { return falling == 0; });
        story += 'd';
    };
    routines.Start(work(answer, falling, story));
    Pass(2);
    answer.Give(7);
    // Give alone resumes nobody; that is left to the next frame.
    CHECK(story.empty());
    Pass(2);
    CHECK(story == "7");
    falling = 0;
    Pass(1);
    CHECK(story == "7d");
}

TEST_CASE_FIXTURE(Fixture, "parameters go when the work is done, not with the owner")
{
    // The parameter belongs to the coroutine's frame, which goes when the work ends although
    // routines still exists.
    const auto work = [](std::unique_ptr<Witness>) -> Task<> { co_await NextFrame(); };
    routines.Start(work(std::make_unique<Witness>(story, 'p')));
    CHECK(story.empty());
    Pass(1);
    CHECK(story == "p");
}

TEST_CASE_FIXTURE(Fixture, "work that never waits costs no stack")
{
    const auto immediate = []() -> Task<int> { co_return 1; };
    int sum = 0;
    const auto work = [](auto immediate, int& sum) -> Task<> {
        // If every return to the awaiting task took a nested call, this many rounds would overflow
        // the stack. As nothing waits, the sum is complete when Start returns.
        for (int i = 0; i < 200000; ++i) sum += co_await immediate();
    };
    routines.Start(work(immediate, sum));
    CHECK(sum == 200000);
}
