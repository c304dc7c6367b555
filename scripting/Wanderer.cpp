/*
 * Plays the whole game at random through a chain of child processes and looks for crashes, dead
 * ends and goods that are lost or given twice. Wanderer::Play forks one Life after another; each
 * opens the game on the same preferences folder, then repeats Act, some frames and Watch until it
 * is killed, quits or finds a fault. The Book lies in shared memory: the child writes it as it
 * plays, the next Life compares it with what the game has loaded, and the parent reads it once the
 * child has ended.
 */
#include "scripting/Wanderer.h"

#include <fmt/format.h>
#include <signal.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <array>
#include <cstring>
#include <iostream>
#include <sstream>

#include "ads/HouseAdNetwork.h"
#include "analytics/AnalyticsHelper.h"
#include "board/PuzzleCtrlEventHandler.h"
#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/input/TouchArea.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/scene/Routine.h"
#include "engine/ui/ScrollView.h"
#include "foundation/CommonFunc.h"
#include "foundation/DateTime.h"
#include "foundation/Item.h"
#include "foundation/Root.h"
#include "foundation/ScreenLock.h"
#include "game/Game.h"
#include "meta/ContentManager.h"
#include "meta/HeartSystem.h"
#include "meta/ItemLog.h"
#include "meta/Wallet.h"
#include "platform/net/ServerTime.h"
#include "play_page/BottomUIHandler.h"
#include "puzzle/PuzzleCtrl.h"
#include "puzzle/TapRatings.h"
#include "scripting/SceneView.h"
#include "scripting/Script.h"
#include "ui/PageHandler.h"
#include "ui/PageManager.h"
#include "ui/PopupHandler.h"
#include "ui/PopupManager.h"

