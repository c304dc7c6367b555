/*
 * Fills a board with tiles of random colours over a chequered floor when it is created. Each tile
 * carries a collider that answers a tap with a sound and a short bounce, independent of the other
 * tiles.
 */
#include "shell/TileBoard.h"

#include <fmt/format.h>

#include <array>

#include "engine/BoxCollider.h"
#include "engine/Node.h"
#include "engine/PointerEvent.h"
#include "engine/Random.h"
#include "engine/Sequence.h"
#include "engine/Sound.h"
#include "engine/SpriteRenderer.h"

namespace quillow {

namespace {

class BouncingTile : public BoxCollider, public TapHandler {
    void OnTap(PointerEvent&) override
    {
        Node& tile = GetNode();
        Sound::Play("block1");
        // Ends a bounce that is still running, so quick taps don't pile up sequences on one tile.
        Tweens::Complete(tile);
        Sequence()
            .Append(ScaleTo(tile, {1.12f, 0.86f}, 0.07))
            .Append(ScaleTo(tile, {0.92f, 1.1f}, 0.09))
            .Append(ScaleTo(tile, {1, 1}, 0.25).SetEase(Ease::OutBack, 3))
            .SetTarget(tile);
    }
};

const Registered<TileBoard> tileBoard("TileBoard");

}  // namespace

void TileBoard::Describe(Fields& fields)
{
    fields("columns", columns);
    fields("rows", rows);
}

void TileBoard::Created()
{
    for (int x = 0; x < columns; ++x)
        for (int y = 0; y < rows; ++y) AddTile(x, y);
}

void TileBoard::AddTile(int x, int y)
{
    static constexpr std::array colours{"blue", "red", "purple", "yellow", "green", "orange"};
    // Centres the board on its node: nine columns run from -4 to 4, four would run from -1.5 to
    // 1.5.
    const Vector2 place{float(x) - float(columns - 1) / 2, float(y) - float(rows - 1) / 2};

    Node& floor = GetNode().AddChild("Floor");
    floor.SetLocalPosition({place, 0.5f});
    floor.Add<SpriteRenderer>().SetSprite(fmt::format("board_cell_{}", (x + y) % 2));

    Node& tile = GetNode().AddChild(fmt::format("Tile{}{}", x, y));
    // Depth falls by 0.01 a row, so neighbouring rows never share one; the floor stays apart at
    // 0.5.
    tile.SetLocalPosition({place, -0.01f * float(y)});
    // The 6 must match the number of colours above.
    tile.Add<SpriteRenderer>().SetSprite(fmt::format("block_{}_d", colours[size_t(gameRandom.Below(6))]));
    tile.Add<BouncingTile>();
}

}  // namespace quillow
