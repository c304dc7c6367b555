#pragma once
#include <optional>
#include <set>
#include <vector>

#include "board/BlockTypes.h"
#include "engine/data/Event.h"
#include "engine/scene/Component.h"
#include "foundation/Point.h"

namespace quillow {

class BlockHandler;
class BottomUIHandler;
class DataRoot;
class Image;
class ItemSlot;
class LocalizationText;
class PuzzleCtrl;
class SpriteRenderer;
struct Tool;

// The tools that the player can use in a level. Each is locked until its level is reached; then it comes from the
// wallet, and the level that teaches it gives it for nothing.
class ItemBar : public Component {
public:
    // Before the level is loaded. Who tries it has the tools of its players.
    void Init(PuzzleCtrl& played, DataRoot& dataRoot, const LevelData& opened, bool isTrial);
    Task<> CoCloseRibbonPopup();  // Announces a tool that this level unlocks.
    bool CanUse(UseItem item) const;
    void OnClickItem(size_t slot);
    void PutBack();                                                            // The chosen tool, if there is one.
    static void SetUnlocked(DataRoot& data, int firstLevel, bool isUnlocked);  // For developers: from that level on.
    void ItemInfinityAnimation(bool isActive);  // Only while nothing else asks for attention.

    void Describe(Fields& fields) override;

private:
    void Created() override;
    void ConvertBoosterUnlockTutorialToRootData();
    void SetItemTutorialIndex();
    void SetItemActive();
    bool IsUnlocked(const Tool& tool) const;
    void SetItemCount();
    void SetItemCheck(UseItem item);
    void ToggleItem(size_t slot);
    void OnClickCurtain();       // Beside the board.
    void Remind(Point refused);  // Of what the chosen tool waits for.
    void ExplainResisting(Point cell);
    std::string FindReason(Point refused) const;
    Task<> CoBuy(size_t slot);
    void OnUseItem(UseItem item);

    PuzzleCtrl* puzzleCtrl = nullptr;
    DataRoot* data = nullptr;
    const LevelData* level = nullptr;
    int triedLevel = 0;                       // As players count, if its designer tries it.
    std::optional<size_t> itemTutorialIndex;  // The slot of the tool that the level teaches.
    struct Refusal {
        Point cell{-1, -1};
        std::string why;
        int moves = 0;  // Made by then.
    };
    Refusal lastRefusal;              // Who taps there again wonders why, and who fails again in the same way at once.
    std::set<std::string> explained;  // In this level. What can't be tapped at all says why at the first tap.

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
