/*
 * Checks pieces of the play page without playing a level: the choice of tutorial steps, a level's
 * button, the mask's rectangle and the pictures for hard levels. The tests with nodes hang a small
 * tree below the root, change data or bounds, and compare what the nodes then show.
 */
#include <doctest/doctest.h>

#include "engine/draw/MeshRenderer.h"
#include "engine/draw/UiCanvas.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "engine/scene/ScreenFile.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/LevelData.h"
#include "foundation/Root.h"
#include "play_page/LevelWidget.h"
#include "play_page/TutorialInfo.h"
#include "play_page/UIMaskWidgetHandler.h"

using namespace quillow;

TEST_CASE("a tutorial's step is shown once in a play")
{
    LevelData level;
    level.tutorial.resize(3);
    // Steps 0 and 2 belong to turn 3, and step 1 keeps turn 0.
    level.tutorial[0].turn = level.tutorial[2].turn = 3;
    for (int play = 0; play < 2; ++play) {
        // Starts a new play by forgetting what was shown, so the second round must find the same
        // steps again.
        TutorialInfo::TutorialInit(level);
        // The results are pointers into the level's own list, in its order. Asking once marks them
        // as shown, and the same question then gives nothing.
        CHECK(TutorialInfo::GetTutorials(level, 3) == std::vector{&level.tutorial[0], &level.tutorial[2]});
        CHECK(TutorialInfo::GetTutorials(level, 3).empty());
        CHECK(TutorialInfo::GetTutorials(level, 0).size() == 1);
    }
}

TEST_CASE("a level's button shows what the player has reached")
{
    const struct {
        bool isLocked, isClear;
        int stars;
        // The locked level has 3 stars on record, to show that the lock hides them. Otherwise the
        // stars fill from the left, so 2 give "**-".
        const char *ground, *shown;
    } cases[] = {{true, false, 3, "btn_grey_circle", ""},
                 {false, false, 0, "btn_y_circle", "---"},
                 {false, true, 2, "btn_g_circle", "**-"}};
    Node& canvas = Node::Root().AddChild("Canvas");
    canvas.Add<UiCanvas>();
    Node& button = Resources::Instantiate("LevelWidget", canvas);
    LevelData level;
    for (const auto& one : cases) {
        CAPTURE(one.ground);
        level.Record().locked = one.isLocked;
        level.Record().isClear = one.isClear;
        level.Record().starCount = one.stars;
        // The same button is used for all cases, so Init must also undo what the case before has
        // set.
        button.Find<LevelWidget>()->Init(8, level);
        std::string shown;
        if (button.FindNode("Look/Stars")->IsActive())
            for (const char* star : {"Star0", "Star1", "Star2"})
                shown += button.FindNode(std::string("Look/Stars/") + star)->IsActive() ? '*' : '-';
        CHECK(shown == one.shown);
        CHECK(button.FindNode("Look")->Find<Image>()->GetSprite() == Sprites::Get(one.ground));
    }
}

TEST_CASE("a mask covers its rectangle, and grows by its corners")
{
    using Anchor = UIMaskWidgetHandler::Anchor;
    Node& node = Node::Root().AddChild("Mask");
    const auto& shown = node.Add<MeshRenderer>();
    auto& mask = node.Add<UIMaskWidgetHandler>();
    CHECK(shown.mesh.vertices == std::vector<Vector2>{{-0.5f, -0.5f}, {0.5f, -0.5f}, {-0.5f, 0.5f}, {0.5f, 0.5f}});
    // The first vector moves the lower left corner and the second the upper right one. From -0.5
    // to 0.5 the width becomes -1.5 to 1.5, which is 3, and the centre stays.
    mask.ReshapeBounds({-1, 0}, {1, 0});
    CHECK(mask.size == Vector2{3, 1});
    CHECK(node.Position() == Vector3{0, 0, 0});
    // Only the upper right corner moves, by (2, 1). The size grows to 5 by 2, and the node follows
    // its centre to (1, 0.5).
    mask.ReshapeBounds({0, 0}, {2, 1});
    CHECK(node.Position() == Vector3{1, 0.5f, 0});
    // Bounds are relative to the node, so with this anchor they begin at (0, 0) although the node
    // stands at (1, 0.5).
    mask.anchor = Anchor::LowerLeft;
    CHECK(mask.Bounds().min == Vector2{0, 0});
    CHECK(mask.Bounds().max == Vector2{5, 2});
}

TEST_CASE("pictures change with hard levels, the next time that they are seen")
{
    Problems problems;
    Node& sign = Node::Root().AddChild(ReadScreen(R"({
        "components": [ { "type": "HardLevelUIChanger", "componentCount": 1, "normalComponents": [ "Normal" ],
                          "hardComponents": [ "Hard" ], "normalSprites": [ "button_purple" ], "hardSprites": [ "button_red" ],
                          "letters": [ "Text" ] } ],
        "children": [ { "name": "Normal", "components": [ { "type": "Image" } ] },
                      { "name": "Hard", "components": [ { "type": "Image" } ] },
                      { "name": "Text", "components": [ { "type": "Label" } ] } ] })",
                                                  "Sign.json", problems));
    REQUIRE(problems.empty());
    Root::SetPostfix("MASTER");
    Root::Reload();
    DataRoot& data = *Root::Data();
    data.currentLevel = &data.levelData[0];
    for (const bool isHard : {true, false}) {
        data.levelData[0].isHardLevel = isHard;
        // Changing the data alone does nothing. The pictures are chosen when the node becomes
        // active, hence the switching off and on.
        CHECK(sign.FindNode("Hard")->IsActive() != isHard);  // As before.
        sign.SetActive(false);
        sign.SetActive(true);
        CHECK(sign.FindNode("Hard")->IsActive() == isHard);
        CHECK(sign.FindNode("Normal")->IsActive() == !isHard);
        CHECK(sign.FindInChildren<Label>()->material.ends_with(isHard ? "red" : "purple"));
    }
    Root::Reload();
}
