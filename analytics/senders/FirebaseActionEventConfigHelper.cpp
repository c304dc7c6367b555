/*
 * Passes the action event configs to ActionEventManager, from the remote setting when the fetch
 * succeeds and otherwise from the text saved last. Init leaves the fetch to FirebaseInitializer,
 * and its result is handled on the main thread. Each remote text that can be read replaces the
 * saved one.
 */
#include "analytics/senders/FirebaseActionEventConfigHelper.h"

#include "analytics/ActionEventManager.h"
#include "foundation/Debugger.h"
#include "foundation/Prefs.h"
#include "foundation/SimpleJsonConverter.h"
#include "foundation/TaskManager.h"
#include "platform/services/AppServices.h"
#include "platform/services/FirebaseInitializer.h"

namespace quillow {
namespace {

constexpr const char* settingKey = "ActionEventConfigDataSet";

void OnFetched(AppServices::Fetch fetch)
{
    if (fetch == AppServices::Fetch::Pending) return Debugger::Verbose("Latest Fetch call still pending.");
    const bool isFetched = fetch == AppServices::Fetch::Success;
    const StringPref last(settingKey, "[]");
    // With nothing saved yet, "[]" is read as an empty list, so the manager is still told.
    const std::string text = isFetched ? AppServices::Get().GetSetting(settingKey) : last.Get();
    Debugger::Verbose((isFetched                                ? "Remote data loaded : "
                       : fetch == AppServices::Fetch::Throttled ? "Fetch throttled. Stored data : "
                                                                : "Fetch encountered an error. Stored data : ") +
                      text);
    const auto configs = SimpleJsonConverter::Deserialize<std::vector<ActionEventConfig>>(text);
    if (!configs) return Debugger::Error("fail deserialize config : " + text);
    // Saved only once it has been read as configs, so a broken text never replaces the last good
    // one.
    if (isFetched) last.Save(text);
    ActionEventManager::OnReadyActionEventConfig(*configs);
}

}  // namespace

void FirebaseActionEventConfigHelper::Init()
{
    Debugger::Verbose("FirebaseActionEventConfigHelper Init!");
    FirebaseInitializer::InvokeWithInitSafety([] {
        Debugger::Verbose("Fetching data...");
        AppServices::Get().FetchSettings({{settingKey, "[]"}}, [](AppServices::Fetch fetch) {
            TaskManager::ExecuteOnMainThread([fetch] { OnFetched(fetch); });
        });
    });
}

}  // namespace quillow