namespace quillow {
namespace {

constexpr int stepsOfLife = 1500;     // At most, before the program ends in one way or another.
constexpr int patience = 250;         // Steps in which nothing new is seen,
constexpr int playPatience = 5000;    // or in which no move is made.
constexpr int rememberedSteps = 300;  // In the report of a fault.
constexpr Vector2 screens[] = {{360, 720}, {480, 640}, {360, 840}, {640, 360}};  // Windows can be drawn wide, too.

// Gifts that may not come sooner again: by their place in analytics, with the days between.
struct Gift {
    const char* where;
    int days;
};
constexpr int never = 1 << 30;
constexpr Gift gifts[] = {{WHERE::INITIAL, never}, {WHERE::DAILY_REWARD, 1}, {WHERE::WELCOME, 2}};
constexpr int mostCleared = 95;         // Levels, before the first life of a player who is no beginner.
constexpr int givenTools = 10;          // Of each kind, to the same.
constexpr int secondsOfLife = 30 * 60;  // Until the next one comes back.

constexpr double pause = 0.5;  // Seconds after which a tap has nothing to do with the last one.

// Hears of taps beside those who answer them.
struct TapWitness : Component, TapHandler {
    void OnTap(PointerEvent&) override { isTapped = true; }
    bool isTapped = false;
};

// The node that answers a tap here: the touched one or its nearest ancestor with a running
// TapHandler, or null. A part that is switched off does not count, so the search goes on upwards
// past it.
Node* TapTarget(Vector2 place)
{
    const auto takesTaps = [](const auto& part) { return part->IsRunning() && As<TapHandler>(*part); };
    Node* touched = TouchArea::FindNode(place);
    while (touched && std::ranges::none_of(touched->Components(), takesTaps)) touched = touched->Parent();
    return touched;
}

// What outlives each process. The game never sees it.
struct Book {
    static constexpr std::array items{ITEMNAME::COIN,   ITEMNAME::HEART,   ITEMNAME::COLROW,
                                      ITEMNAME::BOMB,   ITEMNAME::POP,     ITEMNAME::DRILL,
                                      ITEMNAME::ROLLER, ITEMNAME::TOOLBOX, ITEMNAME::PAINT};
    // Plain values only, since several processes share these bytes: a string or pointer would lead
    // into the memory of one of them. The mapping starts as zeros and no constructor runs, so 0
    // has to mean "nothing yet" in every field.
    std::array<int, items.size()> owned;
    int64_t given[std::size(gifts)][items.size()];  // The day. 0: not yet.
    bool hasBegun;                                  // Once a session.
    bool isLifeAtStake;
    bool isCleared[1000];  // By stage.
    int64_t time;          // Seconds.
    int64_t unlimitedEnd;  // Of lives.
    double livesDue;       // Beyond those that came back.
    int steps, wins, losses;
    int lastMove;        // The step.
    char seen[100][32];  // Pages and popups.
    char fault[100000];
    char last[rememberedSteps][300];
};

// One life of the program.
class Life {
public:
    Life(Book& shared, const std::string& folder, uint64_t seed) : book(shared), chance(seed), script(out, StartGame)
    {
        EngineLog::SetLeastKind(LogKind::Error);
        Routines::onError = [this](std::exception_ptr error) { Fail(ReportLostError(error)); };
        // Set before the game opens, so that this life goes on from the hour at which the last one
        // stopped.
        DeviceClock::FollowGame(DateTime(std::chrono::seconds(book.time)));
        Device::Get().facts.hasNetwork = chance.Below(3) > 0;
        const bool isAsked = !book.hasBegun && chance.Below(2);  // For consent.
        // `frames 1` stands last, because the game opens with the first command that needs it and
        // the settings must be in place by then.
        std::istringstream start(fmt::format("size {} {}\nprefs {}\nloading\n{}{}frames 1", screen.x, screen.y, folder,
                                             chance.Below(2) ? "tutorials\n" : "", isAsked ? "consent\n" : ""));
        hearing = {AnalyticsHelper::onTold.Subscribe([this](const std::string& line) { OnTold(line); })};
        if (!script.Run(start, std::cerr)) Fail("it did not start");
        for (int i = 0; !Wallet::IsValid(); ++i) {
            if (GameLoop::IsQuitRequested()) return;
            if (i > (isAsked ? 8 : 1) * patience) Fail("the session does not begin");  // All switches want to be on.
            if (isAsked) TouchSomething();
            script.Step(chance.Between(1, 30));
        }
        // Only the first life to get here may be given a past; later ones must match the Book.
        // Note comes after, as it overwrites the very counts that Compare reads.
        if (!std::exchange(book.hasBegun, true))
            Experience(chance.Below(2) ? chance.Below(mostCleared) : 0);
        else
            Compare();
        Note();
        auto& events = PuzzleCtrlEventHandler::played;
        hearing.push_back(Wallet::itemChangedCallback.Subscribe([this](const InventoryItem& item, int change) {
            // A heart that is already taken is in the new counts; were the stake left standing,
            // Compare would let a second one vanish.
            if (item.id == ITEMNAME::HEART && change < 0) book.isLifeAtStake = false;
            hasChanged = true;
            Note();
        }));
        hearing.push_back(ContentManager::onInitLevel.Subscribe([this] { book.isLifeAtStake = true; }));
        hearing.push_back(events.onTouchCount.Subscribe([this](int) { book.lastMove = book.steps; }));
        hearing.push_back(events.onMissionSuccess.Subscribe([this](const LevelClear&) {
            book.isLifeAtStake = false;
            book.isCleared[Node::Root().FindInChildren<PuzzleCtrl>()->CurrentLevel().stage] = true;
        }));
    }

    void Play(int steps)
    {
        for (int i = 0; i < steps && !GameLoop::IsQuitRequested(); ++i) {
            book.last[++book.steps % rememberedSteps][0] = 0;
            Act();
            script.Step(chance.Below(8) ? chance.Between(1, 30) : chance.Between(30, 200));
            const auto shown = DeviceClock::UniversalNow().time_since_epoch();
            const int64_t before =
                std::exchange(book.time, std::chrono::duration_cast<std::chrono::seconds>(shown).count());
            WatchLives(double(book.time - before));
            Watch();
            // Comes after the Book is up to date, so the next life's Compare shows whether the
            // game had saved the change by then. The flag falls in any case, so a change gets one
            // chance in ten, not a further one with each step.
            if (std::exchange(hasChanged, false) && chance.Below(10) == 0) raise(SIGKILL);  // Where it hurts most.
        }
    }
    void Leave()
    {
        std::istringstream end("quit");
        script.Run(end, std::cerr);
    }

private:
    void Remember(const std::string& act)
    {
        char* line = book.last[book.steps % rememberedSteps];
        const size_t length = std::strlen(line);
        std::snprintf(line + length, sizeof book.last[0] - length, "%s%s", length ? ", " : "", act.c_str());
    }

