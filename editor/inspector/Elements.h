// What the panels' rows are made of. Each has a template of its name in `templates/RoriduRodedezuz`.
#pragma once
#include <array>
#include <vector>

#include "editor/inspector/Entry.h"
#include "engine/scene/Component.h"

namespace quillow {

class Button;
class Dropdown;
class Label;
class Slider;
class Toggle;

// Kept from pass to pass and asked each time, which tells it what the caller has and gets what the user made of it.
class RoriduRodedezuzElementBase : public Component {
public:
    Label* lblText = nullptr;

    void Describe(Fields& fields) override;
    void SetLabel(const std::string& text);

    // It now stands for something else: what the user did before is no concern of that.
    void StandFor(const std::string& newLabel);

protected:
    bool isNew = true;

private:
    friend class ElementPool;
    std::string label;
    bool isUsing = false, wasUsing = false;  // In this pass and in the one before.
};

// A text, or a group of others.
class RoriduRodedezuzElementPassive : public RoriduRodedezuzElementBase {};

class RoriduRodedezuzElementButton : public RoriduRodedezuzElementBase {
public:
    Button* btnTarget = nullptr;

    void Describe(Fields& fields) override;
    bool TakeClick();  // Once for each pass in which there was one.

private:
    void Created() override;

    Subscription clicking;
    bool isClicked = false;
};

class RoriduRodedezuzElementToggle : public RoriduRodedezuzElementBase {
public:
    Toggle* inputField = nullptr;

    void Describe(Fields& fields) override;
    bool Exchange(bool now);

private:
    bool shown = false;
};

class RoriduRodedezuzElementPopup : public RoriduRodedezuzElementBase {
public:
    Dropdown* dropdown = nullptr;

    void Describe(Fields& fields) override;
    int Exchange(int now, const std::vector<std::string>& options);

private:
    std::vector<std::string> options;
    int shown = -1;
    int unlisted = -1;  // A value without an option: it has a row of its own while it lasts.
};

// One to three entries side by side.
template <class T, int count>
class ElementField : public RoriduRodedezuzElementBase {
public:
    void Describe(Fields& fields) override
    {
        RoriduRodedezuzElementBase::Describe(fields);
        for (int i = 0; i < count; ++i) fields(names[i], entries[size_t(i)].field);
    }

    std::array<T, count> Exchange(std::array<T, count> now, Taken taken = Taken::WithEachKey)
    {
        for (size_t i = 0; i < count; ++i) {
            if (isNew) entries[i].Show(now[i]);
            now[i] = entries[i].Exchange(now[i], taken);
        }
        isNew = false;
        return now;
    }

private:
    static constexpr const char* names[] = {"inputXField", "inputYField", "inputZField"};
    std::array<Entry<T>, count> entries;
};

template <class T>
class ElementSlider : public RoriduRodedezuzElementBase {
public:
    Slider* inputField = nullptr;
    Entry<T> textInputField;

    void Describe(Fields& fields) override;
    T Exchange(T now, T least, T most);

private:
    float shown = 0;
};

using RoriduRodedezuzElementIntField = ElementField<int, 1>;
using RoriduRodedezuzElementFloatField = ElementField<float, 1>;
using RoriduRodedezuzElementTextField = ElementField<std::string, 1>;
using RoriduRodedezuzElementVector2Field = ElementField<float, 2>;
using RoriduRodedezuzElementVector3Field = ElementField<float, 3>;
using RoriduRodedezuzElementIntSlider = ElementSlider<int>;
using RoriduRodedezuzElementFloatSlider = ElementSlider<float>;

}  // namespace quillow
