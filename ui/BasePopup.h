#pragma once
#include "ui/PopupHandler.h"

namespace quillow {

// A popup that is opened with a value of its own type. What the opener leaves out is as the type has it.
//
//  class ContinuePopup : public BasePopup<ContinuePopupParam> { ... param.price ... };
template <class Param>
class BasePopup : public PopupHandler {
public:
    void OnWillEnter(const ScreenValue& given) override { param = given.Or(Param()); }

protected:
    Param param{};  // Set anew with each opening, before all else.
};

struct NoParam {};
using NonParamPopup = BasePopup<NoParam>;

}  // namespace quillow