    [[noreturn]] void Fail(const std::string& fault)
    {
        const PopupHandler* popup = PopupManager::CurrentPopup();
        std::string report = fmt::format(
            "{}\ntime scale {}, popup {}, changing {}, locks {} {}, page changing {}\nThe last steps:\n", fault,
            GameLoop::TimeScale(), popup ? popup->GetNode().name : "none", PopupManager::IsChanging(),
            ScreenLock::IsLock(), ScreenMultiLock::IsLock(), PageManager::IsChanging());
        for (int i = 1; i <= rememberedSteps; ++i)
            if (const char* act = book.last[(book.steps + i) % rememberedSteps]; *act)
                report += fmt::format("  {}\n", act);
        std::snprintf(book.fault, sizeof book.fault, "%s", (report + SceneView::Tree()).c_str());
        // Ends at once, without destructors, so no further game code runs after the report.
        // Wanderer::Play tells this end from a crash by the text in book.fault.
        _exit(1);
    }

    // --- What is owned
    void Experience(int levels)
    {
        if (levels == 0) return;
        for (int i = 0; i < levels; ++i) {
            // Compare looks the Book up by `stage`, so the level at place i must be stage i.
            LevelData& level = Root::Data()->levelData[size_t(i)];
            level.Record().isClear = true;
            level.SaveContext();
            book.isCleared[i] = true;
        }
        Wallet::Grant([] {
            for (const char* item : Book::items)
                if (std::string_view(item).find('_') != std::string_view::npos) Wallet::Gain(item, givenTools, "test");
        });
    }
    void Note()
    {
        for (size_t i = 0; i < Book::items.size(); ++i) book.owned[i] = Wallet::GetItemCount(Book::items[i]);
    }
    void Compare()
    {
        for (size_t i = 0; i < Book::items.size(); ++i) {
            const int now = Wallet::GetItemCount(Book::items[i]), before = book.owned[i];
            const bool isLife = std::string_view(Book::items[i]) == ITEMNAME::HEART;
            // With 5 hearts noted, 5 or 6 pass, and 4 too if a level was being played. The other
            // items must be exactly as many as before, even after a kill.
            const int least = isLife && book.isLifeAtStake ? before - 1 : before;  // The level was left.
            const int most = isLife ? before + 1 : before;                         // One may have come meanwhile.
            if (now < least || now > most)
                Fail(fmt::format("{} {} became {} with the next start", before, Book::items[i], now));
        }
        for (LevelData& level : Root::Data()->levelData)
            if (level.Record().isClear != book.isCleared[level.stage])
                Fail(fmt::format("level {} is{} cleared with the next start", level.stage + 1,
                                 level.Record().isClear ? "" : " not"));
        book.isLifeAtStake = false;
    }
    static int64_t UnlimitedEnd()
    {
        const auto end = ReadDate(Preferences::GetText("END_INFINITY_HEARTTIME"));
        return end ? std::chrono::duration_cast<std::chrono::seconds>(end->time_since_epoch()).count() : 0;
    }
    // Lives come back by the clock, and unlimited ones last for all the minutes that were gained.
    void WatchLives(double passed)
    {
        // Credit in lives: an hour adds 2, and OnTold takes 1 off for each heart that the clock
        // gives. The cap keeps a long absence from saving up credit without end. Below -1, more
        // than one heart has come early.
        book.livesDue = std::min(book.livesDue + passed / secondsOfLife, HeartSystem::MaxHeartCount + 1.0);
        if (book.livesDue < -1) Fail("lives come back too soon");
        const int64_t end = UnlimitedEnd();
        if (end < book.unlimitedEnd) Fail(fmt::format("unlimited lives end {} s too soon", book.unlimitedEnd - end));
        book.unlimitedEnd = end;
    }
    // Such as "Coinwick_Earn(coin, 1800, 1800, 1, initial, 0.2) > ...": the item comes first, its place before the
    // price.
    void OnTold(const std::string& line)
    {
        constexpr std::string_view earning = "Coinwick_Earn(";
        if (!line.starts_with(earning)) return;
        const std::string item = line.substr(earning.size(), line.find(',') - earning.size());
        // Counted from the end, so the number of fields before it does not matter: in the sample
        // the last ", " stands before 0.2 and the one before it leads to `initial`. This holds
        // only while no ", " follows the price.
        const size_t beforePrice = line.rfind(", ");
        const size_t place = line.rfind(", ", beforePrice - 1) + 2;
        const std::string where = line.substr(place, beforePrice - place);
        if (item == ITEMNAME::HEART && where == "time") --book.livesDue;
        const auto gift = std::ranges::find(gifts, where, &Gift::where);
        const auto known = std::ranges::find(Book::items, item);
        if (gift == std::end(gifts) || known == Book::items.end()) return;
        const int64_t today = DayOf(ToLocalTime(CommonFunc::getServerTime())).time_since_epoch() / std::chrono::days(1);
        // Kept for each pair of gift and item, so one gift may bring several items on a day. With
        // 2 days between, a gift of day 100 is a fault on 101 and passes on 102.
        int64_t& last = book.given[gift - gifts][known - Book::items.begin()];
        if (last > 0 && today < last + gift->days) Fail("given twice: " + line);
        last = today;
    }

