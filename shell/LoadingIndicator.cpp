/*
 * Shows busy signs that several callers share, by counting who still wants them. Each sign is
 * instantiated when first needed and then kept, inactive, between uses. Two calls of Show and one
 * of Hide leave the count at 1, and the sign stays up.
 */
#include "shell/LoadingIndicator.h"

#include "engine/data/AtReset.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Resources.h"
#include "foundation/TaskManager.h"

namespace quillow {
namespace {

const Registered<LoadingIndicator> registered("LoadingIndicator");

constexpr double halfTurnSeconds = 0.5;

// One object that several may ask for.
struct SharedSign {
    const char* templateName;
    Handle<Node> instance{};
    int showCount = 0;

    Node& Get()
    {
        if (!instance) {
            instance = Resources::Instantiate(templateName, Node::Root());
            instance->SetActive(false);
        }
        return *instance.Get();
    }
    void Show()
    {
        ++showCount;
        // The count is looked at again a frame later, so a wait that ends within the same frame
        // shows nothing. The lambda keeps `this`, which is why the signs must live as long as the
        // program.
        TaskManager::DoNextFrame([this] {
            if (showCount > 0) Get().SetActive(true);
        });
    }
    void Hide()
    {
        // A Hide too many stops at zero and can't swallow the next Show.
        showCount = std::max(showCount - 1, 0);
        if (showCount == 0 && instance) instance->SetActive(false);
    }
};
SharedSign sign{"LoadingIndicator"}, sceneSign{"LoadingIndicatorScene"};
const AtReset atReset([] { sign.showCount = sceneSign.showCount = 0; });

}  // namespace

void LoadingIndicator::Created()
{
    // Each loop adds another half turn to the last, so it spins steadily, once a second.
    RotateTo(*indicator, 180, halfTurnSeconds).SetEase(Ease::Linear).SetLoops(-1, Loop::Incremental);
}

void LoadingIndicator::ShowIndicator(Node& parent)
{
    Node& node = sign.Get();
    node.SetParent(parent, Keep::LocalPlace);
    node.AddRect().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    node.Rect()->SetAnchoredPosition({});
    node.SetSiblingIndex(int(parent.Children().size()) - 1);  // In front.
    sign.Show();
}

void LoadingIndicator::HideIndicator()
{
    sign.Hide();
}

void LoadingIndicatorScene::ShowIndicator()
{
    sceneSign.Get();
    sceneSign.Show();
}

void LoadingIndicatorScene::HideIndicator()
{
    sceneSign.Hide();
}

}  // namespace quillow
