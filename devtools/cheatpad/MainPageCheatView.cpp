/*
 * Gives the cheat pad its keys for the main page: data set and log switches, hearts and coins, the
 * piggy bank, daily missions, the server clock and the pad's side. Describe binds the fields and
 * the actions; Update writes the switches, the set's name and the time anew, so that an action
 * needn't refresh these itself. Gains run as routines that share CounterUse, while losses go
 * straight to the wallet. Clock changes add up in ServerTime::jumpSec until it is set to zero.
 */
#include "devtools/cheatpad/CheatPadManager.h"
#include "devtools/cheatpad/CheatPadView.h"
#include "engine/data/EnumName.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/Debugger.h"
#include "foundation/Item.h"
#include "foundation/Prefs.h"
#include "foundation/Root.h"
#include "foundation/TaskManager.h"
#include "meta/HeartSystem.h"
#include "meta/MessageSystem.h"
#include "meta/Wallet.h"
#include "meta/banners/MainPageBannerHandler.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "meta/daily/DailyMission.h"
#include "meta/offers/PiggyBank.h"
#include "platform/net/ServerTime.h"
#include "shell/Director.h"
#include "shell/LoadingInitializer.h"
#include "shell/MainPage.h"
#include "shell/SettingCheatPanel.h"
#include "ui/PageManager.h"
#include "ui/PopupManager.h"

namespace quillow {
namespace {

constexpr int cheatCoins = 10'000;
constexpr int minute = 60, hour = 60 * minute, day = 24 * hour;  // Seconds.

std::string LocalServerTime()
{
    return ToText(ToLocalTime(ServerTime::GetServerTime()), exactDateForm);
}

// Adds to the shift that is there: a day forward and an hour back make 86400 - 3600 = 82800
// seconds. The time is read after the change, so that the message and the log show the new one.
void ShiftClock(const char* message, int seconds)
{
    ServerTime::jumpSec += seconds;
    const std::string time = LocalServerTime();
    MessageSystem::ShowMessage(std::string(message) + "\n" + time);
    Debugger::Log("Apply Cheat Servertime (" + time + ")");
}

// The counters leave with the last gain that is on its way.
struct CounterUse {
    CounterUse() { ++count; }
    // A copy would count down at its end without having counted up.
    CounterUse(const CounterUse&) = delete;
    ~CounterUse()
    {
        // With two gains under way the count is 2; the first to end makes it 1 and leaves the
        // counters, the second makes it 0 and closes them.
        if (--count == 0) PlayPopupOverlay::CloseWhenPopupDidLeave(PlayPopupOverlay::OtherPopups::Keep);
    }
    static inline int count = 0;
};

// Takes the item as a string of its own, which lives in the coroutine's frame while the gain is
// awaited.
Task<> CoGain(std::string item, int count)
{
    // Held over the await, so that the count falls when the gain is over, also if it ends with an
    // exception.
    const CounterUse use;
    co_await SettingCheatPanel::CheatGainAsync(item, count, {});
}

void Gain(const char* item, int count)
{
    TaskManager::StartRoutine(CoGain(item, count));
}

void LoseHeart()
{
    if (HeartSystem::IsHeartCountEmpty()) return MessageSystem::ShowMessage("You don't have any HEART!");
    Wallet::Grant([] { Wallet::Use(ITEMNAME::HEART, 1, "cheat"); });
}

void LoseCoins()
{
    // With fewer than 10000 coins nothing is taken, not even the part that is there.
    if (Wallet::Has(ITEMNAME::COIN, cheatCoins)) Wallet::Grant([] { Wallet::Use(ITEMNAME::COIN, cheatCoins, "cheat"); });
}

void FillPiggyBank(int coins)
{
    PiggyBank::Init();  // None is on its way into it.
    PiggyBank::SetPiggyBankCount(coins);
    Preferences::Flush();
}

// The developers' ways around the game between the levels.
class MainPageCheatView : public CheatPadView {
    bool IsOffered() const override { return dynamic_cast<MainPage*>(PageManager::CurrentPage()); }

