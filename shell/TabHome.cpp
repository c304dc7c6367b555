#include "shell/TabHome.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/motion/Sequence.h"
#include "foundation/CommonFunc.h"
#include "foundation/Root.h"
#include "meta/AutomaticPopups.h"
#include "meta/HeartSystem.h"
#include "meta/MessageSystem.h"
#include "meta/PlannerBuild.h"
#include "meta/PlayerState.h"
#include "meta/banners/MainPageBannerHandler.h"
#include "meta/rewards/RewardAnimHandler.h"
#include "meta/rewards/UnseenRewards.h"
#include "platform/Platform.h"
#include "platform/net/ServerTime.h"
#include "play_page/PlayPage.h"
#include "shell/MainPage.h"
#include "ui/PageManager.h"
#include "ui/PopupManager.h"
#include "ui/localization/LocalizationHelper.h"
#include "ui/localization/LocalizationText.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {

namespace {

const Registered<TabHome> registered("TabHome");

constexpr double longestReconnecting = 5;  // Seconds.
constexpr float hopHeight = 60;            // Of the baker.
constexpr double hopSeconds = 0.16;        // Each way.
constexpr int restFrames = 10;             // One popup may lead to another, or to a level.

DateTime Today()
{
    return DayOf(ToLocalTime(CommonFunc::getServerTime()));
}

bool IsAtRest()
{
    return PopupManager::GetPopupStackCount() == 0 && !PopupManager::IsChanging() && !PageManager::IsChanging() &&
           Input::TouchCount() == 0 && !Device::Get().PendingQuestion();
}

Task<> CoRest()
{
    for (int frames = 0; frames < restFrames; frames = IsAtRest() ? frames + 1 : 0) co_await NextFrame();
}

Task<> CoTellLeftLevel()
{
    co_await CoRest();
    const auto left = std::exchange(HeartSystem::leftLevel, HeartSystem::LeftLevel::None);
    const bool isLifeGone = left == HeartSystem::LeftLevel::CostsLife && !HeartSystem::IsMax();
    if (left != HeartSystem::LeftLevel::None)
        MessageSystem::ShowMessage(
            LocalizationHelper::GetString(isLifeGone ? "MessageSystem.LevelLeft" : "MessageSystem.LevelLeftFree"));
}

}  // namespace

void TabHome::Describe(Fields& fields)
{
    fields("playBtn", playBtn);
    fields("playBtnEffect", playBtnEffect);
    fields("playText", playText);
    fields("bannerHandler", bannerHandler);
    fields.Action("OnClickPlay", [this] { OnClickPlay(); });
    fields.Action("OnClickBaker", [this] { OnClickBaker(); });
}

TabType TabHome::GetTabType() const
{
    return MainPageTabType::Home;
}

Task<bool> TabHome::OnDidLoad()
{
    bannerHandler->SetAllBannersActive();
    UnseenRewards::QueueAll();
    OpenDue();
    FollowDue();
    if (HeartSystem::leftLevel != HeartSystem::LeftLevel::None) StartRoutine(CoTellLeftLevel());
    bannerHandler->AnimateBanners();
    const int level = SetUpCurrentLevelIndexClampedByPlannerBuild();
    playText->SetText("Common.Level", {std::to_string(level + 1)});
    playBtnEffect->Clear();
    RewardAnimHandler::endPos = playBtn->Position();  // Boosters and tools fly to where they will be used.
    RewardAnimHandler::particleSystem = playBtnEffect;
    co_return co_await Tab::OnDidLoad();
}

// He looks at the player, who greets him.
void TabHome::OnClickBaker()
{
    if (hop.IsPlaying()) return;
    SoundHelper::Play("button_click");
    Node& baker = *GetNode().FindNode("Street/Ground/Baker");
    const float ground = baker.Rect()->AnchoredPosition().y;
    hop = Sequence()
              .Append(AnchoredMoveTo(baker, Axes::Y, ground + hopHeight, hopSeconds).SetEase(Ease::OutQuad))
              .Append(AnchoredMoveTo(baker, Axes::Y, ground, hopSeconds).SetEase(Ease::InQuad));
}

void TabHome::OnWillUnload()
{
    StopFollowing();
    Tab::OnWillUnload();
}

void TabHome::OnDidUnload()
{
    StopFollowing();
    Tab::OnDidUnload();
}

void TabHome::OpenDue()
{
    AutomaticPopups::QueueDue();
    seenDay = Today();
}

// The network's coming and going is told as a new day is, and opens nothing.
void TabHome::FollowDue()
{
    const auto open = [this] {
        opening.Stop();
        opening = StartRoutine(CoOpenDueWhenFree());
    };
    resuming = Platform::onEnterFromApplicationPause.Subscribe(open);
    changing = PlayerState::Follow(PlayerState::Part::Daily, [this, open] {
        if (Today() != seenDay) open();
    });
    if (!Device::Get().facts.hasNetwork) open();  // A start, too, may be faster than the network.
}

void TabHome::StopFollowing()
{
    resuming.reset();
    changing.reset();
    opening.Stop();
}

// A phone that wakes up finds its network a moment later, or loses it again, and some gifts wait for it.
Task<> TabHome::CoOpenDueWhenFree()
{
    co_await ServerTime::WaitUntilSettled();
    const double end = DeviceClock::Uptime() + longestReconnecting;
    const bool& hasNetwork = Device::Get().facts.hasNetwork;
    bool isStillOnline = false;
    do {
        co_await CoRest();
        OpenDue();
        isStillOnline = hasNetwork;
        while (isStillOnline == hasNetwork && DeviceClock::Uptime() < end) {
            co_await NextFrame();
            isStillOnline &= hasNetwork;
        }
    } while (hasNetwork && !isStillOnline);
}

int TabHome::SetUpCurrentLevelIndexClampedByPlannerBuild()
{
    DataRoot* data = Root::Data();
    if (!data || data->levelData.empty()) return 0;
    const int level = std::clamp(data->LastLevel(), 0, std::max(PlannerBuild::LastLevelNumber() - 1, 0));
    data->currentLevel = &data->levelData[size_t(level)];
    return level;
}

void TabHome::OnClickPlay()
{
    SoundHelper::Play("button_click");
    if (CommonFunc::IsLastLevel(PlannerBuild::LastLevelNumber())) {
        MessageSystem::ShowMessage(LocalizationHelper::GetString("MainPage.NoNewLevels"));
        return parentTabSwiper->GoToTab(MainPageTabType::Package, true);  // The old ones can be played again.
    }
    SetUpCurrentLevelIndexClampedByPlannerBuild();
    PlayPage::QueueReadyPopup();
}

}  // namespace quillow
