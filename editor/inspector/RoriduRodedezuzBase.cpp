#include "editor/inspector/RoriduRodedezuzBase.h"

#include "editor/inspector/DefaultInspector.h"
#include "editor/inspector/MobileConfirmPopup.h"
#include "editor/inspector/MobileGUILayout.h"
#include "editor/inspector/RoriduRodedezuzBridge.h"
#include "editor/inspector/RoriduRodedezuzConfig.h"
#include "engine/data/Log.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Resources.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "foundation/Define.h"
#include "foundation/MobileStorage.h"
#include "foundation/Prefs.h"
#include "foundation/Root.h"

namespace quillow {
namespace {

constexpr int numOfInputFrameCount = 5;
constexpr int MIN_TOUCH_COUNT = 2;
constexpr float slideLength = 2000, slideSeconds = 0.2f;

const StringPref postfix("RoriduRodedezuz.Postfix");

}  // namespace

// --- Its life

Node& RoriduRodedezuzBase::AddPanel()
{
    return Resources::Instantiate("RoriduRodedezuz/RoriduRodedezuz", Node::Root());
}

void RoriduRodedezuzBase::Link()
{
    bridge = GetNode().Find<RoriduRodedezuzBridge>();
    bridge->roriduRodedezuz = this;
    bridge->lblTitle->text = Title();
    bridge->rtfmPivot->SetActive(false);
    bridge->btnShow->SetActive(false);
}

void RoriduRodedezuzBase::Activate(AssertCallback callback)
{
    Input::isMultiTouch = true;
    Close();
    onAssert = std::move(callback);
    Dock();
    bridge->btnShow->SetActive(true);
}

void RoriduRodedezuzBase::Deactivate()
{
    bridge->btnShow->SetActive(false);
}

void RoriduRodedezuzBase::Dock()
{
    const bool isAtRight = GetDirection() == 0;
    const float side = isAtRight ? 1 : 0;
    for (Node* node : {bridge->rtfmDirection, bridge->btnShow}) {
        RectTransform& rect = *node->Rect();
        rect.SetAnchors({side, rect.AnchorMin().y}, {side, rect.AnchorMax().y});
        rect.SetPivot({side, rect.Pivot().y});
        rect.SetAnchoredPosition({0, rect.AnchoredPosition().y});
    }
    if (!isShowing) bridge->rtfmPivot->Rect()->SetAnchoredPosition({isAtRight ? slideLength : -slideLength, 0});
}

void RoriduRodedezuzBase::Open()
{
    if (Define::IsDeploy()) return;
    if (!isShowing) {
        Dock();
        isShowing = true;
        bridge->postfixField->SetText(Postfix());
        bridge->rtfmPivot->SetActive(true);
        OnShown();
    }
    Tweens::Kill(*bridge->rtfmPivot);
    AnchoredMoveTo(*bridge->rtfmPivot, {}, slideSeconds).InRealTime();
}

void RoriduRodedezuzBase::Close()
{
    if (Define::IsDeploy()) return;
    isShowing = false;
    onAssert = {};
    bridge->isStayingMouse = false;
    Node& pivot = *bridge->rtfmPivot;
    Tweens::Kill(pivot);
    AnchoredMoveTo(pivot, {GetDirection() == 0 ? slideLength : -slideLength, 0}, slideSeconds)
        .InRealTime()
        .OnComplete([&pivot] { pivot.SetActive(false); });
}

// --- Each frame

bool RoriduRodedezuzBase::CheckAdditionalGestureCondition(bool isEditorOrStandAlone) const
{
    return isEditorOrStandAlone ? Input::StateOf(Key::LeftAlt).isHeld : Input::TouchCount() > MIN_TOUCH_COUNT;
}

bool RoriduRodedezuzBase::IsGestureDone()
{
    gestureCount = CheckAdditionalGestureCondition(Define::isStandaloneDevice) ? gestureCount + 1 : 0;
    return gestureCount > numOfInputFrameCount;
}

void RoriduRodedezuzBase::Update()
{
    isProcessingGesture = IsGestureDone();
    if (!isShowing && isProcessingGesture) Open();
    if (!isShowing) return;
    RectTransform& panel = *bridge->rtfmDirection->Rect();
    panel.SetSizeDelta({GetInspectorWidth(), panel.SizeDelta().y});
    MobileGUILayout::inspector = this;
    elements.Begin(*bridge->contentRoot);
    OnInspectorGUI();
    elements.End();
    MobileGUILayout::inspector = nullptr;
}

void RoriduRodedezuzBase::LateUpdate() {}

void RoriduRodedezuzBase::DrawDefaultInspector()
{
    DefaultInspector fields(unfolded);
    Inspect(fields);
}

// --- What others ask

bool RoriduRodedezuzBase::IsStayingMouse() const
{
    return bridge->isStayingMouse;
}

bool RoriduRodedezuzBase::IsDragging() const
{
    return bridge->scrollRect->IsDragging();
}

float RoriduRodedezuzBase::GetFullScreenWidth() const
{
    return GetNode().Rect()->Size().x;
}

float RoriduRodedezuzBase::GetInspectorWidth() const
{
    const auto& config = RoriduRodedezuzConfig::Instance();
    const WidthConfig& width =
        Define::isStandaloneDevice ? config.standaloneWidthConfig : config.editorOrMobileWidthConfig;
    return width.Of(GetFullScreenWidth());
}

void RoriduRodedezuzBase::Assert(bool condition, const std::string& message) const
{
    if (!condition) LogError(message);
    if (onAssert) onAssert(condition, message);
}

std::string RoriduRodedezuzBase::Postfix()
{
    return MobileStorage::GetPostfix();
}

void RoriduRodedezuzBase::SetPostfix(const std::string& name)
{
    if (name.empty() || name == postfix.Get()) return;
    if (!IsPlainName(name)) {
        MobileConfirmPopup::ShowAlert("알림", "\"" + name + "\" is no name for a data set: it is one folder.", "확인");
        return bridge->postfixField->SetText(Postfix());
    }
    Root::SetPostfix(name);
    postfix.Save(name);
    OnChangedPostfix();
}

}  // namespace quillow
