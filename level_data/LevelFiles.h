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
    int Count() const;  // Up to the first gap.
    // Tells of levels behind it, which a merge may leave, or of a last one that is there twice: git takes back what an
    // "Add" has moved, but not the new file at the end.
    std::string LeftByGit() const;

    // Without its file the level is a new one; of a damaged text it has what can be read.
    bool Read(int index, LevelData& level) const;
    std::optional<int> Add(LevelData level) const;  // Behind the last, or into the gap: there it then is.
    std::optional<int> CloseGaps(int index) const;  // Levels behind them move up, and that one is then there.

    // Asked when no other program can change the levels any more. The answer false leaves them as they are.
    using Check = std::function<bool()>;
    bool Write(int index, LevelData level, const Check& check = {}) const;
    bool Insert(int index, LevelData level, const Check& check = {}) const;                // Later levels move up.
    bool WriteFirst(const std::vector<LevelData>& levels, const Check& check = {}) const;  // All or none of them.
    bool Delete(int index, const Check& check = {}) const;                                 // Later levels move down.
    bool Swap(int first, int second, const Check& check = {}) const;

    using Review = std::function<void(const LevelData& level, const std::string& file)>;
    bool Merge(const Review& review = {}) const;
    std::filesystem::path MergedPath() const;
    // Of a merged list that was put beside the levels; further levels stay.
    bool Split(const Check& check = {}) const;
    std::filesystem::path SplitPath() const;

    bool ReadRoot(DataRoot& root) const;   // With the merged levels. The levels' texts themselves are not read.
    bool WriteRoot(DataRoot& root) const;  // Also fills the save keys.
    // All that the game's binary holds. Also brings the merged list and the root text up to date.
    std::optional<DataRoot> Collect(const Review& review = {}) const;
    std::optional<ItemUnlockLevel> ReadOrMakeUnlockLevel() const;
    bool WriteUnlockLevel(ItemUnlockLevel items) const;

    // By its id, a level is known wherever it stands. It comes with its first file; an old one may have none.
    static std::string IdOf(const LevelData& level);
    static void GiveNewId(LevelData& level);
    // Where two have changed the same part, tools/merge-levels keeps both levels. The second is named by its old text.
    static std::string IdOfVersion(std::string text);
    std::vector<int> Find(const std::string& id) const;  // Several, where a file was copied.
    // Where a level's file was copied, the newer one becomes a level of its own. True: that is this one, and the caller
    // gives it its new id.
    bool NameCopy(int index) const;

    // A level's text as if it stood first: a moved one keeps the number of its old place. None: it is no level.
    static std::optional<std::string> WithoutPlace(const std::optional<std::string>& text);

    bool IsSet() const;    // Has levels or a root text: Merge may have left a folder without them.
    bool MakeSet() const;  // What a new set needs beside its levels, where it is missing.

private:
    std::filesystem::path TextPath(const std::string& name) const;
    bool Change(const Check& check, const std::function<bool(const LevelFiles& copy)>& change) const;
    std::vector<int> FindBehindGap() const;
    int FindTwin(int index) const;  // An earlier file with the same text, or -1.
    int CountSurely() const;
    bool Put(int index, LevelData level) const;
    bool Move(int from, int to) const;  // Never over another one.

    std::filesystem::path folder, levelFolder;
};

}  // namespace quillow
