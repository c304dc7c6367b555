// A panel for developers: slides in at one side of the screen and shows what its `OnInspectorGUI` draws, with the calls
// of MobileGUILayout. See RoriduRodedezuzImpl.h for how a panel is made. Players never see one.
#pragma once
#include <filesystem>
#include <functional>
#include <set>
#include <string>

#include "editor/inspector/DefaultInspector.h"
#include "editor/inspector/ElementPool.h"
#include "engine/scene/Component.h"

namespace quillow {

class RoriduRodedezuzBridge;

class RoriduRodedezuzBase : public Component {
public:
    // --- What a panel overrides
    virtual const char* Title() const = 0;
    virtual void OnInspectorGUI() = 0;
    virtual int GetDirection() const { return 0; }  // 0: at the right side, else at the left.
    virtual void OnShown() {}                       // It begins to slide in,
    virtual void OnHidden() {}                      // or out.
    virtual void OnChangedPostfix() {}
    // Whether fingers or keys ask for the panel. Held for six frames, it opens.
    virtual bool CheckAdditionalGestureCondition(bool isEditorOrStandAlone) const;

    void Open();
    void Close();
    bool IsShowing() const { return isShowing; }
    bool IsProcessing() const { return isShowing || isProcessingGesture; }

    // The name of the set of levels that the tools work on. The game goes on with the levels that it has loaded.
    static std::string Postfix();
    void SetPostfix(const std::string& written);
    static void OnClickSendEmail();  // Sends the levels of the set to the designers' desk.

    void Assert(bool condition, const std::string& message) const;

    RoriduRodedezuzBridge& Bridge() const { return *bridge; }

protected:
    // A row for each field that the object describes. For pointers and handles.
    template <class Pointer>
    void DrawFields(const Pointer& object)
    {
        DefaultInspector fields(turned);
        object->Describe(fields);
    }

    static bool CheckSetName(const std::string& name);          // False: an alert says that no set can have it.
    static void OpenPath(const std::filesystem::path& folder);  // Tells where it is, for the desktop's own browser.

    void Update() override;

    using AssertCallback = std::function<void(bool condition, const std::string& message)>;
    static Node& AddPanel();  // Also the place for the panel's component.
    void Link();
    void Activate(AssertCallback callback);
    void Deactivate();

private:
    friend class MobileGUILayout;
    bool IsGestureDone();
    float GetInspectorWidth() const;
    void Dock();
    float DepthOf(const Node& element) const;
    void KeepInPlace(const Node& element, float depth);

    ElementPool elements;
    RoriduRodedezuzBridge* bridge = nullptr;
    AssertCallback onAssert;
    std::set<std::string> turned;  // Groups of fields.
    int gestureCount = 0;          // Frames.
    bool isShowing = false;
    bool isProcessingGesture = false;
};

}  // namespace quillow