    // --- What is done
    void Act()
    {
        // Of 100 draws, 0 to 6 are events from outside, 7 to 10 the back key and 11 to 54 a move
        // on the board. When TapBoard finds no turn to take, the draw falls through to a touch
        // somewhere, like 55 to 99.
        switch (const int kind = chance.Below(100)) {
            case 0:
                Remember("network");
                Device::Get().facts.hasNetwork = !Device::Get().facts.hasNetwork;
                return;
            case 1:
                Remember("ads");
                HouseAdNetwork::mood = HouseAdNetwork::Mood(chance.Below(3));
                return;
            case 2:
                Remember("hours pass");
                return PassTime(std::chrono::hours(chance.Below(4) ? chance.Below(3) : 24));
            case 3:
                Remember("leaves the game for a while");
                GameLoop::RaisePause(true);
                PassTime(std::chrono::minutes(chance.Below(90)));
                return GameLoop::RaisePause(false);
            case 4:
                Remember("turns the screen");
                screen = screens[chance.Below(int(std::size(screens)))];
                return script.SetScreen(screen);
            case 5:
            case 6:
                Remember("a message comes");
                return Device::Get().Ask({"News", "The bakery has a message.", "Yes", chance.Below(2) ? "No" : "", {}});
            default:
                if (kind < 11) return PressBack();
                if (kind < 55 && TapBoard()) return;
                TouchSomething();
                if (chance.Below(4)) return;
                script.Step(chance.Between(1, 20));  // While something slides, opens or closes.
                TouchSomething();
        }
    }
    static void PassTime(TimeSpan span) { DeviceClock::FollowGame(DeviceClock::UniversalNow() + span); }
    void PressBack()
    {
        Remember("back");
        Input::Press(Key::Back);
        Input::Release(Key::Back);
    }
    bool TapBoard()
    {
        auto* puzzle = Node::Root().FindInChildren<PuzzleCtrl>();
        if (!puzzle || !puzzle->IsWaitingForTap() || puzzle->GetOutcome() != PuzzleCtrl::Outcome::Playing) return false;
        if (chance.Below(3) == 0) return false;
        // If what lies at the middle of the screen is not part of the puzzle, the board is
        // covered; the caller then touches something instead.
        const Node* seen = TouchArea::FindNode(screen * 0.5f);  // A popup may lie above it.
        if (seen && !seen->FindInParents<PuzzleCtrl>()) return false;
        if (puzzle->CurrentUseItem() == UseItem::NONE && chance.Below(8) == 0) {
            Remember("chooses a tool");
            const auto tools = BottomUIHandler::ItemsRectTr();
            if (const auto bounds = SceneView::Bounds(*tools[size_t(chance.Below(int(tools.size())))]))
                Tap(bounds->Center());
            return true;
        }
        Remember("plays the best cell");
        TapRatings::TapBest(*puzzle);
        return true;
    }
    // A visible object that takes touches, and any pixel of it.
    std::pair<std::string, Vector2> FindSomething()
    {
        std::vector<std::pair<Node*, Vector2>> places;
        for (const TouchArea* area : Node::Root().FindAllInChildren<TouchArea>()) {
            const auto bounds = SceneView::Bounds(area->GetNode());
            if (!bounds) continue;
            // A random pixel first, then the centre, in case the pixel lies off the screen or
            // under another object. A place counts only if a touch there would reach this very
            // node, so covered ones are not listed.
            for (const Vector2 place : {PlaceIn(*bounds), bounds->Center()})
                if (Rectangle{{}, screen}.Contains(place) && TouchArea::FindNode(place) == &area->GetNode()) {
                    places.emplace_back(&area->GetNode(), place);
                    break;
                }
        }
        if (places.empty() || chance.Below(10) == 0) return {"anywhere", PlaceIn({{}, screen})};
        const auto& [node, place] = places[size_t(chance.Below(int(places.size())))];
        return {node->PathFrom(Node::Root()), place};
    }
    Vector2 PlaceIn(const Rectangle& area)
    {
        return {chance.Between(area.min.x, area.max.x), chance.Between(area.min.y, area.max.y)};
    }
    void TouchSomething()
    {
        const auto [path, place] = FindSomething();
        const std::string name = path.size() > 70 ? path.substr(path.size() - 70) : path;
        if (chance.Below(10) == 0) {
            Remember("swipes from " + name);
            return Swipe(place);
        }
        Remember("taps " + name);
        Tap(place);
        if (chance.Below(10)) return;
        Remember("and again at once");
        for (int i = 0; i < 2; ++i) {
            Input::Press(place);
            Input::Release(place);
        }
        lastTouch = realTime.Now();
    }
    // A finger rolls a little, which must do what one does that stands still.
    void Tap(Vector2 place)
    {
        // Only a touch that stands alone is tested. Without a target, or within half a second of
        // the last touch, it is still made but may go unheard.
        Node* const target = realTime.Now() > lastTouch + pause ? TapTarget(place) : nullptr;
        const auto* list = target ? target->FindInParents<ScrollView>() : nullptr;
        const bool isGliding = list && list->velocity != Vector2();  // Then the touch may only stop it.
        const auto witness = target && !isGliding ? Handle<TapWitness>(target->Add<TapWitness>()) : nullptr;
        Input::Press(place);
        script.Step(chance.Between(1, 6));
        // Frames have run since the press, so a page may have closed or something slid in between;
        // then the release may belong to another node and nothing is claimed about it.
        const bool isThere = witness && TapTarget(place) == target;
        // With 20 pixels for a drag, each axis moves by up to 13, and both together by 18.4 at
        // most.
        const float way = float(Input::DragPixels()) * 0.65f;  // Along each axis: less than a drag in both.
        Input::Release(place + Vector2{chance.Between(-way, way), chance.Between(-way, way)});
        script.Step();
        lastTouch = realTime.Now();
        if (!witness) return;
        // Who heard of it first may have switched the witness off.
        if (isThere && !witness->isTapped && witness->IsRunning())
            Fail("a tap is lost on " + target->PathFrom(Node::Root()));
        // Left behind, it would be a running TapHandler, and TapTarget would take its node for one
        // that answers taps.
        witness->GetNode().Remove(*witness.Get());
    }
    void Swipe(Vector2 from)
    {
        const Vector2 to = PlaceIn({{}, screen});
        const int frames = chance.Between(2, 30);
        Input::Press(from);
        for (int i = 1; i <= frames; ++i) {
            script.Step();
            // In 4 frames the finger goes through 1/4, 2/4, 3/4 and 4/4 of the way, so it has
            // arrived before it lets go.
            Input::Move(Lerp(from, to, float(i) / float(frames)));
        }
        Input::Release(to);
        script.Step();
        lastTouch = realTime.Now();
    }

