#pragma once
#include <memory>
#include <vector>

#include "engine/data/Event.h"
#include "engine/data/Handle.h"
#include "ui/OverlayManager.h"

namespace quillow {

class CoinStatus;
class HeartStatus;

// The counters above popups. A popup shows them when it enters, with `OverlayManager::Show("PlayPopupOverlay", Param)`.
// They go with the last popup that leaves, or earlier by `CloseWhenPopupDidLeave`: they fade with its dark, and stand
// still when another popup follows.
class PlayPopupOverlay : public OverlayHandler {
public:
    struct Param {
        bool IsHeartInfoActive = true, IsCoinInfoActive = true;
    };
    static PlayPopupOverlay* Instance() { return shown && shown->IsOn() ? shown.Get() : nullptr; }  // None once closed.

    HeartStatus* heartStatus = nullptr;
    CoinStatus* coinStatus = nullptr;

    // Switched off, the counters of the parameter hide, and keep their old number until they are switched on, or leave.
    void SetIsAllStatusOn(bool on);
    bool IsAllStatusOn() const;

    enum class OtherPopups { Keep, Ignore };  // Whether one that is still open keeps the counters.
    static void CloseWhenPopupDidLeave(OtherPopups others);

    void OnWillEnter(const ScreenValue& given) override;
    void OnDidLeave() override;
    void Show() override;
    void Hide() override;
    bool IsOn() const override { return OverlayHandler::IsOn() && !isFading; }
    void Describe(Fields& fields) override;

private:
    void Enabled() override;
    void Disabled() override;
    void LateUpdate() override;
    void SetFading(bool on);

    static inline Handle<PlayPopupOverlay> shown;
    Param myParam;
    std::vector<std::shared_ptr<const void>> holds;  // On the numbers, from when they hid.
    Subscription leaving;
    bool isFading = false;
};

}  // namespace quillow
