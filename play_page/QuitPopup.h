#pragma once
#include <functional>
#include <optional>
#include <string>

#include "ui/BasePopup.h"

namespace quillow {

class Image;
class Label;
class LocalizationText;

// Asks before a level is given up, and shows what would be lost. Answers false to give up.
class QuitPopup : public NonParamPopup {
public:
    // What this play has collected for the daily mission.
    struct MissionLoss {
        int missionType;
        std::string iconWord;  // Of its pictures, such as "rocket".
        int count;
    };
    static inline std::function<std::optional<MissionLoss>()> getMissionLoss;  // Set by the daily missions.

    void OnWillEnter(const ScreenValue& given) override;
    void OnClickClose() override { CloseByClick(true); }
    void OnEscape() override { CloseByClick(true); }
    void Describe(Fields& fields) override;

private:
    void SetDailyMission(const MissionLoss& loss) const;

    Node* goHeart = nullptr;
    Node* goDailyMission = nullptr;
    Image* imageDailyMissionIcon = nullptr;
    Label* textDailyMissionCount = nullptr;
    LocalizationText* textMessage = nullptr;
};

}  // namespace quillow
