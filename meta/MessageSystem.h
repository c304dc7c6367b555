#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace quillow {

class CanvasGroup;
class Label;

// Short messages that rise over the screen and fade. One at a time.
class MessageSystem : public Component {
public:
    enum class MessageType {
        LivesAreFull,
        MustOpenLevel,
        GoToTheHome,
        ThreeCharactersNeeded,
        InvalidName,
        InvalidDescription,
        NetworkIsUnstable,
        NameChangedSuccess,
        RequiredLevelLimit
    };
    // In the player's language; `subMessage` stands where the text has "{0}".
    static void ShowMessage(MessageType type, const std::string& subMessage = {});
    static void ShowMessage(const std::string& text);

    void Describe(Fields& fields) override;

private:
    void Created() override;
    void Show(const std::string& text);

    Label* messageText = nullptr;
    CanvasGroup* message = nullptr;  // With its ground.
    static inline Handle<MessageSystem> shown;
};

}  // namespace quillow
