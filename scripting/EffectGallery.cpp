/*
 * Draws effects as strips of eight moments each and saves them as one picture. ListStrips gathers
 * the effects whose label contains a word, and Gallery lays out a slot for each moment under a
 * camera of its own. Play starts the slots at different frames, so that all reach their moments in
 * the same last frame. SaveGallery fits the screen to the gallery, takes the picture while the
 * gallery still lives, and puts the size back afterwards.
 */
#include "scripting/EffectGallery.h"

#include <cmath>
#include <string>
#include <vector>

#include "board_view/BlockAnimation.h"
#include "board_view/EffectKinds.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Mask.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/ui/Label.h"
#include "scripting/OthersHidden.h"
#include "scripting/Script.h"
#include "ui/pools/ObjectPoolManager.h"

namespace quillow {
namespace {

constexpr int momentCount = 8;
constexpr float slotSize = 2.6f, labelHeight = 0.35f;  // In cells.
constexpr float cellPixels = 113;                      // As a player sees a board of nine columns.

constexpr float greatestHeight = 8192;  // Of a picture, in pixels.

// What is more than a burst on one cell.
struct Special {
    const char* name;
    float cells = 1;  // How much more room it gets; it is shown smaller by as much.
    float seconds = 0.5f;
    Vector2 target{};  // In cells, from where it begins.
    CloudDirectionType direction = CloudDirectionType::NONE;
};
// Looked up by name in ListStrips. An effect without an entry gets the defaults: one cell, half a
// second, no target.
constexpr Special specials[] = {
    {.name = "ItemAppear", .seconds = 0.6f},
    {.name = "ItemBox", .seconds = 1.6f},
    {.name = "BombCrash", .cells = 1.6f},
    {.name = "RocketCrash", .cells = 4},
    {.name = "BombRocketCrash", .cells = 4, .seconds = 1.5f},
    {.name = "BombxBombCrash", .cells = 4, .seconds = 2},
    {.name = "CubeDoubleCrash", .cells = 4, .seconds = 2.6f},
    {.name = "PopGathering", .cells = 4, .seconds = 1.2f},
    {.name = "DrillCrash", .cells = 1.6f, .seconds = 0.9f},
    {.name = "RollerCrash", .cells = 4, .seconds = 1},
    {.name = "ToolboxCrash", .cells = 4, .seconds = 1.5f},
    {.name = "MixerCrash", .cells = 4, .seconds = 2.2f},
    {.name = "MacaronHouseCrash", .cells = 1.6f, .seconds = 0.7f},
    {.name = "MushroomHouseCrash", .cells = 1.6f, .seconds = 0.7f},
    {.name = "CakeBigCrash", .cells = 1.6f, .seconds = 0.7f},
    {.name = "MoveBubble", .cells = 2, .seconds = 0.8f, .target = {1.5f, -1}},
    {.name = "MoveChocoball", .cells = 2, .seconds = 1.3f, .target = {1.5f, 1}},
    {.name = "IcePopFish", .cells = 2, .seconds = 1},
    {.name = "CubeBeam", .cells = 2, .seconds = 0.6f, .target = {1.8f, 1}},
    {.name = "PopItem", .seconds = 1.8f},
    {.name = "ColorFixNolifeRectCollectRocket", .cells = 4, .seconds = 0.7f},
    {.name = "CloudCreate", .direction = CloudDirectionType::LEFT},
};
// Added by hand after the rows of EffectKinds, all with a red rocket as their block.
constexpr const char* flights[] = {"MoveBubble",
                                   "MoveChocoball",
                                   "IcePopFish",
                                   "CubeBeam",
                                   "CloudCreate",
                                   "PopItem",
                                   "ColorFixNolifeRectCollectRocket"};

struct Strip {
    std::string label;
    BlockEffect effect;
    Special how;
};

std::vector<Strip> ListStrips(const std::string& word)
{
    std::vector<Strip> strips;
    const auto add = [&](BlockEffect effect) {
        Special how{.name = effect.name};
        for (const Special& special : specials)
            if (std::string_view(special.name) == effect.name) how = special;
        std::string label = effect.name;
        if (effect.info.blockLife > 0) label += " " + std::to_string(effect.info.blockLife);
        // The life is part of the label, so a word can pick a single stage. An empty word is found
        // in every label.
        if (label.find(word) != std::string::npos) strips.push_back({label, effect, how});
    };
    for (const EffectRow& row : EffectKinds::All()) {
        BlockEffect effect{.name = row.name, .info = MakeBlock(row.kind)};
        while (&EffectKinds::Get(effect) != &row) ++effect.info.blockLife;
        // Colors go round with the strips listed so far: the first gets 1, and after `colorCount`
        // strips it is 1 again.
        effect.info.blockColor = BlockColor(1 + int(strips.size()) % colorCount);
        add(effect);
    }
    for (const char* name : flights) add({.name = name, .info = MakeBlock(BlockRocket::UP, 0, BlockColor::RED)});
    return strips;
}

// All moments of a strip burst side by side, the later ones begun earlier, so that one picture shows them all.
class Gallery {
public:
    Gallery(const std::vector<Strip>& strips, int columns) : strips(strips), columns(columns)
    {
        root = &Node::Root().AddChild("Gallery");
        // Effects draw from pools. An inactive manager counts as well, so that no second one is
        // made; one made here goes with the root.
        if (!Node::Root().FindInChildren<ObjectPoolManager>(Inactive::Include))
            root->AddChild("Pools").Add<ObjectPoolManager>();
        // Rounded up: 5 strips in 2 columns need 3 rows. The size is then 2 * 8 * 2.6 = 41.6 wide
        // and 3 * 2.95 = 8.85 high.
        const int rows = (int(strips.size()) + columns - 1) / columns;
        size = {float(columns * momentCount) * slotSize, float(rows) * (slotSize + labelHeight)};
        Node& camera = root->AddChild("Camera");
        Camera& view = camera.Add<Camera>();
        view.minimumView = size;
        view.background = {0.2f, 0.13f, 0.47f};
        for (size_t i = 0; i < strips.size(); ++i) AddStrip(i);
    }
    ~Gallery() { root->DestroyNow(); }

