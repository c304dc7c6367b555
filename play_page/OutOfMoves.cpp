#include "ui/BasePopup.h"

namespace quillow {
namespace {

// Offers to go on without moves. Answers true when the player does.
class OutOfMoves : public NonParamPopup {
    void Describe(Fields& fields) override
    {
        fields.Action("OnClickGiveUp", [this] { CloseByClick(false); });
        fields.Action("OnClickAddMove", [this] { CloseByClick(true); });
    }
    void OnClickCurtain() override {}
};

const Registered<OutOfMoves> registered("OutOfMoves");

}  // namespace
}  // namespace quillow
