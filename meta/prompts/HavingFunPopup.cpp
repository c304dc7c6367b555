/*
 * Asks once whether the player enjoys the game and leads on by the answer. `IsShowingCondition`
 * says whether to ask, `SetHasOpenPopupShown` ends the asking for good, and `ShowNextPopupAsType`
 * takes the popup's answer. Leaving by any other way than the two answer buttons gives CLOSE.
 */
#include "meta/prompts/HavingFunPopup.h"

#include "engine/data/Preferences.h"
#include "foundation/Prefs.h"
#include "foundation/Root.h"
#include "ui/BasePopup.h"
#include "ui/PopupManager.h"

namespace quillow {
namespace {

const IntPref shown("havingfun_popup_shown_key");
constexpr size_t askedLevel = 40;  // Once this one is open.

class HavingFunPopupHandler : public NonParamPopup {
    using RateType = HavingFunPopup::RateType;

    void Describe(Fields& fields) override
    {
        fields.Action("OnClickLove", [this] { CloseByClick(RateType::LOVE); });
        fields.Action("OnClickNotReally", [this] { CloseByClick(RateType::NOTREALLY); });
    }
    void OnClickClose() override { CloseByClick(RateType::CLOSE); }
    void OnEscape() override { Close(RateType::CLOSE); }
    void OnClickCurtain() override { Close(RateType::CLOSE); }
};
const Registered<HavingFunPopupHandler> registered("HavingFunPopup");

}  // namespace

bool HavingFunPopup::IsShowingCondition()
{
    DataRoot* data = Root::Data();
    // The size is tested before the index is used: entry 40 exists only from 41 levels on.
    return data && data->levelData.size() > askedLevel && !data->levelData[askedLevel].Record().locked &&
           !shown.IsSet();
}

void HavingFunPopup::SetHasOpenPopupShown()
{
    shown.Set(1);
    // Written out at once, so that a program that dies soon after doesn't ask again.
    Preferences::Flush();
}

Task<> HavingFunPopup::ShowNextPopupAsType(RateType type)
{
    // CLOSE matches neither line, so the task ends without a popup.
    if (type == RateType::LOVE) co_await PopupManager::ShowWhenFree("RatePopup");
    if (type == RateType::NOTREALLY) co_await PopupManager::ShowWhenFree("FeedbackPopup");
}

}  // namespace quillow
