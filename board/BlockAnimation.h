#pragma once
#include "board/BlockTypes.h"
#include "engine/draw/Vector.h"

namespace quillow {

class BlockHandler;

// Something to be seen where the board changes.
struct BlockEffect {
    const char* name = "";  // Of the pool that holds it.
    Vector3 position{};     // In the world.
    BlockInfo info{};       // The block as it was before the hit. Others may set the colour only.
    const BlockHandler* block = nullptr;
    Vector3 target{};  // Where a beam ends.
    CloudDirectionType direction = CloudDirectionType::NONE;
    float delay = 0;    // Seconds before it begins.
    float seconds = 0;  // Of a flight.
};

enum class BoardShake { RocketIce, Bomb, Tool };

// Through this the board asks for effects. Without pictures nobody answers; the game's own waits are the same.
class BlockAnimation {
public:
    class Player {
    public:
        virtual void Play(const BlockEffect& effect) = 0;
        virtual void Shake(BoardShake kind, float delay) = 0;

    protected:
        ~Player() = default;
    };
    static inline Player* player = nullptr;

    static void Play(const BlockEffect& effect)
    {
        if (player) player->Play(effect);
    }
    static void Shake(BoardShake kind, float delay = 0)
    {
        if (player) player->Shake(kind, delay);
    }
};

}  // namespace quillow
