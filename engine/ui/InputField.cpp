/*
 * Edits one line of text by keyboard, input method, clipboard and pointer. The letters are kept
 * decoded, with caret and anchor as the two ends of the selection; what is typed passes through
 * Insert, which filters it, and Replace, which changes the letters and tells listeners. An
 * unfinished composition stays apart from the letters and is only shown among them. Show brings
 * label, caret and selection in line with this state, so it has to follow each change of it.
 */
#include "engine/ui/InputField.h"

#include <algorithm>
#include <ranges>

#include "engine/data/AtReset.h"
#include "engine/data/EnumName.h"
#include "engine/data/Utf8.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/UiCanvas.h"
#include "engine/scene/Node.h"
#include "engine/text/FontSet.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"

namespace quillow {
namespace {

const Registered<InputField> inputField("InputField");

constexpr double blinkSeconds = 0.5;

// A composition that its field has kept or dropped. The input method may still hand it over, to the next field.
std::string settled;
const AtReset atReset([] { settled.clear(); });

bool IsHeld(Key left, Key right)
{
    return Input::StateOf(left).isHeld || Input::StateOf(right).isHeld;
}

}  // namespace

std::span<const ChoiceName> NamesOf(ContentType)
{
    return ChoicesOf<ContentType>();
}

void InputField::Describe(Fields& fields)
{
    Control::Describe(fields);
    fields("label", label);
    fields.Optional("placeholder", placeholder);
    fields.Optional("caret", caret);
    fields.Optional("selection", selection);
    fields("contentType", contentType);
    fields("onChange", onChange);
    fields("onEndEdit", onEndEdit);
}

// --- The text

void InputField::SetText(const std::string& value)
{
    textBefore = value;
    // A text that was selected as a whole is selected as a whole again after the exchange, so that
    // typing still replaces it.
    const bool wasSelected = !letters.empty() && SelectionEnd() - SelectionStart() == letters.size();
    Replace(0, letters.size(), DecodeUtf8(value));
    if (!wasSelected) return;
    anchorAt = 0;
    Show();
}

// Caret and anchor both end behind the new letters, which drops the selection. Text and picture
// are up to date before listeners run, and they run only if the text differs: typing an "a" over a
// selected "a" raises nothing.
void InputField::Replace(size_t start, size_t end, const std::u32string& with)
{
    letters.replace(start, end - start, with);
    caretAt = anchorAt = start + with.size();
    std::string now = EncodeUtf8(letters);
    const bool isChange = now != text;
    text = std::move(now);
    MoveCaret(caretAt);
    if (!isChange) return;
    Call(onChange);
    changed.Raise(text);
}

// Judges the whole text as it would become, not just the new letters. Unfinished numbers such as
// "-" or an empty text pass, or they could not be typed step by step. In a decimal, "1.5" passes
// and "1.5.2" fails at its second point.
bool InputField::Allows(const std::u32string& wanted) const
{
    if (contentType == ContentType::Any) return true;
    int points = 0;
    for (size_t i = 0; i < wanted.size(); ++i) {
        const bool isPoint = wanted[i] == U'.' && contentType == ContentType::Decimal && ++points == 1;
        const bool isDigit = wanted[i] >= U'0' && wanted[i] <= U'9';
        if (!isDigit && !isPoint && !(wanted[i] == U'-' && i == 0)) return false;
    }
    return true;
}

void InputField::Insert(std::u32string typed)
{
    // Control characters go first, so a pasted line break vanishes instead of making the whole
    // paste fail.
    std::erase_if(typed, [](char32_t letter) { return letter < U' ' || letter == U'\x7f'; });
    const size_t start = SelectionStart(), end = SelectionEnd();
    std::u32string wanted = letters;
    if (Allows(wanted.replace(start, end - start, typed))) Replace(start, end, typed);
}

// --- The keyboard

void InputField::Focus()
{
    if (!isInteractable) return;
    // Kept only when typing begins: focusing again midway must not change what the Back key
    // restores.
    if (!IsFocused()) textBefore = text;
    Input::StartTyping(*this);
    // Everything is selected, so the first letter typed replaces the old text.
    anchorAt = 0;
    MoveCaret(letters.size());
}

void InputField::OnStopTyping()
{
    if (!composition.empty()) {
        settled = EncodeUtf8(composition);
        // The composition is emptied before Insert runs, because that leads to Show, which would
        // draw it a second time beside the inserted letters.
        Insert(std::exchange(composition, {}));
    }
    anchorAt = caretAt;
    Show();
    Call(onEndEdit);
    ended.Raise(text);
}

void InputField::Disabled()
{
    // Otherwise a step that still waits would move the focus once the field is updated again.
    stepByTab = 0;
    if (Input::Writer() == this) Input::StopTyping();
}

void InputField::OnType(const std::string& typed)
{
    composition.clear();
    // Text equal to the settled composition is dropped, as it was already handled. The note is
    // cleared either way, so it can swallow one delivery at most.
    if (std::exchange(settled, {}) != typed) Insert(DecodeUtf8(typed));
}

void InputField::OnCompose(const std::string& typed)
{
    composition = DecodeUtf8(typed);
    // A new composition ends the wait for the old one; otherwise the same word composed again
    // would be lost.
    if (!typed.empty()) settled.clear();
    Show();
}

void InputField::OnKey(Key key)
{
    if (key == Key::Back) {
        // Emptied before typing stops, or OnStopTyping would insert what was just given up.
        settled = EncodeUtf8(std::exchange(composition, {}));
        SetText(textBefore);
        return Input::StopTyping();
    }
    if (!composition.empty()) return;  // The keys are the input method's.
    if (IsHeld(Key::LeftControl, Key::RightControl)) return UseClipboard(key);
    const bool isSelecting = IsHeld(Key::LeftShift, Key::RightShift), hasSelection = caretAt != anchorAt;
    // With Shift the anchor stays and the selection grows or shrinks; without it the anchor comes
    // along and nothing is selected.
    const auto go = [&](size_t to) {
        if (!isSelecting) anchorAt = to;
        MoveCaret(to);
    };
    // At either end of the text these equal the caret, so Backspace or Delete there replaces an
    // empty range and raises no change.
    const size_t before = caretAt - (caretAt > 0), after = std::min(caretAt + 1, letters.size());
    switch (key) {
        case Key::Left:
            // With letters 2 to 5 selected and no Shift, Left goes to 2 and Right to 5, rather
            // than one step from the caret.
            return go(hasSelection && !isSelecting ? SelectionStart() : before);
        case Key::Right:
            return go(hasSelection && !isSelecting ? SelectionEnd() : after);
        case Key::Home:
            return go(0);
        case Key::End:
            return go(letters.size());
        case Key::Backspace:
            return hasSelection ? Insert({}) : Replace(before, caretAt, {});
        case Key::Delete:
            return hasSelection ? Insert({}) : Replace(caretAt, after, {});
        case Key::Tab:
            stepByTab = isSelecting ? -1 : 1;
            return Input::StopTyping();
        case Key::Enter:
            return Input::StopTyping();
        default:
            return;
    }
}

// From top to bottom and from left to right, and after the last one the first.
void InputField::FocusNext(int step)
{
    const Node& screen = GetNode().FindInParents<UiCanvas>()->GetNode();
    auto fields = screen.FindAllInChildren<InputField>();
    // The field itself stays in the list even when it is switched off, since its place is looked
    // up next.
    std::erase_if(fields, [this](const InputField* field) { return field != this && !field->isInteractable; });
    const auto own = std::ranges::find(fields, this) - fields.begin(), count = std::ssize(fields);
    // Adding the count keeps the index from going below 0: from field 0 of 3, a step of -1 gives
    // (0 - 1 + 3) % 3 = 2.
    InputField& next = *fields[size_t((own + step + count) % count)];
    next.Focus();
    // The layout is settled before scrolling, which relies on where the next field stands.
    Layout::Resolve(screen);
    if (auto* view = next.GetNode().FindInParents<ScrollView>()) view->Show(next.GetNode());
}

std::u32string InputField::Selected() const
{
    return letters.substr(SelectionStart(), SelectionEnd() - SelectionStart());
}

void InputField::UseClipboard(Key key)
{
    if (key == Key::A) {
        anchorAt = 0;
        MoveCaret(letters.size());
    }
    // Without a selection the clipboard keeps what it has.
    if ((key == Key::C || key == Key::X) && caretAt != anchorAt) Device::Get().SetClipboard(EncodeUtf8(Selected()));
    if (key == Key::X) Insert({});
    if (key == Key::V) Insert(DecodeUtf8(Device::Get().Clipboard()));
}

// --- The finger

void InputField::OnTap(PointerEvent& event)
{
    // The first tap focuses and selects all; only later ones place the caret.
    if (!IsFocused()) return Focus();
    anchorAt = LetterAt(event.position);
    MoveCaret(anchorAt);
}

// A drag along the line selects in it; any other is for the list in which the field may lie.
bool InputField::WantsDrag(const PointerEvent& event) const
{
    return isInteractable && event.IsPrimary() && event.IsSideways();
}

void InputField::OnBeginDrag(PointerEvent& event)
{
    Focus();
    // Comes after Focus, which puts the anchor at 0. The selection starts where the finger went
    // down, not where the drag was recognized.
    anchorAt = LetterAt(event.pressPosition);
}

size_t InputField::LetterAt(Vector2 pixel) const
{
    const Node& node = label->GetNode();
    const float x = node.ToLocal(Camera::PixelToWorld(pixel)).x - node.Rect()->Rect().min.x;
    const auto endsLeft = [&](size_t letter) { return WidthBefore(letter + 1) < x; };
    // Widths grow along the line, so a binary search finds the first letter that ends at or beyond
    // x with few measurements, each of which lays out text.
    const size_t letter = *std::ranges::partition_point(std::views::iota(size_t(0), letters.size()), endsLeft);
    // The nearer side of the letter wins: for one from 30 to 40, x = 36 gives the place behind it
    // and x = 33 the one before.
    const bool isInRightHalf = letter < letters.size() && (WidthBefore(letter) + WidthBefore(letter + 1)) / 2 < x;
    return letter + isInRightHalf;
}

// --- The picture

// Spaces count only before another letter.
float InputField::WidthBefore(size_t letter) const
{
    FontSet& fonts = FontSet::Shared();
    const auto widthOf = [&](const std::u32string& some) {
        const TextFormat format{.font = fonts.GetFont(label->font)};
        return LayOutText(PlainText(EncodeUtf8(some), label->size), format, fonts).size.x;
    };
    // Layout leaves out spaces at the end of a line, so "a " would measure like "a". A bar behind
    // the letters makes them count, and its own width is taken off again.
    return widthOf(letters.substr(0, letter) + U"|") - widthOf(U"|");
}

void InputField::MoveCaret(size_t to)
{
    caretAt = to;
    // The blinking starts anew, so the caret is visible right after each move.
    blinkStart = realTime.Now();
    Show();
}

// The label moves so that the caret stays in sight.
void InputField::Show()
{
    if (!label) return;
    std::u32string shown = letters;
    // Tags, wrapping or shrinking would make the label differ from what WidthBefore measures, and
    // the caret would stand in the wrong place.
    label->hasTags = label->wraps = label->shrinks = false;
    // The caret must not lie beyond the letters, or insert throws. As the composition is part of
    // what is shown, it hides the placeholder too.
    label->text = EncodeUtf8(shown.insert(caretAt, composition));
    if (placeholder) placeholder->SetActive(shown.empty());
    const float start = WidthBefore(SelectionStart()), end = WidthBefore(SelectionEnd());
    const float place = caretAt == SelectionStart() ? start : end;
    RectTransform& line = *label->GetNode().Rect();
    const float room = label->GetNode().Parent()->Rect()->Size().x;
    // With room for 100 and the caret at 130, the label may stand from -130 to -30, so from 0 it
    // moves to -30 and the caret meets the right edge. Without focus the text shows its beginning.
    const float left = IsFocused() ? std::clamp(line.AnchoredPosition().x, -place, std::max(-place, room - place)) : 0;
    line.SetAnchoredPosition({left, line.AnchoredPosition().y});
    if (caret) caret->Rect()->SetAnchoredPosition({left + place, caret->Rect()->AnchoredPosition().y});
    if (selection) {
        selection->SetActive(IsFocused() && end > start);
        selection->Rect()->SetAnchoredPosition({left + start, selection->Rect()->AnchoredPosition().y});
        selection->Rect()->SetSize({end - start, selection->Rect()->Size().y});
    }
}

bool InputField::IsPressedElsewhere() const
{
    if (!Input::StateOf(0).wentDown) return false;
    // A press on an object inside the field counts as one on the field; reaching the top without
    // meeting it means elsewhere.
    const Node* touched = FindNode(Input::Position());
    while (touched && touched != &GetNode()) touched = touched->Parent();
    return !touched;
}

void InputField::LateUpdate()
{
    // Not before others have seen what was written: it may bring the next field.
    if (const int step = std::exchange(stepByTab, 0)) FocusNext(step);
    const bool isFocused = IsFocused();
    if (isFocused && IsPressedElsewhere()) return Input::StopTyping();
    // In each full second the caret is bright for the first half and dark for the second.
    const bool isBright = std::fmod(realTime.Now() - blinkStart, 2 * blinkSeconds) < blinkSeconds;
    if (caret && caret->IsActiveSelf() != (isFocused && isBright)) caret->SetActive(isFocused && isBright);
    if (!isFocused) return;
    const Rectangle own = GetNode().Rect()->Rect();
    // Renewed in each update while focused, because the field may move, as in a scrolled list.
    const Vector2 corner = Camera::WorldToPixel(GetNode().ToWorld(Vector2{own.min.x, own.max.y}).XY());
    Input::writingPlace = {corner, Camera::WorldToPixel(GetNode().ToWorld(Vector2{own.max.x, own.min.y}).XY())};
}

}  // namespace quillow
