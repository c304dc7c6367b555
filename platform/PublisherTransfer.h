#pragma once
#include <string>

namespace quillow {

// Consent is given to one publisher: when the game changes hands, the player is asked again.
class PublisherTransfer {
public:
    enum class PublisherTransferState {
        NotInitialized,
        NotInitializedOstrand,  // Its older installs may hold consent that another publisher asked for.
        PublisherMatched,
        PublisherNotMatched
    };

    static void Init();  // Once, before the first scene.
    static PublisherTransferState GetTransferState(const std::string& currentPublisher);
    static void DeleteConsent();
};

}  // namespace quillow
