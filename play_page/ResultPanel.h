#pragma once
#include "ui/BasePopup.h"

namespace quillow {

class Image;
class LocalizationText;

struct LevelResult {
    enum class Ending {
        Clear,
        LastClear,  // No other level waits.
        NoLevels,   // There is nothing to play; a tap looks again.
    };

    int level = 0;  // Counted from 1.
    Ending ending = Ending::Clear;
    int stars = 0;
};

// Says that a level was cleared. Answers true when a tap leads on.
class ResultPanel : public BasePopup<LevelResult> {
public:
    void Describe(Fields& fields) override;
    void OnWillEnter(const ScreenValue& given) override;
    void OnClickCurtain() override { Close(true); }
    void OnEscape() override { Close(true); }

private:
    LocalizationText* text = nullptr;
    LocalizationText* hint = nullptr;
    Image* baker = nullptr;
    std::vector<Node*> stars;  // The lit ones.
};

}  // namespace quillow
