// What the older scene director shows between two scenes. By name: "Fade", "Delay", "Spotlight", "StarSpotlight",
// "HexagonSpotlight", "Custom", and "Interstitial", which it chooses by itself when an advertisement is due.
#pragma once
#include "ads/AdConfiguration.h"
#include "legacy/Scene.h"

namespace quillow::legacy {

class FadeTransition : public Transition {
public:
    std::string Name() const override { return "Fade"; }
    Task<> CoTransitionIn(float seconds) override;
    Task<> CoTransitionOut(float seconds) override;
};

class DelayTransition : public Transition {
public:
    std::string Name() const override { return "Delay"; }
    Task<> CoTransitionIn(float seconds) override;
    Task<> CoTransitionOut(float seconds) override { return CoTransitionIn(seconds); }
};

// A hole of one of GUISceneSpotlight's shapes closes over the scene and opens over the next.
class SpotlightTransition : public Transition {
public:
    explicit SpotlightTransition(std::string shape) : shape(std::move(shape)) {}
    std::string Name() const override { return shape; }
    Task<> CoTransitionIn(float seconds) override;
    Task<> CoTransitionOut(float seconds) override;

private:
    std::string shape;
};

// The scenes change while the advertisement shows; it locks the screen itself.
class InterstitialTransition : public Transition {
public:
    void SetCond(const std::string& zone, InterstitialZone::WHEN when);
    std::string Name() const override { return "Interstitial"; }
    Task<> CoTransitionIn(float seconds) override;
    Task<> CoTransitionOut(float seconds) override;

private:
    std::string sceneName;
    InterstitialZone::WHEN when{};
};

std::map<std::string, std::shared_ptr<Transition>> MakeTransitions();  // One of each.

}  // namespace quillow::legacy
