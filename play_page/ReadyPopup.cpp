/*
 * Opens before a level, shows its missions and boosters, and closes with the player's choice. On
 * entering it may first give the starting boosters; then a tutorial is shown and the counters wait
 * for it. Play goes through a routine of the booster row, which may end without a result, while
 * the other ways out answer with GetResult(false).
 */
#include "meta/ItemLog.h"
#include "meta/PlayerState.h"
#include "meta/Tool.h"
#include "meta/Wallet.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "meta/rewards/GiveRewards.h"
#include "play_page/BoosterRootPartsHandler.h"
#include "play_page/MissionRootPartsHandler.h"
#include "ui/BasePopup.h"
#include "ui/PopupManager.h"
#include "ui/localization/LocalizationText.h"

namespace quillow {
namespace {

// Before a level: what it asks for, and which boosters shall help. Answers a ReadyResult.
class ReadyPopup : public BasePopup<ReadyParams> {
    void Describe(Fields& fields) override
    {
        fields("levelNumber", levelNumber);
        fields("boosterRootHandler", boosterRootHandler);
        fields("missionRootHandler", missionRootHandler);
        fields.Action("OnClickPlay", [this] { OnClickPlay(); });
    }

    void OnWillEnter(const ScreenValue& given) override
    {
        // Comes first because param is read from here on.
        BasePopup::OnWillEnter(given);
        // The gift precedes Open, so the booster row opens with the new boosters already handed
        // out.
        const bool isFirst = GiveFirstBoosterItems();
        boosterRootHandler->Open(param);
        missionRootHandler->SetMission(*param.level);
        levelNumber->SetText("Common.Level", {std::to_string(param.level->stage + 1)});
        if (isFirst)
            StartRoutine(CoExplainBoosters());
        else if (BoosterRootPartsHandler::IsUnlocked())
            ShowCounters();  // Before that there is nothing to buy here.
    }
    static void ShowCounters() { OverlayManager::Show("PlayPopupOverlay", PlayPopupOverlay::Param()); }

    // With the first level from which there are boosters come three, once.
    bool GiveFirstBoosterItems() const
    {
        DataRoot* data = Root::Data();
        // The level is compared as players count it: if boosterLevel were 8, stage 7 would be the
        // first to pass.
        if (!data || param.level->stage + 1 < Tool::boosterLevel || BoosterRootPartsHandler::IsUnlocked()) return false;
        std::vector<Item> boosters;
        for (const char* id : StartBoosters::ids) boosters.push_back({id, 1});
        // The callback holds the local data pointer by reference, so it has to run before this
        // method returns. It saves that the tutorial was shown.
        GiveRewards(boosters, {.where = WHERE::INITIAL, .placement = "start_item"}, [&] {
            data->tutorialdata.Record().isShowedTutorial = true;
            data->tutorialdata.SaveContext();
        });
        PlayerState::onUnlocked.Raise();
        return true;
    }
    // Static, so it needs nothing of the popup while it waits.
    static Task<> CoExplainBoosters()
    {
        co_await PopupManager::ShowWhenFree("BoosterTutorialPopup");
        ShowCounters();
    }

    void OnClickPlay()
    {
        // Further taps are ignored while the first is being handled, so two starts can't overlap.
        if (!starting.IsRunning()) starting = StartRoutine(CoPlay());
    }
    Task<> CoPlay()
    {
        // An empty result keeps the popup open, and Play can be tapped again because the routine
        // has ended.
        if (const auto result = co_await boosterRootHandler->CoPlay(WHERE::READY)) Close(*result);
    }
    void OnClickClose() override { CloseByClick(boosterRootHandler->GetResult(false)); }
    void OnClickCurtain() override { OnEscape(); }
    void OnEscape() override { Close(boosterRootHandler->GetResult(false)); }

    LocalizationText* levelNumber = nullptr;
    BoosterRootPartsHandler* boosterRootHandler = nullptr;
    MissionRootPartsHandler* missionRootHandler = nullptr;
    Routine starting;
};
const Registered<ReadyPopup> registered("ReadyPopup");

// Hands over the first boosters.
class BoosterTutorialPopup : public NonParamPopup {
    void OnEscape() override { Close(); }
};
const Registered<BoosterTutorialPopup> tutorial("BoosterTutorialPopup");

}  // namespace
}  // namespace quillow
