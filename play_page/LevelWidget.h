#pragma once
#include <vector>

#include "engine/data/Event.h"
#include "engine/scene/Component.h"

namespace quillow {

class Image;
class Label;
class LevelData;

// The round button of a level in the list of episodes.
class LevelWidget : public Component {
public:
    void Init(int levelIndex, LevelData& shown);  // The index counts from 0.

    static inline Event<LevelData&> OnClickWidget;  // Also of a locked level.

    void Describe(Fields& fields) override;

private:
    void Created() override;
    void OnClickLevelWidget();

    Image* bg = nullptr;
    Node* goStarRoot = nullptr;
    std::vector<Image*> stars;
    Label* textLevel = nullptr;
    Node* glow = nullptr;  // Behind the level to be played next.
    LevelData* levelData = nullptr;
};

}  // namespace quillow
