/*
 * Packs what sets a block's look into one number and keeps the picture found under it, so that its
 * name is built just once.
 */
#include "board/BlockSprites.h"

#include <algorithm>
#include <unordered_map>

#include "board/BlockSpriteName.h"

namespace quillow {

const SpriteRef& BlockSprites::Get(const BlockInfo& block, BlockItem hint)
{
    constexpr int mostLives = 10, stages = 5;  // More lives and later stages look like one of these.
    static std::unordered_map<int, SpriteRef> known;
    int key = block.blockType;
    // Each value is a digit that must stay below its count, or keys collide. Type 1, detail 0 and
    // colour 2 give 1*64+1 = 65, then 65*8+2 = 522.
    for (const auto& [number, count] : {std::pair{block.detailType + 1, 64},
                                        {block.blockColor, 8},
                                        {std::clamp(block.blockLife, 0, mostLives - 1), mostLives},
                                        {BlockSpriteName::stage % stages, stages},
                                        {int(hint), 16}})
        key = key * count + number;
    auto [found, isNew] = known.try_emplace(key);
    if (isNew)
        found->second = Sprites::Get(hint == BlockItem::NONE ? BlockSpriteName::GetBlockName(block)
                                                             : BlockSpriteName::GetStateName(hint, block));
    // Map entries don't move when it grows, so earlier references stay valid.
    return found->second;
}

}  // namespace quillow
