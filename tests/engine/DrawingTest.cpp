// Small scenes drawn into a window and read back, a character for a pixel.
#include <SDL.h>
#include <doctest/doctest.h>

#include "engine/draw/Camera.h"
#include "engine/draw/CanvasGroup.h"
#include "engine/draw/Mask.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/PictureReader.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/UiCanvas.h"
#include "engine/input/BoxCollider.h"
#include "engine/input/TouchArea.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/window/Window.h"
#include "tests/AssetFolder.h"
#include "tests/FullDisk.h"
#include "tests/QuietLog.h"

using namespace quillow;

namespace {

constexpr Color red{1, 0, 0}, green{0, 1, 0}, blue{0, 0, 1};

// Eight by eight pixels; each is one unit of the world and of the canvas.
struct SmallWindow {
    SmallWindow()
    {
        // The camera stands in the middle of its view of 8 by 8, so the world from (0, 0) to (8,
        // 8) fills the window and (0, 0) is the lower left corner.
        Camera& camera = Node::Root().AddChild("Camera").Add<Camera>();
        camera.minimumView = {8, 8};
        camera.GetNode().SetLocalPosition({4, 4});
        ui = &Node::Root().AddChild("Ui");
        ui->Add<UiCanvas>().referenceSize = {8, 8};
        ui->Find<UiCanvas>()->Fit();
    }

    // Rows from the top. Dark pixels are "."; what is neither clearly red, green nor blue is "?".
    std::string Draw()
    {
        window.Draw();
        const auto picture = window.Capture();
        std::string rows;
        // The rows of the captured picture count from the bottom, so the loop runs downwards. With
        // its slash a row takes nine characters: the lowest one begins at 63 and the two lowest at
        // 54, which is where the tests cut the string.
        for (int y = 7; y >= 0; --y) {
            for (int x = 0; x < 8; ++x) {
                const Color c = picture->GetPixel(x, y);
                // Red counts 1, green 2 and blue 4, and the sum picks the letter: pure blue gives
                // 4 and so "B", white gives 7 and so "W", and yellow gives 3 and so "?".
                const int bits = (c.r > 0.7f) + 2 * (c.g > 0.7f) + 4 * (c.b > 0.7f);
                const bool isDark = c.r < 0.3f && c.g < 0.3f && c.b < 0.3f;
                rows += isDark ? '.' : ".RG?B??W"[bits];
            }
            rows += y > 0 ? "/" : "";
        }
        return rows;
    }

    // Long enough for the canvas to keep all of it as one picture.
    void StandStill()
    {
        for (int frame = 0; frame < 40; ++frame) {
            GameLoop::Step();
            window.Draw();
        }
    }

    // Anchors and pivot both sit in the lower left corner, so the area is measured from that
    // corner of the parent. {{1, 0}, {4, 1}} covers the pixels 1 to 3 of the parent's lowest row.
    static Image& AddImage(Node& parent, Rectangle area, Color color)
    {
        Node& node = parent.AddChild("Image");
        node.AddRect().SetAnchors({0, 0}, {0, 0});
        node.Rect()->SetPivot({0, 0});
        node.Rect()->SetAnchoredPosition(area.min);
        node.Rect()->SetSize(area.Size());
        Image& image = node.Add<Image>();
        image.color = color;
        return image;
    }

    // The corner is the lower left one, and a smaller z is nearer to the camera. The mesh lists
    // its corners as lower left, upper left, upper right, lower right; texture coordinates and
    // colours that a test adds must follow the same order.
    static Node& AddSquare(Vector3 corner, float size, Color color)
    {
        Node& node = Node::Root().AddChild("Square");
        node.SetLocalPosition(corner);
        MeshRenderer& renderer = node.Add<MeshRenderer>();
        renderer.mesh = {{{0, 0}, {0, size}, {size, size}, {size, 0}}, {}, {0, 1, 2, 0, 2, 3}};
        renderer.color = color;
        return node;
    }

