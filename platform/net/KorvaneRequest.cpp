/*
 * Joins the parameters into one query, enciphers it, appends it to the address and deciphers the
 * reply. GetAsync gets the query from GetParameter and hands the body of the reply to Decrypt. A
 * missing key, a failed request and an unreadable reply end in the same empty text, so callers
 * can't tell them apart.
 */
#include "platform/net/KorvaneRequest.h"

#include <fmt/format.h>

#include "foundation/DateTime.h"
#include "foundation/Debugger.h"
#include "foundation/TextExtension.h"
#include "platform/net/Encryptor.h"
#include "platform/net/WebRequestHelper.h"

namespace quillow {

// Both arguments are taken by value because the coroutine can outlive the call that began it.
Task<std::string> KorvaneRequest::GetAsync(std::string url, Parameters parameters)
{
    Debugger::Verbose("KorvaneRequest.Get url : " + url);
    const std::string parameter = GetParameter(parameters);
    if (parameter.empty() && !parameters.empty()) co_return "";  // There is no key; that was said.
    const WebReply reply = co_await WebRequestHelper::Get(url + parameter);
    if (!reply.IsSuccess()) {
        Debugger::Verbose("WaitForRequestGet: " + reply.errorText);
        co_return "";
    }
    const auto text = Encryptor::Decrypt(reply.body);
    // The text itself may tell who the player is, and log lines leave the device.
    if (text)
        Debugger::Verbose(fmt::format("KorvaneRequest.decrypted : {} letters", text->size()));
    else
        Debugger::Error(fmt::format("KorvaneRequest.decrypt Fail.. text : {} letters", reply.body.size()));
    co_return text.value_or("");
}

std::string KorvaneRequest::GetParameter(const Parameters& parameters)
{
    if (parameters.empty()) return "";
    const double start = DeviceClock::SinceStart();
    std::string query;
    // The pairs (a, 1) and (b, 2) become a=1&b=2.
    for (const auto& [key, value] : parameters) query += (query.empty() ? "" : "&") + key + "=" + value;
    query = EncryptForUrl(query);
    Debugger::Verbose("KorvaneRequest.GetParameter: " + DeviceClock::ElapsedText(start));
    return query;
}

std::string KorvaneRequest::EncryptForUrl(const std::string& query)
{
    // Base64 uses + and =, which have meanings of their own in a query.
    return FormEscape(Encryptor::Encrypt(query));
}

}  // namespace quillow
