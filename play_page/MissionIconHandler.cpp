/*
 * Picks and places the picture of what a mission collects, and hangs pooled extras on it.
 * SetCollected builds on SetData and then changes the look for the flight. Only one worn object is
 * remembered, so each Wear needs its Undress before the next.
 */
#include "play_page/MissionIconHandler.h"

#include "board_view/BlockSpriteName.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "ui/pools/ObjectPoolManager.h"

namespace quillow {

static const Registered<MissionIconHandler> registered("MissionIconHandler");

void MissionIconHandler::MissionDetailView::Describe(Fields& fields)
{
    fields("key", key);
    fields("scale", scale);
    fields("position", position);
}

void MissionIconHandler::Describe(Fields& fields)
{
    fields("missionDetailView", missionDetailView);
    fields("icon", icon);
    fields("trail", trail);
}

void MissionIconHandler::SetData(const MissionInfo& info, int stage)
{
    const std::string name = BlockSpriteName::GetMissionName(info, stage);
    icon->SetSprite(name);
    // Without a name there is nothing to draw, so the image is switched off.
    icon->SetEnabled(!name.empty());
    icon->SetNativeSize();
    const auto found = std::ranges::find(missionDetailView, name, &MissionDetailView::key);
    // A picture without an entry gets the defaults, which also undo the placement of the picture
    // before it.
    const MissionDetailView view = found == missionDetailView.end() ? MissionDetailView() : *found;
    icon->GetNode().SetLocalScale(view.scale);
    icon->GetNode().SetLocalPosition(view.position);
}

void MissionIconHandler::SetCollected(const MissionInfo& info, int stage)
{
    SetData(info, stage);
    trail->SetActive(true);
    icon->GetNode().sortingOrder = 1;  // Above the trails of all others, so that a swarm takes few draw calls.
    const BlockInfo block(BlockType(info.type), info.detailType, 0, info.blockColor);
    // Comes after SetData and leaves size and placement as they were set for the mission's
    // picture.
    if (block.blockType == BlockType::NORMAL && block.blockColor != BlockColor::RANDOM)
        icon->SetSprite(BlockSpriteName::GetCollectedName(block));
}

void MissionIconHandler::SetColorPotion()
{
    icon->SetSprite("potion_color");
    icon->SetNativeSize();
}

Node* MissionIconHandler::Wear(std::string_view poolName)
{
    return worn = ObjectPoolManager::Instance().GetObject(poolName, &GetNode());
}

void MissionIconHandler::Undress()
{
    // The member is emptied in the same step, so the object can't be returned twice.
    ObjectPoolManager::Instance().ReturnObject(std::exchange(worn, nullptr));
    icon->SetEnabled(true);
}

}  // namespace quillow
