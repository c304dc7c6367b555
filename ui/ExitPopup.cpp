#include "ui/BasePopup.h"

namespace quillow {
namespace {

// Asks before the game ends. Answers true when it shall.
class ExitPopup : public NonParamPopup {
    void Describe(Fields& fields) override
    {
        fields.Action("OnClickOk", [this] { CloseByClick(true); });
    }
    void OnClickClose() override { CloseByClick(false); }
    void OnEscape() override { Close(false); }
};

const Registered<ExitPopup> registered("ExitPopup");

}  // namespace
}  // namespace quillow
