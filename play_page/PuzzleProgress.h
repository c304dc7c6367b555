#pragma once
#include <span>
#include <vector>

#include "engine/scene/Component.h"

namespace quillow {

class Slider;
struct ScoreInfo;

// The score bar. A star stands at each score that earns one, and lights up when it is reached.
class PuzzleProgress : public Component {
public:
    void Init(std::span<const int> starScores);
    void SetProgress(const ScoreInfo& scoreInfo);

    void Describe(Fields& fields) override;

private:
    void AnimationStar(size_t index);

    Slider* progress = nullptr;
    std::vector<Node*> rootStars;  // Along the bar, from its left end.
    std::vector<Node*> stars;      // The lit ones, each on its root.
    std::vector<int> scores;
    size_t shownStars = 0;
};

}  // namespace quillow
