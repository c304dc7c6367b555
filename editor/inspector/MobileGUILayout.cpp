#include "editor/inspector/MobileGUILayout.h"

#include "editor/inspector/Elements.h"
#include "editor/inspector/RoriduRodedezuzBase.h"

namespace quillow {
namespace {

template <class Element>
Element& Take(ElementPool& pool, const char* templateName, const std::string& label, MobileGUILayoutOption option = {})
{
    return static_cast<Element&>(pool.Take(templateName, label, option));
}

}  // namespace

void MobileGUILayout::LabelField(const std::string& label, Option option)
{
    inspector->elements.Take("Label", label, option, ElementPool::Match::Kind).SetLabel(label);
}

bool MobileGUILayout::Button(const std::string& label, Option option)
{
    auto& element = Take<RoriduRodedezuzElementButton>(inspector->elements, "Button", label, option);
    element.SetLabel(label);
    return element.TakeClick();
}

int MobileGUILayout::IntField(const std::string& label, int value, const Range<int>& range, Option option)
{
    return Take<RoriduRodedezuzElementIntField>(inspector->elements, "IntField", label, option)
        .Exchange(label, {value}, range, option.taken)[0];
}

float MobileGUILayout::FloatField(const std::string& label, float value, const Range<float>& range, Option option)
{
    return Take<RoriduRodedezuzElementFloatField>(inspector->elements, "FloatField", label, option)
        .Exchange(label, {value}, range, option.taken)[0];
}

std::string MobileGUILayout::TextField(const std::string& label, const std::string& value, Option option)
{
    return Take<RoriduRodedezuzElementTextField>(inspector->elements, "TextField", label, option)
        .Exchange(label, {value}, {}, option.taken)[0];
}

Vector2 MobileGUILayout::Vector2Field(const std::string& label, Vector2 value, Option option)
{
    const auto [x, y] = Take<RoriduRodedezuzElementVector2Field>(inspector->elements, "Vector2Field", label, option)
                            .Exchange(label, {value.x, value.y}, {}, option.taken);
    return {x, y};
}

Vector3 MobileGUILayout::Vector3Field(const std::string& label, Vector3 value, Option option)
{
    const auto [x, y, z] = Take<RoriduRodedezuzElementVector3Field>(inspector->elements, "Vector3Field", label, option)
                               .Exchange(label, {value.x, value.y, value.z}, {}, option.taken);
    return {x, y, z};
}

int MobileGUILayout::Popup(const std::string& label, int selectedIndex, const std::vector<std::string>& dataArray,
                           Option option)
{
    auto& element = Take<RoriduRodedezuzElementPopup>(inspector->elements, "Popup", label, option);
    element.SetLabel(label);
    return element.Exchange(selectedIndex, dataArray);
}

bool MobileGUILayout::Toggle(const std::string& label, bool value, Option option)
{
    auto& element = Take<RoriduRodedezuzElementToggle>(inspector->elements, "Toggle", label, option);
    element.SetLabel(label);
    return element.Exchange(value);
}

int MobileGUILayout::IntSlider(const std::string& label, int value, int leftValue, int rightValue, Option option)
{
    return Take<RoriduRodedezuzElementIntSlider>(inspector->elements, "IntSlider", label, option)
        .Exchange(label, value, {leftValue, std::max(leftValue, rightValue)}, option.taken);
}

float MobileGUILayout::Slider(const std::string& label, float value, float leftValue, float rightValue, Option option)
{
    return Take<RoriduRodedezuzElementFloatSlider>(inspector->elements, "FloatSlider", label, option)
        .Exchange(label, value, {leftValue, std::max(leftValue, rightValue)}, option.taken);
}

bool MobileGUILayout::Foldout(const std::string& name, bool& isUnfolded)
{
    auto& element = Take<RoriduRodedezuzElementButton>(inspector->elements, "Foldout", name);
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
    if (!inspector->elements.CloseGroup("Horizontal") && !std::exchange(shownHorizontalWarning, true))
        inspector->Assert(false, "BeginHorizontal, EndHorizontal의 순서가 맞지 않습니다. They are out of order.");
}

void MobileGUILayout::BeginVertical(Option option)
{
    inspector->elements.OpenGroup("Vertical", option);
}

void MobileGUILayout::EndVertical()
{
    static bool shownVerticalWarning = false;
    if (!inspector->elements.CloseGroup("Vertical") && !std::exchange(shownVerticalWarning, true))
        inspector->Assert(false, "BeginVertical, EndVertical의 순서가 맞지 않습니다. They are out of order.");
}

}  // namespace quillow
