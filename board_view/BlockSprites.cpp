/*
 * Finds the picture of a block by its name and keeps it for the rest of the program, under
 * everything that the name may depend on.
 */
#include "board_view/BlockSprites.h"

#include <array>
#include <map>

#include "board_view/BlockSpriteName.h"

namespace quillow {

const SpriteRef& BlockSprites::Get(const BlockInfo& block, int stage, BlockItem hint)
{
    static std::map<std::array<int, 6>, SpriteRef> known;
    // Whatever else comes to influence a name must join this key, or different blocks would share
    // one picture.
    const std::array key{
        int(block.blockType), int(block.blockColor), block.detailType, block.blockLife, stage, int(hint)};
    auto [found, isNew] = known.try_emplace(key);
    if (isNew)
        found->second = Sprites::Get(hint == BlockItem::NONE ? BlockSpriteName::GetBlockName(block, stage)
                                                             : BlockSpriteName::GetStateName(hint, block, stage));
    // Entries of a std::map stay in place when others are added, so the reference remains valid.
    return found->second;
}

}  // namespace quillow
