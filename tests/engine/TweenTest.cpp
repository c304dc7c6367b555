/*
 * Drives tweens through the game loop frame by frame and checks positions, scales and the order of
 * callbacks. Sixty steps make one second here, so 0.1 s is six frames, and the step counts in the
 * cases follow from that. Cases that use the fixture add letters to its story as things end, so
 * the string records both order and number. Checks made between a call and the next step show what
 * the call did at once. The game loop and its time scale are shared by the cases, so a case that
 * changes the scale sets it back.
 */
#include <doctest/doctest.h>

#include "engine/motion/Path.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/GameLoop.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/ValueTweens.h"

using namespace quillow;

namespace {

// Makes a new node for each case, so a tween that an earlier case left running acts on another
// one. The plain pointer dangles once a case has destroyed the node.
struct Stage {
    Stage() { node = &Node::Root().AddChild("Node"); }
    float X() const { return node->LocalPosition().x; }
    // The returned callback holds this, so it must not run after the fixture is gone.
    auto Tell(char letter)
    {
        return [this, letter] { story += letter; };
    }

    Node* node;
    std::string story;
};

}  // namespace

TEST_CASE_FIXTURE(Stage, "a tween ends in the frame of an equally long wait, just before it")
{
    class Waiter : public Component {
    public:
        // The reference to story stays in the coroutine's frame, so the string must outlive the
        // wait.
        Task<> CoWait(std::string& story, double seconds)
        {
            co_await Seconds(seconds);
            story += 'w';
        }
    };
    auto& waiter = node->Add<Waiter>();
    const auto both = [&, this](double seconds) {
        MoveTo(*node, {1, 0}, seconds).OnComplete(Tell('t'));
        waiter.StartRoutine(waiter.CoWait(story, seconds));
    };
    for (const double seconds : {0.0, 1.0 / 60, 0.3, 1.25}) {
        story.clear();
        both(seconds);
        // Stops one frame short of the end: 0.3 s is 18 frames, so 17 pass in silence and the 18th
        // must bring both letters. A length of 0 still takes one frame, hence the lower bound of 1
        // before the subtraction.
        GameLoop::Steps(std::max(1, int(std::lround(seconds * 60))) - 1);
        CHECK(story == "");
        GameLoop::Step();
        CHECK(story == "tw");
    }
    story.clear();  // Also when both begin in a tween's callback.
    // The first tween ends in frame 6, and the pair begun in its callback needs 12 more, so frame
    // 17 is still silent and frame 18 has both letters.
    MoveTo(*node, {0, 0}, 0.1).OnComplete([&] { both(0.2); });
    GameLoop::Steps(17);
    CHECK(story == "");
    GameLoop::Step();
    CHECK(story == "tw");
}

TEST_CASE_FIXTURE(Stage, "a routine waits for a tween, also for one that is killed")
{
    Routines routines;
    // The lambda captures nothing and gets node and story as parameters, because a coroutine keeps
    // its parameters in its own frame but not the captures of the lambda it came from.
    const auto work = [](Node& node, std::string& story) -> Task<> {
        co_await MoveTo(node, {1, 0}, 0.1).SetEase(Ease::Linear);
        story += 'm';
        co_await ScaleTo(node, 2, 10).SetId("long");
        story += 'k';
        // An empty tween has nothing to wait for: 'n' arrives in the same step as 'k'.
        co_await Tween();
        story += 'n';
    };
    routines.Start(work(*node, story));
    GameLoop::Steps(5);
    CHECK(story == "");
    GameLoop::Step();
    CHECK(story == "m");
    GameLoop::Step();
    // Ten seconds are far from over, so only the kill can let the routine go on.
    Tweens::Kill("long");
    GameLoop::Step();
    CHECK(story == "mkn");
}

