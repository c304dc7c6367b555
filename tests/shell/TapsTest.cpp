/*
 * Plays the game with random taps, back keys, popups and page changes, then checks that the back
 * key alone brings it to rest and, from there, to a popup. Act picks one deed at a time and
 * AnyPoint a place for a tap. The test repeats this in eight rounds, each from a new start. One
 * generator with a fixed seed serves all rounds, so they differ from each other but a run can be
 * repeated.
 */
#include "engine/data/Random.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/GameLoop.h"
#include "foundation/ScreenLock.h"
#include "tests/shell/SessionFixture.h"
#include "ui/PopupManager.h"

using namespace quillow;

namespace {

struct Taps : SessionFixture {
    static void PressBack()
    {
        Input::Press(Key::Back);
        Input::Release(Key::Back);
        GameLoop::Step();
    }

    // Half of them hit a button that can be seen.
    Vector2 AnyPoint()
    {
        std::vector<Node*> buttons;
        for (Component* component : Node::Root().FindAllInChildren<Component>())
            if (dynamic_cast<TapHandler*>(component) && SceneView::IsVisible(component->GetNode()))
                buttons.push_back(&component->GetNode());
        // Without a visible button, or when the chosen one has no bounds, the tap goes to any
        // point of the screen.
        if (!buttons.empty() && random.Below(2))
            if (const auto button = SceneView::Bounds(*buttons[size_t(random.Below(int(buttons.size())))]))
                return (button->min + button->max) * 0.5f;
        return {float(random.Below(int(Screen::size.x))), float(random.Below(int(Screen::size.y)))};
    }

    void Act()
    {
        constexpr const char* popups[] = {"ExitPopup",        "SettingPopup",     "HeartStorePopup",
                                          "InboxPopup",       "ItemStorePopup",   "NotConnectionPopup",
                                          "StoreUpdatePopup", "PlaySettingPopup", "QuitPopup"};
        // Of 40 equally likely numbers, 0 queues a popup, 1 changes the page, 2 to 4 press back,
        // and the other 35 tap.
        const int kind = random.Below(40);
        if (kind == 0) return PopupManager::Queue(popups[random.Below(int(std::size(popups)))]);
        // The play page is chosen only when there is a current level.
        if (kind == 1)
            return PageManager::Change(Root::Data()->currentLevel && random.Below(2) ? "PlayPage" : "MainPage");
        if (kind < 5) return PressBack();
        const Vector2 point = AnyPoint();
        Input::Press(point);
        // Either no frame or one lies between press and release, so some taps begin and end within
        // the same frame.
        GameLoop::Steps(random.Below(2));
        Input::Release(point);
    }

    Random random{1};
};

}  // namespace

TEST_CASE_FIXTURE(Taps, "no taps at any moment lead to a screen that the back key cannot leave")
{
    for (int round = 0; round < 8; ++round) {
        CAPTURE(round);
        Start();
        for (int i = 0; i < 300; ++i) {
            Act();
            // Three times out of four the pause is 1 to 12 frames, short enough to hit screens
            // that are still moving; otherwise it is 1 to 90.
            GameLoop::Steps(1 + random.Below(random.Below(4) ? 12 : 90));
        }
        const auto isAtRest = [] {
            return PopupManager::GetPopupStackCount() == 0 && !PopupManager::IsChanging() &&
                   !PageManager::IsChanging() && !ScreenLock::IsLock() && !ScreenMultiLock::IsLock();
        };
        // Each pass takes 31 frames, so the game has at most 6200 to come to rest.
        for (int i = 0; i < 200 && !isAtRest(); ++i) {  // A film takes its time.
            PressBack();
            GameLoop::Steps(30);
        }
        REQUIRE(isAtRest());
        for (int i = 0; i < 4 && !PopupManager::CurrentPopup();
             ++i) {  // Every page answers it with a popup in the end.
            PressBack();
            GameLoop::Steps(60);
        }
        CHECK(PopupManager::CurrentPopup());
    }
}
