#pragma once
#include <vector>

#include "engine/data/Event.h"
#include "engine/scene/Node.h"
#include "engine/scene/Template.h"

namespace quillow {

// Copies of one object below one parent. Those that are switched off are free.
class ObjectRecycler {
public:
    ObjectRecycler(Node& objectToRecycle, int totalObjectsAtStart, Node& parent = Node::Root());

    Node& NextFree();
    void FreeObject(Node& object);
    void FreeAll();  // Without a word.

    Event<int, int> onObjectRecyclerChanged;  // How many are free, of how many.

private:
    Node& AddCopy();
    void TellChange() const;

    Template objectToRecycle;
    Node& parent;
    std::vector<Node*> objectList;
};

}  // namespace quillow
