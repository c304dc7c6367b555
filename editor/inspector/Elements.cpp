/*
 * Lets rows that live on between passes work with callers that ask anew in each one. An Exchange
 * compares the widget with what it was last given: a difference is the user's doing and wins over
 * the caller's value, otherwise the caller's value is shown. After StandFor, isNew makes the next
 * call skip that comparison once, so that input meant for an earlier label is dropped.
 */
#include "editor/inspector/Elements.h"

#include "engine/scene/Node.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"

namespace quillow {
namespace {

const Registered<RoriduRodedezuzElementPassive> passive("RoriduRodedezuzElementPassive");
const Registered<RoriduRodedezuzElementButton> button("RoriduRodedezuzElementButton");
const Registered<RoriduRodedezuzElementToggle> toggle("RoriduRodedezuzElementToggle");
const Registered<RoriduRodedezuzElementPopup> popup("RoriduRodedezuzElementPopup");
const Registered<RoriduRodedezuzElementIntField> intField("RoriduRodedezuzElementIntField");
const Registered<RoriduRodedezuzElementFloatField> floatField("RoriduRodedezuzElementFloatField");
const Registered<RoriduRodedezuzElementTextField> textField("RoriduRodedezuzElementTextField");
const Registered<RoriduRodedezuzElementVector2Field> vector2Field("RoriduRodedezuzElementVector2Field");
const Registered<RoriduRodedezuzElementVector3Field> vector3Field("RoriduRodedezuzElementVector3Field");
const Registered<RoriduRodedezuzElementIntSlider> intSlider("RoriduRodedezuzElementIntSlider");
const Registered<RoriduRodedezuzElementFloatSlider> floatSlider("RoriduRodedezuzElementFloatSlider");

constexpr float tallestList = 640, listRim = 16;

}  // namespace

void RoriduRodedezuzElementBase::Describe(Fields& fields)
{
    // Optional, as a template may do without a label; SetLabel then does nothing.
    fields.Optional("lblText", lblText);
}

void RoriduRodedezuzElementBase::SetLabel(const std::string& text)
{
    if (lblText) lblText->text = text;
}

void RoriduRodedezuzElementBase::StandFor(const std::string& newLabel)
{
    label = newLabel;
    isNew = true;
}

// --- Button

void RoriduRodedezuzElementButton::Describe(Fields& fields)
{
    RoriduRodedezuzElementBase::Describe(fields);
    fields("btnTarget", btnTarget);
}

void RoriduRodedezuzElementButton::Created()
{
    // The click is only noted here. The caller learns of it from TakeClick, within its own pass.
    clicking = btnTarget->clicked.Subscribe([this] { isClicked = true; });
}

bool RoriduRodedezuzElementButton::TakeClick()
{
    // Both flags are cleared whatever the result, so a click from before StandFor is lost and does
    // not turn up a pass later.
    const bool isMeant = !std::exchange(isNew, false);
    return std::exchange(isClicked, false) && isMeant;
}

// --- Toggle

void RoriduRodedezuzElementToggle::Describe(Fields& fields)
{
    RoriduRodedezuzElementBase::Describe(fields);
    fields("inputField", inputField);
}

bool RoriduRodedezuzElementToggle::Exchange(bool now)
{
    // If the caller has false and the user switched it on since the last call, IsOn() differs from
    // shown and true is returned.
    if (!std::exchange(isNew, false) && inputField->IsOn() != shown) now = inputField->IsOn();
    inputField->SetOn(now);
    return shown = now;
}

// --- Popup

void RoriduRodedezuzElementPopup::Describe(Fields& fields)
{
    RoriduRodedezuzElementBase::Describe(fields);
    fields("dropdown", dropdown);
}

int RoriduRodedezuzElementPopup::Exchange(int now, const std::vector<std::string>& wanted)
{
    const int picked = dropdown->Value();
    // The pick refers to the rows of the last call, so it is checked against the old options
    // before they are replaced. An index past them is the extra row, which stands for the unlisted
    // value.
    if (!std::exchange(isNew, false) && picked != shown) now = picked < int(options.size()) ? picked : unlisted;
    const bool isListed = now >= 0 && now < int(wanted.size());
    // With two options and the value 5, a third row "5 (not in the list)" is added and selected,
    // and 5 is returned unchanged.
    const int newUnlisted = isListed ? -1 : now;
    if (wanted != options || newUnlisted != unlisted) {
        options = wanted;
        unlisted = newUnlisted;
        auto rows = wanted;
        if (!isListed) rows.push_back(fmt::format("{} (not in the list)", now));
        // The list is as high as its rows: 3 rows of 40 make 136 with the rim, while 20 rows would
        // make 816 and are held at 640.
        const float length = dropdown->item->Rect()->Size().y * float(rows.size()) + listRim;
        Layout::SetLength(*dropdown->list, Axis::Vertical, std::min(length, tallestList));
        dropdown->SetOptions(std::move(rows));
    }
    dropdown->SetValue(isListed ? now : int(wanted.size()));
    // Read back from the dropdown, so that the next comparison is with what it really holds.
    shown = dropdown->Value();
    return now;
}

// --- Slider

template <class T>
void ElementSlider<T>::Describe(Fields& fields)
{
    RoriduRodedezuzElementBase::Describe(fields);
    fields("inputField", inputField);
    fields("textInputField", textInputField.field);
}

template <class T>
T ElementSlider<T>::Exchange(T now, T least, T most)
{
    // least must not be greater than most, or std::clamp is undefined.
    now = std::clamp(now, least, most);
    if (std::exchange(isNew, false))
        textInputField.Show(now);
    else if (inputField->Value() != shown)
        now = T(inputField->Value());
    // Readable text typed since the last call wins over a moved slider. Otherwise the line takes
    // over the slider's value, and an int slider dragged to 3.7 gives 3 and is set back to 3
    // below.
    now = std::clamp(textInputField.Exchange(now), least, most);
    inputField->SetEnds(float(least), float(most));
    inputField->SetValue(float(now));
    shown = inputField->Value();
    return now;
}

// The bodies stand only in this file, so both kinds in use are instantiated here for the others to
// link to.
template class ElementSlider<int>;
template class ElementSlider<float>;

}  // namespace quillow
