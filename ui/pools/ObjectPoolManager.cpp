/*
 * Keeps idle copies of templates in named pools, outside the scene. Ownership moves with the
 * object: the pool's queue holds it while it waits, GetObject gives it to a parent in the scene,
 * and ReturnObject detaches it and queues it again. Each copy carries a PoolObject with the name
 * of its pool, by which it finds its way back. A pool must be set up by Init or RegisterPool
 * before objects can be had from it.
 */
#include "ui/pools/ObjectPoolManager.h"

#include "engine/data/Log.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

const Registered<ObjectPoolManager> registered("ObjectPoolManager");

// Tells which pool an object came from.
class PoolObject : public Component {
public:
    std::string poolName;
};

std::unique_ptr<Node> NewObject(const Template& model, std::string_view poolName)
{
    std::unique_ptr<Node> object = model.Copy();
    object->Add<PoolObject>().poolName = poolName;
    return object;
}

}  // namespace

void ObjectPoolingPresets::PresetPoolTemplate::Describe(Fields& fields)
{
    fields("name", name);
    fields("template", templateName);
    fields("initialCount", initialCount);
}

ObjectPoolManager::ObjectPoolManager() = default;
// Destroying the pools deletes nodes through unique_ptr, which needs the full type of Node,
// included here.
ObjectPoolManager::~ObjectPoolManager() = default;

void ObjectPoolManager::Init()
{
    for (const auto& preset : ObjectPoolingPresets::Instance().presets) {
        const std::string& name = preset.name.empty() ? preset.templateName : preset.name;
        const std::string& templateName = preset.templateName.empty() ? preset.name : preset.templateName;
        AddPool(name, Resources::GetTemplate(templateName), preset.initialCount);
    }
}

ObjectPoolManager::Pool* ObjectPoolManager::Find(std::string_view poolName)
{
    const auto found = pools.find(poolName);
    if (found != pools.end()) return &found->second;
    LogInfo("Unregistered pool. " + std::string(poolName));
    return nullptr;
}

bool ObjectPoolManager::AddPool(const std::string& poolName, Template model, int initialCount)
{
    if (Contains(poolName)) {
        LogInfo("Already registered pool.");
        return false;
    }
    // The pool has to be in the map before PreparePool, which looks it up by name.
    pools.emplace(poolName, Pool{std::move(model), {}});
    PreparePool(poolName, initialCount);
    return true;
}

bool ObjectPoolManager::RegisterPool(const std::string& poolName, Node& model, int initialCount)
{
    return AddPool(poolName, Template(model), initialCount);
}

void ObjectPoolManager::PreparePool(std::string_view poolName, int count)
{
    // Only waiting copies count, not those in use: with 2 idle and a count of 5, three are made.
    Pool* pool = Find(poolName);
    while (pool && int(pool->idle.size()) < count) pool->idle.push_back(NewObject(pool->model, poolName));
}

Node* ObjectPoolManager::GetObject(std::string_view poolName, Node* parent)
{
    Pool* pool = Find(poolName);
    if (!pool) return nullptr;
    std::unique_ptr<Node> object;
    if (pool->idle.empty()) {
        object = NewObject(pool->model, poolName);
    } else {
        object = std::move(pool->idle.front());
        pool->idle.pop_front();
    }
    Node& taken = (parent ? *parent : GetNode()).AddChild(std::move(object));
    // Objects come back in whatever active state they had, so they are switched on here.
    taken.SetActive(true);
    return &taken;
}

void ObjectPoolManager::ReturnObject(Node* object)
{
    if (!object) return;
    const auto* origin = object->Find<PoolObject>();
    // The name on the object may be that of a pool cleared in the meantime; such an object is
    // destroyed below.
    const auto found = origin ? pools.find(origin->poolName) : pools.end();
    if (found == pools.end()) {
        LogError(object->name + (origin ? " has not pool" : " Object is not pooling object"));
        return object->DestroyNow();
    }
    // An object that waits in a pool has no parent to give it up, so a second return ends here and
    // it isn't queued twice.
    std::unique_ptr<Node> own = object->Detach();
    if (!own) return LogError("Cannot add already pooled object!");
    // Done on return and not on the next use, so handles of the last user are cut off right away.
    own->Renew();
    found->second.idle.push_back(std::move(own));
}

void ObjectPoolManager::ClearPool(std::string_view poolName)
{
    // Idle objects leave through Discard first, since erasing the pool would delete them straight
    // from its queue.
    ClearPooledObjects(poolName);
    const auto found = pools.find(poolName);
    if (found != pools.end()) pools.erase(found);
}

void ObjectPoolManager::ClearAllPools()
{
    ClearAllPooledObjects();
    pools.clear();
}

void ObjectPoolManager::ClearPooledObjects(std::string_view poolName)
{
    const auto found = pools.find(poolName);
    if (found != pools.end()) Discard(found->second);
}

void ObjectPoolManager::ClearAllPooledObjects()
{
    for (auto& [name, pool] : pools) Discard(pool);
}

// Back in the scene they end like all others.
void ObjectPoolManager::Discard(Pool& pool)
{
    for (auto& object : std::exchange(pool.idle, {})) {
        // Switched off before it enters the scene, so it doesn't become active there just to be
        // destroyed.
        object->SetActive(false);
        GetNode().AddChild(std::move(object)).Destroy();
    }
}

}  // namespace quillow
