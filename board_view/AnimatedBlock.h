#pragma once
#include <string>
#include <vector>

#include "board_view/Block.h"

namespace quillow {

class Animator;
class SpriteRenderer;

// The look of most kinds: the picture of the block's record, and a state of an animation for whatever happens to it.
// The kind's template names the states; its clips also call the sounds, so that these come in time.
class AnimatedBlock : public Block {
public:
    void Describe(Fields& fields) override;
    void SetData(BlockHandler& shown, Moment moment) override;

    void Play() override;
    void Stop() override;
    bool PlayWrongTouch() override;
    void Land(Landing landing) override;

    int ImpactCount() const { return impacts; }  // Grows when a clip comes to its blow; a burst may wait for that.

protected:
    void Animate(std::string_view state);
    virtual int StateNumber(const BlockHandler& shown) const;  // Which of `lives` it is in.
    virtual void ShowPicture();

    const BlockHandler* block = nullptr;  // None while it plays as an effect.
    Animator* animator = nullptr;
    std::vector<SpriteRenderer*> pictures;  // That of the block's record. The template may hold others.

private:
    void ShowAtRest(std::string_view state);
    Task<> CoClose();
    void PlaySound(size_t number) const;

    std::vector<std::string> lives;  // States that lead to life 0, 1 and so on; more lives look like the last.
    std::string hit;                 // It was hit, or makes something.
    std::string close;               // It has nothing left to make.
    std::string wrongTouch;
    bool endsHit = false;  // One at a time: what comes meanwhile is not shown.
    int life = 0;          // As shown.
    int impacts = 0;
};

}  // namespace quillow
