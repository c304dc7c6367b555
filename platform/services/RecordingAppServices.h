/*
 * Declares the recording form of AppServices, with its answers and listeners as public fields. Set
 * a field before the call that uses it, since answers are given during the call.
 */
#pragma once
#include "platform/services/AppServices.h"

namespace quillow {

// Records what it is asked, and plays back what a test or a developer sets.
class RecordingAppServices : public AppServices {
public:
    // This and the defaults below play a device on which everything succeeds.
    Dependencies dependencies = Dependencies::Available;
    std::string token = "recorded-token";
    Fetch fetch = Fetch::Success;
    // What GetSetting reads. Values put here before FetchSettings take precedence over the
    // defaults passed to it.
    std::map<std::string, std::string> settings;
    // Both listeners are empty until ListenToPush and again after Close. Call them to play the
    // arrival of a token or a message.
    std::function<void(const std::string& token)> onToken;
    std::function<void(const PushMessage&)> onMessage;

    void CheckDependencies(std::function<void(Dependencies)> answer) override;
    void Close() override;
    void SetCollectionEnabled(bool isEnabled) override;
    void SetUserId(const std::string& id) override;
    void SetUserProperty(const std::string& key, const std::string& value) override;
    void LogEvent(const std::string& name, const std::vector<Parameter>& parameters) override;
    void ListenToPush(std::function<void(const std::string&)> onToken,
                      std::function<void(const PushMessage&)> onMessage) override;
    void RegisterTokenAtStart() override;
    void RequestToken(std::function<void(const std::string&)> answer) override;
    void FetchSettings(std::map<std::string, std::string> defaults, std::function<void(Fetch)> answer) override;
    std::string GetSetting(const std::string& key) override;
    void SetCrashUserId(const std::string& id) override;
    void SetCrashKey(const std::string& key, const std::string& value) override;
    void AddCrashLog(const std::string& line) override;
    void ReportNonFatal(const std::string& error) override;
};

}  // namespace quillow
