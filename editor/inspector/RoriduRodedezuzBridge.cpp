/*
 * Registers the component under its class name and lists by name the nodes and widgets of the
 * panel's template and the actions that can be called there. Apart from the log console, these
 * actions go on to the panel in roriduRodedezuz. That pointer is read when an action runs, so it
 * has to be set by then.
 */
#include "editor/inspector/RoriduRodedezuzBridge.h"

#include "editor/inspector/LogConsole.h"
#include "editor/inspector/RoriduRodedezuzBase.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"

namespace quillow {

static const Registered<RoriduRodedezuzBridge> bridge("RoriduRodedezuzBridge");

void RoriduRodedezuzBridge::Describe(Fields& fields)
{
    fields("rtfmPivot", rtfmPivot);
    fields("rtfmDirection", rtfmDirection);
    fields("btnShow", btnShow);
    fields("contentRoot", contentRoot);
    fields("lblTitle", lblTitle);
    fields("postfixField", postfixField);
    fields("scrollRect", scrollRect);
    fields.Action("OnClickOpen", [this] { roriduRodedezuz->Open(); });
    fields.Action("OnClickClose", [this] { roriduRodedezuz->Close(); });
    fields.Action("OnClickSendEmail", [this] { roriduRodedezuz->OnClickSendEmail(); });
    fields.Action("ShowLogConsole", LogConsole::Open);
    fields.Action("OnChangedAuthorField", [this] { roriduRodedezuz->SetPostfix(postfixField->Text()); });
}

}  // namespace quillow
