// What covers a cell: a bubble, a cage or a piece of a food cover.
#include <algorithm>
#include <array>

#include "board/BlockGrid.h"
#include "board_view/BlockSpriteName.h"
#include "board_view/CollectedBlocks.h"
#include "board_view/CommonWidget.h"
#include "board_view/ShakeRotation.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/Node.h"
#include "engine/ui/Label.h"
#include "foundation/NodeExtension.h"
#include "ui/pools/ObjectPoolManager.h"

namespace quillow {
namespace {

// One cell's piece of a food cover. That of the first cell carries the badge with the number of blocks still to
// collect. All pieces move about the same middle at the same time, so that they are seen as one cloth.
class FoodCoverHandler : public Component {
public:
    void Describe(Fields& fields) override;

    void SetData(const LayerInfo& layer, const InteractionInfo& sides, Vector3 middle);
    void SetTimer(std::vector<Handle<FoodCoverHandler>> pieces);  // Shows the badge in the middle of them all.
    void Collect(Vector3 from, float delay);                      // A crushed block flies into the badge.
    void FlyOff();                                                // And returns to its pool.

private:
    void Disabled() override { collected.Return(); }
    void ShowLife();
    void Swell();  // Full: it beats faster and faster until it leaves.
    // To a size and height in cells.
    void StretchCloth(Sequence& motion, double at, Vector2 size, float lift, double seconds, Ease ease);

    SpriteRenderer* coverSprite = nullptr;
    Node* timerRoot = nullptr;
    Label* timerLife = nullptr;
    SpriteRenderer* timerSprite = nullptr;
    Node* full = nullptr;  // In place of the number.
    CollectedBlocks collected{0.9f};
    // Filled only on the piece with the badge, through SetTimer. The handles are tested before
    // use, since a piece may be gone when the last icon lands.
    std::vector<Handle<FoodCoverHandler>> cloth;
    Vector3 clothMiddle;  // In the world.
    LayerInfo info;
    int life = 0;  // The number shown. It follows the icons in flight.
};

const Registered<FoodCoverHandler> foodCover("FoodCoverHandler");

constexpr std::array badges{"foodcover_blue",   "foodcover_red",   "foodcover_purple",
                            "foodcover_yellow", "foodcover_green", "foodcover_orange"};
constexpr float badgeDepth = 0.01f;  // In front of the covers of all rows.
constexpr float flightDepth = -6;
constexpr std::array beats{0.28, 0.22, 0.18, 0.14, 0.1, 0.08};  // Seconds, together those that a full cloth waits.

void FoodCoverHandler::Describe(Fields& fields)
{
    fields("coverSprite", coverSprite);
    fields("timerRoot", timerRoot);
    fields("timerLife", timerLife);
    fields("timerSprite", timerSprite);
    fields("full", full);
}

// Runs before SetTimer and Collect, which read info and clothMiddle from here. It hides the badge
// on each piece, and SetTimer then shows it on one.
void FoodCoverHandler::SetData(const LayerInfo& layer, const InteractionInfo& sides, Vector3 middle)
{
    info = layer;
    clothMiddle = middle;
    coverSprite->SetSprite(CommonWidget::PieceName(sides, "foodcover"));
    timerRoot->SetActive(false);
}

void FoodCoverHandler::SetTimer(std::vector<Handle<FoodCoverHandler>> pieces)
{
    cloth = std::move(pieces);
    life = info.layerLife;
    ShowLife();
    timerSprite->SetSprite(badges[size_t(std::clamp(int(info.layerColor), 1, colorCount) - 1)]);
    timerRoot->SetActive(true);
    timerRoot->SetPosition({clothMiddle.XY(), GetNode().Position().z - badgeDepth});
}

void FoodCoverHandler::ShowLife()
{
    timerLife->text = std::to_string(life);
    timerLife->GetNode().SetActive(life > 0);
    full->SetActive(life <= 0);
}

void FoodCoverHandler::Collect(Vector3 from, float delay)
{
    // The callback lowers life, the number shown, and not info.layerLife. With 2 left, the first
    // icon shows 1 and returns early; the second brings 0 and sets the pieces of the cloth
    // swelling.
    collected.Fly(info.layerColor, from, timerSprite->GetNode(), GetNode().World().right.x, delay, [this] {
        --life;
        ShowLife();
        if (life > 0) return;
        for (const auto& piece : cloth)
            if (piece) piece->Swell();
    });
}

// Scaling alone would make each piece grow about its own place and tear the cloth, so each is also
// moved. A piece rests at 0 in its parent, and a size s about the middle m takes it to m * (1 -
// s): with the middle 2 to the right and a size of 1.06, to -0.12. At size 1 the place is 0 again.
// The move and the scaling share start, length and ease, or gaps would open on the way.
void FoodCoverHandler::StretchCloth(Sequence& motion, double at, Vector2 size, float lift, double seconds, Ease ease)
{
    const Vector3 middle = GetNode().Parent()->ToLocal(clothMiddle);
    const Vector2 place{middle.x * (1 - size.x), middle.y * (1 - size.y) + lift};
    motion.Insert(at, LocalMoveTo(GetNode(), place, seconds).SetEase(ease))
        .Insert(at, ScaleTo(GetNode(), size, seconds).SetEase(ease));
}

// Each beat swells for half its time and returns in the other half, so that one ends at rest where
// the next begins. The beats last 1 second together.
void FoodCoverHandler::Swell()
{
    Sequence motion;
    double at = 0;
    for (const double beat : beats) {
        StretchCloth(motion, at, {1.06f, 1.06f}, 0, beat / 2, Ease::OutSine);
        StretchCloth(motion, at + beat / 2, {1, 1}, 0, beat / 2, Ease::InSine);
        at += beat;
    }
    // The target lets FlyOff find and complete this motion.
    motion.SetTarget(*this);
}

void FoodCoverHandler::FlyOff()
{
    // Completing the beats brings the piece back to size 1 and its own place, from which the
    // flight is reckoned.
    Tweens::Complete(*this);
    collected.Return();
    const Vector3 place = GetNode().LocalPosition();
    GetNode().SetLocalPosition({place.x, place.y, flightDepth});
    Sequence motion;
    // A small rise and widening for 0.14 seconds, then a climb to 14 in 0.5 while the cloth
    // narrows to a fifth. Only after that does the piece go back to its pool.
    StretchCloth(motion, 0, {1.1f, 1.02f}, 0.4f, 0.14, Ease::OutSine);
    StretchCloth(motion, 0.14, {0.2f, 0.8f}, 14, 0.5, Ease::InQuad);
    motion.SetTarget(*this).OnComplete([this] { ObjectPoolManager::Instance().ReturnObject(&GetNode()); });
}

// How a cell looks: the bubble, cage or food cover over it.
class LayerPicture : public Component, public LayerLook {
public:
    void SetData(const LayerHandler& layer) override;
    void Leave(LayerHandler& layer) override;
    void ShowCover(const std::vector<LayerHandler*>& area) override;
    void SetInFront(bool isInFront) override;
    void Emboss() override;
    void WrongTouch() override;
    void Collect(Vector3 from, float delay) override;

private:
    void ReturnChildObjects();
    void SetUpper(const LayerHandler& layer);

