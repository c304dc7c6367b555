/*
 * Passes the texts of the detailed logs on as values without names, so their order is what tells
 * them apart.
 */
#include "analytics/logs/LogHelper.h"

#include <fmt/format.h>

#include "analytics/AnalyticsHelper.h"

namespace quillow {

void LogHelper::Log(const std::string& logName, const std::vector<std::string>& parameters)
{
    AnalyticsHelper::LogEvent(logName, std::vector<EventValue>(parameters.begin(), parameters.end()));
}

std::string LogHelper::FormatSeconds(double seconds)
{
    return fmt::format("{:.2f}", seconds);
}

}  // namespace quillow
