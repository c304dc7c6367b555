// What screens implement so that the older scene director can lead them. The hooks with an empty body may be left out.
#pragma once
#include "engine/scene/Node.h"
#include "ui/ScreenValue.h"

namespace quillow::legacy {

class IHandlerBase {
public:
    virtual void DoDataExchange() {}  // Brings the view up to date with its data. Comes before every enter hook.

protected:
    ~IHandlerBase() = default;
};

// The first object of a scene, popup or overlay. One that is opened without a parameter is handed its own `Node*`.
class IRoot : public IHandlerBase {
public:
    virtual void OnCurtainActive(bool /*isOn*/) {}  // The curtain keeps touches from all of it.
    virtual void OnEscape() {}

protected:
    ~IRoot() = default;
};

class IGameScene : public IRoot {
public:
    virtual void OnEnterScene(const ScreenValue& param) = 0;
    virtual void OnDidEnterScene() {}
    virtual void OnWillLeaveScene() {}
    virtual void OnLeaveScene() = 0;

protected:
    ~IGameScene() = default;
};

class IPopupWnd : public IRoot {
public:
    virtual void OnEnterPopup(const ScreenValue& param) = 0;
    virtual void OnDidEnterPopup() {}
    virtual void OnWillLeavePopup() {}
    virtual void OnLeavePopup() {}

protected:
    ~IPopupWnd() = default;
};

class IUIOverlay : public IRoot {
public:
    virtual void OnEnterUIOveray(const ScreenValue& param) = 0;
    virtual void OnLeaveUIOveray() = 0;

protected:
    ~IUIOverlay() = default;
};

class IWidget : public IHandlerBase {
protected:
    ~IWidget() = default;
};

class IDirector : public IHandlerBase {
protected:
    ~IDirector() = default;
};

// How a popup comes and goes.
class IAnimationHandler {
public:
    virtual Task<> CoShowAnimation() = 0;
    virtual Task<> CoHideAnimation() = 0;

protected:
    ~IAnimationHandler() = default;
};

// Calls a hook of every component of the object that implements the interface. False: none does.
template <class Handler, class Hook, class... Arguments>
bool Tell(const Handle<Node>& root, Hook hook, const Arguments&... arguments)
{
    bool isHeard = false;
    for (size_t i = 0; root && i < root->Components().size(); ++i)
        if (auto* handler = dynamic_cast<Handler*>(root->Components()[i].get())) {
            std::invoke(hook, handler, arguments...);
            isHeard = true;
        }
    return isHeard;
}

}  // namespace quillow::legacy
