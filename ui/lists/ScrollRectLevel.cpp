/*
 * Builds a pool of page nodes, each a column of rows with cells that hold one level, and fits it
 * to the wanted counts. Rebuild switches every page off, takes as many as it needs from the pool
 * or makes them, lets the callbacks fill them, and then refreshes the HorizontalScrollRectSnap on
 * the same node. Nodes are switched off instead of destroyed, so being active is what marks a
 * page, row or cell as used.
 */
#include "ui/lists/ScrollRectLevel.h"

#include <algorithm>

#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Template.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LineLayout.h"
#include "ui/lists/HorizontalScrollRectSnap.h"

namespace quillow {
namespace {

const Registered<ScrollRectLevel> scrollRectLevel("ScrollRectLevel");

// Shares its room out evenly among what is in it.
void MakeLine(Node& node, Axis axis)
{
    // Keeps a layout that came with a template, and adds no second one when a page is used again.
    if (node.Find<LineLayout>()) return;
    auto& line = node.Add<LineLayout>();
    line.axis = axis;
    line.setsWidth = line.setsHeight = line.spreads = true;
}

Node& AddShare(Node& line)
{
    Node& node = line.AddChild("");
    node.AddRect();
    // Equal weights give each row or cell the same share of the room.
    node.Add<LayoutElement>().flexible = {1, 1};
    return node;
}

}  // namespace

void ScrollRectLevel::Describe(Fields& fields)
{
    fields.Beside<ScrollView>("ScrollView", GetNode());
    fields("pageTemplate", pageTemplate);
    fields("levelTemplate", levelTemplate);
    fields("pageCount", pageCount);
    fields("width", width);
    fields("height", height);
}

void ScrollRectLevel::Rebuild(int newPageCount, int colCount, int rowCount)
{
    pageCount = std::max(0, newPageCount);
    width = std::max(0, colCount);
    height = std::max(0, rowCount);
    Rebuild();
}

void ScrollRectLevel::Rebuild()
{
    // Has to come first: GetPage takes only pages that are switched off. It also leaves nothing on
    // display when there is no template or a side of the grid is 0.
    Invalidate();
    if (levelTemplate.empty() || width <= 0 || height <= 0) return;
    for (int i = 0; i < pageCount; ++i) pages.push_back(&GetPage());
    UpdateLevels();
    GetNode().Find<HorizontalScrollRectSnap>()->Refresh();
}

void ScrollRectLevel::Invalidate()
{
    for (Node* page : pagePool) page->SetActive(false);
    pages.clear();
}

// Takes the first idle page of the pool, so pages in use keep the order in which they were made.
// Switching it on at once keeps the next call from taking it again.
Node& ScrollRectLevel::GetPage()
{
    auto idle = std::ranges::find_if(pagePool, [](const Node* page) { return !page->IsActiveSelf(); });
    if (idle == pagePool.end()) {
        Node& content = *GetNode().Find<ScrollView>()->content;
        Node& page = pageTemplate.empty() ? content.AddChild("") : Resources::Instantiate(pageTemplate, content);
        page.name = "Page " + std::to_string(pagePool.size());
        page.AddRect();
        MakeLine(page, Axis::Vertical);
        idle = pagePool.insert(pagePool.end(), &page);
    }
    (*idle)->Rect()->SetSize(PageSize());
    (*idle)->SetActive(true);
    UpdateRows(**idle);
    return **idle;
}

// Measured on a copy of the template, since a page from the pool may have been resized; a template
// without a rect gives a size of zero.
Vector2 ScrollRectLevel::PageSize() const
{
    if (pageTemplate.empty()) return GetNode().Rect()->Size();
    const auto page = Resources::GetTemplate(pageTemplate).Copy();
    return page->Rect() ? page->Rect()->Size() : Vector2();
}

// Goes through wanted and present rows alike: with a height of 3 and 5 old rows, the last 2 are
// switched off; with 5 and 3 old ones, 2 are added. Children that a page template brings along
// serve as its first rows.
void ScrollRectLevel::UpdateRows(Node& page)
{
    for (int i = 0; i < std::max(height, int(page.Children().size())); ++i) {
        Node& row = i < int(page.Children().size()) ? *page.Children()[size_t(i)] : AddShare(page);
        row.name = "Row " + std::to_string(i);
        MakeLine(row, Axis::Horizontal);
        row.SetActive(i < height);
        UpdateCells(row);
    }
}

void ScrollRectLevel::UpdateCells(Node& row)
{
    for (int i = 0; i < std::max(width, int(row.Children().size())); ++i) {
        Node& cell = i < int(row.Children().size()) ? *row.Children()[size_t(i)] : AddShare(row);
        cell.name = "Col " + std::to_string(i);
        // Cells that are switched off get a level as well, because UpdateLevels reads the first
        // child of every cell. A cell that has a child keeps it.
        if (cell.Children().empty()) AddLevel(cell);
        cell.SetActive(i < width);
    }
}

void ScrollRectLevel::AddLevel(Node& cell) const
{
    Node& level = Resources::Instantiate(levelTemplate, cell);
    level.name = "Level";
    RectTransform& rect = level.AddRect();
    rect.SetPivot({0.5f, 0.5f});
    rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rect.SetAnchoredPosition({});
}

// Level numbers run row by row and begin at 0 on each page: with a width of 4, column 1 of row 2
// is level 1 + 2 * 4 = 9.
void ScrollRectLevel::UpdateLevels()
{
    for (int page = 0; page < int(pages.size()); ++page) {
        if (onUpdatePage) onUpdatePage(page, *pages[size_t(page)]);
        if (!onUpdateLevel) continue;
        const auto& rows = pages[size_t(page)]->Children();
        for (int y = 0; y < int(rows.size()); ++y)
            for (int x = 0; x < int(rows[size_t(y)]->Children().size()); ++x)
                onUpdateLevel(page, x + y * width, *rows[size_t(y)]->Children()[size_t(x)]->Children()[0]);
    }
}

}  // namespace quillow
