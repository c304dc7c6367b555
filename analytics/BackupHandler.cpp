#include "analytics/BackupHandler.h"

#include <limits>
#include <nlohmann/json.hpp>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/AtReset.h"
#include "engine/data/JsonFields.h"
#include "engine/data/Preferences.h"
#include "foundation/Debugger.h"
#include "foundation/Prefs.h"
#include "platform/ApplicationEventHelper.h"
#include "platform/ApplicationUtil.h"

namespace quillow {
namespace {

using Json = nlohmann::ordered_json;

constexpr const char* backupKey = "DuzOvuzavav_BackupLogs_Objects";
constexpr const char* allKeys[] = {backupKey, "DuzOvuzavav_BackupLogs_Array", "DuzOvuzavav_BackupLogs_Dict"};

Json backupLogs = Json::array();  // Of this run.
bool isApplicationQuitting = false;
const AtReset atReset([] {
    backupLogs.clear();
    isApplicationQuitting = false;
});

class QuitWatch : public IApplicationEventListener {
    int CallbackOrder() const override { return std::numeric_limits<int>::min(); }  // What others log then is kept.
    void OnAppQuit() override
    {
        Debugger::Verbose("-------- AnalyticsManager :: WantsToQuit");
        isApplicationQuitting = true;
    }
};

Json ToJson(const EventValue& value)
{
    return value.isNumber ? Json::parse(value.text, nullptr, false) : Json(value.text);
}

EventValue ToValue(const Json& json)
{
    EventValue value = json.is_string() ? json.get<std::string>() : json.is_null() ? "" : json.dump();
    value.isNumber = json.is_number();
    return value;
}

Json ToJson(const BackupHandler::LogEventBackup& event)
{
    Json dict = Json::object(), array = Json::array();
    for (const auto& [key, value] : event.parameters.named) dict[key] = ToJson(value);
    for (const EventValue& value : event.parameters.values) array.push_back(ToJson(value));
    return {{"eventName", event.eventName},
            {"analyticsType", event.analyticsType},
            {"eventParamData", {{"dict", dict}, {"array", array}}}};
}

// Throws when something is missing.
void Send(const Json& event)
{
    const Json& data = event.at("eventParamData");
    EventParameters parameters;
    for (const auto& [key, value] : data.at("dict").items()) parameters.Add(key, ToValue(value));
    for (const Json& value : data.at("array")) parameters.values.push_back(ToValue(value));
    AnalyticsHelper::LogEvent(event.at("eventName").get<std::string>(), event.at("analyticsType").get<int>(),
                              parameters);
}

}  // namespace

void BackupHandler::BindEvents()
{
    static QuitWatch quitWatch;
    ApplicationEventHelper::AddListener(quitWatch);
    isApplicationQuitting = false;
    backupLogs.clear();
}

bool BackupHandler::CanOccurCrash()
{
    return isApplicationQuitting && ApplicationUtil::IsRuntimeIOS();
}

void BackupHandler::BackupLogEvent(LogEventBackup event)
{
    backupLogs.push_back(ToJson(event));
    StringPref(backupKey).Set(backupLogs.dump(-1, ' ', true, Json::error_handler_t::replace));
    Preferences::Flush();
}

void BackupHandler::AfterSceneLoad()
{
    const std::string stored = StringPref(backupKey).Get();
    Clear();
    if (stored.empty()) return Debugger::Verbose("BackupLogs not found");
    Problems problems;
    const Json events = ParseJson(stored, backupKey, problems);
    Debugger::Assert(problems.empty(), "LoadBackupLogs Failed");
    for (const Json& event : events) try {
            Send(event);
        } catch (const Json::exception& error) {
            Debugger::Assert(false, std::string("LoadBackupLogs Failed ") + error.what());
        }
}

void BackupHandler::Clear()
{
    for (const char* key : allKeys) Preferences::Delete(key);
    backupLogs.clear();
}

}  // namespace quillow
