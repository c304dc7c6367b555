/*
 * Builds the player's id, the system's question boxes, links and memory logging on top of
 * `Device`. Both kinds of alert run through Ask, which lets one question through at a time and
 * wraps its answer to log it. Before a box or a link takes the screen, onSetRecoverPoint is
 * raised, so that listeners know of it before the pause.
 */
#include "foundation/NativeInterface.h"

#include <fmt/format.h>

#include "engine/data/AtReset.h"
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
    // Flushed at once: a new GUID cannot be made again, and losing it would change
    // VendorIdentifier at the next start.
    Preferences::Flush();
    return id;
}

void Ask(const char* recoverPoint, Question question)
{
    // Stands before the event, so a dropped question announces no pause.
    if (Device::Get().PendingQuestion()) return LogInfo("alertCallBack is not null!! 2nd call is ignored..");
    NativeInterface::onSetRecoverPoint.Raise(recoverPoint);
    // Captured as a copy while `answer` is still the caller's. By reference, the wrapper would
    // find itself there and call itself.
    question.answer = [question](bool isPositive) {
        const std::string& button = isPositive ? question.yes : question.no;
        // A "no" without a negative button has no text and is logged as canceled.
        LogInfo(button.empty() ? "alertCanceledEvent" : "alertButtonClickedEvent: " + button);
        if (question.answer) question.answer(isPositive);
    };
    Device::Get().Ask(std::move(question));
}

// Holds the subscription, and by being set also tells StartReporting that one is running.
Subscription reporting;
const AtReset atReset([] { reporting.reset(); });

}  // namespace

std::string NativeInterface::VendorIdentifier()
{
    return Md5(DeviceUniqueId());
}

void NativeInterface::SystemAlert(const std::string& title, const std::string& message,
                                  const std::string& positiveButton, const std::string& negativeButton,
                                  AlertCallback callback)
{
    Ask("alert", {title, message, positiveButton, negativeButton, std::move(callback)});
}

void NativeInterface::ShowAlert(const std::string& title, const std::string& message, const std::string& positiveButton,
                                const std::string& negativeButton, AlertCallback callback)
{
    Ask("showalert", {title, message, positiveButton, negativeButton, std::move(callback)});
}

void NativeInterface::OpenLink(const std::string& address, const std::string& recoverPoint)
{
    onSetRecoverPoint.Raise(recoverPoint);
    Device::Get().OpenLink(address);
}

void MemoryReporter::StartReporting()
{
    if (reporting) return LogWarning("MemoryReporter aleady running...");
    reporting = Device::Get().onTrimMemory.Subscribe([](int level) {
        Device& device = Device::Get();
        LogInfo(fmt::format("MemoryReporter.OnTrimMemory({}) : {:.0f}/{}mb", level, device.UsedMegabytes(),
                            device.facts.memoryMegabytes));
    });
}

}  // namespace quillow
