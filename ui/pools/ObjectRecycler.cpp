/*
 * Lends out copies of one object, with the active flag as the only record of which are free, so a
 * copy that is switched off elsewhere is free as well. The list holds plain pointers to nodes that
 * the parent owns, so copies must not be destroyed while the recycler is in use.
 */
#include "ui/pools/ObjectRecycler.h"

#include <algorithm>

namespace quillow {

static bool IsFree(const Node* object)
{
    return !object->IsActiveSelf();
}

ObjectRecycler::ObjectRecycler(Node& objectToRecycle, int totalObjectsAtStart, Node& parent)
    : objectToRecycle(objectToRecycle),
      parent(parent)
{
    for (int i = 0; i < totalObjectsAtStart; ++i) AddCopy().SetActive(false);
}

Node& ObjectRecycler::NextFree()
{
    const auto free = std::ranges::find_if(objectList, IsFree);
    Node& object = free != objectList.end() ? **free : AddCopy();
    object.SetActive(true);
    TellChange();
    return object;
}

void ObjectRecycler::FreeObject(Node& object)
{
    object.SetActive(false);
    TellChange();
}

void ObjectRecycler::FreeAll()
{
    for (Node* object : objectList) object->SetActive(false);
}

Node& ObjectRecycler::AddCopy()
{
    return *objectList.emplace_back(&parent.AddChild(objectToRecycle.Copy()));
}

void ObjectRecycler::TellChange() const
{
    // With three copies and one of them in use, listeners get 2 and 3.
    onObjectRecyclerChanged.Raise(int(std::ranges::count_if(objectList, IsFree)), int(objectList.size()));
}

}  // namespace quillow
