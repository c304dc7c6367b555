/*
 * Fills the designer's palette from one fixed table and hands the chosen entry to EditCtrl, which
 * paints with it. Created copies the table into items, one button each; from then on the copies
 * carry the chosen life and colour, while the table stays as written. A tap, Choose and ChangeLife
 * end in Select, which keeps the colour, lets Show write it into the copies and then passes the
 * block or layer on. The LabelOf functions don't need a palette on screen: they search the table
 * itself.
 */
#include "editor/level/EditPalette.h"

#include <algorithm>

#include "board_view/BlockSpriteName.h"
#include "engine/data/EnumName.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace quillow {
namespace {

const Registered<EditPalette> registered("EditPalette");

constexpr Color plainPlate{0.21f, 0.18f, 0.31f}, chosenPlate{0.93f, 0.83f, 0.42f};
constexpr Color plainText{1, 1, 1}, chosenText{0.14f, 0.12f, 0.22f};

}  // namespace

// Built at the first call and shared afterwards by reference. Order matters in two ways: buttons
// appear in it, and searches stop at the first entry that fits, so an entry put ahead of another
// of the same kind takes over its label.
const std::vector<EditPalette::Group>& EditPalette::Groups()
{
    using Blocker = BlockBlocker;
    constexpr BlockType normal = BlockType::NORMAL;
    // The entries with these lives leave leastLife and greatestLife equal, so the life buttons
    // don't show for them and ChangeLife keeps the number given here.
    constexpr int bottleLife = 10, coverLife = 10, trayLife = 7, crateLife = 3;
    // clang-format off
    static const std::vector<Group> groups{
        {"Cells", {
            {.name = "LayerNONE", .label = "Cell", .picture = "board_cell_0"},
            {.name = "LayerBUBBLE", .label = "Bubble", .layer = {.layerType = LayerType::FIX_MATCH_COVER}},
            {.name = "LayerCAGEAROUND", .label = "Cage", .layer = {.layerType = LayerType::FIX_AROUND_COVER}},
            {.name = "LayerCOVER", .label = "Cloth", .layer = {LayerType::FOODCOVER, coverLife}, .keepsColor = true},
        }},
        {"Blocks", {
            {.name = "BlockRandom", .label = "Any", .block = MakeBlock(normal)},
            {.name = "BlockBlue", .label = "Blue", .block = MakeBlock(normal, 0, BlockColor::BLUE)},
            {.name = "BlockRed", .label = "Red", .block = MakeBlock(normal, 0, BlockColor::RED)},
            {.name = "BlockPink", .label = "Purple", .block = MakeBlock(normal, 0, BlockColor::PINK)},
            {.name = "BlockYellow", .label = "Yellow", .block = MakeBlock(normal, 0, BlockColor::YELLOW)},
            {.name = "BlockGreen", .label = "Green", .block = MakeBlock(normal, 0, BlockColor::GREEN)},
            {.name = "BlockOrange", .label = "Orange", .block = MakeBlock(normal, 0, BlockColor::ORANGE)},
        }},
        {"Items and bunnies", {
            {.name = "ItemCol", .label = "Column", .block = MakeBlock(BlockItem::COL)},
            {.name = "ItemRow", .label = "Row", .block = MakeBlock(BlockItem::ROW)},
            {.name = "ItemBomb", .label = "Bomb", .block = MakeBlock(BlockItem::BOMB)},
            {.name = "ItemPop", .label = "POP", .block = MakeBlock(BlockItem::POP), .keepsColor = true},
            {.name = "SinkerCrownDown", .label = "Bunny", .block = MakeBlock(BlockSinker::ARRIVE)},
            {.name = "SinkerBigSinker", .label = "Queen", .block = MakeBlock(BlockSinker::SQUARE_ARRIVE)},
            {.name = "SinkerBalloon", .label = "Balloon", .block = MakeBlock(BlockSinker::BALLOON_SINKER)},
        }},
        {"Blockers", {
            {.name = "BlockerChocoball", .label = "Chocoball", .block = MakeBlock(Blocker::AROUND)},
            {.name = "BlockerColorHyarangea", .label = "Iced choco", .block = MakeBlock(Blocker::COLOR_AROUND), .keepsColor = true},
            {.name = "BlockerBrick", .label = "Biscuit", .block = MakeBlock(Blocker::FIX_LIFE3_AROUND, 2), .greatestLife = 2},
            {.name = "BlockerColorBrick", .label = "Iced biscuit", .block = MakeBlock(Blocker::COLOR_FIX_AROUND), .keepsColor = true},
            {.name = "BlockerHarp", .label = "Waffle", .block = MakeBlock(Blocker::FIX_LIFE4_AROUND, 3), .greatestLife = 3},
            {.name = "BlockerFruitTrifle", .label = "Trifle", .block = MakeBlock(Blocker::FRUIT_TRIFLE, 3), .greatestLife = 3},
            {.name = "BlockerRafflesia", .label = "Muffin", .block = MakeBlock(Blocker::LIFE2_AROUND, 1), .greatestLife = 1},
            {.name = "Apple", .label = "Egg", .block = MakeBlock(Blocker::LIFE3_AROUND, 2), .greatestLife = 2},
            {.name = "Jam", .label = "Pudding", .block = MakeBlock(Blocker::CHANGE_LIFE2_AROUND, 1)},
            {.name = "Bee", .label = "Small cake", .block = MakeBlock(Blocker::ITEMMATCH)},
            {.name = "BlockerMetalbrick", .label = "Ice block", .block = MakeBlock(Blocker::FIX_ITEMMATCH)},
            {.name = "Cloud", .label = "Cloud", .block = MakeBlock(Blocker::FIX_AROUND_VIRUS)},
            {.name = "BlockerHoneyjar", .label = "Honey pot", .block = MakeBlock(Blocker::MOVABLE_LIFE2_AROUND, 1)},
            {.name = "BlockerLemonade", .label = "Jam jar", .block = MakeBlock(Blocker::LEMONADE), .keepsColor = true},
            {.name = "BlockerCherryIceCube", .label = "Iced cherry", .block = MakeBlock(Blocker::PAPER_STAR, 1)},
            {.name = "BlockerStrawberryClose", .label = "Shut berry", .block = MakeBlock(Blocker::AROUND_SWITCHING_CLOSE)},
            {.name = "BlockerStrawberryOpen", .label = "Strawberry", .block = MakeBlock(Blocker::AROUND_SWITCHING_OPEN)},
            {.name = "BlockerFlytrap", .label = "Oven", .block = MakeBlock(Blocker::LIFE2_AROUND_DUALATTACK, 1), .greatestLife = 1},
            {.name = "BlockerCrystal", .label = "Butterfly", .block = MakeBlock(Blocker::FIX_LIFE2_AROUND_DUALATTACK, 1)},
            {.name = "BlockerBillboard", .label = "Doughnuts", .block = MakeBlock(Blocker::FIX_NOLIFE_POLYGON_AROUND, 1)},
            {.name = "BlockerIcePop", .label = "Ice pop", .block = MakeBlock(Blocker::ICEPOP, 4), .greatestLife = 4},
        }},
        {"Makers", {
            {.name = "BlockerChocoballBox", .label = "Choco box", .block = MakeBlock(Blocker::FIX_NOLIFE_AROUND_SPAWNPIECE), .picture = "FIX_NOLIFE_AROUND_SPAWNPIECE_OPEN"},
            {.name = "Balloon", .label = "Toaster", .block = MakeBlock(Blocker::FIX_NOLIFE_AROUND_COLLECT)},
            {.name = "BlockerButterfly", .label = "Marshmallow", .block = MakeBlock(Blocker::FIX_NOLIFE_POLYGON_AROUND_COLLECT), .greatestLife = 1},
            {.name = "BlockerBubbleMaker", .label = "Bubbles", .block = MakeBlock(Blocker::FIX_NOLIFE_AROUND_SPAWNLAYER)},
            {.name = "BlockerBath", .label = "Bubble gum", .block = MakeBlock(Blocker::AROUND_SPAWNMULTILAYER)},
            {.name = "BlockerLamp", .label = "Gingerbread", .block = MakeBlock(Blocker::COOKIE_HOUSE, 2)},
        }},
        {"Of several cells", {
            {.name = "Acorn", .label = "Macarons", .block = MakeBlock(Blocker::FIX_LIFE8_SQUARE_AROUND, trayLife)},
            {.name = "ColorPotion", .label = "Crate", .block = MakeBlock(Blocker::COLOR_FIX_LIFE4_SQUARE_AROUND, crateLife), .keepsColor = true},
            {.name = "Mushroom", .label = "Mixed crate", .block = MakeBlock(Blocker::MULTI_FIX_LIFE5_SQUARE_AROUND, 3), .leastLife = 3, .greatestLife = 4, .picture = "MULTI_FIX_LIFE5_SQUARE_AROUND_m"},
            {.name = "BlockerHive", .label = "Layer cake", .block = MakeBlock(Blocker::FIX_LIFE3_SQUARE_ITEMMATCH, 2), .greatestLife = 2},
            {.name = "BlockerCookie_Row", .label = "Cookies row", .block = MakeBlock(Blocker::FIX_LIFE2_RECT_AROUND, 1, BlockColor(RECT_DIRECTION::ROW)), .picture = "cookie_board_row"},
            {.name = "BlockerCookie_Col", .label = "Cookies col", .block = MakeBlock(Blocker::FIX_LIFE2_RECT_AROUND, 1, BlockColor(RECT_DIRECTION::COL)), .picture = "cookie_board_col"},
            {.name = "SodaBottleUp", .label = "Bottle up", .block = MakeBlock(BlockRocket::UP, bottleLife), .keepsColor = true},
            {.name = "SodaBottleRight", .label = "Bottle right", .block = MakeBlock(BlockRocket::RIGHT, bottleLife), .keepsColor = true, .angle = -90},
            {.name = "SodaBottleDown", .label = "Bottle down", .block = MakeBlock(BlockRocket::DOWN, bottleLife), .keepsColor = true, .angle = 180},
            {.name = "SodaBottleLeft", .label = "Bottle left", .block = MakeBlock(BlockRocket::LEFT, bottleLife), .keepsColor = true, .angle = 90},
        }},
    };
    // clang-format on
    return groups;
}

