/*
 * Plays one reward animation: icons pop up, fly off one after another to a counter or a fixed
 * point, and tell the counter as each one lands. ShowRewardAnim lays the icons out, awaits their
 * pop-up, builds a Flight for the kind of reward and awaits the sequence that Fly makes of it. The
 * order matters, because MakeFlight takes just the icons that LayOut left active. Nothing is
 * granted here; the counter only climbs to what the wallet already holds.
 */
#include "meta/rewards/RewardAnimHandler.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "meta/Wallet.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

using AnimType = RewardAnimPopup::RewardAnimType;

const Registered<RewardAnimHandler> registered("RewardAnimHandler");

constexpr double singleFlight = 0.5, restAfterFlight = 0.3, longestWait = 3;  // Seconds.
constexpr double popUpSeconds = 0.3, betweenPopUps = 0.04;
const Vector3 nowhere{100, 0, 0};

// For icons that stand for one piece each. The handle is tested at the landing, since the counter
// can go away during the flight; the sound plays either way.
void ArriveOneMore(const Handle<OverlayStatusInfo>& counter)
{
    if (counter) counter->Arrive(counter->CountingNumber() + 1);
    SoundHelper::Play("all_collect");
}

// Minutes have no number that counts up.
void ArriveMinutes(const Handle<OverlayStatusInfo>& counter)
{
    SoundHelper::Play("all_collect");
    if (!counter) return;
    // RewardAnimPopup raised this flag to hold the old state back. It goes down before the texts
    // are refreshed.
    counter->IsDelayCountOnEnable = false;
    counter->GainEffect();
    OverlayStatusInfo::GetWalletItemCountAndUpdateAllStatusTextUI();
}

}  // namespace

void RewardAnimHandler::Describe(Fields& fields)
{
    fields("items", items);
    fields("rays", rays);
    fields.Optional("statusCountText", statusCountText);
    fields.Optional("textCount", textCount);
    fields("startItemScale", startItemScale);
    fields("statusMoveDuration", statusMoveDuration);
    fields("statusDelayDuration", statusDelayDuration);
    fields("textMoveDuration", textMoveDuration);
    fields("textMoveDistance", textMoveDistance);
    fields("textFadeDuration", textFadeDuration);
}

void RewardAnimHandler::InitItemSprite(const std::string& sprite)
{
    spriteName = sprite;
    for (Node* item : items) item->Find<Image>()->SetSprite(sprite);
}

// Goes by the sprite and not by the kind of reward, so InitItemSprite has to run before
// ShowRewardAnim.
bool RewardAnimHandler::IsUnlimitedLives() const
{
    return spriteName == "heart03" || spriteName == "reward_heart_unlimited";
}

Task<> RewardAnimHandler::ShowRewardAnim(AnimType type, Handle<OverlayStatusInfo> statusInfo, int infoCount)
{
    if (type == AnimType::COIN) SoundHelper::Play("coin");
    if (type == AnimType::HEART || spriteName == "reward_heart_unlimited") SoundHelper::Play("collection_appear");
    LayOut(type, infoCount);
    // Coins and several hearts pop up at plain speed, a lone heart or single item at one and a
    // half times that: 0.3 seconds become 0.2.
    co_await PopUp(type == AnimType::COIN || (type == AnimType::HEART && infoCount > 1) ? 1 : 1.5);
    Sequence all = Fly(MakeFlight(type, statusInfo, infoCount));
    // Keeps the last arrival on screen for a moment. Coins go without, as RewardAnimPopup adds a
    // beat of its own for them.
    if (type != AnimType::COIN) all.AppendInterval(restAfterFlight);
    co_await Finished(all, longestWait);
}

// Starts with what fits hearts, one more for each landing, and overrides it for single items and
// coins.
RewardAnimHandler::Flight RewardAnimHandler::MakeFlight(AnimType type, Handle<OverlayStatusInfo> counter,
                                                        int count) const
{
    Flight flight{
        .icons = {}, .seconds = singleFlight, .counter = counter, .end = nowhere, .onArrival = [counter](int) {
            ArriveOneMore(counter);
        }};
    // With five items and three hearts these are items 2, 3 and 4, counted from 0, and the
    // reversal below lets 4 leave first.
    std::ranges::copy_if(items, std::back_inserter(flight.icons), &Node::IsActiveSelf);
    if (type == AnimType::HEART) std::ranges::reverse(flight.icons);
    if (type == AnimType::ONEITEM) {
        flight.end = endPos;
        // The sprite is asked now, but the particles only on arrival: they are shared by all
        // handlers and may be set or gone by then.
        flight.onArrival = [counter, isTime = IsUnlimitedLives()](int) {
            if (isTime) return ArriveMinutes(counter);
            ArriveOneMore(counter);
            if (!particleSystem) return;
            particleSystem->GetNode().SetActive(true);
            particleSystem->Play();
        };
    }
    if (type == AnimType::COIN) {
        // The wallet has the coins already, so they are taken off again to find where the climb
        // starts.
        const int before = counter ? Wallet::GetItemCount(counter->StatusStoreKey()) - count : 0;
        flight.seconds = statusMoveDuration;
        // Each landing shows a share of the total instead of adding a step. With 250 before, 100
        // coins and 8 icons, the third gives 250 + 300 / 8 = 287 and the last exactly 350, because
        // the division comes last. The 64 bits keep a large count from overflowing in the product.
        // All items count, as LayOut shows every one for coins.
        flight.onArrival = [=, icons = int64_t(items.size())](int arrived) {
            if (counter) counter->Arrive(before + int(count * int64_t(arrived) / icons));
            SoundHelper::Play("coin_get");
        };
    }
    return flight;
}

