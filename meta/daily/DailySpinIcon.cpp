/*
 * Puts the wheel's button on the main page and switches it between the free spin and those for
 * coins. The countdown runs only with the free spin, and the icon hides itself when it ends. A tap
 * asks IsDailySpin again, because the icon may have been drawn before the spins ran out.
 */
#include "meta/daily/DailySpinIcon.h"

#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/CommonFunc.h"
#include "meta/daily/DailySpin.h"
#include "ui/PopupManager.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {

static const Registered<DailySpinIcon> registered("DailySpinIcon");

void DailySpinIcon::Describe(Fields& fields)
{
    fields("imageIcon", imageIcon);
    fields("goTimer", goTimer);
    fields("textTime", textTime);
    fields.Action("OnClick", [this] { OnClick(); });
}

bool DailySpinIcon::IsShowTime()
{
    return DailySpin::IsDailySpin();
}

void DailySpinIcon::RefreshUI()
{
    // RefreshUI runs on every enabling, so the earlier countdown is stopped before another may
    // start on the same label.
    timer.Stop();
    const bool isFree = DailySpin::IsFreeSpin();
    imageIcon->SetSprite(isFree ? "icon_dailyspin" : "icon_coinspin");
    goTimer->SetActive(isFree);
    if (!isFree || !IsRunning()) return;
    timer = StartRoutine(CommonFunc::CoTimer(DailySpin::GetLeftTime, textTime, [this] { GetNode().SetActive(false); }));
}

void DailySpinIcon::OnClick()
{
    SoundHelper::Play("button_click");
    if (DailySpin::IsDailySpin()) PopupManager::Queue("DailySpinPopup");
}

}  // namespace quillow
