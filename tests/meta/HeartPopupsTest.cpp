/*
 * Checks the popups that sell lives and tools and the inbox that holds gifts, as the player sees
 * them. A test first sets what the player owns, opens a popup and taps by text command, then
 * compares the texts in the scene with the wallet and the inbox. Popups need frames to open, to
 * follow a change and to close, so looking too early would find the old state.
 */
#include <doctest/doctest.h>

#include "board/BlockTypes.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "meta/HeartStorePopup.h"
#include "meta/HeartSystem.h"
#include "meta/Tool.h"
#include "meta/Wallet.h"
#include "meta/gifts/PostSystem.h"
#include "scripting/SceneView.h"
#include "tests/PlayedGame.h"
#include "ui/PopupManager.h"

using namespace quillow;

namespace {

struct Session : PlayedGame {
    // Brings an item to exactly this count, whatever the wallet held before: with five lives and a
    // count of 2 it uses three, with one it gains one, and with two it does nothing.
    static void Own(const char* item, int count)
    {
        const int owned = Wallet::GetItemCount(item);
        if (owned > count) Wallet::Use(item, owned - count, "test");
        if (owned < count) Wallet::Gain(item, count - owned, "test");
    }
    // Sets the lives before the popup is shown, as they decide what it offers. The frames
    // afterwards let it open before a test looks at it.
    void OpenStore(int hearts, HeartStorePopup::FREE_HEART_TYPE free = HeartStorePopup::FREE_HEART_TYPE::INBOX)
    {
        Own("heart", hearts);
        PopupManager::Show("HeartStorePopup", HeartStorePopup::Param{free});
        Do("frames 75");
    }
    static constexpr auto Text = SceneView::TextOf;
};

}  // namespace

TEST_CASE_FIXTURE(Session, "the heart store sells all lives that are missing, and only those")
{
    const int price = 3 * HeartStorePopup::HEART_PRICE;
    // One coin too few for the three missing lives. The button still shows the full price but is
    // dimmed, and a tap on it must change nothing.
    Own("coin", price - 1);
    OpenStore(2);
    CHECK(Text("HeartStorePopup/Body/Content/Buy/Look/Price") == std::to_string(price));
    CHECK(Text("HeartStorePopup/Body/Content/Buy/Look/Text") == "+3");
    CHECK(SceneView::Find("HeartStorePopup/Body/Content/Buy/Look/Slab")->Find<Image>()->color.a < 1);
    Do("tap HeartStorePopup/Body/Content/Buy\nframes 30");
    CHECK(Wallet::GetItemCount("heart") == 2);
    Own("coin", price);
    Do("tap HeartStorePopup/Body/Content/Buy\nuntil gone HeartStorePopup");
    CHECK(HeartSystem::IsMax());
    CHECK(Wallet::GetItemCount("coin") == 0);
    // With full lives there is nothing to sell, so the button is gone and the time reads MAX.
    OpenStore(5);
    CHECK_FALSE(SceneView::Find("HeartStorePopup/Body/Content/Buy"));
    CHECK(Text("HeartStorePopup/Body/Content/Text") == "Next life in:");
    CHECK(Text("HeartStorePopup/Body/Content/Time") == "MAX");
}

TEST_CASE_FIXTURE(Session, "the heart store offers what is missing when it is bought, not when it was opened")
{
    Own("coin", 1000);
    OpenStore(2);
    Own("heart", 4);  // Time has brought two.
    // The store is open while the lives go from two to four. Its offer has to shrink from three
    // lives to one, and the price with it.
    Do("frames 75");
    CHECK(Text("HeartStorePopup/Body/Content/Buy/Look/Text") == "+1");
    CHECK(Text("HeartStorePopup/Body/Content/Buy/Look/Price") == std::to_string(HeartStorePopup::HEART_PRICE));
    Do("tap HeartStorePopup/Body/Content/Buy\nframes 60");
    CHECK(Text("HeartStorePopup/Body/Content/Buy/Look/Text") == "+1");  // Until it has arrived.
    Do("until gone HeartStorePopup");
    OpenStore(4);
    // The last missing life arrives while the store is open, so the button has to disappear from
    // it.
    Own("heart", 5);
    Do("frames 75");
    CHECK_FALSE(SceneView::Find("HeartStorePopup/Body/Content/Buy"));
}

