/*
 * Passes the steps of an advertisement, its clicks and its payments on to analytics. A payment
 * takes the longest way: OnPaid turns it into one set of parameters, starts a routine that sends
 * it to attribution, logs the same set as an event and adds the amount to the stored totals. The
 * cap concerns what attribution gets; the event and the totals keep the full amount.
 */
#include "ads/AdReports.h"

#include <fmt/format.h>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/EnumName.h"
#include "foundation/Debugger.h"
#include "foundation/TaskManager.h"
#include "platform/Platform.h"
#include "platform/services/AppsFlyerAdRevenueHelper.h"
#include "platform/services/Attribution.h"

namespace quillow {
namespace {

std::string ToText(float number)
{
    return fmt::format("{:.7G}", number);  // "0.0015", "2.5E-05"
}
std::string ToText(int number)
{
    return std::to_string(number);
}

// T comes from both the total and the addition, so the two must have the same type, which also
// picks the ToText. Saving comes first, so that analytics hears the new total: 0.5 and 0.0015 more
// is told as "0.5015".
template <class T>
void Add(const char* property, const Pref<T>& sum, T more)
{
    sum.Save(sum.Get() + more);
    AnalyticsHelper::SetUserProperty(property, ToText(sum.Get()));
}

// Only what the publisher claims is held against our server's cap.
Task<> SendAdRevenue(AdEvent::Precision precision, AdType type, double revenue, std::string network,
                     std::string currency, EventParameters parameters)
{
    // Stays empty for the other precisions, which go on without asking for a cap. The arguments
    // are copies, since the wait may outlast the caller.
    std::optional<double> cap;
    if (precision == AdEvent::Precision::PublisherProvided)
        cap = co_await AppsFlyerAdRevenueHelper::GetECPMCap(EnumName(type));
    const auto texts = parameters.ToTexts();
    Attribution::Get().SendAdRevenue(network, AppsFlyerAdRevenueHelper::CapRevenue(revenue, cap), currency,
                                     {texts.begin(), texts.end()});
}

}  // namespace

void AdReports::Impression(const std::string& step, const std::string& zone, const std::string& network, AdType type)
{
    AnalyticsHelper::LogEvent("impression", {step, zone, network, EnumName(type)});
}

void AdReports::Clicked(const std::string& type, const std::string& network, const std::string& zone)
{
    AnalyticsHelper::LogEvent("af_ad_clicked", APPSFLYER,
                              EventParameters().Add("ad_type", type).Add("ad_network", network).Add("ad_zone", zone));
}

void AdReports::OnPaid(const AdEvent& paid, AdType type, const AdNetwork::Item& item)
{
    // 1500 millionths become 0.0015.
    const float revenue = float(paid.micros) * 0.000001f;
    const std::string network = item.AdapterName(), id = item.ResponseId(), precision = EnumName(paid.precision);
    Debugger::Verbose(
        fmt::format("OnPaidEvent received with ad value (in micros): {}, precision: {}, currency: {} from ad network "
                    "adapter {}",
                    paid.micros, precision, paid.currency, network));
    // The amount stands under imp_level_revenue, while af_revenue stays at "0".
    const EventParameters parameters = EventParameters()
                                           .Add("ad_status", "ilrd")
                                           .Add("ad_unit_network_name", network)
                                           .Add("ad_unit_precision", precision)
                                           .Add("mediation", "admob")
                                           .Add("ad_unit_format", EnumName(type))
                                           .Add("ad_imp_id", id.empty() ? "unknown" : id)
                                           .Add("af_revenue", "0")
                                           .Add("imp_level_revenue", ToText(revenue))
                                           .Add("af_currency", paid.currency);
    // Not waited for, so the event and the totals below do not depend on the cap arriving.
    TaskManager::StartRoutine(SendAdRevenue(paid.precision, type, revenue, network, paid.currency, parameters));
    AnalyticsHelper::LogEvent("impression", APPSFLYER, parameters);
    Add("iaa_revenue", Platform::iaaRevenue, revenue);
    Add("ltv", Platform::ltv, revenue);
    // Other types end here; a video also counts towards the two reward totals.
    if (type != AdType::VIDEO) return;
    Add("iaa_reward_imp", Platform::iaaRewardImp, 1);
    Add("iaa_reward_revenue", Platform::iaaRewardRevenue, revenue);
}

}  // namespace quillow
