/*
 * Keeps the inbox in the saved game data and changes it together with the wallet. Adding and
 * removing each save inside the callback of the grant, and raise OnChangedPost afterwards, so that
 * listeners read the new list.
 */
#include "meta/gifts/PostSystem.h"

#include <algorithm>

#include "foundation/Debugger.h"
#include "foundation/Root.h"
#include "meta/CoinwickInstance.h"
#include "meta/ItemLog.h"
#include "meta/Wallet.h"
#include "meta/rewards/GiveRewards.h"

namespace quillow {

void PostSystem::Init()
{
    DataRoot* data = Root::Data();
    if (!data) return;
    Debugger::Debug("----- PostSystem Init");
    data->gamedata.Record().postSystem.isGiven = true;
    data->gamedata.SaveContext();
    Debugger::Debug("----- PostSystem Init Complete!");
}

std::vector<Post> PostSystem::Posts()
{
    DataRoot* data = Root::Data();
    if (!data) return {};
    std::vector<Post> posts = data->gamedata.Record().postSystem;
    // Works on a copy: posts with an unknown item stay in the saved data.
    std::erase_if(posts, [](const Post& post) { return !CoinwickInstance::GetInventoryItemByID(post.itemId); });
    return posts;
}

void PostSystem::AddPost(const std::string& itemId, int count, const std::string& message)
{
    DataRoot* data = Root::Data();
    if (!data) return;
    auto& posts = data->gamedata.Record().postSystem;
    Wallet::Grant([&] {
        posts.isGiven = true;
        // The room is measured again for each post, without the unseen ones. With 12 in sight and
        // a count of 5, two are added.
        for (int i = 0; i < count && Posts().size() < maxPosts; ++i) posts.push_back({message, itemId, 1});
        data->gamedata.SaveContext();
    });
    OnChangedPost.Raise(count);
}

void PostSystem::RemovePost(const Post& post)
{
    DataRoot* data = Root::Data();
    if (!data) return;
    auto& posts = data->gamedata.Record().postSystem;
    const auto found = std::ranges::find(posts, post);
    if (found == posts.end()) return;
    const Post taken = *found;
    // The callback uses the iterator, so nothing may change the list before it runs. `taken` is a
    // copy because the erased post is still needed for the event.
    GiveRewards({{taken.itemId, taken.itemCount}}, {.where = WHERE::LIFE, .inWallet = taken.message.c_str()}, [&] {
        posts.erase(found);
        data->gamedata.SaveContext();
    });
    OnChangedPost.Raise(-taken.itemCount);
}

}  // namespace quillow
