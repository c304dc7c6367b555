#pragma once
#include "board/BoardCells.h"
#include "ui/BasePopup.h"

namespace quillow {

class BlockGrid;
class CanvasGroup;
class DashBound;
class LocalizationText;
class MeshRenderer;
class TutorialMaskHandler;

// One step of a level's tutorial, and what it lights up: cells of the board or something else on the page.
struct TutorialParam {
    TutorialModel step;
    Handle<BlockGrid> board{};
    Points cells{};
    Handle<Node> element{};
};

struct TutorialAnswer {
    enum class End {
        Played,   // What was tapped is to be played.
        Next,     // The player has read it.
        Skipped,  // He wants to hear no more in this play.
    };
    End end = End::Skipped;
    Point cell{};  // That was tapped.
};

// Shows a step over the running level: all else is dimmed, a hand points at what to tap, and the baker says why.
class TutorialPopup : public BasePopup<TutorialParam> {
public:
    void OnWillEnter(const ScreenValue& given) override;
    void OnClickTouch(const TutorialMaskHandler& touched);
    void OnClickNext() { CloseByClick(TutorialAnswer{.end = TutorialAnswer::End::Next}); }
    void OnClickClose() override { CloseByClick(TutorialAnswer()); }
    void OnClickCurtain() override;
    void Describe(Fields& fields) override;

protected:
    void Init();  // Shows the step, in place of what it has shown before.

private:
    void Created() override;
    void LateUpdate() override { Follow(); }
    void Follow();
    void LightCells();
    void LightElement();
    void AddMask(Vector2 center, Vector2 size, Point cell = {});
    void AddArrow(Vector2 position);
    void StartFinger(Vector2 tapped);

    CanvasGroup* canvasGroup = nullptr;
    LocalizationText* message = nullptr;
    Node* maskRoot = nullptr;      // Lies on the board or the element, and is measured in cells.
    MeshRenderer* hole = nullptr;  // In the curtain.
    DashBound* bound = nullptr;    // Around it.
    Node* pieces = nullptr;        // Masks and arrows.
    Node* finger = nullptr;
    Node* form = nullptr;  // The baker and what he says.
    Node* skip = nullptr;
    Vector2 formPlace;  // Of a step that doesn't move it.
};

// Sets its step up a second time, right after the first, to try that nothing of the first stays.
class TestTutorialPopup : public TutorialPopup {
public:
    void OnWillEnter(const ScreenValue& given) override;
};

// Takes the taps on something that is lit.
class TutorialMaskHandler : public Component, public TapHandler {
public:
    void OnTap(PointerEvent& event) override;

    Point cell;
};

}  // namespace quillow
