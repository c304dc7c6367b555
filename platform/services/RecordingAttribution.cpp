#include "platform/services/RecordingAttribution.h"

#include <fmt/format.h>

namespace quillow {

std::unique_ptr<Attribution> Attribution::MakeRecording()
{
    return std::make_unique<RecordingAttribution>();
}

void RecordingAttribution::Initialize(const std::string&, const std::string& appID, bool isDebug, Listener newListener)
{
    ServiceRecord::Add("Attribution.Initialize " + appID + (isDebug ? " debug" : ""));
    listener = std::move(newListener);
}

void RecordingAttribution::Start()
{
    ServiceRecord::Add("Attribution.Start");
}

void RecordingAttribution::Stop()
{
    ServiceRecord::Add("Attribution.Stop");
}

void RecordingAttribution::UpdateUninstallToken(const std::string& token)
{
    ServiceRecord::Add("Attribution.UpdateUninstallToken " + token);
}

void RecordingAttribution::SendEvent(const std::string& name, const std::map<std::string, std::string>& values)
{
    std::string line = "Attribution.SendEvent " + name;
    for (const auto& [key, value] : values) line += " " + key + "=" + value;
    ServiceRecord::Add(line);
}

void RecordingAttribution::StartAdRevenue()
{
    ServiceRecord::Add("Attribution.StartAdRevenue");
}

void RecordingAttribution::SendAdRevenue(const std::string& network, double revenue, const std::string& currency,
                                         const std::map<std::string, std::string>&)
{
    ServiceRecord::Add(fmt::format("Attribution.SendAdRevenue {} {:.7g} {}", network, revenue, currency));
}

}  // namespace quillow
