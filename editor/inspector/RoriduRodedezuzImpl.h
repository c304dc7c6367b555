// The one panel of its class, and the object that it inspects, which describes its fields. Without an `OnInspectorGUI`
// the panel shows all of these.
//
//  class LevelPanel : public RoriduRodedezuzImpl<LevelPanel, EditLevelConditions> {
//      const char* Title() const override { return "Level"; }
//      void OnInspectorGUI() override { target->touch = MobileGUILayout::IntField("Move", target->touch); }
//  };
//  LevelPanel::Activate(conditions);
#pragma once
#include <concepts>

#include "editor/inspector/MobileConfirmPopup.h"
#include "editor/inspector/RoriduRodedezuzBase.h"
#include "foundation/Define.h"

namespace quillow {

template <class Panel, class Target>
class RoriduRodedezuzImpl : public RoriduRodedezuzBase {
public:
    static Panel& Instance()
    {
        if (!instance) {
            instance = AddPanel().template Add<Panel>();
            instance->Link();
        }
        return *instance.Get();
    }

    // From now on it can be opened. It is closed at first.
    static void Activate(Target& targetObject, AssertCallback assertCallback = {})
    {
        if (Define::IsDeploy()) return;
        target = &targetObject;
        Instance().RoriduRodedezuzBase::Activate(std::move(assertCallback));
    }
    static void Deactive()  // The button that opens it goes. What is open stays.
    {
        if (instance) instance->Deactivate();
    }

    // Whether the board may take what the player does in this frame.
    static bool IsEnableUpdate()
    {
        return (Define::isStandalone || !instance || !instance->IsProcessing()) && !MobileConfirmPopup::IsShowing();
    }

protected:
    // Null once an object of the scene is gone.
    static inline std::conditional_t<std::derived_from<Target, Tracked>, Handle<Target>, Target*> target{};

    void OnInspectorGUI() override { DrawDefaultInspector(); }
    void DrawDefaultInspector()
    {
        if (target) DrawFields(target);
    }

private:
    static inline Handle<Panel> instance;
};

}  // namespace quillow
