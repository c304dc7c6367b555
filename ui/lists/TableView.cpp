/*
 * Packs cells greedily into groups and keeps live cells just for the groups near the window. A
 * refresh gives back what is shown, measures all cells anew, then moves to a cell or fills what is
 * in sight; later scrolling releases groups that left and fills those that came in. Places are
 * kept as distances from the edge where the table begins, and `Sign` turns them into coordinates,
 * so the same arithmetic serves all four directions. This needs content anchored at that edge,
 * which is why refreshing and focusing first pass `CheckInitialize`.
 */
#include "ui/lists/TableView.h"

#include "engine/data/EnumName.h"
#include "engine/data/Log.h"

namespace quillow {

static const Registered<TableView> tableView("TableView");

std::span<const ChoiceName> NamesOf(ItemAlign)
{
    return ChoicesOf<ItemAlign>();
}

void TableView::Describe(Fields& fields)
{
    ScrollView::Describe(fields);
    fields("itemAlign", itemAlign);
    fields("spacing", spacing);
}

void TableView::Created()
{
    CheckInitialize();
}

// The subscription doubles as the mark that the setup was found good. After a failure it stays
// empty, so the next `RefreshAll` or `FocusItem` checks again.
bool TableView::CheckInitialize()
{
    if (scrolled) return true;
    if (horizontal == vertical) {
        LogError("Table view must have only one scroll direction!");
        return false;
    }
    const bool isFirst = itemAlign == ItemAlign::LeftOrTop;
    // Both anchors and the pivot must be this one point, such as {0.5, 1} for a vertical table
    // from the top. With the anchors together the size delta is the size itself, on which `Pack`
    // relies.
    const Vector2 edge = vertical ? Vector2{0.5f, isFirst ? 1.0f : 0.0f} : Vector2{isFirst ? 0.0f : 1.0f, 0.5f};
    const RectTransform* rect = content ? content->Rect() : nullptr;
    if (!rect || rect->AnchorMin() != edge || rect->AnchorMax() != edge || rect->Pivot() != edge) {
        LogError(vertical  ? isFirst ? "Vertical-Top must content set center-top anchored!"
                                     : "Vertical-Bottom must content set center-bottom anchored!"
                 : isFirst ? "Horizontal-Left must content set left-center anchored!"
                           : "Horizontal-Right must content set right-center anchored!");
        return false;
    }
    scrolled = valueChanged.Subscribe([this](Vector2) { OnScroll(); });
    return true;
}

// --- Rows

void TableView::RefreshAll(std::optional<int> focusIdx, float focusPosRate, float focusDuration)
{
    if (!CheckInitialize()) return;
    // Must come before `Pack`, which drops the groups and with them the only list of cells to give
    // back.
    ClearAllCells();
    Pack();
    if (focusIdx)
        FocusItem(*focusIdx, focusPosRate, focusDuration);
    else
        ShowWindow();
}

void TableView::Pack()
{
    const int count = onGetTotalCellItemCount ? onGetTotalCellItemCount() : 0;
    const float room = quillow::Along(GetNode().Rect()->Size(), Across());
    const float gap = quillow::Along(spacing, Along()), gapAcross = quillow::Along(spacing, Across());
    Vector2 size;
    float &length = quillow::Along(size, Along()), &breadth = quillow::Along(size, Across());
    groups.clear();
    for (int i = 0; i < count; ++i) {
        const Vector2 cell = onGetCellItemSize ? onGetCellItemSize(i) : Vector2();
        const float cellLength = quillow::Along(cell, Along()), cellBreadth = quillow::Along(cell, Across());
        // A cell broader than the room still gets a group of its own. With room 100, gap 10 and
        // three cells 40 broad, the second fits at 40 + 10 + 40 = 90; the third would need 140 and
        // begins a new group.
        if (groups.empty() || groups.back().breadth + gapAcross + cellBreadth > room) {
            const float start = groups.empty() ? 0 : groups.back().start + groups.back().length + gap;
            groups.push_back({start, cellLength, cellBreadth, i, i, {}});
        } else {
            CellGroup& group = groups.back();
            // The longest cell sets the length: cells 50 and 80 long with a gap of 10 let the next
            // group start 90 further on.
            group.length = std::max(group.length, cellLength);
            group.breadth += gapAcross + cellBreadth;
            group.endIdx = i;
        }
        length = groups.back().start + groups.back().length;
        breadth = std::max(breadth, groups.back().breadth);
    }
    content->Rect()->SetSizeDelta(size);
}

void TableView::FillGroup(int groupIdx)
{
    ReleaseGroup(groupIdx);
    CellGroup& group = groups.at(size_t(groupIdx));
    const bool isLast = itemAlign == ItemAlign::RightOrBottom;
    const Vector2 anchor = vertical ? Vector2{0, isLast ? 0.0f : 1.0f} : Vector2{isLast ? 1.0f : 0.0f, 1};
    Vector2 place;
    // The middle line of the group, so that shorter cells sit centred beside longer ones.
    quillow::Along(place, Along()) = Sign() * (group.start + group.length / 2);
    for (int i = group.startIdx; i <= group.endIdx; ++i) {
        Node* cell = onGetCellItem ? onGetCellItem(i) : nullptr;
        if (!cell) continue;
        if (cell->Parent() != content) cell->SetParent(*content, Keep::LocalPlace);
        RectTransform& rect = *cell->Rect();
        // Read before the anchors change, as the same size delta means another size under other
        // anchors.
        const Vector2 size = rect.Size();
        rect.SetAnchors(anchor, anchor);
        rect.SetPivot(vertical ? Vector2{0, 0.5f} : Vector2{0.5f, 1});
        rect.SetSizeDelta(size);
        rect.SetAnchoredPosition(place);
        place = place + (vertical ? Vector2{spacing.x + size.x, 0} : Vector2{0, -spacing.y - size.y});
        group.items.push_back(cell);
    }
}

void TableView::ReleaseGroup(int groupIdx)
{
    // The list is emptied before the first callback, so a callback that looks into the table finds
    // the group already released.
    for (Node* cell : std::exchange(groups.at(size_t(groupIdx)).items, {}))
        if (onReleaseCellItem) onReleaseCellItem(*cell);
}

void TableView::ClearAllCells()
{
    for (int i = 0; i < std::ssize(groups); ++i) ReleaseGroup(i);
    groups.clear();
}

// An index outside every group yields the last one, and null comes back only when there are no
// groups. Focusing past the end thus goes to the last group.
const TableView::CellGroup* TableView::FindGroup(int index) const
{
    const auto found = std::ranges::find_if(
        groups, [&](const auto& group) { return group.startIdx <= index && index <= group.endIdx; });
    return found != groups.end() ? &*found : groups.empty() ? nullptr : &groups.back();
}

Node* TableView::GetListItem(int index) const
{
    const CellGroup* group = FindGroup(index);
    // For an index before the group the difference is negative and turns into a huge number, which
    // fails the bound below just as one past the end does.
    const size_t place = group ? size_t(index - group->startIdx) : 0;
    return group && place < group->items.size() ? group->items[place] : nullptr;
}

Rectangle TableView::GetGroupRect(int index) const
{
    const CellGroup* group = FindGroup(index);
    if (!group) return {};
    // In a table from the top, a group at 110 with length 100 reaches from -110 to -210, hence the
    // min and max below.
    const float start = Sign() * group->start, end = Sign() * (group->start + group->length);
    if (vertical) return {{0, std::min(start, end)}, {group->breadth, std::max(start, end)}};
    return {{std::min(start, end), -group->breadth}, {std::max(start, end), 0}};
}

// --- Scrolling

// The window is the table's own rectangle, also beside a smaller viewport.
bool TableView::IsInWindow(const CellGroup& group) const
{
    const Rectangle table = GetNode().Rect()->Rect(), view = BoundsOf(GetNode());
    const Rectangle inner = ViewBounds();
    // How far the viewport begins inside the table. Positions count from the viewport, but the
    // window begins this much earlier.
    const float before =
        Sign() > 0 ? quillow::Along(inner.min - view.min, Along()) : quillow::Along(view.max - inner.max, Along());
    const float gap = quillow::Along(spacing, Along());
    const float start = -Sign() * quillow::Along(Position(), Along()) - before;
    // One gap is added at both ends, so a group is filled slightly before it comes into sight.
    return group.start - gap < start + quillow::Along(table.Size(), Along()) &&
           group.start + group.length + gap > start;
}

void TableView::OnScroll()
{
    if (onScrolling) onScrolling(Position());
    ShowWindow();
}

void TableView::ShowWindow()
{
    // All releases come before the first fill, so the owner can hand out the cells it just got
    // back.
    for (int i = 0; i < std::ssize(groups); ++i)
        if (!IsInWindow(groups[size_t(i)])) ReleaseGroup(i);
    for (int i = 0; i < std::ssize(groups); ++i)
        if (groups[size_t(i)].items.empty() && IsInWindow(groups[size_t(i)])) FillGroup(i);
}

void TableView::FocusItem(int index, float posRate, float duration)
{
    const CellGroup* group = CheckInitialize() ? FindGroup(index) : nullptr;
    if (!group) return;
    const float view = quillow::Along(ViewBounds().Size(), Along());
    const float most = std::max(0.0f, quillow::Along(content->Rect()->Size(), Along()) - view);
    // With a view of 400 and a group at 500 with length 100, rate 0 gives 500 and rate 1 gives 500
    // - 300 = 200, where the group ends with the view. The clamp below keeps the content from
    // being moved past its ends.
    const float wanted = group->start - std::clamp(posRate, 0.0f, 1.0f) * (view - group->length);
    Vector2 destination;
    quillow::Along(destination, Along()) = -Sign() * std::clamp(wanted, 0.0f, most);
    // Leftover scrolling and an earlier focus would otherwise go on moving the content against the
    // new destination.
    StopMovement();
    focusing.Kill();
    if (duration > 0) {
        static const Curve smooth({{0, 0, 0, 0}, {1, 1, 0, 0}});
        focusing = AnchoredMoveTo(*content, destination, duration).SetEase(smooth);
    } else {
        content->Rect()->SetAnchoredPosition(destination);
        // Called directly so that the cells are there on return; the animated branch leaves this
        // to the `valueChanged` subscription.
        OnScroll();
    }
}

void TableView::OnPotentialDrag(PointerEvent& event)
{
    // A touch takes over from a running focus move, which would pull against the finger.
    if (event.IsPrimary()) focusing.Kill();
    ScrollView::OnPotentialDrag(event);
}

// Drags across the table are for those further out.
bool TableView::WantsDrag(const PointerEvent& event) const
{
    return event.IsSideways() ? horizontal : vertical;
}

}  // namespace quillow
