#pragma once
#include <map>
#include <string>
#include <vector>

#include "ui/ScreenHandler.h"

namespace quillow {

class CheatPadView;
class Toggle;

// The developers' pad, above every screen of the game: three fingers or the right mouse button open it when they stay
// for half a second. It exists only where the player's flags have once allowed cheats. A popup that opens sends it
// away. Pages don't know of it; they describe what it offers: see foundation/Cheat.h.
class CheatPadManager : public ScreenHandler {
public:
    static void CreateCheatPadManager();  // With the program. The pad comes as soon as the flags allow it.
    static void OpenCheatPad();
    static void CloseCheatPad();
    static bool IsActive();

    // A tab beside those that the pad always has. The template of its view has a CheatPadView.
    static void AddCheatPadView(const std::string& title, const char* viewTemplate, const std::string& removeKey,
                                bool isOn = false);
    static void RemoveCheatPadView(const std::string& removeKey);           // All that were added with the key.
    static void RegisterOnCreateCheatPadObject(std::function<void()> act);  // As soon as there is a pad to add them to.

    static inline bool isGestureActive = true;  // Else only `OpenCheatPad` opens it.

    enum class SIDE { LEFT, RIGHT };  // Where a wide window leaves the game to be seen. The pad stands opposite.
    static inline SIDE side = SIDE::RIGHT;
    static SIDE ToggleSide();
    static void SetTouchPadOn(SIDE side);  // Docks the pad for that side, and remembers none.

    void Describe(Fields& fields) override;
    void OnEscape() override { CloseCheatPad(); }

private:
    void Created() override;
    void Update() override;
    void ShowTabs();

    Node* canvas = nullptr;
    Node* panel = nullptr;
    std::vector<Toggle*> tabs;                              // One for each view.
    std::vector<CheatPadView*> views;                       // In their order.
    std::map<const CheatPadView*, std::string> removeKeys;  // Of those that were added.
    SIDE playPageSide = SIDE::RIGHT;                        // That page has a button and a side of its own.
    bool isOpen = false;
    double gestureElapsed = 0;  // Seconds.
    Subscription yielding;
};

}  // namespace quillow
