/*
 * Starts and stops the recording of plays by hand from the cheat pad. Created proposes a sheet
 * name from the app's name and the day, which can be edited while no recording runs. Update asks
 * PlayRecordManager for its state, so that the controls also follow a recording that ended
 * elsewhere.
 */
#include "devtools/cheatpad/CheatPadView.h"
#include "devtools/cheatpad/PlayRecordManager.h"
#include "engine/device/Device.h"
#include "engine/scene/Node.h"
#include "engine/ui/InputField.h"
#include "foundation/DateTime.h"

namespace quillow {
namespace {

std::string ProductName()
{
    std::string name = Device::Get().facts.appName;
    // "My Game" becomes "MyGame".
    std::erase(name, ' ');
    return name;
}

class PlayRecordView : public CheatPadView {
    void Describe(Fields& fields) override
    {
        fields("sheetName", sheetName);
        fields("startButton", startButton);
        fields("stopButton", stopButton);
        fields.Action("OnClickStartRecord", [this] { PlayRecordManager::StartRecord(sheetName->Text()); });
        fields.Action("OnClickStopRecord", PlayRecordManager::StopRecord);
    }

    void Created() override { sheetName->SetText(ProductName() + ":" + ToText(DeviceClock::LocalNow(), "yyyy-MM-dd")); }

    void Update() override
    {
        const bool isActive = PlayRecordManager::IsActive();
        sheetName->isInteractable = !isActive;
        startButton->SetActive(!isActive);
        stopButton->SetActive(isActive);
    }

    InputField* sheetName = nullptr;
    Node* startButton = nullptr;
    Node* stopButton = nullptr;
};

const Registered<PlayRecordView> registered("PlayRecordView");

}  // namespace
}  // namespace quillow
