/*
 * Shows the parts of a popup that name what giving up would cost. IsAny and Show ask the same two
 * conditions, so a popup that opens only when IsAny is true has at least one part to show.
 */
#include "play_page/LevelLoss.h"

#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "meta/HeartSystem.h"
#include "meta/daily/DailyMission.h"

namespace quillow {

static const Registered<LevelLoss> registered("LevelLoss");

void LevelLoss::Describe(Fields& fields)
{
    fields("goHeart", goHeart);
    fields("goDailyMission", goDailyMission);
    fields("imageDailyMissionIcon", imageDailyMissionIcon);
    fields("textDailyMissionCount", textDailyMissionCount);
}

bool LevelLoss::IsAny()
{
    return HeartSystem::IsLifeAtStake() || DailyMission::IsCollected();
}

void LevelLoss::Show()
{
    goHeart->SetActive(HeartSystem::IsLifeAtStake());
    goDailyMission->SetActive(DailyMission::IsCollected());
    const auto* mission = DailyMission::CurrMission();
    // There may be no current mission, so its icon is read only after this check. With nothing
    // collected the part is already hidden, and its old icon and count can stay.
    if (!mission || !DailyMission::IsCollected()) return;
    imageDailyMissionIcon->SetSprite(mission->Icon());
    textDailyMissionCount->text = "+" + std::to_string(DailyMission::CurrentCount());
}

}  // namespace quillow
