// Sounds by an alias, so that a sound can be exchanged for another, or for a file on the device, without a new build.
#pragma once
#include "foundation/SingletonScriptable.h"

namespace quillow {

// One of the sounds that an alias may stand for.
struct SoundAdjustment {
    enum class AdjType { MODULE_SOUND, RUNTIME };  // One of the game; a file on the device.

    AdjType adjType = AdjType::MODULE_SOUND;
    std::string moduleSoundName;
    std::string runtimeSoundNameWithExtension;
    float delay = 0;  // Seconds. Both only count for files.
    float speed = 1;
    void Describe(Fields& fields);
};

struct SerializedSoundInfo {
    std::string alias;
    int selected = 0;  // Which of the list is heard.
    std::vector<SoundAdjustment> adjustmentList;
    void Describe(Fields& fields);
};

struct SoundSelector : SingletonScriptable<SoundSelector> {
    static constexpr auto path = "Serialization/SoundSelector";

    static void Play(std::string_view alias);
    static void PlayBGM(std::string_view alias);

    std::vector<SerializedSoundInfo> soundPairList;
    void Describe(Fields& fields) { fields("soundPairList", soundPairList); }
};

}  // namespace quillow
