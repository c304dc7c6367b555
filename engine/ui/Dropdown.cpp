/*
 * Builds a row for each option when it opens and takes the rows away again when it closes. Open
 * creates rows, curtain and subscriptions together, and Close removes them together; whether the
 * list is active tells which state holds. A tap on a row closes first and then goes through
 * SetValue, which keeps the index in range, refreshes the caption and tells the listeners.
 */
#include "engine/ui/Dropdown.h"

#include "engine/draw/UiCanvas.h"
#include "engine/scene/Node.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace quillow {

static const Registered<Dropdown> dropdown("Dropdown");

Handle<Dropdown> Dropdown::opened;

void Dropdown::Describe(Fields& fields)
{
    Control::Describe(fields);
    fields.Optional("caption", caption);
    fields("list", list);
    fields("item", item);
    fields("options", options);
    fields("value", value);
    fields("onChange", onChange);
}

void Dropdown::Created()
{
    list->SetActive(false);
    item->SetActive(false);
    SetOptions(options);
}

void Dropdown::SetOptions(std::vector<std::string> newOptions)
{
    // The rows stand for indexes into the old options, so they must go before these are replaced.
    Close();
    options = std::move(newOptions);
    SetValue(std::max(0, value));
    // SetValue returns early when the index stays the same, but the text at that index may be new.
    ShowCaption();
}

void Dropdown::SetValue(int wanted)
{
    // Without options both bounds are -1. With three options they are 0 and 2, so a wanted 5
    // becomes 2.
    const int allowed = std::clamp(wanted, options.empty() ? -1 : 0, std::max(-1, int(options.size()) - 1));
    if (value == allowed) return;
    value = allowed;
    ShowCaption();
    Call(onChange);
    changed.Raise(value);
}

void Dropdown::ShowCaption()
{
    if (caption) caption->text = value >= 0 ? options[size_t(value)] : "";
}

bool Dropdown::IsOpen() const
{
    return list && list->IsActiveSelf();
}

void Dropdown::Open()
{
    if (IsOpen() || options.empty()) return;
    const Template model(*item);
    for (int i = 0; i < int(options.size()); ++i) {
        Node& row = item->Parent()->AddChild(model.Copy());
        row.FindInChildren<Label>(Inactive::Include)->text = options[size_t(i)];
        clicks.push_back(row.Find<Button>()->clicked.Subscribe([this, i] {
            Close();
            SetValue(i);
        }));
        row.SetActive(true);
        added.emplace_back(row);
    }
    if (const UiCanvas* canvas = GetNode().FindInParents<UiCanvas>()) {
        AddCurtain(canvas->GetNode());
        PlaceList(canvas->GetNode());
    }
    list->SetActive(true);
    opened = *this;
}

// Right behind the list: a tap beside it closes it, and reaches nothing else.
void Dropdown::AddCurtain(Node& screen)
{
    Node& curtain = screen.AddChild("Curtain");
    curtain.SetSiblingIndex(0);
    curtain.sortingOrder = list->sortingOrder;
    // Anchors in opposite corners and no size beyond them stretch the curtain over the whole
    // screen.
    curtain.AddRect().SetAnchors({0, 0}, {1, 1});
    curtain.Rect()->SetSizeDelta({});
    clicks.push_back(curtain.Add<Button>().clicked.Subscribe([this] { Close(); }));
    added.emplace_back(curtain);
}

void Dropdown::PlaceList(const Node& screen)
{
    // Screen edges are brought into the dropdown's own coordinates, so that they compare with its
    // rectangle.
    const auto edgeAt = [&](Vector2 corner) { return GetNode().ToLocal(screen.ToWorld(corner)).y; };
    const Rectangle own = GetNode().Rect()->Rect(), whole = screen.Rect()->Rect();
    const float below = own.min.y - edgeAt(whole.min), above = edgeAt(whole.max) - own.max.y;
    // With a list 300 high, 200 free below and 500 above, it goes above; with only 150 above it
    // stays below.
    const bool isAbove = below < list->Rect()->Size().y && below < above;
    // The mirrored placement stays on the list after closing, so it is turned over only when the
    // side changes.
    if (std::exchange(isListAbove, isAbove) == isAbove) return;
    RectTransform& rect = *list->Rect();
    const Vector2 min = rect.AnchorMin(), max = rect.AnchorMax(), pivot = rect.Pivot(),
                  position = rect.AnchoredPosition();
    // Lower and upper anchor swap as they are mirrored, which keeps the lower one first: 0 and 0.2
    // become 0.8 and 1.
    rect.SetAnchors({min.x, 1 - max.y}, {max.x, 1 - min.y});
    rect.SetPivot({pivot.x, 1 - pivot.y});
    rect.SetAnchoredPosition({position.x, -position.y});
}

void Dropdown::Close()
{
    if (!IsOpen()) return;
    list->SetActive(false);
    for (const auto& node : std::exchange(added, {}))
        if (node) node->Destroy();  // One of them may be at work.
    clicks.clear();
}

bool Dropdown::IsAnyOpen()
{
    // Close does not reset the handle, so the dropdown itself must be asked too.
    return opened && opened->IsOpen();
}

bool Dropdown::CloseAny()
{
    if (!IsAnyOpen()) return false;
    opened->Close();
    return true;
}

void Dropdown::OnTap(PointerEvent&)
{
    if (isInteractable) Open();
}

}  // namespace quillow
