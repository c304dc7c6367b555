#include "ui/CurtainManager.h"

#include "engine/draw/CanvasGroup.h"
#include "engine/draw/UiCanvas.h"
#include "engine/input/TouchArea.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Image.h"
#include "foundation/Singleton.h"

namespace quillow {
namespace {

constexpr double pause = 0.1, fadeOutDelay = 0.13, fadeOutDuration = 0.25;  // Seconds.

class Curtain : public Component {
public:
    bool isEnabledFade = true;
    Handle<CanvasGroup> fading;  // With the dark.
    float fullDark = 0;          // Its alpha when it began to fade.

    Task<> CoEnable()
    {
        co_await Seconds(pause);
        isEnabledFade = true;
    }
};

// In the place of a popup that goes, and behind the next one. It takes no touches.
Node& AddCanvas(const Node& popup)
{
    CurtainManager::EndFadeOut();
    Node& canvas = popup.Parent()->AddChild("FadingCurtain");
    canvas.SetSiblingIndex(0);
    canvas.sortingOrder = popup.sortingOrder;
    canvas.AddRect();
    canvas.Add<UiCanvas>();
    canvas.Add<TouchDetector>().SetEnabled(false);
    return canvas;
}

void Fade(Node& canvas, const Image& dark)
{
    Curtain& curtain = OnlyOne<Curtain>();
    curtain.fading = canvas.Add<CanvasGroup>();
    curtain.fullDark = dark.color.a;
    FadeTo(*curtain.fading.Get(), 0, fadeOutDuration).SetEase(Ease::OutQuad).SetDelay(fadeOutDelay).OnComplete([] {
        CurtainManager::EndFadeOut();
    });
}

}  // namespace

bool CurtainManager::IsEnabledFade()
{
    return OnlyOne<Curtain>().isEnabledFade;
}

void CurtainManager::SetEnabledFade(bool on)
{
    Curtain& curtain = OnlyOne<Curtain>();
    curtain.isEnabledFade = on;
    if (!on) curtain.StartRoutine(curtain.CoEnable());
}

void CurtainManager::FadeOut(const Node& popup)
{
    Node& canvas = AddCanvas(popup);
    Fade(canvas, *Resources::Instantiate("Curtain", canvas).Find<Image>());
}

void CurtainManager::FadeOut(const Image& dark, const std::vector<Node*>& parts, const Node& popup)
{
    Node& canvas = AddCanvas(popup);
    for (Node* part : parts) part->SetParent(canvas, Keep::LocalPlace);
    Fade(canvas, dark);
}

float CurtainManager::DarkLeft()
{
    const Curtain& curtain = OnlyOne<Curtain>();
    return curtain.fading ? curtain.fullDark * curtain.fading->alpha : 0;
}

float CurtainManager::EndFadeOut()
{
    const float left = DarkLeft();
    if (const Curtain& curtain = OnlyOne<Curtain>(); curtain.fading) curtain.fading->GetNode().Destroy();
    return left;
}

}  // namespace quillow
