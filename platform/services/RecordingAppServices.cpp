/*
 * Stands in for the app services without any network: nearly every call leaves one line in
 * ServiceRecord. Questions are answered from the public fields, and the answer is called before
 * the method returns. Callers must therefore be ready for it while they are still inside their own
 * call.
 */
#include "platform/services/RecordingAppServices.h"

#include <fmt/format.h>

#include <cmath>

#include "foundation/TextExtension.h"

namespace quillow {
namespace {

// Gives "key=value", with numbers that stay recognisable as such: 3 becomes "key=3.0", 2.5 becomes
// "key=2.5", and a text is written as it is.
std::string ToText(const AppServices::Parameter& parameter)
{
    const auto& [key, value] = parameter;
    const double* number = std::get_if<double>(&value);
    if (!number) return key + "=" + std::get<std::string>(value);
    const char* end = std::fmod(*number, 1) == 0 ? ".0" : "";  // With {:#}, fmt 10 writes only the point.
    return fmt::format("{}={}{}", key, *number, end);
}

}  // namespace

std::unique_ptr<AppServices> AppServices::MakeRecording()
{
    return std::make_unique<RecordingAppServices>();
}

void RecordingAppServices::CheckDependencies(std::function<void(Dependencies)> answer)
{
    ServiceRecord::Add("AppServices.CheckDependencies");
    answer(dependencies);
}

void RecordingAppServices::Close()
{
    ServiceRecord::Add("AppServices.Close");
    // Releases what the listeners captured. Calling either of them after this throws
    // std::bad_function_call, so check them before playing back a push.
    onToken = {};
    onMessage = {};
}

void RecordingAppServices::SetCollectionEnabled(bool isEnabled)
{
    ServiceRecord::Add(std::string("AppServices.SetCollectionEnabled ") + BoolText(isEnabled));
}

void RecordingAppServices::SetUserId(const std::string& id)
{
    ServiceRecord::Add("AppServices.SetUserId " + id);
}

void RecordingAppServices::SetUserProperty(const std::string& key, const std::string& value)
{
    ServiceRecord::Add("AppServices.SetUserProperty " + key + "=" + value);
}

void RecordingAppServices::LogEvent(const std::string& name, const std::vector<Parameter>& parameters)
{
    std::string line = "AppServices.LogEvent " + name;
    for (const Parameter& parameter : parameters) line += " " + ToText(parameter);
    ServiceRecord::Add(line);
}

void RecordingAppServices::ListenToPush(std::function<void(const std::string&)> newOnToken,
                                        std::function<void(const PushMessage&)> newOnMessage)
{
    ServiceRecord::Add("AppServices.ListenToPush");
    // Only kept here: this class never calls them, not even with the token it already has.
    onToken = std::move(newOnToken);
    onMessage = std::move(newOnMessage);
}

void RecordingAppServices::RegisterTokenAtStart()
{
    ServiceRecord::Add("AppServices.RegisterTokenAtStart");
}

void RecordingAppServices::RequestToken(std::function<void(const std::string&)> answer)
{
    ServiceRecord::Add("AppServices.RequestToken");
    // Goes to this one caller; onToken isn't told.
    answer(token);
}

void RecordingAppServices::FetchSettings(std::map<std::string, std::string> defaults, std::function<void(Fetch)> answer)
{
    ServiceRecord::Add("AppServices.FetchSettings");
    // merge takes only the keys that settings lacks, so values set beforehand win: with a=1 set,
    // defaults of a=0 and b=2 leave a=1 and b=2. This happens whatever result `fetch` then
    // reports.
    settings.merge(defaults);
    answer(fetch);
}

std::string RecordingAppServices::GetSetting(const std::string& key)
{
    // A key without a value or default reads as an empty text. Reads leave no line in the record.
    return settings[key];
}

void RecordingAppServices::SetCrashUserId(const std::string& id)
{
    ServiceRecord::Add("AppServices.SetCrashUserId " + id);
}

void RecordingAppServices::SetCrashKey(const std::string& key, const std::string& value)
{
    ServiceRecord::Add("AppServices.SetCrashKey " + key + "=" + value);
}

void RecordingAppServices::AddCrashLog(const std::string& line)
{
    ServiceRecord::Add("AppServices.AddCrashLog " + line);
}

void RecordingAppServices::ReportNonFatal(const std::string& error)
{
    ServiceRecord::Add("AppServices.ReportNonFatal " + error);
}

}  // namespace quillow
