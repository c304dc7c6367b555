#pragma once
#include <span>
#include <vector>

#include "board/Mission.h"
#include "engine/scene/Component.h"

namespace quillow {

class Label;
class MissionIconHandler;
class Particles;

// One mission on the screen: what to collect, how many are left, and a tick when it is done.
// Beside the board the number goes down when an icon arrives, which is later than the mission itself counts.
class PuzzleMission : public Component {
public:
    // Shows it, and follows it until the next call. The tiles of each stage look different.
    void Init(Mission& followed, int levelStage);
    void Hide();  // And follows none.
    // Among the slots of one level: bubbles have no tick until the bath, which makes more of them, is done.
    static void PairBath(std::span<PuzzleMission* const> slots);

    // --- In popups: a mission on its own, which nobody counts.
    void Init(const MissionInfo& shown, int levelStage);
    void SetCountChange(int remainCount);  // What the play has left of it.
    void SetStatusChange();                // It is done.
    void UpdateFailAndCheckIcon();         // Marks only: none before the level, a tick or a cross after it.
    enum class PopupType { READY, FAIL } popupType = PopupType::READY;
    static std::vector<int> CountsOf(std::span<const Mission> missions);  // What popups are told of a play.

    void Describe(Fields& fields) override;

private:
    void SetBathMission(Mission& makesMore);
    void ShowCount();
    void ShowMarks();
    Task<> CoSetMission(MissionInfo collected, IconStart start);
    void Arrive();
    void AnimateScaleMission();

    Mission own;  // Of a popup.
    Mission* mission = nullptr;
    const Mission* bathMission = nullptr;
    int stage = 0;
    Subscription collecting, counting, emptyingBath;
    int onTheWay = 0;    // Pieces that were collected and haven't arrived.
    int generation = 0;  // Of missions shown here: icons of an earlier one count no more.
    int burstFrame = 0;  // In which stars last burst: icons that arrive together share them.

    Label* missionText = nullptr;
    Node* check = nullptr;
    Node* fail = nullptr;
    Label* failText = nullptr;  // On that mark: what was left.
    Particles* starParticle = nullptr;
    MissionIconHandler* currentMission = nullptr;
    float THRESHOLD_SIZE = 1;  // Of icons that fly, against the pieces that they were.
    Node* flights = nullptr;   // Holds the icons on their way, in front of the rest.
    Node* cover = nullptr;     // Lies over the slot while it is shown: no stars fall out from under it.
};
std::span<const ChoiceName> NamesOf(PuzzleMission::PopupType);

}  // namespace quillow
