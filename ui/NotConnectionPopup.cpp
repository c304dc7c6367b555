#include "ui/BasePopup.h"

namespace quillow {
namespace {

// Says that the gift comes at the end of a video, however this one ended.
class NotConnectionPopup : public NonParamPopup {
    void OnEscape() override { Close(); }
};

const Registered<NotConnectionPopup> registered("NotConnectionPopup");

}  // namespace
}  // namespace quillow
