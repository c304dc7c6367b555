#include "platform/services/ControlCenter.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>

#include "engine/data/AtReset.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "foundation/DataText.h"
#include "foundation/Debugger.h"
#include "foundation/Define.h"
#include "foundation/Item.h"
#include "foundation/NativeInterface.h"
#include "foundation/Prefs.h"
#include "foundation/TaskManager.h"
#include "foundation/TextExtension.h"
#include "platform/DeepLinkReceiver.h"
#include "platform/Platform.h"
#include "platform/Profile.h"
#include "platform/net/KorvaneRequest.h"
#include "platform/net/ServerAddress.h"
#include "platform/services/FirebaseInitializer.h"
#include "platform/services/GiftWallet.h"

namespace quillow {
namespace {

using Msg = ControlCenter::Msg;

constexpr const char* protocolVersion = "2.1";
constexpr const char* sharedIdx = "fbmessage";  // Of push messages without a name of their own.

struct Data {
    std::optional<int> userLv;
    std::vector<Msg> message;

    void Describe(Fields& fields)
    {
        fields("userLv", userLv);
        fields("message", message);
    }
};

Routine downloading;

// The highest number and those below 0 mean without limit: only a bundle's own reward can be that.
int Times(int count, int each)
{
    constexpr int unlimited = std::numeric_limits<int>::max();
    if (each < 0 || each == unlimited) return each;
    return int(std::min<int64_t>(int64_t(count) * each, unlimited - 1));
}

bool IsUsed(const Msg& msg)
{
    return IntPref(msg.idx).Get() == 1;
}

// The name of a message may be that of any preference: one that holds something else is never touched, and nobody but
// the player agrees to anything.
bool CanBeMarked(const Msg& msg)
{
    return !msg.idx.empty() && !Platform::IsConsentKey(msg.idx) && (IsUsed(msg) || !Preferences::Has(msg.idx));
}

// Messages without a name of their own share one: that says nothing of this gift.
bool IsGiven(const Msg& msg)
{
    return !msg.item.empty() && msg.idx != sharedIdx && IsUsed(msg);
}

// With neither a gift nor a text there is nothing to tell.
bool IsEmpty(const Msg& msg, const char* complaint)
{
    const bool isEmpty = msg.item.empty() && msg.desc.empty();
    Debugger::Assert(!isEmpty, complaint);
    return isEmpty;
}

bool CanBeShown(const Msg& msg)
{
    if (IsEmpty(msg, "ControlCenter.ValidateMessage item or desc is null")) return false;
    if (!CanBeMarked(msg)) Debugger::Error("ControlCenter.ValidateMessage idx cannot be used - " + msg.idx);
    return CanBeMarked(msg);
}

bool IsNew(const Msg& msg)
{
    if (IsUsed(msg)) Debugger::Verbose("ControlCenter.ValidateMessage already use message - " + msg.idx);
    return !IsUsed(msg);
}

// The phone shows one question at a time. What it drops comes again.
void InvokeMessageCallback(const Msg& msg)
{
    if (ControlCenter::onMessageArrived)
        ControlCenter::onMessageArrived(msg);
    else
        ControlCenter::ShowAlert(msg);
}

// Gifts that came by push and were not taken yet. Nobody sends them again, so they are kept until then.
struct PushedGifts {
    std::vector<Msg> gifts;

