#pragma once
#include <functional>

#include "platform/services/OutsideService.h"

namespace quillow {

// The outside service that tells a social network which of its ads brought players.
class SocialNetwork : public OutsideService<SocialNetwork> {
public:
    static std::unique_ptr<SocialNetwork> MakeRecording();

    static void Start();  // Initialises it where needed, and reports that the game is used.

    virtual bool IsInitialized() const = 0;
    virtual void Initialize(std::function<void()> onInitialized) = 0;
    virtual void ActivateApp() = 0;
};

}  // namespace quillow
