#pragma once
#include "engine/data/Event.h"
#include "engine/data/Handle.h"
#include "ui/OverlayManager.h"

namespace quillow {

class CoinStatus;
class HeartStatus;

// The counters above popups. A popup shows them when it enters, with `OverlayManager::Show("PlayPopupOverlay", Param)`.
// They go with the last popup that leaves, or earlier by `CloseWhenPopupDidLeave`.
class PlayPopupOverlay : public OverlayHandler {
public:
    struct Param {
        bool IsHeartInfoActive = true, IsCoinInfoActive = true;
    };
    static PlayPopupOverlay* Instance() { return shown.Get(); }  // None while they are hidden.

    HeartStatus* heartStatus = nullptr;
    CoinStatus* coinStatus = nullptr;

    // Switched off, the counters of the parameter hide, and keep their old number when they come back.
    void SetIsAllStatusOn(bool on);
    bool IsAllStatusOn() const;

    enum class OtherPopups { Keep, Ignore };  // Whether one that is still open keeps the counters.
    static void CloseWhenPopupDidLeave(OtherPopups others);

    void OnWillEnter(const ScreenValue& given) override;
    void OnDidLeave() override;
    void Describe(Fields& fields) override;

private:
    void Enabled() override;
    void Disabled() override;
    void Delay(bool on);

    static inline Handle<PlayPopupOverlay> shown;
    Param myParam;
    Subscription leaving;
};

}  // namespace quillow
