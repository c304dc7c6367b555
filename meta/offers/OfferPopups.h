// What the popups of the offers are opened with. Nothing is sold: they inform, and their button closes them. They
// answer true when the offer was taken; hand that to `SetResult` of their offer.
#pragma once

namespace quillow {

struct BundlePopup {
    enum class From { ByClick, ByClear };  // The player tapped an icon, or it opens by itself.

    static void Start();  // They join the automatic popups.
};

// "BeginnersBundlePopup" and "LuckyBundlePopup" are opened with a `BundlePopup::From`.

struct DontGiveUpPopup {
    enum class Type { DontGiveUp1, DontGiveUp2 };
    static constexpr Type TypeOf(int step) { return step == 0 ? Type::DontGiveUp1 : Type::DontGiveUp2; }

    struct Param {
        BundlePopup::From from = BundlePopup::From::ByClick;
        Type currType = Type::DontGiveUp1;
    };
};

struct PiggyBankPopup {
    struct Param {
        BundlePopup::From from = BundlePopup::From::ByClick;
        bool isOpened = false;  // It tells that there is a piggy bank now, which begins to fill.
    };
};

}  // namespace quillow
