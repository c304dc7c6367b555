/*
 * Recognizes a launch link that begins with the game's own scheme, cuts it into host and query,
 * and hands both to a handler. What follows a '#' is dropped first.
 */
#include "platform/DeepLinkReceiver.h"

#include <algorithm>
#include <sstream>

#include "engine/device/Device.h"
#include "foundation/Debugger.h"
#include "foundation/TextExtension.h"

namespace quillow {
namespace {

// A name that comes again, in whatever case, adds to the value of the first.
DeepLinkReceiver::QueryParams ReadQuery(const std::string& query)
{
    DeepLinkReceiver::QueryParams params;
    std::map<std::string, std::string*> known;  // The values, by their names in small letters.
    std::istringstream pairs(query);
    for (std::string pair; std::getline(pairs, pair, '&');) {
        const size_t equals = pair.find('=');
        // "a" without '=' is dropped, while "a=" is kept with an empty value.
        if (equals == pair.npos) continue;
        // Split before unescaping, so that an escaped '=' stays part of its name or value.
        const std::string name = FormUnescape(pair.substr(0, equals)), value = FormUnescape(pair.substr(equals + 1));
        // The pointers into params stay valid, as a std::map does not move its entries. "A=1&a=2"
        // gives "A" the value "1,2".
        std::string*& first = known[ToLower(name)];
        if (first)
            *first += "," + value;
        else
            first = &(params[name] = value);
    }
    return params;
}

}  // namespace

std::string DeepLinkReceiver::CurrentAppUrl()
{
    const std::string& bundle = Device::Get().facts.appIdentifier;
    // Without a dot, npos + 1 is 0 and the whole identifier is used.
    return bundle.substr(bundle.rfind('.') + 1) + "-gamelink://";
}

bool DeepLinkReceiver::CallIfActivated(const OnDeepLink& onDeepLink)
{
    const std::string &url = Device::Get().facts.launchLink, start = CurrentAppUrl();
    if (!url.starts_with(start)) return false;
    const std::string rest = url.substr(start.size(), url.find('#') - start.size());
    const size_t question = std::min(rest.find('?'), rest.size());
    // "open:80/x?UserLv=5" gives the host "open".
    const std::string host = rest.substr(0, std::min(rest.find_first_of("/:"), question));
    Debugger::Verbose("DeepLinkReceiver.OnDeepLinkActivated passed " + start + host);
    if (onDeepLink) onDeepLink(host, ReadQuery(question < rest.size() ? rest.substr(question + 1) : ""));
    return true;
}

}  // namespace quillow
