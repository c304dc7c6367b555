/*
 * Tests how the popup manager opens, queues, closes and answers popups, and how this mixes with
 * pages, the back key and the screen lock. The scripted tests call the manager, step the game loop
 * and compare the journal or the names of the open popups. Popups such as A finish their motion
 * within the call, while the Slow ones need several steps, which leaves room to act in the middle
 * of a motion. At the end a random player with a fixed seed mixes all these requests, also from
 * within hooks and callbacks, and each round must end with nothing open, locked or waiting.
 */
#include <doctest/doctest.h>
#include <fmt/ranges.h>

#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "engine/input/Input.h"
#include "engine/scene/Node.h"
#include "foundation/ScreenLock.h"
#include "tests/ui/PopupFixture.h"
#include "ui/EscapeButtonHandler.h"
#include "ui/PageHandler.h"
#include "ui/PageManager.h"
#include "ui/PageTransitions.h"

using namespace quillow;

namespace {

// A full key stroke and one step, so what the stroke sets off in that frame has happened on
// return.
void PressBack()
{
    Input::Press(Key::Back);
    Input::Release(Key::Back);
    GameLoop::Step();
}

}  // namespace

TEST_CASE_FIXTURE(PopupScene, "a popup tells of each step and answers once it is gone")
{
    PopupManager::Show("A", "hello", Noted("A"));
    // A takes no time to move, so the whole opening has run without a single step.
    CHECK(TakeJournal() == "A enters hello, A moves in, A is there");
    CHECK(PopupManager::CurrentPopup()->GetNode().name == "A");
    PopupManager::Close("bye");
    // The answer comes last, when the popup is gone, so a callback is free to open another one.
    CHECK(TakeJournal() == "A leaves, A moves out, A is gone, A answered bye");
    CHECK_FALSE(PopupManager::Contains("A"));
    // There is no template of this name: no popup comes, and the callback isn't called either.
    PopupManager::Show("Unknown", {}, Noted("Unknown"));
    CHECK(TakeJournal() == "");
}

TEST_CASE_FIXTURE(PopupScene, "what an answer has changed is saved at once")
{
    Preferences::Open(folder);
    PopupManager::Show("A", {}, [](const ScreenValue&) { Preferences::SetInt("answered", 1); });
    PopupManager::Close();
    // No Preferences::Close comes before this, so the value is found only if it was written when
    // the popup answered.
    Preferences::Open(folder);  // The program had died.
    CHECK(Preferences::Has("answered"));
    Preferences::Close();
}

TEST_CASE_FIXTURE(PopupScene, "queued popups follow one after another, after what a callback opens")
{
    PopupManager::Queue("A", {}, [](const ScreenValue&) { PopupManager::Show("D"); });
    PopupManager::Queue("B", {}, Noted("B"));
    PopupManager::Queue("A", {}, Noted("second A"));
    std::string shown;
    // A closes and its callback opens D, which goes ahead of the queue. B and the second A follow,
    // one for each close and step, and the fifth round finds nothing: "ADBA-". The same name may
    // wait in the queue while it is open.
    for (int i = 0; i < 5; ++i) {
        shown += PopupManager::CurrentPopup() ? PopupManager::CurrentPopup()->GetNode().name : "-";
        PopupManager::Close();
        GameLoop::Step();
    }
    CHECK(shown == "ADBA-");
}

TEST_CASE_FIXTURE(PopupScene, "what a callback opens and closes again holds up nobody")
{
    PopupManager::Show("A");
    // D comes and goes inside B's answer, while the outer Close is still at work. C must follow
    // all the same, on top of A, hence "AC".
    PopupManager::Show("B", {}, [](const ScreenValue&) {
        PopupManager::Show("D");
        PopupManager::Close();
    });
    PopupManager::Queue("C");
    PopupManager::Close();
    GameLoop::Step();
    CHECK(Open() == "AC");
}

