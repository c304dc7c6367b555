/*
 * Attaches motion components to one node, lets them run for a set number of steps and compares
 * where the node or its texture has got to. Scene.Add makes a component from its class name and
 * JSON settings, the way data would name it. The cases of a test share the node, so each one
 * removes its component and clears up before the next begins.
 */
#include <doctest/doctest.h>

#include "board_view/StreamingTexture.h"
#include "engine/data/JsonFields.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"

using namespace quillow;

namespace {

struct Scene {
    Scene()
    {
        node = &Node::Root().AddChild("Moved");
        node->SetLocalPosition({1, 2, 0});
    }

    void Add(const char* name, const std::string& settings)
    {
        // The settings are read while the component is still loose, so it already has them when it
        // joins the node. Problems collect over the whole test, and one bad setting also fails the
        // later calls.
        std::unique_ptr<Component> component = ComponentClasses().at(name)();
        ReadJson(settings, name, [&](Fields& fields) { component->Describe(fields); }, problems);
        node->Add(std::move(component));
        CHECK(problems.empty());
    }

    Problems problems;
    Node* node;
};

}  // namespace

TEST_CASE_FIXTURE(Scene, "motions without end leave the object as they found it")
{
    struct Case {
        const char* name;
        const char* settings;
        Vector3 position, scale;  // After half a second.
        float rotation;
    };
    const Case cases[] = {
        {"AnimateUpDown", R"({ "offset": [0, 1, 0], "duration": 0.5 })", {1, 3, 0}, {1, 1, 1}, 0},
        {"AnimateBreathing", R"({ "dur": 1, "scale": 1.2 })", {1, 2, 0}, {1.2f, 1.2f, 1.2f}, 0},
        {"PuddingAnimation2", R"({ "duration": 0.5 })", {1, 2, 0}, {1.02f, 0.97f, 1}, 0},
        {"AnimateShine", R"({ "animateSec": 0.5 })", {1, 2, 0}, {1, 1, 1}, 90},
        {"ShineRotate", R"({ "zSpeed": 60 })", {1, 2, 0}, {1, 1, 1}, 30},
    };
    for (const Case& test : cases) {
        CAPTURE(test.name);
        Add(test.name, test.settings);
        // 30 steps are half a second: at a zSpeed of 60 degrees a second, ShineRotate has turned
        // by 30.
        GameLoop::Steps(30);
        const auto near = [](Vector3 a, Vector3 b) { return Length(a - b) < 0.02f; };
        CHECK(near(node->LocalPosition(), test.position));
        CHECK(near(node->LocalScale(), test.scale));
        CHECK(node->LocalRotation().z == doctest::Approx(test.rotation).epsilon(0.05));
        // The node holds one component at a time, so front() is the one under test. Its removal
        // must bring the position back; scale and rotation are reset by hand below for the next
        // case.
        node->Remove(*node->Components().front());
        GameLoop::Step();
        CHECK(node->LocalPosition() == Vector3(1, 2, 0));
        node->SetLocalScale({1, 1, 1});
        node->SetLocalRotation({});
    }
}

TEST_CASE_FIXTURE(Scene, "textures stream over a picture")
{
    struct Case {
        const char* name;
        const char* settings;
        int frames;
        Vector2 offset;
    };
    // Offsets keep just their fraction: 150 frames at 0.5 a second give 1.25, which is 0.25, and
    // 120 frames at -0.5 give -1, which is 0.
    const Case cases[] = {
        {"UVStream", R"({ "XSpeed": 0.5 })", 60, {0.5f, 0}},
        {"UVStream", R"({ "XSpeed": 0.5 })", 150, {0.25f, 0}},
        {"UVStreamName", R"({ "XSpeed": -0.5 })", 120, {0, 0}},
        {"UVStreamName", R"({ "XSpeed": -0.5, "interval": 1 })", 360, {0.5f, 0}},
        {"UVStreamController02",
         R"({ "TextureName": "_MainTex2", "xSpeedDefault": 0, "ySpeedDefault": 2 })",
         15,
         {0, 0.5f}},
    };
    for (const Case& test : cases) {
        CAPTURE(test.name);
        // The texture is added before the component that has to find it, under the name that the
        // last case asks for in TextureName.
        auto& texture = node->AddChild("_MainTex2").Add<StreamingTexture>();
        Add(test.name, test.settings);
        GameLoop::Steps(test.frames);
        CHECK(Length(texture.textureOffset - test.offset) < 0.04f);
        node->Remove(*node->Components().front());
        // Destroyed at once, so that the next case doesn't find two children of the same name.
        texture.GetNode().DestroyNow();
    }
}

TEST_CASE_FIXTURE(Scene, "what has nothing to move rests")
{
    for (const char* name : {"BunnyCrying", "ParticleEmisionCount"}) Add(name, "{}");
    // Nothing is compared afterwards: it is enough that the steps run on a node without children.
    GameLoop::Steps(3);
}
