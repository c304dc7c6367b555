/*
 * Dresses a level button from its record: number, stars, glow and colours follow from whether the
 * level is locked, open or cleared. Init has to run before a click, because the click passes on
 * the level that Init remembered.
 */
#include "play_page/LevelWidget.h"

#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/LevelData.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {

static const Registered<LevelWidget> registered("LevelWidget");

void LevelWidget::Describe(Fields& fields)
{
    fields("bg", bg);
    fields("goStarRoot", goStarRoot);
    fields("stars", stars);
    fields("textLevel", textLevel);
    fields("glow", glow);
    fields.Action("OnClickLevelWidget", [this] { OnClickLevelWidget(); });
}

void LevelWidget::Created()
{
    GetNode().SetLocalScale({1, 1, 1});
    GetNode().SetLocalRotation({});
}

void LevelWidget::Init(int levelIndex, LevelData& shown)
{
    // Keeps a pointer, not a copy, so the level has to outlive the button.
    levelData = &shown;
    const LevelRecord& record = shown.Record();
    textLevel->text = std::to_string(levelIndex + 1);
    goStarRoot->SetActive(!record.locked);
    glow->SetActive(!record.locked && !record.isClear);
    // With a starCount of 2, the images 0 and 1 show and the others hide.
    for (size_t i = 0; i < stars.size(); ++i) stars[i]->GetNode().SetActive(int(i) < record.starCount);
    // Locked is tested first and wins over cleared, here and for the text's material.
    bg->SetSprite(record.locked ? "btn_grey_circle" : record.isClear ? "btn_g_circle" : "btn_y_circle");
    textLevel->material = record.locked    ? "HeadlineBlack-outline-grey"
                          : record.isClear ? "HeadlineBlack-outline-green"
                                           : "HeadlineBlack-outline-yellow";
}

void LevelWidget::OnClickLevelWidget()
{
    SoundHelper::Play("button_click");
    OnClickWidget.Raise(*levelData);
}

}  // namespace quillow