TEST_CASE_FIXTURE(PopupScene, "a popup opened again from its own callback stays")
{
    // The inner Show asks for the very popup that is just answering. It passes no callback, so
    // this happens once.
    PopupManager::Show("A", {}, [](const ScreenValue&) { PopupManager::Show("A"); });
    PopupManager::Close();
    GameLoop::Step();
    REQUIRE(PopupManager::CurrentPopup());
    // Being current isn't enough: clean-up after the first closing must not have switched off the
    // popup that was opened anew.
    CHECK(PopupManager::CurrentPopup()->IsActivePopup());
}

TEST_CASE_FIXTURE(PopupScene, "while a popup moves, others are refused or wait, and the player is kept out")
{
    PopupManager::Show("SlowA", {}, Noted("A"));
    CHECK(PopupManager::IsChanging());
    CHECK(ScreenMultiLock::IsLock());
    // Show, Close and the back key are all without effect while SlowA moves in, and they aren't
    // made up for later: the journal holds only SlowA's first two entries.
    PopupManager::Show("B");
    PopupManager::Close();
    PressBack();
    CHECK(TakeJournal() == "SlowA enters , SlowA moves in");
    GameLoop::Steps(6);
    CHECK_FALSE(ScreenMultiLock::IsLock());
    PressBack();
    // A queued popup, unlike a shown one, is accepted during a motion. It waits until SlowA has
    // gone and answered.
    PopupManager::Queue("B");  // The last one is closing.
    GameLoop::Steps(7);
    CHECK(TakeJournal() ==
          "SlowA is there, SlowA escapes, SlowA leaves, SlowA moves out, SlowA is gone, "
          "A answered escaped, B enters , B moves in, B is there");
}

TEST_CASE_FIXTURE(PopupScene, "a common animation plays in place of the popups' own, where it wants to")
{
    struct Common : IGlobalPopupAnimation {
        Task<> AnimationIn() override
        {
            journal.push_back("all move in");
            co_return;
        }
        Task<> AnimationOut() override { co_return; }
        // Each direction is asked for separately and by name. A comes in with the common motion
        // but leaves with its own, and B uses its own.
        bool CanAnimateIn(const std::string& popupName) const override { return popupName == "A"; }
        bool CanAnimateOut(const std::string&) const override { return false; }
    };
    PopupManager::SetGlobalAnimation(std::make_shared<Common>());
    PopupManager::Show("A");
    PopupManager::Close();
    CHECK(TakeJournal() == "A enters , all move in, A is there, A leaves, A moves out, A is gone");
    PopupManager::Show("B");
    CHECK(TakeJournal() == "B enters , B moves in, B is there");
}

TEST_CASE_FIXTURE(PopupScene, "each popup lies above the one before")
{
    PopupManager::Show("A");
    PopupManager::Show("B");
    const auto orderOf = [](const char* name) {
        return Node::Root().FindNode("Popup Parent")->FindNode(name)->sortingOrder;
    };
    // The templates have a sorting order of 10, and the numbers fit the order below plus 10 plus
    // 1: 0 + 10 + 1 = 11, then 11 + 10 + 1 = 22.
    CHECK(orderOf("A") == 11);
    CHECK(orderOf("B") == 22);
}

TEST_CASE_FIXTURE(PopupScene, "a lower popup closes without taking the back key from the top one")
{
    PopupManager::Show("A", {}, Noted("A"));
    PopupManager::Show("B", {}, Noted("B"));
    PopupManager::CloseByName("A", "below");
    // An unlock without a lock must not upset the count, or the stroke below would not reach B as
    // it should.
    EscapeButtonHandler::Unlock();  // Once too often.
    TakeJournal();
    PressBack();
    CHECK(TakeJournal() == "B escapes, B leaves, B moves out, B is gone, B answered escaped");
}

