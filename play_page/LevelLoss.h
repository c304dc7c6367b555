#pragma once
#include "engine/scene/Component.h"

namespace quillow {

class Image;
class Label;

// What is lost with the level: a life, and what the play has collected for the daily mission. For popups that ask
// before it is given up.
class LevelLoss : public Component {
public:
    static bool IsAny();
    void Show();

    void Describe(Fields& fields) override;

private:
    Node* goHeart = nullptr;
    Node* goDailyMission = nullptr;
    Image* imageDailyMissionIcon = nullptr;
    Label* textDailyMissionCount = nullptr;
};

}  // namespace quillow
