#include "ui/BasePopup.h"

namespace quillow {
namespace {

// Says that a video has brought nothing.
class NotConnectionPopup : public NonParamPopup {
    void OnEscape() override { Close(); }
};

const Registered<NotConnectionPopup> registered("NotConnectionPopup");

}  // namespace
}  // namespace quillow