    // Being a member, the window exists before the body of the constructor adds the camera and the
    // canvas.
    Window window{"Test", {8, 8}};
    Node* ui;
};

// One pixel for each letter, rows from the top; a texture pixel is a unit.
SpriteRef Paint(const std::vector<std::string>& rows, Border border = {})
{
    // The first row sets the width, so there must be at least one row and no later one may be
    // shorter. Letters other than R, G and B become clear pixels.
    const int height = int(rows.size());
    auto texture = std::make_shared<Texture>(int(rows[0].size()), height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < texture->Width(); ++x) {
            // The first string is the top row, but y counts from the bottom, hence the turned
            // index.
            const char letter = rows[size_t(height - 1 - y)][size_t(x)];
            texture->SetPixel(x, y,
                              letter == 'R'   ? red
                              : letter == 'G' ? green
                              : letter == 'B' ? blue
                                              : Color{0, 0, 0, 0});
        }
    // The border is set on a copy, so the sprite that Sprite::Of returned keeps its own.
    auto sprite = std::make_shared<Sprite>(*Sprite::Of(texture, 1));
    sprite->border = border;
    return sprite;
}

}  // namespace

TEST_CASE_FIXTURE(SmallWindow, "the nearer is drawn above, canvases above the world, sorting orders above all")
{
    // The steps of depth are far below what a depth buffer tells apart.
    Node& near = AddSquare({0, 0, 5.00000f}, 2, red);
    AddSquare({0, 0, 5.00001f}, 3, green);
    AddImage(*ui, {{1, 0}, {4, 1}}, blue);
    CHECK(Draw() == "......../......../......../......../......../GGG...../RRG...../RBBB....");
    near.sortingOrder = 1;
    CHECK(Draw() == "......../......../......../......../......../GGG...../RRG...../RRBB....");
}

TEST_CASE_FIXTURE(SmallWindow, "what has a camera of its own is seen and touched through that alone")
{
    AddSquare({0, 0}, 3, green);
    Node& far = AddSquare({100, 100}, 4, red);
    far.Add<BoxCollider>().size = {8, 8, 1};
    Node& eye = far.AddChild("Eye");
    // The eye stands at (104, 100) and sees 16 units across 8 pixels, from (96, 92) on. The square
    // from 100 to 104 therefore shows at half its size, in the columns 2 and 3 and the rows 4 and
    // 5 from the bottom.
    eye.SetLocalPosition({4, 0});
    auto& camera = eye.Add<Camera>();
    camera.isOfParent = true;
    camera.minimumView = {16, 16};
    CHECK(Draw() == "......../......../..RR..../..RR..../......../GGG...../GGG...../GGG.....");
    CHECK(TouchArea::FindNode({3, 3}) == &far);
    // Pixel 7 lies at x = 110 for this camera, ten units from the node and beyond its collider,
    // whereas pixel 3 lies at 102.
    CHECK_FALSE(TouchArea::FindNode({7, 3}));
    Node& canvas = far.AddChild("Canvas");
    canvas.Add<UiCanvas>().referenceSize = {8, 8};
    canvas.Find<UiCanvas>()->Fit();
    AddImage(canvas, {{7, 0}, {8, 1}}, blue);  // Canvases stay with the main camera.
    camera.SetEnabled(false);
    CHECK(Draw() == "......../......../......../......../......../GGG...../GGG...../GGG....B");
    CHECK_FALSE(TouchArea::FindNode({3, 3}));
    CHECK(Camera::ViewSize() == Vector2{8, 8});
}

