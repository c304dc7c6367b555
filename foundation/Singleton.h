// Bases of what exists once: `class Wallet : public Singleton<Wallet>`, then `Wallet::Instance()`.
#pragma once
#include "engine/data/Log.h"
#include "engine/scene/Node.h"

namespace quillow {

std::string FullTypeName(const std::type_info& type);
std::string TypeName(const std::type_info& type);  // Without what it is nested in.

// Made on first use, and never released.
template <class T>
class Singleton {
public:
    Singleton(const Singleton&) = delete;

    static T& Instance()
    {
        static T instance;
        return instance;
    }

protected:
    Singleton() = default;
};

// The one component of its class that a service works with: made when it is first needed, and there for all scenes.
template <class T>
T& OnlyOne()
{
    static Handle<T> only;
    if (!only) only = Node::Root().AddChild(TypeName(typeid(T))).template Add<T>();
    return *only.Get();
}

// A component that a scene brings along. The first one stays, with its object, when that scene goes; a second one
// removes itself.
template <class T>
class SingletonComponent : public Component {
public:
    // Without one in the scene, a temporary one is made.
    static T& Instance()
    {
        if (!instance) instance = Node::Root().FindInChildren<T>();
        if (!instance) {
            const std::string name = TypeName(typeid(T));
            LogWarning("No instance of " + name + ", a temporary one is created.");
            instance = Node::Root().AddChild("Temp Instance of " + name).template Add<T>();
        }
        return *instance.Get();
    }

    bool IsValid() const { return instance.Get() == this; }

protected:
    virtual void Init() {}
    virtual void LeaveScene()
    {
        Node* parent = GetNode().Parent();
        if (parent && !parent->Rect()) GetNode().SetParent(Node::Root(), Keep::WorldPlace);  // A canvas keeps its own.
    }

    void Created() override
    {
        if (instance && !IsValid()) {
            LogError("Destory for SingletonComponent");
            return GetNode().Remove(*this);
        }
        instance = static_cast<T*>(this);
        LeaveScene();
        Init();
    }
    void OnQuit() override { instance = nullptr; }

    static inline Handle<T> instance;
};

// Does one piece of work and is gone.
template <class T>
class AutoDisposableSingleton : public SingletonComponent<T> {
public:
    static void ExecuteOnce()
    {
        T& instance = SingletonComponent<T>::Instance();
        instance.StartRoutine(instance.CoExecuteAndDispose());
    }
    void Dispose()  // Whether or not the work is done.
    {
        this->instance = nullptr;
        this->GetNode().Destroy();
    }

protected:
    virtual Task<> DoExecute() { co_return; }
    void LeaveScene() override {}  // It goes with its scene.
    void OnQuit() override { Dispose(); }

private:
    Task<> CoExecuteAndDispose()
    {
        co_await DoExecute();
        Dispose();
    }
};

}  // namespace quillow
