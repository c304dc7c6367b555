#pragma once
#include <string_view>

#include "board/BlockTypes.h"

namespace quillow {

class BlockHandler;

// What a level asks of the game around it. The answers here are those of a game that has nothing but levels; whoever
// has more derives from this and puts himself in.
class PuzzleServices {
public:
    static PuzzleServices& Current() { return *current; }
    static void Use(PuzzleServices* services) { current = services ? services : &none; }  // Null: these here.
    virtual ~PuzzleServices() = default;

    // --- The wallet
    enum class Payment { None, Wallet, Video, Free };  // None: it came with going on, and nobody counts it.
    virtual void OnUseBooster(std::string_view /*id*/, Payment) {}  // It stands on the board and is to be paid now.

    // --- Daily missions and the piggy bank. They decide whether this level counts.
    virtual void OnStartLevel() {}
    virtual void OnCreateBlockItem(BlockItem, BlockHandler&) {}
    virtual void OnMergeBlockItem(BlockItem /*combined*/, BlockHandler&) {}
    virtual void OnClear(int /*movesLeft*/) {}

    // --- What else goes on
    virtual int ExtraMoves() const { return 0; }            // Given to a player who has come back.
    virtual bool IsTutorialOpen() const { return false; }   // A tap is for the tutorial, not to skip the show.
    virtual bool IsCheatPadOpen() const { return false; }   // Taps are for the developer.
    virtual bool IsSolverRunning() const { return false; }  // Nobody is there to see a show.
    virtual bool IsMakingLevel() const { return false; }    // The editor tries its level,
    virtual void ReturnToEditor() {}                        // and goes on when it is cleared.

private:
    static PuzzleServices none;
    static inline PuzzleServices* current = &none;
};

inline PuzzleServices PuzzleServices::none;

}  // namespace quillow
