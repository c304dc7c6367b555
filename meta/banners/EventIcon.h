#pragma once
#include <string>

#include "engine/data/Event.h"
#include "engine/motion/Tween.h"
#include "meta/banners/BannerIcon.h"

namespace quillow {

class Image;
class Label;
class Particles;
class Slider;

// The icon of an event that fills up. It shows what the player has seen last, and what has come since flies in with
// `GainAnimation`: on the main page, or already on the popup after a level, which names its icons one by one.
class EventIcon : public IBannerIcon {
public:
    virtual bool IsAnimTime() = 0;                                                // Something has come since.
    virtual bool NeedToAnimation(bool /*isFirstClear*/) { return IsAnimTime(); }  // After a level.
    virtual Routine GainAnimation() { return StartRoutine(CoGain()); }
    virtual void SetUpUI();
    void RefreshUI() override
    {
        if (GetNode().IsActive()) SetUpUI();
    }

    void Describe(Fields& fields) override;

protected:
    virtual int ProgressValueWhenOpen() const = 0;  // As seen last,
    virtual int ProgressValueWhenGain() const = 0;  // and as it is now.
    virtual int MaximumProgressValue() const = 0;
    virtual int GainedCount() const { return ProgressValueWhenGain() - ProgressValueWhenOpen(); }
    virtual bool WillBeOpenIconActive() const { return ProgressValueWhenOpen() >= MaximumProgressValue(); }
    virtual std::string ProgressText(int value) const;
    virtual void UpdateDataProcess() = 0;  // The player has seen it all.
    virtual void SetUpBeforeProgressBarAnimation() {}
    virtual Vector2 GainIconAnchorPosition() const { return {195, 8}; }
    virtual bool HasTimer() const { return true; }

    void Created() override;
    void Enabled() override { SetUpUI(); }
    Task<> CoGain();

    Image* icon = nullptr;
    Node* timeBG = nullptr;
    Node* openIcon = nullptr;  // In place of the bar: the reward is ready.
    Node* gain = nullptr;      // The badge that flies in,
    Image* gainIcon = nullptr;
    Label* gainText = nullptr;
    Slider* progress = nullptr;
    Label* progressText = nullptr;
    Particles* flareParticle = nullptr;

private:
    Tween GainBadge();
    void BounceIcon() const;
    Tween OpenIcon() const;

    Vector3 gainScale, iconScale, openScale;  // As the template has them.
    Subscription following;
};

}  // namespace quillow
