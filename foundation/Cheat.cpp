#include "foundation/Cheat.h"

#include "engine/scene/FieldVisitor.h"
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
        if (std::string_view(name).starts_with(mark)) found(name + mark.size(), act);
    }

private:
    std::function<void(std::string, std::function<void()>)> found;
};

}  // namespace

void Cheat::Describe(Fields& fields, const std::string& label, std::function<void()> act)
{
    fields.Action((std::string(mark) + label).c_str(), [act = std::move(act)] {
        if (Define::IsEnableCheat()) act();
    });
}

std::vector<Cheat> Cheat::FindAll()
{
    std::vector<Cheat> all;
    for (Component* component : Node::Root().FindAllInChildren<Component>()) {
        CheatVisitor visitor([&](std::string label, std::function<void()> act) {
            Cheat& cheat = all.emplace_back();
            cheat.label = std::move(label);
            cheat.owner = component;
            cheat.act = std::move(act);
        });
        component->Describe(visitor);
    }
    return all;
}

void Cheat::Run() const
{
    if (owner && owner->IsRunning()) act();
}

}  // namespace quillow