TEST_CASE_FIXTURE(Stage, "complete, kill and a lost target end a tween each in its way")
{
    const auto start = [&] { return MoveTo(*node, {8, 0}, 1).SetEase(Ease::Linear).OnComplete(Tell('c')); };
    Tween tween = start().SetId("move");
    GameLoop::Steps(30);
    CHECK(X() == doctest::Approx(4));
    // Completing puts the node exactly on its goal and runs the callback before the call returns;
    // no step is needed.
    Tweens::Complete("move");
    CHECK(X() == 8);
    CHECK(story == "c");
    CHECK_FALSE(tween.IsPlaying());

    node->SetLocalPosition({});
    start();
    GameLoop::Steps(15);
    // Killing leaves the node where it is, at a quarter of the way to 8, and the callback stays
    // silent for the 60 frames that follow.
    Tweens::Kill(*node);
    GameLoop::Steps(60);
    CHECK(X() == doctest::Approx(2));
    CHECK(story == "c");

    start().Complete(Callbacks::Skip);
    CHECK(X() == 8);
    CHECK(story == "c");

    tween = start();
    // An inactive node does not end its tween; a destroyed one does, within two frames and without
    // the callback.
    node->SetActive(false);
    GameLoop::Step();
    CHECK(tween.IsPlaying());
    node->DestroyNow();
    GameLoop::Steps(2);
    CHECK_FALSE(tween.IsPlaying());
    CHECK(story == "c");
}

TEST_CASE_FIXTURE(Stage, "the later tween of a property wins, axis by axis")
{
    node->SetLocalPosition({0, 0, 5});
    MoveTo(*node, {10, 10}, 1).OnComplete(Tell('a'));
    GameLoop::Steps(6);
    // Takes only x from the running tween, which goes on with y and still reports its own end.
    // This one ends 12 frames later, in frame 18, the other in frame 60, which gives "ba". The z
    // of 5 belongs to neither and must survive.
    MoveTo(*node, Axes::X, -3, 0.2).OnComplete(Tell('b'));
    GameLoop::Steps(60);
    CHECK(node->Position() == Vector3(-3, 10, 5));
    CHECK(story == "ba");
}

TEST_CASE_FIXTURE(Stage, "an endless tween comes back in its next round and can be completed")
{
    const Tween pulse = ScaleTo(*node, 2, 0.5).SetEase(Ease::Linear).SetLoops(-1, Loop::Yoyo).OnComplete(Tell('c'));
    GameLoop::Steps(6);
    // Takes the scale from the pulse in its first round, which lasts 30 frames. In frame 29 the
    // pulse still leaves the value alone; in frame 45 it is halfway through its second round, from
    // 2 back to 1, and shows 1.5.
    ScaleTo(*node, 1, 0.1);
    GameLoop::Steps(23);
    CHECK(node->LocalScale().x == 1);
    GameLoop::Steps(16);
    CHECK(node->LocalScale().x == doctest::Approx(1.5f));
    // An endless tween has no last round, so it ends with the goal of the round it is in, here the
    // way back to 1.
    pulse.Complete();
    CHECK(node->LocalScale().x == 1);
    CHECK(story == "c");
}

TEST_CASE_FIXTURE(Stage, "callbacks may end, complete and start tweens")
{
    // Declared before they are assigned, because the callback of the first refers to both; it does
    // not run until the step below.
    Tween first, second;
    first = MoveTo(*node, {1, 0}, 0.1).OnUpdate([&] {
        first.Kill();
        second.Complete();
    });
    second = ScaleTo(*node, 2, 5).OnComplete([&] {
        story += 'c';
        // Runs while the tween that owns this callback is itself being completed, and must not
        // call it a second time: story has one 'c'.
        Tweens::Complete(*node);
        RotateTo(*node, 720, 0.1).OnComplete([&] { node->DestroyNow(); });
    });
    GameLoop::Step();
    CHECK(story == "c");
    CHECK(node->LocalScale() == Vector3(2, 2, 2));
    CHECK_FALSE(first.IsPlaying());
    // Taken while the node lives; the handle turns false when the rotation's callback destroys it,
    // whereas the plain pointer would not tell.
    const Handle<Node> handle = node;
    GameLoop::Steps(6);
    CHECK_FALSE(handle);
}

