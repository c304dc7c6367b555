/*
 * Builds the counters of player actions at the start and hands new counts to them by key.
 * BeforeSceneLoad fills one shared list from the table, gives each row a first-day twin, adds the
 * counter of play time, and starts the counters only when the list is whole. Later calls find
 * their counter through GetActionEvent, and the remote settings reach it the same way.
 */
#include "analytics/ActionEventManager.h"

#include <fmt/format.h>

#include <memory>
#include <numeric>

#include "analytics/PeriodicTimer.h"
#include "analytics/PlayTime.h"
#include "engine/data/AtReset.h"
#include "engine/data/Fields.h"
#include "foundation/Debugger.h"

namespace quillow {
namespace {

// Each event that counts for life has a twin that counts on the first day only, such as "AEO_LEVEL_CV30".
const ActionEventKind table[] = {
    {.key = "AEO_LEVEL", .thresholds = {30}}, {.key = "AEO_CONT", .thresholds = {1}},
    {.key = "AEO_GETC", .thresholds = {500}}, {.key = "AEO_INADS", .thresholds = {6}},
    {.key = "AEO_PTIME", .thresholds = {40}}, {.key = "AEO_SESS", .thresholds = {10}},
    {.key = "AEO_USEC", .thresholds = {250}}, {.key = "AEO_RVADS", .thresholds = {4}},
};

// It has no thresholds of its own; relatedKey ties it to the count for life, so "AEO_LEVEL_CV30"
// follows "AEO_LEVEL".
ActionEventKind TwinOf(const std::string& key)
{
    return {.key = key + "_CV30", .type = ActionEventType::INST, .tellsChange = false, .relatedKey = key};
}

ActionEventKind FirstDayPlayTime()
{
    // The thresholds become 1, 2, 3 and so on up to highestConversionValue, so each step is an
    // event of its own.
    std::vector<int> steps(PlayTime::highestConversionValue);
    std::iota(steps.begin(), steps.end(), 1);
    return {.key = "AEO_SKAN", .type = ActionEventType::INST, .thresholds = steps, .tellsChange = false};
}

std::vector<std::unique_ptr<ActionEvent>>& AllActionEvents()
{
    static std::vector<std::unique_ptr<ActionEvent>> all;
    return all;
}
const AtReset atReset([] { AllActionEvents().clear(); });

}  // namespace

void ActionEventConfig::Describe(Fields& fields)
{
    fields("key", key);
    fields("cv30BoundaryValue", cv30BoundaryValue);
}

void ActionEventManager::BeforeSceneLoad()
{
    Debugger::Verbose("ActionEventManager::BeforeSceneLoad _ reflect all ActionEvents");
    auto& all = AllActionEvents();
    all.clear();
    const auto add = [&](ActionEventKind kind) { all.push_back(std::make_unique<ActionEvent>(std::move(kind))); };
    for (const ActionEventKind& kind : table) {
        add(kind);
        add(TwinOf(kind.key));
    }
    add(FirstDayPlayTime());
    // The timer keeps a reference to the event itself, not to its slot in the list, so the event
    // has to outlive the timer.
    for (const auto& event : all)
        if (event->kind.type == ActionEventType::DAILY)
            PeriodicTimer::Add(std::chrono::days(1), [&event = *event] { event.Reset(); });
    for (const auto& event : all) event->Start();
    PlayTime::Start();
    PeriodicTimer::Start();
}

ActionEvent* ActionEventManager::GetActionEvent(const std::string& key)
{
    for (const auto& event : AllActionEvents())
        if (event->kind.key == key) return event.get();
    Debugger::Error("not contains ActionEvent Key : " + key);
    return nullptr;
}

// Goes through SetValue, which takes totals: adding 4 to a count of 26 sets 30.
void ActionEventManager::AddValue(const std::string& key, int value)
{
    if (ActionEvent* event = GetActionEvent(key)) event->SetValue(event->Value() + value);
}

void ActionEventManager::SetValue(const std::string& key, int value)
{
    if (ActionEvent* event = GetActionEvent(key)) event->SetValue(value);
}

// Has to come after BeforeSceneLoad, which replaces the events together with their settings. A
// boundary left at its default is stored as 0, which is not the same as an empty optional.
void ActionEventManager::OnReadyActionEventConfig(const std::vector<ActionEventConfig>& configs)
{
    Debugger::Verbose("OnReadyActionEventConfig !!");
    for (const ActionEventConfig& config : configs) {
        Debugger::Verbose(fmt::format("{} : cv30BoundaryValue : {}", config.key, config.cv30BoundaryValue));
        if (ActionEvent* event = GetActionEvent(config.key)) event->cv30BoundaryValue = config.cv30BoundaryValue;
    }
}

}  // namespace quillow
