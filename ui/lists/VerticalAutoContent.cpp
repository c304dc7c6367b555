/*
 * Compares the window with one unbroken run of rows after each frame's updates, and adds or
 * removes rows at both ends until the run covers the window. Row indices and the run's two edges
 * move together, so places follow from heights alone. The generator makes, fills and takes back
 * the rows, and must outlive its use here.
 */
#include "ui/lists/VerticalAutoContent.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/data/Log.h"
#include "engine/scene/Node.h"

namespace quillow {

static const Registered<VerticalAutoContent> verticalAutoContent("VerticalAutoContent");

void VerticalAutoContent::SetGenerator(IAutoContentGenerator* newGenerator)
{
    // Before the change, because rows must return to the generator that made them.
    ClearCells();
    generator = newGenerator;
    GetNode().Rect()->SetSizeDelta({0, generator ? generator->GetTotalSize() : 0});
}

void VerticalAutoContent::ClearCells()
{
    ForgetAll(0, 0);
}

void VerticalAutoContent::ForgetAll(int index, float place)
{
    while (!createdObjects.empty()) Release(createdObjects.begin()->first);
    first = end = index;
    displayedMin = displayedMax = place;
}

void VerticalAutoContent::Release(int index)
{
    generator->OnRelease(*createdObjects.at(index));
    createdObjects.erase(index);
}

void VerticalAutoContent::UpdateItems()
{
    if (!generator) return;
    const float viewMin = std::max(0.0f, GetNode().Rect()->AnchoredPosition().y);
    const float viewMax = std::min(generator->GetTotalSize(), viewMin + viewRectTransform->Rect()->Size().y);
    while (viewMax > displayedMax)
        if (!NewItemAtEnd(viewMin)) return;
    // A row goes only when it lies wholly outside. With rows of 100 and a window from 0 to 250,
    // row 2 stays, as 250 is not below 300 - 100.
    while (first < end && viewMax < displayedMax - generator->GetSize(end - 1)) {
        displayedMax -= generator->GetSize(--end);
        Release(end);
    }
    while (viewMin < displayedMin)
        if (!NewItemAtStart(viewMin, viewMax)) return;
    while (first < end && viewMin > displayedMin + generator->GetSize(first)) {
        displayedMin += generator->GetSize(first);
        Release(first++);
    }
}

bool VerticalAutoContent::NewItemAtEnd(float viewMin)
{
    const float size = generator->GetSize(end), next = displayedMax + size;
    // A height of zero or less would keep the loop in `UpdateItems` from ending. Giving up here
    // lasts until the next frame.
    if (next <= displayedMax) {
        LogError(fmt::format("displayedMax Must Increase: {}", displayedMax));
        return false;
    }
    // After a far jump, rows that end before the window are stepped over without being created:
    // the run restarts empty behind each of them.
    if (next < viewMin) {
        ForgetAll(end + 1, next);
        return true;
    }
    if (!CreateItem(end, displayedMax)) return false;
    ++end;
    displayedMax = next;
    return true;
}

bool VerticalAutoContent::NewItemAtStart(float viewMin, float viewMax)
{
    if (first == 0) {
        LogError("Inserting Previous Zero is banned.");
        return false;
    }
    const float next = displayedMin - generator->GetSize(first - 1);
    if (next >= displayedMin) {
        LogError(fmt::format("displayedMin Must Decrease: {}, {}", displayedMin, viewMin));
        return false;
    }
    // The same stepping over for a jump back, for rows that begin after the window.
    if (next > viewMax) {
        ForgetAll(first - 1, next);
        return true;
    }
    if (!CreateItem(first - 1, next)) return false;
    --first;
    displayedMin = next;
    return true;
}

bool VerticalAutoContent::CreateItem(int index, float top)
{
    Node* row = generator->OnInstantiate();
    if (!row) {
        LogError("Cannot Instantiate: " + std::to_string(index));
        return false;
    }
    createdObjects[index] = row;
    row->SetParent(GetNode(), Keep::LocalPlace);
    row->SetLocalScale({1, 1, 1});
    RectTransform& rect = *row->Rect();
    rect.SetAnchors({0.5f, 1}, {0.5f, 1});
    rect.SetPivot({0.5f, 0.5f});
    // The pivot is the middle, so a row of 100 whose top is at 200 goes to -250.
    rect.SetAnchoredPosition({0, -top - generator->GetSize(index) / 2});
    row->SetActive(true);
    generator->OnUpdateItemInfo(index, *row);
    return true;
}

}  // namespace quillow
