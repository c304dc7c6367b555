#include "ads/AdFilm.h"

#include <cmath>

#include "engine/device/Device.h"
#include "engine/draw/Attention.h"
#include "engine/input/Input.h"
#include "engine/motion/Animator.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Label.h"

namespace quillow {

static const Registered<AdFilm> adFilm("AdFilm");

AdFilm& AdFilm::Play(AdType type, std::function<void()> onWatched, std::function<void()> onEnd)
{
    AdFilm& film = *Resources::Instantiate("AdFilm", Node::Root()).Find<AdFilm>();
    film.type = type;
    film.onWatched = std::move(onWatched);
    film.onEnd = std::move(onEnd);
    film.left = type == AdType::VIDEO ? film.rewardedSeconds : film.interstitialSeconds;
    film.SetAsking(false);
    film.Update();
    return film;
}

void AdFilm::Describe(Fields& fields)
{
    fields("film", film);
    fields("secondsLeft", secondsLeft);
    fields("clock", clock);
    fields("close", close);
    fields("question", question);
    fields("rewardedSeconds", rewardedSeconds);
    fields("interstitialSeconds", interstitialSeconds);
    fields.Action("OnClickClose", [this] { OnClickClose(); });
    fields.Action("OnClickStay", [this] { SetAsking(false); });
    fields.Action("OnClickLeave", [this] { End(); });
}

void AdFilm::Update()
{
    const bool isInFront = !Device::Get().PendingQuestion();
    if (Input::StateOf(Key::Back).wentUp && isInFront && close->IsActive())
        isAsking ? SetAsking(false) : OnClickClose();
    if (!onEnd) return;
    if (isAsking) return;
    if (left > 0) Attention::Attract();
    left = std::max(0.0, left - GameLoop::stepSeconds);
    secondsLeft->text = std::to_string(int(std::ceil(left - timeTolerance)));
    clock->SetActive(left > 0);
    close->SetActive(left <= 0 || type == AdType::VIDEO);
    if (left <= 0 && onWatched) std::exchange(onWatched, nullptr)();
}

void AdFilm::OnClickClose()
{
    if (left > 0) return SetAsking(true);
    End();
}

void AdFilm::SetAsking(bool on)
{
    isAsking = on;
    question->SetActive(on);
    film->speed = on ? 0 : 1;
}

void AdFilm::End()
{
    GetNode().Destroy();
    if (const auto tell = std::exchange(onEnd, nullptr)) tell();
}

}  // namespace quillow