    void Describe(Fields& fields) { fields("gifts", gifts); }
};
JsonPref<PushedGifts> pushed("pushed_gifts");
const AtReset atReset([] { pushed = JsonPref<PushedGifts>("pushed_gifts"); });

void KeepUntilTaken(const Msg& msg)
{
    PushedGifts kept = pushed.Get({});
    kept.gifts.push_back(msg);
    pushed.Set(kept);
    Preferences::Flush();
}

void Forget(const Msg& msg)
{
    PushedGifts kept = pushed.Get({});
    const auto found = std::find(kept.gifts.begin(), kept.gifts.end(), msg);
    if (found == kept.gifts.end()) return;
    kept.gifts.erase(found);
    pushed.Set(kept);
}

// News are shown again when they come again, a gift only until it was taken.
void ShowPushed(const Msg& msg)
{
    if (CanBeShown(msg) && !IsGiven(msg))
        InvokeMessageCallback(msg);
    else
        Forget(msg);
}

std::optional<Data> ParseControlCenterInfo(const std::string& json)
{
    Data data;
    Problems problems;
    if (ReadData(json, "profile", data, problems)) return data;
    Debugger::Error("ControlCenter.ParseControlCenterInfo - " + problems.front());
    return std::nullopt;
}

Task<> Fetch()
{
    const std::string reply = co_await KorvaneRequest::GetAsync(
        ServerAddress::ControlCenter(), {{"protocolVer", protocolVersion}, {"vid", Profile::VID()}});
    if (reply.empty()) co_return;
    const auto data = ParseControlCenterInfo(reply);
    if (!data) co_return;
    if (data->userLv) Profile::SetUserLv(*data->userLv);
    for (const Msg& msg : data->message)
        if (CanBeShown(msg) && IsNew(msg)) InvokeMessageCallback(msg);
}

// ---- What a message gives ----

bool IsFromShop(const Msg& msg)
{
    return msg.source == "shop";
}

// Game money is the coin, where the catalogue has no such item of its own.
std::string ItemId(const Msg& msg)
{
    const bool isCoin = msg.item == "gamemoney" && !GiftWallet::Get().FindInventoryItem(msg.item);
    return isCoin && !IsFromShop(msg) ? ITEMNAME::COIN : msg.item;
}

std::optional<GiftWallet::Item> FindItem(const Msg& msg)
{
    if (!msg.source.empty() && msg.source != "inventory" && !IsFromShop(msg)) {
        Debugger::Error("ControlCenter.UseMessage _ UnSupported source : " + msg.source);
        return std::nullopt;
    }
    GiftWallet& wallet = GiftWallet::Get();
    const auto item = IsFromShop(msg) ? wallet.FindShopItem(msg.item) : wallet.FindInventoryItem(ItemId(msg));
    Debugger::Assert(item.has_value(), fmt::format("ControlCenter.Showmessage {} item not found {}",
                                                   IsFromShop(msg) ? "shop" : "inventory", msg.item));
    return item;
}

// A package of the inventory stands for the item of the shop.
std::vector<GiftWallet::Package> RewardsOf(const Msg& msg, const GiftWallet::Item& item)
{
    if (IsFromShop(msg)) return item.rewards;
    if (msg.item.ends_with("_pkg"))
        if (const auto package = GiftWallet::Get().FindShopItem(msg.item.substr(0, msg.item.size() - 4)))
            return package->rewards;
    return {{ItemId(msg), 1}};
}

void OnDeepLink(const std::string&, const DeepLinkReceiver::QueryParams& queryParams)
{
    const auto found = queryParams.find("UserLv");
    const auto userLv = found != queryParams.end() ? ReadInt(found->second) : std::nullopt;
    if (!userLv) return;
    // Anyone can write a link. In a shipped game only the server may allow cheats.
    const int forbidden = Define::IsDeploy() && *userLv > 0 ? 1 << Profile::cheatBit : 0;
    Profile::SetUserLv(*userLv & ~forbidden);
    Debugger::Verbose(fmt::format("ControlCenter.OnDeepLink userLv:{}", Profile::UserLv()));
}

// The start never waits for the server.
Task<> OnCompleteInitialize(Progress progress)
{
    const double start = DeviceClock::SinceStart();
    ControlCenter::GetControlCenterInfo();
    Debugger::Verbose("ControlCenter.OnCompleteInitialize: END " + DeviceClock::ElapsedText(start));
    for (const Msg& msg : pushed.Get({}).gifts) ShowPushed(msg);
    progress(1);
    co_return;
}

void OnFIRMessageReceived(const PushMessage& message)
{
    Debugger::Verbose("ControlCenter::OnFIRMessageReceived - Message Received !!");
    Msg msg{.idx = sharedIdx, .title = message.title, .desc = message.body};
    bool isComplete = !message.title.empty() && !message.body.empty();
    if (!message.data.empty()) {
        const auto read = [&](const char* key, std::string& text) {
            const auto found = message.data.find(key);
            if (found != message.data.end()) text = found->second;
            return found != message.data.end();
        };
        read("idx", msg.idx);
        read("source", msg.source);
        read("item", msg.item);
        read("amount", msg.amount);
        read("url", msg.url);
        const bool hasTitle = read("title", msg.title);
        isComplete = read("desc", msg.desc) && hasTitle;
    }
    if (!isComplete) return;
    if (!msg.item.empty()) KeepUntilTaken(msg);
    ShowPushed(msg);
}

}  // namespace

void ControlCenter::Msg::Describe(Fields& fields)
{
    fields("idx", idx);
    fields("title", title);
    fields("desc", desc);
    fields("source", source);
    fields("item", item);
    fields("amount", amount);
    fields("needAck", needAck);
    fields("url", url);
}

void ControlCenter::Initialize()
{
    DeepLinkReceiver::CallIfActivated(OnDeepLink);
    KeepUntilReset(Platform::onCompleteInitialize.Subscribe(
        Platform::CompleteListener("ControlCenter.OnCompleteInitialize", OnCompleteInitialize)));
    KeepUntilReset(Platform::onEnterFromApplicationPause.Subscribe(GetControlCenterInfo));
    KeepUntilReset(FirebaseInitializer::onMessageReceived.Subscribe(OnFIRMessageReceived));
}

void ControlCenter::GetControlCenterInfo()
{
    if (!Device::Get().facts.hasNetwork) return;
    if (downloading.IsRunning()) return Debugger::Verbose("ControlCenter.GetControlCenterInfo::isDataDownLoading");
    if (Platform::IsNeedTargetingAdsAgree()) {
        Profile::SetUserLv(Profile::defaultUserLv);
        return LogInfo("ControlCenter.GetControlCenterInfo::set default profile for eu");
    }
    downloading = TaskManager::StartRoutine(Fetch());
}

bool ControlCenter::IsAsking()
{
    return downloading.IsRunning();
}

void ControlCenter::ShowAlert(const Msg& msg)
{
    if (IsEmpty(msg, "ControlCenter.ShowMessage item and desc is null")) return;
    Debugger::Verbose("ControlCenter.ShowMessage - " + msg.idx);
    std::string text = FormUnescape(msg.desc);
    if (!msg.item.empty()) {
        const auto count = ReadInt(msg.amount);
        if (!count) {
            Forget(msg);
            return Debugger::Error("ControlCenter.ShowMessage amount is no number");
        }
        Debugger::Assert(*count > 0, "ControlCenter.ShowMessage amount is Zero");
        const auto item = FindItem(msg);
        if (!item) return;  // A newer version may know it, and gives it then.
        const std::string name = msg.item == "gamemoney" ? ITEMNAME::COIN : item->name.empty() ? msg.item : item->name;
        text += fmt::format("{}{} x {}", text.empty() ? "" : "\n", name, *count);
    }
    NativeInterface::ShowAlert(FormUnescape(msg.title), text, "OK", "", [msg](bool isPositive) {
        if (isPositive) UseMessage(msg);
    });
}

void ControlCenter::UseMessage(const Msg& msg)
{
    if (IsEmpty(msg, "ControlCenter.UseMessage item or desc is null")) return;
    Debugger::Verbose(fmt::format("ControlCenter::UseMessage - {}_{} : {} ({}:{} {}EA)", msg.idx, msg.title, msg.desc,
                                  msg.source, msg.item, msg.amount));
    Forget(msg);  // Safe on disk together with the gift.
    if (!CanBeMarked(msg)) return Debugger::Error("ControlCenter.UseMessage idx cannot be used - " + msg.idx);
    if (IsUsed(msg) && msg.idx != sharedIdx) return;  // It was shown twice.
    std::vector<GiftWallet::Package> rewards;
    if (!msg.item.empty()) {
        const int count = ReadInt(msg.amount).value_or(0);
        if (count < 1) return Debugger::Assert(false, "ControlCenter.UseMessage amount is Zero");
        const auto item = FindItem(msg);
        if (!item) return;
        rewards = RewardsOf(msg, *item);
        for (GiftWallet::Package& reward : rewards) reward.count = Times(count, reward.count);
    }
    GiftWallet::Get().Grant([&] {
        for (const auto& [itemId, count] : rewards) GiftWallet::Get().Gain(itemId, count, "ControlCenter_" + msg.idx);
        IntPref(msg.idx).Set(1);
    });
}

}  // namespace quillow