TEST_CASE_FIXTURE(Stage, "a sequence plays its parts in time")
{
    node->SetLocalPosition({});
    auto build = [&]() -> Sequence {
        Sequence all;
        // Join starts the scaling together with the move, so the 'b' callback waits for the longer
        // of the two. The parts lie at 0 to 0.1 s and 0 to 0.2 s, then the pause up to 0.3 s and
        // the way back up to 0.4 s.
        all.Append(MoveTo(*node, Axes::X, 6, 0.1).SetEase(Ease::Linear).OnComplete(Tell('a')))
            .Join(ScaleTo(*node, 2, 0.2))
            .AppendCallback(Tell('b'))
            .AppendInterval(0.1)
            .Append(MoveTo(*node, Axes::X, 0, 0.1).SetEase(Ease::Linear).OnComplete(Tell('c')))
            .OnComplete(Tell('d'));
        return all;
    };
    Sequence played = build();
    CHECK(played.Duration() == doctest::Approx(0.4));
    GameLoop::Steps(3);
    CHECK(X() == doctest::Approx(3));
    GameLoop::Steps(8);
    CHECK(story == "a");
    GameLoop::Step();
    CHECK(story == "ab");
    // Frame 21 is 0.35 s, halfway through the way back from 6 to 0.
    GameLoop::Steps(9);
    CHECK(X() == doctest::Approx(3));
    GameLoop::Steps(3);
    CHECK(story == "abcd");
    CHECK(X() == 0);

    story.clear();
    build().SetId("b");
    GameLoop::Steps(3);
    Tweens::Complete("b");  // The callback in between was not reached.
    CHECK(story == "acd");
    CHECK(X() == 0);

    story.clear();
    // The inner sequence begins at 0.1 s, so frame 12 is its sixth and has just brought 'a'.
    // Killing the outer one by its id must silence the inner one too.
    Tween nested = Sequence().AppendInterval(0.1).Append(build()).SetId("n");
    GameLoop::Steps(12);
    CHECK(story == "a");
    Tweens::Kill("n");
    GameLoop::Steps(60);
    CHECK(story == "a");

    story.clear();
    // A sequence without parts still reports its end, in the next step.
    Sequence().OnComplete(Tell('e'));
    GameLoop::Step();
    CHECK(story == "e");
}

TEST_CASE_FIXTURE(Stage, "loops repeat, return or go on")
{
    struct {
        Loop loop;
        // A round takes two quarters. Where a round ends and another follows, Restart already
        // shows the new start, 0, and not the goal; after the last round the goal stays.
        std::vector<float> quarters;  // Where x is after each quarter of a second.
    } cases[] = {
        {Loop::Restart, {0.5f, 0, 0.5f, 0, 0.5f, 1}},
        {Loop::Yoyo, {0.5f, 1, 0.5f, 0, 0.5f, 1}},
        {Loop::Incremental, {0.5f, 1, 1.5f, 2, 2.5f, 3}},
    };
    for (const auto& c : cases)
        for (const bool isInSequence : {false, true}) {
            if (isInSequence && c.loop == Loop::Incremental) continue;
            node->SetLocalPosition({});
            Tween tween = MoveTo(*node, {1, 0}, 0.5).SetEase(Ease::Linear);
            // From here on the name stands for the sequence, so the loops below repeat the whole
            // of it and not the move inside.
            if (isInSequence) tween = Sequence().Append(tween);
            tween.SetLoops(3, c.loop);
            for (const float x : c.quarters) {
                GameLoop::Steps(15);
                CHECK(X() == doctest::Approx(x));
            }
            CHECK_FALSE(tween.IsPlaying());
        }
}

