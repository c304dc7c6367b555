#pragma once
#include <memory>
#include <stop_token>
#include <string>

#include "engine/data/Event.h"
#include "engine/motion/Sequence.h"

namespace quillow {

class Image;
class Label;
class Particles;

// A counter above the pages that shows how many of one item the player has. Rewards fly into it, and it counts up as
// they arrive: by then the wallet has them already, so its number is the counter's own until the last one is there.
class OverlayStatusInfo : public Component {
public:
    // What the counters of an item have in common.
    struct Kind {
        const char* storeKey;    // In the wallet.
        const char* poolName;    // Of the icons that fly.
        int countingNumber = 0;  // What they show.
        bool isDelayed = false;
    };

    // Those who show a reward on its way switch this on before the counter appears: it keeps the old number, and so do
    // the others of its item, such as the one of the page, which can be seen through the curtain.
    bool& IsDelayCountOnEnable;
    void SetWillBlockStoreButton(bool on);
    // Until what it returns goes, the counter has no plus.
    [[nodiscard]] std::shared_ptr<const void> CloseStore();
    bool WillBlockStoreButton() const { return willBlockStoreButton; }
    void SetIsLinkedOnWalletCallbackFromNow(bool on);  // Whether it shows each change of the wallet at once.

    const char* StatusStoreKey() const { return kind.storeKey; }
    int CountingNumber() const { return kind.countingNumber; }
    void UpdateTextUI(int count);
    std::string GetTextCount() const;
    void SetTextCount(const std::string& text) const;
    Task<> TextAnimation(int startValue, int endValue, float duration);

    // One more has arrived: beats, and shows the new number.
    void Arrive(int count);
    void GainEffect();
    virtual Vector3 AnimEndPosition() const = 0;  // Where they arrive, in the world.

    struct ConfigParam {
        bool willChangeStatusTextWhenGain = true;
        std::string startSoundClipName{}, endSoundClipName{};
        int totalAmount = 1;
        int divideInto = 1;  // Icons.
        Vector3 startPos{};  // In the world.
        Vector3 startScale{1, 1, 1};
    };
    // Flies a gain that the wallet has already. Ends when all of it has arrived: at once when it is cancelled, and
    // after ten seconds where nobody can cancel it.
    Task<> MoveToStatusAsync(ConfigParam gain, std::stop_token cancel = {});

    // ---- All counters that are shown ----
    static inline Event<const std::string& /*item*/> OnChangedValueWhenAnimFinished;  // They read the wallet again.
    static void GetWalletItemCountAndUpdateAllStatusTextUI();
    static void ToggleAllStatusInteractable(bool isInteractable);

    void Describe(Fields& fields) override;

protected:
    explicit OverlayStatusInfo(Kind& kind) : IsDelayCountOnEnable(kind.isDelayed), kind(kind) {}
    void Enabled() override;
    void Disabled() override;
    virtual void ReadWallet();
    void CentreText() const;  // Between the icon and the plus, or the end of the pill.

    Label* txtCount = nullptr;
    Node* trObjectPool = nullptr;  // Holds the icons.
    Node* plusIcon = nullptr;

private:
    Task<> InitAsync();
    Node& TakeIcon(const ConfigParam& gain) const;
    Sequence MakeMoveMultiSeq(const ConfigParam& gain, std::function<void(int arrived)> onArrival) const;
    Sequence MakeMoveOnlySeq(const ConfigParam& gain, std::function<void()> onArrival) const;

    Kind& kind;
    Image* imageBg = nullptr;
    Particles* gainEffect = nullptr;
    Label* text = nullptr;  // Beside the icon.
    Node* goInteractPopup = nullptr;
    bool willBlockStoreButton = false;
    Subscription rereading, changing, following;
};

}  // namespace quillow
