#pragma once
#include "ui/BasePopup.h"

namespace quillow {

class Label;

struct CommonTwoButtonParameters {
    std::vector<std::string> texts;  // Title, question, yes and no, in the player's language.
};

// A question with two answers. Answers 1 for yes, 2 for no and 0 for neither.
class CommonTwoButtonPopup : public BasePopup<CommonTwoButtonParameters> {
public:
    void Describe(Fields& fields) override;
    void OnWillEnter(const ScreenValue& given) override;
    void OnClickClose() override { CloseByClick(0); }
    void OnEscape() override { Close(0); }

private:
    std::vector<Label*> texts;
};

}  // namespace quillow
