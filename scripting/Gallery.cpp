/*
 * Lays blocks out on a board of its own and saves each full screen as a numbered picture. A Wall
 * owns the camera, the floor and the grid, gives out free cells from the top row down, and saves
 * and empties the grid when the next item no longer fits. The Show functions ask it for a place,
 * create a block there and finish with Save, which writes the last, partly filled picture. Probing
 * for looks uses the same grid as hanging them up, so ShowKinds collects every look before it
 * places the first.
 */
#include "scripting/Gallery.h"

#include <algorithm>
#include <ostream>
#include <set>

#include "board/BlockGrid.h"
#include "board/LayerKinds.h"
#include "board_view/BlockAnimation.h"
#include "engine/data/Random.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Node.h"
#include "scripting/OthersHidden.h"
#include "scripting/Script.h"
#include "ui/pools/ObjectPoolManager.h"

namespace quillow {
namespace {

constexpr int columns = 9, rows = 14;  // That fit on the screen in the size in which they are played.
// Caps the lives that are tried: a kind that goes up to 20 is probed only up to 9.
constexpr int greatestLife = 9;
constexpr float cellSize = 1.13f;

// A wall to hang things on, in pictures FILE_1.png, FILE_2.png and so on.
class Wall {
public:
    Wall(Script& script, std::string file) : script(script), file(std::move(file))
    {
        // Added only if there is none, even an inactive one. It hangs on the root rather than on
        // the gallery, so it stays when the wall is gone.
        if (!Node::Root().FindInChildren<ObjectPoolManager>(Inactive::Include))
            Node::Root().AddChild("Pools").Add<ObjectPoolManager>();
        node = &Node::Root().AddChild("Gallery");
        node->AddChild("Camera").Add<Camera>().background = {0.2f, 0.13f, 0.47f};
        Node& board = node->AddChild("Board");
        board.SetLocalScale({cellSize, cellSize, 1});
        grid = &board.Add<BlockGrid>();
        board.Add<BlockAnimation>().Show(*grid);
        grid->width = columns;
        grid->height = rows;
        AddFloor();
        Clear();
    }
    ~Wall() { node->DestroyNow(); }

    BlockGrid& Grid() const { return *grid; }

    // The lower left cell of the next free place, row by row from the top.
    Point Place(int width, int height)
    {
        if (next.x + width > columns || height != rowHeight) next = {0, next.y - rowHeight};
        // Too little is left below: after 126 single cells next.y is 0, so the picture is saved
        // and the next item starts again at the top.
        if (next.y < height) Save();
        rowHeight = height;
        // next.y is the upper edge of the row, one above its highest cell, hence the subtraction.
        const Point place{next.x, next.y - height};
        next.x += width;
        return place;
    }
    void Save()
    {
        // Place always moves next.x on, so next equals start only while nothing has been placed;
        // no empty picture is written.
        if (next == start) return;
        const std::string name = file + "_" + std::to_string(++count) + ".png";
        script.SavePicture(name);
        script.Out() << name << '\n';
        Clear();
    }

private:
    void AddFloor() const
    {
        for (const Point p : grid->AllCells()) {
            Node& cell = grid->GetNode().AddChild("Floor");
            cell.SetLocalPosition(grid->PuzzleToWorld(p) + Vector3(0, 0, 1));
            cell.Add<SpriteRenderer>().SetSprite((p.x + p.y) % 2 ? "board_cell_1" : "board_cell_0");
        }
    }
    void Clear()
    {
        next = start;
        // With a height of 0 the first Place starts its row without moving down, whatever its
        // height.
        rowHeight = 0;
        grid->Init(BlockGrid::Items::None, BlockGrid::Use::Edit);
        for (const Point p : grid->AllCells()) grid->CreateLayer(p, {});
    }

