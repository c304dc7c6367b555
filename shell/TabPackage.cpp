// The main page's tab with the episodes. The one that the player has come to is open.
#include <set>

#include "engine/scene/Node.h"
#include "foundation/Define.h"
#include "foundation/Root.h"
#include "meta/MessageSystem.h"
#include "meta/PlannerBuild.h"
#include "play_page/LevelWidget.h"
#include "play_page/PlayPage.h"
#include "shell/MainPage.h"
#include "shell/PackageWidget.h"
#include "ui/lists/OptimizedScrollRect.h"
#include "ui/localization/LocalizationHelper.h"
#include "ui/pools/ObjectPoolManager.h"

namespace quillow {
namespace {

using State = PackageWidget::State;

// The scroll list creates, fills and gives back its rows through three callbacks. Rows are reused
// for other episodes, so which ones are open is kept here by index and handed to a row at each
// Init.
class TabPackage : public Tab {
    TabType GetTabType() const override { return MainPageTabType::Package; }
    void Describe(Fields& fields) override { fields("levelScrollRect", levelScrollRect); }

    void Initialize(TabSwiper& swiper) override
    {
        Tab::Initialize(swiper);
        // Both events are static and know nothing of this tab. The second handler holds this, so
        // the subscriptions are kept as members and dropped in UnInitialize.
        subscriptions = {
            LevelWidget::OnClickWidget.Subscribe([](LevelData& level) { OnClickWidget(level); }),
            PackageWidget::OnClickOpen.Subscribe([this](PackageWidget& row) { OnClickOpen(row); }),
        };
        levelScrollRect->onInstantiate = [](int) { return ObjectPoolManager::Instance().GetObject("PackageWidget"); };
        levelScrollRect->onUpdateItemInfo = [this](Node& row, int index) {
            row.Find<PackageWidget>()->Init(index, packageOpenList.contains(index) ? State::Open : State::Closed);
        };
        levelScrollRect->onRelease = [](Node& row) {
            // The row must give its levels back to their pool before it goes back to its own.
            row.Find<PackageWidget>()->Release();
            ObjectPoolManager::Instance().ReturnObject(&row);
        };
    }
    void UnInitialize() override
    {
        subscriptions.clear();
        levelScrollRect->ClearCells();
    }
    void OnWillLoad() override
    {
        Tab::OnWillLoad();
        SetupLevel();
    }

    // Levels behind the last whole episode have no row: the last one stands in for them.
    void SetupLevel()
    {
        const int count = PlannerBuild::PackageCount();
        // The level number counts from one, the index from zero. With 12 episodes, a level behind
        // the last one may give index 12, which becomes 11.
        const int current = std::min(PlannerBuild::GetPackageIndex(PlannerBuild::CurrentLevelNumber() - 1), count - 1);
        // Each loading forgets what the player had opened and leaves just the current episode
        // open.
        packageOpenList = {current};
        levelScrollRect->StopMovement();
        levelScrollRect->totalCount = count;
        // Of 12 episodes, index 10 is filled from its own row downwards, while index 11 is filled
        // from the end.
        if (current + 1 < count)
            levelScrollRect->RefillCells(current);
        else
            levelScrollRect->RefillCellsFromEnd();  // No empty room below the last one.
    }

    void OnClickOpen(PackageWidget& row)
    {
        // Erase tells how many it removed: 0 means the episode was closed and opens now, 1 means
        // it was open and is closed by this very call.
        const bool isOpen = packageOpenList.erase(row.Index()) == 0;
        if (isOpen) packageOpenList.insert(row.Index());
        row.SetState(isOpen ? State::Open : State::Closed);
        // An opened or closed row changes its height, so the list must measure its content again.
        levelScrollRect->UpdateBounds();
    }

    static void OnClickWidget(LevelData& level)
    {
        // With cheats enabled, locked levels can be played too.
        if (level.Record().locked && !Define::IsEnableCheat())
            return MessageSystem::ShowMessage(LocalizationHelper::GetString("Package.ClearPreviousLevel"));
        // Must be set before the popup is queued, as the popup is not told the level.
        Root::Data()->currentLevel = &level;
        PlayPage::QueueReadyPopup();
    }

    OptimizedScrollRect* levelScrollRect = nullptr;
    std::set<int> packageOpenList;
    std::vector<Subscription> subscriptions;
};
const Registered<TabPackage> registered("TabPackage");

}  // namespace
}  // namespace quillow
