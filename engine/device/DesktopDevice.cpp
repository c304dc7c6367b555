#include "engine/device/DesktopDevice.h"

#include <SDL.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <fstream>

#include "engine/data/Log.h"

namespace quillow {

DesktopDevice::DesktopDevice()
{
    facts.appVersion = QUILLOW_VERSION;
    facts.appVersionCode = QUILLOW_VERSION_CODE;
    facts.platform = SDL_GetPlatform();
    facts.memoryMegabytes = SDL_GetSystemRAM();
    if (utsname system{}; uname(&system) == 0) {
        facts.systemName = std::string(system.sysname) + " " + system.release;
        facts.model = system.machine;
    }
    ReadLocale();
}

// Such as "de_DE.UTF-8". What comes first counts; "C" and languages with three letters are passed over.
void DesktopDevice::ReadLocale()
{
    facts.country = facts.language = "";
    for (const char* name : {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* const set = std::getenv(name);
        const std::string locale = set ? set : "";
        const size_t end = locale.find_first_of("_.@:");
        if (facts.language.empty() && std::min(end, locale.size()) == 2) facts.language = locale.substr(0, 2);
        if (facts.country.empty() && end != locale.npos && locale[end] == '_')
            facts.country = locale.substr(end + 1, 2);
    }
    if (facts.language.empty()) facts.language = "en";
}

bool DesktopDevice::OpenLink(const std::string& address)
{
    // A phone has the store itself, a desktop its pages.
    constexpr std::string_view store = "market://", storePages = "https://play.google.com/store/apps/";
    if (address.starts_with(store)) return OpenLink(std::string(storePages) + address.substr(store.size()));

    // Addresses may come from a server; nothing else than pages and mails is opened.
    constexpr const char* known[] = {"https://", "http://", "mailto:"};
    const bool isKnown =
        std::any_of(std::begin(known), std::end(known), [&](auto* s) { return address.starts_with(s); });
    if (isKnown && SDL_OpenURL(address.c_str()) == 0) return true;
    LogWarning("The link could not be opened: " + address);
    return false;
}

void DesktopDevice::SetClipboard(const std::string& text)
{
    SDL_SetClipboardText(text.c_str());
}

std::string DesktopDevice::Clipboard()
{
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

float DesktopDevice::UsedMegabytes()
{
    size_t all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    return float(resident) * float(sysconf(_SC_PAGESIZE)) / (1024 * 1024);
}

}  // namespace quillow
