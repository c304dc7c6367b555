#pragma once
#include <vector>

#include "engine/draw/Vector.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

namespace quillow {

class FoodCoverHandler;
class LayerHandler;

// How a cell looks: the bubble, cage or food cover over it.
class LayerLook : public Component {
public:
    void SetData(const LayerHandler& layer);
    void ReturnChildObjects();
    void ShowCover(const std::vector<LayerHandler*>& area);  // This cell is the first of a food cover.
    void SetInFront(bool isInFront);                         // Of the blocks that a shuffle moves.
    void Emboss();                                           // A bubble has just come.
    void Collect(Vector3 from, float delay);                 // A crushed block flies into the food cover.

private:
    void SetUpper(const LayerHandler& layer);

    Node* upper = nullptr;  // The bubble or cage.
    FoodCoverHandler* cover = nullptr;
    Tween motion;
};

}  // namespace quillow
