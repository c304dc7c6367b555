// Lists the gifts that wait for the player, each with a button that takes it.
#include <fmt/format.h>

#include <sstream>

#include "engine/scene/Node.h"
#include "meta/HeartSystem.h"
#include "meta/MessageSystem.h"
#include "meta/counters/HeartStatus.h"
#include "meta/counters/PlayPopupOverlay.h"
#include "meta/gifts/PostSystem.h"
#include "meta/rewards/RewardAnimPopup.h"
#include "ui/BasePopup.h"
#include "ui/PopupManager.h"
#include "ui/lists/TableView.h"
#include "ui/localization/LocalizationHelper.h"
#include "ui/localization/LocalizationText.h"
#include "ui/pools/ObjectPoolManager.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

// One row.
class PostHandler : public Component {
public:
    // Fills a row, which may come from the pool with the texts of another post. So both texts are
    // set first, and a message of three or four words then replaces them. With any other number of
    // words the first texts stay.
    void SetData(const Post& shown, std::function<void(const Post&)> whenTaken)
    {
        post = shown;
        onTake = std::move(whenTaken);
        title->SetText("InboxPopup.Life");
        const std::string known = "InboxPopup.From." + post.message;  // Senders that the game itself names.
        const bool isKnown = LocalizationHelper::Manager().FindOrEnglish(known);
        // A message "Bruno" is looked up as "InboxPopup.From.Bruno". When there is no such text,
        // the general one is used, and the message goes along as its argument.
        description->SetText(isKnown ? known : "InboxPopup.From", {post.message});
        // "Happy birthday from Bruno": a title of two words, and what remains.
        std::istringstream text(post.message);
        // Splitting at white space drops repeated blanks. Of three words, as in "Happy birthday
        // Bruno", the last one alone becomes the description.
        const std::vector<std::string> words(std::istream_iterator<std::string>(text), {});
        if (words.size() != 3 && words.size() != 4) return;
        title->SetText(words[0] + " " + words[1]);
        description->SetText(words.size() == 3 ? words[2] : words[2] + " " + words[3]);
    }

private:
    void Describe(Fields& fields) override
    {
        fields("title", title);
        fields("description", description);
        fields.Action("OnClickTake", [this] {
            // Taking a post raises OnChangedPost, and the popup then refreshes the table, which
            // can call SetData on this very row. The copies keep the running function and its post
            // alive until the call is over.
            const auto take = onTake;  // The row may get another post meanwhile.
            take(Post(post));
        });
    }

    LocalizationText* title = nullptr;
    LocalizationText* description = nullptr;
    Post post;
    std::function<void(const Post&)> onTake;
};
const Registered<PostHandler> row("PostHandler");

constexpr Vector2 rowSize{876, 172};

class InboxPopup : public NonParamPopup {
    void Describe(Fields& fields) override
    {
        fields("tableScrollRect", table);
        fields("message", message);
    }
    void Created() override
    {
        // The table's question for the count also switches the message for an empty inbox, so the
        // two agree after each refresh.
        table->onGetTotalCellItemCount = [this] {
            const auto count = int(PostSystem::Posts().size());
            message->SetActive(count == 0);
            return count;
        };
        table->onGetCellItemSize = [](int) { return rowSize; };
        table->onGetCellItem = [this](int index) { return MakeRow(index); };
        table->onReleaseCellItem = [](Node& cell) { ObjectPoolManager::Instance().ReturnObject(&cell); };
    }
    Node* MakeRow(int index)
    {
        auto* handler = ObjectPoolManager::Instance().GetObject<PostHandler>("Post", table->content);
        if (!handler) return nullptr;
        // Index 3 gives "003.Post"; the zeros keep the names in the order of the rows.
        handler->GetNode().name = fmt::format("{:03}.Post", index);
        // Posts() makes a new filtered list at each call, so the index counts only posts that can
        // be shown. The list is gone after this line, which is why SetData keeps a copy of the
        // post.
        handler->SetData(PostSystem::Posts()[size_t(index)], [this](const Post& post) { Take(post); });
        return &handler->GetNode();
    }
    void OnWillEnter(const ScreenValue&) override
    {
        OverlayManager::Show("PlayPopupOverlay", PlayPopupOverlay::Param{.IsCoinInfoActive = false});
        // The overlay comes first, because the heart counter is taken from its instance. Without
        // one, `hearts` stays empty, and the code below has to allow for that.
        if (auto* counters = PlayPopupOverlay::Instance()) hearts = counters->heartStatus;
        if (hearts) hearts->SetIsLinkedOnWalletCallbackFromNow(false);
        changing = PostSystem::OnChangedPost.Subscribe([this](int) { table->RefreshAll(); });
        table->RefreshAll();
    }
    // From here on changes no longer rebuild the table, but the rows stay until the popup has
    // left, so that they remain in sight while it closes.
    void OnWillLeave() override { changing.reset(); }
    void OnDidLeave() override { table->ClearAllCells(); }
    void OnEscape() override { Close(); }
    void OnClickCurtain() override { CloseByClick(); }

    void Take(const Post& post)
    {
        SoundHelper::Play("button_click");
        // With no use for a life the post stays in the inbox, to be taken later.
        if (HeartSystem::IsInfinityHeart() || HeartSystem::IsMax())
            return MessageSystem::ShowMessage(MessageSystem::MessageType::LivesAreFull);
        // Set before the post is removed, since removing it already gives the life.
        if (hearts) hearts->IsDelayCountOnEnable = true;
        PostSystem::RemovePost(post);
        PopupManager::Show("RewardAnimPopup", RewardAnimPopup::Params(hearts.Get(), 1));
    }

    TableView* table = nullptr;
    Node* message = nullptr;
    Handle<HeartStatus> hearts;
    Subscription changing;
};
const Registered<InboxPopup> popup("InboxPopup");

}  // namespace
}  // namespace quillow
