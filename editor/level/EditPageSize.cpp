// Rows and columns come and go at the sides of the board.
#include <fmt/format.h>

#include "editor/level/EditPage.h"
#include "meta/MessageSystem.h"

namespace quillow {
namespace {

constexpr int warnedWidth = 12, warnedHeight = 10;  // Phones show less well what is larger.

// What tutorial steps light and where spawn rules let blocks in. A place that the board loses keeps its number, now
// beside the board: growing brings it back, and the check names it until then.
void MovePlaces(LevelData& level, Point shift)
{
    for (TutorialModel& step : level.tutorial)
        for (auto& cell : step.pointArray) {
            cell.x += shift.x;
            cell.y += shift.y;
        }
    for (SpawnInfo& rule : level.spawnInfo)
        for (int& column : rule.cols) column += shift.x;
}

}  // namespace

// Shows a size that was written in the panel, once the designer has left its line.
void EditPage::FollowSize()
{
    LevelData& asked = conditions->level;
    const BlockGrid& grid = editCtrl->Grid();
    if (asked.width == grid.width && asked.height == grid.height) return;
    const auto isSide = [](int cells) { return cells >= 1 && cells <= LevelCheck::maxSide; };
    if (isSide(asked.width) && isSide(asked.height)) return Resize(asked.width, asked.height, {});
    asked.width = grid.width;
    asked.height = grid.height;
    MessageSystem::ShowMessage(fmt::format("A board has 1 to {} cells at each side.", LevelCheck::maxSide));
}

Task<> EditPage::CoChangeMapLength(EditDirection side, int difference)
{
    const bool isWidth = side == EditDirection::LEFT || side == EditDirection::RIGHT;
    const int width = editCtrl->Grid().width + (isWidth ? difference : 0);
    const int height = editCtrl->Grid().height + (isWidth ? 0 : difference);
    if (shown < 0 || std::min(width, height) < 1 || std::max(width, height) > LevelCheck::maxSide) co_return;
    if ((width == warnedWidth || height == warnedHeight) &&
        !co_await CoAsk(
            "맵오류",
            "맵의 크기가 기준치를 초과합니다. 그래도 실행하시겠습니까?\nLarger than phones show well. Go on?"))
        co_return;
    // Only these two sides move the cells.
    Resize(width, height, {side == EditDirection::LEFT ? difference : 0, side == EditDirection::DOWN ? difference : 0});
}

// What isn't saved stays, also missions behind one that is NONE for now.
void EditPage::Resize(int width, int height, Point shift)
{
    LevelData data = conditions->level;
    MovePlaces(data, shift);
    data.width = width;
    data.height = height;
    EditCtrl::Cells all = editCtrl->AllCells(shift);
    EditCtrl::SetCells(data, all);
    ShowLevel(data);
    editCtrl->KeepLost(std::move(all));
}

}  // namespace quillow