TEST_CASE_FIXTURE(PopupScene, "closing all shows the queued ones in turn, closing at once drops them")
{
    PopupManager::Show("SlowA", {}, Noted("A"));
    PopupManager::Queue("B", {}, Noted("B"));
    GameLoop::Steps(10);
    // SlowA is open and B still waits. B isn't dropped: it is shown after SlowA and closed in its
    // turn with the same answer.
    PopupManager::CloseAll("all");
    GameLoop::Steps(10);
    CHECK(journal.back() == "B answered all");
    TakeJournal();
    PopupManager::Show("A", {}, Noted("A"));
    PopupManager::Show("C", {}, Noted("C"));
    PopupManager::Queue("B", {}, Noted("B"));
    PopupManager::CloseAllImmediate("now");
    // The sum leaves open which of the two answers first. The empty stack below shows that B
    // didn't move up.
    CHECK(std::ranges::count(journal, "C answered now") + std::ranges::count(journal, "A answered now") == 2);
    CHECK(PopupManager::GetPopupStackCount() == 0);
}

TEST_CASE_FIXTURE(PopupScene, "a clear answers all, also in the middle of a motion, and everything can open again")
{
    PopupManager::Show("A", {}, Noted("A"));
    PopupManager::Queue("B", {}, Noted("B"));
    PopupManager::Show("SlowC", {}, Noted("C"));
    // A is open, B waits and SlowC is halfway in. SlowC leaves without moving out, and the three
    // answers come after that, also for B, which was never shown.
    PopupManager::Clear();
    CHECK(TakeJournal().ends_with(
        "SlowC leaves, SlowC is gone, A answered nothing, B answered nothing, C answered nothing"));
    CHECK_FALSE(ScreenMultiLock::IsLock());
    PopupManager::Show("SlowC");
    // If the motion that was cut short still counted as running, this popup would be refused.
    GameLoop::Steps(10);
    CHECK(Open() == "SlowC");
}

TEST_CASE_FIXTURE(PopupScene, "who closes itself while another popup moves leaves after it, with its first answer")
{
    PopupManager::Show("A", {}, Noted("A"));
    PopupHandler& popup = *PopupManager::CurrentPopup();
    // C is queued while A is on top, so it waits behind A and not behind SlowB, which comes later.
    PopupManager::Queue("C");
    PopupManager::Show("SlowB");
    // Closing from the popup itself is remembered during a motion, where PopupManager::Close would
    // be ignored. The first answer stays, and A leaves once SlowB has arrived.
    popup.Close("first");
    popup.Close("second");
    CHECK(Open() == "ASlowB");
    GameLoop::Steps(7);
    CHECK(std::ranges::count(journal, "A answered first") == 1);
    CHECK(Open() == "SlowB");  // What waited behind the lower one doesn't cover the upper one.
    PopupManager::Close();
    GameLoop::Steps(7);
    CHECK(Open() == "C");
}

TEST_CASE_FIXTURE(PopupScene, "what waits behind a popup ends when the page leaves, also by that popup's answer")
{
    struct Page : PageHandler {};
    for (const char* name : {"Home", "Game"}) PageManager::Add(name, Node::Root().AddChild(name).Add<Page>());
    PageManager::SetTransition(std::make_shared<FadeTransition>(0.2));
    PageManager::ChangeImmediate("Home");
    // The order matters: the first round ends on the page Game, so the change to Home in the
    // second is a real one.
    for (const bool isByAnswer : {true, false}) {
        CAPTURE(isByAnswer);
        PopupManager::Queue("A", {}, [=](const ScreenValue&) {
            if (isByAnswer) PageManager::Change("Game");
        });
        PopupManager::Queue("B");
        PopupManager::Queue("C");
        // Here the change is asked for while A is still open; in the other round it comes from A's
        // own answer, when B and C are about to move up.
        if (!isByAnswer) PageManager::Change("Home");
        PopupManager::Close();
        for (int i = 0; i < 30; ++i) {
            // Checked before each step, so B must not appear even in the frame in which A leaves.
            CHECK(Open() == "");
            GameLoop::Step();
        }
    }
    PopupManager::Queue("A");
    // Nothing of the old queue is left, so A comes at once and alone.
    CHECK(Open() == "A");
}