// Walks the groups in the table's order and stops at the first entry that fits. The caller works
// out other beforehand, so it is made even when a label is found.
template <class Match>
static std::string FindLabel(Match match, const std::string& other)
{
    for (const EditPalette::Group& group : EditPalette::Groups())
        for (const PaletteEntry& entry : group.entries)
            if (match(entry)) return entry.label;
    return other;
}

// Compares kinds, so colour and life play no part. Both entries for cookies are of one kind and
// differ in the direction held as their colour; either way the label found is the first, "Cookies
// row".
std::string EditPalette::LabelOf(BlockKind kind)
{
    // What the table lacks gets its name from BlockKinds, and that may be empty: EditorNameOf in
    // LevelRules.cpp tests for it.
    return FindLabel([=](const PaletteEntry& entry) { return entry.block == kind; }, BlockKinds::DetailName(kind));
}

std::string EditPalette::LabelOf(LayerType layer)
{
    return FindLabel(
        [=](const PaletteEntry& entry) {
            // Entries for blocks have a default layer too. Asking for the block type NONE keeps
            // the search to those that paint a layer.
            return entry.block.blockType == BlockType::NONE && entry.layer.layerType == layer;
        },
        EnumName(layer));
}

// Here the colour has to count, so a whole normal block of life 0 is built, just as the table
// builds its own, and compared with the entries. PINK finds BlockPink and gives "Purple".
std::string EditPalette::LabelOf(BlockColor color)
{
    const BlockInfo block = MakeBlock(BlockType::NORMAL, 0, color);
    return FindLabel([&](const PaletteEntry& entry) { return entry.block == block; }, EnumName(color));
}

