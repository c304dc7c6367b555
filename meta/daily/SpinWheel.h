#pragma once
#include <span>
#include <string>
#include <vector>

#include "engine/motion/Tween.h"
#include "meta/daily/DailySpin.h"

namespace quillow {

class Animator;
class Image;
class Label;

// The wheel with its lamps, and the pointer that its pegs flick.
class SpinWheel : public Component {
public:
    void Init(bool isFree, std::span<const DailySpin::Slot> slots);
    Task<> Spin(int slot);  // Ends when it stands still, with the slot below the pointer.
    void StopLights();

    static std::string GetSpriteName(const Item& item);
    void Describe(Fields& fields) override;

private:
    struct Slot {
        Image* icon = nullptr;
        Label* count = nullptr;  // Below the icon,
        Node* badge = nullptr;   // or on it.
        Label* badgeCount = nullptr;
        void Describe(Fields& fields);
        void Show(const DailySpin::Slot& items) const;
    };

    void MoveStick();

    Image *imageBoardBg = nullptr, *imageBoardInnerBg = nullptr, *imageBoardCenter = nullptr;
    Animator* lamps = nullptr;
    Node* trWheel = nullptr;
    Node* trStick = nullptr;
    Image* imageWedge = nullptr;  // Lights up the slot below the pointer.
    std::vector<Slot> slots;
    Tween returning;
    int lastPeg = 0;  // That has passed the pointer.
};

}  // namespace quillow
