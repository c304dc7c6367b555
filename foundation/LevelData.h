// One level as its designer made it. What the kinds are called stands in board/BlockTypes.h; stored are their numbers.
// Layouts hold a value for each cell, column by column, each from the bottom: y + x * height.
#pragma once
#include <span>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/data/OptionalList.h"
#include "foundation/ContextHolder.h"

namespace quillow {

enum class BlockType;
enum class BlockColor;
enum class LayerType;
enum class MissionType;
enum class SpawnColor;

// A block of a layout, a spawn rule or a tutorial step.
struct BlockInfo {
    BlockInfo() = default;
    // Mind the order: the colour comes last.
    BlockInfo(BlockType blockType, int detailType, int blockLife, BlockColor blockColor);
    bool operator==(const BlockInfo&) const = default;
    void Describe(Fields& fields);

    BlockType blockType{};
    BlockColor blockColor{};  // Or how a piece of two cells lies.
    int detailType = 0;       // The kind within the type, such as a BlockItem or a BlockBlocker.
    int blockLife = 0;
};

// What covers a cell.
struct LayerInfo {
    bool operator==(const LayerInfo&) const = default;
    void Describe(Fields& fields);

    LayerType layerType{};  // EMPTY: the position is not part of the board.
    int layerLife = 0;
    BlockColor layerColor{};
};

// What the player has to collect.
struct MissionInfo {
    void Describe(Fields& fields);

    MissionType missionType{};
    int type = 0;             // BlockType or LayerType
    BlockColor blockColor{};  // RANDOM: any.
    int detailType = 0;
    int missionCount = 0;
    int blockLife = 0;
};

// What falls onto the board beside the coloured blocks.
struct SpawnInfo {
    void Describe(Fields& fields);

    BlockType blockType{};
    int detailType = 0;
    BlockColor blockColor{};
    int blockLife = 0;
    int max = 0;
    int min = 0;
    int spawnCount = 0;
    int interval = 0;
    OptionalList<int> cols;  // The columns it falls into.
    SpawnColor spawnColor{};
};

// One step of the tutorial inside a level.
struct TutorialModel {
    enum class TutorialTouchType { INTERACTION, BUTTON };  // What leads on: the marked cell, or any tap.
    enum class TutorialDetailType { POINT, ITEM, BLOCKTYPE, MISSION, LAYERTYPE, LAYERTYPE2 };
    struct TutorialPoint {
        void Describe(Fields& fields);
        int x = 0, y = 0;
    };

    void Describe(Fields& fields);

    int turn = 0;  // Shown once the player has made that many moves.
    std::string message;
    bool isFinger = false;
    TutorialTouchType touchType = TutorialTouchType::INTERACTION;
    TutorialDetailType tutorialType = TutorialDetailType::POINT;  // What is highlighted.
    float position = 0;                                           // Of the message, upwards.
    std::vector<TutorialPoint> pointArray;
    std::vector<BlockInfo> blockInfoArray;
    std::vector<LayerInfo> layerInfoArray;
    std::vector<int> itemIndexArray;  // Slots of the item bar.
    bool isShow = false;              // While a level runs: it has been shown.
};
std::span<const ChoiceName> NamesOf(TutorialModel::TutorialTouchType);
std::span<const ChoiceName> NamesOf(TutorialModel::TutorialDetailType);

// Part of the format of level data; no other record holds it.
struct LimitCondition {
    void Describe(Fields& fields)
    {
        fields(1, "touchLimit", touchLimit);
        fields(100, "key", key);
    }

    std::string key;
    int touchLimit = 0;
};

// The player's best result of a level.
struct LevelRecord {
    static constexpr const char* typeName = "Data.LevelData.Record";
    void Describe(Fields& fields);

    int bestScore = 0;
    int starCount = 0;
    bool isClear = false;
    bool locked = true;
    bool isShowTutorial = true;
};

class LevelData : public ContextHolder<LevelRecord> {
public:
    void Describe(Fields& fields);
    std::string StageText() const;  // By which all reports of it are found.

    int stage = 0;  // From 0; players count from 1.
    int touchLimit = 0;
    OptionalList<LayerInfo> layerInfo;
    OptionalList<BlockInfo> blockInfo;
    OptionalList<MissionInfo> missionInfo;  // As they are shown; four count.
    OptionalList<SpawnInfo> spawnInfo;
    OptionalList<int> rate;  // Weights of the colours that fall: BLUE, RED, PINK, YELLOW, GREEN, ORANGE.
    int width = 9;
    int height = 9;
    OptionalList<int> starCondition;  // The scores for one, two and three stars.
    std::vector<TutorialModel> tutorial;
    int hueristicType = 0;  // Which weights the solver plays with.
    bool isNotRunFirstShuffle = false;
    bool isHardLevel = false;
    int recommendBooster = 0;  // The sum of 1 line, 2 bomb, 4 POP.
    int cascade = 0;
    std::string author;
};

}  // namespace quillow