// Created and Show follow list and currentPicture without a null test, so those must be set before
// Created runs; the other pointers must be set by the first choice.
void EditPalette::Describe(Fields& fields)
{
    fields("editCtrl", editCtrl);
    fields("list", list);
    fields("currentPicture", currentPicture);
    fields("currentName", currentName);
    fields("currentLife", currentLife);
    fields("lifeButtons", lifeButtons);
    fields.Action("OnClickLifePlus", [this] { ChangeLife(1); });
    fields.Action("OnClickLifeMinus", [this] { ChangeLife(-1); });
}

// Makes one titled node for each group and the buttons inside it. Show comes last because it goes
// through the finished items.
void EditPalette::Created()
{
    for (const Group& group : Groups()) {
        Node& node = Resources::Instantiate("EditPaletteGroup", *list);
        node.FindNode("Title")->Find<Label>()->text = group.title;
        for (const PaletteEntry& entry : group.entries) Add(entry, *node.FindNode("Items"));
    }
    // Nothing is chosen yet, so this gives the buttons their pictures and plain colours and hides
    // the panel of the current entry.
    Show();
}

// Adds a button and its item together, so that an index in items stands for the same entry as long
// as the palette lives. Nothing is taken out of items or sorted later.
void EditPalette::Add(const PaletteEntry& entry, Node& grid)
{
    Node& node = Resources::Instantiate("EditPaletteItem", grid);
    node.name = entry.name;
    auto* name = node.FindNode("Name")->Find<Label>();
    name->text = entry.label;
    // Reads items.size() before the push below, which makes it the index of the item about to be
    // added: 0 for the first button. An index is kept and not a pointer, since items may move in
    // memory while it grows.
    clicks.push_back(node.Find<Button>()->clicked.Subscribe([this, index = items.size()] { Select(index); }));
    // Copies the entry, so that later changes of life and colour stay in this palette. The values
    // follow the order of the fields in Item: the plate is the image on the button's own node, the
    // picture and symbol lie below it.
    items.push_back({entry, name, node.Find<Image>(), node.FindNode("Picture")->Find<Image>(),
                     node.FindNode("Picture/Symbol")->Find<Image>()});
}