    // --- What is seen
    void Watch()
    {
        auto* puzzle = Node::Root().FindInChildren<PuzzleCtrl>();
        const auto outcome = puzzle ? puzzle->GetOutcome() : PuzzleCtrl::Outcome::Playing;
        // Counted when the outcome changes, as it can stand for many steps. Without a puzzle it
        // counts as Playing, so the next level can be won or lost anew.
        if (outcome != lastOutcome) {
            book.wins += outcome == PuzzleCtrl::Outcome::Clear;
            book.losses += outcome == PuzzleCtrl::Outcome::Fail;
            lastOutcome = outcome;
        }
        if (const PageHandler* page = PageManager::CurrentPage()) See(page->GetNode().name);
        if (const PopupHandler* popup = PopupManager::CurrentPopup()) See(popup->GetNode().name);
        // What counts as news: touches left, outcome and names of active touch areas. If this text
        // stays the same for more than 250 steps, the player is stuck.
        std::string sight = puzzle ? fmt::format("{}.{}", puzzle->TouchLimit(), int(outcome)) : "";
        for (const TouchArea* area : Node::Root().FindAllInChildren<TouchArea>())
            if (area->GetNode().IsActive()) sight += '/' + area->GetNode().name;
        if (sight != lastSight) lastChange = book.steps;
        lastSight = std::move(sight);
        if (book.steps - lastChange > patience) Fail("nothing leads on");
        // lastMove is kept in the Book, because a single life has at most 1500 steps and could not
        // reach 5000 by itself.
        if (book.steps - book.lastMove > playPatience) Fail("no way leads to a move");
    }
    void See(const std::string& name)
    {
        // The names fill the table from the front, so the search may end at the first empty place.
        // With the table full, a further name is dropped.
        for (auto& place : book.seen) {
            if (name == place) return;
            if (place[0]) continue;
            std::snprintf(place, sizeof place, "%s", name.c_str());
            return;
        }
    }

