// Plays sounds by name: "coin" is the file "sounds/coin.ogg" or "music/coin.ogg" among the resources.
// How long a sound plays is counted in steps of the game, so that a run without a sound device goes the same way.
#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/sound/Mixer.h"

namespace quillow {

class Sound {
public:
    static void OpenDevice();   // Without one everything else works the same, silently.
    static void CloseDevice();  // Also forgets all clips and ends all sounds.

    static bool Has(std::string_view name);  // It may be damaged.

    // Null, with a log line at the first time, for a sound that is missing or damaged.
    static std::shared_ptr<SoundClip> GetClip(std::string_view name);     // Decodes it in the background.
    static std::shared_ptr<SoundClip> LoadFile(const std::string& path);  // OGG or WAV, from anywhere; not kept.

    static void ReleaseUnused();  // Music that nobody plays. Short sounds must come at once, and stay.

    // The answer is a number for the functions below; 0 when there is nothing to play.
    static int Play(std::string_view name, const Playing& how = {});
    static int Play(const std::shared_ptr<SoundClip>& clip, const Playing& how = {});
    static bool IsPlaying(int id);  // Also during the delay.
    static void Change(int id, float volume, float pitch);
    static void Stop(int id);
    static void StopAll();

    // For all sounds together.
    static float Volume();
    static void SetVolume(float volume);
    static bool IsPaused();
    static void SetPaused(bool isPaused);
    static void SetDevicePaused(bool isPaused);  // All stays as it is until the game goes on.

    static void Step(double seconds);  // Called by the game loop.
};

}  // namespace quillow
