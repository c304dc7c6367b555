#pragma once
#include <optional>
#include <vector>

#include "board/BlockTypes.h"
#include "engine/data/Event.h"
#include "engine/scene/Component.h"

namespace quillow {

class BottomUIHandler;
class DataRoot;
class Image;
class ItemSlot;
class LocalizationText;
class PuzzleCtrl;
class SpriteRenderer;

// The tools that the player can use in a level. Each is locked until its level is reached; then it comes from the
// wallet, and the level that teaches it gives it for nothing.
class ItemBar : public Component {
public:
    void Init(PuzzleCtrl& played, DataRoot& dataRoot, const LevelData& opened);  // Before the level is loaded.
    Task<> CoCloseRibbonPopup();  // Announces a tool that this level unlocks.
    bool CanUse(UseItem item) const;
    void OnClickItem(size_t slot);
    // The chosen tool, if there is one.
    void PutBack();
    static void SetUnlocked(DataRoot& data, int firstLevel, bool isUnlocked);  // For developers: from that level on.
    void ItemInfinityAnimation(bool isActive);  // Only while nothing else asks for attention.

    void Describe(Fields& fields) override;

private:
    void Created() override;
    void ConvertBoosterUnlockTutorialToRootData();
    void SetItemTutorialIndex();
    void SetItemActive();
    void SetItemCount();
    void SetItemCheck(UseItem item);
    void ToggleItem(size_t slot);
    Task<> CoBuy(size_t slot);
    void OnUseItem(UseItem item);

    PuzzleCtrl* puzzleCtrl = nullptr;
    DataRoot* data = nullptr;
    const LevelData* level = nullptr;
    std::optional<size_t> itemTutorialIndex;  // The slot of the tool that the level teaches.

    BottomUIHandler* bottomUI = nullptr;
    std::vector<ItemSlot*> gameItems;
    SpriteRenderer* itemCurtain = nullptr;  // Darkens what is behind the board.
    Node* itemInfo = nullptr;               // Says what the chosen tool does.
    Image* itemInfoIcon = nullptr;
    LocalizationText* itemInfoTitle = nullptr;
    LocalizationText* itemInfoDesc = nullptr;
    std::vector<Subscription> subscriptions;
};

}  // namespace quillow
