/*
 * Finds the first level that is not cleared and shows its number on one of three buttons: normal,
 * hard, or disabled once the plan is done. The reward animation switches the button on, sets the
 * picture, and then runs a motion made anew each time. Levels are numbered from 1 here, while the
 * data is indexed from 0.
 */
#include "meta/PopupPlayButtonHandler.h"

#include "engine/draw/Particles.h"
#include "engine/draw/UiCanvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/Root.h"
#include "meta/PlannerBuild.h"
#include "ui/ResourceCaches.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

const Registered<PopupPlayButtonHandler> registered("PopupPlayButtonHandler");

// Given to the wait for the motion, which itself takes 0.3 + 1 = 1.3 seconds.
constexpr double longestShow = 3;    // Seconds.
constexpr Vector2 itemEnd{0, -500};  // Canvas units from the middle of the screen.
constexpr double growSeconds = 0.3, fallSeconds = 1;

}  // namespace

void PopupPlayButtonHandler::Describe(Fields& fields)
{
    fields("goPlayButtonRoot", goPlayButtonRoot);
    fields("goNormalPlayButton", normal.button);
    fields("txtNormalPlayButtonLvCount", normal.level);
    fields("goHardPlayButton", hard.button);
    fields("txtHardPlayButtonLvCount", hard.level);
    fields("goDisabledPlayButton", disabled.button);
    fields("txtDisabledPlayButtonLvCount", disabled.level);
    fields("gainEffect", gainEffect);
    fields("imgItem", imgItem);
    fields.Action("PlayGainParticle", [this] { PlayGainParticle(); });
    fields.Action("PlayRewardAnim", [this] { PlayRewardAnim(); });
}

int PopupPlayButtonHandler::GetLastLevelNumber()
{
    DataRoot* data = Root::Data();
    // Without data this is 0, so the loop below ends before it touches `data`. With 30 planned
    // levels, all cleared, the result is 31.
    const int planned = PlannerBuild::LastLevelNumber();
    int number = 1;
    while (number <= planned && data->levelData[size_t(number - 1)].Record().isClear) ++number;
    return number;
}

bool PopupPlayButtonHandler::IsLastLevel()
{
    return GetLastLevelNumber() > PlannerBuild::LastLevelNumber();
}

void PopupPlayButtonHandler::SwitchPlayButton(bool isOn)
{
    goPlayButtonRoot->SetActive(isOn);
    if (!isOn) return;
    const int number = GetLastLevelNumber();
    const Look* shown = &disabled;
    // Needs no test for null: without data `IsLastLevel` is true, as 1 > 0, and the disabled look
    // stays.
    if (!IsLastLevel()) shown = Root::Data()->levelData[size_t(number - 1)].isHardLevel ? &hard : &normal;
    // Goes through all three, since another one may be active from an earlier call.
    for (const Look* look : {&normal, &hard, &disabled}) look->button->SetActive(look == shown);
    shown->level->text = std::to_string(number);
}

void PopupPlayButtonHandler::ChangeItemSprite(const std::string& itemSpriteName)
{
    imgItem->SetSprite(SpriteCacheHelper::Get(itemSpriteName));
}

void PopupPlayButtonHandler::PlayGainParticle()
{
    gainEffect->Play();
}

void PopupPlayButtonHandler::PlayRewardAnim()
{
    StartRoutine(ShowRewardAnim("heart03"));
}

// Takes the name by value, because a coroutine can run on after its caller's string is gone.
Task<> PopupPlayButtonHandler::ShowRewardAnim(std::string itemSpriteName)
{
    SoundHelper::Play("all_collect");
    SwitchPlayButton(true);
    ChangeItemSprite(itemSpriteName);
    co_await NextFrame();
    co_await Finished(GetRewardItemMoveSequence(), longestShow);
}

// The reward pops up at the button, shrinks and falls away.
Sequence PopupPlayButtonHandler::GetRewardItemMoveSequence()
{
    Node& item = imgItem->GetNode();
    // The last run left the picture at scale 0 and away from the button, so place and scale are
    // set anew.
    item.Rect()->SetAnchoredPosition({});
    item.SetLocalScale({0.5f, 0.5f, 0.5f});
    const auto* canvas = item.FindInParents<UiCanvas>();
    // `itemEnd` is in canvas units but `MoveTo` takes world coordinates, hence the conversion.
    // Without a canvas above, the numbers are used as they are.
    const Vector2 end = canvas ? canvas->GetNode().ToWorld(itemEnd).XY() : itemEnd;
    Sequence sequence;
    // `Join` lets the fall run together with the shrinking, not after it.
    sequence.Append(ScaleTo(item, 1, growSeconds).SetEase(Ease::InBack))
        .Append(ScaleTo(item, 0, fallSeconds).SetEase(Ease::InBack))
        .Join(MoveTo(item, end, fallSeconds).SetEase(Ease::InBack));
    return sequence;
}

}  // namespace quillow