    Book& book;
    Random chance;
    // Declared before `script`, which gets a reference to it when it is built.
    std::ostringstream out;
    Script script;
    double lastTouch = -1;
    Vector2 screen = screens[0];
    std::vector<Subscription> hearing;
    bool hasChanged = false;  // Something owned, in this step.
    PuzzleCtrl::Outcome lastOutcome = PuzzleCtrl::Outcome::Playing;
    std::string lastSight;
    int lastChange = book.steps;
};

}  // namespace

void Wanderer::Play(int steps)
{
    // Shared and made before the fork, so each child writes into the same pages and they survive
    // its death, even by SIGKILL.
    auto& book =
        *static_cast<Book*>(mmap(nullptr, sizeof(Book), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
    book.time =
        std::chrono::duration_cast<std::chrono::seconds>(ReadDate("06/02/2025 10:00:00")->time_since_epoch()).count();
    Random chance(seed);
    while (book.steps < steps && faults.empty()) {
        const bool isKilled = chance.Below(3) > 0;
        const int count = chance.Between(1, stepsOfLife);
        // Seed 7 and life 12 give 7012, so a life has its own draws and can be told from its
        // number. The numbers of two neighbouring seeds stay apart for the first 1000 lives.
        const auto lifeSeed = seed * 1000 + uint64_t(lives);
        const pid_t child = fork();
        if (child == 0) {
            Life life(book, folder, lifeSeed);
            life.Play(std::min(count, steps - book.steps));
            if (isKilled) raise(SIGKILL);  // In the middle of whatever goes on.
            life.Leave();
            // Without this the child would go on in the parent's loop and fork children of its
            // own.
            _exit(0);
        }
        int status = 0;
        // While a child lives, the parent waits here and leaves the Book alone, so no lock is
        // needed.
        waitpid(child, &status, 0);
        ++lives;
        kills += WIFSIGNALED(status);
        const int signal = WTERMSIG(status), code = WEXITSTATUS(status);  // Sanitizers end with a code.
        // SIGKILL is how lives are meant to end, so it is no crash. Code 1 with a text in the Book
        // comes from Fail; a code other than 0 without a text is a crash.
        const bool isCrash = signal ? signal != SIGKILL : code && !book.fault[0];
        if (isCrash) faults.push_back(fmt::format("life {} crashed with signal {}, code {}", lives, signal, code));
        if (book.fault[0]) faults.emplace_back(book.fault);
        if (isCrash)
            for (int i = 1; i <= rememberedSteps; ++i)
                faults.back() += std::string("\n  ") + book.last[(book.steps + i) % rememberedSteps];
    }
    levelsWon = book.wins;
    levelsLost = book.losses;
    for (const auto& name : book.seen)
        if (name[0]) seen.emplace(name);
    munmap(&book, sizeof(Book));
}

}  // namespace quillow
