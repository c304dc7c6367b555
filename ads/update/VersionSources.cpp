/*
 * Gathers the versions that the update check compares: the installed one from the device, the
 * newest from the store, and the suggestions from a server. The server's answer is kept here and
 * the store's in AppUpdateHelper, so Forget clears both.
 */
#include "ads/update/VersionSources.h"

#include "ads/update/AppUpdateHelper.h"
#include "engine/data/AtReset.h"
#include "engine/device/Device.h"
#include "foundation/Configuration.h"
#include "foundation/Debugger.h"
#include "foundation/SimpleJsonConverter.h"
#include "platform/PlatformContext.h"
#include "platform/net/ServerAddress.h"
#include "platform/net/WebRequestHelper.h"

namespace quillow {
namespace {

// Empty until the server has answered. A list with nothing in it is an answer as well and stops
// further requests.
std::optional<std::vector<VersionSuggestion>> answered;
const AtReset atReset(VersionSources::Forget);

std::vector<VersionSuggestion> ReadSuggestions(const std::string& json)
{
    if (json.find_first_not_of(" \t\r\n") == json.npos) return {};
    auto suggestions = SimpleJsonConverter::Deserialize<std::vector<VersionSuggestion>>(json);
    if (!suggestions) Debugger::Error("json 파싱에 실패했습니다 : " + json);
    // Text that cannot be read counts as no suggestions. Suggestions keeps that, so it is not
    // requested again.
    return suggestions.value_or(std::vector<VersionSuggestion>());
}

}  // namespace

TovVersion VersionSources::Local()
{
    const DeviceFacts& facts = Device::Get().facts;
    return {SemanticVersion(facts.appVersion), facts.appVersionCode};
}

Task<TovVersion> VersionSources::InStore()
{
    // Holds either a code or a name, not both: the store knows only codes, and the fallback leaves
    // the code out.
    if (const auto code = co_await AppUpdateHelper::GetAvailableVersionCode()) co_return TovVersion{{}, *code};
    co_return TovVersion{Local().semanticVersion, {}};
}

Task<std::vector<VersionSuggestion>> VersionSources::Suggestions()
{
    if (answered) co_return *answered;
    const bool isTest = Configuration::Get("UseStoreUpdateTestServer", false);
    const std::string address = ServerAddress::StoreUpdate(isTest) + PlatformContext::AppID();
    Debugger::Verbose("TovServer url : " + address);
    const WebReply reply = co_await WebRequestHelper::Get(address);
    // Returns without filling the cache, so the next call sends a new request.
    if (!reply.IsSuccess()) co_return std::vector<VersionSuggestion>();
    answered = ReadSuggestions(reply.body);
    co_return *answered;
}

void VersionSources::Forget()
{
    answered.reset();
    AppUpdateHelper::Forget();
}

}  // namespace quillow
