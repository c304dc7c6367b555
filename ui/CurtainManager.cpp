#include "ui/CurtainManager.h"

#include "engine/draw/UiCanvas.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "foundation/Singleton.h"

namespace quillow {
namespace {

constexpr double pause = 0.1, fadeOutDelay = 0.13, fadeOutDuration = 0.25;  // Seconds.

class Curtain : public Component {
public:
    bool isEnabledFade = true;
    Handle<Node> fading;

    Task<> CoEnable()
    {
        co_await Seconds(pause);
        isEnabledFade = true;
    }
};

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

void CurtainManager::FadeOut(const Image& background, Node& popup)
{
    EndFadeOut();
    Node& dark = popup.Parent()->AddChild("FadingCurtain");
    dark.SetSiblingIndex(0);  // Behind the next popup.
    dark.sortingOrder = popup.sortingOrder;
    dark.AddRect();
    dark.Add<UiCanvas>();
    Image& image = dark.Add<Image>();
    image.SetSprite(background.GetSprite());
    image.shape = background.shape;
    image.color = background.color;
    FadeTo(image, 0, fadeOutDuration).SetEase(Ease::OutQuad).SetDelay(fadeOutDelay).OnComplete([&dark] {
        dark.Destroy();
    });
    OnlyOne<Curtain>().fading = dark;
}

bool CurtainManager::IsFading()
{
    return bool(OnlyOne<Curtain>().fading);
}

float CurtainManager::EndFadeOut()
{
    Node* dark = OnlyOne<Curtain>().fading.Get();
    if (!dark) return 0;
    const float alpha = dark->Find<Image>()->color.a;
    dark->Destroy();
    return alpha;
}

}  // namespace quillow
