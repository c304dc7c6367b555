// A whole set of level data, with what is saved beside the levels.
#pragma once
#include <optional>
#include <string>

#include "foundation/LevelData.h"

namespace quillow {

// The numbers of the levels, as players count them, from which the items inside a level can be used.
struct ItemUnlockLevel {
    void Describe(Fields& fields);
    bool operator==(const ItemUnlockLevel&) const = default;

    int drill = 7;
    int row = 13;
    int col = 15;
    int shuffle = 18;
};

struct OptionsRecord {
    static constexpr const char* typeName = "Data.Options.Record";
    void Describe(Fields& fields);

    std::string currentVersion = "1.0.0";
    bool bgm = true;
    bool sfx = true;
    bool notice = true;
};

// Which explanations the player has had.
struct TutorialRecord {
    static constexpr const char* typeName = "Data.Tutorial.Record";
    void Describe(Fields& fields);

    bool isFirstHeartZero = true;
    bool isShowedTutorial = false;
    bool isReviewed = false;
    bool isUnlockHammer = false;
    bool isUnlockFirerocketCol = false;
    bool isUnlockFirerocketRow = false;
    bool isUnlockShuffle = false;
};

// A gift in the inbox.
struct Post {
    void Describe(Fields& fields);
    bool operator==(const Post&) const = default;

    std::string message;
    std::string itemId;
    int itemCount = 0;
};

struct GameRecord {
    static constexpr const char* typeName = "Data.GameData.Record";
    void Describe(Fields& fields);

    bool isPlaying = false;
    OptionalList<Post> postSystem;  // In order of arrival.
    int carrotLevel = 0;
    bool isLastLevelPlay = true;
    bool isCarrotUnlock = false;
    int easyStep = 0;
    int hardStep = 0;
};

class DataRoot {
public:
    static constexpr const char* typeName = "Data.Root";
    void Describe(Fields& fields);

    // The first level that is not cleared, or the last of all; -1 without levels. Counts from 0.
    int LastLevel();

    OptionalList<LevelData> levelData;
    std::optional<ItemUnlockLevel> itemUnlockLevel;
    ContextHolder<OptionsRecord> options;
    ContextHolder<TutorialRecord> tutorialdata;
    ContextHolder<GameRecord> gamedata;

    LevelData* currentLevel = nullptr;  // Being played or edited: one of these, or one that the editor keeps.
};

}  // namespace quillow
