#pragma once
#include "ui/BasePopup.h"

namespace quillow {

class Image;
class Label;
class LocalizationText;

// Asks before a level is given up, and shows what would be lost. Answers false to give up.
class QuitPopup : public NonParamPopup {
public:
    void OnWillEnter(const ScreenValue& given) override;
    void OnClickClose() override { CloseByClick(true); }
    void OnEscape() override { CloseByClick(true); }
    void Describe(Fields& fields) override;

private:
    Node* goHeart = nullptr;
    Node* goDailyMission = nullptr;
    Image* imageDailyMissionIcon = nullptr;
    Label* textDailyMissionCount = nullptr;
    LocalizationText* textMessage = nullptr;
};

}  // namespace quillow
