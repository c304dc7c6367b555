/*
 * Shows one episode as a row that folds open to its levels. Init fixes which episode it is, then
 * UpdateClearInfo fills in the progress and the chest, and SetState sets the height, the pictures
 * and the level widgets. Those widgets are borrowed from the object pool and go back whenever the
 * state is set anew. A click doesn't open the row by itself: it raises OnClickOpen and leaves the
 * decision to whoever listens.
 */
#include "shell/PackageWidget.h"

#include <algorithm>

#include "engine/motion/Animator.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Slider.h"
#include "foundation/Define.h"
#include "foundation/Root.h"
#include "meta/MessageSystem.h"
#include "meta/PlannerBuild.h"
#include "meta/rewards/RewardChestPopup.h"
#include "play_page/LevelWidget.h"
#include "ui/PopupManager.h"
#include "ui/localization/LocalizationHelper.h"
#include "ui/localization/LocalizationText.h"
#include "ui/pools/ObjectPoolManager.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

const Registered<PackageWidget> registered("PackageWidget");

constexpr float closedHeight = 188;  // With the gap to the next episode.
constexpr int levelsInShelf = 5;
constexpr float shelfHeight = 190, aroundShelves = 56;
constexpr float gap = 32;
constexpr float comingSoonHeight = 300;  // Below the last row.
constexpr Color arrowColor{0.53f, 0.36f, 0.9f};

}  // namespace

void PackageWidget::Describe(Fields& fields)
{
    fields("layoutElement", layoutElement);
    fields("head", head);
    fields("imageState", imageState);
    fields("textTitle", textTitle);
    fields("shelves", shelves);
    fields("goReward", goReward);
    fields("chestAnimator", chestAnimator);
    fields("gauge", gauge);
    fields("txtLevelProgress", txtLevelProgress);
    fields("levelWidgetTrans", levelWidgetTrans);
    fields("goComingSoon", goComingSoon);
    fields.Action("OnClick", [this] { OnClick(); });
    fields.Action("OnClickReward", [this] { OnClickReward(); });
}

void PackageWidget::Init(int packageIndex, State wanted)
{
    index = packageIndex;
    textTitle->SetText("Package.Name", {std::to_string(index + 1)});
    // Has to come before SetState, which reads it to work out the height.
    goComingSoon->SetActive(index + 1 == PlannerBuild::PackageCount());
    UpdateClearInfo();
    SetState(wanted);
}

// Index of the episode's last level that exists. If the next episode starts at 40 and there are 60
// levels, it is 39; with 38 levels it is 37.
int PackageWidget::LastIndex() const
{
    return std::min(PlannerBuild::GetStartLevelIndex(index + 1), PlannerBuild::LastLevelNumber()) - 1;
}

// Compares a number that counts from 1 with an index that counts from 0. For an episode that
// starts at index 20, level number 20 is still the one before it, and number 21 unlocks it.
bool PackageWidget::IsLocked() const
{
    return PlannerBuild::CurrentLevelNumber() <= PlannerBuild::GetStartLevelIndex(index);
}

void PackageWidget::UpdateClearInfo()
{
    const int first = PlannerBuild::GetStartLevelIndex(index), length = PlannerBuild::GetLevelCount(first);
    const int cleared = PlannerBuild::GetClearCount(first);
    textTitle->GetLabel().material = IsLocked() ? "HeadlineBlack-outline-grey" : "HeadlineBlack-outline-purple";
    // Clearing 5 of 20 levels sets the gauge to 0.25. The length divides, so an episode needs at
    // least one level.
    gauge->SetValue(float(cleared) / float(length));
    txtLevelProgress->text = std::to_string(cleared) + " / " + std::to_string(length);
    goReward->SetActive(PlannerBuild::GetPackageRewardState(first) == 0);
    chestAnimator->Play(PlannerBuild::OpenPackageReward(LastIndex()) ? "due" : "rest");
}

void PackageWidget::SetState(State wanted)
{
    const bool isOpen = wanted == State::Open;
    const int shelfCount = isOpen ? PlannerBuild::GetLevelCount(LastIndex()) / levelsInShelf : 0;
    // Twenty levels make four shelves: 188 + 4 * 190 + 56 = 1004. The shelves' own rectangle
    // leaves out the gap and gets 972, while the room for "coming soon" goes to the layout alone.
    const float height = closedHeight + (shelfCount > 0 ? float(shelfCount) * shelfHeight + aroundShelves : 0);
    layoutElement->preferred.y = height + (goComingSoon->IsActiveSelf() ? comingSoonHeight : 0);
    shelves->SetActive(isOpen);
    shelves->Rect()->SetSizeDelta({0, height - gap});
    head->SetSprite(isOpen ? "episode_open" : IsLocked() ? "episode_locked" : "episode_closed");
    imageState->SetSprite(IsLocked() ? "icon_lock" : "icon_arrow_open");
    imageState->color = IsLocked() ? Color() : arrowColor;
    // Turns the arrow over while open. A locked episode can be opened with cheats, and its lock
    // stays upright.
    imageState->GetNode().SetLocalRotation({0, 0, isOpen && !IsLocked() ? 180.0f : 0.0f});
    // The old widgets go back first; setting Open twice would otherwise list the levels twice.
    Release();
    if (isOpen) ShowLevels();
}

void PackageWidget::ShowLevels()
{
    for (int level = PlannerBuild::GetStartLevelIndex(index); level <= LastIndex(); ++level) {
        auto* widget = ObjectPoolManager::Instance().GetObject<LevelWidget>("LevelWidget", levelWidgetTrans);
        // When the pool gives none, the row stays with the widgets it has.
        if (!widget) return;
        // Places each widget behind those already listed, so the levels stand in order wherever
        // the pool had kept them.
        widget->GetNode().SetSiblingIndex(int(levels.size()));
        widget->Init(level, Root::Data()->levelData[size_t(level)]);
        levels.push_back(widget);
    }
}

void PackageWidget::Release()
{
    for (LevelWidget* widget : levels) ObjectPoolManager::Instance().ReturnObject(&widget->GetNode());
    // Emptied at once, so that no widget is returned twice.
    levels.clear();
}

void PackageWidget::OnClick()
{
    if (IsLocked() && !Define::IsEnableCheat())
        return MessageSystem::ShowMessage(LocalizationHelper::GetString("Package.CompletePreviousPackage"));
    SoundHelper::Play("button_click");
    OnClickOpen.Raise(*this);
}

void PackageWidget::OnClickReward()
{
    SoundHelper::Play("button_click");
    // Not cut to the existing levels as LastIndex is: if the next episode starts at 40 and 38
    // levels exist, this is 39, not 37.
    const int last = PlannerBuild::GetStartLevelIndex(index + 1) - 1;  // It may be still to come.
    if (!PlannerBuild::OpenPackageReward(last))
        return PopupManager::Queue("PackageRewardPopup", PackageRewardPopup::Param{last});
    // The row may be gone by the time the popup closes, so it is held by a handle and refreshed
    // only if it still exists.
    PopupManager::Queue("RewardChestPopup", RewardChestPopup::Param{last}, [row = Handle(this)](const ScreenValue&) {
        if (row) row->UpdateClearInfo();
    });
}

}  // namespace quillow
