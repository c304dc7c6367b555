/*
 * Gathers the developers' operations that components and other registered objects describe among
 * their fields, and runs them on request. Describe marks an operation by its name, and FindAll
 * walks the scene and then the added callers with a visitor that picks out the marked ones. Each
 * Cheat found carries a test of whether its owner is still there, which Run asks anew, since the
 * list may be older than the scene.
 */
#include "foundation/Cheat.h"

#include <algorithm>

#include "engine/data/AtReset.h"
#include "engine/data/FieldVisitor.h"
#include "engine/scene/Node.h"
#include "foundation/Define.h"

namespace quillow {
namespace {

constexpr std::string_view mark = "Cheat: ";  // Before the label, in the name of the operation.

class CheatVisitor : public FieldVisitor {
public:
    explicit CheatVisitor(std::function<void(std::string label, std::function<void()> act)> found)
        : found(std::move(found))
    {
    }
    void Action(const char* name, const std::function<void()>& act) override
    {
        // Takes the mark off again: "Cheat: Skip the day" is found as "Skip the day". Actions
        // without it are passed over.
        if (std::string_view(name).starts_with(mark)) found(name + mark.size(), act);
    }

private:
    std::function<void(std::string, std::function<void()>)> found;
};

struct Caller {
    const void* object;
    std::shared_ptr<std::function<void(Fields&)>> describe;  // Ends when it is removed, and its buttons with it.
};
std::vector<Caller> callers;
const AtReset atReset([] { callers.clear(); });

}  // namespace

void Cheat::Describe(Fields& fields, const std::string& label, std::function<void()> act)
{
    // Asked at each run and not when described, so the operation is listed even while cheats are
    // off, but then does nothing.
    fields.Action((std::string(mark) + label).c_str(), [act = std::move(act)] {
        if (Define::IsEnableCheat()) act();
    });
}

void Cheat::Add(const void* caller, std::function<void(Fields&)> describe)
{
    if (std::ranges::find(callers, caller, &Caller::object) == callers.end())
        callers.push_back({caller, std::make_shared<std::function<void(Fields&)>>(std::move(describe))});
}

void Cheat::RemoveCheatButtons(const void* caller)
{
    std::erase_if(callers, [&](const Caller& known) { return known.object == caller; });
}

std::vector<Cheat> Cheat::FindAll()
{
    std::vector<Cheat> all;
    const auto collect = [&](const auto& describe, const std::function<bool()>& isOffered) {
        CheatVisitor visitor([&](std::string label, std::function<void()> act) {
            Cheat& cheat = all.emplace_back();
            cheat.label = std::move(label);
            cheat.isOffered = isOffered;
            cheat.act = std::move(act);
        });
        describe(visitor);
    };
    for (Component* component : Node::Root().FindAllInChildren<Component>())
        collect([&](Fields& fields) { component->Describe(fields); },
                [owner = Handle<Component>(component)] { return owner && owner->IsRunning(); });
    // Holds the description weakly, so removal ends the offer. An object that is added again gets
    // a new one, and cheats found earlier stay dead.
    for (const Caller& caller : callers)
        collect(*caller.describe, [added = std::weak_ptr(caller.describe)] { return !added.expired(); });
    return all;
}

void Cheat::Run() const
{
    if (isOffered()) act();
}

}  // namespace quillow
