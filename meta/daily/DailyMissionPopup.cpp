/*
 * Shows the missions of the day as rows and pays out the one that is current. A row draws itself
 * from its place relative to DailyMission::Step(), so the popup keeps no progress of its own and
 * runs Init again whenever the step or the day may have changed. A tap on a claim button reaches
 * the popup through onClaim, which hands the reward and the move to the next mission to
 * GiveRewards in one call. The reward's flight is shown over the open popup or, if there is no
 * counter to fly to, after the popup has left.
 */
#include "board_view/BlockSpriteName.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "foundation/CommonFunc.h"
#include "foundation/Item.h"
#include "meta/ItemLog.h"
#include "meta/PlannerBuild.h"
#include "meta/banners/MainPageBannerHandler.h"
#include "meta/counters/OverlayStatusInfo.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "meta/daily/DailyMission.h"
#include "meta/daily/DailyMissionIcon.h"
#include "meta/rewards/GiveRewards.h"
#include "meta/rewards/RewardAnimPopup.h"
#include "meta/rewards/RewardFlight.h"
#include "ui/BasePopup.h"
#include "ui/PopupManager.h"
#include "ui/localization/LocalizationText.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

constexpr float openHeight = 392, closedHeight = 150;

// One of the day's missions: done, open or still closed.
class DailyMissionWidget : public Component {
public:
    std::function<void()> onClaim;

    void Init(int index, const DailyMission::Mission& mission) const
    {
        const int step = DailyMission::Step();
        goComplete->SetActive(index < step);
        goOpen->SetActive(index == step);
        goClose->SetActive(index > step);
        // With step 1 and three missions, row 0 is complete at height 150, row 1 is open at 392
        // and row 2 is closed at 150. The width stays as it was laid out.
        const float height = index == step ? openHeight : closedHeight;
        GetNode().Rect()->SetSizeDelta({GetNode().Rect()->SizeDelta().x, height});
        imageCompleteIcon->SetSprite(mission.Icon());
        if (index == step) SetOpenState(mission);
    }
    void Describe(Fields& fields) override
    {
        fields("goClose", goClose);
        fields("goOpen", goOpen);
        fields("goComplete", goComplete);
        fields("imageOpenIcon", imageOpenIcon);
        fields("progress", progress);
        fields("textProgress", textProgress);
        fields("imageOpenReward", imageOpenReward);
        fields("textOpenReward", textOpenReward);
        fields("textContent", textContent);
        fields("goClaimButton", goClaimButton);
        fields("imageCompleteIcon", imageCompleteIcon);
        fields.Action("OnClaim", [this] {
            // The button goes first, so a second tap cannot claim again while the reward is
            // flying. This has to precede onClaim, which may run Init and decide anew whether the
            // button shows.
            goClaimButton->SetActive(false);
            if (onClaim) onClaim();
        });
    }

private:
    void SetOpenState(const DailyMission::Mission& mission) const
    {
        const int count = DailyMission::Count();
        const auto number = [](int value) { return "<color=#d30d0d>" + std::to_string(value) + "</color>"; };
        imageOpenIcon->SetSprite("img_" + mission.GetIconSpriteName() + "_dm");
        // The casts keep the fraction: 3 of 12 gives 0.25, where integer division would give 0
        // until the mission is full.
        progress->SetValue(float(count) / float(mission.value));
        textProgress->text = std::to_string(count) + "/" + std::to_string(mission.value);
        const Item reward = DailyMission::GetRewardItem();
        imageOpenReward->SetSprite(reward.itemName == ITEMNAME::COIN ? "reward_coin"
                                                                     : BlockSpriteName::GetItemName(reward.itemName));
        textOpenReward->text = CommonFunc::GetItemText(reward);
        textContent->SetText(mission.TextKey(), {number(mission.value), number(mission.movesLeft)});
        // The task text and the claim button take turns: one shows while the mission is still
        // being played, the other once it is clear.
        textContent->GetNode().SetActive(!DailyMission::IsClear());
        goClaimButton->SetActive(DailyMission::IsClear());
    }

