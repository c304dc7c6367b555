#pragma once
#include "devtools/solver/SolverResult.h"
#include "engine/data/Event.h"
#include "engine/scene/Component.h"

namespace quillow {

class PuzzleCtrl;

// Plays the level on the page by itself: it always taps a cell with the best rating, and looks no further. Then it
// tells the harness how the level ended, and is gone.
class GreedyAgent : public Component {
public:
    void Describe(Fields& fields) override;

    PuzzleCtrl* puzzleCtrl = nullptr;
    static inline Event<const CustomSolverResult&> onResult;

private:
    void Update() override;
    bool IsStuck();
    void Report();
    CustomSolverResult GetCustomSolverResult() const;

    float timeBetweenDecisionsAtInference = 0;  // Seconds of game time.
    float timeSinceDecision = 0;
    float timeSinceMove = 0;  // The last that the level has counted.
    int moveCount = 0;
};

}  // namespace quillow
