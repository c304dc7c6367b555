/*
 * Joins two changed copies of a level by comparing both with the level they started from. The
 * result starts as theirs, and each part that mine has changed is copied over it; the parts table
 * says which fields go together.
 */
#include "editor/level/LevelMerge.h"

#include "engine/data/JsonWriter.h"

namespace quillow {
namespace {

// What is changed as one thing.
struct Part {
    const char* name;
    bool (*isSame)(LevelData& a, LevelData& b);
    void (*copy)(const LevelData& from, LevelData& to);
};

template <class T>
bool IsSameValue(T& a, T& b)
{
    // Compares the written JSON, so a difference that WriteJson leaves out doesn't count as a
    // change.
    return WriteJson(a, JsonForm::Compact) == WriteJson(b, JsonForm::Compact);
}

template <auto... fields>
constexpr Part PartOf(const char* name)
{
    return {name, [](LevelData& a, LevelData& b) { return (IsSameValue(a.*fields, b.*fields) && ...); },
            [](const LevelData& from, LevelData& to) { ((to.*fields = from.*fields), ...); }};
}

using Level = LevelData;
constexpr Part parts[] = {
    PartOf<&Level::width, &Level::height, &Level::layerInfo, &Level::blockInfo>("board"),
    PartOf<&Level::touchLimit>("Move"),
    PartOf<&Level::missionInfo>("missions"),
    PartOf<&Level::spawnInfo>("Spawn"),
    PartOf<&Level::tutorial>("Tutorial"),
    PartOf<&Level::rate>("rate"),
    PartOf<&Level::starCondition>("stars"),
    PartOf<&Level::author>("author"),
    PartOf<&Level::isHardLevel>("isHardLevel"),
    PartOf<&Level::isNotRunFirstShuffle>("isNotRunFirstShuffle"),
    PartOf<&Level::hueristicType>("HeuristicType"),
    PartOf<&Level::recommendBooster>("recommendBooster"),
    PartOf<&Level::cascade>("cascade"),
};

}  // namespace

LevelMerge::LevelMerge(LevelData before, LevelData mine, LevelData theirs) : level(theirs)
{
    for (const Part& part : parts) {
        const bool isMine = !part.isSame(before, mine);
        if (isMine) part.copy(mine, level);
        // With touchLimit 20 before and 30 in theirs, 25 in mine wins and "Move" goes to replaced;
        // 20 in mine lets 30 stay and "Move" goes to kept. The same change on both sides is listed
        // nowhere.
        if (!part.isSame(theirs, before) && !part.isSame(theirs, mine)) (isMine ? replaced : kept).push_back(part.name);
    }
}

}  // namespace quillow
