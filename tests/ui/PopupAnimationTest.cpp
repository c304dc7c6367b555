/*
 * Plays popup animations frame by frame and checks how long they last, how the body scales or
 * moves and how dark the curtain gets. The fixture writes a template with a Curtain and a Body,
 * instantiates it and keeps the animation that it finds there; Play then starts one direction,
 * steps the game loop until the routine ends and hands each frame to a callback. Make has to come
 * before Play, since Play uses the animation that was found last. The button test needs no
 * template: it sends pointer events straight to two tween components.
 */
#include <doctest/doctest.h>

#include "engine/draw/UiCanvas.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "tests/AssetFolder.h"
#include "ui/CurtainManager.h"
#include "ui/PopupAnimation.h"
#include "ui/PopupSlideAnimations.h"
#include "ui/widgets/ButtonTweens.h"

using namespace quillow;

namespace {

// A body before a curtain, moved by the component that the test names.
struct Stage : AssetFolder {
    Node& Make(const std::string& component)
    {
        // The component text is pasted into the JSON array after UiCanvas, so it must be one
        // complete object. Names that it gives for curtain and body have to match the two children
        // below.
        Write("templates/Popup.json", R"({ "components": [ { "type": "UiCanvas" }, )" + component + R"( ],
            "children": [ { "name": "Curtain", "rect": {}, "components": [ { "type": "Image", "color": "#102030" } ] },
                          { "name": "Body", "rect": {} } ] })");
        Node& popup = Resources::Instantiate("Popup", Node::Root());
        // Borrowed from the popup's node, and overwritten by the next Make. It is null when the
        // template yields no animation.
        animation = popup.Find<IPopupAnimation>();
        return popup;
    }
    // How long it takes, in frames.
    int Play(Task<> (IPopupAnimation::*way)(), const std::function<void(int frame)>& look = {})
    {
        Routines routines;
        // The routine runs up to its first wait inside Start, so frame 0 shows the pose that is
        // set before any step. An animation that never waits is over by then, and Play returns 0.
        const Routine playing = routines.Start((animation->*way)());
        int frames = 0;
        if (look) look(0);
        // The callback also sees the frame in which the routine ends: 18 frames give 19 looks,
        // numbered 0 to 18.
        for (; playing.IsRunning(); ++frames) {
            GameLoop::Step();
            if (look) look(frames + 1);
        }
        return frames;
    }

    IPopupAnimation* animation = nullptr;
};

}  // namespace

TEST_CASE_FIXTURE(Stage, "the common popup bounces, and the next one finds its curtain there")
{
    Node& popup = Make(R"({ "type": "PopupScaleAnimation", "bg": "Curtain", "target": "Body", "bgAlpha": 0.7 })");
    const Image& curtain = *popup.FindNode("Curtain")->Find<Image>();
    const Node& body = *popup.FindNode("Body");
    std::map<int, float> scales;
    CHECK(Play(&IPopupAnimation::AnimationIn, [&](int frame) { scales[frame] = body.LocalScale().x; }) == 18);
    // The body overshoots full size by about 1.5 percent at frame 9, is below it at frame 14 and
    // must end at exactly 1.
    CHECK(scales[9] > 1.0145f);
    CHECK(scales[14] < 1);
    CHECK(body.LocalScale().x == 1);
    CHECK(curtain.color.a == doctest::Approx(0.7));
    CHECK(Play(&IPopupAnimation::AnimationOut) == 1);
    CHECK_FALSE(curtain.GetNode().IsActive());
    // Opened right after the last one closed, the popup has its curtain at the full 0.7 from frame
    // 0 on, so the background doesn't flash between the two.
    Play(&IPopupAnimation::AnimationIn, [&](int) { CHECK(curtain.color.a == doctest::Approx(0.7)); });
    Play(&IPopupAnimation::AnimationOut);
    // After seven steps without a popup the curtain starts nearly clear again.
    GameLoop::Steps(7);  // The next one comes later.
    Play(&IPopupAnimation::AnimationIn, [&](int frame) {
        if (frame == 0) CHECK(curtain.color.a < 0.1f);
    });
}

