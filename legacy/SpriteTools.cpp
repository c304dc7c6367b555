/*
 * Shapes pictures of the world in three ways: a mesh of nine cells whose borders withstand
 * scaling, a fill that follows a value, and a button that swaps sprites. The first two work out
 * their result in Commit, which runs at Started and has to be called again after a change of their
 * fields. The button reacts to touches, and its pictures all pass through Show.
 */
#include "legacy/SpriteTools.h"

#include "engine/draw/Camera.h"
#include "engine/input/TouchArea.h"
#include "engine/scene/Node.h"

namespace quillow::legacy {
namespace {

constexpr float tolerance = 0.001f;     // Of a length in units of the picture.
constexpr float pressedSeconds = 0.1f;  // A button that was tapped.

const Registered<SpriteExpand> spriteExpand("SpriteExpand");
const Registered<SpriteProgress> spriteProgress("SpriteProgress");
const Registered<SpriteButton> spriteButton("SpriteButton");

// For a picture of 30 with borders of 10 the tile is 20, and a length of 65 becomes 10 + 3 * 20 =
// 70. The tolerance keeps a length of 70.0005 from gaining a fourth tile. A length below the
// borders gives the borders alone, and a picture without a middle keeps the length asked for.
float FitToTiles(float picture, float borders, float length)
{
    const float tile = picture - borders;
    return tile > 0 ? borders + tile * std::ceil(std::max(length - borders - tolerance, 0.0f) / tile) : length;
}

}  // namespace

Vector2 FitToTiles(const Sprite& sprite, Vector2 size)
{
    const Border& border = sprite.border;
    return {FitToTiles(sprite.size.x, border.left + border.right, size.x),
            FitToTiles(sprite.size.y, border.bottom + border.top, size.y)};
}

void SpriteExpand::Commit()
{
    if (!GetSprite()) return;
    const Sprite& sprite = *GetSprite();
    const Vector2 size = sprite.size * (1 / sprite.unitsPerWorldUnit);
    // Puts the pivot at the node's origin: a width of 2 with a pivot of 0.5 starts at -1.
    const Vector2 corner = sprite.pivot * size * -1;
    const Vector3 scale = GetNode().LocalScale();
    // The node's scale will widen the borders, so they are divided by it beforehand. Margins of
    // 0.1 and 0.9 at a scale of 2 give 0.05 and 0.95, which are as wide on the screen as 0.1 was
    // at 1. The caller passes the absolute scale, so a mirrored object keeps its borders too.
    const auto lines = [](float least, float most, float stretch) {  // Parts of the side, at which the cells meet.
        return std::array{0.0f, least / stretch, 1 - (1 - most) / stretch, 1.0f};
    };
    const Rectangle& margin = marginRate;
    const std::array placesX = lines(margin.min.x, margin.max.x, std::abs(scale.x));
    const std::array placesY = lines(margin.min.y, margin.max.y, std::abs(scale.y));
    // The same lines at a stretch of 1, since the part of the picture that a border shows doesn't
    // depend on the scale.
    const std::array picturesX = lines(margin.min.x, margin.max.x, 1), picturesY = lines(margin.min.y, margin.max.y, 1);
    mesh = {};
    for (size_t row = 0; row < 4; ++row)
        for (size_t column = 0; column < 4; ++column) {
            mesh.vertices.push_back(corner + size * Vector2{placesX[column], placesY[row]});
            mesh.uv.push_back(uvRate.min + uvRate.Size() * Vector2{picturesX[column], picturesY[row]});
            const int at = int(4 * row + column);
            // Four lines bound three cells, so the last row and column add vertices but no
            // triangles.
            if (row == 3 || column == 3) continue;
            for (const int index : {at, at + 4, at + 5, at, at + 5, at + 1}) mesh.triangles.push_back(index);
        }
}

void SpriteExpand::Describe(Fields& fields)
{
    MeshRenderer::Describe(fields);
    fields("marginMin", marginRate.min);
    fields("marginMax", marginRate.max);
    fields("uvMin", uvRate.min);
    fields("uvMax", uvRate.max);
}

void SpriteProgress::Commit()
{
    auto* picture = GetNode().Find<SpriteRenderer>();
    // Equal limits would divide by zero, so the fill stays as it was. Limits may run downwards:
    // from 10 to 0, a value of 4 fills 0.6.
    if (min == max || !picture) return;
    picture->shape.fill = eStyle == eSTYLE::eLANDSCAPE ? Fill::Horizontal : Fill::Vertical;
    picture->shape.fillAmount = std::clamp((value - min) / (max - min), 0.0f, 1.0f);
}

void SpriteProgress::Describe(Fields& fields)
{
    fields("eStyle", eStyle);
    fields("min", min);
    fields("max", max);
    fields("value", value);
}

void SpriteButton::SetSpriteName(const std::string& name)
{
    buttonDownSprite = buttonUpSprite = buttonPressedSprite = name;
    Show(name);
}

SpriteButton* SpriteButton::HitTest(Vector2 pixel)
{
    return FindIn<SpriteButton>(TouchArea::FindNode(pixel));
}

std::vector<SpriteButton*> SpriteButton::HitTestAll(Vector2 pixel)
{
    // Asks every button's own area, so one that lies on top doesn't hide those below. Buttons
    // without an area are left out.
    auto buttons = Node::Root().FindAllInChildren<SpriteButton>();
    std::erase_if(buttons, [pixel](const SpriteButton* button) {
        const auto* area = button->GetNode().Find<TouchArea>();
        return !area || !area->IsTouchedAt(pixel);
    });
    return buttons;
}

void SpriteButton::OnPress(PointerEvent&)
{
    // A tap just before may still be waiting to show the up picture, which would replace the down
    // picture under the finger.
    StopAllRoutines();
    Show(buttonDownSprite);
}

void SpriteButton::OnTap(PointerEvent&)
{
    StartRoutine(CoShowPressed());
}

Task<> SpriteButton::CoShowPressed()
{
    Show(buttonPressedSprite);
    co_await Seconds(pressedSeconds);
    // The name is read after the wait, so a SetSpriteName in the meantime is respected.
    Show(buttonUpSprite);
}

void SpriteButton::Show(const std::string& name)
{
    auto* picture = GetNode().Find<SpriteRenderer>();
    if (picture && !name.empty()) picture->SetSprite(name);
}

void SpriteButton::Describe(Fields& fields)
{
    fields("buttonDownSprite", buttonDownSprite);
    fields("buttonUpSprite", buttonUpSprite);
    fields("buttonPressedSprite", buttonPressedSprite);
}

}  // namespace quillow::legacy