TEST_CASE_FIXTURE(SmallWindow, "masks cut in and out, nest, and may hide their own picture")
{
    Image& outer = AddImage(*ui, {{0, 0}, {6, 4}}, green);
    Mask& mask = outer.GetNode().Add<Mask>();
    // The red picture reaches from (4, 2) to (8, 8), but the mask ends at (6, 4), so two by two
    // pixels of it remain.
    AddImage(outer.GetNode(), {{4, 2}, {8, 8}}, red);
    CHECK(Draw() == "......../......../......../......../GGGGRR../GGGGRR../GGGGGG../GGGGGG..");

    mask.showsPicture = false;
    Image& inner = AddImage(outer.GetNode(), {{0, 0}, {2, 8}}, green);
    inner.GetNode().Add<Mask>().showsPicture = false;
    AddImage(inner.GetNode(), {{0, 0}, {8, 1}}, blue);
    // What is outside concerns the nearest mask. The row loses its first two pixels to the inner
    // mask and is still cut at 6 by the outer one, which leaves the pixels 2 to 5.
    AddImage(inner.GetNode(), {{0, 1}, {8, 2}}, blue).maskUse = MaskUse::Outside;
    // Likewise, ignoring a mask means the inner one alone: this row starts at 0, but ends at 6
    // with the outer mask.
    AddImage(inner.GetNode(), {{0, 2}, {8, 3}}, blue).maskUse = MaskUse::Ignore;
    CHECK(Draw() == "......../......../......../......../....RR../BBBBBB../..BBBB../BB......");
}

TEST_CASE_FIXTURE(SmallWindow, "several shapes make one mask for the world")
{
    Node& board = Node::Root().AddChild("Board");
    board.Add<Mask>();
    // The first two shapes overlap between 1 and 2. The overlap must count as covered once and not
    // cancel out, so the mask is open from 0 to 3 and from 5 to 7.
    for (const float x : {0.0f, 1.0f, 5.0f}) {
        Node& shape = AddSquare({x, 0}, 2, red);
        shape.SetParent(board, Keep::LocalPlace);
        shape.Find<MeshRenderer>()->maskUse = MaskUse::Shape;
    }
    AddSquare({0, 0, -1}, 8, blue).SetParent(board, Keep::LocalPlace);
    CHECK(Draw() == "......../......../......../......../......../......../BBB..BB./BBB..BB.");
}

TEST_CASE_FIXTURE(SmallWindow, "pictures stretch, keep their borders, repeat and fill")
{
    const SpriteRef frame = Paint({"RRRRR", "RGGGR", "RGGGR", "RGGGR", "BRRRR"}, {1, 1, 1, 1});
    const struct {
        const char* name;
        SpriteShape shape;
        const char* picture;
    } cases[] = {
        {"sliced",
         {.stretch = Stretch::Sliced},
         "......../......../......../RRRRRRR./RGGGGGR./RGGGGGR./RGGGGGR./BRRRRRR."},
        {"from the right",
         {.stretch = Stretch::Sliced, .fill = Fill::Horizontal, .fillAmount = 2 / 7.0f, .isFilledFromEnd = true},
         "......../......../......../.....RR./.....GR./.....GR./.....GR./.....RR."},
        {"from the bottom",
         {.stretch = Stretch::Sliced, .fill = Fill::Vertical, .fillAmount = 2 / 5.0f},
         "......../......../......../......../......../......../RGGGGGR./BRRRRRR."},
    };
    Image& image = AddImage(*ui, {{0, 0}, {7, 5}}, {});
    image.SetSprite(frame);
    for (const auto& [name, shape, picture] : cases) {
        CAPTURE(name);
        image.shape = shape;
        CHECK(Draw() == picture);
    }

    image.SetSprite(Paint({"RG"}));
    // Seven pixels hold three whole tiles of "RG" and half of a fourth, which is cut and not
    // squeezed. The tile is one pixel high and repeats upwards as well.
    image.shape = {.stretch = Stretch::Tiled};
    CHECK(Draw() == "......../......../......../RGRGRGR./RGRGRGR./RGRGRGR./RGRGRGR./RGRGRGR.");
    image.SetSprite(Paint({"BRGB"}, {1, 0, 1, 0}));  // Whole tiles between the borders, and a cut one.
    CHECK(Draw() == "......../......../......../BRGRGRB./BRGRGRB./BRGRGRB./BRGRGRB./BRGRGRB.");

    image.SetSprite("");
    image.color = red;
    image.GetNode().Rect()->SetSize({8, 8});
    // Three quarters of the turn are filled, and the quarter left empty is the upper left one.
    image.shape = {.fill = Fill::Radial, .fillAmount = 0.75f};
    CHECK(Draw() == "....RRRR/....RRRR/....RRRR/....RRRR/RRRRRRRR/RRRRRRRR/RRRRRRRR/RRRRRRRR");
}

