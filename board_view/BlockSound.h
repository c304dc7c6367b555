#pragma once
#include <string_view>
#include <vector>

#include "board/BlockTypes.h"

namespace quillow {

// The sounds of the board. They wait for the end of the step, so that a crush of twenty blocks plays each clip once.
class BlockSound {
public:
    static void Play(BlockKind kind, size_t number = 0);  // One of the sounds in the kind's row; some have none.
    static void Play(LayerType layer);
    static void Play(const char* clip, float volume = 1);  // None: nothing.
    static void Play();                                    // What waits.

private:
    struct Sound {
        std::string_view clip;
        float volume;
    };
    static inline std::vector<Sound> playList;
};

}  // namespace quillow
