/*
 * Prepares the home tab when it loads and starts the next level from its play button. Loading sets
 * up the banners and due popups, writes the level on the button and tells RewardAnimHandler where
 * rewards fly to. The level comes from LevelProgress both at loading and at the click.
 */
#include "shell/TabHome.h"

#include "foundation/CommonFunc.h"
#include "foundation/Root.h"
#include "meta/AutomaticPopups.h"
#include "meta/MessageSystem.h"
#include "meta/PlannerBuild.h"
#include "meta/banners/MainPageBannerHandler.h"
#include "meta/rewards/RewardAnimHandler.h"
#include "play_page/PlayPage.h"
#include "shell/MainPage.h"
#include "ui/localization/LocalizationHelper.h"
#include "ui/localization/LocalizationText.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {

namespace {

const Registered<TabHome> registered("TabHome");

}  // namespace

void TabHome::Describe(Fields& fields)
{
    fields("playBtn", playBtn);
    fields("playBtnEffect", playBtnEffect);
    fields("playText", playText);
    fields("bannerHandler", bannerHandler);
    fields.Action("OnClickPlay", [this] { OnClickPlay(); });
}

TabType TabHome::GetTabType() const
{
    return MainPageTabType::Home;
}

Task<bool> TabHome::OnDidLoad()
{
    bannerHandler->SetAllBannersActive();
    AutomaticPopups::QueueDue();
    bannerHandler->AnimateBanners();
    const int level = SetUpCurrentLevelIndexClampedByPlannerBuild();
    // The stage counts from zero, the text from one: stage 11 is shown as level 12.
    playText->SetText("Common.Level", {std::to_string(level + 1)});
    playBtnEffect->Clear();
    RewardAnimHandler::endPos = playBtn->Position();  // Boosters and tools fly to where they will be used.
    RewardAnimHandler::particleSystem = playBtnEffect;
    co_return co_await Tab::OnDidLoad();
}

int TabHome::SetUpCurrentLevelIndexClampedByPlannerBuild()
{
    // Without a level to go on with the answer is 0, which the button shows as level 1.
    return LevelProgress::GoOn() ? Root::Data()->currentLevel->stage : 0;
}

void TabHome::OnClickPlay()
{
    SoundHelper::Play("button_click");
    if (CommonFunc::IsLastLevel(PlannerBuild::LastLevelNumber()))
        return MessageSystem::ShowMessage(LocalizationHelper::GetString("MainPage.NoNewLevels"));
    // Asked again at the click, because choosing a level in the episodes' tab also writes
    // currentLevel.
    SetUpCurrentLevelIndexClampedByPlannerBuild();
    PlayPage::QueueReadyPopup();
}

}  // namespace quillow
