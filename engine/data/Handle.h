// Handles: borrowed references that know whether their object still exists.
#pragma once
#include <cstdint>
#include <memory>

namespace quillow {

// An object that handles can refer to.
class Tracked {
public:
    Tracked() : instanceId(++lastInstanceId) {}
    Tracked(const Tracked&) = delete;
    Tracked& operator=(const Tracked&) = delete;
    virtual ~Tracked() = default;

    int InstanceId() const { return instanceId; }

    // From now on the object counts as another one: handles given out before find it gone.
    virtual void Renew()
    {
        instanceId = ++lastInstanceId;
        if (life) *life = instanceId;
    }

private:
    template <class T>
    friend class Handle;
    const std::shared_ptr<int>& Life() const
    {
        if (!life) life = std::make_shared<int>(instanceId);
        return life;
    }

    mutable std::shared_ptr<int> life;  // The present id. Made with the first handle, gone with the object.
    int instanceId;
    static inline int lastInstanceId = 0;
};

template <class T>
class Handle {
public:
    Handle() = default;
    Handle(T* object) : object(object)
    {
        if (!object) return;
        const auto& shared = static_cast<const Tracked*>(object)->Life();
        life = shared;
        presentId = shared.get();
        instanceId = *presentId;
    }
    Handle(T& object) : Handle(&object) {}

    T* Get() const { return object && !life.expired() && *presentId == instanceId ? object : nullptr; }
    T* GetRenewed() const { return object && !life.expired() ? object : nullptr; }  // Also when it counts as another.
    bool IsSet() const { return object; }  // Whether it ever referred to something, gone or not.
    explicit operator bool() const { return Get(); }
    T* operator->() const { return Get(); }
    friend bool operator==(const Handle& a, const Handle& b) { return a.Get() == b.Get(); }

private:
    T* object = nullptr;
    std::weak_ptr<const int> life;
    const int* presentId = nullptr;  // Valid as long as `life` is.
    int instanceId = 0;
};

}  // namespace quillow
