/*
 * Finds the entry for an alias, takes the selected sound from its list and plays it. Play() and
 * PlayBGM() share this path and differ only in the function they pass for sounds of the game. A
 * file goes to TemporarySoundPlayer from both, so it takes no music channel.
 */
#include "ui/sound/SoundSelector.h"

#include <algorithm>

#include "engine/data/Log.h"
#include "ui/sound/SoundHelper.h"
#include "ui/sound/TemporarySoundPlayer.h"

namespace quillow {
namespace {

void PlaySelected(std::string_view alias, void (*playOfTheGame)(const std::string& clipName))
{
    const auto& infos = SoundSelector::Instance().soundPairList;
    // The first entry with the alias wins if there are several.
    const auto info = std::ranges::find(infos, alias, &SerializedSoundInfo::alias);
    if (info == infos.end()) return LogError("alias is Not Found");
    // An index outside the list leaves the alias silent, without a log. With two sounds 0 and 1
    // play, while -1 and 2 don't; an empty list never plays.
    if (info->selected < 0 || info->selected >= std::ssize(info->adjustmentList)) return;
    const SoundAdjustment& sound = info->adjustmentList[size_t(info->selected)];
    if (sound.adjType == SoundAdjustment::AdjType::RUNTIME)
        TemporarySoundPlayer::Instance().Play(sound);
    else
        playOfTheGame(sound.moduleSoundName);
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
    PlaySelected(alias, [](const std::string& clipName) { SoundHelper::Play(clipName); });
}

void SoundSelector::PlayBGM(std::string_view alias)
{
    PlaySelected(alias, [](const std::string& clipName) { SoundHelper::PlayBGM(clipName); });
}

}  // namespace quillow
