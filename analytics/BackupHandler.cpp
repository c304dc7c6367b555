/*
 * Keeps events that can't be sent while the program quits and sends them at the next start.
 * BackupLogEvent writes them to the preferences as a JSON list; AfterSceneLoad reads that list,
 * clears it and passes each event to AnalyticsHelper::LogEvent. CanOccurCrash, which LogEvent asks
 * before sending, decides when events are held back, by a flag that is set on quitting.
 */
#include "analytics/BackupHandler.h"

#include <fmt/format.h>

#include <cstdlib>
#include <limits>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/AtReset.h"
#include "engine/data/JsonValue.h"
#include "engine/data/JsonWriter.h"
#include "engine/data/Preferences.h"
#include "foundation/Debugger.h"
#include "foundation/Prefs.h"
#include "foundation/TextExtension.h"
#include "platform/ApplicationEventHelper.h"
#include "platform/ApplicationUtil.h"

namespace quillow {
namespace {

using Kind = JsonValue::Kind;

constexpr const char* backupKey = "DuzOvuzavav_BackupLogs_Objects";
// Only the first is written and read here, but Clear deletes all three.
constexpr const char* allKeys[] = {backupKey, "DuzOvuzavav_BackupLogs_Array", "DuzOvuzavav_BackupLogs_Dict"};

std::string backupLogs;  // Of this run, each as JSON.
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

// Null becomes an empty text. The mark for numbers is kept, so that an event backed up a second
// time is written the same way.
EventValue ToValue(const JsonValue& json)
{
    EventValue value = json.kind == Kind::Null ? "" : json.text;
    value.isNumber = json.kind == Kind::Number;
    return value;
}

// Named parameters go into "dict" and the others, in their order, into "array". A value not marked
// as a number stays quoted, so a stage name like "0007" keeps its zeros. Doubled braces in the
// format stand for single ones.
std::string ToJson(BackupHandler::LogEventBackup event)
{
    std::string array;
    for (EventValue& value : event.parameters.values) {
        double number = std::strtod(value.text.c_str(), nullptr);
        array += array.empty() ? "" : ",";
        array += value.isNumber ? WriteJson(number, JsonForm::Compact) : WriteJson(value.text, JsonForm::Compact);
    }
    return fmt::format(R"({{"eventName":{},"analyticsType":{},"eventParamData":{{"dict":{},"array":[{}]}}}})",
                       WriteJson(event.eventName, JsonForm::Compact), event.analyticsType, event.parameters.ToJson(),
                       array);
}

// The exception for a missing member or one of the wrong kind is caught in AfterSceneLoad, for
// each event by itself.
const JsonValue& Member(const JsonValue& json, const char* name, Kind kind)
{
    const JsonValue* member = json.Find(name);
    if (!member || member->kind != kind) throw std::invalid_argument(std::string(name) + " is missing");
    return *member;
}

// Everything is read before LogEvent is called, so a damaged event is never sent in part. Types
// that can't be read as an int become 0.
void Send(const JsonValue& event)
{
    const JsonValue& data = Member(event, "eventParamData", Kind::Object);
    EventParameters parameters;
    for (const JsonValue& value : Member(data, "dict", Kind::Object).parts) parameters.Add(value.name, ToValue(value));
    for (const JsonValue& value : Member(data, "array", Kind::List).parts) parameters.values.push_back(ToValue(value));
    AnalyticsHelper::LogEvent(Member(event, "eventName", Kind::Text).text,
                              ReadInt(Member(event, "analyticsType", Kind::Number).text).value_or(0), parameters);
}

}  // namespace

void BackupHandler::BindEvents()
{
    static QuitWatch quitWatch;
    ApplicationEventHelper::AddListener(quitWatch);
    isApplicationQuitting = false;
    backupLogs.clear();
}

// Both have to be true: on other systems events are still sent while quitting.
bool BackupHandler::CanOccurCrash()
{
    return isApplicationQuitting && ApplicationUtil::IsRuntimeIOS();
}

void BackupHandler::BackupLogEvent(LogEventBackup event)
{
    backupLogs += (backupLogs.empty() ? "" : ",") + ToJson(std::move(event));
    // Writes the whole list anew each time, so after a second event the key holds both. The flush
    // follows at once because the program is about to end.
    StringPref(backupKey).Set("[" + backupLogs + "]");
    Preferences::Flush();
}

void BackupHandler::AfterSceneLoad()
{
    const std::string stored = StringPref(backupKey).Get();
    // Cleared before sending, not after: an event that LogEvent holds back again is stored anew,
    // and a later Clear would delete it. It also keeps the same events from being loaded twice.
    Clear();
    if (stored.empty()) return Debugger::Verbose("BackupLogs not found");
    Problems problems;
    const JsonValue events = ReadJsonValue(stored, backupKey, problems);
    Debugger::Assert(events.kind == Kind::List, "LoadBackupLogs Failed");
    for (const JsonValue& event : events.parts) try {
            Send(event);
        } catch (const std::invalid_argument& error) {
            Debugger::Assert(false, std::string("LoadBackupLogs Failed ") + error.what());
        }
}

void BackupHandler::Clear()
{
    for (const char* key : allKeys) Preferences::Delete(key);
    // Otherwise the next BackupLogEvent would write the deleted events again.
    backupLogs.clear();
}

}  // namespace quillow
