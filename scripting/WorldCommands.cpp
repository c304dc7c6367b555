/*
 * Registers the script commands that change the world around the game: ads, gifts, progress,
 * network, clock, country and consent windows. Each command reads its words in order and then sets
 * shared state or calls the game's own managers. Words that make no sense end in a ScriptError,
 * mostly before anything has changed. Windows that wait for an answer run as routines, so their
 * commands return while the window is still open.
 */
#include "scripting/WorldCommands.h"

#include <ostream>

#include "ads/AdManager.h"
#include "ads/HouseAdNetwork.h"
#include "ads/consent/AccountDeletionHelper.h"
#include "ads/consent/ConsentHelper.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "foundation/DateTime.h"
#include "foundation/Item.h"
#include "foundation/Root.h"
#include "foundation/TaskManager.h"
#include "meta/CoinwickInstance.h"
#include "meta/PlayerState.h"
#include "meta/RewardAd.h"
#include "meta/Tool.h"
#include "meta/Wallet.h"
#include "meta/counters/CoinStatus.h"
#include "meta/counters/HeartStatus.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "meta/gifts/PostSystem.h"
#include "meta/rewards/RewardAnimPopup.h"
#include "platform/Profile.h"
#include "platform/servers/MakerServers.h"
#include "play_page/ItemBar.h"
#include "scripting/Script.h"
#include "ui/PopupManager.h"

