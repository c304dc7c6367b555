/*
 * Keeps what is left of one mission, takes off the blocks and layers that fit it, and tells
 * listeners through onSetCount when the number is set and onCollect when one is collected.
 */
#include "board/Mission.h"

namespace quillow {

void Mission::Init(const MissionInfo& missionInfo)
{
    info = missionInfo;
    SetCount(info.missionCount);
}

void Mission::SetCount(int left)
{
    count = left;
    onSetCount.Raise();
}

bool Mission::IsOf(BlockKind kind) const
{
    return IsOf(MissionType::PIECE) && BlockKind(BlockType(info.type), info.detailType) == kind;
}

bool Mission::IsOf(LayerType type) const
{
    return IsOf(MissionType::LAYER) && info.type == int(type);
}

bool Mission::IsCheckMission(const BlockInfo& block) const
{
    // A finished mission takes nothing more, so count never falls below 0 by collecting.
    return count > 0 && IsOf(block) && (info.blockColor == BlockColor::RANDOM || info.blockColor == block.blockColor);
}

bool Mission::IsCheckMission(const LayerInfo& layer) const
{
    return count > 0 && IsOf(layer.layerType);
}

void Mission::UpdateMission(const BlockInfo& block, const IconStart& icon)
{
    if (!IsCheckMission(block)) return;
    --count;
    // A mission for any colour passes on the colour of the block itself, while info keeps RANDOM.
    MissionInfo collected = info;
    collected.blockColor = block.blockColor;
    onCollect.Raise(collected, icon);
}

void Mission::UpdateMission(const LayerInfo& layer, const IconStart& icon)
{
    if (!IsCheckMission(layer)) return;
    --count;
    onCollect.Raise(info, icon);
}

void Mission::IncreaseCloudMission()
{
    // Grows only while some are left; a finished one stays finished.
    if (IsCheckMission(MakeBlock(BlockBlocker::FIX_AROUND_VIRUS))) SetCount(count + 1);
}

void Mission::IncreaseBubbleMission(int bubbles)
{
    // Replaces the count instead of adding to it, and works from 0 too, as it asks only for the
    // type.
    if (bubbles > 0 && IsOf(LayerType::FIX_MATCH_COVER)) SetCount(bubbles);
}

}  // namespace quillow