TEST_CASE_FIXTURE(SmallWindow, "a group fades all that hangs below it together")
{
    AddImage(*ui, {{0, 0}, {8, 8}}, blue);
    Node& group = ui->AddChild("Group");
    group.AddRect().SetSize({8, 8});
    group.Add<CanvasGroup>().alpha = 0.5f;
    Image& image = AddImage(group, {{0, 0}, {8, 8}}, red);
    // The alphas multiply: 0.5 of the image times 0.5 of the group lets 0.25 of the red cover the
    // blue, of which 0.75 remains.
    image.color.a = 0.5f;
    window.Draw();
    const Color mixed = window.Capture()->GetPixel(4, 4);
    CHECK(mixed.r == doctest::Approx(0.25).epsilon(0.03));
    CHECK(mixed.b == doctest::Approx(0.75).epsilon(0.03));
}

TEST_CASE_FIXTURE(SmallWindow, "what is drawn later lies above all that it touches, whichever pictures take turns")
{
    const SpriteRef leaf = Paint({"G"});
    AddImage(*ui, {{0, 0}, {2, 1}}, red);
    AddImage(*ui, {{1, 0}, {4, 1}}, {}).SetSprite(leaf);
    AddImage(*ui, {{5, 0}, {7, 1}}, blue);  // Can be drawn with the red one,
    // The leaf covers the pixels 1 to 3 and this picture 3 and 4. Were it drawn early together
    // with the red one, the leaf would hide its pixel 3 and the row would read "RGGGBBGG".
    AddImage(*ui, {{3, 0}, {5, 1}}, blue);  // but not this, which lies on the leaf.
    AddImage(*ui, {{6, 0}, {8, 1}}, {}).SetSprite(leaf);
    CHECK(Draw().substr(63) == "RGGBBBGG");
}

TEST_CASE_FIXTURE(SmallWindow, "a link stays underlined however small it is")
{
    Node& node = ui->AddChild("Link");
    node.AddRect().SetSize({8, 8});
    auto& label = node.Add<Label>();
    // The link holds nothing but spaces, so any blue that is found belongs to the underline.
    label.text = "<link=page>\u00a0\u00a0\u00a0\u00a0\u00a0\u00a0</link>";
    label.size = 3;
    // Quarter steps move the thin line across the pixel grid. Were it drawn at its bare thickness,
    // it could fall between the pixels or fade at some of these heights.
    for (const float y : {0.0f, 0.25f, 0.5f, 0.75f}) {
        CAPTURE(y);
        node.SetLocalPosition({0, y});
        CHECK(Draw().find("BBBB") != std::string::npos);
    }
}

TEST_CASE_FIXTURE(SmallWindow, "a sprite stands on its pivot, turns and flips")
{
    Node& node = Node::Root().AddChild("Sprite");
    node.SetLocalPosition({4, 4});
    SpriteRenderer& renderer = node.Add<SpriteRenderer>();
    renderer.SetSprite(Paint({"RG", "BB"}));
    CHECK(Draw() == "......../......../......../...RG.../...BB.../......../......../........");
    renderer.flipX = true;
    CHECK(Draw() == "......../......../......../...GR.../...BB.../......../......../........");
    // The flip comes before the turn. The flipped "GR" over "BB" turns a quarter against the
    // clock: the R goes from the upper right to the upper left, and the G from there to the lower
    // left.
    node.SetLocalRotation({0, 0, 90});
    CHECK(Draw() == "......../......../......../...RB.../...GB.../......../......../........");
}

