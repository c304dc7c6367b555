// The texts of one set of level data: the working copy that the level editor changes and the data build reads.
//
//  Data.Root.txt                   names the two below
//  itemUnlockLevel.txt
//  levelData.txt                   all levels, written by Merge
//  000_NORMAL/000_NORMAL/0.txt     the levels, without a gap
//
// Levels count from 0. What goes wrong is logged, the answer is false, and the files are as they were. A program that
// is killed leaves them as they were, too, or as wanted. Several programs may work on one set: each change is whole.
#pragma once
#include <filesystem>
#include <functional>
#include <optional>

#include "foundation/DataRoot.h"

namespace quillow {

class LevelFiles {
public:
    explicit LevelFiles(std::filesystem::path setFolder);

    std::filesystem::path PathOf(int index) const;
    int Count() const;         // Up to the first gap.
    bool TellLeftOut() const;  // Logs which levels stand behind it, if any.

    // Without its file the level is a new one; of a damaged text it has what can be read.
    bool Read(int index, LevelData& level) const;
    bool Write(int index, LevelData level) const;
    bool Insert(int index, LevelData level) const;  // Later levels move up.
    bool Delete(int index) const;                   // Later levels move down.
    bool Swap(int first, int second) const;

    using Review = std::function<void(const LevelData& level, const std::string& file)>;
    bool Merge(const Review& review = {}) const;
    bool Split() const;  // Of a merged list that was put beside the levels; further levels stay.

    bool ReadRoot(DataRoot& root) const;   // With the merged levels. The levels' texts themselves are not read.
    bool WriteRoot(DataRoot& root) const;  // Also fills the save keys.
    // All that the game's binary holds. Also brings the merged list and the root text up to date.
    std::optional<DataRoot> Collect(const Review& review = {}) const;
    std::optional<ItemUnlockLevel> ReadOrMakeUnlockLevel() const;
    bool WriteUnlockLevel(ItemUnlockLevel items) const;

    bool MakeSet() const;  // What a new set needs beside its levels, where it is missing.

private:
    std::filesystem::path TextPath(const std::string& name) const;
    bool Change(const std::function<bool(const LevelFiles& copy)>& change) const;
    int CountSurely() const;
    bool Put(int index, LevelData level) const;
    bool Move(int from, int to) const;  // Never over another one.

    std::filesystem::path folder, levelFolder;
};

}  // namespace quillow
