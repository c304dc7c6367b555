#pragma once
#include "board/BoardView.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

namespace quillow {

class FoodCoverHandler;

// How a cell looks: the bubble, cage or food cover over it.
class LayerPicture : public Component, public LayerLook {
public:
    void SetData(const LayerHandler& layer) override;
    void Leave(LayerHandler& layer) override;
    void ShowCover(const std::vector<LayerHandler*>& area) override;
    void SetInFront(bool isInFront) override;
    void Emboss() override;
    void Collect(Vector3 from, float delay) override;

private:
    void ReturnChildObjects();
    void SetUpper(const LayerHandler& layer);

    Node* upper = nullptr;  // The bubble or cage.
    FoodCoverHandler* cover = nullptr;
    Tween motion;
};

}  // namespace quillow
