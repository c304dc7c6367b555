/*
 * Collects the nodes that have touch areas, sorts them by height and lets them grow from nothing
 * in rows, each with a short wobble at the end. The list is made at creation and reused at each
 * enabling. All tweens carry the component as their id, so that a new run can finish those of the
 * last one before it reads any sizes.
 */
#include "legacy/ChainPopBuilder.h"

#include <algorithm>

#include "engine/data/EnumName.h"
#include "engine/input/TouchArea.h"
#include "engine/motion/Sequence.h"

namespace quillow::legacy {
namespace {

constexpr float popSeconds = 0.2f, wobbleSeconds = 0.2f;
constexpr float wobbleScale = 0.95f;

const Registered<ChainPopBuilder> registered("ChainPopBuilder");

void Wobble(Node& item, ChainPopBuilder& builder)
{
    // Read before the shrink, since this is the size the tween has to return to.
    const Vector2 scale = item.LocalScale().XY();
    item.SetLocalScale({wobbleScale, wobbleScale, 1});
    ScaleTo(item, scale, wobbleSeconds).SetEase(Ease::InOutBack).SetId(builder);
}

}  // namespace

std::span<const ChoiceName> NamesOf(ChainPopBuilder::Y_DIRECTION)
{
    return ChoicesOf<ChainPopBuilder::Y_DIRECTION>();
}

void ChainPopBuilder::CollectItems()
{
    items.clear();
    for (const auto* area : GetNode().FindAllInChildren<TouchArea>(Inactive::Include)) {
        Node& item = area->GetNode();
        // A node with two touch areas must enter once only: the second time round, its size would
        // be read as the zero just set, and it would stay invisible.
        if (std::ranges::count(ignoreList, item.name) == 0 && std::ranges::count(items, Handle<Node>(item)) == 0)
            items.push_back(item);
    }
    const float sign = direction == Y_DIRECTION::UP ? 1 : -1;
    // For DOWN, heights 300 and 100 become -300 and -100, so the upper one comes first. Items of
    // equal height keep the order in which they were found.
    std::ranges::stable_sort(items, {}, [=](const Handle<Node>& item) { return sign * item->Position().y; });
}

void ChainPopBuilder::Enabled()
{
    StartRoutine(AnimateChainPop());
}

Task<> ChainPopBuilder::AnimateChainPop()
{
    Tweens::Complete(*this, Callbacks::Skip);  // Each gets back its size before it is read again.
    // Nothing was there at creation, so buttons added since then get one more chance after a short
    // wait.
    if (items.empty()) {
        co_await Seconds(0.01);
        CollectItems();
    }
    Sequence chain;
    chain.SetId(*this).SetOwner(*this);
    int row = -1;
    float rowHeight = 0;
    for (const Handle<Node>& item : items) {
        if (!item) continue;
        const float height = item->Position().y;
        // Sorting has put equal heights side by side. Heights 300, 300, 100 give rows 0, 0, 1,
        // which start at 0, 0 and 0.03 seconds after the delay.
        if (row < 0 || height != rowHeight) ++row;
        rowHeight = height;
        const Vector3 scale = item->LocalScale();
        item->SetLocalScale({0, 0, scale.z});
        // Inactive nodes were collected too, hence each is switched on as its own tween starts.
        chain.Insert(delaySecOnStart + popIntervalSec * float(row),
                     ScaleTo(*item.Get(), scale.XY(), popSeconds)
                         .SetEase(Ease::InQuad)
                         .OnStart([item] { item->SetActive(true); })
                         .OnComplete([this, item] { Wobble(*item.Get(), *this); }));
    }
}

void ChainPopBuilder::Describe(Fields& fields)
{
    fields("direction", direction);
    fields("delaySecOnStart", delaySecOnStart);
    fields("popIntervalSec", popIntervalSec);
    fields("ignoreList", ignoreList);
}

}  // namespace quillow::legacy
