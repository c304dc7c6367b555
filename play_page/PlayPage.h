#pragma once
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "board/BlockTypes.h"
#include "play_page/ClearPopup.h"
#include "play_page/ContinuePopup.h"
#include "play_page/LevelProgress.h"
#include "puzzle/PuzzleCtrl.h"
#include "ui/PageHandler.h"

namespace quillow {

class BottomUIHandler;
class ItemBar;
class LevelTutorial;
class SettingHandler;
class TopUIHandler;

// Opens the page for a designer who tries the data's current level. Whatever its end, it leads back to `page`, and
// nothing is won or lost. Only a tool that the level announces stays open.
struct LevelTrial {
    std::string page;
};

// The page on which one level after another is played.
class PlayPage : public PageHandler {
public:
    enum class Greeting { Ribbon, None };
    void Init(Greeting greeting = Greeting::Ribbon);  // Opens the data's current level, or its first.

    // Opens the data's current level for the solver, with that many moves. Nobody is greeted, taught or asked, the
    // player's taps don't count, and nothing stays of it.
    void Solve(int moves);
    struct SolverMoves {  // The same when the page has to be opened first: its parameter.
        int count = 0;
    };
    PuzzleCtrl& Puzzle() const { return *puzzleCtrl; }

    // For developers. Pictures of the screen, saved in the folder as Level_7.png.
    Task<> CoScreenShot(std::filesystem::path folder);       // The current level, as it stands.
    Task<> CoStartScreenShot(std::filesystem::path folder);  // Opens all levels in turn, each as it begins.

    // Asks which boosters shall help, then opens the page with the data's current level. `onStay`: the player does not
    // want to play, or has no life.
    static void QueueReadyPopup(std::function<void()> onStay = {});

    void Describe(Fields& fields) override;
    // With the StartBoosters that the player has chosen, a LevelTrial or SolverMoves.
    void OnWillEnter(const ScreenValue& param) override;
    void OnEscape() override;

private:
    void Created() override;
    void LateUpdate() override;
    bool OpenLevel(const PuzzleCtrlEventHandler& listeners);
    Task<> CoGreet(Greeting kind);
    static void ChangeToMainPage();
    static Task<> CoLeave();
    bool IsTrial() const { return !trial.page.empty(); }
    void LeaveTrial(const std::string& result = {});  // Which its designer reads.
    void FitBoard();
    float CellSize() const;

    void OnPlaceBooster(const PlacedBooster& placed) const;
    void OnRemainCount(int count, bool isMore);
    Task<> CoShowFiveMove();
    void OnMissionSuccess(const LevelClear& clear);
    void OnClear(const LevelClear& clear, std::span<const Mission> missions);
    Task<> CoShowClearPopup(ClearPopup::Param param);
    void OnFail(GameOver reason);
    Task<> CoAskForMoves();
    void GiveUp(GameOver reason);
    Task<> CoShowFailPopup(bool hasCostLife);
    void Log(GameOver reason, std::span<const Mission> missions, const ScoreInfo& score);
    void OnClickSetting();
    Task<> CoAskToQuit();
    void DescribeCheats(Fields& fields);  // PlayPageCheats.cpp
    void CheatOpen(int index);

    TopUIHandler* topUI = nullptr;
    BottomUIHandler* bottomUI = nullptr;
    ItemBar* itemBar = nullptr;
    LevelTutorial* tutorial = nullptr;
    SettingHandler* settings = nullptr;
    PuzzleCtrl* puzzleCtrl = nullptr;
    Node* boardArea = nullptr;  // Keeps the board between the two bars on any screen.
    Node* tapToSkip = nullptr;

    LevelProgress progress;
    StartBoosters boosters;
    LevelTrial trial;
    Routine greeting;
    TurnLock::Hold solving;
    int retryCount = 0;  // How often the player went on without moves.
    std::vector<Subscription> subscriptions;
};

}  // namespace quillow
