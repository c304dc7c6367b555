#pragma once
#include <array>

#include "board_view/AnimatedBlock.h"
#include "engine/draw/Sprites.h"

namespace quillow {

// A cell of a shape that grows together with its neighbours, with a sweet on it.
class JoinedBlock : public AnimatedBlock {
public:
    void Describe(Fields& fields) override;
    void SetData(BlockHandler& shown, Moment moment) override;
    void SetJoined(const InteractionInfo& sides) override;

private:
    void Created() override;
    void ShowPicture() override;

    std::string shape;                          // The name that its quarters' pictures begin with.
    std::array<SpriteRenderer*, 4> quarters{};  // Upper left, upper right, lower left, lower right.
    SpriteRenderer* sweet = nullptr;
    std::vector<std::string> sweets;  // Pictures of the sweet at life 0, 1 and so on. An empty name: none.
    std::vector<SpriteRef> loaded;
};

}  // namespace quillow
