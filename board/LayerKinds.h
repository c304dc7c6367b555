#pragma once
#include <span>

#include "board/BlockTypes.h"

namespace quillow {

// All that tells one kind of layer from another: a row for each in LayerKinds.cpp.
struct LayerRow {
    LayerType type;
    const char* name = nullptr;  // As for blocks: designers tune its points under it.
    int points = 0;
    const char* sprite = "";
    const char* missionSprite = "";
    const char* crush = nullptr;  // The effect of a hit.
    const char* sound = nullptr;
};

class LayerKinds {
public:
    static const LayerRow& Get(LayerType type);  // An unknown one is as a plain cell.
    static bool IsKnown(LayerType type);
    static std::span<const LayerRow> All();
};

}  // namespace quillow
