/*
 * Covers the screen between two pages, either with a colour that fades in and out or with a dark
 * sheet whose round hole shrinks and grows. Both transitions build their own canvas at first need
 * and keep a handle to its image, so it is built again if the node has gone. A half sets its first
 * pose, shows the canvas through a `Covering`, and moves until the end value is reached. The
 * `Covering` lives in the routine's frame, so the canvas is hidden when that half ends or is
 * dropped.
 */
#include "ui/PageTransitions.h"

#include "engine/draw/Mask.h"
#include "engine/draw/Texture.h"
#include "engine/draw/UiCanvas.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"

namespace quillow {
namespace {

constexpr int sortingOrder = 1000;  // Above pages and popups.
constexpr float openPart = 1.2f;    // Of the longer side: the whole hole, seen from a corner.
constexpr float darkness = 3000;    // The side of what the hole is in.

Node& AddCanvas(std::string name)
{
    Node& node = Node::Root().AddChild(std::move(name));
    node.sortingOrder = sortingOrder;
    node.Add<UiCanvas>();
    return node;
}

// A cover is there while a half plays, also when the change is called off.
class Covering {
public:
    explicit Covering(Node& canvas) : canvas(canvas) { canvas.SetActive(true); }
    Covering(const Covering&) = delete;
    ~Covering()
    {
        // The canvas may have been destroyed while the half played, hence a handle and this test.
        if (canvas) canvas->SetActive(false);
    }

private:
    Handle<Node> canvas;
};

}  // namespace

Image& FadeTransition::FadeImage()
{
    if (!fadeImage) {
        Node& node = AddCanvas("[FadeTransition]").AddChild("Image");
        node.AddRect().SetAnchors({0, 0}, {1, 1});
        // No size beyond the anchors, which lie in the canvas's corners: the image fills it.
        node.Rect()->SetSizeDelta({});
        fadeImage = node.Add<Image>();
        // `SetFadeColor` may build the image when no change runs, so the canvas starts hidden.
        node.Parent()->SetActive(false);
    }
    return *fadeImage.Get();
}

void FadeTransition::SetFadeColor(Color color)
{
    fadeColor = color;
    Image& image = FadeImage();
    // The alpha belongs to the running fade and is kept, so a new colour doesn't make the cover
    // jump.
    image.color = {color.r, color.g, color.b, image.color.a};
}

Task<> FadeTransition::Fade(float from, float to)
{
    const double start = gameTime.Now();
    FadeImage().color = {fadeColor.r, fadeColor.g, fadeColor.b, from};
    // Shown after the colour is set, or the alpha left by the last half could be seen first.
    const Covering covering(*FadeImage().GetNode().Parent());
    while (FadeImage().color.a != to) {
        const double part = (gameTime.Now() - start) / (duration / 2);
        // With a duration of 0.5 a half takes 0.25 seconds: after 0.1 the part is 0.4, and a fade
        // from 1 to 0 stands at 0.6. The clamp keeps a late frame from going past the end.
        FadeImage().color.a = Lerp(from, to, std::clamp(float(part), 0.0f, 1.0f));
        co_await NextFrame();
    }
}

std::shared_ptr<Texture> SpotlightTransition::GetCircleTexture(int radius)
{
    auto texture = std::make_shared<Texture>(2 * radius, 2 * radius);
    for (int y = 0; y < 2 * radius; ++y)
        for (int x = 0; x < 2 * radius; ++x) {
            const int dx = radius - x, dy = radius - y;
            // Pixels on the circle itself stay clear: with radius 300, x = 0 in the middle row
            // gives 90000, not below 90000, while x = 1 gives 89401 and is white.
            texture->SetPixel(x, y, dx * dx + dy * dy < radius * radius ? Color() : Color{0, 0, 0, 0});
        }
    return texture;
}

Image& SpotlightTransition::MaskImage()
{
    if (!maskImage) {
        Node& canvas = AddCanvas("[SpotlightTransition]");
        const Vector2 size = canvas.Rect()->Size();
        // On a canvas of 1080 by 1920 the open hole is 2304 wide. Its radius of 1152 reaches past
        // the corners, which lie about 1101 from the middle.
        openSize.x = openSize.y = openPart * std::max(size.x, size.y);
        Node& hole = canvas.AddChild("Mask");
        hole.AddRect();
        hole.Add<Mask>().showsPicture = false;
        maskImage = hole.Add<Image>();
        maskImage->SetSprite(Sprite::Of(GetCircleTexture(300)));
        Node& dark = hole.AddChild("MaskBg");
        dark.AddRect().SetSize({darkness, darkness});
        auto& image = dark.Add<Image>();
        image.color = {0, 0, 0, 1};
        // The circle cuts and the sheet is drawn around it, so a smaller circle means more
        // darkness.
        image.maskUse = MaskUse::Outside;
    }
    return *maskImage.Get();
}

Task<> SpotlightTransition::TransitionOut(Handle<PageHandler>)
{
    // `openSize` gets its measured value while the mask is built, so this has to come before
    // `openSize` is read for the call below.
    MaskImage();
    return Resize(openSize, {}, Ease::OutQuad);
}

Task<> SpotlightTransition::TransitionIn(Handle<PageHandler>)
{
    MaskImage();
    return Resize({}, openSize, Ease::InQuad);
}

Task<> SpotlightTransition::Resize(Vector2 from, Vector2 to, Ease ease)
{
    Node& hole = MaskImage().GetNode();
    hole.Rect()->SetSize(from);
    const Covering covering(*hole.Parent());
    // Awaited here rather than handed back, since `covering` must live until the hole has its last
    // size.
    co_await SizeTo(hole, to, duration / 2).SetEase(ease);
}

}  // namespace quillow
