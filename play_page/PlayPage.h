#pragma once
#include <vector>

#include "board/BlockTypes.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

namespace quillow {

class BottomUIHandler;
class ItemBar;
class PuzzleCtrl;
class ResultPanel;
class SettingHandler;
class TopUIHandler;
struct LevelClear;

// A plain page on which one level after another is played.
class PlayPage : public Component {
public:
    void Init();  // Opens the data's current level, or the first that is not cleared.

    void Describe(Fields& fields) override;

private:
    void Started() override;
    void Update() override;
    void LateUpdate() override;
    bool IsPopupOpen() const;
    void FitBoard();
    float CellSize() const;

    void OnRemainCount(int count, bool isMore);
    Task<> CoShowFiveMove();
    void OnClear(const LevelClear& clear);
    void OnFail(GameOver reason);
    void OnEscape();  // The system's back key.
    void OnClickSetting();
    void OnClickExit();
    void OnClickAddMove();
    void OnClickGiveUp();
    void OnClickResult();

    TopUIHandler* topUI = nullptr;
    BottomUIHandler* bottomUI = nullptr;
    ItemBar* itemBar = nullptr;
    SettingHandler* settings = nullptr;
    PuzzleCtrl* puzzleCtrl = nullptr;
    Node* boardArea = nullptr;  // Keeps the board between the two bars on any screen.
    Node* tapToSkip = nullptr;
    Node* popupCurtain = nullptr;  // Darkens the page behind the popups, and stays when one follows another.
    Node* outOfMoves = nullptr;
    ResultPanel* result = nullptr;

    int retryCount = 0;  // How often the player went on without moves.
    std::vector<Subscription> subscriptions;
};

}  // namespace quillow
