/*
 * Fills a scrolling window with cells for the indexes from `itemTypeStart` up to, but without,
 * `itemTypeEnd`. Child i of the content shows index `itemTypeStart` + i, and every step that adds
 * or removes cells has to keep this order. `FollowContent` adds and removes whole lines at both
 * ends as the content moves, while the refill methods start anew from a given index. Cells come
 * from and go back to the owner through its callbacks. A change on the side away from the
 * content's pivot needs no correction; one on the pivot's side is made up for by a shift, so that
 * the visible cells stay in place.
 */
#include "ui/lists/OptimizedScrollRect.h"

#include "engine/data/Log.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/LineLayout.h"

namespace quillow {

static const Registered<OptimizedScrollRect> registered("OptimizedScrollRect");

void OptimizedScrollRect::Describe(Fields& fields)
{
    ScrollView::Describe(fields);
    fields("reverseDirection", reverseDirection);
}

// --- Lines at both ends

int OptimizedScrollRect::CellsInLine() const
{
    const auto* grid = content->Find<GridLayout>();
    return grid ? grid->ColumnsThatFit() : 1;
}

float OptimizedScrollRect::SizeOf(const Node& cell) const
{
    // A grid's lines all have the same height, so the cell itself need not be measured.
    if (const auto* grid = content->Find<GridLayout>()) return grid->cellSize.y + std::abs(grid->spacing.y);
    const auto* line = content->Find<LineLayout>();
    return line ? line->WishOfChild(cell, Axis::Vertical).preferred + line->spacing : cell.Rect()->Size().y;
}

Node* OptimizedScrollRect::InstantiateNextItem(int index)
{
    Node* cell = onInstantiate ? onInstantiate(index) : nullptr;
    if (!cell) return nullptr;
    cell->SetParent(*content, Keep::LocalPlace);
    cell->SetSiblingIndex(int(content->Children().size()) - 1);
    cell->SetActive(true);
    // The cell is already active and in its place among the others when the owner fills it.
    if (onUpdateItemInfo) onUpdateItemInfo(*cell, index);
    return cell;
}

float OptimizedScrollRect::NewItemAtEnd()
{
    float size = 0;
    const int inLine = CellsInLine();
    // Completes a line that is partly filled, or else makes a whole one: with 3 in a line, 7
    // children lack 2 and 6 children lack 3.
    for (int missing = inLine - int(content->Children().size()) % inLine; missing > 0; --missing) {
        if (totalCount >= 0 && itemTypeEnd >= totalCount) break;
        const Node* cell = InstantiateNextItem(itemTypeEnd);
        if (!cell) break;
        ++itemTypeEnd;
        size = std::max(size, SizeOf(*cell));
    }
    // Being higher than the highest line so far, the threshold keeps a line that has just been
    // added from being removed at once. Lines of 100 give 150.
    threshold = std::max(threshold, size * 1.5f);
    if (reverseDirection) Shift({0, -size});
    return size;
}

float OptimizedScrollRect::NewItemAtStart()
{
    const int inLine = CellsInLine();
    // In a list with an end there are no indexes below 0. An endless one goes on into negative
    // indexes.
    if (totalCount >= 0 && itemTypeStart < inLine) return 0;
    float size = 0;
    for (int i = 0; i < inLine; ++i) {
        Node* cell = InstantiateNextItem(itemTypeStart - 1);
        if (!cell) break;
        --itemTypeStart;
        // Made from back to front, each cell goes before the last one: from a start of 6, the
        // cells 5, 4 and 3 end up as 3, 4, 5.
        cell->SetSiblingIndex(0);
        size = std::max(size, SizeOf(*cell));
    }
    threshold = std::max(threshold, size * 1.5f);
    if (!reverseDirection) Shift({0, size});
    return size;
}

float OptimizedScrollRect::ReleaseCell(size_t child)
{
    Node& cell = *content->Children()[child];
    // Measured first, because the owner takes the cell out of the content on release.
    const float size = SizeOf(cell);
    if (onRelease) onRelease(cell);
    return size;
}

float OptimizedScrollRect::DeleteItemAtEnd()
{
    const int inLine = CellsInLine();
    if (IsMoving() && totalCount >= 0 && itemTypeStart < inLine) return 0;
    float size = 0;
    while (!content->Children().empty()) {
        const size_t last = content->Children().size() - 1;
        size = std::max(size, ReleaseCell(last));
        if (content->Children().size() > last) return 0;  // Its owner did not take it.
        // Stops at the beginning of a line: with 3 in a line, an end of 8 goes back to 6, and so
        // does an end of 9.
        if (--itemTypeEnd % inLine == 0) break;
    }
    if (reverseDirection) Shift({0, size});
    return size;
}

float OptimizedScrollRect::DeleteItemAtStart()
{
    if (IsMoving() && totalCount >= 0 && itemTypeEnd >= totalCount - 1) return 0;
    float size = 0;
    for (int i = CellsInLine(); i > 0 && !content->Children().empty(); --i) {
        const size_t count = content->Children().size();
        size = std::max(size, ReleaseCell(0));
        // A cell that stays ends the step with 0, which also ends the loop in `Follow`.
        if (content->Children().size() == count) return 0;
        ++itemTypeStart;
    }
    if (!reverseDirection) Shift({0, -size});
    return size;
}

// Positive room is an empty strip to fill; negative room is how far the cells reach beyond the
// window. With lines of 100, a room of 150 adds two. With a threshold of 150, a room of -320
// removes two, after which 120 remain outside. A step that gives 0 ends either loop.
bool OptimizedScrollRect::Follow(float room, LineStep add, LineStep remove)
{
    float all = 0, line = 0;
    if (room > 0) {
        do all += line = (this->*add)();
        while (line > 0 && room > all);
    } else if (-room > threshold) {
        do all += line = (this->*remove)();
        while (line > 0 && -room > threshold + all);
    }
    return all > 0;
}

bool OptimizedScrollRect::FollowContent()
{
    if (!content) return false;
    const bool hasSkipped = SkipFarCells();
    const Rectangle window = ViewBounds();
    Rectangle cells = BoundsOf(*content);
    // A clamped list never goes past its last cell: it asks for the next one before.
    const float ahead = movementType == MovementType::Clamped ? 1 : 0;
    // Pulled past the first or last cell, the list keeps what it shows when it comes back.
    const float beyondStart = itemTypeStart == 0 ? std::max(0.0f, window.max.y - cells.max.y) : 0;
    const bool hasNewEnd = Follow(cells.min.y - window.min.y + beyondStart + ahead, &OptimizedScrollRect::NewItemAtEnd,
                                  &OptimizedScrollRect::DeleteItemAtEnd);
    // The other end is measured against the new bounds, so the layout has to be settled in
    // between.
    if (hasNewEnd) {
        Layout::Resolve(*content);
        cells = BoundsOf(*content);
    }
    const float beyondEnd = itemTypeEnd == totalCount ? std::max(0.0f, cells.min.y - window.min.y) : 0;
    const bool hasNewStart = Follow(window.max.y - cells.max.y + beyondEnd + ahead,
                                    &OptimizedScrollRect::NewItemAtStart, &OptimizedScrollRect::DeleteItemAtStart);
    if (hasNewStart) Layout::Resolve(*content);
    if (!hasSkipped) return hasNewEnd || hasNewStart;
    // Behind a jump to the end there may be too few cells below: the window's upper part is filled, too.
    const Vector2 offset = CalculateOffset({});
    if (offset.y < 0) Shift({0, offset.y});
    // Moving the content down opens room above its first cell, which this second pass fills.
    if (offset.y < 0) FollowContent();
    return true;
}

// After a jump, such as with the bar, the cells in between are never made.
bool OptimizedScrollRect::SkipFarCells()
{
    const int count = itemTypeEnd - itemTypeStart;
    const Rectangle window = ViewBounds(), cells = BoundsOf(*content);
    // Far means that more than a whole window's height lies between the cells and the window.
    const bool isFar = cells.min.y - window.max.y > window.Size().y || window.min.y - cells.max.y > window.Size().y;
    if (!isFar || count <= 0 || totalCount < 0 || reverseDirection) return false;
    const int inLine = CellsInLine();
    // The line height is an average: 12 cells, 3 in a line and 400 high together, give 100.
    const float line = cells.Size().y * float(inLine) / float(count), distance = cells.max.y - window.max.y;
    const int lastLine = (totalCount - 1) / inLine;
    const int first = std::clamp(itemTypeStart / inLine + int(std::floor(distance / line)), 0, lastLine);
    const float rest = distance - float(first - itemTypeStart / inLine) * line;
    ReleaseAll();
    // An empty range at the start of a line, from which `FollowContent` then adds cells in both
    // directions.
    itemTypeStart = itemTypeEnd = first * inLine;
    Shift({0, rest - Position().y});
    Layout::Resolve(*content);
    return true;
}

// --- Orders of the owner

void OptimizedScrollRect::ReleaseAll()
{
    // Goes backwards, so that a cell taken out does not change the places of those still to come.
    for (size_t i = content ? content->Children().size() : 0; onRelease && i > 0; --i)
        onRelease(*content->Children()[i - 1]);
}

void OptimizedScrollRect::ClearCells()
{
    itemTypeStart = itemTypeEnd = totalCount = 0;
    ReleaseAll();
}

void OptimizedScrollRect::RefillCells(int offset)
{
    // A reversed list counts from its other end: offset 10 of 100 gives 90, and the cells 89, 88
    // and so on are added before it.
    const int first = reverseDirection ? totalCount - offset : offset;
    if (totalCount >= 0 && first % CellsInLine() != 0)
        LogWarning("Grid will become strange since we can't fill items in the first line");
    Refill(first, reverseDirection ? &OptimizedScrollRect::NewItemAtStart : &OptimizedScrollRect::NewItemAtEnd, false);
}

void OptimizedScrollRect::RefillCellsFromEnd(int offset)
{
    // Offset 10 of 100 ends the list with cell 89, and lines are added before it until the window
    // is full.
    Refill(reverseDirection ? offset : totalCount - offset,
           reverseDirection ? &OptimizedScrollRect::NewItemAtEnd : &OptimizedScrollRect::NewItemAtStart, true);
}

void OptimizedScrollRect::Refill(int first, LineStep add, bool isFromEnd)
{
    StopMovement();
    itemTypeStart = itemTypeEnd = first;
    // Has to come before the first new line, since `NewItemAtEnd` counts the children to see how
    // many cells a line lacks.
    ReleaseAll();
    Layout::Resolve();  // The window may be new itself.
    const float height = ViewBounds().Size().y;
    float filled = 0;
    // The 1 only lets the loop begin. A window of 250 takes three lines of 100, fewer if a step
    // gives 0.
    for (float line = 1; line > 0 && height > filled; filled += line) line = (this->*add)();
    Layout::Resolve(*content);
    const float beyond = isFromEnd ? std::max(0.0f, content->Rect()->Size().y - height) : 0;  // With its margins.
    // Replaces the shifts made while filling. From the end, a content of 320 in a window of 250 is
    // moved by 70, so that its last line is in view.
    content->Rect()->SetAnchoredPosition({Position().x, reverseDirection ? -beyond : beyond});
}

void OptimizedScrollRect::RefreshCells()
{
    if (!IsRunning() || !content) return;
    // The end is counted anew from the cells that still have data: with a start of 10, 8 cells and
    // a count of 15, five are updated and three released.
    itemTypeEnd = itemTypeStart;
    for (size_t i = 0; i < content->Children().size();) {
        Node& cell = *content->Children()[i];
        if (itemTypeEnd < totalCount) {
            if (onUpdateItemInfo) onUpdateItemInfo(cell, itemTypeEnd);
            ++itemTypeEnd;
            ++i;
            continue;
        }
        const size_t count = content->Children().size();
        if (onRelease) onRelease(cell);
        // The next cell has moved up to this place, so `i` stays. If none was taken out, going on
        // would offer the same cell forever.
        if (content->Children().size() < count) continue;
        LogError("The list " + GetNode().name + " keeps cells that nobody takes back");
        break;
    }
    Layout::Resolve(*content);
}

void OptimizedScrollRect::UpdateBounds()
{
    Layout::Resolve(*content);
    FollowContent();
}

std::optional<Rectangle> OptimizedScrollRect::WholeContent() const
{
    const int count = itemTypeEnd - itemTypeStart;
    if (totalCount < 1 || count <= 0) return std::nullopt;
    Rectangle whole = ContentBounds();  // The cells that exist stand for all.
    // A cell's average share of the height. 10 cells of 1000 together, from index 20 of 100, give
    // 100 each: 2000 are added above, and the whole is 10000 high.
    const float size = whole.Size().y / float(count);
    whole.max.y += size * float(itemTypeStart);
    whole.min.y = whole.max.y - size * float(totalCount);
    return whole;
}

// --- Scrolling to a cell

void OptimizedScrollRect::ScrollToCell(int index, float speed)
{
    if (speed <= 0 || (totalCount >= 0 && (index < 0 || index >= totalCount))) return;
    // A new order replaces a scroll that is still under way.
    StopAllRoutines();
    StartRoutine(CoScrollToCell(index, speed));
}

Task<> OptimizedScrollRect::CoScrollToCell(int index, float speed)
{
    for (bool hasArrived = false; !hasArrived;) {
        co_await NextFrame();
        // The finger goes first; the scroll continues once it has let go.
        if (IsDragging()) continue;
        const float step = GameLoop::DeltaTime() * speed;
        // Until the cell exists, only the direction is known. Following the content after each
        // shift makes the cells on the way, until this one is among them.
        float move = index < itemTypeStart ? -step : step;
        if (index >= itemTypeStart && index < itemTypeEnd) {
            const std::optional<float> distance = DistanceTo(index);
            // The last step is cut to what is left: at a speed of 1000 and a frame of 0.02 seconds
            // a step is 20, so a distance of 12 is covered exactly.
            hasArrived = !distance || std::abs(*distance) < step;
            move = hasArrived ? distance.value_or(0) : std::copysign(step, *distance);
        }
        Shift({0, move});
        FollowContent();
    }
    StopMovement();
}

std::optional<float> OptimizedScrollRect::DistanceTo(int index) const
{
    const Rectangle view = ViewBounds(), cell = BoundsOfCell(index);
    const float distance = reverseDirection ? view.min.y - cell.min.y : view.max.y - cell.max.y;
    // The last cell is wholly in view and the target still lies below the top: going on would only
    // pull the list past its end.
    const bool isEndInView = !reverseDirection && itemTypeEnd == totalCount && distance > 0 &&
                             BoundsOfCell(itemTypeEnd - 1).min.y > view.min.y;
    const bool isStartInView =
        reverseDirection && itemTypeStart == 0 && distance < 0 && BoundsOfCell(0).max.y < view.max.y;
    if (totalCount >= 0 && (isEndInView || isStartInView)) return std::nullopt;
    return distance;
}

Rectangle OptimizedScrollRect::BoundsOfCell(int index) const
{
    // An index before the first cell becomes a huge number here, so the one comparison covers both
    // sides.
    const size_t child = size_t(index - itemTypeStart);
    return child < content->Children().size() ? BoundsOf(*content->Children()[child]) : Rectangle();
}

}  // namespace quillow