    Node* upper = nullptr;  // The bubble or cage.
    FoodCoverHandler* cover = nullptr;
    // The cover after SetData has let go of it, kept so that ReturnChildObjects can still give it
    // back in mid-flight.
    Handle<FoodCoverHandler> flyingCover;
    Tween motion;
};

const Registered<LayerPicture> layerPicture("LayerPicture");

// In front of the cell's block, which stands 0.001 before its layer; a bubble a little more than a cage.
constexpr float coverDepth = -0.0011f, bubbleDepth = -0.0014f;

// Up is y + 1. Where the grid gives no layer the side counts as open, so the cloth gets an edge
// there.
InteractionInfo SidesOf(const LayerHandler& layer)
{
    const auto isCover = [&](int x, int y) {
        const LayerHandler* other = layer.Grid().Layer({layer.point.x + x, layer.point.y + y});
        return other && other->Type() == LayerType::FOODCOVER;
    };
    return {.u = isCover(0, 1), .r = isCover(1, 0), .d = isCover(0, -1), .l = isCover(-1, 0)};
}

void LayerPicture::ReturnChildObjects()
{
    // The motion is brought to its end while upper is still held, so that the bubble or cage goes
    // to the pool at rest.
    motion.Complete();
    ObjectPoolManager::Instance().ReturnObject(std::exchange(upper, nullptr));
    if (flyingCover) ObjectPoolManager::Instance().ReturnObject(&flyingCover->GetNode());
    if (!cover) return;
    ObjectPoolManager::Instance().ReturnObject(&std::exchange(cover, nullptr)->GetNode());
}

void LayerPicture::Leave(LayerHandler& layer)
{
    ReturnChildObjects();
    ObjectPoolManager::Instance().ReturnObject(&layer.GetNode());
}

void LayerPicture::SetData(const LayerHandler& layer)
{
    const bool isCover = layer.Type() == LayerType::FOODCOVER;
    const bool hasUpper = layer.IsCage() || layer.IsBubble();
    // In play, a cover that is no longer wanted flies off and returns itself, so cover is cleared
    // at once and the next test does not see it. In the editor it skips the flight and goes
    // straight back.
    if (cover && !isCover && !layer.Grid().IsEdit()) {
        cover->FlyOff();
        flyingCover = *std::exchange(cover, nullptr);
    }
    if ((upper && !hasUpper) || (cover && !isCover)) ReturnChildObjects();
    if (hasUpper) SetUpper(layer);
    // Only the object is fetched here. Its picture needs the neighbours and the middle of the
    // whole area, which ShowCover supplies.
    if (isCover && !cover) {
        cover = ObjectPoolManager::Instance().GetObject<FoodCoverHandler>("FoodCover", &GetNode());
        if (!cover) return;
        // A piece from the pool may still have the place and size with which FlyOff ended.
        SetDefault(cover->GetNode());
        cover->GetNode().SetLocalPosition({0, 0, coverDepth});
    }
}

void LayerPicture::SetUpper(const LayerHandler& layer)
{
    auto& pools = ObjectPoolManager::Instance();
    // The same object is kept when a cage turns into a bubble or the other way round; depth and
    // picture are set each time.
    if (!upper) upper = pools.GetObject("LayerUpper", &GetNode());
    auto* picture = upper ? upper->Find<SpriteRenderer>() : nullptr;
    if (!picture) return;
    upper->SetLocalPosition({0, 0, layer.IsBubble() ? bubbleDepth : coverDepth});
    picture->SetSprite(BlockSpriteName::GetLayerName(layer.info));
}

// Finds the middle of the box around the area, hands it to each piece and puts the badge on this
// cell's own. With cells from x 0 to 3 the middle is at 1.5. This cell must be in the area, since
// SetTimer relies on what SetData stored in its cover.
void LayerPicture::ShowCover(const std::vector<LayerHandler*>& area)
{
    Vector3 least = GetNode().Position(), greatest = least;
    for (const LayerHandler* layer : area) {
        const Vector3 position = layer->GetNode().Position();
        least = {std::min(least.x, position.x), std::min(least.y, position.y)};
        greatest = {std::max(greatest.x, position.x), std::max(greatest.y, position.y)};
    }
    std::vector<Handle<FoodCoverHandler>> pieces;
    for (const LayerHandler* layer : area) {
        const auto* picture = layer->GetNode().Find<LayerPicture>();
        if (!picture || !picture->cover) continue;
        picture->cover->SetData(layer->info, SidesOf(*layer), (least + greatest) * 0.5f);
        pieces.emplace_back(*picture->cover);
    }
    if (cover) cover->SetTimer(std::move(pieces));
}

void LayerPicture::SetInFront(bool isInFront)
{
    if (upper) upper->SetLocalPosition({0, 0, isInFront ? -1.0f : bubbleDepth});
}

void LayerPicture::Emboss()
{
    if (!upper) return;
    // Completed, not just replaced, so that the new motion starts from rest. Emboss and WrongTouch
    // share motion, so one ends the other.
    motion.Complete();
    Sequence emboss;
    emboss.Append(ScaleTo(*upper, Vector2{1.1f, 0.97f}, 0.1).SetEase(Ease::Linear))
        .Append(ScaleTo(*upper, Vector2{0.97f, 1.1f}, 0.07).SetEase(Ease::Linear))
        .Append(ScaleTo(*upper, Vector2{1, 1}, 0.07).SetEase(Ease::Linear));
    motion = emboss;
}

void LayerPicture::WrongTouch()
{
    if (!upper) return;
    motion.Complete();
    motion = ShakeRotation::Play(*upper);
}

void LayerPicture::Collect(Vector3 from, float delay)
{
    if (cover) cover->Collect(from, delay);
}

}  // namespace
}  // namespace quillow