TEST_CASE_FIXTURE(Stage, "popups grow and shrink in their own ways")
{
    struct Case {
        const char* component;
        float start;                   // The first pose.
        int peakFrame;                 // When the body is largest.
        float peak;                    // How large it is then.
        int inFrames, outFrames;       // How long it takes.
        // The curtain's alpha after the way in, and the body's scale after the way out. A closed
        // scale of 1 means that the body is back at full size, not shrunk to nothing.
        float curtainIn, closedScale;  // What is left behind.
    };
    const Case cases[] = {
        {R"({ "type": "DefaultAnimation", "curtain": "Curtain", "root": "Body" })", 0, 7, 1.02f, 15, 0, 0.75f, 1},
        {R"({ "type": "ScaleAnimation", "curtain": "Curtain", "root": "Body", "outFadeRoot": true })", 0, 9, 1.0999f,
         15, 1, 0.75f, 0},
        {R"({ "type": "CustomScaleAnimation", "curtain": "Curtain", "root": "Body" })", 0.98f, 6, 1.0245f, 15, 9, 0.85f,
         1},
    };
    for (const Case& test : cases) {
        CAPTURE(test.component);
        GameLoop::Reset();
        // Set after the reset and before Make, which instantiates its template from this folder.
        Resources::SetFolder(folder);
        Node& popup = Make(test.component);
        const Node& body = *popup.FindNode("Body");
        std::pair<float, int> largest;
        CHECK(Play(&IPopupAnimation::AnimationIn, [&](int frame) {
                  if (frame == 0) CHECK(body.LocalScale().x == test.start);
                  // Pairs compare by scale first and by frame second, so of two equal scales the
                  // later frame is kept.
                  largest = std::max(largest, {body.LocalScale().x, frame});
              }) == test.inFrames);
        CHECK(largest.first == doctest::Approx(test.peak).epsilon(0.001));
        CHECK(largest.second == test.peakFrame);
        CHECK(body.LocalScale().x == 1);
        CHECK(popup.FindNode("Curtain")->Find<Image>()->color.a == doctest::Approx(test.curtainIn));
        CHECK(Play(&IPopupAnimation::AnimationOut) == test.outFrames);
        CHECK(body.LocalScale() == Vector3{1, 1, 1} * test.closedScale);
    }
}

TEST_CASE_FIXTURE(Stage, "without a body there is no popup")
{
    const QuietLog quiet;
    for (const char* type : {"PopupScaleAnimation", "DefaultAnimation", "ScaleAnimation", "SlideAnimation"}) {
        GameLoop::Reset();
        Resources::SetFolder(folder);
        // No body is named here, although the template has a child called Body: the name must be
        // given, it isn't guessed.
        Make(R"({ "type": ")" + std::string(type) + R"(" })");
        CHECK_FALSE(animation);
    }
}

TEST_CASE_FIXTURE(Stage, "sliding popups come from the edge that they name, and are ready for the next time")
{
    Node& popup =
        Make(R"({ "type": "SlideAnimation", "root": "Body", "inDirection": "Left", "outDirection": "Down" })");
    const RectTransform& body = *popup.FindNode("Body")->Rect();
    Routines routines;
    routines.Start(animation->AnimationIn());
    // The body is already off to the left before the first step. If it were moved only later, it
    // would show at its resting place first.
    CHECK(body.AnchoredPosition() == Vector2{-1080, 0});
    GameLoop::Steps(30);
    CHECK(body.AnchoredPosition() == Vector2());
    float lowest = 0;
    // The body must pass below -1500 on its way down and still end at its resting place, from
    // where the same popup can come again.
    Play(&IPopupAnimation::AnimationOut, [&](int) { lowest = std::min(lowest, body.AnchoredPosition().y); });
    CHECK(lowest < -1500);
    CHECK(body.AnchoredPosition() == Vector2());
}

TEST_CASE_FIXTURE(Stage, "a button shrinks under the finger and comes back")
{
    Node& button = Node::Root().AddChild("Button");
    button.SetLocalScale({2, 2, 2});
    auto& tween = button.Add<ButtonTweenUI>();
    PointerEvent event;
    tween.OnPress(event);
    GameLoop::Step();
    CHECK(button.LocalScale().x == doctest::Approx(1.88));
    // The press scales x and y to 2 * 0.94 = 1.88 but sets z to 1, so the release has to restore
    // the whole vector and not just multiply back.
    CHECK(button.LocalScale().z == 1);
    tween.OnRelease(event);
    GameLoop::Step();
    CHECK(button.LocalScale() == Vector3{2, 2, 2});

    // Entering alone changes nothing; a press grows the button to 2 * 1.1 = 2.2. Leaving takes
    // that back, and entering again restores it, because no release came in between.
    auto& growing = button.Add<ButtonScaleUpDown>();
    growing.OnEnter(event);
    CHECK(button.LocalScale().x == 2);
    growing.OnPress(event);
    CHECK(button.LocalScale().x == doctest::Approx(2.2));
    growing.OnLeave(event);
    CHECK(button.LocalScale().x == 2);
    growing.OnEnter(event);
    CHECK(button.LocalScale().x == doctest::Approx(2.2));
}