    void Describe(Fields& fields) override
    {
        fields("txtSetName", txtSetName);
        fields("imgTestSetButton", imgTestSetButton);
        fields("imgLogOnButton", imgLogOnButton);
        fields("serverTimeRoot", serverTimeRoot);
        fields("serverTime", serverTime);
        fields("txtGetWindowSide", txtGetWindowSide);

        fields.Action("OnClickToggleDataSet", OnClickToggleDataSet);
        fields.Action("OnClickToggleTestAssetBundle", [] { Director::SetIsTestDataSet(!Director::IsTestDataSet()); });
        fields.Action("OnClickToggleLog", [] { Debugger::SetEnableLocalLog(!Debugger::EnableLocalLog()); });
        fields.Action("OnClickGet1Heart", [] { Gain(ITEMNAME::HEART, 1); });
        fields.Action("OnClickLose1Heart", LoseHeart);
        fields.Action("OnClickGet10000Coin", [] { Gain(ITEMNAME::COIN, cheatCoins); });
        fields.Action("OnClickLose10000Coin", LoseCoins);

        // Wraps a cheat that the event icons may depend on: they are updated after it has run, and
        // so from the new state. The wrapper owns act, since the action is kept beyond this call
        // of Describe.
        const auto change = [&](const char* name, std::function<void()> act) {
            fields.Action(name, [act = std::move(act)] {
                act();
                MainPageBannerHandler::UpdateAllEventIcons();
            });
        };
        change("OnClickPiggyBankHalf", [] { FillPiggyBank(PiggyBank::piggyMin); });
        change("OnClickPiggyBankFull", [] { FillPiggyBank(PiggyBank::piggyFull); });
        change("OnClickPiggyBankReset", [] { FillPiggyBank(0); });
        change("OnClickDailyMissionClear", DailyMission::CheatClear);
        change("OnClickDailyMissionAllClear", DailyMission::CheatAllClear);
        change("OnClickDailyMissionReset", DailyMission::CheatReset);

        fields.Action("OnClickAdd1Day", [] { ShiftClock("Add Crown 1 Day", day); });
        fields.Action("OnClickAdd1Hour", [] { ShiftClock("Add Crown 1 Hour", hour); });
        fields.Action("OnClickAdd5Minute", [] { ShiftClock("Add Crown 5 Minutes", 5 * minute); });
        fields.Action("OnClickMinus1Day", [] { ShiftClock("Minus Crown 1 Day", -day); });
        fields.Action("OnClickMinus1Hour", [] { ShiftClock("Minus Crown 1 Hour", -hour); });
        fields.Action("OnClickMinus5Minute", [] { ShiftClock("Minus Crown 5 Minutes", -5 * minute); });
        // Takes back the shifts together, however many there were.
        fields.Action("OnClickSetTimeAsServerTime", [] { ServerTime::jumpSec = 0; });
        fields.Action("OnClickMoveWindow", [this] { OnClickMoveWindow(); });
    }

    void Enabled() override { txtGetWindowSide->text = EnumName(CheatPadManager::side); }

    void Update() override
    {
        txtSetName->text = Root::GetPostfix();
        ShowSwitch(*imgTestSetButton, Director::IsTestDataSet());
        ShowSwitch(*imgLogOnButton, Debugger::EnableLocalLog());
        serverTime->text = LocalServerTime();
    }

    static void ShowSwitch(Image& key, bool isOn)
    {
        key.color = isOn ? Color{236 / 255.0f, 211 / 255.0f, 108 / 255.0f} : Color{1, 0, 0};
        key.GetNode().FindInChildren<Label>()->color = isOn ? Color{0.09f, 0.075f, 0.15f} : Color{1, 1, 1};
    }

    static void OnClickToggleDataSet()
    {
        // Comes first, because the postfix below is to be that of the set after the change. The
        // popups are closed before the page is replaced.
        LoadingInitializer::ChangeDataSet();
        PopupManager::CloseAll();
        PageManager::Change("MainPage");
        const StringPref stored("RoriduRodedezuz.Postfix");
        stored.Save(Root::GetPostfix());
        Debugger::Log("Data set: " + stored.Get());
    }

    void OnClickMoveWindow()
    {
        const bool isRight = CheatPadManager::ToggleSide() == CheatPadManager::SIDE::RIGHT;
        txtGetWindowSide->text = isRight ? "RightSide" : "LeftSide";
        // First among its siblings on the right, last on the left: of 4 children, that is index 3.
        // The count includes this node, hence the 1 taken off.
        serverTimeRoot->SetSiblingIndex(isRight ? 0 : int(serverTimeRoot->Parent()->Children().size()) - 1);
    }

    Label* txtSetName = nullptr;
    Image* imgTestSetButton = nullptr;
    Image* imgLogOnButton = nullptr;
    Node* serverTimeRoot = nullptr;
    Label* serverTime = nullptr;
    Label* txtGetWindowSide = nullptr;
};

const Registered<MainPageCheatView> registered("MainPageCheatView");

}  // namespace
}  // namespace quillow
