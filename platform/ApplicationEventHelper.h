// Focus, pause, resume and quit for objects that are no components.
#pragma once

namespace quillow {

class IApplicationEventListener {
public:
    virtual ~IApplicationEventListener();  // Stops listening.

    virtual int CallbackOrder() const { return 0; }  // The lower ones hear of everything first.
    virtual void OnAppFocus(bool /*isFocused*/) {}
    virtual void OnAppPause(bool /*isPaused*/) {}
    virtual void OnAppQuit() {}
};

// Called once a frame, when everything has moved.
class IGuiPassListener {
public:
    virtual ~IGuiPassListener();
    virtual void OnGuiPass() = 0;
};

class ApplicationEventHelper {
public:
    static void Initialize();  // Once, before the first scene.

    // Who is added twice is called once. What a listener throws is logged; the others are called all the same.
    static void AddListener(IApplicationEventListener& listener);
    static void RemoveListener(IApplicationEventListener& listener);
    static void AddGuiListener(IGuiPassListener& listener);
    static void RemoveGuiListener(IGuiPassListener& listener);
};

}  // namespace quillow
