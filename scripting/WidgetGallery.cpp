/*
 * Builds a wall of sample widgets on a canvas of its own, lets the game run a few frames, saves a
 * picture of it and takes the wall down again. Three builders hang lists, pages and fields at
 * fixed places, with y growing upward from the middle of the wall. They share small helpers for
 * panels, texts and scroll views. A view comes from its helper switched off, and the builder
 * switches it on once its callbacks and counts are set.
 */
#include "scripting/WidgetGallery.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Mask.h"
#include "engine/draw/UiCanvas.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "engine/ui/ContentFitter.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/LineLayout.h"
#include "scripting/OthersHidden.h"
#include "scripting/Script.h"
#include "ui/lists/HorizontalScrollRectSnap.h"
#include "ui/lists/OptimizedScrollRect.h"
#include "ui/lists/ScrollPage.h"
#include "ui/lists/TableView.h"
#include "ui/widgets/ButtonGraphics.h"
#include "ui/widgets/SelectableEffectShadow.h"

namespace quillow {
namespace {

constexpr Color ink{0.35f, 0.16f, 0.43f};

Node& AddPanel(Node& parent, Vector2 place, Vector2 size, const char* sprite)
{
    Node& node = parent.AddChild("Panel");
    node.AddRect().SetSize(size);
    node.Rect()->SetAnchoredPosition(place);
    auto& image = node.Add<Image>();
    image.SetSprite(sprite);
    image.shape.stretch = Stretch::Sliced;
    return node;
}

// Answers the parent and not the new text, so that a call can wrap AddPanel and hand back a
// finished cell. The text stretches with its parent but stays 30 narrower: in a cell 300 wide it
// has 270.
Node& AddText(Node& parent, const std::string& text)
{
    auto& label = parent.AddChild("Text").Add<Label>();
    label.GetNode().AddRect().SetAnchors({0, 0}, {1, 1});
    label.GetNode().Rect()->SetSizeDelta({-30, 0});
    label.text = text;
    label.size = 34;
    label.color = ink;
    label.material = "HeadlineBlack";
    return parent;
}

// A view in which the content is cut off, with its content hanging at that point.
template <class View>
View& AddView(Node& wall, const char* name, Vector2 place, Vector2 size, Vector2 hold)
{
    // The caption hangs on the wall and not in the view, where the mask would cut it off. It is
    // centred 36 above the view's top edge: for a view 480 high at y 560 that is 560 + 240 + 36 =
    // 836. Alpha 0 hides the caption's panel, while the label keeps its own colour.
    AddText(AddPanel(wall, place + Vector2{0, size.y / 2 + 36}, {size.x, 60}, ""), name).Find<Image>()->color = {1, 1,
                                                                                                                 1, 0};
    Node& node = AddPanel(wall, place, size, "card");
    // Stays off while the parts are added, as the view has no cells or callbacks yet. Whoever
    // calls must switch it on, or nothing of it shows.
    node.SetActive(false);
    node.Add<Mask>();
    View& view = node.Add<View>();
    view.content = &node.AddChild("Content");
    // Anchors and pivot share one point, so the content grows away from it: {0.5, 1} hangs from
    // the top middle downward, {0, 0.5} runs from the left edge to the right. With both anchors in
    // one place the zero size delta below means a size of zero, until something sizes the content.
    view.content->AddRect().SetAnchors(hold, hold);
    view.content->Rect()->SetPivot(hold);
    view.content->Rect()->SetSizeDelta({});
    // Content held at the top edge scrolls up and down, any other sideways. So a view scrolls
    // along one axis only.
    view.horizontal = hold.y != 1;
    view.vertical = !view.horizontal;
    return view;
}

void AddLists(Node& wall)
{
    auto& list = AddView<OptimizedScrollRect>(wall, "10,000 rows", {-355, 560}, {330, 480}, {0.5f, 1});
    auto& line = list.content->Add<LineLayout>();
    line.axis = Axis::Vertical;
    line.spacing = 8;
    auto& rows = list.content->Add<ContentFitter>();
    // The content was left without a size, so it takes the one that its laid out cells ask for.
    rows.width = rows.height = Fit::Preferred;
    // The callback keeps a reference to the view that holds it. The view belongs to its node, so
    // the reference stays good after this function has returned.
    list.onInstantiate = [&list](int index) {
        return &AddText(AddPanel(*list.content, {}, {300, 90}, "card_white"), std::to_string(index));
    };
    list.onRelease = [](Node& cell) { cell.DestroyNow(); };
    list.totalCount = 10000;
    list.GetNode().SetActive(true);
    list.RefillCells(5000);
    // Forty is less than one row with its gap, 90 + 8, so the edge of the view cuts through a row.
    list.SetContentPosition({0, 40});

    auto& table = AddView<TableView>(wall, "Table", {0, 560}, {330, 480}, {0.5f, 1});
    table.spacing = {8, 8};
    table.onGetTotalCellItemCount = [] { return 40; };
    // Cells 0, 5, 10 and so on are 208 wide, as much as two narrow ones with the gap between them.
    // Three narrow cells, or a wide and a narrow one, both make 316 and fit into the 330 of the
    // view.
    table.onGetCellItemSize = [](int index) { return Vector2{index % 5 ? 100.0f : 208.0f, 90}; };
    table.onGetCellItem = [&table](int index) {
        return &AddText(AddPanel(*table.content, {}, table.onGetCellItemSize(index), "card_white"),
                        std::to_string(index));
    };
    table.onReleaseCellItem = [](Node& cell) { cell.DestroyNow(); };
    table.GetNode().SetActive(true);
    table.RefreshAll();

    auto& grid = AddView<OptimizedScrollRect>(wall, "Past its end", {355, 560}, {330, 480}, {0.5f, 1});
    auto& cells = grid.content->Add<GridLayout>();
    cells.cellSize = {96, 90};
    cells.spacing = {8, 8};
    // Three columns take 3 * 96 + 2 * 8 = 304 of the 330. Thirty cells make ten rows, 972 high, so
    // there is more than the view can show.
    cells.columns = 3;
    auto& fitter = grid.content->Add<ContentFitter>();
    fitter.width = fitter.height = Fit::Preferred;
    grid.onInstantiate = [&grid](int index) {
        return &AddText(AddPanel(*grid.content, {}, {96, 90}, "card_white"), std::to_string(index));
    };
    grid.totalCount = 30;
    grid.GetNode().SetActive(true);
    grid.RefillCells();
    // A negative y pulls the content 60 below the top edge, as a finger does that drags a list
    // beyond its first row.
    grid.SetContentPosition({0, -60});
}

void AddPages(Node& wall)
{
    // Adds four panels at the same spot and lays out nothing itself. Pages of 500 are as wide as
    // their view, while those of 300 leave room for a neighbour.
    const auto fill = [](ScrollView& view, Vector2 size) {
        for (const char* name : {"One", "Two", "Three", "Four"})
            AddText(AddPanel(*view.content, {}, size, "card_white"), name);
    };
    Node& left = wall.AddChild("Left");  // The dots stand in the middle of what holds the pages.
    left.AddRect().SetSizeDelta({});
    left.Rect()->SetAnchoredPosition({-270, 0});
    auto& pages = AddView<ScrollView>(left, "Pages", {0, 120}, {500, 200}, {0, 0.5f});
    fill(pages, {500, 180});
    auto& pager = pages.GetNode().Add<ScrollPage>();
    pager.useIndicator = true;
    pager.indicatorFromScroll = 70;
    pager.indicators.active = Sprites::Get("macaron_r");
    pager.indicators.inactive = Sprites::Get("macaron_b");
    pages.GetNode().SetActive(true);
    pager.SetCurrentIndex(1);

    auto& row = AddView<ScrollView>(wall, "Snapping row", {270, 120}, {500, 200}, {0, 0.5f});
    fill(row, {300, 150});
    auto& snap = row.GetNode().Add<HorizontalScrollRectSnap>();
    row.GetNode().SetActive(true);
    snap.Refresh();
    snap.Move(2, true);
}

void AddFields(Node& wall)
{
    auto& field = *Resources::Instantiate("InputField", wall).Find<InputField>();
    field.GetNode().Rect()->SetAnchoredPosition({-270, -240});
    field.GetNode().Rect()->SetSize({500, 100});
    field.SetText("Selected, <b>no</b> tags");
    field.Focus();
    auto& dropdown = *Resources::Instantiate("Dropdown", wall).Find<Dropdown>();
    dropdown.GetNode().Rect()->SetAnchoredPosition({270, -240});
    dropdown.GetNode().Rect()->SetSize({500, 100});
    dropdown.SetOptions({"Macaron", "Muffin", "Waffle", "Trifle", "Pudding"});
    dropdown.Open();

    Node& node = AddPanel(wall, {-270, -440}, {400, 130}, "button_green");
    node.SetActive(false);
    AddText(node, "Pressed");
    PointerEvent press;
    auto& button = node.Add<ButtonGraphics>();
    node.SetActive(true);
    // Pressed by a direct call and never released, so that the picture catches the button while it
    // is held down.
    button.OnPress(press);

    Node& shaded = wall.AddChild("Shaded");
    shaded.AddRect().SetSize({150, 150});
    shaded.Rect()->SetAnchoredPosition({-270, -640});
    auto& shadow = shaded.Add<Shadow>();
    shadow.distance = {12, -12};
    shadow.color = {0.1f, 0.05f, 0.3f, 0.5f};
    shaded.Add<Image>().SetSprite("macaron_p");
}

void SaveWidgets(Script& script, const std::string& file)
{
    // Stands first and lives until the function returns, so it covers the building, the picture
    // and the removal of the gallery.
    const OthersHidden others;
    Node& gallery = Node::Root().AddChild("Gallery");
    gallery.Add<UiCanvas>();
    gallery.sortingOrder = 100;
    Node& wall = AddPanel(gallery, {}, {4000, 4000}, "");
    wall.Find<Image>()->color = {1, 0.95f, 0.86f};
    AddLists(wall);
    AddPages(wall);
    AddFields(wall);
    // Eight frames for layouts, the snapping row and the open dropdown to do their work before the
    // picture is taken.
    script.Step(8);
    script.SavePicture(file);
    gallery.DestroyNow();
}

}  // namespace

void AddWidgetGallery(Script& script)
{
    // The path is read before SaveWidgets starts, so a bad one stops the command before anything
    // is built.
    script.Add("widgets FILE.png", "saves a picture of lists, fields and other widgets",
               [&script](Script::Words& words) { SaveWidgets(script, Script::ReadPath(words)); });
}

}  // namespace quillow
