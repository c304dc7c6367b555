/*
 * Draws the rows of a panel in immediate mode: each call takes an element from the pool of the
 * current inspector, gives it the caller's value and returns what the user made of it. The
 * inspector is set by RoriduRodedezuzBase::Update just for the time of OnInspectorGUI; at other
 * times the pointer is null and none of these calls may be made. Groups are opened and closed in
 * the same pool, so each Begin needs its End in the right order.
 */
#include "editor/inspector/MobileGUILayout.h"

#include "editor/inspector/Elements.h"
#include "editor/inspector/RoriduRodedezuzBase.h"

namespace quillow {
namespace {

// The cast is unchecked: `Element` has to be the class that the template of that name is built
// with, so the two must be changed together.
template <class Element>
Element& Take(ElementPool& pool, const char* templateName, const std::string& label, MobileGUILayoutOption option = {})
{
    auto& element = static_cast<Element&>(pool.Take(templateName, label, option));
    element.SetLabel(label);
    return element;
}

}  // namespace

void MobileGUILayout::LabelField(const std::string& label, Option option)
{
    // Asks with Match::Kind, unlike the others, and then writes the text itself. So the text may
    // differ from pass to pass, as in "Frame 12" and "Frame 13".
    inspector->elements.Take("Label", label, option, ElementPool::Match::Kind).SetLabel(label);
}

bool MobileGUILayout::Button(const std::string& label, Option option)
{
    return Take<RoriduRodedezuzElementButton>(inspector->elements, "Button", label, option).TakeClick();
}

int MobileGUILayout::IntField(const std::string& label, int value, Option option)
{
    // Exchange works on a row of values; a single number is a row of one, a vector a row of two or
    // three.
    return Take<RoriduRodedezuzElementIntField>(inspector->elements, "IntField", label, option).Exchange({value})[0];
}

float MobileGUILayout::FloatField(const std::string& label, float value, Option option)
{
    return Take<RoriduRodedezuzElementFloatField>(inspector->elements, "FloatField", label, option)
        .Exchange({value})[0];
}

std::string MobileGUILayout::TextField(const std::string& label, const std::string& value, Option option)
{
    return Take<RoriduRodedezuzElementTextField>(inspector->elements, "TextField", label, option).Exchange({value})[0];
}

Vector2 MobileGUILayout::Vector2Field(const std::string& label, Vector2 value, Option option)
{
    const auto [x, y] = Take<RoriduRodedezuzElementVector2Field>(inspector->elements, "Vector2Field", label, option)
                            .Exchange({value.x, value.y});
    return {x, y};
}

Vector3 MobileGUILayout::Vector3Field(const std::string& label, Vector3 value, Option option)
{
    const auto [x, y, z] = Take<RoriduRodedezuzElementVector3Field>(inspector->elements, "Vector3Field", label, option)
                               .Exchange({value.x, value.y, value.z});
    return {x, y, z};
}

size_t MobileGUILayout::Length(const std::string& label, size_t now, Range range)
{
    auto& element = Take<RoriduRodedezuzElementIntField>(inspector->elements, "IntField", label);
    // The limits also hold for a length that nobody wrote: with {1, 10}, 12 gives 10, and an empty
    // list gets one entry in the next pass. `least` must be neither above `most`, as std::clamp
    // requires, nor below 0, which would turn into a huge size.
    return size_t(std::clamp(element.Exchange({int(now)}, Taken::WhenLeft)[0], range.least, range.most));
}

int MobileGUILayout::Popup(const std::string& label, int selectedIndex, const std::vector<std::string>& dataArray,
                           Option option)
{
    return Take<RoriduRodedezuzElementPopup>(inspector->elements, "Popup", label, option)
        .Exchange(selectedIndex, dataArray);
}

bool MobileGUILayout::Toggle(const std::string& label, bool value, Option option)
{
    return Take<RoriduRodedezuzElementToggle>(inspector->elements, "Toggle", label, option).Exchange(value);
}

int MobileGUILayout::IntSlider(const std::string& label, int value, int leftValue, int rightValue, Option option)
{
    // Ends in the wrong order shrink to the left one: 0 and -1, the last index of an empty list,
    // become 0 and 0.
    return Take<RoriduRodedezuzElementIntSlider>(inspector->elements, "IntSlider", label, option)
        .Exchange(value, leftValue, std::max(leftValue, rightValue));
}

float MobileGUILayout::Slider(const std::string& label, float value, float leftValue, float rightValue, Option option)
{
    return Take<RoriduRodedezuzElementFloatSlider>(inspector->elements, "FloatSlider", label, option)
        .Exchange(value, leftValue, std::max(leftValue, rightValue));
}

bool MobileGUILayout::Foldout(const std::string& name, bool& isUnfolded)
{
    // Taken by the bare name, so the pool is asked for the same label whether it is folded or not;
    // the word in front is added afterwards.
    auto& element = Take<RoriduRodedezuzElementButton>(inspector->elements, "Foldout", name);
    // The click counts before the label is written and the state returned, so all three agree
    // within one pass: "Rules" goes from folded to true and "Fold Rules" at once.
    if (element.TakeClick()) isUnfolded = !isUnfolded;
    element.SetLabel((isUnfolded ? "Fold " : "Expand ") + name);
    return isUnfolded;
}

void MobileGUILayout::BeginHorizontal(Option option)
{
    inspector->elements.OpenGroup("Horizontal", option);
}

void MobileGUILayout::EndHorizontal()
{
    static bool shownHorizontalWarning = false;
    // std::exchange runs only after a failed close, so just the first failure is reported. Panels
    // draw in every frame, and without the flag the log would fill with the same line. Being
    // static, it counts for all panels together.
    if (!inspector->elements.CloseGroup("Horizontal") && !std::exchange(shownHorizontalWarning, true))
        inspector->Assert(false, "BeginHorizontal, EndHorizontal의 순서가 맞지 않습니다. They are out of order.");
}

void MobileGUILayout::BeginVertical(Option option)
{
    inspector->elements.OpenGroup("Vertical", option);
}

void MobileGUILayout::EndVertical()
{
    // A flag apart from that of EndHorizontal, so that a mistake in one kind does not silence the
    // other.
    static bool shownVerticalWarning = false;
    if (!inspector->elements.CloseGroup("Vertical") && !std::exchange(shownVerticalWarning, true))
        inspector->Assert(false, "BeginVertical, EndVertical의 순서가 맞지 않습니다. They are out of order.");
}

}  // namespace quillow
