#include "play_page/PlayPage.h"

#include "board/Coordinate.h"
#include "board/PuzzleCtrlEventHandler.h"
#include "engine/Camera.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "foundation/Root.h"
#include "play_page/BoardFloor.h"
#include "play_page/BottomUIHandler.h"
#include "play_page/TopUIHandler.h"
#include "puzzle/PuzzleCtrl.h"

namespace quillow {
namespace {

const Registered<PlayPage> registered("PlayPage");

constexpr int addedMoves = 5;
constexpr int widestBoard = 9;       // Cells. Smaller boards have cells of the same size.
constexpr float sideMargin = 0.3f;   // World units, both sides together.
constexpr float filledPart = 0.98f;  // Of the remaining width.

}  // namespace

void PlayPage::Describe(Fields& fields)
{
    fields("topUI", topUI);
    fields("bottomUI", bottomUI);
    fields("puzzleCtrl", puzzleCtrl);
    fields("boardArea", boardArea);
    fields("floor", floor);
    fields("outOfMoves", outOfMoves);
    fields("result", result);
    fields("resultText", resultText);
    fields("resultHint", resultHint);
    fields("resultBaker", resultBaker);
    fields("resultStars", resultStars);
    fields.Action("OnClickAddMove", [this] { OnClickAddMove(); });
    fields.Action("OnClickGiveUp", [this] { OnClickGiveUp(); });
    fields.Action("OnClickResult", [this] { OnClickResult(); });
}

void PlayPage::Started()
{
    using Events = PuzzleCtrlEventHandler;
    subscriptions = {
        Events::onRemainCount.Subscribe([this](int count, bool) { topUI->UpdateRemainCount(count); }),
        Events::onScore.Subscribe([this](const ScoreInfo& scoreInfo) { topUI->SetProgress(scoreInfo); }),
        Events::onPuzzleClear.Subscribe([this](const ScoreInfo& scoreInfo, int) { OnClear(scoreInfo); }),
        Events::onPuzzleFail.Subscribe([this](GameOver reason) { OnFail(reason); }),
    };
    Init();
}

void PlayPage::Init()
{
    DataRoot* data = Root::Data();
    if (!data || data->levelData.empty()) return;
    if (!data->currentLevel) data->currentLevel = &data->levelData[size_t(data->LastLevel())];
    outOfMoves->SetActive(false);
    result->SetActive(false);
    retryCount = 0;
    Coordinate::sizeX = Coordinate::sizeY = CellSize();
    FitBoard();
    puzzleCtrl->LoadLevel(*data->currentLevel);
    floor->Build(puzzleCtrl->Grid());
    topUI->Init(*puzzleCtrl);
}

float PlayPage::CellSize() const
{
    const float height = topUI->trTopEndPoint->Position().y - bottomUI->trBottomEndPoint->Position().y;
    return std::min((Camera::ViewSize().x - sideMargin) * filledPart, height) / float(widestBoard);
}

// The level keeps the cells with which it was built; when the window changes, the whole board is scaled.
void PlayPage::FitBoard()
{
    const float scale = CellSize() / Coordinate::sizeX;
    const float top = topUI->trTopEndPoint->Position().y, bottom = bottomUI->trBottomEndPoint->Position().y;
    boardArea->SetLocalScale({scale, scale, 1});
    boardArea->SetPosition({Camera::View().Center().x, (top + bottom) / 2, boardArea->Position().z});
}

void PlayPage::OnClear(const ScoreInfo& scoreInfo)
{
    LevelData& level = *Root::Data()->currentLevel;
    LevelRecord& record = level.Record();
    record.isClear = true;
    record.bestScore = std::max(record.bestScore, scoreInfo.score);
    record.starCount = std::max(record.starCount, scoreInfo.star);
    level.SaveContext();
    ShowResult(true, scoreInfo.star);
}

void PlayPage::OnFail(GameOver reason)
{
    if (reason == GameOver::TOUCHLIMIT)
        outOfMoves->SetActive(true);
    else
        ShowResult(false, 0);
}

void PlayPage::ShowResult(bool isClear, int stars)
{
    const std::string level = "Level " + std::to_string(puzzleCtrl->CurrentLevel().stage + 1);
    resultText->text = isClear ? level + " cleared!" : level + " failed";
    resultHint->text = isClear ? "Tap to go on" : "Tap to try again";
    resultBaker->SetSprite(isClear ? "baker_cheer" : "baker_sad");
    for (size_t i = 0; i < resultStars.size(); ++i) resultStars[i]->SetActive(int(i) < stars);
    result->SetActive(true);
}

void PlayPage::OnClickAddMove()
{
    outOfMoves->SetActive(false);
    puzzleCtrl->AddMove(++retryCount, addedMoves);
}

void PlayPage::OnClickGiveUp()
{
    outOfMoves->SetActive(false);
    ShowResult(false, 0);
}

void PlayPage::OnClickResult()
{
    DataRoot& data = *Root::Data();
    if (data.currentLevel->Record().isClear) data.currentLevel = nullptr;
    Init();
}

}  // namespace quillow
