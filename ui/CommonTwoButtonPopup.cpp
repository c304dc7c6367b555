/*
 * Writes the opener's texts on the labels and closes with the number of the answer clicked.
 */
#include "ui/CommonTwoButtonPopup.h"

#include "engine/ui/Label.h"

namespace quillow {

static const Registered<CommonTwoButtonPopup> registered("CommonTwoButtonPopup");

void CommonTwoButtonPopup::Describe(Fields& fields)
{
    fields("texts", texts);
    fields.Action("OnClickYes", [this] { CloseByClick(1); });
    fields.Action("OnClickNo", [this] { CloseByClick(2); });
}

void CommonTwoButtonPopup::OnWillEnter(const ScreenValue& given)
{
    BasePopup::OnWillEnter(given);
    // The shorter list decides: with two texts, further labels keep what they show.
    for (size_t i = 0; i < std::min(texts.size(), param.texts.size()); ++i) texts[i]->text = param.texts[i];
}

}  // namespace quillow
