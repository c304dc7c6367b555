/*
 * Plays particle effects written as JSON and counts the living particles after a given number of
 * game steps. The Sky fixture reads the text into an effect and hands it to a Particles component,
 * which starts at once; the tests then step the game loop and compare Count and IsPlaying. The
 * expected numbers rest on sixty steps to a second. The last test reads the game's own effects
 * instead and fails for whatever reaches the log.
 */
#include <doctest/doctest.h>

#include "engine/data/JsonFields.h"
#include "engine/data/Random.h"
#include "engine/draw/Attention.h"
#include "engine/draw/Particles.h"
#include "engine/input/Input.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "tests/QuietLog.h"

using namespace quillow;

namespace {

struct Sky {
    Sky()
    {
        node = &Node::Root().AddChild("Fountain");
        particles = &node->Add<Particles>();
    }
    void Load(const std::string& text)
    {
        auto effect = std::make_shared<ParticleEffect>();
        Problems problems;
        ReadJson(text, "Fountain.json", [&](Fields& fields) { effect->Describe(fields); }, problems);
        CHECK(problems.empty());
        particles->SetEffect(effect);
    }
    Node* node;
    Particles* particles;
};

}  // namespace

TEST_CASE_FIXTURE(Sky, "bursts and streams come and go in their time")
{
    Load(R"({ "emitters": [ { "count": 5, "lifetime": [0.5, 0.5] },
                            { "rate": 60, "duration": 0.2, "delay": 1, "lifetime": [0.1, 0.1] } ] })");
    CHECK(particles->Count() == 5);
    // 31 steps are 0.517 s, just past the burst's lifetime of 0.5 s. The component still plays,
    // because the second emitter waits until 1 s.
    GameLoop::Steps(31);
    CHECK(particles->Count() == 0);
    CHECK(particles->IsPlaying());
    // Now at 67 steps, 1.117 s: 60 a second living 0.1 s each make 6. The stream ends at 1.2 s and
    // its last particle by about 1.3 s, between the next two checks at 76 and 80 steps.
    GameLoop::Steps(36);
    CHECK(particles->Count() == 6);
    GameLoop::Steps(9);
    CHECK(particles->IsPlaying());
    GameLoop::Steps(4);
    CHECK_FALSE(particles->IsPlaying());

    particles->Play();
    CHECK(particles->Count() == 5);
    node->SetActive(false);
    CHECK_FALSE(particles->IsPlaying());
    // Switching the node on again plays the effect from its start, so the burst of 5 is back
    // without a step.
    node->SetActive(true);
    CHECK(particles->Count() == 5);
}

TEST_CASE_FIXTURE(Sky, "a loop goes on until it is stopped, and the last ones live to their end")
{
    Load(R"({ "emitters": [ { "count": 2, "duration": 0.5, "loops": true, "lifetime": [10, 10] } ] })");
    // 91 steps are 1.517 s, so bursts of 2 came at 0, 0.5, 1 and 1.5 s.
    GameLoop::Steps(91);
    CHECK(particles->Count() == 8);
    particles->Stop();
    GameLoop::Steps(60);
    CHECK(particles->Count() == 8);
    CHECK(particles->IsPlaying());
    GameLoop::SetTimeScale(0);
    // With time standing still the particles do not age, however many steps pass.
    GameLoop::Steps(600);
    CHECK(particles->IsPlaying());
    GameLoop::SetTimeScale(1);
    GameLoop::Steps(600);
    CHECK_FALSE(particles->IsPlaying());
}

TEST_CASE_FIXTURE(Sky, "what never ends rests while nobody looks, and what ends ends")
{
    Attention::Attract();
    Load(R"({ "emitters": [ { "rate": 60, "loops": true, "lifetime": [0.5, 0.5] },
                            { "count": 3, "delay": 14, "lifetime": [0.5, 0.5] } ] })");
    GameLoop::Steps(13 * 60);
    CHECK(particles->Count() == 30);  // It still has to bring the others.
    // At 15 s the late burst has come and gone (14 to 14.5 s). Just the endless stream is left,
    // and that may rest.
    GameLoop::Steps(2 * 60);
    CHECK(particles->Count() == 0);
    Input::Press({1, 1});
    GameLoop::Steps(60);
    Input::Release({1, 1});
    CHECK(particles->Count() == 30);
    Node& popup = Node::Root().AddChild("Popup");
    popup.sortingOrder = 1;
    Attention::front = popup;
    GameLoop::Steps(60);
    CHECK(particles->Count() == 0);
    // In front of the popup again, the effect wakes up.
    node->sortingOrder = 2;
    GameLoop::Steps(60);
    CHECK(particles->Count() == 30);
}

TEST_CASE_FIXTURE(Sky, "effects draw nothing from the chance of the game")
{
    Random before = gameRandom;
    Load(R"({ "emitters": [ { "count": 100, "spin": [1, 9], "area": [3, 3], "colors": ["#ff0000", "#00ff00"] } ] })");
    GameLoop::Steps(10);
    // Both generators must give the same next number; a single draw by the effect would have moved
    // gameRandom ahead of its copy.
    CHECK(gameRandom.Below(1 << 30) == before.Below(1 << 30));
}

TEST_CASE("every particle effect of the game is free of faults")
{
    const HeardLog log;
    for (const std::string& name : Resources::List("particles")) {
        ParticleEffect effect;
        Resources::Load(name, effect);
    }
    for (const std::string& problem : log.lines) FAIL_CHECK(problem);
}