    void Play()
    {
        float longest = 0;
        for (const Strip& strip : strips) longest = std::max(longest, strip.how.seconds);
        const int frames = int(std::ceil(longest / GameLoop::stepSeconds));
        // Counts down to the picture, so a slot begins when the frames left equal its age. The
        // oldest moments start first, and even one of age 0 gets a step.
        for (int frame = frames; frame >= 0; --frame) {
            for (const Slot& slot : slots)
                if (slot.age == frame) Begin(slot);
            GameLoop::Step();
        }
    }

    Vector2 size;  // In cells.

private:
    struct Slot {
        const Strip* strip;
        BlockAnimation* player;
        int age;  // In frames, when the picture is taken.
    };

    void AddStrip(size_t index)
    {
        const Strip& strip = strips[index];
        // With 2 columns, index 3 is column 1 of row 1: 8 slots of 2.6 less half of 41.6 gives a
        // left edge at 0, the middle of the picture.
        const float left = float(int(index) % columns * momentCount) * slotSize - size.x / 2;
        const float top = size.y / 2 - float(int(index) / columns) * (slotSize + labelHeight);
        Node& name = root->AddChild("Label");
        name.SetLocalPosition({left + slotSize * 1.5f, top - labelHeight / 2, -20});
        Label& label = name.Add<Label>();
        label.text = strip.label;
        label.size = 0.3f;
        for (int i = 0; i < momentCount; ++i) {
            const Vector2 center{left + (float(i) + 0.5f) * slotSize, top - labelHeight - slotSize / 2};
            Node& slot = root->AddChild("Slot");
            slot.SetLocalPosition({center, 0});
            // Shrinks the slot's content by as much as the floor is widened: 4 cells make it 10.4
            // wide, which at a quarter is 2.6 again.
            slot.SetLocalScale({1 / strip.how.cells, 1 / strip.how.cells, 1});
            AddFloor(slot, strip.how.cells * slotSize);
            if (strip.how.cells > 2) CutAt(slot, strip.how.cells * slotSize);
            // The moments lie at 5% of the strip's time for the first and 92.5% for the last, so
            // neither the empty start nor the very end is shown.
            const float part = (float(i) + 0.4f) / momentCount;
            const int age = int(part * strip.how.seconds / GameLoop::stepSeconds);
            slots.push_back({&strip, &slot.Add<BlockAnimation>(), age});
        }
    }

