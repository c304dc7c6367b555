// A scene in which a test uses panels as a designer does, by what stands on their rows.
#pragma once
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "tests/engine/TouchFixture.h"

namespace quillow {

// Finds controls by the text of the label beside them and works them through taps and keys, with a
// frame after typing so that the panel can react.
struct PanelScene : TouchFixture {
    // The row is the parent of the first label whose text matches exactly. FAIL throws, so the
    // return behind it just satisfies the signature.
    Node& Row(const std::string& label) const
    {
        for (Label* text : Node::Root().FindAllInChildren<Label>())
            if (text->text == label) return *text->GetNode().Parent();
        FAIL("no row " << label);
        return *canvas;
    }
    // The row must hold such a control, as the pointer found is used unchecked.
    template <class Control>
    Control& In(const std::string& label) const
    {
        return *Row(label).FindInChildren<Control>();
    }
    static void Click(const Node& node) { Tap(node.ToWorld(node.Rect()->Rect().Center()).XY()); }
    void Write(const std::string& label, const char* text) const
    {
        // The tap comes first because it gives the field the focus for the typed text.
        Click(In<InputField>(label).GetNode());
        Type(text);
    }
    static void Type(const char* text)
    {
        Input::Type(text);
        GameLoop::Step();
    }
    // Press and release both fall before the same frame.
    static void Strike(Key key)
    {
        Input::Press(key);
        Input::Release(key);
        GameLoop::Step();
    }
};

}  // namespace quillow
