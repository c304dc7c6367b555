/*
 * Adds to the common counter what only coins need: the click that asks for the store, a rising
 * text and the flights of coins. The flights are left to `MoveToStatusAsync`, while `CoinHandler`
 * moves a single node by itself and reports when it lands.
 */
#include "meta/counters/CoinStatus.h"

#include "engine/ui/Label.h"
#include "ui/pools/ObjectPoolManager.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {

static const Registered<CoinStatus> registered("CoinStatus");
static const Registered<CoinHandler> coinHandler("CoinHandler");

void CoinStatus::Describe(Fields& fields)
{
    OverlayStatusInfo::Describe(fields);
    fields("jewelPosition", jewelPosition);
    fields.Action("OnClickCoinPlus", [this] {
        if (WillBlockStoreButton()) return;
        SoundHelper::Play("button_click");
        onClickStore.Raise();
    });
}

void CoinStatus::ShowTextAnimation(Vector3 startPos, const std::string& text) const
{
    auto* label = ObjectPoolManager::Instance().GetObject<Label>("CoinText", trObjectPool);
    Node& node = label->GetNode();
    label->text = text;
    // A label from the pool may still be faded out and moved from its last use, so colour,
    // position and scale are set anew.
    label->color = {};
    node.SetPosition(startPos);
    node.SetLocalScale({0.3f, 0.3f, 1});
    Sequence()
        .Insert(0, ScaleTo(node, 1, 0.2).SetEase(Ease::Linear))
        .Insert(0.3, MoveTo(node, Axes::Y, startPos.y + 1.5f, 1).SetEase(Ease::Linear))
        .Insert(0.3, FadeTo(*label, 0, 1).SetEase(Ease::Linear))
        .SetTarget(*label)
        .OnComplete([&node] { ObjectPoolManager::Instance().ReturnObject(&node); });
}

Task<> CoinStatus::Move(int icons, int totalAmount, Vector3 startPos, Vector3 startScale)
{
    // `Wallet` must hold the coins already, because the counter starts from its count less
    // `totalAmount`. A zero `startScale` stands for full size.
    return MoveToStatusAsync({.startSoundClipName = "jewel",
                              .endSoundClipName = "coin_get",
                              .totalAmount = totalAmount,
                              .divideInto = icons,
                              .startPos = startPos,
                              .startScale = startScale == Vector3() ? Vector3{1, 1, 1} : startScale});
}

void CoinHandler::SetData(Vector3 targetPosition, float destScale, int coinCount, std::function<void(int)> callback)
{
    // The scale changes only in the last 0.2 of the one second of flight.
    Sequence()
        .Insert(0, MoveTo(GetNode(), targetPosition, 1).SetEase(Ease::InOutSine))
        .Insert(0.8, ScaleTo(GetNode(), destScale, 0.2))
        .SetTarget(*this)
        .OnComplete([this, coinCount, callback = std::move(callback)] {
            // Called while the node still exists. `callback` must not be empty, or the call
            // throws.
            callback(coinCount);
            GetNode().Destroy();
        });
}

}  // namespace quillow
