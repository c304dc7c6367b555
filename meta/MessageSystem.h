#pragma once
#include <string>
#include <vector>

#include "engine/data/Event.h"
#include "engine/scene/Component.h"

namespace quillow {

class CanvasGroup;
class Label;

// Short messages that rise over the screen and fade. One at a time. They go at once with the popup that they belong to,
// and when another one opens; what is shown while a popup closes stays.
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
    std::vector<Subscription> popupChanges;
    Subscription failingLinks;
    static inline Handle<MessageSystem> shown;
};

}  // namespace quillow
