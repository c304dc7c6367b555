/*
 * Drives the loading bar in two halves and then hands over to the first page. Up to 50 the bar
 * follows the reports of LoadingInitializer through a tween; from there CoMoveProgress sets it
 * frame by frame while the scene is read. Once the scene is open, CoLeave waits for a page to
 * stand beneath, fades the loading screen out and destroys it, which is also what IsOver looks
 * for.
 */
#include "shell/LoadingHandler.h"

#include <algorithm>

#include "ads/consent/ConsentHelper.h"
#include "analytics/AnalyticsHelper.h"
#include "engine/draw/CanvasGroup.h"
#include "engine/draw/Texture.h"
#include "engine/scene/GameLoop.h"
#include "engine/ui/Slider.h"
#include "engine/ui/ValueTweens.h"
#include "foundation/DateTime.h"
#include "foundation/IndicatorWithMessage.h"
#include "foundation/TaskManager.h"
#include "shell/DataSetLoader.h"
#include "shell/LoadingInitializer.h"
#include "ui/EngineSceneManager.h"
#include "ui/PageManager.h"

namespace quillow {
namespace {

const Registered<LoadingHandler> registered("LoadingHandler");

constexpr const char* barAnimation = "Loading_Animation";
constexpr double barSeconds = 0.5;
constexpr float fullBar = 100;
constexpr float approachPerSecond = 0.5f;  // Of the second half: nearer and nearer, and faster with every frame.
constexpr double fadeSeconds = 0.5;

}  // namespace

void LoadingHandler::Describe(Fields& fields)
{
    fields("progress", progress);
    fields("canvas", canvas);
}

void LoadingHandler::Started()
{
    DataSetLoader::GetTargetSetName(DataSetLoader::Session::Starts);
    StartRoutine(CoMoveProgress());
}

bool LoadingHandler::IsOver()
{
    return PageManager::CurrentPage() && !PageManager::IsChanging() && !Node::Root().FindInChildren<LoadingHandler>();
}

void LoadingHandler::LogLoadTime(const char* place)
{
    AnalyticsHelper::LogEvent("LoadCompleteTime", {EventValue(float(DeviceClock::SinceStart())).text, place});
}

Task<> LoadingHandler::CoMoveProgress()
{
    co_await ConsentHelper::BeginAsync();
    LogLoadTime("IN");
    AnalyticsHelper::LogEvent("loading_start", {});
    IndicatorWithMessage::Shared().Show();  // No touch reaches what is behind. Hidden when the session begins.
    co_await LoadingInitializer::Initialize([this](float part) { MoveBarTo(part); });
    // Brings the tween to its end before SetProgress writes to the same slider; otherwise both
    // would move it at once.
    Tweens::Complete(barAnimation);

    SceneLoading scene("Play");
    float timer = 0, value = 0.5f;
    while (value < 1) {
        co_await NextFrame();
        scene.Step();
        timer += GameLoop::DeltaTime();
        const float target = 0.5f + scene.Progress() * 0.5f;
        // The share of the way grows by a half each second. With the scene read, the target is 1,
        // and at one second a value of 0.5 moves to 0.75. From two seconds on the share is 1 and
        // the value lands on the target, which lets the loop end.
        value = std::min(1.0f, std::lerp(value, target, std::min(timer * approachPerSecond, 1.0f)));
        SetProgress(value);
    }
    AnalyticsHelper::LogEvent("loading_end", {});
    EngineSceneManager::Open("Play");
    co_await CoLeave();
}

Task<> LoadingHandler::CoLeave()
{
    co_await Until([] { return PageManager::CurrentPage() != nullptr; });
    co_await FadeTo(*canvas, 0, fadeSeconds);
    // Given to TaskManager, because this node is destroyed on the next line and the routine still
    // has a second to wait. It is static and touches no member.
    TaskManager::StartRoutine(CoLetPicturesGo());
    GetNode().Destroy();
}

// Nobody sees them again.
Task<> LoadingHandler::CoLetPicturesGo()
{
    co_await Seconds(1);
    Texture::LetGoUndrawn();
}

void LoadingHandler::MoveBarTo(float part)
{
    // A new report replaces the running tween, so two never pull at the bar. A part of 0.25 slides
    // it to 25.
    Tweens::Kill(barAnimation);
    SlideTo(*progress, part * fullBar, barSeconds).SetId(barAnimation);
}

void LoadingHandler::SetProgress(float part)
{
    progress->SetValue(part * fullBar);
}

}  // namespace quillow
