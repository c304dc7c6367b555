#pragma once
#include <map>
#include <string>

#include "engine/scene/Node.h"
#include "foundation/Singleton.h"

namespace quillow {

// Scene objects that are known by a name all over the game.
class WhiteBoard : public Singleton<WhiteBoard> {
public:
    void Write(const std::string& key, Node& node) { boards[key] = node; }
    void Erase(const std::string& key) { boards.erase(key); }

    // None when nobody wrote it or the object is gone.
    template <class T = Node>
    T* Read(const std::string& key) const
    {
        const auto found = boards.find(key);
        return found != boards.end() ? FindIn<T>(found->second.Get()) : nullptr;
    }

private:
    std::map<std::string, Handle<Node>> boards;
};

}  // namespace quillow
