/*
 * Feeds the daily mission's numbers to the event icon, which shows progress from the count last
 * seen to the stored one. `UpdateDataProcess` then makes the two equal, so the same gain is not
 * shown again. The icon hides when no mission is left or its countdown ends.
 */
#include "meta/daily/DailyMissionIcon.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/CommonFunc.h"
#include "meta/banners/MainPageBannerHandler.h"
#include "meta/daily/DailyMission.h"
#include "ui/PopupManager.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {

static const Registered<DailyMissionIcon> registered("DailyMissionIcon");

void DailyMissionIcon::Describe(Fields& fields)
{
    EventIcon::Describe(fields);
    fields("textTime", textTime);
    fields("goAlarm", goAlarm);
    fields.Action("OnClick", [] {
        SoundHelper::Play("button_click");
        PopupManager::Queue("DailyMissionPopup");
    });
}

bool DailyMissionIcon::IsShowTime()
{
    return DailyMission::IsDailyMission();
}

bool DailyMissionIcon::IsAnimTime()
{
    return DailyMission::IsShowAnimation();
}

int DailyMissionIcon::ProgressValueWhenOpen() const
{
    return DailyMission::PrevCount();
}

int DailyMissionIcon::ProgressValueWhenGain() const
{
    return DailyMission::Count();
}

int DailyMissionIcon::MaximumProgressValue() const
{
    const auto* mission = DailyMission::CurrMission();
    // Zero stands for no mission, as after the third reward.
    return mission ? mission->value : 0;
}

// Also what the mission no longer needed.
int DailyMissionIcon::GainedCount() const
{
    return DailyMission::CurrentCount();
}

void DailyMissionIcon::UpdateDataProcess()
{
    DailyMission::InitMissionCount();
}

void DailyMissionIcon::Enabled()
{
    EventIcon::Enabled();
    // The time left is passed as a function, so the timer can ask for it anew.
    StartRoutine(CommonFunc::CoTimer(DailyMission::GetLeftTime, textTime, [this] { GetNode().SetActive(false); }));
}

void DailyMissionIcon::SetUpUI()
{
    const auto* mission = DailyMission::CurrMission();
    // Leaves before the base class sets up the icon, and before `mission` is dereferenced below.
    if (!mission) return GetNode().SetActive(false);
    EventIcon::SetUpUI();
    icon->SetSprite(mission->Icon());
    // The mark needs a current banner handler as well as unseen missions.
    goAlarm->SetActive(MainPageBannerHandler::Current() && DailyMission::IsAlarm());
}

}  // namespace quillow
