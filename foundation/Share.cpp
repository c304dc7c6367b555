#include "foundation/Share.h"

#include <algorithm>
#include <sstream>
#include <utility>
#include <vector>

#include "engine/data/Log.h"
#include "engine/device/Device.h"
#include "foundation/Configuration.h"
#include "foundation/NativeInterface.h"
#include "foundation/TextExtension.h"

namespace quillow {
namespace {

using Values = std::vector<std::pair<std::string, std::string>>;

void OpenHelpSite(const std::string& page, const Values& values, const std::string& recoverPoint)
{
    std::string address = Configuration::Get<std::string>("helpSite", "https://help.quillow.example") + page;
    for (char separator = '?'; const auto& [key, value] : values) {
        address += separator + key + "=" + UrlEncode(value);
        separator = '&';
    }
    NativeInterface::OpenLink(address, recoverPoint);
}

// "game" of "com.maker.game".
std::string AppId()
{
    const std::string& identifier = Device::Get().facts.appIdentifier;
    return identifier.substr(identifier.rfind('.') + 1);
}

}  // namespace

void Share::WriteMail()
{
    const DeviceFacts& facts = Device::Get().facts;
    const std::string subject = "[" + AppId() + "/" + facts.appVersion + "/" + facts.platform + "]";
    const auto address = Configuration::Get<std::string>("supportMail", "support@quillow.example");
    NativeInterface::OpenLink("mailto:" + address + "?subject=" + UrlEncode(subject), "support");
}

void Share::OpenStorePage()
{
    const auto page = Configuration::Get<std::string>("storePage", "market://details?id=");
    NativeInterface::OpenLink(page + Device::Get().facts.appIdentifier, "store");
}

void Share::SendFeedback()
{
    const DeviceFacts& facts = Device::Get().facts;
    std::string appId = AppId();
    std::erase(appId, ' ');
    const std::string pubId = GetPubId(facts.appIdentifier);
    LogInfo(pubId);
    OpenHelpSite("/faq/",
                 {{"vid", NativeInterface::VendorIdentifier()},
                  {"appid", appId},
                  {"app_version", facts.appVersion},
                  {"os", facts.platform},
                  {"pubid", pubId}},
                 "support");
}

void Share::ShowPrivacyPolicyNotice()
{
    OpenHelpSite("/faq/terms_private", {{"os", Device::Get().facts.platform}}, "privacypolicynotice");
}

void Share::OpenTerms()
{
    const auto page = Configuration::Get<std::string>("termsPage", "https://quillow.example/terms");
    NativeInterface::OpenLink(page, "privacypolicynotice");
}

std::string Share::GetPubId(const std::string& bundleIdentifier)
{
    std::vector<std::string> parts;
    std::istringstream text(bundleIdentifier);
    for (std::string part; std::getline(text, part, '.');) parts.push_back(part);
    parts.resize(std::max<size_t>(parts.size(), 3));
    if (parts[0] == "kr") return parts[2];
    return parts[0] == "com" ? parts[1] : "";
}

}  // namespace quillow