TEST_CASE_FIXTURE(SmallWindow, "a mesh repeats its picture, moved and scaled")
{
    Node& node = AddSquare({0, 0}, 8, {});
    MeshRenderer& renderer = *node.Find<MeshRenderer>();
    auto sprite = std::make_shared<Sprite>(*Paint({"RRGG"}));
    sprite->texture->wrap = Texture::Wrap::Repeat;
    renderer.SetSprite(sprite);
    renderer.mesh.uv = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    // The picture coordinate is scaled first and then moved. The middle of the first pixel is
    // 0.0625, times 2 plus 0.5 is 0.625, the third of four texture pixels and so green. From the
    // third pixel on it passes 1 and starts again with red.
    renderer.textureScale = {2, 1};
    renderer.textureOffset = {0.5f, 0};
    CHECK(Draw().substr(0, 8) == "GGRRGGRR");
}

TEST_CASE_FIXTURE(SmallWindow, "the colours of a mesh's corners run into each other")
{
    MeshRenderer& renderer = *AddSquare({0, 0}, 8, {1, 1, 0.5f}).Find<MeshRenderer>();
    // The corner colours are multiplied by the renderer's colour. The middle of the leftmost pixel
    // lies 0.0625 of the way to blue, so red is about 0.94, and blue is 0.0625 times 0.5, about
    // 0.03.
    renderer.mesh.colors = {red, red, blue, blue};  // The right side is blue.
    window.Draw();
    const Color left = window.Capture()->GetPixel(0, 4), right = window.Capture()->GetPixel(7, 4);
    CHECK(left.r == doctest::Approx(0.94).epsilon(0.01));
    CHECK(left.b == doctest::Approx(0.03).epsilon(0.2));
    CHECK(right.b == doctest::Approx(0.47).epsilon(0.01));
}

TEST_CASE_FIXTURE(SmallWindow, "what changes is seen, however long the picture stood still")
{
    Node& ground = AddSquare({0, 0, 5}, 2, green);
    Node& painted = AddSquare({4, 0, 4}, 2, {});
    const SpriteRef picture = Paint({"R"});
    painted.Find<MeshRenderer>()->SetSprite(picture);
    Node& board = Node::Root().AddChild("Board");
    board.Add<Mask>();
    Node& shape = AddSquare({0, 0}, 2, red);
    shape.SetParent(board, Keep::LocalPlace);
    shape.Find<MeshRenderer>()->maskUse = MaskUse::Shape;
    AddSquare({0, 1, 3}, 1, red).SetParent(board, Keep::LocalPlace);
    Node& masked = AddSquare({1, 0, -1}, 8, blue);  // Above all others, and cut by the shape far below them.
    masked.SetParent(board, Keep::LocalPlace);

    // The changes add up, so the order of the cases matters: each expected picture contains what
    // the earlier ones did. With the ground gone, for example, the other picture is still blue
    // from the case before.
    const struct {
        const char* change;
        std::function<void()> make;
        const char* lowestRows;
    } cases[] = {
        {"none", [] {}, "RB..RR../GB..RR.."},
        {"the highest moves", [&] { masked.SetLocalPosition({1, -7, -1}); }, "RG..RR../GB..RR.."},
        {"pixels of a picture", [&] { picture->texture->Fill(blue); }, "RG..BB../GB..BB.."},
        {"the lowest goes", [&] { ground.SetActive(false); }, "R...BB../.B..BB.."},
        {"the shape of the mask", [&] { shape.SetLocalPosition({1, 0}); }, "....BB../.BB.BB.."},
    };
    for (const auto& [change, make, lowestRows] : cases) {
        CAPTURE(change);
        // The change has to come after the picture has stood still, or nothing kept from earlier
        // frames would be put to the test. Three frames follow, as the change must show at once
        // and also remain.
        StandStill();
        make();
        for (int frame = 0; frame < 3; ++frame) CHECK(Draw().substr(54) == lowestRows);
    }
}