TEST_CASE_FIXTURE(Stage, "a path is travelled at one speed and ends exactly")
{
    const auto near = [](Vector3 a, Vector3 b) { return Length(a - b) < 1e-3f; };
    MoveTo(*node, Path::Lines({{3, 0}, {3, 1, 2}}), 1).SetEase(Ease::Linear);
    GameLoop::Steps(15);
    // The way is 3 + √5 long, about 5.24. A quarter of it is 1.31, which still lies on the first
    // line.
    CHECK(near(node->Position(), {(3 + std::sqrt(5.0f)) / 4, 0}));
    GameLoop::Steps(45);
    CHECK(node->Position() == Vector3(3, 1, 2));

    for (const bool isSmooth : {false, true}) {
        node->SetLocalPosition({});
        Tween tween =
            MoveTo(*node, isSmooth ? Path::Smooth({{1, 3}, {5, -1}, {6, 0}}) : Path::Bezier({0, 4}, {6, 4}, {6, 0}), 1)
                .SetEase(Ease::Linear);
        // Start values outside the expected range, so that the first frame replaces both.
        float least = 100, most = 0;
        for (int i = 0; i < 60; ++i) {
            const Vector3 before = node->Position();
            GameLoop::Step();
            const float way = Length(node->Position() - before);
            least = std::min(least, way);
            most = std::max(most, way);
        }
        CHECK(node->Position() == Vector3(6, 0));
        // Equal steps along the curve still give unequal straight distances where it bends, so the
        // longest may exceed the shortest by up to 35 percent.
        CHECK(most < 1.35f * least);
    }
}

TEST_CASE_FIXTURE(Stage, "a jump goes up and lands, a shake comes back")
{
    JumpTo(*node, {4, 0}, 3, 1, 1).SetEase(Ease::Linear);
    GameLoop::Steps(30);
    CHECK(Length(node->Position() - Vector3(2, 3)) < 1e-3f);
    GameLoop::Steps(30);
    CHECK(node->Position() == Vector3(4, 0));

    float reach = 0;
    Shake(*node, 0.5f, 25, 0.5).OnUpdate([&] { reach = std::max(reach, Length(node->Position() - Vector3(4, 0))); });
    GameLoop::Steps(30);
    CHECK(reach > 0.2f);
    // The small excess over 0.5 leaves room for rounding; the lower bound above shows that the
    // node moved noticeably at all.
    CHECK(reach <= 0.5001f);
    CHECK(node->Position() == Vector3(4, 0));
}

TEST_CASE("eases start at 0, end at 1 and have their known middle")
{
    for (const ChoiceName& choice : NamesOf(Ease())) {
        const Easing easing{Ease(choice.value)};
        CAPTURE(choice.name);
        // doctest adds 1 to the size of the compared values before it applies epsilon, so the
        // tolerance of about 0.001 also holds around 0.
        CHECK(easing.At(0) == doctest::Approx(0).epsilon(1e-3));
        CHECK(easing.At(1) == doctest::Approx(1).epsilon(1e-3));
    }
    // The values follow from the usual formulas: in-out-cubic at 0.25 is 4 * 0.25³ = 0.0625, and
    // in-back with 10 is 11 * 0.5³ - 10 * 0.5² = -1.125. The curve is asked midway between its
    // keys at 0.2 and 0.7: the mean of 0.15 and 0.85, plus 0.5 / 8 * (0.95 - 1.1), is 0.4906.
    const struct {
        Easing easing;
        float part, value;
    } cases[] = {
        {{}, 0.5f, 0.75f},  // Out-quad.
        {{Ease::InQuart}, 0.5f, 0.0625f},
        {{Ease::InOutCubic}, 0.25f, 0.0625f},
        {{Ease::OutBack}, 0.5f, 1.0877f},
        {{Ease::InBack, 10}, 0.5f, -1.125f},
        {{Ease::OutCirc}, 0.5f, 0.8660f},
        {{Ease::OutBounce}, 0.5f, 0.7656f},
        {{Ease::OutElastic}, 0.3f, 0.875f},
        // The curve of flying mission icons.
        {{.curve = std::make_shared<Curve>(std::vector<Curve::Key>{
              {0, 0, 0, 0}, {0.2f, 0.15f, 0.95f, 0.95f}, {0.7f, 0.85f, 1.1f, 1.1f}, {1, 1, 0, 0}})},
         0.45f,
         0.4906f},
    };
    for (const auto& c : cases) CHECK(c.easing.At(c.part) == doctest::Approx(c.value).epsilon(1e-3));
}

