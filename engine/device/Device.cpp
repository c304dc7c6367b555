#include "engine/device/Device.h"

#include "engine/data/AtReset.h"
#include "engine/device/RecordingDevice.h"

namespace quillow {
namespace {

std::unique_ptr<Device>& Current()
{
    static std::unique_ptr<Device> device = std::make_unique<RecordingDevice>();
    return device;
}
const AtReset atReset([] { Device::Use<RecordingDevice>(); });

}  // namespace

Device& Device::Get()
{
    return *Current();
}

void Device::Replace(std::unique_ptr<Device> device)
{
    Current() = std::move(device);
}

void Device::Answer(bool isYes)
{
    if (questions.empty()) return;
    const Question question = std::move(questions.front());
    questions.pop_front();  // First, since the answer may lead to the next question.
    if (question.answer) question.answer(isYes);
}

bool Device::Notify(int number, const Notification& notification)
{
    notifications.insert_or_assign(number, notification);
    return true;
}

}  // namespace quillow
