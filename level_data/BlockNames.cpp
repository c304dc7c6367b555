/*
 * Turns the enumerators of the level data into text. Every NameOf overload holds a table of its
 * own and passes it to the one Find, which falls back to the number when the table has no entry.
 * The tables are constant and nothing else is shared, so calls may come in any order. A new
 * enumerator needs a line in its table, or it will show up as a number.
 */
#include "level_data/BlockNames.h"

#include <algorithm>
#include <span>

namespace quillow {
namespace {

// One line of a table. The text is a pointer to a literal, which lasts as long as the program and
// lets the tables be constexpr.
template <class T>
struct Name {
    T value;
    const char* name;
};

// Compares by value from the front, so the order of a table is free and the first of two equal
// values would win. Callers have to write T out, because the compiler can't deduce it from an
// array that is still to become a span.
template <class T>
std::string Find(std::span<const Name<T>> names, T value)
{
    const auto found = std::find_if(names.begin(), names.end(), [&](auto& name) { return name.value == value; });
    // A value without an entry gives its number: 99 becomes "99" and -1 becomes "-1". The result
    // is thus not empty for unknown data, and both cases return a string of their own.
    return found != names.end() ? found->name : std::to_string(int(value));
}

}  // namespace

std::string NameOf(BlockType value)
{
    using enum BlockType;
    // Being static and constexpr, the table is made once at compile time and not on each call.
    static constexpr Name<BlockType> names[] = {
        {NONE, "NONE"},   {NORMAL, "NORMAL"},         {ITEM, "ITEM"},       {SINKER, "SINKER"}, {BLOCKER, "BLOCKER"},
        {WATER, "WATER"}, {EMPTYWATER, "EMPTYWATER"}, {ITEMBOX, "ITEMBOX"}, {ROCKET, "ROCKET"}};
    return Find<BlockType>(names, value);
}

// This table has no NONE. RANDOM is a name like the others here, and no colour is drawn for it.
std::string NameOf(BlockColor value)
{
    using enum BlockColor;
    static constexpr Name<BlockColor> names[] = {{RANDOM, "RANDOM"}, {BLUE, "BLUE"},     {RED, "RED"},
                                                 {PINK, "PINK"},     {YELLOW, "YELLOW"}, {GREEN, "GREEN"},
                                                 {ORANGE, "ORANGE"}};
    return Find<BlockColor>(names, value);
}

// Several enumerations have a NONE. Each function brings in the names of its own alone, so they
// don't clash, and the type of the argument chooses the table.
std::string NameOf(BlockItem value)
{
    using enum BlockItem;
    static constexpr Name<BlockItem> names[] = {{NONE, "NONE"},
                                                {COL, "COL"},
                                                {ROW, "ROW"},
                                                {BOMB, "BOMB"},
                                                {POP, "POP"},
                                                {COLROW, "COLROW"},
                                                {BIGCOLROW, "BIGCOLROW"},
                                                {BIGBOMB, "BIGBOMB"},
                                                {EXTENDCOLROW, "EXTENDCOLROW"},
                                                {EXTENDBOMB, "EXTENDBOMB"},
                                                {BIGPOP, "BIGPOP"}};
    return Find<BlockItem>(names, value);
}

// There is no NONE here either, so a value outside these four comes out as a number.
std::string NameOf(BlockSinker value)
{
    using enum BlockSinker;
    static constexpr Name<BlockSinker> names[] = {{ARRIVE, "ARRIVE"},
                                                  {SQUARE_ARRIVE, "SQUARE_ARRIVE"},
                                                  {BIGSINKER_NEIGHBOR, "BIGSINKER_NEIGHBOR"},
                                                  {BALLOON_SINKER, "BALLOON_SINKER"}};
    return Find<BlockSinker>(names, value);
}

// Kinds that end in NEIGHBOR have entries of their own, so their text differs from that of the
// kind they are named after. The search walks the list line by line, which makes the last entries
// the slowest to find.
std::string NameOf(BlockBlocker value)
{
    using enum BlockBlocker;
    static constexpr Name<BlockBlocker> names[] = {
        {NONE, "NONE"},
        {AROUND, "AROUND"},
        {FIX_LIFE3_AROUND, "FIX_LIFE3_AROUND"},
        {ITEMMATCH, "ITEMMATCH"},
        {FIX_AROUND_VIRUS, "FIX_AROUND_VIRUS"},
        {LIFE2_AROUND, "LIFE2_AROUND"},
        {FIX_LIFE8_SQUARE_AROUND, "FIX_LIFE8_SQUARE_AROUND"},
        {FIX_LIFE8_SQUARE_AROUND_NEIGHBOR, "FIX_LIFE8_SQUARE_AROUND_NEIGHBOR"},
        {COLOR_FIX_AROUND, "COLOR_FIX_AROUND"},
        {FIX_NOLIFE_AROUND_COLLECT, "FIX_NOLIFE_AROUND_COLLECT"},
        {CHANGE_LIFE2_AROUND, "CHANGE_LIFE2_AROUND"},
        {LIFE3_AROUND, "LIFE3_AROUND"},
        {AROUND_SWITCHING_CLOSE, "AROUND_SWITCHING_CLOSE"},
        {AROUND_SWITCHING_OPEN, "AROUND_SWITCHING_OPEN"},
        {COLOR_AROUND, "COLOR_AROUND"},
        {LIFE2_AROUND_DUALATTACK, "LIFE2_AROUND_DUALATTACK"},
        {COLOR_FIX_LIFE4_SQUARE_AROUND, "COLOR_FIX_LIFE4_SQUARE_AROUND"},
        {COLOR_FIX_LIFE4_SQUARE_AROUND_NEIGHBOR, "COLOR_FIX_LIFE4_SQUARE_AROUND_NEIGHBOR"},
        {FIX_LIFE3_SQUARE_ITEMMATCH, "FIX_LIFE3_SQUARE_ITEMMATCH"},
        {FIX_LIFE3_SQUARE_ITEMMATCH_NEIGHBOR, "FIX_LIFE3_SQUARE_ITEMMATCH_NEIGHBOR"},
        {MULTI_FIX_LIFE5_SQUARE_AROUND, "MULTI_FIX_LIFE5_SQUARE_AROUND"},
        {MULTI_FIX_LIFE5_SQUARE_AROUND_NEIGHBOR, "MULTI_FIX_LIFE5_SQUARE_AROUND_NEIGHBOR"},
        {FIX_ITEMMATCH, "FIX_ITEMMATCH"},
        {MOVABLE_LIFE2_AROUND, "MOVABLE_LIFE2_AROUND"},
        {FIX_LIFE4_AROUND, "FIX_LIFE4_AROUND"},
        {FIX_LIFE2_AROUND_DUALATTACK, "FIX_LIFE2_AROUND_DUALATTACK"},
        {COOKIE_HOUSE, "COOKIE_HOUSE"},
        {FIX_NOLIFE_POLYGON_AROUND_COLLECT, "FIX_NOLIFE_POLYGON_AROUND_COLLECT"},
        {FIX_NOLIFE_AROUND_SPAWNLAYER, "FIX_NOLIFE_AROUND_SPAWNLAYER"},
        {AROUND_SPAWNMULTILAYER, "AROUND_SPAWNMULTILAYER"},
        {FIX_NOLIFE_POLYGON_AROUND, "FIX_NOLIFE_POLYGON_AROUND"},
        {FIX_NOLIFE_AROUND_SPAWNPIECE, "FIX_NOLIFE_AROUND_SPAWNPIECE"},
        {LEMONADE, "LEMONADE"},
        {ICEPOP, "ICEPOP"},
        {FRUIT_TRIFLE, "FRUIT_TRIFLE"},
        {PAPER_STAR, "PAPER_STAR"},
        {FIX_LIFE2_RECT_AROUND, "FIX_LIFE2_RECT_AROUND"},
        {FIX_LIFE2_RECT_AROUND_NEIGHBOR, "FIX_LIFE2_RECT_AROUND_NEIGHBOR"}};
    return Find<BlockBlocker>(names, value);
}

// NONE and EMPTY are two different layers and keep different texts, so neither may stand in for
// the other.
std::string NameOf(LayerType value)
{
    using enum LayerType;
    static constexpr Name<LayerType> names[] = {{NONE, "NONE"},
                                                {FIX_MATCH_COVER, "FIX_MATCH_COVER"},
                                                {EMPTY, "EMPTY"},
                                                {FIX_AROUND_COVER, "FIX_AROUND_COVER"},
                                                {FOODCOVER, "FOODCOVER"}};
    return Find<LayerType>(names, value);
}

}  // namespace quillow