void RewardAnimHandler::LayOut(AnimType type, int count)
{
    // A negative count is lifted to 0 before the cast, which would turn -1 into a huge number and
    // show every icon. More hearts than icons show all icons.
    const size_t shown = type == AnimType::COIN      ? items.size()
                         : type == AnimType::ONEITEM ? 1
                                                     : std::min(size_t(std::max(count, 0)), items.size());
    for (size_t i = 0; i < items.size(); ++i) {
        // Hearts fill the list from its back, the other kinds from its front.
        items[i]->SetActive(type == AnimType::HEART ? i >= items.size() - shown : i < shown);
        items[i]->SetLocalScale({0, 0, 1});
    }
    // In the middle, however many there are.
    float sum = 0;
    for (Node* item : items)
        if (item->IsActiveSelf()) sum += item->Rect()->AnchoredPosition().x;
    // Shifts the whole handler against the mean of the shown icons: two at x 50 and 150 have the
    // sum 200, so it moves to -100. The test avoids a division by zero when none is shown.
    GetNode().Rect()->SetAnchoredPosition({shown > 0 ? -sum / float(shown) : 0, 0});
    if (textCount) {
        textCount->GetNode().SetActive(type == AnimType::ONEITEM);
        textCount->text = std::to_string(count) + (IsUnlimitedLives() ? "m" : "");
    }
    if (type == AnimType::COIN) PlayTextAnim(count);
}

// At speed 1 the third shown icon starts at 0.08 seconds. Inactive ones take up no time, so the
// first shown one starts at once.
Tween RewardAnimHandler::PopUp(double speed)
{
    Sequence all;
    double at = 0;
    for (Node* item : items) {
        if (!item->IsActiveSelf()) continue;
        all.Insert(at, ScaleTo(*item, startItemScale, popUpSeconds / speed).SetEase(Ease::OutBack));
        at += betweenPopUps / speed;
    }
    return all;
}

// Reads the target and its scale once, so a counter that moves afterwards is not followed.
Sequence RewardAnimHandler::Fly(Flight flight) const
{
    Sequence all;
    const Vector3 end = flight.counter ? flight.counter->AnimEndPosition() : flight.end;
    const float scale = flight.counter ? flight.counter->GetNode().LocalScale().x : 1;
    double lastStart = 0;
    for (size_t i = 0; i < flight.icons.size(); ++i) {
        Node& icon = *flight.icons[i];
        const double at = lastStart = statusDelayDuration * double(i);
        all.Insert(at, MoveTo(icon, end, flight.seconds).SetEase(Ease::InBack))
            .Insert(at, ScaleTo(icon, scale, flight.seconds)
                            .SetEase(Ease::InSine)
                            .OnComplete([&icon, start = icon.Rect()->AnchoredPosition(), i, tell = flight.onArrival] {
                                // Hidden first, so that nobody sees it jump back. The position was
                                // captured before any move began and is restored because LayOut
                                // centers by it the next time.
                                icon.SetActive(false);
                                icon.Rect()->SetAnchoredPosition(start);
                                tell(int(i) + 1);
                            }));
    }
    // Covers the second half of the last flight: with three icons 0.15 apart and 0.5 seconds each,
    // from 0.55 to 0.8.
    all.Insert(lastStart + flight.seconds / 2, FadeTo(*rays, 0, flight.seconds / 2));
    return all;
}

// The sequence is not returned, so ShowRewardAnim does not wait for it.
void RewardAnimHandler::PlayTextAnim(int amount)
{
    if (!statusCountText) return;
    Node& label = statusCountText->GetNode();
    const float y = label.Rect()->AnchoredPosition().y;
    statusCountText->text = IsUnlimitedLives() ? std::to_string(amount) + "m" : "+" + std::to_string(amount);
    statusCountText->color.a = 1;
    label.SetLocalScale({0, 0, 1});
    Sequence()
        .Insert(0, ScaleTo(label, 1, textFadeDuration).SetEase(Ease::OutBack))
        .Insert(0, AnchoredMoveTo(label, Axes::Y, y + textMoveDistance, textMoveDuration).SetEase(Ease::Linear))
        .Insert(textMoveDuration - textFadeDuration, FadeTo(*statusCountText, 0, textFadeDuration))
        .SetTarget(label)
        .OnComplete([&label, y] {
            // The next run reads its y from the label first, so the label has to be back at its
            // old height.
            label.Rect()->SetAnchoredPosition({label.Rect()->AnchoredPosition().x, y});
            label.SetLocalScale({0, 0, 1});
        });
}

}  // namespace quillow
