#pragma once
#include <vector>

#include "engine/data/Event.h"
#include "engine/scene/Component.h"

namespace quillow {

class Animator;
class Image;
class Label;
class LayoutElement;
class LevelWidget;
class LocalizationText;
class Slider;

// An episode in the list: its name, how far the player is, and its chest. Open, it shows its levels.
class PackageWidget : public Component {
public:
    enum class State { Closed, Open };
    void Init(int packageIndex, State wanted);
    void SetState(State wanted);
    void Release();  // Gives the levels back to their pool.

    static inline Event<PackageWidget&> OnClickOpen;  // The player wants it open, or closed again.
    int Index() const { return index; }

    void Describe(Fields& fields) override;

private:
    int LastIndex() const;  // Of its levels.
    bool IsLocked() const;  // The player has not come so far.
    void UpdateClearInfo();
    void ShowLevels();
    void OnClick();
    void OnClickReward();

    LayoutElement* layoutElement = nullptr;
    Image* head = nullptr;
    Image* imageState = nullptr;
    LocalizationText* textTitle = nullptr;
    Node* shelves = nullptr;
    Node* goReward = nullptr;
    Animator* chestAnimator = nullptr;
    Slider* gauge = nullptr;
    Label* txtLevelProgress = nullptr;
    Node* levelWidgetTrans = nullptr;
    Node* goComingSoon = nullptr;
    std::vector<LevelWidget*> levels;
    int index = 0;
};

}  // namespace quillow
