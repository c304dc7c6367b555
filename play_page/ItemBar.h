#pragma once
#include <array>
#include <vector>

#include "board/BlockTypes.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

namespace quillow {

class BottomUIHandler;
class Image;
class Label;
class LocalizationText;
class PuzzleCtrl;

// Lets the player choose an item for the next tap. Each can be used a few times in a level.
class ItemBar : public Component {
public:
    void Init(PuzzleCtrl& played);  // Each time that a level was loaded.
    bool CanUse(UseItem item) const;

    void Describe(Fields& fields) override;

private:
    void Created() override;
    void OnClickItem(size_t slot);
    void OnUseItem(UseItem item);
    void SetItemCount();
    void SetItemCheck(UseItem item);

    PuzzleCtrl* puzzleCtrl = nullptr;
    BottomUIHandler* bottomUI = nullptr;
    std::vector<Label*> countTexts;
    Node* itemCurtain = nullptr;  // Darkens what is behind the board.
    Node* itemInfo = nullptr;     // Says what the chosen item does.
    Image* itemInfoIcon = nullptr;
    LocalizationText* itemInfoDesc = nullptr;

    std::array<int, 4> counts{};
    Subscription uses;
};

}  // namespace quillow
