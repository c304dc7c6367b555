/*
 * Writes attribution calls to ServiceRecord until Stop sets a preference that silences all further
 * lines. Calls after that still work, they just leave no trace.
 */
#include "platform/services/RecordingAttribution.h"

#include <fmt/format.h>

#include "foundation/Prefs.h"

namespace quillow {
namespace {

// A preference rather than a field, so a new instance put in place of this one stays silent too.
const IntPref isStopped("ATTRIBUTION_STOPPED");

void Record(const std::string& line)
{
    if (!isStopped.IsSet()) ServiceRecord::Add(line);
}

}  // namespace

std::unique_ptr<Attribution> Attribution::MakeRecording()
{
    return std::make_unique<RecordingAttribution>();
}

void RecordingAttribution::Initialize(const std::string&, const std::string& appID, bool isDebug, Listener newListener)
{
    Record("Attribution.Initialize " + appID + (isDebug ? " debug" : ""));
    listener = std::move(newListener);
}

void RecordingAttribution::Start()
{
    Record("Attribution.Start");
}

void RecordingAttribution::Stop()
{
    // Recorded before the preference is saved, or this line would be silenced as well.
    Record("Attribution.Stop");
    isStopped.Save(1);
}

void RecordingAttribution::UpdateUninstallToken(const std::string& token)
{
    Record("Attribution.UpdateUninstallToken " + token);
}

void RecordingAttribution::SendEvent(const std::string& name, const std::map<std::string, std::string>& values)
{
    std::string line = "Attribution.SendEvent " + name;
    // The map is sorted, so the line doesn't depend on the order in which values were added.
    for (const auto& [key, value] : values) line += " " + key + "=" + value;
    Record(line);
}

void RecordingAttribution::StartAdRevenue()
{
    Record("Attribution.StartAdRevenue");
}

void RecordingAttribution::SendAdRevenue(const std::string& network, double revenue, const std::string& currency,
                                         const std::map<std::string, std::string>&)
{
    // Seven significant digits: 0.0123456789 is written as 0.01234568. The extra values are left
    // out.
    Record(fmt::format("Attribution.SendAdRevenue {} {:.7g} {}", network, revenue, currency));
}

}  // namespace quillow
