/*
 * Owns the added modules and initializes them in sequence through RunActions, each with an equal
 * share of the progress. RemoveAll destroys them, and with them what AddModuleContext returned
 * references to.
 */
#include "platform/Module.h"

#include <fmt/format.h>

#include "engine/data/AtReset.h"
#include "foundation/Debugger.h"
#include "foundation/Singleton.h"

namespace quillow {
namespace {

std::vector<std::unique_ptr<IModuleContext>> moduleContexts;
const AtReset atReset(Module::RemoveAll);

Task<> InitializeContext(int index, Progress progress)
{
    IModuleContext& context = *moduleContexts[size_t(index)];
    Debugger::Verbose(fmt::format("RunActions: Module.InitAsync: Called {}: {}", index, TypeName(typeid(context))));
    context.Initialize();
    progress(1);
    co_return;
}

Task<> ReportDone(Progress progress)
{
    progress(1);
    co_return;
}

}  // namespace

void Module::Add(std::unique_ptr<IModuleContext> context)
{
    moduleContexts.push_back(std::move(context));
}

void Module::RemoveAll()
{
    moduleContexts.clear();
}

Task<> Module::InitAsync(Progress progress)
{
    const bool isEmpty = moduleContexts.empty();
    // With no module there is still one step, ReportDone, since a run of 0 actions would report no
    // progress. The count is taken once: a module added during the run is not started by it.
    const int count = isEmpty ? 1 : int(moduleContexts.size());
    co_await AsyncUtility::RunActions(isEmpty ? "Module.InitAsync Empty" : "Module.InitAsync", count, [&](int index) {
        const Progress part = AsyncUtility::PartOf(progress, index, count);
        return isEmpty ? ReportDone(part) : InitializeContext(index, part);
    });
}

}  // namespace quillow
