/*
 * Asks a server for the cap on earnings per thousand ads, by platform, ad type and country, and
 * limits the revenue of a single ad by it. A failed request or an unreadable answer gives no cap,
 * and CapRevenue() then returns the revenue unchanged.
 */
#include "platform/services/AppsFlyerAdRevenueHelper.h"

#include <charconv>
#include <cmath>

#include "engine/device/Device.h"
#include "foundation/Debugger.h"
#include "foundation/TextExtension.h"
#include "platform/ConfigurationTable.h"
#include "platform/net/KorvaneRequest.h"
#include "platform/net/ServerAddress.h"
#include "platform/net/WebRequestHelper.h"

namespace quillow {
namespace {

const char* PlatformName()
{
    switch (ConfigurationTable::Get().storeType) {
        case StoreType::AppleStore:
            return "ios";
        case StoreType::GoogleStore:
            return "android";
        case StoreType::AmazonStore:
            return "amazon";
        default:
            return "none";
    }
}

// With a point, in whatever country.
std::optional<double> ReadNumber(const std::string& text)
{
    double number = 0;
    // White space at the end is dropped, as a line break would fail the test that the whole text
    // was read. Blank text leaves an empty range, which from_chars refuses.
    const char* end = text.data() + text.find_last_not_of(" \t\r\n") + 1;
    const auto [read, error] = std::from_chars(text.data(), end, number);
    return error == std::errc() && read == end && std::isfinite(number) ? std::optional(number) : std::nullopt;
}

}  // namespace

Task<std::optional<double>> AppsFlyerAdRevenueHelper::GetECPMCap(std::string adType)
{
    constexpr double longestWait = 10;  // Seconds.
    const std::string query = std::string("platform=") + PlatformName() + "&adtype=" + ToLower(adType) +
                              "&geo=" + ToLower(Device::Get().facts.country);
    Debugger::Verbose("GetECPMCap params " + query);
    const WebReply reply = co_await WebRequestHelper::Send(
        {.address = ServerAddress::ECPMCap() + KorvaneRequest::EncryptForUrl(query), .longest = longestWait});
    if (reply.IsSuccess()) co_return ReadNumber(reply.body);
    Debugger::Error("Failed to retrieve ECPMCap " + reply.errorText);
    co_return std::nullopt;
}

double AppsFlyerAdRevenueHelper::CapRevenue(double revenue, std::optional<double> ecpmCap)
{
    // The cap is for a thousand ads: 20 allows 0.02 for one, so 0.05 becomes 0.02 and 0.01 stays.
    return ecpmCap ? std::min(revenue, *ecpmCap / 1000) : revenue;
}

}  // namespace quillow
