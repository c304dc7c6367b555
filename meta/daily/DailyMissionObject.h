#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace quillow {

class BlockHandler;
class Label;
class SpriteRenderer;

// Rises from a block that counted for the daily mission, and fades.
class DailyMissionObject : public Component {
public:
    static void Show(const BlockHandler& block, const std::string& sprite, bool isDelayed);
    void Describe(Fields& fields) override;

private:
    void Rise(float cellSize, bool isDelayed);

    SpriteRenderer* icon = nullptr;
    Label* text = nullptr;
};

}  // namespace quillow