TEST_CASE_FIXTURE(Session, "the heart store takes a life out of the inbox for who has none")
{
    PostSystem::AddPost("heart", 2, "Package Reward");
    // The inbox button needs two things at once: a store opened for the inbox, and no life left.
    // This opening lacks the first, the next one the second, and the third has both.
    OpenStore(0, HeartStorePopup::FREE_HEART_TYPE::VIDEO);
    CHECK_FALSE(SceneView::Find("HeartStorePopup/Body/Content/Inbox"));
    Do("tap HeartStorePopup/Body/Close\nuntil gone HeartStorePopup");
    OpenStore(1);
    CHECK_FALSE(SceneView::Find("HeartStorePopup/Body/Content/Inbox"));
    Do("tap HeartStorePopup/Body/Close\nuntil gone HeartStorePopup");
    OpenStore(0);
    Do("tap HeartStorePopup/Body/Content/Inbox\nuntil gone HeartStorePopup");
    CHECK(HeartSystem::HeartCount() == 1);
    // Of the two posts one was taken and the other waits on, although there would be room for it.
    CHECK(PostSystem::Posts().size() == 1);
}

TEST_CASE_FIXTURE(Session, "the heart store gives a life for a video that was watched to its end")
{
    Do("frames 200");  // Until one is loaded.
    OpenStore(3);
    Do("tap HeartStorePopup/Body/Content/Free\nuntil AdFilm\nuntil gone HeartStorePopup 3000");
    CHECK(HeartSystem::HeartCount() == 4);
}

TEST_CASE_FIXTURE(Session, "the item store sells three for their price, and closes")
{
    const int price = Tool::Of(UseItem::ROW).price;
    // One coin short, so the tap must neither sell nor close; the texts of the popup are read
    // after it.
    Own("coin", price - 1);
    OpenStore(2);
    PopupManager::Show("ItemStorePopup", UseItem::ROW);
    Do("tap ItemStorePopup/Body/Content/Buy\nframes 30");
    CHECK(Text("ItemStorePopup/Body/Content/Text") == "Destroy every tiles in a row!");
    CHECK(Text("ItemStorePopup/Body/Content/Buy/Look") == std::to_string(price));
    CHECK(Wallet::GetItemCount("item_row") == 0);
    // Money for two purchases: what remains shows that the price was taken once for all three
    // items, not once for each.
    Own("coin", 2 * price);
    Do("tap ItemStorePopup/Body/Content/Buy\nuntil gone ItemStorePopup");
    CHECK(Wallet::GetItemCount("item_row") == 3);
    CHECK(Wallet::GetItemCount("coin") == price);
    CHECK(SceneView::Find("PlayPopupOverlay"));  // The popup below has counters, too.
}

TEST_CASE_FIXTURE(Session, "the inbox holds so many posts and gives one at a time, while there is room for lives")
{
    int change = 0;
    const auto changing = PostSystem::OnChangedPost.Subscribe([&](int count) { change = count; });
    PostSystem::AddPost("heart", 12, "Package Reward");
    PostSystem::AddPost("heart", 3, "Package Reward");
    // 12 and 3 lives would make 15 posts, but the inbox stops at 14. The listener still hears 3,
    // the number that was to be added, not the two that fitted.
    CHECK(PostSystem::Posts().size() == 14);
    CHECK(change == 3);

    // Room for a single life: the first post can be taken, the second is refused with a message
    // and stays where it is.
    Own("heart", 4);
    PopupManager::Show("InboxPopup");
    Do("frames 75");
    CHECK(Text("000.Post/Text") == "From : Package Reward");
    CHECK_FALSE(SceneView::Find("InboxPopup/Body/Content/Empty"));
    Do("tap 000.Post/Take\nuntil RewardAnimPopup\nuntil gone RewardAnimPopup\nframes 30");
    CHECK(HeartSystem::IsMax());
    CHECK(PostSystem::Posts().size() == 13);
    Do("tap 000.Post/Take\nframes 20");
    CHECK(Text("Messages/Message/Text") == "Your lives are full");
    CHECK(PostSystem::Posts().size() == 13);

    PostSystem::RemovePost({"Package Reward", "coin", 1});  // There is none.
    CHECK(PostSystem::Posts().size() == 13);
    while (!PostSystem::Posts().empty()) PostSystem::RemovePost(PostSystem::Posts().front());
    // The popup is still open and has to follow the inbox, so its first row goes with the last
    // post.
    CHECK_FALSE(SceneView::Find("000.Post"));
}
