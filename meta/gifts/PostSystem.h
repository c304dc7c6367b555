#pragma once
#include <string>
#include <vector>

#include "engine/data/Event.h"
#include "foundation/DataRoot.h"

namespace quillow {

// The inbox: gifts that wait until the player takes them, such as lives that came while there was no room for more.
class PostSystem {
public:
    static constexpr size_t maxPosts = 14;

    static void Init();                // When the session begins.
    static std::vector<Post> Posts();  // What a newer version has sent stays there, unseen, until that one is back.

    // Posts of one item each. What finds no room is lost.
    static void AddPost(const std::string& itemId, int count, const std::string& message);
    // Takes a post out and gives the player what is in it. One that is gone already gives nothing.
    static void RemovePost(const Post& post);

    static inline Event<int> OnChangedPost;  // How many came or went.
};

}  // namespace quillow
