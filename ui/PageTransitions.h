// Full-screen covers between two pages. Each half of a change takes half of the duration, in game time.
#pragma once
#include "engine/data/Vector.h"
#include "engine/motion/Ease.h"
#include "ui/PageManager.h"

namespace quillow {

class Image;
class Texture;

// The old page fades to a colour, the new one out of it.
class FadeTransition : public IPageTransition {
public:
    explicit FadeTransition(double duration) : duration(duration) {}
    Task<> TransitionOut(Handle<PageHandler>) override { return Fade(0, 1); }
    Task<> TransitionIn(Handle<PageHandler>) override { return Fade(1, 0); }

    Color FadeColor() const { return fadeColor; }
    void SetFadeColor(Color color);

private:
    Task<> Fade(float from, float to);
    Image& FadeImage();

    double duration;
    Color fadeColor{0, 0, 0, 1};
    Handle<Image> fadeImage;
};

// A round hole in the dark closes over the old page and opens over the new one.
class SpotlightTransition : public IPageTransition {
public:
    explicit SpotlightTransition(double duration) : duration(duration) {}
    Task<> TransitionOut(Handle<PageHandler>) override;
    Task<> TransitionIn(Handle<PageHandler>) override;

    // White inside, clear outside; twice as wide as the radius.
    static std::shared_ptr<Texture> GetCircleTexture(int radius);

private:
    Task<> Resize(Vector2 from, Vector2 to, Ease ease);
    Image& MaskImage();

    double duration;
    Vector2 openSize{1300, 1300};
    Handle<Image> maskImage;
};

}  // namespace quillow
