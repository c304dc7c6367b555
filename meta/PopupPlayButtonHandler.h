#pragma once
#include "engine/motion/Sequence.h"

namespace quillow {

class Image;
class Label;
class Particles;

// The play button inside popups: it shows the next level, and can let a reward drop out.
class PopupPlayButtonHandler : public Component {
public:
    // Of the first level of the plan that is not cleared; one more than all at its end.
    static int GetLastLevelNumber();
    static bool IsLastLevel();  // There is none left to clear.

    void SwitchPlayButton(bool isOn);
    void ChangeItemSprite(const std::string& itemSpriteName);
    void PlayGainParticle();
    void PlayRewardAnim();  // Of a life.
    Task<> ShowRewardAnim(std::string itemSpriteName);

    void Describe(Fields& fields) override;

private:
    struct Look {
        Node* button = nullptr;
        Label* level = nullptr;
    };
    Sequence GetRewardItemMoveSequence();

    Node* goPlayButtonRoot = nullptr;
    Look normal, hard, disabled;  // The last one for the end of the plan.
    Particles* gainEffect = nullptr;
    Image* imgItem = nullptr;
};

}  // namespace quillow
