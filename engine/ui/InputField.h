// A line in which the player writes: with caret, selection and clipboard, by keyboard or input method. Tab leads to the
// next one on the screen, and the back key takes back what was written.
#pragma once
#include <string>

#include "engine/data/Event.h"
#include "engine/input/Input.h"
#include "engine/input/PointerEvent.h"
#include "engine/ui/Control.h"

namespace quillow {

class Label;

enum class ContentType { Any, Integer, Decimal };
std::span<const ChoiceName> NamesOf(ContentType);

class InputField : public Control, public TapHandler, public DragHandler, public TypingHandler {
public:
    Label* label = nullptr;       // At the left of a rectangle that cuts it off.
    Node* placeholder = nullptr;  // Seen while there is no text.
    Node* caret = nullptr;        // Both hang where the label does, from the same edge.
    Node* selection = nullptr;
    ContentType contentType = ContentType::Any;
    ActionName onChange, onEndEdit;
    Event<const std::string&> changed, ended;

    const std::string& Text() const { return text; }
    void SetText(const std::string& value);  // Raises the change at once, when it is one.
    bool IsFocused() const { return Input::Writer() == this; }
    void Focus();  // With all of it selected.

    void Describe(Fields& fields) override;
    void OnTap(PointerEvent& event) override;
    bool WantsDrag(const PointerEvent& event) const override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override { MoveCaret(LetterAt(event.position)); }
    void OnType(const std::string& typed) override;
    void OnCompose(const std::string& typed) override;
    void OnKey(Key key) override;
    void OnStopTyping() override;

private:
    void Created() override { Show(); }
    void Disabled() override;
    void LateUpdate() override;

    void Insert(std::u32string typed);  // In the place of what is selected.
    void Replace(size_t start, size_t end, const std::u32string& with);
    void MoveCaret(size_t to);
    void FocusNext(int step);
    void UseClipboard(Key key);
    bool Allows(const std::u32string& wanted) const;
    std::u32string Selected() const;
    size_t SelectionStart() const { return std::min(caretAt, anchorAt); }
    size_t SelectionEnd() const { return std::max(caretAt, anchorAt); }
    float WidthBefore(size_t letter) const;
    size_t LetterAt(Vector2 pixel) const;
    bool IsPressedElsewhere() const;  // A finger has come down on something that is no part of it.
    void Show();

    std::string text;
    std::u32string letters;            // The same.
    std::string textBefore;            // What the player found there.
    std::u32string composition;        // Shown at the caret, and no part of the text yet.
    size_t caretAt = 0, anchorAt = 0;  // What lies between them is selected.
    int stepByTab = 0;                 // To the next field or the one before.
    double blinkStart = 0;
};

}  // namespace quillow
