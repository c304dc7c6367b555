/*
 * Keeps a counter's text in line with `Wallet` and plays the icons that fly to it. An enabled
 * counter waits for `Wallet`, then reads it again after a grant or when
 * `OnChangedValueWhenAnimFinished` names its item. With `IsDelayCountOnEnable` the first reading
 * and those after grants are left out, so that a flight can raise the number bit by bit.
 * `MoveToStatusAsync` builds such a flight, waits for it and, if it changed the text, ends by
 * having the counters read the true count.
 */
#include "meta/counters/OverlayStatusInfo.h"

#include "engine/data/Log.h"
#include "engine/draw/Particles.h"
#include "engine/motion/Path.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ValueTweens.h"
#include "meta/PlayerState.h"
#include "meta/Wallet.h"
#include "ui/pools/ObjectPoolManager.h"
#include "ui/sound/SoundHelper.h"
#include "ui/widgets/TweenFactory.h"

namespace quillow {
namespace {

constexpr float textX = 12, lonelyTextX = 28.5f;
constexpr double flightSeconds = 1;
constexpr double betweenIcons = 0.1;
constexpr double longestFlight = 10;

// Holds bare pointers, so `Enabled` and `Disabled` must stay paired. A loop over it must not
// switch counters on or off, which would change the list under it.
std::vector<OverlayStatusInfo*> statusList;  // Those that are shown.

void ReturnIcon(const Handle<Node>& icon)
{
    if (icon) ObjectPoolManager::Instance().ReturnObject(icon.Get());
}

}  // namespace

void OverlayStatusInfo::Describe(Fields& fields)
{
    fields("imageBg", imageBg);
    fields("gainEffect", gainEffect);
    fields.Optional("txtCount", txtCount);
    fields("trObjectPool", trObjectPool);
    fields("goInteractPopup", goInteractPopup);
    fields("plusIcon", plusIcon);
    fields("text", text);
}

void OverlayStatusInfo::Enabled()
{
    statusList.push_back(this);
    rereading = OnChangedValueWhenAnimFinished.Subscribe([this](const std::string& item) {
        if (item == kind.storeKey) ReadWallet();
    });
    changing = PlayerState::onGranted.Subscribe([this] {
        if (!IsDelayCountOnEnable) ReadWallet();
    });
    if (!IsDelayCountOnEnable) StartRoutine(InitAsync());
    // A block doesn't outlast a disabling: each enabling opens the store again.
    SetWillBlockStoreButton(false);
}

void OverlayStatusInfo::Disabled()
{
    std::erase(statusList, this);
    rereading.reset();
    changing.reset();
}

Task<> OverlayStatusInfo::InitAsync()
{
    while (!Wallet::IsValid()) co_await NextFrame();
    ReadWallet();
}

void OverlayStatusInfo::ReadWallet()
{
    UpdateTextUI(Wallet::GetItemCount(kind.storeKey));
}

void OverlayStatusInfo::UpdateTextUI(int count)
{
    kind.countingNumber = count;
    // `count` is the number to show and may lag behind during a flight; the owned count only
    // decides whether the item is unlimited.
    const int owned = Wallet::GetItemCount(kind.storeKey);
    SetTextCount(IsInfinite(owned) ? CountText(owned) : std::to_string(count));
}

std::string OverlayStatusInfo::GetTextCount() const
{
    return txtCount ? txtCount->text : "";
}

void OverlayStatusInfo::SetTextCount(const std::string& text) const
{
    if (txtCount) txtCount->text = text;
}

void OverlayStatusInfo::SetWillBlockStoreButton(bool on)
{
    willBlockStoreButton = on;
    goInteractPopup->SetActive(!on);
    CentreText();
}

std::shared_ptr<const void> OverlayStatusInfo::CloseStore()
{
    const bool wasBlocked = willBlockStoreButton;
    SetWillBlockStoreButton(true);
    // The pointer owns nothing; its deleter puts the earlier state back once the last copy goes.
    // The caller must keep it for as long as the store is to stay closed. When two are held,
    // release the later one first, or the older state returns too soon.
    return {this, [counter = Handle(*this), wasBlocked](const void*) {
                if (counter) counter->SetWillBlockStoreButton(wasBlocked);
            }};
}

void OverlayStatusInfo::CentreText() const
{
    text->GetNode().Rect()->SetAnchoredPosition({plusIcon->IsActive() ? textX : lonelyTextX, 0});
}

void OverlayStatusInfo::SetIsLinkedOnWalletCallbackFromNow(bool on)
{
    following.reset();
    if (!on) return;
    // From here the text follows each change of the item at once, even during a delay. `Disabled`
    // leaves this subscription on; a call with false ends it.
    following = Wallet::itemChangedCallback.Subscribe([this](const InventoryItem& item, int) {
        if (item.id == kind.storeKey) ReadWallet();
    });
}

void OverlayStatusInfo::GetWalletItemCountAndUpdateAllStatusTextUI()
{
    for (OverlayStatusInfo* status : statusList) status->ReadWallet();
}

void OverlayStatusInfo::ToggleAllStatusInteractable(bool isInteractable)
{
    // Sets them all alike and remembers nothing, unlike `CloseStore`.
    for (OverlayStatusInfo* status : statusList) status->SetWillBlockStoreButton(!isInteractable);
}

Task<> OverlayStatusInfo::TextAnimation(int startValue, int endValue, float duration)
{
    if (txtCount) co_await CountTo(*txtCount, startValue, endValue, duration);
}

void OverlayStatusInfo::Arrive(int count)
{
    UpdateTextUI(count);
    GainEffect();
}

void OverlayStatusInfo::GainEffect()
{
    Node& body = imageBg->GetNode();
    // Icons can land 0.1 apart while this bounce takes 0.3, so the last one is finished first and
    // the scale starts from rest.
    Tweens::Complete(body);
    Sequence()
        .Append(ScaleTo(body, 1.08f, 0.1))
        .Append(ScaleTo(body, 0.95f, 0.1))
        .Append(ScaleTo(body, 1, 0.1))
        .SetTarget(body);
    gainEffect->Play();
}

Task<> OverlayStatusInfo::MoveToStatusAsync(ConfigParam gain, std::stop_token cancel)
{
    const std::string item = kind.storeKey;  // The counter may go meanwhile.
    // The gain must be in `Wallet` before this call. With 150 owned after a gain of 50, the text
    // goes back to 100 and climbs to 150 as the icons land.
    const int before = Wallet::GetItemCount(item) - gain.totalAmount;
    if (!gain.startSoundClipName.empty()) SoundHelper::Play(gain.startSoundClipName);
    if (gain.willChangeStatusTextWhenGain) UpdateTextUI(before);
    const Handle<OverlayStatusInfo> counter = *this;
    // Copies `gain` and holds a handle, since an icon may land after the counter has gone.
    const auto arrive = [counter, gain](int count) {
        if (!counter) return;
        gain.willChangeStatusTextWhenGain ? counter->Arrive(count) : counter->GainEffect();
    };
    Sequence flight;
    if (gain.divideInto < 2) {
        flight = MakeMoveOnlySeq(gain, [=] { arrive(before + gain.totalAmount); });
    } else {
        // Whole numbers only: 102 in five parts gives 20 each, so the last landing shows 100 more
        // than before. The reading at the end brings in the other 2.
        const int part = gain.totalAmount / gain.divideInto;
        flight = MakeMoveMultiSeq(gain, [=](int arrived) {
            if (!gain.endSoundClipName.empty()) SoundHelper::Play(gain.endSoundClipName);
            arrive(before + arrived * part);
        });
    }
    const double end = gameTime.Now() + longestFlight;
    // A caller that passes a real token decides alone when to stop; the limit of ten seconds holds
    // only without one.
    const auto isCancelled = [&] { return cancel.stop_possible() ? cancel.stop_requested() : gameTime.Now() >= end; };
    while (flight.IsPlaying() && !isCancelled()) co_await NextFrame();
    if (flight.IsPlaying()) {
        LogError("You has canceled overlay value animation ::" + item);
        flight.Complete();  // Its icons go back to their pool.
    }
    // Uses the copied name, so the other counters of this item are told even if this one has gone.
    if (gain.willChangeStatusTextWhenGain) OnChangedValueWhenAnimFinished.Raise(item);
}

Node& OverlayStatusInfo::TakeIcon(const ConfigParam& gain) const
{
    Node& icon = *ObjectPoolManager::Instance().GetObject(kind.poolName, trObjectPool);
    // An icon from the pool still has the place and size in which its last flight left it.
    icon.SetPosition(gain.startPos);
    icon.SetLocalScale(gain.startScale);
    return icon;
}

Sequence OverlayStatusInfo::MakeMoveMultiSeq(const ConfigParam& gain, std::function<void(int)> onArrival) const
{
    Sequence all;
    // The end is taken once, at the start; a counter that moves during the flight isn't followed.
    const Vector3 start = gain.startPos, end = AnimEndPosition(), way = end - start;
    const bool isPlain = gain.startScale == Vector3{1, 1, 1};
    for (int i = 0; i < gain.divideInto; ++i) {
        Node& icon = TakeIcon(gain);
        // Icons of plain size fly at 1.5 and others at the size given, until all shrink to 1 over
        // the last 0.4 of their flight.
        const float scale = isPlain ? 1.5f : gain.startScale.x;
        if (isPlain) icon.SetLocalScale({scale, scale, scale});
        // The curve runs sideways first and climbs later: from (0, 0) to (10, 10) the points
        // between are (7, 3) and (8, 7).
        const Path path = Path::Bezier({start.x + 0.7f * way.x, start.y + 0.3f * way.y, end.z},
                                       {end.x - 2, start.y + 0.7f * way.y, end.z}, end);
        // The fifth icon leaves at 0.4 and lands at 1.4. All are taken from the pool now, so the
        // later ones wait at the start.
        const double at = betweenIcons * i;
        all.Insert(at, ScaleTo(icon, scale, 0.4).SetEase(Ease::Linear))
            .Insert(at + 0.6, ScaleTo(icon, 1, 0.4).SetEase(Ease::Linear))
            .Insert(at, MoveTo(icon, path, flightSeconds)
                            .SetEase(TweenCurve::normalMission)
                            .OnComplete([onArrival, icon = Handle(icon), i] {
                                ReturnIcon(icon);
                                // Flights are equally long and start in order, so `i + 1` is the
                                // number landed so far.
                                onArrival(i + 1);
                            }));
    }
    return all;
}

Sequence OverlayStatusInfo::MakeMoveOnlySeq(const ConfigParam& gain, std::function<void()> onArrival) const
{
    Node& icon = TakeIcon(gain);
    Sequence all;
    all.Insert(0, MoveTo(icon, AnimEndPosition(), flightSeconds).SetEase(Ease::InQuad))
        .Insert(0, ScaleTo(icon, 1, flightSeconds).SetEase(Ease::InQuad))
        .OnComplete([onArrival = std::move(onArrival), icon = Handle(icon)] {
            // Outside `onArrival`, so the icon goes back to its pool even when the counter no
            // longer exists.
            ReturnIcon(icon);
            onArrival();
        });
    return all;
}

}  // namespace quillow
