/*
 * Sends a request in a routine of its own and hands the body to the callback, if there is one.
 */
#include "platform/net/Request.h"

#include "foundation/Debugger.h"
#include "foundation/TaskManager.h"
#include "platform/net/WebRequestHelper.h"

namespace quillow {
namespace {

Task<> WaitForRequestGet(WebCall call, std::function<void(const std::string&)> callback)
{
    const WebReply reply = co_await WebRequestHelper::Send(std::move(call));
    if (reply.isNetworkError) co_return Debugger::Error(reply.errorText);
    Debugger::Verbose("Request::GET success!");
    if (callback) callback(reply.body);
}

}  // namespace

void Request::GET(const std::string& url, std::function<void(const std::string&)> callback,
                  std::vector<std::string> headers)
{
    // The query stays out of the log; without a '?' find gives npos and the whole address is
    // written.
    Debugger::Verbose("Request.Get url : " + url.substr(0, url.find('?')));
    TaskManager::StartRoutine(WaitForRequestGet({.address = url, .headers = std::move(headers)}, std::move(callback)));
}

}  // namespace quillow