    Node *goClose = nullptr, *goOpen = nullptr, *goComplete = nullptr, *goClaimButton = nullptr;
    Image *imageOpenIcon = nullptr, *imageOpenReward = nullptr, *imageCompleteIcon = nullptr;
    Slider* progress = nullptr;
    Label *textProgress = nullptr, *textOpenReward = nullptr;
    LocalizationText* textContent = nullptr;
};
const Registered<DailyMissionWidget> widget("DailyMissionWidget");

// The missions of the day. The first time it tells that there are any.
class DailyMissionPopup : public NonParamPopup {
    void Describe(Fields& fields) override
    {
        fields("textTitle", textTitle);
        fields("textTime", textTime);
        fields("goOnlyNew", goOnlyNew);
        fields("dailyMissionWidgets", dailyMissionWidgets);
    }
    void OnWillEnter(const ScreenValue&) override
    {
        // The answer is taken once, before OnShowPopup is told, so that sound and title rest on
        // the same state.
        const bool isUnlock = DailyMission::IsShowUnlockPopup();
        if (isUnlock) SoundHelper::Play("unlock_popup");
        textTitle->SetText(isUnlock ? "DailyMission.Opened" : "DailyMission.Title");
        DailyMission::OnShowPopup();
        for (DailyMissionWidget* row : dailyMissionWidgets) row->onClaim = [this] { OnClaim(); };
        Init();
        StartRoutine(CommonFunc::CoTimer(DailyMission::GetLeftTime, textTime));
    }
    void Init()
    {
        (void)DailyMission::IsDailyMission();
        goOnlyNew->SetActive(!CommonFunc::IsLastLevel(PlannerBuild::LastLevelNumber()));
        const auto missions = DailyMission::GetMissions();
        // The index is not checked, so the scene must supply at least as many rows as there are
        // missions.
        for (size_t i = 0; i < missions.size(); ++i) dailyMissionWidgets[i]->Init(int(i), missions[i]);
    }

    void OnClaim()
    {
        SoundHelper::Play("button_click");
        if (DailyMission::GetLeftTime() <= TimeSpan::zero()) {  // Its day is over.
            // Nothing is granted here. The rows are drawn again from the current missions, and the
            // countdown is started anew because the earlier one ran towards a time that has
            // passed.
            Init();
            StartRoutine(CommonFunc::CoTimer(DailyMission::GetLeftTime, textTime));
            return;
        }
        // GetRewardItem takes no argument and answers for the current mission, so it is read
        // before SetNextMission is handed over.
        const Item reward = DailyMission::GetRewardItem();
        const RewardAnimPopup::Params flight(RewardFlight::BorrowCounter(reward), reward);
        GiveRewards({reward}, {WHERE::DAILY_MISSION}, DailyMission::SetNextMission);
        if (!flight.statusInfo) {
            shownAfterwards = flight;
            return Close();
        }
        // The handle is tested because this popup may be gone by the time the flight ends. If it
        // is still there, Init opens the row of the next mission.
        PopupManager::Show("RewardAnimPopup", flight, [popup = Handle(*this)](const ScreenValue&) {
            if (!popup) return;
            PlayPopupOverlay::CloseWhenPopupDidLeave(PlayPopupOverlay::OtherPopups::Ignore);
            popup->Init();
        });
    }
    void OnDidLeave() override
    {
        MainPageBannerHandler::CheckToSetActive<DailyMissionIcon>();
        if (shownAfterwards.itemCount > 0) PopupManager::Queue("RewardAnimPopup", shownAfterwards);
    }

    LocalizationText* textTitle = nullptr;
    Label* textTime = nullptr;
    Node* goOnlyNew = nullptr;  // Until all are cleared.
    std::vector<DailyMissionWidget*> dailyMissionWidgets;
    RewardAnimPopup::Params shownAfterwards;  // It flies to where it will be used.
};
const Registered<DailyMissionPopup> registered("DailyMissionPopup");

}  // namespace
}  // namespace quillow
