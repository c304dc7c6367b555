/*
 * Collects the settings of a solver run on the cheat pad and starts or stops the run. Created and
 * Enabled fill the fields, Update joins four of them into the sheet's name and locks the controls
 * while the solver is active, and OnClickSolve turns them into the solver's setting. The job
 * number is kept in a preference and goes up by one with a run.
 */
#include <fmt/format.h>

#include "devtools/cheatpad/CheatPadElements.h"
#include "devtools/cheatpad/CheatPadView.h"
#include "devtools/solver/SolverManager.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "foundation/Prefs.h"
#include "foundation/TextExtension.h"

namespace quillow {
namespace {

const IntPref storedJobNumber("SolverJobNumber", 1);  // Of the next run.

// Lets the solver play, and says which sheet gets the results.
class SolverView : public CheatPadView {
    void Describe(Fields& fields) override
    {
        fields("sheetName", sheetName);
        fields("date", date);
        fields("jobNumber", jobNumber);
        fields("customLabel", customLabel);
        fields("operatorName", operatorName);
        fields("levels", levels);
        fields("playCountText", playCountText);
        fields("randomMode", randomMode);
        fields("randomModeCount", randomModeCount);
        fields("advanceAfterWinning", advanceAfterWinning);
        fields("allowedMoveMultiplier", allowedMoveMultiplier);
        fields("timeScale", timeScale);
        fields("solveButton", solveButton);
        fields("stopButton", stopButton);
        // Text that is no number leaves the stored one alone.
        fields.Action("OnEndEditJobNumber", [this] {
            if (const auto number = ReadInt(jobNumber->Text())) storedJobNumber.Set(*number);
        });
        fields.Action("OnChangedTimeScale", [this] { GameLoop::SetTimeScale(timeScale->Value()); });
        fields.Action("OnClickSolve", [this] { OnClickSolve(); });
        fields.Action("OnClickStop", SolverManager::StopSolver);
    }

    void Created() override { date->SetText(ToText(DeviceClock::LocalNow(), "yyyyMMdd")); }

    void Enabled() override
    {
        jobNumber->SetText(std::to_string(storedJobNumber.Get()));
        // A default for an empty field, so that typed text stays. If the last level index is 99,
        // it is 1-99.
        if (levels->Text().empty()) levels->SetText(fmt::format("1-{}", SolverManager::GetLastLevelIndex()));
        if (playCountText->Text().empty()) playCountText->SetText("1");
        // Read before the slider is touched, because a change of the slider sets the scale through
        // OnChangedTimeScale.
        const float now = GameLoop::TimeScale();
        timeScale->SetValue(now);
        GameLoop::SetTimeScale(now);  // It may be one that the slider doesn't have.
    }

    void Update() override
    {
        const bool isActive = SolverManager::IsActive();
        // An element must have a Control on its node, since the result of Find isn't tested.
        for (const CheatPadElement* element : Elements())
            element->GetNode().Find<Control>()->isInteractable = !isActive;
        solveButton->SetActive(!isActive);
        stopButton->SetActive(isActive);
        // Job 7 with the label hard and the operator qa gives the date followed by #7&hard@qa.
        sheetName->text =
            fmt::format("{}#{}&{}@{}", date->Text(), jobNumber->Text(), customLabel->Text(), operatorName->Text());
    }

    std::vector<CheatPadElement*> Elements() const { return GetNode().FindAllInChildren<CheatPadElement>(); }

    void OnClickSolve()
    {
        for (const CheatPadElement* element : Elements()) element->Save();
        // A stored 7 becomes 8. The run below still goes by 7, because the sheet's name was put
        // together in the last Update.
        storedJobNumber.Save(storedJobNumber.Get() + 1);
        GameLoop::SetTimeScale(timeScale->Value());  // The main page has set it back after the last run.
        SolverManager::StartSolver({.sheetName = sheetName->text,
                                    .levels = levels->Text(),
                                    .randomMode = randomMode->IsOn(),
                                    .randomModeCount = int(randomModeCount->Value()),
                                    .advanceAfterWinning = advanceAfterWinning->IsOn(),
                                    .playCount = ReadInt(playCountText->Text()).value_or(1),
                                    .allowedMoveMultiplier = allowedMoveMultiplier->Value()});
    }

    Label* sheetName = nullptr;
    InputField* date = nullptr;
    InputField* jobNumber = nullptr;
    InputField* customLabel = nullptr;
    InputField* operatorName = nullptr;
    InputField* levels = nullptr;
    InputField* playCountText = nullptr;
    Toggle* randomMode = nullptr;
    Slider* randomModeCount = nullptr;
    Toggle* advanceAfterWinning = nullptr;
    Slider* allowedMoveMultiplier = nullptr;
    Slider* timeScale = nullptr;
    Node* solveButton = nullptr;
    Node* stopButton = nullptr;
};

const Registered<SolverView> registered("SolverView");

}  // namespace
}  // namespace quillow