TEST_CASE_FIXTURE(PopupScene, "a popup that is given another type than it takes says so")
{
    const HeardLog log;
    CHECK(ScreenValue(3).Or(2) == 3);
    CHECK(ScreenValue().Or(2) == 2);
    CHECK(log.lines.empty());
    // A bool isn't converted to a number: the fallback is returned and one line logged. An empty
    // value gives the fallback silently.
    CHECK(ScreenValue(true).Or(2) == 2);
    REQUIRE(log.lines.size() == 1);
    CHECK(log.lines[0].ends_with("bool in place of int"));
}

TEST_CASE_FIXTURE(PopupScene, "who waits for an answer goes on in the frame in which the popup leaves, or is refused")
{
    Routines routines;
    const auto ask = [](std::string name) -> Task<> {
        const ScreenValue answer = co_await PopupManager::ShowAsync(name);
        journal.push_back("answer: " + answer.Or(std::string("none")));
    };
    routines.Start(ask("A"));
    // A is already open, so this request is refused. Its coroutine still goes on, with an empty
    // answer, instead of waiting forever.
    routines.Start(ask("A"));
    GameLoop::Step();
    CHECK(journal.back() == "answer: none");
    GameLoop::Step();
    PressBack();
    // PressBack makes a single step, so the answer has reached the waiting coroutine within that
    // frame.
    CHECK(journal.back() == "answer: escaped");
}

namespace {

class RandomPage : public PageHandler {
public:
    static inline int escapes = 0;
    // Called without a check for an empty function, so it must be set before a page enters.
    // RandomPlayer sets it ahead of its first page change.
    static inline std::function<void()> duringHooks;

private:
    void OnWillEnter(const ScreenValue&) override { duringHooks(); }
    void OnDidEnter(const ScreenValue&) override { duringHooks(); }
    void OnWillLeave() override { duringHooks(); }
    void OnDidLeave() override { duringHooks(); }
    void OnEscape() override { ++escapes; }
};

// Changes pages, and opens, queues, closes and answers some twenty popups at random, also from hooks and callbacks,
// some of which fail.
struct RandomPlayer : PopupScene {
    const ProvokedErrors provoked;

    // One record for each request, shared by two sides: the popup gets it as its parameter and
    // marks it as shown, and the callback counts the answers.
    struct Opening {
        bool isShown = false;
        int answers = 0;
    };

    RandomPlayer()
    {
        // i % 3 * 0.05 gives 0, 0.05 and 0.1 seconds in turn, so popups that finish at once mix
        // with slow ones.
        for (int i = 0; i < 20; ++i) WritePopup("P" + std::to_string(i), i % 3 * 0.05);
        TestPopup::duringHooks = [this](TestPopup& popup, const std::string& hook) {
            // Popups opened through CoAsk carry no record, so there is nothing to mark for them.
            if (const auto* opening = popup.param.As<std::shared_ptr<Opening>>()) (*opening)->isShown = true;
            // A throw at "escapes" would leave TestPopup::OnEscape before its Close, so this hook
            // neither acts nor fails.
            if (isCalm || hook == "escapes") return;
            ActOrFail();
        };
        RandomPage::duringHooks = [this] {
            if (!isCalm) ActOrFail();
        };
        for (const char* page : {"Home", "Street"}) {
            Node& node = Node::Root().AddChild(page);
            PageManager::Add(page, node.Add<RandomPage>());
        }
        PageManager::SetTransition(std::make_shared<FadeTransition>(0.2));
        PageManager::Change("Home");
    }

    void ActOrFail()
    {
        // An action may set off further hooks that land here again. At 1 in 30 such nesting soon
        // dies out.
        if (chance.Below(30) == 0) Act();
        if (chance.Below(12) == 0) throw std::runtime_error("a hook failed");
    }

    std::string AnyName() { return "P" + std::to_string(chance.Below(20)); }

