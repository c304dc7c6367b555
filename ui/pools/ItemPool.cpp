/*
 * Lends out copies of templates by name and takes them back for reuse. GetItem makes an item
 * OCCUPIED, Abandon makes it ABANDONED, and Prepare, run by LateUpdate or at once by
 * AbandonImmediate, hangs it below the pool and makes it PREPARED again. The pool's list keeps
 * handles to its items in all these states, so one that is destroyed elsewhere leaves an empty
 * handle, which GetPool removes.
 */
#include "ui/pools/ItemPool.h"

#include <algorithm>

#include "engine/data/AtReset.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Template.h"
#include "foundation/Debugger.h"
#include "foundation/TextExtension.h"

namespace quillow {
namespace {

const Registered<ItemRecycler> itemRecycler("ItemRecycler");
const AtReset atReset([] { ItemPool::keepsItems = false; });

// Null for an object that is no item, so callers check the result even after the assertion.
ItemRecycler* FindRecycler(const Node& item)
{
    auto* recycler = item.Find<ItemRecycler>();
    Debugger::Assert(recycler, item.name + " is not 'ItemRecycler' item");
    return recycler;
}

}  // namespace

Node* ItemPool::GetItem(const std::string& itemName, Node* parent)
{
    PoolInfo* pool = Instance().GetPool(itemName);
    if (!pool) return nullptr;
    ItemRecycler* idle = FindIdle(pool->pooledObjects);
    ItemRecycler& item = idle ? *idle : Instance().NewItem(*pool);
    // The parent comes before Reset, so that by default the item is switched on in its new place.
    // Without a parent it stays below the pool.
    if (parent) item.GetNode().SetParent(*parent, Keep::WorldPlace);
    item.Reset();
    item.state = RecycleState::OCCUPIED;
    return &item.GetNode();
}

void ItemPool::Abandon(Node& item)
{
    ItemRecycler* recycler = FindRecycler(item);
    if (!recycler) return;
    // This state keeps FindIdle from handing the item out again before LateUpdate has prepared it.
    recycler->state = RecycleState::ABANDONED;
    Instance().prepareQueue.emplace_back(recycler);
    recycler->Release();
}

void ItemPool::AbandonImmediate(Node& item)
{
    ItemRecycler* recycler = FindRecycler(item);
    if (!recycler) return;
    recycler->Release();
    Instance().Prepare(*recycler);
}

void ItemPool::LateUpdate()
{
    // The queue is emptied first, so the loop never runs over a list that grows. An item that was
    // destroyed, prepared or taken again since it was queued is skipped.
    for (const auto& item : std::exchange(prepareQueue, {}))
        if (item && item->state == RecycleState::ABANDONED) Prepare(*item.Get());
}

void ItemPool::Prepare(ItemRecycler& item)
{
    item.GetNode().SetParent(GetNode(), Keep::WorldPlace);
    item.state = RecycleState::PREPARED;
}

bool ItemPool::IsOccupied(const Node& item)
{
    const ItemRecycler* recycler = FindRecycler(item);
    return recycler && recycler->state == RecycleState::OCCUPIED;
}

bool ItemPool::Contains(const std::string& itemName)
{
    return Instance().poolInfos.contains(ToLower(itemName));
}

void ItemPool::WarmUpItem(const std::string& itemName, int count)
{
    PoolInfo* pool = Instance().GetPool(itemName);
    // Counts the items that exist, not the idle ones: with 2 there and a count of 5, three are
    // made, with the endings "_0" to "_2".
    for (int i = 0; pool && std::ssize(pool->pooledObjects) < count; ++i) {
        ItemRecycler& item = Instance().NewItem(*pool);
        item.GetNode().name = itemName + "_" + std::to_string(i);
        // A new item is PREPARED already, but by default it counts as idle only once it is
        // switched off.
        item.Release();
    }
}

std::vector<Node*> ItemPool::GetUsingItems(const std::string& itemName)
{
    std::vector<Node*> found;
    for (const auto& [key, pool] : Instance().poolInfos) {
        if (!itemName.empty() && key != ToLower(itemName)) continue;
        for (const auto& item : pool.pooledObjects)
            if (item && !item->IsPrepared()) found.push_back(&item->GetNode());
    }
    return found;
}

void ItemPool::Clear(Force force)
{
    if (keepsItems && force == Force::No) return;
    ClearPool(force);
    Instance().poolInfos.clear();
}

void ItemPool::ClearPool(Force force)
{
    if (keepsItems && force == Force::No) return;
    // The pools themselves stay, so the next GetItem copies from the known template.
    for (auto& [key, pool] : Instance().poolInfos)
        for (const auto& item : std::exchange(pool.pooledObjects, {})) {
            if (!item) LogError("Object is already destroyed: " + key);
            if (item) item->GetNode().Destroy();
        }
}

void ItemPool::Init()
{
    for (const std::string& name : ItemPoolSetting::Instance().templates) AddPool(name);
}

ItemPool::PoolInfo* ItemPool::GetPool(const std::string& itemName)
{
    const std::string key = ToLower(itemName);
    if (const auto found = poolInfos.find(key); found != poolInfos.end()) {
        // FindIdle follows the handles unchecked, so the empty ones must go first. WarmUpItem also
        // relies on this for its count.
        std::erase_if(found->second.pooledObjects, [](const auto& item) { return !item; });
        return &found->second;
    }
    const std::string& folder = ItemPoolSetting::Instance().templatePath;
    PoolInfo* pool = AddPool(folder.empty() ? itemName : folder + "/" + itemName);
    Debugger::Assert(pool, "Can't find item - " + itemName);
    return pool;
}

ItemPool::PoolInfo* ItemPool::AddPool(const std::string& templateName)
{
    const bool isLocated = Resources::HasTemplate(templateName);
    Debugger::Assert(isLocated, templateName + " is not located");
    if (!isLocated) return nullptr;
    const Template& model = Resources::GetTemplate(templateName);
    // Makes a whole copy just to look for the component, and drops it at once.
    const bool isItem = model.Copy()->Find<ItemRecycler>();
    Debugger::Assert(isItem, templateName + " has not 'ItemRecycler'");
    // "Tools/Button" gives "button". Without a slash, npos + 1 wraps round to 0 and the whole name
    // is used.
    const std::string key = ToLower(templateName.substr(templateName.rfind('/') + 1));
    // When the key is there already, emplace leaves that pool as it is and returns it.
    return isItem ? &poolInfos.emplace(key, PoolInfo{&model, {}}).first->second : nullptr;
}

// Those who knew the item before find it gone.
ItemRecycler* ItemPool::FindIdle(Items& items)
{
    const auto idle = std::ranges::find_if(items, [](const auto& item) { return item->IsPrepared(); });
    if (idle == items.end()) return nullptr;
    // Renew cuts off the handle in this list too, so the pointer is taken before and a new handle
    // stored after.
    ItemRecycler* item = idle->Get();
    item->GetNode().Renew();
    *idle = item;
    return item;
}

ItemRecycler& ItemPool::NewItem(PoolInfo& pool)
{
    auto& item = *GetNode().AddChild(pool.model->Copy()).Find<ItemRecycler>();
    pool.pooledObjects.emplace_back(item);
    return item;
}

}  // namespace quillow
