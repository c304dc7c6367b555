// The main page's tabs beside the home tab, and the bar of buttons that leads to them.
#include <array>

#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "shell/MainPage.h"
#include "ui/ResourceCaches.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

// The swiper and its buttons both answer with this one type.
struct CustomTabSwiperType {
    static inline const TabSwiperType MainPage{0, "MainPage"};
};

struct TabSwiperMainPage : TabSwiper {
    TabSwiperType GetTabSwiperType() const override { return CustomTabSwiperType::MainPage; }
};
const Registered<TabSwiperMainPage> swiper("TabSwiperMainPage");

struct TabShop : Tab {
    TabType GetTabType() const override { return MainPageTabType::Shop; }
};
const Registered<TabShop> shop("TabShop");

// By the place in the bar.
constexpr std::array icons{"icon_shop_", "icon_home_", "icon_level_"};
// Where the icon rests: the open tab's icon stands at 166, the others at 82.
constexpr float openIconHeight = 166, closedIconHeight = 82;  // Above the lower edge.
constexpr double riseSeconds = 0.2;

class TabButtonMainScene : public TabButton {
public:
    TabSwiperType GetTabSwiperType() const override { return CustomTabSwiperType::MainPage; }
    // Turns the text from the description into a tab by comparing names: "Home" gives the tab with
    // index 1. A text that matches none gives index -1 and keeps its name, so a misspelt entry
    // shows up as a tab that isn't there.
    TabType GetTabType() const override
    {
        for (const TabType& type : {MainPageTabType::Shop, MainPageTabType::Home, MainPageTabType::Package})
            if (type.ToString() == tabType) return type;
        return {-1, tabType};
    }
    void OnClickTab() override
    {
        TabButton::OnClickTab();
        SoundHelper::Play("button_click");
    }
    // The open tab's own button is switched off, so pressing it again neither changes the tab nor
    // plays the click.
    void ToggleTabButton(int activeButtonIndex, bool playAnim) override
    {
        TabButton::ToggleTabButton(activeButtonIndex, playAnim);
        button->isInteractable = activeButtonIndex != index;
    }
    // The base describes its fields first; without that call they would be missing from this
    // button.
    void Describe(Fields& fields) override
    {
        TabButton::Describe(fields);
        fields("tabType", tabType);
        fields("imageBg", imageBg);
        fields("imageIconBg", imageIconBg);
        fields("imageIcon", imageIcon);
        fields("goText", goText);
        fields("button", button);
    }

private:
    // Dresses the button after the base has set its width. The pictures' names are put together
    // from the state: the button at place 1 takes "icon_home_on" while open and "icon_home_off"
    // otherwise.
    void UpdateButtonWidth(int activeButtonIndex, bool playAnim) override
    {
        TabButton::UpdateButtonWidth(activeButtonIndex, playAnim);
        const bool isActive = activeButtonIndex == index;
        const std::string state = isActive ? "on" : "off";
        imageBg->SetSprite(SpriteCacheHelper::Get("bottomtab_" + state));
        imageIconBg->SetSprite(SpriteCacheHelper::Get("tab_btn_" + state));
        // The place picks the icon, so index must lie between 0 and 2, and a new tab needs its
        // entry in icons as well.
        imageIcon->SetSprite(SpriteCacheHelper::Get(icons[size_t(index)] + state));
        goText->SetActive(isActive);
        AnchoredMoveTo(imageIcon->GetNode(), Axes::Y, isActive ? openIconHeight : closedIconHeight, riseSeconds);
    }

    // One of the names in MainPageTabType, spelt alike, capitals included.
    std::string tabType;
    Image* imageBg = nullptr;
    Image* imageIconBg = nullptr;
    Image* imageIcon = nullptr;
    Node* goText = nullptr;
    Button* button = nullptr;
};
const Registered<TabButtonMainScene> tabButton("TabButtonMainScene");

}  // namespace
}  // namespace quillow
