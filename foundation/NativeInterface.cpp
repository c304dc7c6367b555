#include "foundation/NativeInterface.h"

#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "foundation/TextExtension.h"

namespace quillow {
namespace {

bool IsValidAdvertisingId(const std::string& id)
{
    return !id.empty() && id != "empty" && id != "00000000-0000-0000-0000-000000000000";
}

// Chosen once, and then kept even when the phone gives another.
std::string DeviceUniqueId()
{
    static constexpr std::string_view key = "DeviceUniqueId";
    std::string id = Preferences::GetText(key);
    if (IsValidAdvertisingId(id)) return id;
    id = Device::Get().facts.advertisingId;
    if (!IsValidAdvertisingId(id)) id = NewGuid() + "_GUID";
    Preferences::SetText(key, id);
    Preferences::Flush();
    return id;
}

}  // namespace

std::string NativeInterface::VendorIdentifier()
{
    return Md5(DeviceUniqueId());
}

void NativeInterface::ShowAlert(const std::string& title, const std::string& message, const std::string& positiveButton,
                                const std::string& negativeButton, std::function<void(bool isPositive)> callback)
{
    if (Device::Get().PendingQuestion()) return LogInfo("alertCallBack is not null!! 2nd call is ignored..");
    onSetRecoverPoint.Raise("alert");
    const auto answer = [positiveButton, negativeButton, callback = std::move(callback)](bool isPositive) {
        LogInfo("alertButtonClickedEvent: " + (isPositive ? positiveButton : negativeButton));
        if (callback) callback(isPositive);
    };
    Device::Get().Ask({title, message, positiveButton, negativeButton, answer});
}

void NativeInterface::OpenLink(const std::string& address, const std::string& recoverPoint)
{
    onSetRecoverPoint.Raise(recoverPoint);
    Device::Get().OpenLink(address);
}

}  // namespace quillow
