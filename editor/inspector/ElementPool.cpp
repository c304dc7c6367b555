/*
 * Hands out interface elements for one pass after another and makes new ones only when none fits.
 * Begin marks all as unused, Take and OpenGroup claim them in the order in which they are to
 * stand, and End hides what was not claimed. The stack in groups tells which node the next element
 * goes into, so Begin has to come before the others.
 */
#include "editor/inspector/ElementPool.h"

#include <cstring>

#include "editor/inspector/Elements.h"
#include "editor/inspector/RoriduRodedezuzConfig.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LineLayout.h"

namespace quillow {
namespace {

// With minimum and preferred alike and nothing flexible, a layout has no reason to shrink or
// stretch the node. The length is also set at once.
void FixLength(Node& node, Axis axis, float length)
{
    auto* wish = node.Find<LayoutElement>();
    if (!wish) wish = &node.Add<LayoutElement>();
    Along(wish->minimum, axis) = Along(wish->preferred, axis) = length;
    Along(wish->flexible, axis) = 0;
    Layout::SetLength(node, axis, length);
}

// As the settings have all of them, except for what its call wants. Groups are as high as what is in them.
void FitElement(Node& node, MobileGUILayoutOption option)
{
    const auto& config = RoriduRodedezuzConfig::Instance();
    for (Label* label : node.FindAllInChildren<Label>(Inactive::Include)) label->size = config.fontSize;
    if (auto* group = node.Find<LineLayout>())
        group->spacing = config.spacing;
    else if (option.height < 0)
        option.height = config.preferredElementHeight;
    // A negative length means that the caller asked for none, and that axis is left to the
    // template and the layout.
    if (option.width >= 0) FixLength(node, Axis::Horizontal, option.width);
    if (option.height >= 0) FixLength(node, Axis::Vertical, option.height);
}

}  // namespace

void ElementPool::Begin(Node& content)
{
    for (auto& [name, kind] : kinds) {
        kind.next = 0;
        // What was used in the last pass moves to wasUsing, on which Find relies.
        for (auto* element : kind.elements) element->wasUsing = std::exchange(element->isUsing, false);
    }
    // The content itself is the bottom of the stack; CloseGroup never removes it.
    groups = {{&content, "", 0}};
}

void ElementPool::End()
{
    for (const auto& [name, kind] : kinds)
        for (const auto* element : kind.elements)
            if (!element->isUsing && element->GetNode().IsActiveSelf()) element->GetNode().SetActive(false);
}

// The next one with that label, or else one that rests.
RoriduRodedezuzElementBase* ElementPool::Find(Kind& kind, const std::string& label, Match match)
{
    RoriduRodedezuzElementBase* resting = nullptr;
    for (size_t i = 0; i < kind.elements.size(); ++i) {
        // Starts where the last search ended and goes round once: with 3 elements and next at 2,
        // the places are 2, 0, 1. While rows keep their order, the first look is a hit.
        const size_t place = (kind.next + i) % kind.elements.size();
        RoriduRodedezuzElementBase* const element = kind.elements[place];
        if (element->isUsing) continue;
        if (match == Match::Kind || element->label == label) {
            kind.next = place + 1;
            return element;
        }
        // An element from the last pass is not given away, since its own label may still be asked
        // for later in this one.
        if (!element->wasUsing && !resting) resting = element;
    }
    if (resting) resting->StandFor(label);
    return resting;
}

RoriduRodedezuzElementBase& ElementPool::Take(const char* templateName, const std::string& label,
                                              MobileGUILayoutOption option, Match match)
{
    Group& group = groups.back();
    // The option is part of the key because FitElement runs only when an element is made. The same
    // template with another width needs elements of its own.
    Kind& kind = kinds[{templateName, option}];
    RoriduRodedezuzElementBase* element = Find(kind, label, match);
    if (!element) {
        Node& made = Resources::Instantiate("RoriduRodedezuz/" + std::string(templateName), *group.node);
        FitElement(made, option);
        element = made.Find<RoriduRodedezuzElementBase>();
        element->StandFor(label);
        kind.elements.push_back(element);
    }
    element->isUsing = true;
    Node& node = element->GetNode();
    if (!node.IsActiveSelf()) node.SetActive(true);
    node.SetParent(*group.node, Keep::LocalPlace);
    const auto& siblings = group.node->Children();
    // Moved only when it is out of place, so a pass in which nothing changed leaves the order of
    // the children alone.
    if (siblings[group.count].get() != &node) node.SetSiblingIndex(int(group.count));
    ++group.count;
    return *element;
}

void ElementPool::OpenGroup(const char* templateName, MobileGUILayoutOption option)
{
    // Take runs before the push, so the group counts as an element of its parent, and what is
    // taken afterwards goes inside it.
    groups.push_back({&Take(templateName, "", option, Match::Kind).GetNode(), templateName, 0});
}

bool ElementPool::CloseGroup(const char* templateName)
{
    // One close too many changes nothing and is reported as false.
    if (groups.size() == 1) return false;
    const bool isRight = std::strcmp(groups.back().templateName, templateName) == 0;
    groups.pop_back();
    return isRight;
}

}  // namespace quillow
