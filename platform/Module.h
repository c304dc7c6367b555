// The modules that the platform starts, one after another, in the order in which they were added.
#pragma once
#include <memory>

#include "engine/data/Handle.h"
#include "platform/AsyncUtility.h"

namespace quillow {

class IModuleContext : public Tracked {
public:
    virtual void Initialize() = 0;
};

class Module {
public:
    // They live as long as the game.
    template <class T>
    static T& AddModuleContext()
    {
        auto context = std::make_unique<T>();
        T& added = *context;
        Add(std::move(context));
        return added;
    }
    static void RemoveAll();

    static Task<> InitAsync(Progress progress);

private:
    static void Add(std::unique_ptr<IModuleContext> context);
};

}  // namespace quillow