TEST_CASE_FIXTURE(Stage, "sliders, sounds and numbers move, and the later tween wins")
{
    auto& slider = node->Add<Slider>();
    auto& source = node->Add<AudioSource>();
    auto& label = node->Add<Label>();
    SlideTo(slider, 1, 10);
    SlideTo(slider, 0.5f, 0.1);
    VolumeTo(source, 0.2f, 0.1);
    PitchTo(source, 2, 0.1);
    CountTo(label, 10, 20, 0.1).SetEase(Ease::Linear);
    GameLoop::Steps(3);
    CHECK(label.text == "15");
    GameLoop::Steps(3);
    CHECK(label.text == "20");
    CHECK(slider.Value() == 0.5f);
    CHECK(source.Volume() == 0.2f);
    CHECK(source.Pitch() == 2);
}

TEST_CASE_FIXTURE(Stage, "values, fields and the other settings")
{
    int label = 10;
    // The start, 10, comes from the first function, so half the time gives 15.
    TweenValue([&] { return label; }, [&](int value) { label = value; }, 20, 0.5).SetEase(Ease::Linear);
    GameLoop::Steps(15);
    CHECK(label == 15);

    // Has nothing but a colour field, which is enough for fading; only the alpha changes.
    struct Picture : Component {
        Color color{0.5f, 0.5f, 0.5f, 1};
    };
    auto& picture = node->Add<Picture>();
    FadeTo(picture, 0, 0.1);
    GameLoop::Steps(6);
    CHECK(picture.color == Color{0.5f, 0.5f, 0.5f, 0});

    node->SetLocalScale({2, 2, 2});
    // From turns the tween round: the scale jumps to 0.5 at once and runs back to the 2 it had.
    ScaleTo(*node, 0.5f, 0.1).From();
    CHECK(node->LocalScale().x == 0.5f);
    GameLoop::Steps(6);
    CHECK(node->LocalScale() == Vector3(2, 2, 2));

    GameLoop::SetTimeScale(0);
    Tween still = MoveTo(*node, {1, 0}, 0.1);
    // Real time goes on at a scale of 0: six frames of delay, then six of movement by 2, while the
    // other tween stands still and x remains 0.
    MoveTo(*node, Axes::Y, 2, 0.1).InRealTime().Relative().SetDelay(0.1);
    GameLoop::Steps(6);
    CHECK(node->Position() == Vector3());
    GameLoop::Steps(6);
    CHECK(node->Position() == Vector3(0, 2));
    CHECK(still.IsPlaying());

    GameLoop::SetTimeScale(1);
    // A paused tween still counts as playing, and the 60 frames do not use up its time: it needs
    // its six frames afterwards.
    still.Pause();
    GameLoop::Steps(60);
    CHECK(still.IsPlaying());
    still.Play();
    GameLoop::Steps(6);
    CHECK(X() == 1);

    node->SetLocalRotation({0, 0, 350});
    RotateTo(*node, 10, 0.1, Turn::Shortest);
    GameLoop::Steps(6);
    // The short way from 350 to 10 is 20 forwards, and the angle is left at 370 rather than
    // wrapped.
    CHECK(node->LocalRotation().z == doctest::Approx(370));
}