// Tries the name and the label of one item before going on to the next, so the first item that
// fits by either is taken. Upper and lower case differ.
bool EditPalette::Choose(std::string_view name)
{
    const auto found = std::ranges::find_if(
        items, [name](const Item& item) { return name == item.entry.name || name == item.entry.label; });
    // An unknown name changes nothing: what was chosen before stays chosen.
    if (found == items.end()) return false;
    Select(size_t(found - items.begin()));
    return true;
}

// The one place where the choice changes. It also runs again for the same index after a change of
// life, so that EditCtrl gets the new block.
void EditPalette::Select(size_t index)
{
    current = index;
    PaletteEntry& entry = items[index].entry;
    // Normal blocks set the colour that entries with keepsColor take over. After "Red", a tap on
    // "Iced choco" leaves color at RED, Show writes it into that entry, and a red one is painted.
    if (entry.block.blockType == BlockType::NORMAL) color = entry.block.blockColor;
    // These are of one colour always.
    const bool needsColor = entry.block == BlockKind(BlockBlocker::COLOR_FIX_LIFE4_SQUARE_AROUND) ||
                            entry.block.blockType == BlockType::ROCKET || entry.layer.layerType == LayerType::FOODCOVER;
    // Changes the kept colour itself and not just this entry's. After "Any" and then "Bottle up",
    // color is BLUE, and the other entries with keepsColor turn blue as well.
    if (needsColor && color == BlockColor::RANDOM) color = BlockColor::BLUE;
    // Has to come before the hand-over below: Show writes color into the entry, and entry is a
    // reference to it. The other way round, EditCtrl would get the colour of an earlier choice.
    Show();
    if (entry.block.blockType == BlockType::NONE)
        editCtrl->SetLayer(entry.layer);
    else
        editCtrl->SetBlock(entry.block);
}

