// Fit objects of the world to the screen's shape.
#pragma once
#include <optional>

#include "engine/data/Event.h"
#include "engine/scene/Node.h"

namespace quillow {
class Camera;
class SpriteRenderer;
}  // namespace quillow

namespace quillow::legacy {

// Lengths on the glass, in the world as a camera shows it. None: the main one.
struct ScreenMetrics {
    static float GetScreenDPI();  // Dots per inch, also on a device that doesn't know its own.
    static float ConvertPixelToMillimeter(float pixel);
    static float ConvertPixelToWorldLength(float pixel, const Camera* camera = nullptr);
    static float ConvertMillimeterToWorldLength(float millimeter, const Camera* camera = nullptr);
};

// Makes a picture fill the view when it appears. One that is stretched with borders or tiles gets another size, any
// other is scaled to both sides.
class Stretcher : public Component {
public:
    enum class STRETCH_SIDE { VIRTICAL, HORIZONTAL, BOTH };

    STRETCH_SIDE side = STRETCH_SIDE::BOTH;
    bool rateMaintain = true;  // One stretched to the sides alone keeps its proportions.

    void Describe(Fields& fields) override;

private:
    void Started() override;
    void StretchScale(Vector2 size);
    void StretchDimensions(SpriteRenderer& picture) const;
};

// Keeps the place of an object that was laid out for a 2:3 or 3:2 screen against the edges of another one.
class GUIAnchor2 : public Component {
public:
    enum class eScaleType { NONE, ALL, HORIZON, ORTH_ALL, ORTH_HORIZON };

    struct Range {
        float min = 0, max = 2;
        std::string ToString() const;
    };

    Range range;  // Screens with other proportions leave it alone.
    bool left = false, right = false, top = false, bottom = false;
    eScaleType scale = eScaleType::NONE;
    float rate = 1;  // How far it follows.

    void Describe(Fields& fields) override;

private:
    void Created() override;
};

// Keeps an object so many millimetres above the advertisement at the bottom of the screen.
class BannerAnchor : public Component {
public:
    float offsetMilli = 0;

    static void RearrangeBanners();  // To be called when the advertisement comes or goes.
    static bool BannerActive();
    static void SetBannerActive(bool on);                          // The same, for those who tell which it is.
    static inline bool useCheckBannerAnchorAutomatically = false;  // Then it is noticed within a second.

    void Describe(Fields& fields) override;

private:
    void Enabled() override;
    void Disabled() override { turning = {}; }
    void Update() override;
    void UpdatePosition();

    Subscription turning;
    float checkerTick = 0;
    std::optional<bool> wasRunning;
};

}  // namespace quillow::legacy
