/*
 * Draws an event's icon as the player last saw it, then plays the way from there to its present
 * state. `SetUpUI` draws from `ProgressValueWhenOpen`; `CoGain` flies a badge in, slides the bar
 * to `ProgressValueWhenGain` and has `UpdateDataProcess` called, so that the next `SetUpUI` draws
 * the new state. `Created` must come first, because the animations come to rest on the scales it
 * takes from the template.
 */
#include "meta/banners/EventIcon.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/ValueTweens.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

constexpr float badgePart = 0.8f;  // Of its size in the template.
constexpr float jumpHeight = 150;
constexpr double fillSeconds = 0.8;

}  // namespace

void EventIcon::Describe(Fields& fields)
{
    fields("icon", icon);
    fields("timeBG", timeBG);
    fields("openIcon", openIcon);
    fields("gain", gain);
    fields("gainIcon", gainIcon);
    fields("gainText", gainText);
    fields("progress", progress);
    fields("progressText", progressText);
    fields("flareParticle", flareParticle);
}

void EventIcon::Created()
{
    gainScale = gain->LocalScale() * badgePart;
    iconScale = icon->GetNode().LocalScale();
    openScale = openIcon->LocalScale();
    // Keeps the text in step with the bar while it slides. The cast drops the fraction: 3.7 with a
    // maximum of 10 reads 3/10.
    following = progress->changed.Subscribe([this](float value) { progressText->text = ProgressText(int(value)); });
}

std::string EventIcon::ProgressText(int value) const
{
    return std::to_string(value) + "/" + std::to_string(MaximumProgressValue());
}

void EventIcon::SetUpUI()
{
    const bool isOpen = WillBeOpenIconActive();
    gain->SetActive(false);
    timeBG->SetActive(!isOpen && HasTimer());
    openIcon->SetActive(isOpen);
    progress->GetNode().SetActive(!isOpen);
    progress->SetEnds(0, float(MaximumProgressValue()));
    progress->SetValue(float(ProgressValueWhenOpen()));
    progressText->text = ProgressText(ProgressValueWhenOpen());
}

Task<> EventIcon::CoGain()
{
    {
        struct Seen {  // Also when the icon goes meanwhile.
            EventIcon& icon;
            ~Seen() { icon.UpdateDataProcess(); }
        };
        // Its destructor runs at the closing brace, before the `SetUpUI` below. Without this block
        // that call would still draw the old progress.
        const Seen seen{*this};
        co_await GainBadge();
        SoundHelper::Play("common_get");
        flareParticle->GetNode().SetActive(true);
        flareParticle->Play();
        gain->SetActive(false);
        BounceIcon();
        SetUpBeforeProgressBarAnimation();
        co_await SlideTo(*progress, float(ProgressValueWhenGain()), fillSeconds).SetEase(Ease::OutSine);
    }
    SetUpUI();
    // Asked again after the update, so a gain that has just filled the bar opens the icon now.
    if (WillBeOpenIconActive()) co_await OpenIcon();
}

// Pops up beside the icon, crouches and jumps in.
Tween EventIcon::GainBadge()
{
    // Factors of the resting size: with a template scale of 1, `gainScale` is 0.8 and a factor of
    // 1.1 gives 0.88.
    const auto scaled = [&](float x, float y) { return Vector2{gainScale.x * x, gainScale.y * y}; };
    gainIcon->SetSprite(icon->GetSprite());
    gainText->text = "+" + std::to_string(GainedCount());
    gain->SetLocalScale({0, 0, 1});
    const bool isOnRight = GetNode().Position().x > Camera::View().Center().x;
    Vector2 start = GainIconAnchorPosition();
    // The default {195, 8} becomes {-195, 8}, on the side towards the middle of the view.
    if (isOnRight) start.x = -start.x;  // There is no room outside.
    gain->Rect()->SetAnchoredPosition(start);
    gain->SetActive(true);
    const auto scale = [&](Vector2 to, double seconds) { return ScaleTo(*gain, to, seconds).SetEase(Ease::Linear); };
    // Grown and settled by 0.5, the badge waits until 0.7, flattens while it drops to height 0,
    // then jumps from 0.8 to 1.3 onto its parent's position.
    return Sequence()
        .Insert(0, scale(scaled(1.1f, 1.1f), 0.2).SetEase(Ease::OutQuad))
        .Insert(0.2, scale(scaled(0.9f, 0.9f), 0.1))
        .Insert(0.3, scale(scaled(1.05f, 1.05f), 0.1))
        .Insert(0.4, scale(scaled(1, 1), 0.1))
        .Insert(0.7, scale(scaled(1.2f, 0.8f), 0.1))
        .Insert(0.7, AnchoredMoveTo(*gain, Axes::Y, 0, 0.1).SetEase(Ease::Linear))
        .Insert(0.8, scale(scaled(0.8f, 1.2f), 0.1))
        .Insert(0.8, JumpTo(*gain, gain->Parent()->Position().XY(), jumpHeight * GetNode().World().up.y, 1, 0.5)
                         .SetEase(Ease::Linear))
        .Insert(0.9, scale(scaled(1, 1), 0.2))
        .SetTarget(*gain);
}

void EventIcon::BounceIcon() const
{
    Node& picture = icon->GetNode();
    // Ends a bounce that is still running. The sizes below come from `iconScale` and not from the
    // node, so repeated gains can't make the icon grow.
    Tweens::Complete(picture);
    const float rest = iconScale.x;
    Sequence()
        .Append(ScaleTo(picture, rest * 1.25f, 0.15).SetEase(Ease::OutQuad))
        .Append(ScaleTo(picture, rest, 0.12).SetEase(Ease::Linear))
        .Append(ScaleTo(picture, rest * 1.05f, 0.12).SetEase(Ease::Linear))
        .Append(ScaleTo(picture, rest, 0.1).SetEase(Ease::Linear))
        .SetTarget(picture);
}

Tween EventIcon::OpenIcon() const
{
    const float rest = openScale.x;
    // `SetUpUI` has already switched the node on at full size, so it must be shrunk to nothing
    // before it pops up.
    openIcon->SetLocalScale({0, 0, 1});
    return Sequence()
        .Append(ScaleTo(*openIcon, rest * 1.2f, 0.2).SetEase(Ease::OutQuad))
        .Append(ScaleTo(*openIcon, rest, 0.1).SetEase(Ease::Linear))
        .Append(ScaleTo(*openIcon, rest * 1.05f, 0.1).SetEase(Ease::Linear))
        .Append(ScaleTo(*openIcon, rest, 0.1).SetEase(Ease::Linear))
        .SetTarget(*openIcon);
}

}  // namespace quillow