// Steps the life of the chosen item and selects it again. The new life stays in the item, so it is
// still there when the designer comes back to it.
void EditPalette::ChangeLife(int difference)
{
    if (!current) return;
    PaletteEntry& entry = items[*current].entry;
    // std::clamp needs leastLife not to be above greatestLife, which new entries in the table must
    // keep. "Mixed crate" starts at 3 with bounds 3 and 4: one step up gives 4, a second is held
    // at 4 and ends below.
    const int life = std::clamp(entry.block.blockLife + difference, entry.leastLife, entry.greatestLife);
    // Equal bounds have to be tested apart. "Macarons" has the life 7 and both bounds 0, so the
    // clamp gives 0, and without this test a step would write that.
    if (entry.leastLife == entry.greatestLife || life == entry.block.blockLife) return;
    entry.block.blockLife = life;
    Select(*current);
}

// Brings the items and the panel in line with current and color. It does more than draw: the
// colour goes into the entries here, and Select relies on that.
void EditPalette::Show()
{
    // Looks for a picture in this order: the entry's own, that of its layer if it paints one, that
    // of its block, and the mission picture when the block has no sprite name.
    const auto pictureOf = [](const PaletteEntry& entry) -> std::string {
        if (entry.picture) return entry.picture;
        if (entry.block.blockType == BlockType::NONE) return BlockSpriteName::GetLayerName(entry.layer);
        const std::string name = BlockSpriteName::GetBlockName(entry.block);
        return name.empty() ? BlockSpriteName::GetBlockMissionName(
                                  {.type = int(entry.block.blockType), .detailType = entry.block.detailType}, 0)
                            : name;
    };
    for (Item& item : items) {
        // Done before pictureOf, which looks the sprite up from the block as it is now.
        if (item.entry.keepsColor) item.entry.block.blockColor = color;
        // A layer has its colour in a field of its own, which the line above doesn't reach.
        if (item.entry.layer.layerType == LayerType::FOODCOVER) item.entry.layer.layerColor = color;
        item.picture->SetSprite(pictureOf(item.entry));
        // Tests current first, since an empty optional must not be read. Comparing addresses works
        // because items doesn't change during the loop.
        const bool isChosen = current && &item == &items[*current];
        item.plate->color = isChosen ? chosenPlate : plainPlate;
        item.name->color = isChosen ? chosenText : plainText;
        item.picture->GetNode().SetLocalRotation({0, 0, item.entry.angle});
        // The layer's colour decides whether the symbol shows, but its sprite is named from the
        // block. "Cloth" therefore has keepsColor too: it gives its block, of the type NONE, the
        // same colour as its layer.
        item.symbol->GetNode().SetActive(item.entry.layer.layerColor != BlockColor::RANDOM);
        item.symbol->SetSprite(BlockSpriteName::GetStateName(item.entry.block));
    }
    // Hides or shows the whole panel through the picture's parent. This comes before the return,
    // so that the panel also goes away when nothing is chosen.
    currentPicture->GetNode().Parent()->SetActive(current.has_value());
    if (!current) return;
    const PaletteEntry& entry = items[*current].entry;
    // Takes the sprite that the loop has just set on the button, so the two can't differ.
    currentPicture->SetSprite(items[*current].picture->GetSprite());
    currentPicture->GetNode().SetLocalRotation({0, 0, entry.angle});
    currentName->text = entry.label;
    currentLife->text = "Life " + std::to_string(entry.block.blockLife);
    lifeButtons->SetActive(entry.leastLife != entry.greatestLife);
}

}  // namespace quillow
