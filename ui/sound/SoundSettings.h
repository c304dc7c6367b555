// How often a clip may sound at once.
#pragma once
#include "foundation/SingletonScriptable.h"

namespace quillow {

struct SoundMaxChannel {
    std::string soundName;
    int maxChannel = 0;  // 0: no limit.
    void Describe(Fields& fields)
    {
        fields("soundName", soundName);
        fields("maxChannel", maxChannel);
    }
};

struct SoundSettings : SingletonScriptable<SoundSettings> {
    static constexpr auto path = "SoundSettings";

    std::vector<SoundMaxChannel> sounds;  // Those without an entry have no limit.
    bool warnOnSkip = true;               // When a limit keeps a sound from being played.
    void Describe(Fields& fields)
    {
        fields("sounds", sounds);
        fields("warnOnSkip", warnOnSkip);
    }
};

}  // namespace quillow
