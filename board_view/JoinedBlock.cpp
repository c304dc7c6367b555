#include "board_view/JoinedBlock.h"

#include <algorithm>

#include "board/BlockHandler.h"
#include "board_view/CommonWidget.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

const Registered<JoinedBlock> registered("JoinedBlock");

}  // namespace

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

}  // namespace quillow
