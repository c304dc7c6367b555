// Keeps objects of the developer tools for reuse. An item is known by the name of its template, in any case.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "foundation/Singleton.h"
#include "foundation/SingletonScriptable.h"
#include "ui/pools/ItemRecycler.h"

namespace quillow {

class Template;

// Items that are known from the start, and where the others are looked for.
struct ItemPoolSetting : SingletonScriptable<ItemPoolSetting> {
    static constexpr auto path = "ItemPoolSetting";
    void Describe(Fields& fields)
    {
        fields("templates", templates);
        fields("templatePath", templatePath);
    }

    std::vector<std::string> templates;
    std::string templatePath;  // A folder of the templates. Empty: the first.
};

class ItemPool : public SingletonComponent<ItemPool> {
public:
    // With a parent it keeps its place in the world. Null, with a log line, without a template that has an
    // ItemRecycler.
    static Node* GetItem(const std::string& itemName, Node* parent = nullptr);
    template <class T>
    static T* GetItem(const std::string& itemName, Node* parent = nullptr)
    {
        return FindIn<T>(GetItem(itemName, parent));
    }

    static void Abandon(Node& item);           // It can be had again from the next frame on.
    static void AbandonImmediate(Node& item);  // It can be had again at once.
    static bool IsOccupied(const Node& item);

    static bool Contains(const std::string& itemName);               // Once it was asked for.
    static void WarmUpItem(const std::string& itemName, int count);  // So many exist afterwards, in use or not.
    static std::vector<Node*> GetUsingItems(const std::string& itemName = {});  // Of all kinds without a name.
    template <class T>
    static std::vector<T*> GetUsingItems(const std::string& itemName = {})  // Those that have the component.
    {
        std::vector<T*> found;
        for (Node* item : GetUsingItems(itemName))
            if (T* component = item->Find<T>()) found.push_back(component);
        return found;
    }

    // Both destroy all items, those in use too. `Clear` also forgets the templates.
    enum class Force { No, Yes };
    static void Clear(Force force = Force::No);
    static void ClearPool(Force force = Force::No);
    static inline bool keepsItems = false;  // Then only force clears.

private:
    using Items = std::vector<Handle<ItemRecycler>>;
    struct PoolInfo {
        const Template* model;
        Items pooledObjects;  // All that were made, in order.
    };

    void Init() override;
    void LateUpdate() override;
    PoolInfo* GetPool(const std::string& itemName);
    PoolInfo* AddPool(const std::string& templateName);
    static ItemRecycler* FindIdle(Items& items);
    ItemRecycler& NewItem(PoolInfo& pool);
    void Prepare(ItemRecycler& item);

    std::map<std::string, PoolInfo> poolInfos;  // By the name in lower case.
    Items prepareQueue;                         // Given back in this frame.
};

}  // namespace quillow