    void Open()
    {
        // This copies the pointer and not the reference, so the callback's record survives when
        // the vector grows or is emptied at the end of a round.
        auto opening = openings.emplace_back(std::make_shared<Opening>());
        (chance.Below(2) ? PopupManager::Queue : PopupManager::Show)(AnyName(), opening, [=, this](const ScreenValue&) {
            // Counted before anything can throw, so a failing callback still counts as an answer.
            ++opening->answers;
            if (isCalm) return;
            if (chance.Below(5) == 0) Act();
            if (chance.Below(10) == 0) throw std::runtime_error("a callback failed");
        });
    }

    Task<> CoAsk(std::string name, bool isQueued)
    {
        // The count returns to 0 only if each coroutine is resumed, whether its popup was shown,
        // refused or cleared away.
        ++waiting;
        co_await (isQueued ? PopupManager::QueueAsync(name) : PopupManager::ShowAsync(name));
        --waiting;
    }

    void Act()
    {
        // Of the 26 numbers, 14 to 25 reach the default, so nearly half of the actions open or
        // queue a popup.
        switch (chance.Below(26)) {
            case 0:
                return PopupManager::CloseAll("all");
            case 1:
                return PopupManager::CloseImmediate("now");
            case 2:
                return PopupManager::CloseAllImmediate("now");
            case 3:
                return PopupManager::CloseByName(AnyName());
            case 4:
                return chance.Below(4) ? PopupManager::Close() : PopupManager::Clear();
            case 5:
                // One time in four this destroys the top popup's node directly, without telling
                // the manager.
                if (auto* popup = chance.Below(4) ? nullptr : PopupManager::CurrentPopup()) popup->GetNode().Destroy();
                return;
            case 6:
            case 7:
                routines.Start(CoAsk(AnyName(), chance.Below(2)));
                return;
            case 8:
            case 9:
            case 10:
                return PopupManager::Close("closed");
            case 11:
            case 12:
            case 13:
                Input::Press(Key::Back), Input::Release(Key::Back);
                return;
            default:
                return Open();
        }
    }

    Random chance{7};
    std::vector<std::shared_ptr<Opening>> openings;
    Routines routines;
    int waiting = 0;
    // While set, hooks and callbacks neither act nor throw, but showing and answering are still
    // recorded.
    bool isCalm = false;
};

}  // namespace

TEST_CASE_FIXTURE(RandomPlayer, "no sequence of requests leaves a lock, a lost answer or a dead screen")
{
    int shown = 0;
    for (int round = 0; round < 200; ++round) {
        isCalm = false;
        for (int frame = 0; frame < 100; ++frame) {
            if (chance.Below(3) == 0) Act();
            GameLoop::Step();
        }
        // The back key alone leads out of everything.
        isCalm = true;
        GameLoop::Steps(30);
        if (!PageManager::CurrentPage()) PageManager::ChangeImmediate("Home");
        // The bound keeps a popup that can't be closed from hanging the test; the checks below
        // then fail.
        for (int frame = 0; frame < 3000 && (PopupManager::CurrentPopup() || PopupManager::IsChanging()); ++frame)
            PressBack();
        REQUIRE(PopupManager::GetPopupStackCount() == 0);
        REQUIRE_FALSE(PopupManager::IsChanging());
        REQUIRE_FALSE(ScreenMultiLock::IsLock());
        REQUIRE_FALSE(ScreenLock::IsLock());
        REQUIRE_FALSE(PageManager::IsChanging());
        REQUIRE(PopupScene::Open() == "");
        const int before = RandomPage::escapes;
        PressBack();
        // With no popup left, one stroke must reach the page exactly once, which also shows that
        // no lock on the back key remains.
        REQUIRE(RandomPage::escapes == before + 1);
        // One more step for coroutines whose answer has only just arrived.
        GameLoop::Step();
        REQUIRE(waiting == 0);
        for (const auto& opening : std::exchange(openings, {})) {
            REQUIRE(opening->answers <= 1);
            // A popup that was shown needs exactly one answer; a request that was refused or
            // dropped may have none.
            REQUIRE(opening->answers >= int(opening->isShown));
            shown += opening->isShown;
        }
        journal.clear();
    }
    // More than ten shown popups a round on average, so the checks above didn't pass merely
    // because nothing opened.
    CHECK(shown > 2000);
}