    // Nothing is seen beyond the slot.
    static void CutAt(Node& slot, float width)
    {
        SpriteRenderer& area = slot.Add<SpriteRenderer>();
        area.SetSprite("white");
        area.SetSize({width, width});
        slot.Add<Mask>().showsPicture = false;
    }

    static void AddFloor(Node& slot, float width)
    {
        // Whole cells to each side of the middle: a width of 2.6 gives 0 and a single cell, 4.16
        // gives 1 and 3 by 3, 10.4 gives 4 and 9 by 9.
        const int reach = int((width - 1) / 2);
        for (int x = -reach; x <= reach; ++x)
            for (int y = -reach; y <= reach; ++y) {
                Node& cell = slot.AddChild("Cell");
                cell.SetLocalPosition({float(x), float(y), 1});
                cell.Add<SpriteRenderer>().SetSprite((x + y) % 2 ? "board_cell_1" : "board_cell_0");
            }
    }

    static void Begin(const Slot& slot)
    {
        // A copy, as the eight slots of a strip share one effect and each puts it at its own
        // place.
        BlockEffect effect = slot.strip->effect;
        const Node& node = slot.player->GetNode();
        effect.position = node.Position();
        // Goes through the slot's node, so the way to the target shrinks with the slot.
        effect.target = node.ToWorld(slot.strip->how.target);
        effect.direction = slot.strip->how.direction;
        // Shorter than the strip, so that the last moments show what follows: 0.8 seconds leave
        // 0.6.
        effect.seconds = slot.strip->how.seconds - 0.2f;
        slot.player->Play(effect);
    }

    // Slots keep pointers into this list, so it must outlive the gallery and must not grow
    // meanwhile.
    const std::vector<Strip>& strips;
    int columns;
    // Made before the constructor adds the gallery's root, and ended after the destructor has
    // removed it; keep it a member for that order.
    const OthersHidden others;
    Node* root;
    std::vector<Slot> slots;
};

void SaveGallery(Script& script, const std::string& file, const std::string& word)
{
    const std::vector<Strip> strips = ListStrips(word);
    if (strips.empty()) throw ScriptError("no effect has " + word + " in its name");
    const Vector2 before = Screen::size;
    {
        Gallery gallery(strips, word.empty() ? 2 : 1);
        // All effects get 56.5 pixels a cell, a search by word 113, unless the picture grows too
        // high: 50 rows are 147.5 cells, which allows about 55.5.
        const float pixels = std::min(word.empty() ? cellPixels / 2 : cellPixels, greatestHeight / gallery.size.y);
        script.SetScreen({std::round(gallery.size.x * pixels), std::round(gallery.size.y * pixels)});
        gallery.Play();
        script.SavePicture(file);
    }
    script.SetScreen(before);
}

}  // namespace

void AddEffectGallery(Script& script)
{
    script.Add("effects FILE.png [WORD]",
               "saves a picture of all effects as strips of moments; of those with WORD in their name, as large as "
               "in play",
               [&script](Script::Words& words) {
                   const auto file = Script::Read<std::string>(words, "the file");
                   // Without WORD the empty string stands for all effects, which also sets two
                   // columns and the smaller scale.
                   SaveGallery(script, file, Script::ReadOr(words, std::string()));
               });
}

}  // namespace quillow
