// What a panel is drawn with. Its `OnInspectorGUI` calls these in every frame while it is open, with the values as they
// are, and keeps what comes back:
//
//  conditions.touch = MobileGUILayout::IntField("Move", conditions.touch);
//  if (MobileGUILayout::Button("Save")) conditions.Save();
//
// What the user wrote is returned once, by the next call. While it is no number, or no text at all, the value stays.
#pragma once
#include <string>
#include <vector>

#include "editor/inspector/MobileGUILayoutOption.h"
#include "engine/data/Vector.h"

namespace quillow {

class RoriduRodedezuzBase;

class MobileGUILayout {
public:
    using Option = MobileGUILayoutOption;  // How it differs from the others.

    static void LabelField(const std::string& label, Option option = {});
    // Whether it was clicked since the last pass.
    static bool Button(const std::string& label, Option option = {});

    static int IntField(const std::string& label, int value, Option option = {});
    static float FloatField(const std::string& label, float value, Option option = {});
    static std::string TextField(const std::string& label, const std::string& value, Option option = {});
    static Vector2 Vector2Field(const std::string& label, Vector2 value, Option option = {});
    static Vector3 Vector3Field(const std::string& label, Vector3 value, Option option = {});

    // Makes a list longer or shorter at its end, once its line is left: on the way from 3 to 12 it never has one entry.
    struct Range {
        int least, most;
    };
    template <class List>
    static void ListLength(const std::string& label, List& list, Range range)
    {
        list.resize(Length(label, list.size(), range));
    }
    static size_t Length(const std::string& label, size_t now, Range range);

    // A value without an option stays, until the user picks another.
    static int Popup(const std::string& label, int selectedIndex, const std::vector<std::string>& dataArray,
                     Option option = {});
    static bool Toggle(const std::string& label, bool value, Option option = {});

    // The value comes back within the ends.
    static int IntSlider(const std::string& label, int value, int leftValue, int rightValue, Option option = {});
    static float Slider(const std::string& label, float value, float leftValue, float rightValue, Option option = {});

    // A button that says "Expand NAME" or "Fold NAME". True: draw what it holds, also in the pass that unfolds it.
    static bool Foldout(const std::string& name, bool& isUnfolded);

    static void BeginHorizontal(Option option = {});
    static void EndHorizontal();
    static void BeginVertical(Option option = {});
    static void EndVertical();

private:
    friend class RoriduRodedezuzBase;
    static inline RoriduRodedezuzBase* inspector = nullptr;  // Whose pass it is.
};

}  // namespace quillow
