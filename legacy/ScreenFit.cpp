/*
 * Fits world objects to the view that a camera shows. Stretcher fills the view at Started and
 * GUIAnchor2 shifts and scales at Created; neither listens for a later turn of the screen.
 * BannerAnchor goes on working: it computes its height anew when it is enabled, when the
 * orientation changes, on RearrangeBanners and, with the automatic check on, when a poll sees the
 * advertisement come or go. Its pixels and millimetres become world lengths through ScreenMetrics.
 */
#include "legacy/ScreenFit.h"

#include <fmt/format.h>

#include "ads/AdManager.h"
#include "engine/data/AtReset.h"
#include "engine/data/Log.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/GameLoop.h"
#include "foundation/Singleton.h"
#include "legacy/OrientationObserver.h"

namespace quillow::legacy {
namespace {

constexpr float millimetersPerInch = 25.4f, defaultDpi = 160;
constexpr float landscapeDesign = 1.5f, portraitDesign = 2 / 3.0f;
constexpr float checkPeriod = 1;  // Seconds

const Registered<Stretcher> stretcher("Stretcher");
const Registered<GUIAnchor2> guiAnchor2("GUIAnchor2");
const Registered<BannerAnchor> bannerAnchor("BannerAnchor");

bool bannerActive = true;
const AtReset atReset([] {
    BannerAnchor::useCheckBannerAnchorAutomatically = false;
    bannerActive = true;
});

// Without an ad manager there is no banner, and the anchors rest on the bottom edge plus their
// offset.
bool IsBannerShown()
{
    const AdManager* ads = AdManager::Instance();
    return ads && ads->IsRunning();
}

}  // namespace

float ScreenMetrics::GetScreenDPI()
{
    if (Screen::dotsPerInch > 0) return Screen::dotsPerInch;
    LogInfo("This device is not supported. Default DPI Return.");
    return defaultDpi;
}

float ScreenMetrics::ConvertPixelToMillimeter(float pixel)
{
    return pixel / GetScreenDPI() * millimetersPerInch;
}

float ScreenMetrics::ConvertPixelToWorldLength(float pixel, const Camera* camera)
{
    return Camera::WorldPerPixel(camera) * pixel;
}

// Goes by way of pixels: at 160 dots per inch 25.4 mm are 160 pixels, which the camera's scale
// turns into world units.
float ScreenMetrics::ConvertMillimeterToWorldLength(float millimeter, const Camera* camera)
{
    return ConvertPixelToWorldLength(millimeter * GetScreenDPI() / millimetersPerInch, camera);
}

void Stretcher::Started()
{
    auto* picture = GetNode().Find<SpriteRenderer>();
    if (picture && picture->shape.stretch != Stretch::Plain) return StretchDimensions(*picture);
    if (picture) return StretchScale(picture->Size());
    if (const auto* area = GetNode().Find<MeshRenderer>()) StretchScale(area->mesh.Bounds().Size());
}

void Stretcher::StretchScale(Vector2 size)
{
    Node& node = GetNode();
    // The scale is reset first so that ToWorld measures the size without the node's former scale.
    // A view of 10 by 15 over a seen size of 2 by 5 then gives a scale of 5 by 3. If a side isn't
    // positive, the scale stays at 1.
    node.SetLocalScale({1, 1, 1});
    const Vector2 view = Camera::ViewSize(Camera::Of(node)), seen = (node.ToWorld(size) - node.Position()).XY();
    if (seen.x > 0 && seen.y > 0) node.SetLocalScale({view.x / seen.x, view.y / seen.y, 1});
}

void Stretcher::StretchDimensions(SpriteRenderer& picture) const
{
    const Vector2 view = Camera::ViewSize(Camera::Of(GetNode())), old = picture.Size();
    Vector2 size = old;
    if (side != STRETCH_SIDE::VIRTICAL) size.x = view.x;
    if (side != STRETCH_SIDE::HORIZONTAL) size.y = view.y;
    // A picture of 4 by 2 in a view 10 wide becomes 10 by 5. The other values of `side` ignore
    // rateMaintain.
    if (rateMaintain && side == STRETCH_SIDE::HORIZONTAL) size.y = old.y * size.x / old.x;
    picture.SetSize(size);
}

void Stretcher::Describe(Fields& fields)
{
    fields("side", side);
    fields("rateMaintain", rateMaintain);
}

std::string GUIAnchor2::Range::ToString() const
{
    return fmt::format("min({}), max({})", min, max);
}

void GUIAnchor2::Created()
{
    const Rectangle shown = Camera::View(Camera::Of(GetNode()));
    const Vector2 view = shown.Size(), center = shown.Center();
    const bool isUpright = OrientationObserver::IsPortrate();
    const float design = isUpright ? portraitDesign : landscapeDesign, half = view.y / 2;
    float aspect = view.x / view.y;
    if ((aspect < 1) != isUpright) aspect = 1 / aspect;  // The screen is still about to turn.
    // Both limits are exclusive, and a screen of the design's own shape needs no change.
    if (aspect == design || aspect <= range.min || aspect >= range.max) return;

    Vector3 place = GetNode().Position();
    Vector3 size = GetNode().LocalScale();
    // Held on both sides, the distance from the centre follows the aspect: at 0.5 against a design
    // of 2/3 and a rate of 1, 2 units become 1.5. Held on one side, the object shifts by the
    // difference of the two half widths, which is about 0.83 if `half` is 5.
    if (left && right)
        place.x = center.x + (place.x - center.x) * aspect / design * rate;
    else if (left || right)
        place.x += (left ? 1.0f : -1.0f) * rate * half * (design - aspect);
    if (scale == eScaleType::ALL) size = size * (rate * aspect / design);
    if (scale == eScaleType::HORIZON) size.x *= rate * aspect / design;

    // On a screen narrower than the design the height is corrected too, and the ORTH scales apply
    // here alone. For the same 0.5 the factor is 4/3, so an object held at the top rises by a
    // third of `half`.
    if (aspect < design) {
        if (top && bottom)
            place.y = center.y + rate * (place.y - center.y) * design / aspect;
        else if (top || bottom)
            place.y += (top ? 1.0f : -1.0f) * (design / aspect - 1) * half * rate;
        if (scale == eScaleType::ORTH_ALL) size = size * (design * rate / aspect);
        if (scale == eScaleType::ORTH_HORIZON) size.y *= design * rate / aspect;
    }
    GetNode().SetPosition(place);
    GetNode().SetLocalScale(size);
}

void GUIAnchor2::Describe(Fields& fields)
{
    fields("rangeMin", range.min);
    fields("rangeMax", range.max);
    fields("left", left);
    fields("right", right);
    fields("top", top);
    fields("bottom", bottom);
    fields("scale", scale);
    fields("rate", rate);
}

void BannerAnchor::RearrangeBanners()
{
    for (auto* anchor : Node::Root().FindAllInChildren<BannerAnchor>()) anchor->UpdatePosition();
}

bool BannerAnchor::BannerActive()
{
    return bannerActive;
}

void BannerAnchor::SetBannerActive(bool on)
{
    if (std::exchange(bannerActive, on) != on) RearrangeBanners();
}

void BannerAnchor::Enabled()
{
    OnlyOne<OrientationObserver>();
    // The handler captures this, so the subscription is kept in `turning` for Disabled to drop.
    turning = OrientationObserver::onChange.Subscribe([this](OrientationObserver::Orientation) { UpdatePosition(); });
    UpdatePosition();
}

void BannerAnchor::Update()
{
    if (!useCheckBannerAnchorAutomatically) return;
    checkerTick += GameLoop::DeltaTime();
    if (checkerTick < checkPeriod) return;
    // Subtracting keeps the remainder: after 1.02 seconds the next count starts from 0.02, so the
    // checks don't drift.
    checkerTick -= checkPeriod;
    if (wasRunning != IsBannerShown()) UpdatePosition();
}

void BannerAnchor::UpdatePosition()
{
    // Remembered so that Update places the object again after a change alone.
    wasRunning = IsBannerShown();
    const float banner = *wasRunning ? float(AdManager::GetBannerHeightInPixel()) : 0;
    const Camera* camera = Camera::Of(GetNode());
    Vector3 place = GetNode().Position();
    place.y = Camera::View(camera).min.y + ScreenMetrics::ConvertPixelToWorldLength(banner, camera) +
              ScreenMetrics::ConvertMillimeterToWorldLength(offsetMilli, camera);
    GetNode().SetPosition(place);
}

void BannerAnchor::Describe(Fields& fields)
{
    fields("offsetMilli", offsetMilli);
}

}  // namespace quillow::legacy
