#include "play_page/QuitPopup.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "meta/HeartSystem.h"
#include "meta/daily/DailyMission.h"
#include "ui/localization/LocalizationText.h"

namespace quillow {
namespace {

const Registered<QuitPopup> registered("QuitPopup");

constexpr float besideX = 140;      // Of the two when both are there.
constexpr float questionSize = 58;  // When there is nothing but the question.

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
    const bool losesProgress = DailyMission::IsCollected();
    const float x = costsLife && losesProgress ? besideX : 0;
    Place(*goHeart, costsLife, -x);
    Place(*goDailyMission, losesProgress, x);
    if (losesProgress) {
        imageDailyMissionIcon->SetSprite(DailyMission::CurrMission()->Icon());
        textDailyMissionCount->text = "+" + std::to_string(DailyMission::CurrentCount());
    }
    if (costsLife || losesProgress) return;
    textMessage->SetText("QuitPopup.ReallyQuit");
    textMessage->GetLabel().size = questionSize;
    textMessage->GetNode().Rect()->SetAnchoredPosition({0, 50});
}

}  // namespace quillow
