/*
 * Connects the game's help buttons to the support desk. The constructor fills the callbacks of
 * Help, but these do nothing until Initialize has put this object into helpShift. A push token may
 * come earlier than that, and then waits in receivedToken until the end of Initialize. Both ways
 * of opening the desk first send fresh metadata.
 */
#include "platform/services/HelpShiftManager.h"

#include "foundation/Debugger.h"
#include "platform/ConfigurationTable.h"
#include "platform/Platform.h"
#include "platform/Profile.h"
#include "platform/services/FirebaseInitializer.h"
#include "platform/services/Help.h"
#include "platform/services/SupportDesk.h"

namespace quillow {
namespace {

// Also the sign that Initialize has been called. The callbacks look here at each call instead of
// holding `this`, so they do nothing once the object is gone.
HelpShiftManager* helpShift = nullptr;

}  // namespace

HelpShiftManager::HelpShiftManager()
    : receivingToken(
          FirebaseInitializer::onTokenReceived.Subscribe([this](const std::string& token) { RegisterToken(token); }))
{
    Help::OnShowHelp = [] {
        if (helpShift) helpShift->ShowHelp();
    };
    Help::OnShowContact = [] {
        if (helpShift) helpShift->ShowContact();
    };
    Help::OnSetCustomMetaData = [](const std::string& key, const std::string& value) {
        if (helpShift) helpShift->SetCustomMetaData(key, value);
    };
}

HelpShiftManager::~HelpShiftManager()
{
    // Another instance that was never initialised must not clear the one in use.
    if (helpShift == this) helpShift = nullptr;
}

HelpShiftManager* HelpShiftManager::Instance()
{
    return helpShift;
}

void HelpShiftManager::Initialize()
{
    Debugger::Verbose("HelpShiftManager.Initialize START");
    // Has to come before RegisterToken below, which would otherwise just store the waiting token
    // again.
    helpShift = this;
    const ConfigurationTable& table = ConfigurationTable::Get();
    SupportDesk::Get().Install(table.helpshift_apikey, table.helpshift_domain, table.helpshift_appid,
                               {{"enableLogging", "YES"}});
    if (!receivedToken.empty()) RegisterToken(receivedToken);
    Debugger::Verbose("HelpShiftManager.Initialize END");
}

void HelpShiftManager::RegisterToken(const std::string& token)
{
    if (helpShift)
        SupportDesk::Get().RegisterPushToken(token);
    else
        receivedToken = token;
}

void HelpShiftManager::SetCustomMetaData(const std::string& key, const std::string& value)
{
    customMetaData.emplace(key, value);
}

void HelpShiftManager::ShowHelp()
{
    PrepareToShow();
    SupportDesk::Get().ShowFaq();
}

void HelpShiftManager::ShowContact()
{
    PrepareToShow();
    SupportDesk::Get().ShowConversation();
}

void HelpShiftManager::PrepareToShow()
{
    Platform::SetRecoverPoint("helpshift");
    SupportDesk::Texts metadata{{"vid", Profile::VID()},
                                {"agreed_ad_targeting_time", Platform::GetTargetingAdsAgreedTime()}};
    // insert skips keys that are there already, so a custom "vid" can't replace the one from
    // Profile.
    metadata.insert(customMetaData.begin(), customMetaData.end());
    SupportDesk::Get().SetMetadata(metadata);
}

}  // namespace quillow
