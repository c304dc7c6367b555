#pragma once
#include "engine/scene/Node.h"

namespace quillow::legacy {

// Lets all buttons on its object and below pop up, row after row, whenever it appears.
class ChainPopBuilder : public Component {
public:
    enum class Y_DIRECTION { UP, DOWN };

    Y_DIRECTION direction = Y_DIRECTION::DOWN;  // DOWN begins at the top.
    float delaySecOnStart = 0;
    float popIntervalSec = 0.03f;         // Between two rows.
    std::vector<std::string> ignoreList;  // Names of those that stay as they are.

    void Describe(Fields& fields) override;

private:
    void Created() override { CollectItems(); }
    void Enabled() override;
    void CollectItems();
    Task<> AnimateChainPop();

    std::vector<Handle<Node>> items;  // In the order in which they come.
};
std::span<const ChoiceName> NamesOf(ChainPopBuilder::Y_DIRECTION);

}  // namespace quillow::legacy
