// Makes pages of what is in the ScrollView beside it: they stand side by side, and one of them is always in the middle
// when the finger has let go. A row of dots may show which.
#pragma once
#include <functional>
#include <vector>

#include "engine/data/Event.h"
#include "engine/input/PointerEvent.h"
#include "engine/ui/ScrollView.h"
#include "ui/lists/PageDots.h"

namespace quillow {

enum class ContentSize { Local, Viewport };  // Pages keep their sizes, or are as large as the window.
enum class IndicatorPosition { Top, Bottom };
std::span<const ChoiceName> NamesOf(ContentSize);
std::span<const ChoiceName> NamesOf(IndicatorPosition);

class ScrollPage : public Component, public DragHandler {
public:
    ContentSize contentSize = ContentSize::Local;
    float pageGap = 0;
    float transferSpeed = 10;         // The part of the way that is left, done in a second.
    float swipeMoveThreshold = 5;     // Units a frame that make a swipe of a short drag.
    float swipeTimeThreshold = 0.3f;  // Seconds that a short drag takes at most.
    bool useIndicator = false;
    float indicatorFromScroll = 10;
    IndicatorPosition indicatorPosition = IndicatorPosition::Bottom;
    PageDots indicators;

    std::function<void(int index, Node& page)> onAppearPage, onDisappearPage;
    std::function<void(int index)> onMoveTo;

    int PageCount() const { return int(pages.size()); }
    int CurrentIndex() const;         // The page nearest to the middle; -1 without pages.
    void SetCurrentIndex(int index);  // At once.
    void MoveNext() { SetCurrentIndex(CurrentIndex() + 1); }
    void MovePrev() { SetCurrentIndex(CurrentIndex() - 1); }
    void MoveTo(int index);  // By itself, over some frames.

    void AddPage(Node& page);
    std::unique_ptr<Node> RemovePage(int index);
    void ArrangePages();    // After pages changed their size. Then stands on the nearest.
    void BuildIndicator();  // After a change of its settings.
    std::vector<int> GetVisiblePageIndices() const;

    void Describe(Fields& fields) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent&) override {}
    void OnEndDrag(PointerEvent& event) override;

private:
    void Created() override;
    void Enabled() override;
    void Disabled() override { scrolled.reset(); }
    void LateUpdate() override;
    Task<> ContentSizeUpdate();

    void Adopt(Node& page);
    void PlacePages();
    void InvalidatePages();

    ScrollView* scrollRect = nullptr;
    Node* content = nullptr;
    std::vector<Node*> pages;
    std::vector<int> visiblePages;
    Node* indicatorRoot = nullptr;
    Vector2 destination;  // Of the content.
    bool dragging = false;
    int beginDragIndex = 0;
    float downValue = 0;   // Where the content was when the drag began,
    double pressTime = 0;  // and when that was.
    Subscription scrolled;
};

}  // namespace quillow
