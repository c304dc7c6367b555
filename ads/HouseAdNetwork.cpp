/*
 * Plays the part of an ad network with a film and a banner of our own. Load waits, then raises
 * Loaded or FailedToLoad; Show raises the impression and the payment, for a film after its
 * opening; OnEnd adds the reward and the closing. Events leave through Raise on a short-lived
 * thread that is waited for, so the listener has finished before the next step. While a film runs
 * the game is paused, and either OnEnd or the destructor lifts that.
 */
#include "ads/HouseAdNetwork.h"

#include <thread>

#include "ads/AdFilm.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"

namespace quillow {
namespace {

// Waits for the other thread, so that two runs go the same way.
void RunOnOtherThread(const std::function<void()>& work)
{
    // The work may use references to the caller's variables, as the caller stands still until it
    // is done; for the same reason it must not wait for the calling thread.
    std::thread(work).join();
}

class HouseAd : public AdNetwork::Item {
public:
    HouseAd(const AdNetwork::Unit& unit, std::function<void(const AdEvent&)> listener)
        : type(unit.type),
          edge(unit.edge),
          listener(std::move(listener))
    {
    }
    ~HouseAd() override
    {
        if (!screen) return;
        screen->Destroy();
        // A film cut short has not reached OnEnd, so the pause is lifted here; isOver keeps it
        // from being lifted twice.
        if (type != AdType::BANNER && !isOver) GameLoop::RaisePause(false);
    }

    void Load(const AdNetwork::Extras&) override { routines.Start(CoLoad()); }
    bool IsLoaded() const override { return isLoaded; }
    void Show() override
    {
        if (HouseAdNetwork::mood == HouseAdNetwork::Mood::Broken)
            return Raise({.kind = AdEvent::FailedToShow, .reason = "the film is torn"});
        if (type == AdType::BANNER) {
            // Made at the first showing and kept; later ones switch it on again, yet raise the
            // impression and the payment anew.
            if (!screen) MakeBanner();
            screen->SetActive(true);
        } else {
            AdFilm* const film = AdFilm::Play(type, [this](bool isWatched) { OnEnd(isWatched); });
            if (!film) return Raise({.kind = AdEvent::FailedToShow, .reason = "the film is missing"});
            screen = film->GetNode();
            Raise({.kind = AdEvent::Opening});
            GameLoop::RaisePause(true);  // On a phone the film is a screen of its own, and the game rests behind it.
        }
        Raise({.kind = AdEvent::Impression});
        Raise({.kind = AdEvent::Paid, .precision = AdEvent::Precision::Estimated, .micros = 1500, .currency = "USD"});
    }
    void Hide() override
    {
        if (screen) screen->SetActive(false);
    }
    std::string AdapterName() const override { return "Bakery"; }
    std::string ResponseId() const override { return ""; }

private:
    void MakeBanner()
    {
        screen = Resources::Instantiate("HouseBanner", Node::Root());
        if (edge == BannerEdge::Bottom) return;
        RectTransform& rect = *screen->FindNode("Banner")->Rect();
        // The anchors go to the middle of the upper edge, and the offset is mirrored: (0, 40)
        // becomes (0, -40).
        rect.SetAnchors({0.5f, 1}, {0.5f, 1});
        rect.SetAnchoredPosition(rect.AnchoredPosition() * -1);
    }
    Task<> CoLoad()
    {
        co_await Seconds(HouseAdNetwork::loadSeconds, realTime);
        // Read after the wait, so a network lost during loading counts.
        const bool isOnline = Device::Get().facts.hasNetwork;
        isLoaded = isOnline && HouseAdNetwork::mood != HouseAdNetwork::Mood::NoFill;
        if (isLoaded)
            Raise({.kind = AdEvent::Loaded});
        else
            Raise({.kind = AdEvent::FailedToLoad, .reason = isOnline ? "no fill" : "no network"});
    }
    void OnEnd(bool isWatched)
    {
        isOver = true;
        GameLoop::RaisePause(false);
        // Before Closed, so that the listener knows of the reward when the ad ends. An
        // interstitial gives none, even when watched.
        if (isWatched && type == AdType::VIDEO) Raise({.kind = AdEvent::Rewarded});
        Raise({.kind = AdEvent::Closed});
    }
    void Raise(AdEvent event) const
    {
        RunOnOtherThread([&] { listener(event); });
    }

    const AdType type;
    const BannerEdge edge;
    const std::function<void(const AdEvent&)> listener;
    Routines routines;
    Handle<Node> screen;
    bool isLoaded = false, isOver = false;
};

}  // namespace

std::unique_ptr<AdNetwork> AdNetwork::MakeRecording()
{
    return std::make_unique<HouseAdNetwork>();
}

void HouseAdNetwork::Start(std::function<void(std::vector<Adapter>)> onStarted)
{
    RunOnOtherThread([&] { onStarted({{"Bakery", true}}); });
}

std::unique_ptr<AdNetwork::Item> HouseAdNetwork::Make(const Unit& unit, std::function<void(const AdEvent&)> listener)
{
    return std::make_unique<HouseAd>(unit, std::move(listener));
}

int HouseAdNetwork::GetBannerHeight(AdSize)
{
    // The asked size plays no part: 1920 pixels of height give 164.
    return int(Screen::size.y * 0.0855f);
}

}  // namespace quillow
