/*
 * Checks that ObjectPoolManager hands out copies of a registered model, takes them back and
 * destroys what it has no pool for. Pools registers one small pool per case, whose objects carry a
 * Counter, so that the cases can tell a waiting object from a destroyed one.
 */
#include <doctest/doctest.h>

#include "board/BlockKinds.h"
#include "engine/scene/Node.h"
#include "tests/QuietLog.h"
#include "ui/pools/ObjectPoolManager.h"

using namespace quillow;

namespace {

// Shared by all cases, hence set back by the fixture.
int destroyed = 0;
class Counter : public Component {
    void Destroyed() override { ++destroyed; }
};
const Registered<Counter> counter("PoolTestCounter");

struct Pools {
    Pools()
    {
        // The model is a local and ends with the constructor, while the pool goes on giving out
        // objects made from it.
        Node model("Ball");
        model.Add<Counter>();
        manager = &Node::Root().AddChild("Pools").Add<ObjectPoolManager>();
        manager->RegisterPool("TestBall", model);
        destroyed = 0;
    }

    QuietLog quiet;
    ObjectPoolManager* manager;
};

}  // namespace

TEST_CASE_FIXTURE(Pools, "an object taken again is a new one to those who knew it")
{
    Node* ball = manager->GetObject("TestBall");
    const Handle<Counter> known = ball->Find<Counter>();
    manager->ReturnObject(ball);
    CHECK_FALSE(ball->IsActive());
    CHECK(manager->GetObject("TestBall") == ball);
    CHECK(ball->IsActive());
    CHECK_FALSE(known);
}

TEST_CASE_FIXTURE(Pools, "an object comes back once only")
{
    Node* ball = manager->GetObject("TestBall");
    manager->ReturnObject(ball);
    manager->ReturnObject(ball);
    // Had the second return been filed too, both requests would get the same ball.
    CHECK(manager->GetObject("TestBall") != manager->GetObject("TestBall"));
}

TEST_CASE_FIXTURE(Pools, "what no pool knows is destroyed on return")
{
    Node* stranger = &Node::Root().AddChild("Stranger");
    const Handle<Node> strangerHandle = stranger;
    Node* ball = manager->GetObject("TestBall");
    // The pool goes while its ball is still out, so the ball is as unknown on return as the
    // stranger. Only the ball carries a Counter, hence the count of 1.
    manager->ClearPool("TestBall");
    manager->ReturnObject(stranger);
    manager->ReturnObject(ball);
    CHECK_FALSE(strangerHandle);
    CHECK(destroyed == 1);
    CHECK_FALSE(manager->GetObject("TestBall"));
    CHECK_FALSE(manager->GetObject("GreenButton"));  // A template, but no pool.
    manager->ClearAllPools();
    CHECK_FALSE(manager->GetObject("CoinText"));
}

TEST_CASE_FIXTURE(Pools, "every look of a block has its pool from the start")
{
    // Kinds without a view need no pool and are skipped.
    for (const KindRow& kind : BlockKinds::All())
        if (kind.view)
            CHECK_MESSAGE(manager->Contains(kind.view), kind.view, " is no pool of ObjectPoolingPresets.json");
}

TEST_CASE_FIXTURE(Pools, "waiting objects end with the pools")
{
    manager->ReturnObject(manager->GetObject("TestBall"));
    manager->GetNode().DestroyNow();
    CHECK(destroyed == 1);
}
