/*
 * Books a payment for an advertisement. OnPaid gathers the values once and gives them to
 * attribution by a routine and to analytics by a signal, then raises the stored totals and
 * announces the new sums as user properties. It reads name and id from the item, so the item must
 * be loaded and alive during the call, but not afterwards.
 */
#include "ads/AdRevenue.h"

#include <fmt/format.h>

#include "engine/data/EnumName.h"
#include "foundation/Debugger.h"
#include "foundation/TaskManager.h"
#include "platform/Platform.h"
#include "platform/services/AppsFlyerAdRevenueHelper.h"
#include "platform/services/Attribution.h"
#include "platform/services/PlatformAnalytics.h"

namespace quillow {
namespace {

using Values = std::map<std::string, std::string>;

std::string ToText(float number)
{
    return fmt::format("{:.7G}", number);  // "0.0015", "2.5E-05"
}
std::string ToText(int number)
{
    return std::to_string(number);
}

// Reads the total back after storing it, so the property carries the sum and not the addition: a
// count of 4 becomes "5".
template <class T>
void Add(const char* property, const Stored<T>& sum, T more)
{
    sum.Set(sum.Get() + more);
    PlatformAnalytics::onUserProperty.Raise(property, ToText(sum.Get()));
}

// Only what the publisher claims is held against our server's cap.
Task<> SendAdRevenue(AdEvent::Precision precision, AdType type, double revenue, std::string network,
                     std::string currency, Values values)
{
    // Without a value when the precision is another one; CapRevenue takes it either way.
    std::optional<double> cap;
    if (precision == AdEvent::Precision::PublisherProvided)
        cap = co_await AppsFlyerAdRevenueHelper::GetECPMCap(EnumName(type));
    Attribution::Get().SendAdRevenue(network, AppsFlyerAdRevenueHelper::CapRevenue(revenue, cap), currency, values);
}

}  // namespace

void AdRevenue::OnPaid(const AdEvent& paid, AdType type, const AdNetwork::Item& item)
{
    // 2500000 millionths become 2.5.
    const float revenue = float(paid.micros) * 0.000001f;
    const std::string network = item.AdapterName(), id = item.ResponseId(), precision = EnumName(paid.precision);
    Debugger::Verbose(
        fmt::format("OnPaidEvent received with ad value (in micros): {}, precision: {}, currency: {} from ad network "
                    "adapter {}",
                    paid.micros, precision, paid.currency, network));
    const Values values{
        {"ad_status", "ilrd"},  {"ad_unit_network_name", network},      {"ad_unit_precision", precision},
        {"mediation", "admob"}, {"ad_unit_format", EnumName(type)},     {"ad_imp_id", id.empty() ? "unknown" : id},
        {"af_revenue", "0"},    {"imp_level_revenue", ToText(revenue)}, {"af_currency", paid.currency}};
    // Takes copies, so it may still be waiting for the cap when OnPaid has returned.
    TaskManager::StartRoutine(SendAdRevenue(paid.precision, type, revenue, network, paid.currency, values));
    PlatformAnalytics::onNamedEvent.Raise("impression", APPSFLYER, values);
    Add("iaa_revenue", Platform::iaaRevenue, revenue);
    Add("ltv", Platform::ltv, revenue);
    // The amount of a video lands in the general totals above and in the reward total below.
    if (type != AdType::VIDEO) return;
    Add("iaa_reward_imp", Platform::iaaRewardImp, 1);
    Add("iaa_reward_revenue", Platform::iaaRewardRevenue, revenue);
}

}  // namespace quillow
