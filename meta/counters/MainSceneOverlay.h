#pragma once
#include "engine/data/Handle.h"
#include "ui/OverlayManager.h"

namespace quillow {

class CoinStatus;
class HeartStatus;
class UiCanvas;

// The bar above the main page: lives, coins and the settings.
class MainSceneOverlay : public OverlayHandler {
public:
    static MainSceneOverlay* Instance() { return created.Get(); }  // None before the main page was there.

    HeartStatus* heartStatus = nullptr;
    CoinStatus* coinStatus = nullptr;

    // While other counters stand above, these open no stores.
    void ToggleStatusStoreBlock(bool willBlock);

    enum class Motion { Slides, None };
    void ShowTopUI(Motion motion);
    void HideTopUI(Motion motion);

    void OnWillEnter(const ScreenValue& given) override;
    void Describe(Fields& fields) override;

private:
    void Created() override;

    static inline Handle<MainSceneOverlay> created;
    Node* topUI = nullptr;
    UiCanvas* canvas = nullptr;
    bool wasHeartBlocked = false, wasCoinBlocked = false;
};

}  // namespace quillow
