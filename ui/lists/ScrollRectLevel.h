#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace quillow {

// Fills the HorizontalScrollRectSnap beside it with pages, each a grid of level buttons. Pages are used again.
class ScrollRectLevel : public Component {
public:
    std::string pageTemplate, levelTemplate;   // Without the first, pages are as large as this object.
    int pageCount = 0, width = 0, height = 0;  // Pages, and the columns and rows of each.
    std::function<void(int pageIndex, Node& page)> onUpdatePage;
    std::function<void(int pageIndex, int levelIndex, Node& level)> onUpdateLevel;  // Unused cells of a page, too.

    void Rebuild();
    void Rebuild(int newPageCount, int colCount, int rowCount);
    void Invalidate();  // Switches all pages off.
    void UpdateLevels();

    void Describe(Fields& fields) override;

private:
    Node& GetPage();
    Vector2 PageSize() const;  // Of all pages, whatever size an old one has taken.
    void UpdateRows(Node& page);
    void UpdateCells(Node& row);
    void AddLevel(Node& cell) const;

    std::vector<Node*> pages;     // In use, in order.
    std::vector<Node*> pagePool;  // All that were made.
};

}  // namespace quillow