TEST_CASE_FIXTURE(SmallWindow, "two clocks that go on together leave alone what lies beside them")
{
    const SpriteRef leaf = Paint({"G"});
    AddImage(*ui, {{0, 0}, {8, 1}}, blue);
    Image& first = AddImage(*ui, {{0, 0}, {1, 1}}, red);
    AddImage(*ui, {{2, 0}, {3, 1}}, {}).SetSprite(leaf);
    AddImage(*ui, {{5, 0}, {6, 1}}, {}).SetSprite(leaf);
    Image& second = AddImage(*ui, {{7, 0}, {8, 1}}, red);
    StandStill();
    // Both ends of the row change in one frame and later one of them alone. The leaves at 2 and 5
    // and the blue around them do not change, so a pixel lost or painted over between the two
    // shows in the string.
    first.color = second.color = green;
    CHECK(Draw().substr(63) == "GBGBBGBG");
    first.color = red;
    CHECK(Draw().substr(63) == "RBGBBGBG");
}

TEST_CASE_FIXTURE(SmallWindow, "a missing sprite is named once and cannot be overlooked")
{
    const HeardLog log;
    Image& image = AddImage(*ui, {{0, 0}, {8, 8}}, {});
    for (int i = 0; i < 2; ++i) image.SetSprite("no_such_thing");
    CHECK(std::ranges::count(log.lines, "There is no sprite named no_such_thing") == 1);
    window.Draw();
    // Magenta stands in for the missing sprite. It is read as a pixel because Draw() would turn it
    // into a mere "?".
    CHECK(window.Capture()->GetPixel(4, 4) == Color{1, 0, 1, 1});
}

TEST_CASE_FIXTURE(SmallWindow, "what fails while it is drawn is missing alone, and told once")
{
    struct Damaged : Drawable {
        void Prepare() override { throw std::runtime_error("damaged"); }
        void Draw(Canvas& canvas) override
        {
            // The blue square is handed over before the error is thrown and would cover the whole
            // canvas. None of it may be seen, so what a failing Draw has already added must be
            // dropped.
            canvas.Draw(nullptr, {Corner{{0, 0}, {}}, {{0, 8}, {}}, {{8, 8}, {}}, {{8, 0}, {}}}, {blue});
            Prepare();
        }
    };
    const HeardLog log;
    const ProvokedErrors provoked;
    AddImage(*ui, {{0, 0}, {8, 1}}, red);
    // The local name hides the window of the fixture here. The Draw() called below belongs to the
    // fixture and still uses the real one.
    Node& window = AddImage(*ui, {{0, 0}, {4, 4}}, green).GetNode();
    window.Add<Mask>().showsPicture = false;
    window.AddChild("Damaged").Add<Damaged>();
    AddImage(window, {{2, 2}, {8, 8}}, green);
    Node& board = Node::Root().AddChild("Board");
    board.Add<Mask>();
    // One shape of this mask fails, and the other must still work alone: the blue square from (6,
    // 6) to (8, 8) is cut to the pixel at (7, 7), and the small red one vanishes.
    board.AddChild("Damaged").Add<Damaged>().maskUse = MaskUse::Shape;
    AddSquare({6, 6}, 1, red).SetParent(board, Keep::LocalPlace);
    AddSquare({6, 6}, 2, blue).SetParent(board, Keep::LocalPlace);
    Node& shape = AddSquare({7, 7}, 1, red);
    shape.SetParent(board, Keep::LocalPlace);
    shape.Find<MeshRenderer>()->maskUse = MaskUse::Shape;
    for (int frame = 0; frame < 3; ++frame) {
        GameLoop::Step();
        CHECK(Draw() == ".......B/......../......../......../..GG..../..GG..../......../RRRRRRRR");
    }
    // Two objects fail over three frames with the same message, which makes one line in the log.
    CHECK(std::ranges::count_if(log.lines, [](const auto& line) { return line.ends_with("damaged"); }) == 1);
}

