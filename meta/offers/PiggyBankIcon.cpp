/*
 * Shows the pig's savings on an event icon and plays the fall of new coins into it. `PiggyBank`
 * holds the numbers; the overrides hand them to `EventIcon`, with the bar running from 0 to
 * `piggyFull`. `CoSave` collects first and then animates from the old count to the new one.
 */
#include "meta/offers/PiggyBankIcon.h"

#include "engine/draw/Particles.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/ValueTweens.h"
#include "meta/banners/MainPageBannerHandler.h"
#include "meta/offers/OfferPopups.h"
#include "meta/offers/PiggyBank.h"
#include "ui/PopupManager.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

const Registered<PiggyBankIcon> registered("PiggyBankIcon");

constexpr const char* fullAnimation = "PiggyBank_Full_Animation";
constexpr double coinFallSeconds = 1.05, coinFillSeconds = 0.5;

}  // namespace

void PiggyBankIcon::Describe(Fields& fields)
{
    EventIcon::Describe(fields);
    fields("animator", animator);
    fields.Action("FullAnimation", [this] { FullAnimation(); });
    fields.Action("OnClick", [] {
        SoundHelper::Play("button_click");
        PopupManager::Queue("PiggyBankPopup", PiggyBankPopup::Param{BundlePopup::From::ByClick});
    });
}

bool PiggyBankIcon::IsShowTime()
{
    return PiggyBank::IsActive();
}

bool PiggyBankIcon::IsAnimTime()
{
    return PiggyBank::IsShowAnimation();
}

int PiggyBankIcon::ProgressValueWhenOpen() const
{
    return PiggyBank::PiggyBankCount();
}

int PiggyBankIcon::MaximumProgressValue() const
{
    return PiggyBank::piggyFull;
}

void PiggyBankIcon::SetUpUI()
{
    ShowSavings();
    // Only with a current banner handler is the animator set to its resting state. Elsewhere it is
    // left as it is.
    if (MainPageBannerHandler::Current()) animator->Play(PiggyBank::IsFull() ? "full" : "idle");
}

void PiggyBankIcon::ShowSavings()
{
    EventIcon::SetUpUI();
    icon->SetSprite(PiggyBank::IsFull()         ? "icon_piggybank03"
                    : PiggyBank::CanPurchased() ? "icon_piggybank02"
                                                : "icon_piggybank01");
}

void PiggyBankIcon::FullAnimation()
{
    // The loop never ends by itself, so an earlier one under this id must go before the next
    // begins. One breath takes a second up and a second down.
    Tweens::Kill(fullAnimation);
    Sequence()
        .Append(ScaleTo(icon->GetNode(), 1.1f, 1))
        .Append(ScaleTo(icon->GetNode(), 1, 1))
        .SetLoops(-1)
        .SetId(fullAnimation)
        .SetOwner(icon->GetNode());
}

// They are saved before they are seen to fall.
Task<> PiggyBankIcon::CoSave()
{
    // Both must be read before `Collect` changes the count. From 3900 with 230 waiting, the text
    // says +230, the bar runs from 3900 to 4000, and the animation is still the one for a pig that
    // wasn't full.
    const int before = PiggyBank::PiggyBankCount();
    const bool wasFull = PiggyBank::IsFull();
    gainText->text = "+" + std::to_string(PiggyBank::Collect());
    animator->Play(wasFull ? "coinFull" : "coinGet");
    co_await Seconds(coinFallSeconds);
    SoundHelper::Play(wasFull ? "piggybank_full" : "piggybank_save");
    if (!wasFull) flareParticle->Play();
    // Not `SetUpUI`, which could cut the coin animation short. The bar is then put back to the old
    // count, so that it can slide from there.
    ShowSavings();
    progress->SetValue(float(before));
    co_await SlideTo(*progress, float(PiggyBank::PiggyBankCount()), coinFillSeconds).SetEase(Ease::OutSine);
    SetUpUI();
}

}  // namespace quillow
