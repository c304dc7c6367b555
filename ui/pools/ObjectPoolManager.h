#pragma once
#include <deque>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/scene/Template.h"
#include "foundation/Singleton.h"
#include "foundation/SingletonScriptable.h"

namespace quillow {

// The pools that are there from the start.
struct ObjectPoolingPresets : SingletonScriptable<ObjectPoolingPresets> {
    struct PresetPoolTemplate {
        std::string name, templateName;  // One may be left out: both are the same then.
        int initialCount = 1;            // Copies that wait from the start.
        void Describe(Fields& fields);
    };

    static constexpr auto path = "ObjectPoolingPresets";
    void Describe(Fields& fields) { fields("presets", presets); }

    std::vector<PresetPoolTemplate> presets;
};

// Hands out copies of templates by the name of their pool and takes them back, so that nothing is built while the board
// is busy. An object taken again is another object to old handles.
class ObjectPoolManager : public SingletonComponent<ObjectPoolManager> {
public:
    ObjectPoolManager();
    ~ObjectPoolManager() override;

    // Active, and with the local place that it had. Without a parent it hangs below the manager.
    // Null, with a log line, when there is no such pool.
    Node* GetObject(std::string_view poolName, Node* parent = nullptr);
    template <class T>
    T* GetObject(std::string_view poolName, Node* parent = nullptr)
    {
        Node* object = GetObject(poolName, parent);
        return object ? object->Find<T>() : nullptr;
    }
    void ReturnObject(Node* object);  // One that no pool knows is destroyed.

    // The pool keeps a copy of the model. False: the name is taken.
    bool RegisterPool(const std::string& poolName, Node& model, int initialCount = 0);
    void PreparePool(std::string_view poolName, int count);  // At least so many will wait there.
    bool Contains(std::string_view poolName) const { return pools.find(poolName) != pools.end(); }

    // There is none of that name until one is registered. Objects still out are destroyed on return.
    void ClearPool(std::string_view poolName);
    void ClearAllPools();
    void ClearPooledObjects(std::string_view poolName);
    void ClearAllPooledObjects();

private:
    struct Pool {
        Template model;
        std::deque<std::unique_ptr<Node>> idle;  // The one that waits longest is taken first.
    };

    void Init() override;
    void Destroyed() override { ClearAllPools(); }
    void Discard(Pool& pool);
    Pool* Find(std::string_view poolName);
    bool AddPool(const std::string& poolName, Template model, int initialCount);

    std::map<std::string, Pool, std::less<>> pools;
};

}  // namespace quillow
