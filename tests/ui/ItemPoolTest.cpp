/*
 * Checks three ways of using objects again: ItemPool hands out nodes built from templates by name,
 * ObjectRecycler copies one given node, and SimplePool keeps plain objects by type. Game loop
 * steps stand between a return and the next request where a case needs them, because an item given
 * back by Abandon is free only from the next frame on, while AbandonImmediate frees it at once.
 */
#include <doctest/doctest.h>

#include "engine/scene/GameLoop.h"
#include "tests/AssetFolder.h"
#include "tests/QuietLog.h"
#include "ui/pools/ItemPool.h"
#include "ui/pools/ObjectRecycler.h"
#include "ui/pools/SimplePool.h"

using namespace quillow;

namespace {

struct Pool : AssetFolder {
    Pool()
    {
        // The ItemRecycler component is what makes a template an item; Plain has none and is
        // refused further down.
        Write("templates/Mark.json", R"({ "components": [{ "type": "ItemRecycler" }] })");
        Write("templates/Plain.json", "{}");
    }
};

}  // namespace

TEST_CASE_FIXTURE(Pool, "an item can be had again from the next frame on, or at once when asked")
{
    Node* first = ItemPool::GetItem("Mark");
    GameLoop::Step();
    ItemPool::Abandon(*first);
    Node* second = ItemPool::GetItem("mark");
    CHECK(second != first);
    GameLoop::Step();
    // The same node comes back, yet a handle taken before no longer finds it, so an old holder
    // cannot reach into the item's next use.
    const Handle<Node> known = first;
    CHECK(ItemPool::GetItem("MARK") == first);
    CHECK_FALSE(known);
    ItemPool::AbandonImmediate(*second);
    CHECK(ItemPool::GetItem("Mark") == second);
}

TEST_CASE_FIXTURE(Pool, "an item taken again in the frame in which it came back stays in use")
{
    Node* item = ItemPool::GetItem("Mark");
    Node& owner = Node::Root().AddChild("Owner");
    ItemPool::Abandon(*item);
    // The first call leaves a return pending, the second completes it at once. The two steps below
    // give a leftover return the time to pull the item away from its new owner.
    ItemPool::AbandonImmediate(*item);
    REQUIRE(ItemPool::GetItem("Mark", &owner) == item);
    GameLoop::Steps(2);
    CHECK(ItemPool::IsOccupied(*item));
    CHECK(item->Parent() == &owner);
    CHECK(ItemPool::GetItem("Mark") != item);
}

TEST_CASE_FIXTURE(Pool, "warming up makes what is missing, and a clear ends all")
{
    Node& owner = Node::Root().AddChild("Owner");
    const Handle<Node> used = ItemPool::GetItem("Mark", &owner);
    ItemPool::WarmUpItem("Mark", 3);
    ItemPool::WarmUpItem("Mark", 3);
    CHECK(ItemPool::GetUsingItems("Mark") == std::vector{used.Get()});
    CHECK(ItemPool::GetItem("Mark")->name == "Mark_0");
    CHECK(ItemPool::GetItem("Mark")->name == "Mark_1");
    CHECK(ItemPool::GetUsingItems<ItemRecycler>().size() == 3);
    // The owner takes its item along, so 2 of the 3 in use remain. The pool still lists the lost
    // one, which is why the clear logs a line for it.
    owner.DestroyNow();
    CHECK(ItemPool::GetUsingItems().size() == 2);
    const HeardLog log;
    ItemPool::Clear();
    CHECK(log.lines == std::vector<std::string>{"Object is already destroyed: mark"});
    GameLoop::Step();
    CHECK_FALSE(ItemPool::Contains("Mark"));
    CHECK(Node::Root().FindAllInChildren<ItemRecycler>(Inactive::Include).empty());
}

TEST_CASE_FIXTURE(Pool, "what is no item is refused")
{
    CHECK_FALSE(ItemPool::GetItem("Plain"));
    CHECK_FALSE(ItemPool::GetItem("Nothing"));
    Node& stranger = Node::Root().AddChild("Stranger");
    ItemPool::Abandon(stranger);
    CHECK(stranger.IsActive());
}

TEST_CASE_FIXTURE(Pool, "items have a folder of their own, and stay while somebody wants to keep them")
{
    Write("settings/ItemPoolSetting.json", R"({ "templates": ["Mark"], "templatePath": "items" })");
    Write("templates/items/Star.json", R"({ "components": [{ "type": "ItemRecycler" }] })");
    CHECK(ItemPool::Contains("mark"));
    const Handle<Node> star = ItemPool::GetItem("Star");
    REQUIRE(star);
    ItemPool::keepsItems = true;
    ItemPool::Clear();
    GameLoop::Step();
    CHECK(star);
    // keepsItems holds back a plain Clear, but not a forced one.
    ItemPool::ClearPool(ItemPool::Force::Yes);
    GameLoop::Step();
    CHECK_FALSE(star);
    CHECK(ItemPool::Contains("star"));
}

TEST_CASE("a recycler copies its object when none is free, and tells")
{
    Node& ball = Node::Root().AddChild("Ball");
    ObjectRecycler recycler(ball, 1);
    std::string told;
    const auto hearing = recycler.onObjectRecyclerChanged.Subscribe(
        [&](int available, int total) { told += std::to_string(available) + "/" + std::to_string(total) + " "; });
    Node& first = recycler.NextFree();
    CHECK(recycler.NextFree().IsActive());
    recycler.FreeObject(first);
    CHECK(&recycler.NextFree() == &first);
    recycler.FreeAll();
    CHECK_FALSE(first.IsActive());
    // Taking the only one leaves 0 of 1, the copy makes it 0 of 2, giving one back 1 of 2, and
    // taking that again 0 of 2. FreeAll adds no entry.
    CHECK(told == "0/1 0/2 1/2 0/2 ");
}

TEST_CASE("plain objects come back in their order, under the type that they are returned as")
{
    struct Shape {
        virtual ~Shape() = default;
        int corners = 0;
    };
    struct Square : Shape {};
    const auto square = SimplePool::GetObject<Square>();
    square->corners = 4;
    SimplePool::ReturnObject<Shape>(square);
    SimplePool::ReturnObject(std::make_shared<Shape>());
    // The square with 4 corners lies under Shape, so a request for Square gets another object with
    // 0.
    CHECK(SimplePool::GetObject<Square>()->corners == 0);
    CHECK(SimplePool::GetObject<Shape>() == square);
    SimplePool::Clear();
    CHECK(SimplePool::GetObject<Shape>()->corners == 0);
    CHECK(SimplePool::GetObject(typeid(Square)));
    CHECK_FALSE(SimplePool::GetObject(typeid(SimplePool)));
}
