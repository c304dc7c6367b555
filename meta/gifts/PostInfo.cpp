/*
 * Keeps the number on the inbox button up to date while the button is enabled. Enabling it
 * subscribes to changes of the inbox and starts a routine that shows the first number as soon as
 * the wallet is valid; disabling it ends the subscription. Both ways lead to SetPostState, which
 * asks PostSystem afresh and keeps no count of its own.
 */
#include "engine/scene/Node.h"
#include "engine/ui/Label.h"
#include "meta/Wallet.h"
#include "meta/gifts/PostSystem.h"
#include "ui/PopupManager.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

// The button that opens the inbox, with the number of posts.
class PostInfo : public Component {
    void Describe(Fields& fields) override
    {
        fields("postCountBg", postCountBg);
        fields("postCount", postCount);
        fields.Action("OnClickPost", [] {
            SoundHelper::Play("button_click");
            PopupManager::Queue("InboxPopup");
        });
    }
    void Enabled() override
    {
        changing = PostSystem::OnChangedPost.Subscribe([this](int) { SetPostState(); });
        StartRoutine(CoShowFirst());
    }
    void Disabled() override { changing.reset(); }
    Task<> CoShowFirst()
    {
        while (!Wallet::IsValid()) co_await NextFrame(endOfFrame);
        SetPostState();
    }
    void SetPostState()
    {
        // This list leaves out posts with unknown items, so the number matches the rows of the
        // inbox.
        const size_t count = PostSystem::Posts().size();
        postCountBg->SetActive(count > 0);
        postCount->text = std::to_string(count);
    }

    Node* postCountBg = nullptr;
    Label* postCount = nullptr;
    Subscription changing;
};
const Registered<PostInfo> registered("PostInfo");

}  // namespace
}  // namespace quillow
