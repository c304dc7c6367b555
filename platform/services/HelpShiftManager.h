#pragma once
#include <map>
#include <string>

#include "engine/data/Event.h"
#include "platform/Module.h"

namespace quillow {

// The module behind the help buttons: opens the support desk, and tells it who asks.
class HelpShiftManager : public IModuleContext {
public:
    HelpShiftManager();
    ~HelpShiftManager() override;

    static HelpShiftManager* Instance();  // None until the platform has started.

    void Initialize() override;
    void ShowHelp();
    void ShowContact();
    void SetCustomMetaData(const std::string& key, const std::string& value);  // The first value of a key stays.

private:
    void RegisterToken(const std::string& token);
    void PrepareToShow();

    std::map<std::string, std::string> customMetaData;
    std::string receivedToken;  // Came before the service was there.
    Subscription receivingToken;
};

}  // namespace quillow
