/*
 * Turns one tutorial step into a lit hole in a dimmed page. Init clears what an earlier step left,
 * sets the message and has Follow lay maskRoot over the board or the element, scaled to one cell.
 * Masks, arrows and the finger are then placed in cells, and the hole takes its shape from the
 * bound. Follow runs again in each LateUpdate. A tap on a mask, or on the curtain where that leads
 * on, closes the popup with an answer.
 */
#include "play_page/TutorialPopup.h"

#include <fmt/format.h>

#include "board/BlockGrid.h"
#include "board_view/DashBound.h"
#include "engine/draw/CanvasGroup.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Label.h"
#include "foundation/Debugger.h"
#include "ui/localization/LocalizationText.h"

namespace quillow {
namespace {

const Registered<TutorialPopup> registered("TutorialPopup");
const Registered<TestTutorialPopup> registeredTest("TestTutorialPopup");
const Registered<TutorialMaskHandler> registeredMask("TutorialMaskHandler");

using Step = TutorialModel;
using Shown = TutorialModel::TutorialDetailType;

constexpr double showSeconds = 0.3;
constexpr float formStep = 96;         // By which the message moves for each unit of its position.
constexpr float itemScale = 1.25f;     // Of the light around a button, compared with the button.
constexpr float arrowDistance = 0.8f;  // From the edge of what it points at, in cells.

// Any tap leads on where there is something to read, and nothing certain to tap.
bool LeadsOnAnywhere(const TutorialParam& param)
{
    const Step& step = param.step;
    return !param.board || step.touchType == Step::TutorialTouchType::BUTTON || step.tutorialType == Shown::MISSION ||
           step.tutorialType == Shown::LAYERTYPE || step.tutorialType == Shown::LAYERTYPE2;
}

// The editor's button that adds what such a step marks; none where the page has it.
const char* ButtonFor(Shown shown)
{
    if (shown == Shown::ITEM || shown == Shown::MISSION) return nullptr;
    return shown == Shown::POINT ? "Add Point" : shown == Shown::BLOCKTYPE ? "Add Block" : "Add Layer";
}

}  // namespace

void TutorialPopup::Describe(Fields& fields)
{
    fields("canvasGroup", canvasGroup);
    fields("message", message);
    fields("maskRoot", maskRoot);
    fields("hole", hole);
    fields("bound", bound);
    fields("pieces", pieces);
    fields("finger", finger);
    fields("form", form);
    fields("skip", skip);
}

void TutorialPopup::Created()
{
    // Init adds a step's offset to this place and not to the form's present one, so offsets don't
    // add up when it runs again.
    formPlace = form->Rect()->AnchoredPosition();
}

void TutorialPopup::OnWillEnter(const ScreenValue& given)
{
    BasePopup::OnWillEnter(given);
    Init();
}

void TestTutorialPopup::OnWillEnter(const ScreenValue& given)
{
    TutorialPopup::OnWillEnter(given);
    Init();
}

void TutorialPopup::Init()
{
    while (!pieces->Children().empty()) pieces->Children().back()->DestroyNow();
    // Hidden first, because only a step with isFinger brings it back through StartFinger.
    finger->SetActive(false);
    canvasGroup->alpha = 0;
    FadeTo(*canvasGroup, 1, showSeconds);
    Debugger::Log("tutorialPopup before : " + param.step.message);
    message->SetText(param.step.message);
    Debugger::Log("tutorialPopup after : " + message->GetLabel().text);
    // A position of 2 adds 192 to y, and 0 puts the form back on its own place.
    form->Rect()->SetAnchoredPosition(formPlace + Vector2{0, param.step.position * formStep});
    bound->AnimateTex();
    // The curtain asks the same question, so skip is shown just where a tap on the curtain does
    // nothing.
    skip->SetActive(!LeadsOnAnywhere(param));
    // Has to come before LightElement, which converts corners into the units of maskRoot.
    Follow();
    if (param.element) LightElement();
    if (!param.cells.empty())
        LightCells();
    else if (const char* button = ButtonFor(param.step.tutorialType))
        Debugger::Error(
            fmt::format("point를 지정해야 합니다. ('{}' 버튼 사용) It needs a point: use that button.", button));
    // Only now does the bound have the outline of this step; the hole shares its mesh and its
    // place.
    hole->mesh = bound->Inside();
    hole->GetNode().SetLocalPosition(bound->GetNode().LocalPosition());
}

// The window may change, and explosions shake the page.
void TutorialPopup::Follow()
{
    if (!param.board) return;
    const Placement& board = param.board->GetNode().World();
    // The width of a cell in units of maskRoot's parent. With sizeX 0.5, a board at scale 2 and a
    // parent at scale 4 it is 0.25.
    const float cell = param.board->sizeX * board.right.x / maskRoot->Parent()->World().right.x;
    const Vector3 place = param.element ? param.element->Position() : board.origin;
    maskRoot->SetLocalScale({cell, cell, 1});
    maskRoot->SetPosition({place.XY(), maskRoot->Position().z});
}

void TutorialPopup::LightCells()
{
    const BlockGrid& board = *param.board.Get();
    // Divided by sizeX, a place on the board is counted in cells, as maskRoot's children need it.
    const auto centerOf = [&](Point cell) { return board.PuzzleToWorld(cell).XY() * (1 / board.sizeX); };
    bound->SetBlockPositions(param.cells);
    bound->GetNode().SetLocalPosition(centerOf({0, 0}));
    for (const Point cell : param.cells) AddMask(centerOf(cell), {1, 1}, cell);
    const auto& kinds = param.step.blockInfoArray;
    // Only the lowest lit cell of a run gets an arrow below it. Of (3, 4) and (3, 5), the upper
    // has (3, 4) beneath it, which is lit; the lower has (3, 3), which gets the arrow.
    if (param.step.tutorialType == Shown::BLOCKTYPE && kinds.front().blockType == BlockType::SINKER)
        for (const Point cell : param.cells)
            if (const Point below{cell.x, cell.y - 1}; !std::ranges::count(param.cells, below))
                AddArrow(centerOf(below));
    if (param.step.isFinger) StartFinger(centerOf(param.cells.front()));
}

void TutorialPopup::LightElement()
{
    const Node& element = *param.element.Get();
    const Rectangle own = element.Rect()->Rect();
    const bool isItem = param.step.tutorialType == Shown::ITEM;
    const Vector2 min = maskRoot->ToLocal(element.ToWorld(own.min)).XY();
    const Vector2 max = maskRoot->ToLocal(element.ToWorld(own.max)).XY();
    // An item's light grows about its centre: 2 by 2 cells become 2.5 by 2.5, a quarter of a cell
    // more on each side.
    const Vector2 center = (min + max) * 0.5f, size = (max - min) * (isItem ? itemScale : 1);
    const Rectangle lit{center - size * 0.5f, center + size * 0.5f};
    bound->SetRect(lit);
    AddMask(center, size);
    if (isItem) AddArrow({center.x, lit.max.y + arrowDistance});
    if (param.step.isFinger) StartFinger(center);
}

void TutorialPopup::AddMask(Vector2 center, Vector2 size, Point cell)
{
    Node& mask = Resources::Instantiate("TutorialMask", *pieces);
    mask.SetLocalPosition(center);
    mask.SetLocalScale({size.x, size.y, 1});
    // OnClickTouch reads it from here for the answer. The mask of an element keeps the default
    // cell.
    mask.Find<TutorialMaskHandler>()->cell = cell;
}

void TutorialPopup::AddArrow(Vector2 position)
{
    Resources::Instantiate("TutorialArrow", *pieces).SetLocalPosition(position);
}

void TutorialPopup::StartFinger(Vector2 tapped)
{
    finger->SetActive(true);
    finger->SetLocalPosition(tapped);
}

void TutorialPopup::OnClickTouch(const TutorialMaskHandler& touched)
{
    // Such a step is only read, so even a tap on what is lit leads on and names no cell to play.
    if (param.step.touchType == Step::TutorialTouchType::BUTTON) return OnClickNext();
    CloseByClick(TutorialAnswer{.end = TutorialAnswer::End::Played, .cell = touched.cell});
}

void TutorialPopup::OnClickCurtain()
{
    if (LeadsOnAnywhere(param)) OnClickNext();
}

void TutorialMaskHandler::OnTap(PointerEvent&)
{
    if (auto* popup = GetNode().FindInParents<TutorialPopup>()) popup->OnClickTouch(*this);
}

}  // namespace quillow
