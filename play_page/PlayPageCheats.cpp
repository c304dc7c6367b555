// What developers can do to the level that is played.
#include <fmt/format.h>

#include "engine/window/Window.h"
#include "foundation/Cheat.h"
#include "foundation/Root.h"
#include "meta/HeartSystem.h"
#include "meta/PlannerBuild.h"
#include "play_page/ItemBar.h"
#include "play_page/PlayPage.h"
#include "puzzle/PuzzleCtrl.h"
#include "ui/PopupManager.h"

namespace quillow {
namespace {

constexpr double pictureSeconds = 0.1;  // For a level to stand there, and for its picture to be saved.

}  // namespace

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
    win("ClearWtihClearPopup", [this] {
        puzzleCtrl->isClearBlocker = true;  // Nothing more happens to the board.
        LevelClear clear{.score = {}, .before = progress.Level().Record(), .after = progress.Level().Record()};
        clear.after.isClear = true;
        clear.score.remainCount = puzzleCtrl->TouchLimit();
        OnMissionSuccess(clear);
        OnClear(clear, {});  // None was played to its end.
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

Task<> PlayPage::CoScreenShot(std::filesystem::path folder)
{
    std::error_code ignored;  // What is missing then is told when the picture is written.
    std::filesystem::create_directories(folder, ignored);
    Window::SavePicture(folder / fmt::format("Level_{}.png", progress.Level().stage + 1));
    co_await Seconds(pictureSeconds);
}

Task<> PlayPage::CoStartScreenShot(std::filesystem::path folder)
{
    const auto data = Root::Share();
    if (!data) co_return;
    for (LevelData& level : data->levelData) {
        data->currentLevel = &level;
        const LevelRecord before = level.Record();
        Init(Greeting::None);
        level.Record() = before;  // A level that teaches once has not done it by this.
        level.SaveContext();
        co_await Seconds(pictureSeconds);
        PopupManager::Clear();  // Some levels announce a tool or teach.
        co_await CoScreenShot(folder);
    }
    co_await Seconds(pictureSeconds);
}

}  // namespace quillow
