/*
 * Fills the panel that ends a level, with title, hint, baker and stars all chosen by the ending. A
 * tap on the curtain or escape closes it with true.
 */
#include "play_page/ResultPanel.h"

#include "engine/motion/Sequence.h"
#include "engine/ui/Image.h"
#include "ui/SoundHelper.h"
#include "ui/localization/LocalizationText.h"

namespace quillow {
namespace {

const Registered<ResultPanel> registered("ResultPanel");

// By LevelResult::Ending.
constexpr const char* titles[] = {"ResultPanel.Cleared", "ResultPanel.Cleared", "ResultPanel.NoLevels"};
// Titles and hints are indexed by the ending unchecked, so a new ending needs an entry in both, in
// the same order.
constexpr const char* hints[] = {"ResultPanel.TapToGoOn", "ResultPanel.MoreLevels", "ResultPanel.TapToLookAgain"};

}  // namespace

void ResultPanel::Describe(Fields& fields)
{
    fields("text", text);
    fields("hint", hint);
    fields("baker", baker);
    fields("stars", stars);
}

void ResultPanel::OnWillEnter(const ScreenValue& given)
{
    BasePopup::OnWillEnter(given);
    const bool isClear = param.ending != LevelResult::Ending::NoLevels;
    SoundHelper::Play(isClear ? "clear" : "fail");
    text->SetText(titles[size_t(param.ending)], {std::to_string(param.level)});
    hint->SetText(hints[size_t(param.ending)]);
    baker->SetSprite(isClear ? "baker_cheer" : "baker_sad");
    for (size_t i = 0; i < stars.size(); ++i) {
        // The parent is switched, so an unearned star keeps its place on show while the lit one
        // stays at scale 0.
        stars[i]->GetNode().Parent()->SetActive(isClear);
        stars[i]->SetLocalScale({0, 0, 0});
        // Earned stars pop up in turn, after 0.3, 0.5 and 0.7 seconds.
        if (int(i) < param.stars)
            ScaleTo(*stars[i], 1, 0.35).SetEase(Ease::OutBack, 2.5f).SetDelay(0.3 + 0.2 * double(i));
    }
}

}  // namespace quillow
