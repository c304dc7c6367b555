/*
 * Declares the recording form of Attribution, whose id and listener are open to whoever wants to
 * play back an answer.
 */
#pragma once
#include "platform/services/Attribution.h"

namespace quillow {

class RecordingAttribution : public Attribution {
public:
    // Returned by Id as it stands, without a line in the record.
    std::string id = "recorded-id";
    // Empty until Initialize, and never called by this class itself.
    Listener listener;

    void Initialize(const std::string& devKey, const std::string& appID, bool isDebug, Listener listener) override;
    void Start() override;
    void Stop() override;
    std::string Id() override { return id; }
    void UpdateUninstallToken(const std::string& token) override;
    void SendEvent(const std::string& name, const std::map<std::string, std::string>& values) override;
    void StartAdRevenue() override;
    void SendAdRevenue(const std::string& network, double revenue, const std::string& currency,
                       const std::map<std::string, std::string>& values) override;
};

}  // namespace quillow