namespace quillow {
namespace {

// The word must match a name exactly, capitals included. The caller names T, since it cannot be
// deduced from the nested braces.
template <class T>
T ReadChoice(Script::Words& words, std::initializer_list<std::pair<const char*, T>> choices)
{
    const auto word = Script::Read<std::string>(words, "the choice");
    for (const auto& [name, value] : choices)
        if (name == word) return value;
    throw ScriptError("there is no choice " + word);
}

// As a popup does that gives a reward.
void Give(const std::string& item, int count)
{
    // The overlay has to be shown first, because its counters are reached through the instance two
    // lines below.
    OverlayManager::Show("PlayPopupOverlay", PlayPopupOverlay::Param());
    OverlayStatusInfo::ToggleAllStatusInteractable(false);
    const PlayPopupOverlay& counters = *PlayPopupOverlay::Instance();
    OverlayStatusInfo* counter = nullptr;
    // Matches by ending, so every item whose name ends like the heart's flies to the heart
    // counter. Only the plain heart passes a bare count below; the others pass an Item. What is
    // neither heart nor coin leaves the counter null.
    if (item.ends_with(ITEMNAME::HEART)) counter = counters.heartStatus;
    if (item == ITEMNAME::COIN) counter = counters.coinStatus;
    const auto reward = item == ITEMNAME::HEART ? RewardAnimPopup::Params(counter, count)
                                                : RewardAnimPopup::Params(counter, Item{item, count});
    // The wallet gains before the popup appears, so the popup shows a reward that is already
    // booked.
    Wallet::Grant([&] { Wallet::Gain(item, count, "script"); });
    PopupManager::Show("RewardAnimPopup", reward);
}

// Shows both endings one after the other, whatever the answer was. It goes on after the command
// has returned, so the stream behind the pointer must live until the answer is printed.
Task<> DeleteAccount(std::ostream* out)
{
    *out << (co_await AccountDeletionHelper::Show() ? "deleted\n" : "kept\n");
    co_await AccountDeletionHelper::ShowFailPopup();
    co_await AccountDeletionHelper::ShowCompleteAndQuitPopup();
}

}  // namespace

void AddWorldCommands(Script& script)
{
    script.AddSetting("ads good | nofill | broken", "sets what the ad network does from its next answer on",
                      [](Script::Words& words) {
                          using Mood = HouseAdNetwork::Mood;
                          HouseAdNetwork::mood = ReadChoice<Mood>(
                              words, {{"good", Mood::Good}, {"nofill", Mood::NoFill}, {"broken", Mood::Broken}});
                      });
    script.Add("ad-kinds N", "runs ads anew: 1 banners, 16 interstitials, 256 rewarded videos, or their sum",
               [](Script::Words& words) {
                   AdManager* manager = AdManager::Instance();
                   if (!manager) throw ScriptError("the platform has not started yet");
                   // What runs is stopped first, so the new kinds replace the old ones. The kinds
                   // are bits: 17 asks for banners and interstitials, 257 for banners and rewarded
                   // videos.
                   manager->Stop();
                   manager->Run(Script::Read<int>(words, "the kinds"));
               });
    script.Add("video NAME", "shows a rewarded video as the popup NAME would, and prints whether the reward was earned",
               [&script](Script::Words& words) {
                   const auto popup = Script::Read<std::string>(words, "the popup");
                   // The answer comes through the callback, which may be long after the command
                   // was read, so the script has to outlive the video.
                   RewardAd::ShowVideoAds(popup, nullptr, "script", [&script](bool isWatched) {
                       script.Out() << (isWatched ? "reward\n" : "no reward\n");
                   });
               });
    script.Add("give ITEM COUNT", "gives items, such as coin 200, and flies them into their counter",
               [](Script::Words& words) {
                   const auto item = Script::Read<std::string>(words, "the item");
                   const int count = Script::Read<int>(words, "the count");
                   // Checked here, so that an unknown name never reaches the wallet.
                   if (!CoinwickInstance::GetInventoryItemByID(item)) throw ScriptError("there is no such item");
                   Give(item, count);
               });
    script.Add("gifts COUNT", "puts lives into the inbox", [](Script::Words& words) {
        PostSystem::AddPost(ITEMNAME::HEART, Script::Read<int>(words, "the count"), "Package Reward");
    });
    script.Add("cleared N", "counts the first N levels as cleared, with the tools and boosters that came with them",
               [](Script::Words& words) {
                   // A negative number turns into a huge one as size_t, so the comparison with the
                   // number of levels below refuses it too.
                   const auto count = size_t(Script::Read<int>(words, "the number"));
                   DataRoot* data = Root::Data();
                   if (!data || data->levelData.size() < count) throw ScriptError("there are not so many levels");
                   // Goes through all levels and not just the first N, so a smaller N also takes
                   // progress back. With N = 3, levels 0 to 2 are cleared with one star, level 3
                   // is open but not cleared, and from 4 on they are locked.
                   for (size_t i = 0; i < data->levelData.size(); ++i) {
                       data->levelData[i].Record().isClear = i < count;
                       data->levelData[i].Record().starCount = i < count ? 1 : 0;
                       data->levelData[i].Record().locked = i > count;
                       data->levelData[i].SaveContext();
                   }
                   ItemBar::SetUnlocked(*data, 1, true);
                   ItemBar::SetUnlocked(*data, int(count), false);
                   // Below the booster level this sets the tutorial back to not shown.
                   data->tutorialdata.Record().isShowedTutorial = int(count) >= Tool::boosterLevel;
                   data->tutorialdata.SaveContext();
                   // Written out before the listeners hear of it, once levels, tools and tutorial
                   // are all set.
                   Preferences::Flush();
                   PlayerState::onUnlocked.Raise();
                   // Chosen last, when the records above hold their new values. The pointer leads
                   // into levelData itself, so it holds only as long as that vector does not move.
                   data->currentLevel = &data->levelData[size_t(data->LastLevel())];
               });
    script.Add("pref KEY NUMBER", "changes a saved number, such as DAILY_SPIN_STEP", [](Script::Words& words) {
        const auto key = Script::Read<std::string>(words, "the key");
        Preferences::SetInt(key, Script::Read<int>(words, "the number"));
    });
    script.Add("cheats", "allows cheats, and opens the developers' pad as three fingers do", [&script](Script::Words&) {
        constexpr int fingers = 3, frames = 40;
        // Adds the one bit and keeps the others of the user level.
        Profile::SetUserLv(Profile::UserLv() | 1 << Profile::cheatBit);
        for (int finger = 0; finger < fingers; ++finger) Input::Press({float(finger), 0}, finger);
        // The fingers rest for 40 frames before they lift, for a pad that opens on a hold and not
        // on a tap. The single step at the end lets the game notice the release.
        script.Step(frames);
        for (int finger = 0; finger < fingers; ++finger) Input::Release({float(finger), 0}, finger);
        script.Step(1);
    });
    script.AddSetting("network on | off", "connects the device or takes it offline", [](Script::Words& words) {
        Device::Get().facts.hasNetwork = ReadChoice<bool>(words, {{"on", true}, {"off", false}});
    });
    script.AddSetting(
        "clock YEAR-MONTH-DAY HOUR:MINUTE:SECOND", "sets the clock, in universal time", [](Script::Words& words) {
            // Read in a statement of its own, since C++ does not fix which side of a plus runs
            // first, and date and time could be taken in the wrong order.
            const auto day = Script::Read<std::string>(words, "the date");
            const auto date = ReadDate(day + " " + Script::Read<std::string>(words, "the time"), exactDateForm);
            if (!date) throw ScriptError("that is no date");
            DeviceClock::FollowGame(*date);
        });
    script.AddSetting("later HOURS", "moves the clock on, without playing", [](Script::Words& words) {
        const auto hours = Script::Read<double>(words, "the hours");
        // Hours may be broken: 0.5 moves the clock on by 1800 seconds.
        DeviceClock::FollowGame(DeviceClock::UniversalNow() + SpanOfSeconds(hours * 3600));
    });
    script.AddSetting("wrong-clock HOURS",
                      "at the start, sets the device's clock ahead, which the servers do not believe",
                      [](Script::Words& words) {
                          // The same span goes to the clock and to the servers. With 2 hours the
                          // clock jumps 7200 seconds ahead, and the servers are told that the
                          // device is wrong by just that much.
                          const TimeSpan ahead = SpanOfSeconds(Script::Read<double>(words, "the hours") * 3600);
                          DeviceClock::FollowGame(DeviceClock::UniversalNow() + ahead);
                          MakerServers::InsideGame().SetDeviceError(ahead);
                      });
    script.AddSetting(
        "country CODE", "moves the device to a country, by two capital letters",
        [](Script::Words& words) { Device::Get().facts.country = Script::Read<std::string>(words, "the country"); });
    script.Add("delete-account", "asks whether to delete the account, prints the answer, then shows both endings",
               [&script](Script::Words&) { TaskManager::StartRoutine(DeleteAccount(&script.Out())); });
    script.Add(
        "consent-window kr | eu | world | ads | tracking", "shows one of the windows that ask for consent",
        [](Script::Words& words) {
            using Type = ConsentHelper::WindowType;
            // The choice is read before ShowWindow is called, so an unknown word throws and no
            // window opens.
            TaskManager::StartRoutine(ConsentHelper::ShowWindow(ReadChoice<Type>(words, {{"kr", Type::ConsentKR},
                                                                                         {"eu", Type::ConsentEU},
                                                                                         {"world", Type::ConsentWorld},
                                                                                         {"ads", Type::TargetingAds},
                                                                                         {"tracking", Type::ATT}})));
        });
}

}  // namespace quillow