    static constexpr Point start{0, rows};
    // As a member it is constructed before the constructor's body adds the gallery, and destroyed
    // after the destructor has removed it.
    const OthersHidden others;
    Script& script;
    std::string file;
    Node* node;
    BlockGrid* grid;
    Point next;
    int rowHeight = 0;
    int count = 0;
};

// All pictures of an object and where they are, so that two that look the same give the same text.
std::string LookOf(const Node& node, const Vector3& from)
{
    std::string look;
    if (!node.IsActive()) return look;
    const auto* picture = node.Find<SpriteRenderer>();
    if (picture && picture->IsEnabled() && picture->GetSprite()) {
        const Vector3 place = node.Position() - from;
        look = picture->GetSprite()->name;
        for (const float number : {place.x, place.y, picture->Size().x, picture->Size().y, node.World().right.x,
                                   node.World().right.y, picture->color.a})
            look += ' ' + std::to_string(std::lround(number * 100));
    }
    for (const auto& child : node.Children()) look += LookOf(*child, from);
    return look;
}

// Every life and colour of a kind that looks like none before it.
std::vector<BlockInfo> LooksOf(const KindRow& kind, BlockGrid& grid, std::set<std::string>& known)
{
    std::vector<BlockInfo> all;
    const Point place{4, 4};
    for (int color = 0; color <= colorCount; ++color)
        for (int life = kind.leastLife; life <= std::min(kind.greatestLife, greatestLife); ++life) {
            const BlockInfo info = MakeBlock(kind.kind, life, BlockColor(color));
            // Seeded anew for each block, or equal blocks would start at different moments and
            // count as different looks.
            looksRandom.Seed(1);  // Motions without end begin anywhere.
            const Node& block = grid.CreateBlock(place, info)->GetNode();
            if (known.insert(LookOf(block, block.Position())).second) all.push_back(info);
            grid.BlockDestroy(place);
        }
    return all;
}

// Width and height in cells, from the distances of the other cells to the root: one at {-1, 0}
// gives 2 by 1, as does one at {1, 0}.
Point SizeOf(const BlockInfo& info)
{
    Point size{1, 1};
    for (const Point cell : BlockKinds::OtherCells(info))
        size = {std::max(size.x, std::abs(cell.x) + 1), std::max(size.y, std::abs(cell.y) + 1)};
    return size;
}

void ShowKinds(Wall& wall)
{
    std::vector<BlockInfo> all;
    // The empty text counts as known, so blocks that show no picture are skipped.
    std::set<std::string> known{""};
    for (const KindRow& kind : BlockKinds::All()) {
        if (kind.isPart) continue;
        const auto looks = LooksOf(kind, wall.Grid(), known);
        all.insert(all.end(), looks.begin(), looks.end());
    }
    // Each change of height begins a new row, so sorting by height wastes the fewest cells. The
    // sort is stable and keeps the order of kinds within a height.
    std::ranges::stable_sort(all, {}, [](const BlockInfo& info) { return SizeOf(info).y; });
    for (const BlockInfo& info : all) {
        const Point size = SizeOf(info);
        // Place gives the lower left cell, which need not be the root. With another cell at {0,
        // -1} and the place {0, 12}, the root moves to {0, 13} and the other cell lands on {0,
        // 12}.
        Point root = wall.Place(size.x, size.y);
        for (const Point cell : BlockKinds::OtherCells(info)) {  // A bottle's other cell may lie before it.
            root.x -= std::min(cell.x, 0);
            root.y -= std::min(cell.y, 0);
        }
        wall.Grid().CreateBlock(root, info);
    }
    wall.Save();
}

// What a normal block may carry: the hint of an item, and what covers its cell.
void ShowOnBlocks(Wall& wall)
{
    for (int color = 1; color <= colorCount; ++color) {
        const BlockInfo info = MakeBlock(BlockType::NORMAL, 0, BlockColor(color));
        for (const BlockItem hint : {BlockItem::ROW, BlockItem::BOMB, BlockItem::POP})
            wall.Grid().CreateBlock(wall.Place(1, 1), info)->SetHint(hint);
        for (const LayerRow& layer : LayerKinds::All()) {
            // Layers without a sprite are passed over before Place is called, so they leave no
            // gap.
            if (!*layer.sprite) continue;
            const Point place = wall.Place(1, 1);
            LayerInfo cover;
            cover.layerType = layer.type;
            cover.layerColor = BlockColor(color);
            wall.Grid().CreateLayer(place, cover);
            wall.Grid().CreateBlock(place, info);
        }
    }
    wall.Grid().Join();
    wall.Save();
}

// Shapes that grow together, with inner and outer corners, thin parts and a hole.
void ShowJoined(Wall& wall)
{
    // Each row needs as many characters as there are columns, since x runs over all of them. Both
    // kinds take 2 * 6 * 9 = 108 cells, fewer than the 126 of a picture, so Join finds them
    // together.
    constexpr std::array<const char*, 6> shape{"####.#.##", "####.#.#.", "#..#....#",
                                               "#.##.####", "###..#...", "..#..#.##"};
    for (const auto& [kind, greatest] :
         {std::pair{BlockBlocker::ICEPOP, 4}, {BlockBlocker::FIX_NOLIFE_POLYGON_AROUND, 1}})
        for (const char* row : shape)
            for (int x = 0; x < columns; ++x) {
                // Asked for gaps as well, which keeps the following cells in their columns.
                const Point place = wall.Place(1, 1);
                // Lives change along the diagonals: for ICEPOP, x = 3 and y = 13 give 16 % 5 = 1,
                // and the cell to the right gives 2.
                if (row[x] == '#') wall.Grid().CreateBlock(place, MakeBlock(kind, (x + place.y) % (greatest + 1)));
            }
    wall.Grid().Join();
    wall.Save();
}

// Each state of each look as a row of moments, from its beginning to its end.
void ShowMotions(Wall& wall, const std::string& wanted)
{
    std::set<std::string> shown;
    for (const KindRow& kind : BlockKinds::All()) {
        // A view shared by several kinds is shown once. Only views that match get into the set, so
        // an empty set at the end means that nothing matched.
        if (!kind.view || (!wanted.empty() && wanted != kind.view) || !shown.insert(kind.view).second) continue;
        const BlockInfo info = MakeBlock(kind.kind, kind.leastLife, BlockColor::BLUE);
        const Point size = SizeOf(info);
        // Borrowed just to read its animation; the blocks on the wall are created separately.
        Node* model = ObjectPoolManager::Instance().GetObject(kind.view);
        const auto* animator = model->FindInChildren<Animator>();
        const Animation* animation = animator ? animator->GetAnimation() : nullptr;
        ObjectPoolManager::Instance().ReturnObject(model);
        for (const AnimationState& state : animation ? animation->states : std::vector<AnimationState>()) {
            // As many as fit side by side, so each state begins a new row: nine for a width of 1,
            // four for a width of 2.
            const int moments = columns / size.x;
            for (int i = 0; i < moments; ++i) {
                BlockHandler& block = *wall.Grid().CreateBlock(wall.Place(size.x, size.y), info);
                // The first and last moments are the ends of the motion: nine moments lie at 0,
                // 1/8, 2/8 and so on up to 1.
                block.GetNode().FindInChildren<Animator>()->Play(state.name, float(i) / float(moments - 1));
            }
        }
    }
    if (shown.empty()) throw ScriptError("no block looks like " + wanted);
    wall.Save();
}

}  // namespace

void AddGalleryCommands(Script& script)
{
    script.Add("gallery FILE", "saves pictures FILE_1.png... of every kind of block in every life and colour",
               [&script](Script::Words& words) {
                   // One wall for all three, so the numbers of the pictures run on from one to the
                   // next.
                   Wall wall(script, Script::ReadPath(words));
                   ShowKinds(wall);
                   ShowOnBlocks(wall);
                   ShowJoined(wall);
               });
    script.Add("motions FILE [VIEW]",
               "saves pictures FILE_1.png... of how blocks move, each motion as a row of moments",
               [&script](Script::Words& words) {
                   Wall wall(script, Script::Read<std::string>(words, "the file"));
                   // Without a view the text is empty, which ShowMotions takes as every view.
                   ShowMotions(wall, Script::ReadOr<std::string>(words, ""));
               });
}

}  // namespace quillow
