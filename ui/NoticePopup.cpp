/*
 * Fits texts and pictures to the chest type as the popup opens.
 */
#include "ui/NoticePopup.h"

#include "engine/scene/Node.h"
#include "ui/localization/LocalizationText.h"

namespace quillow {

static const Registered<NoticePopup> registered("NoticePopup");

void NoticePopup::Describe(Fields& fields)
{
    fields("title", title);
    fields("desc", desc);
    fields("starObj", starObj);
    fields("clearObj", clearObj);
}

void NoticePopup::OnWillEnter(const ScreenValue& param)
{
    // An opening without a value counts as NONE, and like all but LEVEL_REWARD it leaves the popup
    // as it is.
    if (param.Or(RewardChestType::NONE) != RewardChestType::LEVEL_REWARD) return;
    clearObj->SetActive(false);
    starObj->SetActive(true);
    title->SetText("NoticePopup.StarReward");
    desc->SetText("NoticePopup.StarRewardText");
}

}  // namespace quillow