TEST_CASE_FIXTURE(SmallWindow, "all is drawn again after the graphics card lost it")
{
    AddSquare({0, 0}, 2, green);
    AddSquare({4, 0}, 2, {}).Find<MeshRenderer>()->SetSprite(Paint({"R"}));
    Node& tile = Node::Root().AddChild("Tile");
    tile.SetLocalPosition({4, 6});
    tile.Add<SpriteRenderer>().SetSprite("block_blue_d");
    tile.SetLocalScale({4, 4, 1});
    const std::string expected = Draw();
    CHECK(expected.substr(54) == "GG..RR../GG..RR..");
    // The tile is hidden while the context is lost, so a picture that is not on the screen at that
    // moment has to come back, too. The check below proves that the tile is part of the expected
    // picture.
    tile.SetActive(false);
    CHECK(Draw() != expected);
    StandStill();

    // As SDL does it when a phone shows the game again.
    SDL_Window* shown = SDL_GL_GetCurrentWindow();
    // What was uploaded to this context goes with it. The window is asked for beforehand, as none
    // is current once the context is deleted, and the new context becomes current when it is
    // created.
    SDL_GL_DeleteContext(SDL_GL_GetCurrentContext());
    SDL_GL_CreateContext(shown);
    SDL_Event event{};
    event.type = SDL_RENDER_DEVICE_RESET;
    SDL_PushEvent(&event);
    window.HandleEvents();
    tile.SetActive(true);
    CHECK(Draw() == expected);
}

TEST_CASE("a picture that finds no room on the disk is no success, and what was there stays")
{
    const AssetFolder folder;
    const std::string path = folder.folder / "picture.png";
    Texture picture(64, 64);
    REQUIRE(picture.SavePng(path));
    const auto before = std::filesystem::file_size(path);

    for (int x = 0; x < 64; ++x) picture.SetPixel(x, x * x % 64, {float(x) / 64, 1, 0});
    // The full disk lasts as long as this function runs, and the checks after it work on a normal
    // disk again. The file from the first saving must keep its size, so a failed attempt may not
    // cut it short.
    const bool isSaved = [&] {
        const FullDisk disk(100);
        return picture.SavePng(path);
    }();
    CHECK_FALSE(isSaved);
    CHECK(std::filesystem::file_size(path) == before);
}

TEST_CASE_FIXTURE(SmallWindow, "a picture read ahead, let go or drawn while it is read looks the same in the end")
{
    Image& image = AddImage(*ui, {{0, 0}, {8, 8}}, {});
    image.SetSprite("heart");
    GameLoop::Step();
    const std::string whole = Draw();
    const auto letGo = [&] {
        // At an alpha of 0 the image is not drawn for ten frames, which makes its texture one that
        // may be let go. With the alpha back at 1, the next drawing needs the pixels again.
        image.color.a = 0;
        for (int frame = 0; frame < 10; ++frame) window.Advance(1);
        Texture::LetGoUndrawn();
        image.color.a = 1;
    };
    letGo();
    CHECK(Draw() == whole);
    PictureReader::Start();
    letGo();
    // With the reader running, drawing does not wait for the picture. What it shows at this moment
    // is left unchecked, and the comparison follows once the reader is idle.
    Draw();
    CHECK_FALSE(PictureReader::IsIdle());
    while (!PictureReader::IsIdle()) window.Advance(1);
    CHECK(Draw() == whole);
    letGo();
    // Asking for the sprite is enough to start the reading, before anything draws it.
    Sprites::Get("heart");
    while (!PictureReader::IsIdle()) window.Advance(1);
    CHECK(Draw() == whole);
}

TEST_CASE("a damaged picture is told and cannot be overlooked")
{
    const AssetFolder folder;
    const HeardLog log;
    folder.Write("sprites/page", "no pixels");
    const Texture damaged({"sprites/page", 16, 8, 4});
    // This is the last pixel of 16 by 8, so the warning colour fills the texture to its far
    // corner.
    CHECK(damaged.GetPixel(15, 7) == Color{1, 0, 1, 1});
    CHECK(log.lines == std::vector<std::string>{"The picture is damaged: sprites/page"});
}
