/*
 * Decides which music plays and passes the player's options on to SoundHelper. A change of theme
 * only stores the name and then runs BGMSetting(), the same path that a changed option takes.
 */
#include "ui/sound/GameSound.h"

#include "foundation/Root.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

constexpr float musicVolume = 0.7f;

OptionsRecord Options()
{
    DataRoot* data = Root::Data();
    // Without player data the defaults of the record hold.
    return data ? data->options.Record() : OptionsRecord();
}

}  // namespace

void GameSound::ChangeBgm(const char* name)
{
    bgmName = name;
    BGMSetting();
}

void GameSound::ChangeBgmAsMainTheme()
{
    ChangeBgm("bgm_main");
}

void GameSound::ChangeBgmAsPlayTheme()
{
    ChangeBgm("bgm_play");
}

void GameSound::BGMStop()
{
    SoundHelper::StopBGMAll();
}

void GameSound::BGMSetting(Fade fade)
{
    const bool isOn = Options().bgm;
    SoundHelper::SetVolumeBGM(musicVolume);
    // Leaves before anything is stopped, so that the same piece doesn't start over.
    if (isOn && SoundHelper::IsPlayingBGM() && SoundHelper::IsPlaying(bgmName)) return;
    // Must come before PlayBGM(), which does nothing while music is switched off.
    SoundHelper::SetEnableBGM(isOn);  // Off, it fades out what plays.
    if (fade == Fade::No) SoundHelper::StopBGMAll(0);
    if (isOn) SoundHelper::PlayBGM(bgmName, {.usesFade = fade == Fade::Yes});
}

void GameSound::SFXSetting()
{
    SoundHelper::SetEnableSFX(Options().sfx);
}

}  // namespace quillow
