#include <algorithm>
#include <array>

#include "board/BlockHandler.h"
#include "board_view/AnimatedBlock.h"
#include "board_view/CommonWidget.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Sprites.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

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

const Registered<JoinedBlock> registered("JoinedBlock");

void JoinedBlock::Describe(Fields& fields)
{
    AnimatedBlock::Describe(fields);
    fields("shape", shape);
    fields("upperLeft", quarters[0]);
    fields("upperRight", quarters[1]);
    fields("lowerLeft", quarters[2]);
    fields("lowerRight", quarters[3]);
    fields("sweet", sweet);
    fields("sweets", sweets);
}

void JoinedBlock::Created()
{
    for (const std::string& name : sweets) loaded.push_back(Sprites::Get(name));
}

void JoinedBlock::SetData(BlockHandler& shown, Moment moment)
{
    if (moment == Moment::Attached) SetJoined({});
    AnimatedBlock::SetData(shown, moment);
}

void JoinedBlock::SetJoined(const InteractionInfo& sides)
{
    CommonWidget::SetQuarters(sides, quarters, 1, shape);
}

void JoinedBlock::ShowPicture()
{
    sweet->SetSprite(loaded[size_t(std::clamp(block->info.blockLife, 0, int(loaded.size()) - 1))]);
}

}  // namespace
}  // namespace quillow
