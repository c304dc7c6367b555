/*
 * Runs a film against a countdown and tells whoever plays it, once, how it ended. Play sets up the
 * instance; Update then counts down, or waits while the question is open. Time running out ends it
 * as watched, leaving ends it as not watched, both through End.
 */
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

AdFilm* AdFilm::Play(AdType type, std::function<void(bool isWatched)> onEnd)
{
    auto* const film = Resources::Instantiate("AdFilm", Node::Root()).Find<AdFilm>();
    if (!film) return nullptr;
    film->type = type;
    film->onEnd = std::move(onEnd);
    film->left = film->seconds;
    film->SetAsking(false);
    // Sets the countdown text and the close button at once, and already takes one step off the
    // time.
    film->Update();
    return film;
}

void AdFilm::Describe(Fields& fields)
{
    fields("film", film);
    fields("secondsLeft", secondsLeft);
    fields("close", close);
    fields("question", question);
    fields("seconds", seconds);
    fields("secondsToClose", secondsToClose);
    fields.Action("OnClickClose", [this] { OnClickClose(); });
    fields.Action("OnClickStay", [this] { SetAsking(false); });
    fields.Action("OnClickLeave", [this] { End(false); });
}

void AdFilm::Update()
{
    const bool isInFront = !Device::Get().PendingQuestion();
    if (Input::StateOf(Key::Back).wentUp && isInFront && close->IsActive())
        isAsking ? SetAsking(false) : OnClickClose();
    if (!onEnd || isAsking) return;
    Attention::Attract();
    left -= GameLoop::stepSeconds;
    if (left < timeTolerance) return End(true);
    secondsLeft->text = std::to_string(int(std::ceil(left - timeTolerance)));
    // With 12 seconds and 5 to close, an interstitial gets its button once 7 are left; a video has
    // it from the start.
    close->SetActive(type == AdType::VIDEO || seconds - left >= secondsToClose);
}

void AdFilm::OnClickClose()
{
    type == AdType::VIDEO ? SetAsking(true) : End(false);
}

void AdFilm::SetAsking(bool on)
{
    isAsking = on;
    question->SetActive(on);
    film->speed = on ? 0 : 1;
}

void AdFilm::End(bool isWatched)
{
    // onEnd is emptied first, so a second end tells nobody, and the function lives on in `tell`
    // even if it destroys this film.
    if (const auto tell = std::exchange(onEnd, nullptr)) tell(isWatched);
}

}  // namespace quillow
