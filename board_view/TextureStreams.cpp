// Lets textures stream over a picture: light over a name, water, the beams of a windmill. The textures are children of
// the picture, found by their names.
#include <numbers>

#include "board_view/StreamingTexture.h"
#include "engine/data/Log.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

constexpr float pi = std::numbers::pi_v<float>;

// Into the range from `least` on, by one step.
float StepBack(float value, float least, float most)
{
    return value > most ? value - (most - least) : value < least ? value + (most - least) : value;
}

class TextureStream : public Component {
protected:
    explicit TextureStream(std::string textureName = {}) : textureName(std::move(textureName)) {}
    void Created() override
    {
        texture = FindTexture(textureName);
        if (texture) return;
        LogError(GetNode().name + ": there is no texture " + textureName + " to move");
        SetEnabled(false);
    }
    StreamingTexture* FindTexture(const std::string& name) const
    {
        const Node* child = GetNode().FindNode(name);
        return child ? child->Find<StreamingTexture>() : nullptr;
    }

    std::string textureName;  // Empty: on its own object.
    StreamingTexture* texture = nullptr;
};

class WindmillBeam : public TextureStream {
    void Describe(Fields& fields) override { fields("xSpeed", xSpeed); }
    void Started() override { texture->textureScale = {3, 1}; }
    void Update() override { texture->textureOffset.x += xSpeed * GameLoop::DeltaTime(); }

    float xSpeed = 0;  // Widths of the texture a second.
};
const Registered<WindmillBeam> windmillBeam("WindmillBeam");

// Two textures, each in its own direction.
class UVStream : public TextureStream {
public:
    UVStream() : TextureStream("_MainTex2") {}

private:
    void Describe(Fields& fields) override
    {
        fields("XSpeed", speeds[0].x);
        fields("YSpeed", speeds[0].y);
        fields("XSpeed02", speeds[1].x);
        fields("YSpeed02", speeds[1].y);
    }
    void Started() override { second = FindTexture("_MainTex3"); }
    void Update() override
    {
        Move(*texture, speeds[0]);
        if (second) Move(*second, speeds[1]);
    }
    static void Move(StreamingTexture& moved, Vector2 speed)
    {
        const Vector2 offset = moved.textureOffset + speed * GameLoop::DeltaTime();
        moved.textureOffset = {StepBack(offset.x, 0, 1), StepBack(offset.y, 0, 1)};
    }

    StreamingTexture* second = nullptr;
    std::array<Vector2, 2> speeds{{{0.5f, 0}, {0.5f, 0.5f}}};
};
const Registered<UVStream> uvStream("UVStream");

// A streak of light that sweeps over a name, and again after a while.
class UVStreamName : public TextureStream {
public:
    UVStreamName() : TextureStream("_MainTex2") {}

private:
    void Describe(Fields& fields) override
    {
        fields("XSpeed", speed.x);
        fields("YSpeed", speed.y);
        fields("TextureName", textureName);
        fields("interval", interval);
    }
    void Created() override
    {
        TextureStream::Created();
        offset.x = speed.x >= 0 ? -1.0f : 1.0f;
    }
    void Enabled() override { StartRoutine(CoSweep()); }
    void Disabled() override { texture->textureOffset = {}; }
    Task<> CoSweep()
    {
        while (true) {
            while (speed.x >= 0 ? offset.x < 1 : offset.x > -1) {
                texture->textureOffset = offset;
                offset = offset + speed * GameLoop::DeltaTime();
                co_await NextFrame();
            }
            offset = {StepBack(offset.x, -1, 1), StepBack(offset.y, 0, 1)};
            co_await Seconds(interval);
        }
    }

    Vector2 speed{-0.5f, 0}, offset;
    float interval = 1;  // Seconds between two sweeps.
};
const Registered<UVStreamName> uvStreamName("UVStreamName");

// Moves a texture without end, or, with a speed of rotation, turns it once and waits.
class UVStreamController : public TextureStream {
    void Describe(Fields& fields) override
    {
        fields("xoffsetMin", least.x);
        fields("xoffsetMax", most.x);
        fields("yoffsetMin", least.y);
        fields("yoffsetMax", most.y);
        fields("xSpeed", speed.x);
        fields("ySpeed", speed.y);
        fields("RotationSpeed", rotationSpeed);
        fields("delayTime", delayTime);
        fields("TextureName", textureName);
        fields("rotationSet", rotationSet);
        fields("refStrength", refStrength);
    }
    void Enabled() override { StartRoutine(rotationSpeed == 0 ? CoMove() : CoTurn()); }
    Task<> CoMove()
    {
        texture->SetRotation(rotationSet);
        texture->glow = refStrength;
        for (Vector2 offset = least;; offset = offset + speed * GameLoop::DeltaTime()) {
            offset = {StepBack(offset.x, least.x, most.x), StepBack(offset.y, least.y, most.y)};
            texture->textureOffset = offset;
            co_await Seconds(delayTime);
        }
    }
    Task<> CoTurn()
    {
        texture->textureOffset = {};
        while (true) {
            for (float turn = -pi; std::abs(turn) <= pi; turn += rotationSpeed * GameLoop::DeltaTime()) {
                texture->SetRotation(turn);
                co_await NextFrame();
            }
            co_await Seconds(delayTime);
        }
    }

    Vector2 least{0, 0}, most{1, 1}, speed{1, 1};
    float rotationSpeed = 0, delayTime = 1;  // Radians a second; seconds.
    float rotationSet = 0, refStrength = 0;  // Radians; how much it shines.
};
const Registered<UVStreamController> uvStreamController("UVStreamController");

// Carries a texture from a start to an end and turns it once; when all of that is done, it waits and begins again.
class UVStreamController02 : public TextureStream {
    void Describe(Fields& fields) override
    {
        fields("xoffsetStart", start.x);
        fields("xoffsetEnd", end.x);
        fields("yoffsetStart", start.y);
        fields("yoffsetEnd", end.y);
        fields("xSpeedDefault", speed.x);
        fields("ySpeedDefault", speed.y);
        fields("RotationSpeed", rotationSpeed);
        fields("delayTime", delayTime);
        fields("TextureName", textureName);
        fields("refStrength", refStrength);
    }
    void Enabled() override { StartRoutine(CoCycle()); }

    // One step towards the end, whatever the speed's sign. False: it was passed.
    static bool Approach(float& value, float from, float to, float speed)
    {
        const float direction = to < from ? -1.0f : 1.0f;
        if (speed == 0 || value * direction > to * direction) return false;
        value += direction * std::abs(speed) * GameLoop::DeltaTime();
        return true;
    }
    Task<> CoCycle()
    {
        texture->glow = refStrength;
        while (true) {
            Vector2 offset = start;
            float turn = rotationSpeed == 0 ? 0 : -pi;
            for (bool isMoving = true; isMoving;) {
                texture->textureOffset = offset;
                texture->SetRotation(turn);
                const bool movesX = Approach(offset.x, start.x, end.x, speed.x);
                const bool movesY = Approach(offset.y, start.y, end.y, speed.y);
                const bool turns = Approach(turn, -pi, pi, rotationSpeed);
                isMoving = movesX || movesY || turns;
                if (isMoving) co_await NextFrame();
            }
            co_await Seconds(delayTime);
        }
    }

    Vector2 start{0, 0}, end{1, 1}, speed{1, 1};
    float rotationSpeed = 0, delayTime = 1;  // Radians a second; seconds.
    float refStrength = 0;                   // How much it shines.
};
const Registered<UVStreamController02> uvStreamController02("UVStreamController02");

}  // namespace
}  // namespace quillow
