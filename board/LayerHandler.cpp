/*
 * Keeps the state of one cell's cover and passes changes on to its look. Blocks for a food cover
 * count at once, while a queue spaces out their flights; a bubble changes the record only when it
 * lands.
 */
#include "board/LayerHandler.h"

#include "board/BlockGrid.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

const Registered<LayerHandler> registered("LayerHandler");

constexpr double coverInterval = 0.1;  // Seconds between two blocks that leave for the same cover.
constexpr double coverSeconds = 0.7;   // Of their flight.
constexpr float bathSeconds = 0.3f;
constexpr float bubbleSeconds = 0.5f, bubbleSecondsPerCell = 0.06f;

}  // namespace

void LayerHandler::Created()
{
    // Without a look on the node the shared unseen one stays, so look is never null.
    if (auto* seen = GetNode().Find<LayerLook>()) look = seen;
}

void LayerHandler::Initialize(BlockGrid& board)
{
    grid = &board;
    status = LayerStatus::NONE;
    action = LayerAction::NONE;
    isReserved = isHitByRocketIce = isRootCover = false;
    collected = {};
}

void LayerHandler::SetData(Point cell, const LayerInfo& record)
{
    point = cell;
    info = record;
    look->SetData(*this);
}

void LayerHandler::CollectNormalBlock(Vector3 from)
{
    --info.layerLife;
    // Three blocks crushed together leave after 0, 0.1 and 0.2 seconds, so IsStable holds again
    // after 0.9.
    const float delay = collected.Add(coverInterval, coverSeconds);
    look->Collect(from, delay);
}

void LayerHandler::PlayBath(Point bath)
{
    StartRoutine(CoFlyBubble(bath, bathSeconds));
}

void LayerHandler::PlayBubblePosition(Point maker)
{
    const Point way = point - maker;
    // For a maker two cells below, the distance is 2 - 0.7 = 1.3, and the flight takes 0.578
    // seconds.
    const float distance = std::hypot(float(way.x), float(way.y) - makerHeight);
    StartRoutine(CoFlyBubble(maker, bubbleSeconds + bubbleSecondsPerCell * distance));
}

Task<> LayerHandler::CoFlyBubble(Point from, float seconds)
{
    action = LayerAction::BUBBLE;
    grid->view->Play({.name = "MoveBubble",
                      .position = grid->GetNode().ToWorld(grid->PuzzleToWorld(from)),
                      .target = GetNode().Position(),
                      .seconds = seconds});
    co_await Seconds(seconds);
    action = LayerAction::NONE;
    info.layerType = LayerType::FIX_MATCH_COVER;
    // Tells the look of the new type, which must happen before Emboss.
    SetData(point, info);
    look->Emboss();
}

}  // namespace quillow
