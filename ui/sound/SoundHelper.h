// All sounds of the game by name, as loud as the player wants them.
//
//  SoundHelper::Play("button_click");
//  SoundHelper::Play("play_star_arrive", {.volume = 0.2f});
//  SoundHelper::PlayBGM("bgm_play", {.usesFade = false});
#pragma once
#include <string_view>

#include "engine/sound/Mixer.h"

namespace quillow {

class ClipInfo;

struct MusicPlaying {
    int channel = 0;
    bool isLooping = true;
    bool usesFade = true;
};

class SoundHelper {
public:
    // --- Settings: each change is safe on disk at once.
    static bool EnableSFX();
    static bool EnableBGM();
    static bool EnableHaptic();
    static void SetEnableSFX(bool on);
    static void SetEnableBGM(bool on);  // Off: the music fades out. On: starts none.
    static void SetEnableHaptic(bool on);

    // 1 is full volume.
    static float VolumeMaster();
    static float VolumeSFX();
    static float VolumeBGM();
    static void SetVolumeMaster(float volume);
    static void SetVolumeSFX(float volume);
    static void SetVolumeBGM(float volume);

    // --- Effects
    static void Play(std::string_view clipName, const Playing& how = {});
    static void PlayOnce(std::string_view clipName, const Playing& how = {});  // Unless it can be heard already.
    static void SetMaxChannelForClip(std::string_view clipName, int max);      // 0: no limit.

    // --- Effects and music
    static bool IsPlaying(std::string_view clipName);
    static void Stop(std::string_view clipName);
    static void StopAll();
    static void SetPitch(std::string_view clipName, float pitch, double fadeSeconds = 0.5);

    // --- Music: each channel plays one piece. Nothing starts while the device plays other music.
    static void PlayBGM(std::string_view clipName, const MusicPlaying& how = {});
    static void StopBGM(int channel = 0, double fadeSeconds = 0.5);
    static void StopBGMAll(double fadeSeconds = 0.5);
    static bool IsPlayingBGM(int channel = 0);  // False while it fades out.
    static float VolumeOfBGM();                 // What is heard now, apart from the settings.
    static void SetVolumeOfBGM(float volume);

    static void Vibrate(int milliseconds);

private:
    static ClipInfo* FindClipInfoByName(std::string_view clipName);
};

}  // namespace quillow
