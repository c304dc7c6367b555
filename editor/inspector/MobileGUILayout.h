// What a panel is drawn with. Its `OnInspectorGUI` calls these in every frame while it is open, with the values as they
// are, and keeps what comes back:
//
//  conditions.touch = MobileGUILayout::IntField("Move", conditions.touch);
//  if (MobileGUILayout::Button("Save")) conditions.Save();
//
// What the user wrote is returned once, by the next call.
#pragma once
#include <string>
#include <vector>

#include "editor/inspector/Entry.h"
#include "engine/draw/Vector.h"

namespace quillow {

class RoriduRodedezuzBase;

class MobileGUILayout {
public:
    static void LabelField(const std::string& label);
    static bool Button(const std::string& label);  // Whether it was clicked since the last pass.

    // A number outside the range is not taken; the row says so while it is written.
    static int IntField(const std::string& label, int value, const Range<int>& range = {});
    static float FloatField(const std::string& label, float value, const Range<float>& range = {});
    static std::string TextField(const std::string& label, const std::string& value);
    static Vector2 Vector2Field(const std::string& label, Vector2 value);
    static Vector3 Vector3Field(const std::string& label, Vector3 value);

    // A value without an option stays, until the user picks another.
    static int Popup(const std::string& label, int selectedIndex, const std::vector<std::string>& options);
    static bool Toggle(const std::string& label, bool value);

    // The value comes back within the ends.
    static int IntSlider(const std::string& label, int value, int leftValue, int rightValue);
    static float Slider(const std::string& label, float value, float leftValue, float rightValue);

    // A button that says "Expand NAME" or "Fold NAME". True: draw what it holds, also in the pass that unfolds it.
    static bool Foldout(const std::string& name, bool& isUnfolded);

    static void BeginHorizontal();
    static void EndHorizontal();
    static void BeginVertical();
    static void EndVertical();

private:
    friend class RoriduRodedezuzBase;
    static inline RoriduRodedezuzBase* inspector = nullptr;  // Whose pass it is.
};

}  // namespace quillow
