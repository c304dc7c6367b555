#pragma once
#include <functional>
#include <map>
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "platform/services/OutsideService.h"

namespace quillow {

struct PushMessage {
    std::string title, body;  // Of the notification.
    std::map<std::string, std::string> data;
};

// The outside services for analytics, push messages, remote settings and crash reports. Their answers and events come
// on threads of their own.
class AppServices : public OutsideService<AppServices> {
public:
    static std::unique_ptr<AppServices> MakeRecording();

    enum class Dependencies { Available, Missing, CheckFailed };
    virtual void CheckDependencies(std::function<void(Dependencies)> answer) = 0;
    virtual void Close() = 0;  // The program ends: no more events come.

    // ---- Analytics ----
    using Parameter = std::pair<std::string, std::variant<double, std::string>>;
    virtual void SetCollectionEnabled(bool isEnabled) = 0;
    virtual void SetUserId(const std::string& id) = 0;
    virtual void SetUserProperty(const std::string& key, const std::string& value) = 0;
    virtual void LogEvent(const std::string& name, const std::vector<Parameter>& parameters) = 0;

    // ---- Push messages ----
    virtual void ListenToPush(std::function<void(const std::string& token)> onToken,
                              std::function<void(const PushMessage&)> onMessage) = 0;
    virtual void RegisterTokenAtStart() = 0;                                        // From now on, at every start.
    virtual void RequestToken(std::function<void(const std::string&)> answer) = 0;  // Empty when there is none.

    // ---- Remote settings ----
    enum class Fetch { Success, Throttled, Error, Pending };
    virtual void FetchSettings(std::map<std::string, std::string> defaults, std::function<void(Fetch)> answer) = 0;
    virtual std::string GetSetting(const std::string& key) = 0;

    // ---- Crash reports; from any thread ----
    virtual void SetCrashUserId(const std::string& id) = 0;
    virtual void SetCrashKey(const std::string& key, const std::string& value) = 0;
    virtual void AddCrashLog(const std::string& line) = 0;
    virtual void ReportNonFatal(const std::string& error) = 0;
};

}  // namespace quillow
