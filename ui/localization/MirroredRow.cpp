/*
 * Flips a row from left to right when the reading direction changes. TurnAround is its own
 * reverse, so Follow runs it only when isMirrored differs from the direction of the shared font
 * set; a second run would undo the first.
 */
#include "ui/localization/MirroredRow.h"

#include "engine/scene/Node.h"
#include "engine/text/FontSet.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutGroup.h"
#include "ui/localization/LocalizationHelper.h"

namespace quillow {

static const Registered<MirroredRow> mirroredRow("MirroredRow");

void MirroredRow::Enabled()
{
    Follow();
    language = LocalizationHelper::Manager().AddListener([this](LanguageId, LanguageId) { Follow(); });
}

void MirroredRow::Follow()
{
    if (isMirrored == FontSet::Shared().IsReadFromRight()) return;
    isMirrored = !isMirrored;
    TurnAround();
}

void MirroredRow::TurnAround()
{
    // Labels under a nested row are left to that row, or they would be turned twice.
    for (Label* label : GetNode().FindAllInChildren<Label>(Inactive::Include))
        if (label->align != TextAlign::Center && label->GetNode().FindInParents<MirroredRow>() == this)
            label->align = label->align == TextAlign::Left ? TextAlign::Right : TextAlign::Left;
    if (auto* group = GetNode().Find<LayoutGroup>()) {
        // The group gets the flag instead of having its children moved here.
        group->isMirrored = isMirrored;
        return;
    }
    for (const auto& child : GetNode().Children()) {
        RectTransform* rect = child->Rect();
        if (!rect) continue;
        // Read before the setters run. Anchors from 0 to 0.25 become 0.75 to 1, and a position of
        // 10 becomes -10.
        const Vector2 min = rect->AnchorMin(), max = rect->AnchorMax(), position = rect->AnchoredPosition();
        rect->SetAnchors({1 - max.x, min.y}, {1 - min.x, max.y});
        rect->SetPivot({1 - rect->Pivot().x, rect->Pivot().y});
        rect->SetAnchoredPosition({-position.x, position.y});
    }
}

}  // namespace quillow
