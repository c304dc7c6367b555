#pragma once
#include <deque>

#include "engine/data/Event.h"
#include "engine/scene/Component.h"
#include "foundation/LevelData.h"
#include "foundation/Point.h"

namespace quillow {

class ItemBar;
class PuzzleCtrl;
class TopUIHandler;
struct TutorialParam;

// Shows the steps of a level's tutorial when their turns come, one after another, and plays what is tapped in them.
class LevelTutorial : public Component {
public:
    static inline bool isOn = true;  // Off while nobody is there to learn.

    void Init(LevelData& level);  // Before each play.

    void Describe(Fields& fields) override;

private:
    void Created() override;
    void OnTouchCount(int count);
    Task<> CoTutorial();
    Task<bool> CoShow(TutorialModel step);  // Whether there may be another.
    TutorialParam ParamOf(const TutorialModel& step) const;
    void Play(const TutorialModel& step, Point cell);

    ItemBar* itemBar = nullptr;
    TopUIHandler* topUI = nullptr;
    PuzzleCtrl* puzzleCtrl = nullptr;

    LevelData* currentLevel = nullptr;
    bool isShowTutorial = false;
    bool isTutorialSound = false;            // It is still to come in this play.
    std::deque<const TutorialModel*> steps;  // That are due.
    Routine tutorial;
    Subscription touchCount;
};

}  // namespace quillow
