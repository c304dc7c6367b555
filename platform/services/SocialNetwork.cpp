/*
 * Reports the use of the game to the social network, initialising the service first where needed.
 * The recording form is ready as soon as it is asked.
 */
#include "platform/services/SocialNetwork.h"

namespace quillow {
namespace {

class RecordingSocialNetwork : public SocialNetwork {
    bool IsInitialized() const override { return isInitialized; }
    void Initialize(std::function<void()> onInitialized) override
    {
        ServiceRecord::Add("SocialNetwork.Initialize");
        // Set before the callback, which may already ask IsInitialized.
        isInitialized = true;
        onInitialized();
    }
    void ActivateApp() override { ServiceRecord::Add("SocialNetwork.ActivateApp"); }

    bool isInitialized = false;
};

}  // namespace

std::unique_ptr<SocialNetwork> SocialNetwork::MakeRecording()
{
    return std::make_unique<RecordingSocialNetwork>();
}

void SocialNetwork::Start()
{
    // Looks up the service when it runs, not when it is made.
    const auto activate = [] { Get().ActivateApp(); };
    if (Get().IsInitialized()) return activate();
    Get().Initialize(activate);
}

}  // namespace quillow
