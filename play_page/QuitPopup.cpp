#include "play_page/QuitPopup.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "meta/HeartSystem.h"
#include "ui/localization/LocalizationText.h"

namespace quillow {
namespace {

const Registered<QuitPopup> registered("QuitPopup");

constexpr float besideX = 140;             // Of the two when both are there.
constexpr float questionSize = 58;         // When there is nothing but the question.
constexpr int typesWithRewardPicture = 3;  // The first ones.

void Place(Node& shown, bool isShown, float x)
{
    shown.SetActive(isShown);
    shown.Rect()->SetAnchoredPosition({x, shown.Rect()->AnchoredPosition().y});
}

}  // namespace

void QuitPopup::Describe(Fields& fields)
{
    fields("goHeart", goHeart);
    fields("goDailyMission", goDailyMission);
    fields("imageDailyMissionIcon", imageDailyMissionIcon);
    fields("textDailyMissionCount", textDailyMissionCount);
    fields("textMessage", textMessage);
    fields.Action("OnClickQuit", [this] { CloseByClick(false); });
}

void QuitPopup::OnWillEnter(const ScreenValue&)
{
    const bool costsLife = !HeartSystem::IsInfinityHeart();
    const auto loss = getMissionLoss ? getMissionLoss() : std::nullopt;
    const float x = costsLife && loss ? besideX : 0;
    Place(*goHeart, costsLife, -x);
    Place(*goDailyMission, loss.has_value(), x);
    if (loss) SetDailyMission(*loss);
    if (costsLife || loss) return;
    textMessage->SetText("QuitPopup.ReallyQuit");
    textMessage->GetLabel().size = questionSize;
    textMessage->GetNode().Rect()->SetAnchoredPosition({0, 50});
}

void QuitPopup::SetDailyMission(const MissionLoss& loss) const
{
    const bool isReward = loss.missionType < typesWithRewardPicture;
    imageDailyMissionIcon->SetSprite(isReward ? "reward_" + loss.iconWord : "icon_" + loss.iconWord + "_dm");
    textDailyMissionCount->text = "+" + std::to_string(loss.count);
}

}  // namespace quillow
