#include "board_view/LayerPicture.h"

#include "board/BlockGrid.h"
#include "board_view/BlockSpriteName.h"
#include "board_view/FoodCoverHandler.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/Node.h"
#include "ui/ObjectPoolManager.h"

namespace quillow {
namespace {

const Registered<LayerPicture> registered("LayerPicture");

// In front of the cell's block, which stands 0.001 before its layer; a bubble a little more than a cage.
constexpr float coverDepth = -0.0011f, bubbleDepth = -0.0014f;

InteractionInfo SidesOf(const LayerHandler& layer)
{
    const auto isCover = [&](int x, int y) {
        const LayerHandler* other = layer.Grid().Layer({layer.point.x + x, layer.point.y + y});
        return other && other->Type() == LayerType::FOODCOVER;
    };
    return {.u = isCover(0, 1), .r = isCover(1, 0), .d = isCover(0, -1), .l = isCover(-1, 0)};
}

}  // namespace

void LayerPicture::ReturnChildObjects()
{
    motion.Complete();
    ObjectPoolManager::Instance().ReturnObject(std::exchange(upper, nullptr));
    if (!cover) return;
    cover->ReturnIcons();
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
    if ((upper && !hasUpper) || (cover && !isCover)) ReturnChildObjects();
    if (hasUpper) SetUpper(layer);
    if (isCover && !cover) {
        cover = ObjectPoolManager::Instance().GetObject<FoodCoverHandler>("FoodCover", &GetNode());
        if (cover) cover->GetNode().SetLocalPosition({0, 0, coverDepth});
    }
}

void LayerPicture::SetUpper(const LayerHandler& layer)
{
    auto& pools = ObjectPoolManager::Instance();
    if (!upper) upper = pools.GetObject("LayerUpper", &GetNode());
    if (!upper) return;
    upper->SetLocalPosition({0, 0, layer.IsBubble() ? bubbleDepth : coverDepth});
    upper->Find<SpriteRenderer>()->SetSprite(BlockSpriteName::GetLayerName(layer.info));
}

void LayerPicture::ShowCover(const std::vector<LayerHandler*>& area)
{
    Vector3 least = GetNode().Position(), greatest = least;
    for (const LayerHandler* layer : area) {
        const auto* picture = layer->GetNode().Find<LayerPicture>();
        if (picture && picture->cover) picture->cover->SetData(layer->info, SidesOf(*layer));
        const Vector3 position = layer->GetNode().Position();
        least = {std::min(least.x, position.x), std::min(least.y, position.y)};
        greatest = {std::max(greatest.x, position.x), std::max(greatest.y, position.y)};
    }
    if (cover) cover->SetTimer((least + greatest) * 0.5f);
}

void LayerPicture::SetInFront(bool isInFront)
{
    if (upper) upper->SetLocalPosition({0, 0, isInFront ? -1.0f : bubbleDepth});
}

void LayerPicture::Emboss()
{
    if (!upper) return;
    motion.Complete();
    Sequence emboss;
    emboss.Append(ScaleTo(*upper, Vector2{1.1f, 0.97f}, 0.1).SetEase(Ease::Linear))
        .Append(ScaleTo(*upper, Vector2{0.97f, 1.1f}, 0.07).SetEase(Ease::Linear))
        .Append(ScaleTo(*upper, Vector2{1, 1}, 0.07).SetEase(Ease::Linear));
    motion = emboss;
}

void LayerPicture::Collect(Vector3 from, float delay)
{
    if (cover) cover->Collect(from, delay);
}

}  // namespace quillow
