/*
 * Turns an alias into a sound: the selector's list gives the entry, its `selected` index gives the
 * adjustment, and the adjustment's type decides who plays it. Runtime sounds go to the
 * TemporarySoundPlayer with all their settings, the others to SoundHelper by module name alone. An
 * alias without a usable adjustment plays nothing.
 */
#include "ui/SoundSelector.h"

#include <algorithm>

#include "engine/Log.h"
#include "ui/SoundHelper.h"
#include "ui/TemporarySoundPlayer.h"

namespace quillow {
namespace {

const SoundAdjustment* Select(std::string_view alias)
{
    const auto& infos = SoundSelector::Instance().soundPairList;
    const auto info = std::ranges::find(infos, alias, &SerializedSoundInfo::alias);
    if (info == infos.end()) {
        LogError("alias is Not Found");
        return nullptr;
    }
    // With two adjustments, `selected` may be 0 or 1; -1 or 2 gives null without a log line.
    const bool isInList = info->selected >= 0 && info->selected < std::ssize(info->adjustmentList);
    return isInList ? &info->adjustmentList[size_t(info->selected)] : nullptr;
}

}  // namespace

void SoundAdjustment::Describe(Fields& fields)
{
    fields("adjType", adjType);
    fields("moduleSoundName", moduleSoundName);
    fields("runtimeSoundNameWithExtension", runtimeSoundNameWithExtension);
    fields("delay", delay);
    fields("speed", speed);
}

void SerializedSoundInfo::Describe(Fields& fields)
{
    fields("alias", alias);
    fields("selected", selected);
    fields("adjustmentList", adjustmentList);
}

void SoundSelector::Play(std::string_view alias)
{
    const SoundAdjustment* sound = Select(alias);
    if (!sound) return;
    if (sound->adjType == SoundAdjustment::AdjType::RUNTIME)
        TemporarySoundPlayer::Instance().Play(*sound);
    else
        SoundHelper::Play(sound->moduleSoundName);
}

void SoundSelector::PlayBGM(std::string_view alias)
{
    const SoundAdjustment* sound = Select(alias);
    if (!sound) return;
    // Music differs from `Play` for module sounds only; a runtime sound starts the same way in
    // both.
    if (sound->adjType == SoundAdjustment::AdjType::RUNTIME)
        TemporarySoundPlayer::Instance().Play(*sound);
    else
        SoundHelper::PlayBGM(sound->moduleSoundName);
}

}  // namespace quillow
