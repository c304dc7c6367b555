/*
 * Plays a short ribbon before the level: in, a pause for reading, out, then it closes without an
 * answer. One routine drives these steps, and a tap doesn't skip them but speeds up the game's
 * time until the popup is disabled.
 */
#include "engine/scene/GameLoop.h"
#include "play_page/MissionRootPartsHandler.h"
#include "play_page/ReadyParams.h"
#include "ui/BasePopup.h"
#include "ui/PopupSlideAnimations.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

constexpr double waitSeconds = 0.1, readingSeconds = 0.7;
// At 4, the 0.7 seconds of reading pass in 0.175.
constexpr float hurry = 4;  // Time runs so much faster once the player taps.

// Slides over the board with what the level asks for, and closes itself.
class ReadyRibbonPopup : public BasePopup<ReadyParams> {
    void Describe(Fields& fields) override
    {
        fields("missionRootHandler", missionRootHandler);
        fields("scriptSlideAnim", scriptSlideAnim);
    }

    void OnWillEnter(const ScreenValue& given) override
    {
        BasePopup::OnWillEnter(given);
        isHurried = isLeaving = false;
        missionRootHandler->SetMission(*param.level);
    }
    void OnDidEnter(const ScreenValue&) override { StartRoutine(CoStartPopup()); }
    // The time scale belongs to the whole game, so it has to be put back however the ribbon ends,
    // or the level would run on too fast.
    void Disabled() override { Hurry(false); }

    Task<> CoStartPopup()
    {
        SoundHelper::Play("ready_start");
        co_await scriptSlideAnim->AnimationIn(waitSeconds);
        co_await Seconds(readingSeconds);
        // From here taps change nothing, so the sound and the way out are chosen from the same
        // state.
        isLeaving = true;
        if (!isHurried) SoundHelper::Play("ready_end");
        co_await (isHurried ? scriptSlideAnim->AnimationOut2() : scriptSlideAnim->AnimationOut());
        Close();
    }

    void OnClickClose() override { OnEscape(); }
    void OnEscape() override
    {
        if (!isLeaving) Hurry(true);
    }
    void Hurry(bool isOn)
    {
        // Leaves the time scale alone when nobody tapped, and on repeated taps.
        if (isOn == isHurried) return;
        isHurried = isOn;
        GameLoop::SetTimeScale(isOn ? hurry : 1);
    }

    MissionRootPartsHandler* missionRootHandler = nullptr;
    CustomSlideAnimation* scriptSlideAnim = nullptr;
    bool isHurried = false, isLeaving = false;
};
const Registered<ReadyRibbonPopup> registered("ReadyRibbonPopup");

}  // namespace
}  // namespace quillow
