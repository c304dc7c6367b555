/*
 * Gathers the clips that blocks and layers ask for; Play without arguments then starts them
 * together and empties the list.
 */
#include "board_view/BlockSound.h"

#include <algorithm>

#include "board/BlockKinds.h"
#include "board/LayerKinds.h"
#include "engine/data/Random.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {

void BlockSound::Play(BlockKind kind, size_t number)
{
    const auto& sounds = BlockKinds::Get(kind).sounds;
    // A normal block ignores the number and takes any of its sounds.
    if (kind == BlockType::NORMAL) number = size_t(looksRandom.Below(int(sounds.size())));
    Play(sounds.at(number));
}

void BlockSound::Play(LayerType layer)
{
    Play(LayerKinds::Get(layer).sound);
}

void BlockSound::Play(const char* clip, float volume)
{
    // A clip that already waits isn't added again and keeps its first volume.
    if (clip && std::ranges::count(playList, clip, &Sound::clip) == 0) playList.push_back({clip, volume});
}

void BlockSound::Play()
{
    for (const auto& [clip, volume] : playList) SoundHelper::Play(clip, {.volume = volume});
    playList.clear();
}

}  // namespace quillow
