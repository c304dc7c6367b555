#pragma once
#include <map>
#include <string>

#include "platform/services/OutsideService.h"

namespace quillow {

// The outside service through which players ask for help.
class SupportDesk : public OutsideService<SupportDesk> {
public:
    static std::unique_ptr<SupportDesk> MakeRecording();

    using Texts = std::map<std::string, std::string>;

    virtual void Install(const std::string& apiKey, const std::string& domain, const std::string& appId,
                         const Texts& options) = 0;
    virtual void RegisterPushToken(const std::string& token) = 0;
    virtual void SetMetadata(const Texts& metadata) = 0;  // In place of what was set before.
    virtual void ShowFaq() = 0;
    virtual void ShowConversation() = 0;
};

}  // namespace quillow
