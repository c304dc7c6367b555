/*
 * Lays the children of a ScrollView's content side by side and brings one of them to the middle of
 * the window, at once or gliding over some frames. `destination` ties this together:
 * SetCurrentIndex and MoveTo choose it, and LateUpdate closes the distance while no drag is going
 * on. CurrentIndex is worked out from where the content stands, not stored, so during a glide it
 * may still name an earlier page. Created has to find the content first, as pages, layout and
 * indicator depend on it.
 */
#include "ui/lists/ScrollPage.h"

#include "engine/data/EnumName.h"
#include "engine/data/Log.h"
#include "engine/scene/GameLoop.h"
#include "ui/widgets/RectTransformExtension.h"

namespace quillow {

static const Registered<ScrollPage> scrollPage("ScrollPage");

std::span<const ChoiceName> NamesOf(ContentSize)
{
    return ChoicesOf<ContentSize>();
}

std::span<const ChoiceName> NamesOf(IndicatorPosition)
{
    return ChoicesOf<IndicatorPosition>();
}

void ScrollPage::Describe(Fields& fields)
{
    fields.Beside<ScrollView>("ScrollView", GetNode());
    fields("contentSize", contentSize);
    fields("pageGap", pageGap);
    fields("transferSpeed", transferSpeed);
    fields("swipeMoveThreshold", swipeMoveThreshold);
    fields("swipeTimeThreshold", swipeTimeThreshold);
    fields("useIndicator", useIndicator);
    fields("indicatorFromScroll", indicatorFromScroll);
    fields("indicatorPosition", indicatorPosition);
    DescribeSprite(fields, "indicatorSelected", indicators.active);
    DescribeSprite(fields, "indicatorUnselected", indicators.inactive);
}

void ScrollPage::Created()
{
    scrollRect = GetNode().Find<ScrollView>();
    content = scrollRect ? scrollRect->content : nullptr;
    if (!content) return LogError("UScrollPage.Start : Content is null.");
    // LateUpdate moves the content by itself, so the view must not add a glide or a pull back to
    // its edges.
    scrollRect->inertia = false;
    scrollRect->movementType = MovementType::Unrestricted;
    // With its pivot on the left edge and its anchor in the window's middle, a content at x = -p
    // shows in the middle what lies p units from its left edge. The methods that find or choose a
    // page rest on this.
    content->Rect()->SetPivot({0, 0.5f});
    content->Rect()->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    for (const auto& page : content->Children()) Adopt(*page);
    ArrangePages();
    if (useIndicator) BuildIndicator();
}

void ScrollPage::Enabled()
{
    dragging = false;  // Amid a drag it may have been hidden.
    if (content) StartRoutine(ContentSizeUpdate());
}

// The window has its size only after the first layout.
Task<> ScrollPage::ContentSizeUpdate()
{
    if (contentSize == ContentSize::Viewport) {
        co_await NextFrame();
        const Node& view = scrollRect->viewport ? *scrollRect->viewport : GetNode();
        for (Node* page : pages) page->Rect()->SetSizeDelta(view.Rect()->Size());
        ArrangePages();
    }
    // Pages in view at the start are told of here, without waiting for a scroll. After the
    // component was hidden, `visiblePages` still holds the old list, so only differences are told.
    InvalidatePages();
    scrolled = scrollRect->valueChanged.Subscribe([this](Vector2) { InvalidatePages(); });
}

// --- Pages

void ScrollPage::Adopt(Node& page)
{
    page.Rect()->SetPivot({0.5f, 0.5f});
    page.Rect()->SetAnchors({0, 0.5f}, {0, 0.5f});
    pages.push_back(&page);
}

void ScrollPage::AddPage(Node& page)
{
    page.SetParent(*content, Keep::LocalPlace);
    Adopt(page);
    // The content keeps its place, so a glide or drag goes on undisturbed; only a first page is
    // put in the middle.
    PlacePages();
    if (PageCount() == 1) SetCurrentIndex(0);
    if (useIndicator) BuildIndicator();
}

// The caller becomes the owner of the page; if the result is dropped, the page is destroyed with
// it. An index out of range changes nothing and gives null.
std::unique_ptr<Node> ScrollPage::RemovePage(int index)
{
    if (index < 0 || index >= PageCount()) {
        LogError("UScrollPage.RemovePage : Out of index");
        return nullptr;
    }
    std::unique_ptr<Node> page = pages[size_t(index)]->Detach();
    pages.erase(pages.begin() + index);
    // The removed page gets no onDisappearPage. Later pages move down by one, so the list has to
    // follow: taking page 1 out of {1, 2} leaves {1}, the former page 2, which is then not told of
    // as new.
    std::erase(visiblePages, index);
    for (int& visible : visiblePages) visible -= visible > index;
    ArrangePages();
    if (useIndicator) BuildIndicator();
    return page;
}

void ScrollPage::ArrangePages()
{
    PlacePages();
    SetCurrentIndex(CurrentIndex());
}

// Places are the pages' centres, counted from the content's left edge. In a window 400 wide, three
// pages of 300 with a gap of 20 stand at 200, 520 and 840, and the content is 200 + 840 = 1040
// wide, which leaves half a window beyond the last centre.
void ScrollPage::PlacePages()
{
    const Vector2 view = GetNode().Rect()->Size();
    float x = view.x / 2;
    for (Node* page : pages) {
        page->Rect()->SetAnchoredPosition({x, 0});
        x += page->Rect()->Size().x + pageGap;
    }
    const float last = pages.empty() ? view.x / 2 : pages.back()->Rect()->AnchoredPosition().x;
    content->Rect()->SetSizeDelta({view.x / 2 + last, view.y});
    if (pages.empty()) content->Rect()->SetAnchoredPosition(destination = {});
}

int ScrollPage::CurrentIndex() const
{
    if (!content) {
        LogError("UScrollPage.CurrentIndex : Content is null.");
        return -1;
    }
    const float middle = -scrollRect->Position().x;
    const auto distance = [&](const Node* page) { return std::abs(page->Rect()->AnchoredPosition().x - middle); };
    // Of two pages equally near, the first one wins.
    return pages.empty() ? -1 : int(std::ranges::min_element(pages, {}, distance) - pages.begin());
}

void ScrollPage::SetCurrentIndex(int index)
{
    // This check lets MoveNext and MovePrev stop at the ends without one of their own.
    if (index < 0 || index >= PageCount()) return;
    // `destination` is set along with the place, or LateUpdate would pull the content back to the
    // old one.
    destination = {-pages[size_t(index)]->Rect()->AnchoredPosition().x, 0};
    content->Rect()->SetAnchoredPosition(destination);
}

void ScrollPage::MoveTo(int index)
{
    if (index < 0 || index >= PageCount()) return;
    const Vector2 place{-pages[size_t(index)]->Rect()->AnchoredPosition().x, 0};
    if (std::abs(scrollRect->Position().x - place.x) < 0.01f) return;
    destination = place;
    // Told when the glide begins, not when it ends, and also when the content only returns to the
    // page it was on.
    if (onMoveTo) onMoveTo(index);
}

void ScrollPage::LateUpdate()
{
    if (dragging || !content) return;
    const Vector2 way = destination - scrollRect->Position();
    if (way == Vector2()) return;
    // Each frame does a part of what is left, so the glide slows down: at speed 10 and 0.016 s the
    // part is 0.16, and of 320 units 51.2 are done. Below 0.01 units the part is 1, and
    // `destination` is set exactly, so that the comparison above ends the glide.
    const float part = Length(way) < 0.01f ? 1 : std::min(1.0f, transferSpeed * GameLoop::DeltaTime());
    content->Rect()->SetAnchoredPosition(part < 1 ? scrollRect->Position() + way * part : destination);
}

// --- Drags

void ScrollPage::OnBeginDrag(PointerEvent& event)
{
    if (!event.IsPrimary() || !content) return;
    dragging = true;
    beginDragIndex = CurrentIndex();
    downValue = scrollRect->Position().x;
    pressTime = realTime.Now();
}

void ScrollPage::OnEndDrag(PointerEvent& event)
{
    // Also leaves when Enabled has ended the drag in the meantime.
    if (!event.IsPrimary() || !std::exchange(dragging, false)) return;
    const double seconds = realTime.Now() - pressTime;
    const int current = CurrentIndex();
    // A drag that reached another page, or took its time, settles on the nearest one.
    if (beginDragIndex != current || seconds >= swipeTimeThreshold) return MoveTo(current);
    const float way = scrollRect->Position().x - downValue;
    // Units a frame: -60 units in 0.15 s at 60 frames a second give about -6.7, which beats a
    // threshold of 5 and leads to the next page. The lower limit on the time avoids a division by
    // zero. A slower drag sets no new destination, so LateUpdate returns to the one from before
    // it.
    const float speed = way * GameLoop::DeltaTime() / std::max(float(seconds), 1e-3f);
    if (std::abs(speed) > swipeMoveThreshold) MoveTo(std::clamp(current + (speed < 0 ? 1 : -1), 0, PageCount() - 1));
}

// --- What is seen

std::vector<int> ScrollPage::GetVisiblePageIndices() const
{
    const Rectangle view = GetBounds(GetNode());
    std::vector<int> visible;
    for (int i = 0; i < PageCount(); ++i) {
        const Rectangle page = GetBounds(*pages[size_t(i)]);
        // Pages that merely touch the window's edge do not count.
        if (page.min.x < view.max.x && page.max.x > view.min.x && page.min.y < view.max.y && page.max.y > view.min.y)
            visible.push_back(i);
    }
    return visible;
}

void ScrollPage::InvalidatePages()
{
    // The new list is stored before the callbacks run, and they are told from copies. From {0, 1}
    // to {1, 2}, page 2 appears first, then page 0 disappears.
    const std::vector<int> before = std::exchange(visiblePages, GetVisiblePageIndices()), now = visiblePages;
    const auto tell = [this](const auto& callback, const std::vector<int>& some, const std::vector<int>& others) {
        for (const int index : some)
            if (callback && std::ranges::find(others, index) == others.end()) callback(index, *pages[size_t(index)]);
    };
    tell(onAppearPage, now, before);
    tell(onDisappearPage, before, now);
    if (useIndicator) indicators.Show(CurrentIndex());
}

void ScrollPage::BuildIndicator()
{
    const RectTransform& view = *GetNode().Rect();
    // The root is made once, next to this node and not inside it; later calls only place it and
    // its dots anew.
    if (!indicatorRoot) {
        indicatorRoot = &GetNode().Parent()->AddChild("Indicators");
        indicatorRoot->AddRect().SetSizeDelta({});
    }
    const float away = view.Size().y / 2 + indicatorFromScroll;
    const float side = indicatorPosition == IndicatorPosition::Top ? 1 : -1;
    indicatorRoot->Rect()->SetAnchoredPosition({0, view.AnchoredPosition().y + side * away});
    const float step = indicators.active ? indicators.active->size.x : 0;
    // Centres the row on the root: three pages with a step of 20 begin at -20 and end at 20.
    indicators.Arrange(*indicatorRoot, PageCount(), -step * float(PageCount() - 1) / 2, step);
    indicators.Show(CurrentIndex());
}

}  // namespace quillow
