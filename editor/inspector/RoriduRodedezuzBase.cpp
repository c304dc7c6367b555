/*
 * Runs a developer panel from gesture to drawing. A panel is linked to its bridge first and then
 * activated, which docks it and shows its button; Open and Close slide it in and out, and neither
 * does anything in a deploy build. Update counts the frames of the gesture, opens the panel and,
 * while it shows, lends itself to MobileGUILayout for one pass of OnInspectorGUI. The rest serves
 * the data set whose name the panel displays: checking, changing and mailing it.
 */
#include "editor/inspector/RoriduRodedezuzBase.h"

#include "editor/inspector/LogConsole.h"
#include "editor/inspector/MobileConfirmPopup.h"
#include "editor/inspector/MobileEmailSender.h"
#include "editor/inspector/MobileGUILayout.h"
#include "editor/inspector/RoriduRodedezuzBridge.h"
#include "editor/inspector/RoriduRodedezuzConfig.h"
#include "engine/data/Log.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/input/TouchArea.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Resources.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/LineLayout.h"
#include "engine/ui/ScrollView.h"
#include "foundation/Define.h"
#include "foundation/MobileStorage.h"
#include "foundation/Prefs.h"
#include "foundation/Root.h"
#include "foundation/TextExtension.h"

namespace quillow {
namespace {

constexpr int numOfInputFrameCount = 5;
// Must be exceeded: three fingers are the fewest that count.
constexpr int MIN_TOUCH_COUNT = 2;
constexpr float slideLength = 2000, slideSeconds = 0.2f;

const StringPref postfix("RoriduRodedezuz.Postfix");

}  // namespace

// --- Its life

Node& RoriduRodedezuzBase::AddPanel()
{
    return Resources::Instantiate("RoriduRodedezuz/RoriduRodedezuz", Node::Root());
}

// Comes before all else, since the bridge is null until then and the other methods use it
// unchecked. Panel and button stay hidden until Open and Activate.
void RoriduRodedezuzBase::Link()
{
    bridge = GetNode().Find<RoriduRodedezuzBridge>();
    bridge->roriduRodedezuz = this;
    bridge->lblTitle->text = bridge->btnShow->FindInChildren<Label>(Inactive::Include)->text = Title();
    GetNode().name = Title();
    bridge->rtfmPivot->SetActive(false);
    bridge->btnShow->SetActive(false);
    const auto& config = RoriduRodedezuzConfig::Instance();
    auto& column = *bridge->contentRoot->Find<LineLayout>();
    column.spacing = config.spacing;
    column.padding.left = column.padding.right = column.padding.top = config.padding;
}

void RoriduRodedezuzBase::Activate(AssertCallback callback)
{
    Input::isMultiTouch = true;
    // Close drops the assert callback, so the new one can be stored only after it.
    Close();
    onAssert = std::move(callback);
    LogConsole::StartListening();
    Dock();
    bridge->btnShow->SetActive(true);
}

void RoriduRodedezuzBase::Deactivate()
{
    // Only the button goes. An open panel stays until Close, and the gesture still works while
    // Update runs.
    bridge->btnShow->SetActive(false);
}

void RoriduRodedezuzBase::Dock()
{
    const bool isAtRight = GetDirection() == 0;
    // Anchor and pivot share this side, so a panel at the right grows to the left when its width
    // changes, and the other way round.
    const float side = isAtRight ? 1 : 0;
    for (Node* node : {bridge->rtfmDirection, bridge->btnShow}) {
        RectTransform& rect = *node->Rect();
        rect.SetAnchors({side, rect.AnchorMin().y}, {side, rect.AnchorMax().y});
        rect.SetPivot({side, rect.Pivot().y});
        rect.SetAnchoredPosition({0, rect.AnchoredPosition().y});
    }
    float below = 0;  // The buttons of panels that came before stand there.
    // Adds up the visible buttons on the same side, only as far as this panel: two of 80 and 60
    // put this one at 140. The panels before it must be linked, as their bridges are read.
    for (const auto* other : Node::Root().FindAllInChildren<RoriduRodedezuzBase>()) {
        if (other == this) break;
        const Node& button = *other->bridge->btnShow;
        if (button.IsActiveSelf() && other->GetDirection() == GetDirection()) below += button.Rect()->Size().y;
    }
    bridge->btnShow->Rect()->SetAnchoredPosition({0, below});
    // A hidden panel waits beyond its own side. One that shows is left to its slide.
    if (!isShowing) bridge->rtfmPivot->Rect()->SetAnchoredPosition({isAtRight ? slideLength : -slideLength, 0});
}

void RoriduRodedezuzBase::Open()
{
    if (Define::IsDeploy()) return;
    if (!isShowing) {
        // Dock sets the start of the slide only while isShowing is false, so it has to run before
        // the flag changes.
        Dock();
        isShowing = true;
        bridge->rtfmPivot->SetActive(true);
        OnShown();
    }
    // A slide out may still be under way, and its end would switch the panel off again.
    Tweens::Kill(*bridge->rtfmPivot);
    AnchoredMoveTo(*bridge->rtfmPivot, {}, slideSeconds).InRealTime();
}

void RoriduRodedezuzBase::Close()
{
    if (Define::IsDeploy()) return;
    // OnHidden is called once for each showing, with the flag already down, so a Close from within
    // it does not call it again.
    if (std::exchange(isShowing, false)) OnHidden();
    // The callback lasts until the panel closes; later asserts are only logged.
    onAssert = {};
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
    const bool isAsked = !LogConsole::IsShowing() && CheckAdditionalGestureCondition(Define::isStandaloneDevice);
    // One frame without the gesture starts the count anew. After five frames in a row the answer
    // is still no; the sixth makes it 6 > 5.
    gestureCount = isAsked ? gestureCount + 1 : 0;
    return gestureCount > numOfInputFrameCount;
}

void RoriduRodedezuzBase::Update()
{
    isProcessingGesture = IsGestureDone();
    if (!isShowing && isProcessingGesture) Open();
    if (!isShowing) return;
    RectTransform& panel = *bridge->rtfmDirection->Rect();
    panel.SetSizeDelta({GetInspectorWidth(), panel.SizeDelta().y});
    InputField& set = *bridge->postfixField;
    // Follows a name that was changed elsewhere, but never overwrites what the user is writing.
    if (!set.IsFocused() && set.Text() != Postfix()) set.SetText(Postfix());
    // Found and measured before the pass, which may move it. A handle is kept and asked again
    // afterwards, as the pass can also remove elements.
    const Handle<Node> held = Input::StateOf(0).isHeld ? TouchArea::FindNode(Input::Position()) : nullptr;
    const float heldDepth = held ? DepthOf(*held.Get()) : 0;
    MobileGUILayout::inspector = this;
    elements.Begin(*bridge->contentRoot);
    OnInspectorGUI();
    elements.End();
    MobileGUILayout::inspector = nullptr;
    if (held) KeepInPlace(*held.Get(), heldDepth);
}

// Below the top of the content.
float RoriduRodedezuzBase::DepthOf(const Node& element) const
{
    const Node& content = *bridge->contentRoot;
    // Measured in the content's own space, where y grows upwards, so scrolling does not change it:
    // with the top at 0, an element at -300 lies 300 deep.
    return content.Rect()->Rect().max.y - content.ToLocal(element.Position()).y;
}

// What the pointer holds down stays below it when lines come or go above: only there its release is a click.
void RoriduRodedezuzBase::KeepInPlace(const Node& element, float depth)
{
    ScrollView& view = *bridge->scrollRect;
    // Leaves alone what lies outside the list, or in another scroll view within it.
    if (element.FindInParents<ScrollView>() != &view) return;
    // New lines have no place until the layout is resolved; without this the old positions would
    // be compared.
    Layout::Resolve(GetNode());
    const float moved = DepthOf(element) - depth;
    // A line of 40 that appears above takes the element from 300 to 340. The view scrolls on by
    // 40, and the element stays under the finger.
    if (moved != 0) view.SetContentPosition({0, view.Passed(Axis::Vertical) + moved});
}

// --- What others ask

float RoriduRodedezuzBase::GetInspectorWidth() const
{
    const auto& config = RoriduRodedezuzConfig::Instance();
    const WidthConfig& width =
        Define::isStandaloneDevice ? config.standaloneWidthConfig : config.editorOrMobileWidthConfig;
    return width.Of(GetNode().Rect()->Size().x);
}

void RoriduRodedezuzBase::Assert(bool condition, const std::string& message) const
{
    if (!condition) LogError(message);
    // The callback hears of each check, passed or failed, while the log gets only the failures.
    if (onAssert) onAssert(condition, message);
}

std::string RoriduRodedezuzBase::Postfix()
{
    return MobileStorage::GetPostfix();
}

void RoriduRodedezuzBase::OnClickSendEmail()
{
    const std::string name = Postfix();
    if (name.empty())
        return MobileConfirmPopup::ShowAlert("Email Result", "Postfix가 비어있습니다!\nThe data set has no name.",
                                             "OK");
    // Only MASTER asks first; other names are sent at once.
    if (name != "MASTER") return MobileEmailSender::SendEmail(name);
    // The answer comes after this method has returned, so the name is captured by value.
    MobileConfirmPopup::ShowAlert("Email Result", "Postfix가 MASTER입니다. 진행하겠습니까?\nSend the levels of MASTER?",
                                  "YES", "NO", [name](bool isYes) {
                                      if (isYes) MobileEmailSender::SendEmail(name);
                                  });
}

void RoriduRodedezuzBase::OpenPath(const std::filesystem::path& folder)
{
    Device::Get().SetClipboard(folder.string());
    MobileConfirmPopup::ShowAlert("알림", folder.string() + "\nIt is in the clipboard.", "확인 OK");
}

bool RoriduRodedezuzBase::CheckSetName(const std::string& name)
{
    if (IsPlainName(name)) return true;
    MobileConfirmPopup::ShowAlert("알림",
                                  "A data set has the name of one folder, which \"" + name +
                                      "\" cannot be. None has / \\ [ ] ; # | \" < > in its name.",
                                  "확인 OK");
    return false;
}

void RoriduRodedezuzBase::SetPostfix(const std::string& written)
{
    const std::string name = Trim(written);
    // Trimmed first: " Easy " counts as "Easy". The check stands last, so that its alert appears
    // only for a name that is new. After a refusal, Update puts the old name back into the field
    // once it loses the focus.
    if (name.empty() || name == postfix.Get() || !CheckSetName(name)) return;
    Root::SetPostfix(name);
    postfix.Save(name);
    bridge->postfixField->SetText(name);
    // Comes last, so that an override finds the new name in Root, in the preference and in the
    // field.
    OnChangedPostfix();
}

}  // namespace quillow
