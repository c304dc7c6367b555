#include <doctest/doctest.h>

#include "engine/scene/GameLoop.h"
#include "tests/AssetFolder.h"
#include "ui/ItemPool.h"

using namespace quillow;

namespace {

struct Pool : AssetFolder {
    Pool()
    {
        Write("templates/Mark.json", R"({ "components": [{ "type": "ItemRecycler" }] })");
        Write("templates/Plain.json", "{}");
    }
    ~Pool() { GameLoop::Reset(); }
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
    CHECK(ItemPool::GetUsingItems().size() == 3);
    owner.DestroyNow();
    CHECK(ItemPool::GetUsingItems().size() == 2);
    ItemPool::Clear();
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
