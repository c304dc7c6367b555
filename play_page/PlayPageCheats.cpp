// What developers can do to the level that is played.
#include "foundation/Cheat.h"
#include "meta/HeartSystem.h"
#include "meta/PlannerBuild.h"
#include "play_page/ItemBar.h"
#include "play_page/PlayPage.h"
#include "puzzle/PuzzleCtrl.h"

namespace quillow {

void PlayPage::DescribeCheats(Fields& fields)
{
    const auto add = [&](const char* label, std::function<void()> act) {
        Cheat::Describe(fields, label, [this, act = std::move(act)] {
            if (puzzleCtrl->IsWaitingForTap()) act();
        });
    };
    const auto win = [&](const char* label, std::function<void()> act) {
        add(label, [this, act = std::move(act)] { IsTrial() ? LeaveTrial() : act(); });
    };
    win("Clear", [this] {
        const int index = progress.Level().stage;
        progress.CheatClear(index);
        CheatOpen(index + 1);
    });
    win("ClearWithClearPopup", [this] {
        puzzleCtrl->isClearBlocker = true;  // Nothing more happens to the board.
        LevelClear clear{.score = {}, .before = progress.Level().Record(), .after = progress.Level().Record()};
        clear.after.isClear = true;
        clear.after.starCount = clear.score.star = std::max(clear.before.starCount, 1);
        clear.score.remainCount = puzzleCtrl->TouchLimit();
        OnMissionSuccess(clear);
        OnClear(clear);
    });
    add("FailWithFailPopup", [this] { OnFail(GameOver::TOUCHLIMIT); });
    win("AllClear", [this] {
        const int last = PlannerBuild::LastLevelNumber() - 1;
        for (int index = 0; index < last; ++index) progress.CheatClear(index, 3);
        ItemBar::SetUnlocked(progress.Data(), 1, true);
        CheatOpen(progress.Level().stage < last ? last : last + 1);
    });
    add("Move to 1", [this] { puzzleCtrl->SetTouchLimit(1); });
}

// Nobody is greeted, and no life is at stake. Behind the last level lies the main page.
void PlayPage::CheatOpen(int index)
{
    DataRoot& data = progress.Data();
    HeartSystem::FinishLevel(data, HeartSystem::LevelEnd::KeepsLife);
    if (index >= PlannerBuild::LastLevelNumber()) return ChangeToMainPage();
    data.currentLevel = &data.levelData[size_t(index)];
    Init(Greeting::None);
    HeartSystem::FinishLevel(data, HeartSystem::LevelEnd::KeepsLife);
}

}  // namespace quillow
