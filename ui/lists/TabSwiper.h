// Pages as large as the screen, side by side: the player swipes from one to the next or taps a button of the bar.
//
// A tab that comes into view is drawn (`OnWillLoad`), only the one that has come to rest takes touches (`OnDidLoad`),
// until a move to another one begins (`OnWillUnload`), and all others are unloaded.
#pragma once
#include <map>
#include <memory>
#include <vector>

#include "engine/data/Event.h"
#include "engine/input/PointerEvent.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Layout.h"
#include "foundation/EnumAlt.h"

namespace quillow {

class CanvasGroup;
class TabSwiper;

struct TabType : EnumAlt<TabType> {  // A kind of tab. Each page with tabs declares its own.
    using EnumAlt::EnumAlt;
};
struct TabSwiperType : EnumAlt<TabSwiperType> {  // By which buttons find their swiper.
    using EnumAlt::EnumAlt;
};

class Tab : public Component {
public:
    virtual TabType GetTabType() const = 0;
    virtual void Initialize(TabSwiper& swiper);
    virtual void UnInitialize() {}
    virtual void Refresh() {}

    virtual void OnWillLoad() { Show(true); }
    virtual Task<bool> OnDidLoad();
    virtual void OnWillUnload();
    virtual void OnDidUnload();

protected:
    TabSwiper* parentTabSwiper = nullptr;

private:
    void Show(bool on);
    void TakeTouches(bool on);

    CanvasGroup* canvas = nullptr;
    std::vector<Component*> onDidLoadComponents;  // What takes touches, and the scroll views.
};

class TabButton : public Component {
public:
    static inline Event<TabType> onClickTabButton;

    virtual TabSwiperType GetTabSwiperType() const = 0;
    virtual TabType GetTabType() const = 0;
    virtual void OnClickTab();
    virtual void Initialize(int index, TabSwiper& swiper);
    virtual void ToggleTabButton(int activeButtonIndex, bool playAnim);

    void Describe(Fields& fields) override;

protected:
    virtual void UpdateButtonWidth(int activeButtonIndex, bool playAnim);
    virtual void UpdateButtonPosition(int activeButtonIndex, bool playAnim);
    virtual float GetButtonWidth(int activeButtonIndex) const;
    virtual float GetButtonPositionX(int activeButtonIndex) const;

    int index = 0;
    TabSwiper* parentTabSwiper = nullptr;
};

struct TabInfo {
    int index;  // Its place on the strip.
    Tab* tab;
    TabButton* button;  // None without a bar.
    Vector2 position;
};

class TabSwiper : public LayoutController, public DragHandler {
public:
    static TabSwiper* GetTabSwiper(TabSwiperType type);  // The first one of that kind.

    Event<const TabInfo&> onDidGoToTab;

    virtual TabSwiperType GetTabSwiperType() const = 0;
    void Initialize();                    // When the page is entered, also again.
    void Initialize(TabType defaultTab);  // Opens that tab besides.
    void UnInitialize();
    void Refresh();
    void UpdateTabSwiperSize();

    // Starts at once. The others also tell the end: false when a newer move came in between.
    void GoToTab(int targetIndex, bool playAnim);
    void GoToTab(const TabType& type, bool playAnim);
    Task<bool> GoToTabAsync(int targetIndex, bool playAnim);
    Task<bool> GoToTabAsync(TabType type, bool playAnim);

    int ActiveTabCount() const { return int(tabInfos.size()); }
    Tab* CurrentTab() const { return currentTabInfo ? currentTabInfo->tab : nullptr; }
    const TabInfo* CurrentTabInfo() const { return currentTabInfo; }
    const TabInfo* GetTabInfo(int index) const;  // Among those whose object is active.
    const TabInfo* GetTabInfo(const TabType& type) const;
    Vector2 TabSize() const { return tabSize; }

    void Describe(Fields& fields) override;
    void Arrange(Axis axis) override;  // The screen may turn, and a window may change its size.
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

protected:
    virtual void OnAnimSwipe(bool /*isDifferentTab*/) {}

private:
    void InitTabInfos();
    void LoadTabInfo(const TabInfo* info);
    void LoadTabsBetween(int first, int second);
    void Settle();
    float GetTouchDifference(const PointerEvent& event) const;

    Node* tabParent = nullptr;        // The strip; its children are the tabs, its parent is the window.
    Node* tabButtonParent = nullptr;  // The bar.
    float percentThreshold = 0.2f;    // The part of a tab's width that changes the tab.
    float easing = 0.2f;              // Seconds in which the strip comes to rest.

    static inline std::map<TabSwiperType, Handle<TabSwiper>> tabSwiperDict;
    std::vector<std::unique_ptr<TabInfo>> tabInfos;
    std::vector<const TabInfo*> tempVisibleTabs;  // Loaded since the strip last came to rest, in their order.
    const TabInfo* currentTabInfo = nullptr;      // From the beginning of the move there.
    const TabInfo* loadedTab = nullptr;           // Takes touches, once its move has ended.
    int latestMove = 0;                           // By its number. Earlier ones have ended.
    Tween swipe;
    int pointerId = 0;
    Vector2 tabSize;
};

}  // namespace quillow
