/*
 * Checks helpers for weighted draws, stored dates, time texts, countdowns, reward counts and
 * reward flights. The first cases compare results with tables of inputs. The countdown and the
 * flight need the game loop, where 60 steps make a second, and collect their callbacks in a string
 * that shows when and in which order they ran.
 */
#include <doctest/doctest.h>

#include "engine/data/Preferences.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/ui/Label.h"
#include "foundation/CommonFunc.h"
#include "foundation/Item.h"

using namespace quillow;

TEST_CASE("a weighted draw gives missing shares to the first, ignored ones to the next")
{
    // The upper bound of a share belongs to it: 30 still draws index 0, while 30.01 falls to the
    // ignored index 1 and so goes to 2. A draw of 80.1 lies beyond the sum of 50 and 30 and falls
    // back to index 0. A draw of 0 gives index 0 even if its weight is 0.
    struct {
        std::vector<float> weights;
        int ignored;
        float drawn;
        int index;
    } const cases[] = {
        {{30, 30, 40}, 1, 30, 0}, {{30, 30, 40}, 1, 30.01f, 2}, {{30, 30, 40}, 1, 100, 2},  {{50, 30}, -1, 80, 1},
        {{50, 30}, -1, 80.1f, 0}, {{0, 0, 100}, -1, 0, 0},      {{0, 0, 100}, -1, 0.1f, 2},
    };
    for (const auto& [weights, ignored, drawn, index] : cases)
        CHECK(CommonFunc::GetChanceIndex(weights, ignored, drawn) == index);
}

TEST_CASE("a stored date that cannot be read is mended, a missing one is not written")
{
    using Missing = CommonFunc::Missing;
    Preferences::SetText("key", "rubbish");
    CHECK(CommonFunc::GetTime("key", Missing::IsSmallestDate) == smallestDate);
    CHECK(Preferences::GetText("key") == "01/01/0001 00:00:00");
    const DateTime now = smallestDate + std::chrono::seconds(7);
    // The extra 300 ms must be gone from the result, as the time is cut to whole seconds.
    DeviceClock::Stop(now + std::chrono::milliseconds(300));
    CHECK(CommonFunc::GetTime("absent") == now);
    CHECK_FALSE(Preferences::Has("absent"));
}

TEST_CASE("the time left is written as short as it can be")
{
    // Seconds are rounded to thousandths before the fraction is dropped: 3599.9994 becomes
    // 3599.999 and shows 59:59, 3599.9996 becomes a full hour. Hours and days appear once they are
    // reached.
    const std::pair<double, const char*> cases[] = {
        {0, "00:00"},       {59.4, "00:59"},     {3599.9994, "59:59"},   {3599.9996, "01:00:00"},
        {3725, "01:02:05"}, {86399, "23:59:59"}, {90061, "1D 01:01:01"},
    };
    for (const auto& [seconds, text] : cases) CHECK(CommonFunc::GetLeftTimeString(seconds) == text);
}

TEST_CASE("a countdown shows whole seconds and acts a second after 0")
{
    Label& label = Node::Root().AddChild("Label").Add<Label>();
    std::string story;
    double end = gameTime.Now() + 3.7;
    // Holds end by reference, so moving end later changes what a running countdown sees.
    const auto left = [&end] { return SpanOfSeconds(end - gameTime.Now()); };
    label.StartRoutine(CommonFunc::CoTimer(left, label, [&] { story += "end"; }));
    for (int second = 0; second < 4; ++second) {
        // Read before the frames pass: the routine writes its first text as soon as it starts.
        // With 3.7 s left that is 00:03, and the end comes when the rest has fallen to -0.3 s.
        story += label.text + " ";
        GameLoop::Steps(60);
    }
    CHECK(story == "00:03 00:02 00:01 00:00 end");
    end = gameTime.Now() + 9;
    label.StartRoutine(CommonFunc::CoTimer(left, label));
    end -= 60;  // The phone has slept.
    GameLoop::Steps(60);
    // The rest is now far below 0 but is shown as 0.
    CHECK(label.text == "00:00");
    label.text = "untouched";
    // With no time left at the start the callback runs inside StartRoutine and the label is not
    // written.
    label.StartRoutine(CommonFunc::CoTimer([] { return SpanOfSeconds(-1); }, label, [&] { story = "at once"; }));
    CHECK(story == "at once");
    CHECK(label.text == "untouched");
}

TEST_CASE("rewards tell their count")
{
    using Count = CommonFunc::Count;
    // Infinite hearts are counted in minutes and shown as whole hours from 60 on, so 150 gives 2h.
    // As a factor, a single item has no text, but a single coin keeps its 1.
    struct {
        Item item;
        Count count;
        const char* text;
    } const cases[] = {
        {{"infinity_heart", 59}, Count::Plain, "59m"}, {{"infinity_heart", 150}, Count::AsFactor, "2h"},
        {{"coin", 1}, Count::AsFactor, "1"},           {{"item_drill", 1}, Count::Plain, "1"},
        {{"item_drill", 1}, Count::AsFactor, ""},      {{"item_drill", 3}, Count::AsFactor, "x3"},
        {{"infinity_heart", 60}, Count::Plain, "1h"},
    };
    for (const auto& [item, count, text] : cases) CHECK(CommonFunc::GetItemText(item, count) == text);
}

TEST_CASE("a reward flies to its counter; a second flight ends the first")
{
    Node& icon = Node::Root().AddChild("Icon");
    std::string story;
    CommonFunc::GainMove(icon, {8, 4, 0}, [&] { story += "first "; });
    GameLoop::Steps(10);
    CHECK(story == "");
    CommonFunc::GainMove(icon, {2, 2, 0}, [&] { story += "second "; });
    // The second call runs the first callback before it returns, so no reward is lost. The icon is
    // inactive afterwards, and the case shows it again.
    CHECK(story == "first ");
    CHECK_FALSE(icon.IsActiveSelf());
    icon.SetActive(true);
    GameLoop::Steps(49);
    CHECK(story == "first second ");
    CHECK(icon.Position() == Vector3(2, 2, 0));
    CHECK(icon.LocalScale().x == doctest::Approx(0.5));
}
