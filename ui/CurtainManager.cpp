#include "ui/CurtainManager.h"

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
    Handle<Node> canvas;  // Of the dark that fades.
    Handle<Image> fading;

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
    OnlyOne<Curtain>().canvas = canvas;
    return canvas;
}

void Fade(Image& dark)
{
    OnlyOne<Curtain>().fading = dark;
    FadeTo(dark, 0, fadeOutDuration).SetEase(Ease::OutQuad).SetDelay(fadeOutDelay).OnComplete([] {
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
    Fade(*Resources::Instantiate("Curtain", AddCanvas(popup)).Find<Image>());
}

void CurtainManager::FadeOut(Image& background, Node& mask, const Node& popup)
{
    mask.SetParent(AddCanvas(popup), Keep::LocalPlace);
    Fade(background);
}

float CurtainManager::DarkLeft()
{
    const Curtain& curtain = OnlyOne<Curtain>();
    return curtain.fading ? curtain.fading->color.a : 0;
}

float CurtainManager::EndFadeOut()
{
    const float left = DarkLeft();
    if (const Curtain& curtain = OnlyOne<Curtain>(); curtain.fading) curtain.canvas->Destroy();
    return left;
}

}  // namespace quillow
