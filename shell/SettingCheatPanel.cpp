/*
 * Puts actions for testers behind the buttons of a panel: choosing a data set, switching test data
 * and the local log, and gaining coins or a heart. Describe binds the fields and names the
 * actions. The switches keep no state here, so ShowToggles reads it back from Director, Debugger
 * and Root after a change. A gift runs as a routine that waits for the overlay with the counters,
 * books the gain and only then animates it.
 */
#include "shell/SettingCheatPanel.h"

#include <fmt/format.h>

#include "engine/data/Log.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/Debugger.h"
#include "foundation/Define.h"
#include "foundation/Item.h"
#include "foundation/Prefs.h"
#include "foundation/Root.h"
#include "foundation/TextExtension.h"
#include "meta/HeartSystem.h"
#include "meta/MessageSystem.h"
#include "meta/PlannerBuild.h"
#include "meta/Wallet.h"
#include "meta/counters/CoinStatus.h"
#include "meta/counters/HeartStatus.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "meta/gifts/PostSystem.h"
#include "shell/DataSetLoader.h"
#include "shell/Director.h"
#include "ui/PageManager.h"
#include "ui/PopupManager.h"

namespace quillow {
namespace {

const Registered<SettingCheatPanel> registered("SettingCheatPanel");

constexpr Color onColor{236 / 255.0f, 211 / 255.0f, 108 / 255.0f}, offColor{1, 0, 0};
constexpr int givenCoins = 1000;
constexpr int framesUntilShown = 5;

// Stages count from zero and are printed from one: stage 4 reads "5 : IsClear ...".
std::string Describe(LevelData& level)
{
    const LevelRecord& record = level.Record();
    return fmt::format("{} : IsClear {}, IsUnlock {}", level.stage + 1, BoolText(record.isClear),
                       BoolText(!record.locked));
}

// None: another page has sent it away meanwhile.
Task<PlayPopupOverlay*> AwaitPlayPopupOverlay()
{
    // An overlay that is already active costs no wait. A new one gets five frames before Instance
    // is asked for.
    if (!OverlayManager::IsActive("PlayPopupOverlay")) {
        OverlayManager::Show("PlayPopupOverlay", PlayPopupOverlay::Param{});
        co_await Frames(framesUntilShown);
    }
    co_return PlayPopupOverlay::Instance();
}

}  // namespace

void SettingCheatPanel::Describe(Fields& fields)
{
    fields("dataSelector", dataSelector);
    fields("testDataSetToggle", testDataSetToggle);
    fields("debuggerToggle", debuggerToggle);
    // Wraps each action in the cheat check. The check runs at every click, not once at
    // registration, so a new action must be added through this too.
    const auto add = [&](const char* name, std::function<void()> act) {
        fields.Action(name, [act = std::move(act)] {
            if (Define::IsEnableCheat()) act();
        });
    };
    add("OnClickDataSelector_Cheat", [this] { OnClickDataSelector(); });
    add("OnClickToggleTestDataSet_Cheat", [this] {
        Director::SetIsTestDataSet(!Director::IsTestDataSet());
        ShowToggles();
    });
    add("OnClickToggleDebuggerLog_Cheat", [this] {
        Debugger::SetEnableLocalLog(!Debugger::EnableLocalLog());
        ShowToggles();
    });
    add("OnClickGet1000Coin_Cheat",
        [this] { StartRoutine(CheatGainAsync(ITEMNAME::COIN, givenCoins, GetNode().Position())); });
    add("OnClickGet1Heart_Cheat", [this] { StartRoutine(CheatGainAsync(ITEMNAME::HEART, 1, GetNode().Position())); });
}

void SettingCheatPanel::ShowToggles()
{
    testDataSetToggle->color = Director::IsTestDataSet() ? onColor : offColor;
    debuggerToggle->color = Debugger::EnableLocalLog() ? onColor : offColor;
    dataSelector->text = Root::GetPostfix();
}

void SettingCheatPanel::OnClickDataSelector()
{
    DataSetLoader::Toggle([this] {
        ShowToggles();
        PopupManager::Close();
        PageManager::Change("MainPage");
        const StringPref stored("RoriduRodedezuz.Postfix");
        stored.Save(Root::GetPostfix());
        // The stored value is read back and logged beside the one in force, so a difference
        // between them shows.
        LogInfo("Data set: " + stored.Get() + " stored, " + Root::GetPostfix() + " in force");
    });
}

// The item comes by value because the routine goes on after its first wait, when a caller's string
// could be gone.
Task<> SettingCheatPanel::CheatGainAsync(std::string item, int count, Vector3 start)
{
    const PlayPopupOverlay* overlay = co_await AwaitPlayPopupOverlay();
    OverlayStatusInfo::ToggleAllStatusInteractable(false);
    if (item == ITEMNAME::COIN) {
        Wallet::Grant([&] { Wallet::Gain(ITEMNAME::COIN, count, "cheat"); });
        // The gain is booked by now, so without an overlay only the flight is left out.
        if (overlay) co_await overlay->coinStatus->Move1JewelIntoStatus(count, start, {});
    } else if (!HeartSystem::IsMax()) {
        Wallet::Grant([] { Wallet::Gain(ITEMNAME::HEART, 1, "cheat"); });
        if (overlay) co_await overlay->heartStatus->Move1HeartIntoStatus(start, {});
    } else {
        MessageSystem::ShowMessage("Add Heart + 1 into Inbox");
        PostSystem::AddPost(ITEMNAME::HEART, 1, "Editor");
    }
}

void SettingCheatPanel::ShowSummary()
{
    DataRoot* data = Root::Data();
    const int planned = PlannerBuild::LastLevelNumber();
    // Planned counts from one: 40 levels make 39 the last index. With 0 the index below would wrap
    // round to a huge number.
    if (!data || planned < 1) return;
    // The namespace must be named, since the member Describe hides the free function here.
    MessageSystem::ShowMessage("RootLast lv" + quillow::Describe(data->levelData[size_t(data->LastLevel())]) +
                               " \nPlannerLast lv" + quillow::Describe(data->levelData[size_t(planned - 1)]) + "\n ");
}

}  // namespace quillow
