/*
 * Checks the two forms in which level data is stored: the binary wire form, which follows the
 * protocol buffers encoding, and the JSON text. Sets are built or given as hex, written, read back
 * and compared, with WriteData serving as the way to compare whole objects. Reading reports
 * failure by a text that is not empty for the wire form, and by false and a list of problems for
 * JSON. FullSet and the hex string of nearly the same name describe the same data, so a change to
 * one needs the same change in the other.
 */
#include <doctest/doctest.h>
#include <fmt/format.h>

#include "engine/data/WireReader.h"
#include "engine/data/WireWriter.h"
#include "foundation/DataRoot.h"

using namespace quillow;

namespace {

std::string Bytes(std::string_view hex)
{
    // Takes two digits per byte, so the input needs an even number of them.
    std::string bytes;
    for (size_t i = 0; i < hex.size(); i += 2) bytes += char(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
    return bytes;
}

std::string Hex(const std::string& bytes)
{
    std::string hex;
    // Through unsigned char, so that bytes from 0x80 up do not count as negative.
    for (const unsigned char byte : bytes) hex += fmt::format("{:02x}", byte);
    return hex;
}

// Mixes set entries with default ones, since default entries inside a list must be written too,
// and a touchLimit of -1, since a negative number takes ten bytes on the wire.
DataRoot FullSet()
{
    DataRoot root;
    root.itemUnlockLevel.emplace();
    LevelData& level = root.levelData.emplace_back();
    level.stage = 3;
    level.touchLimit = -1;
    level.width = 1;
    level.height = 2;
    level.layerInfo = {{}, {LayerType(3), 0, BlockColor(0)}};
    level.blockInfo = {{BlockType(1), 2, 3, BlockColor(4)}, {}};
    level.missionInfo = {{MissionType(1), 1, BlockColor(2), 0, 30, 0}};
    SpawnInfo& spawn = level.spawnInfo.emplace_back();
    spawn.blockType = BlockType(3);
    spawn.spawnCount = 1;
    spawn.cols = {0, 2};
    spawn.spawnColor = SpawnColor(1);
    level.rate = {10, 10, 10, 10, 0, 0};
    level.starCondition = {100, 200, 300};
    TutorialModel& step = level.tutorial.emplace_back();
    step.turn = 1;
    step.message = "<b>안녕</b>\n\"a\\";
    step.touchType = TutorialModel::TutorialTouchType::BUTTON;
    step.position = 0.5f;
    step.pointArray = {{4, 5}};
    step.itemIndexArray = {2};
    level.author = "me";
    return root;
}

// The set above as other tools write it.
const std::string fullSet =
    "0abb01"
    "0803"
    "10ffffffffffffffffff01"  // One level: stage, moves
    "1a06080010001800"
    "1a06080310001800"  // covers
    "22080801100418022003"
    "22080800100018002000"          // blocks
    "320c0801100118022000281e3000"  // mission
    "3a160803100018002000280030003801400048004802"
    "5001"  // spawn rule
    "400a400a400a400a40004000"
    "5001"
    "5802"
    "706470c80170ac02"  // colours, size, stars
    "7a280801"
    "12113c623eec9588eb85953c2f623e0a22615c"  // tutorial step
    "180020012800"
    "350000003f"
    "3a0408041005"
    "5002"  //
    "800100"
    "880100"
    "900100"
    "980100"
    "a00100"  // the rest
    "9a06026d65"
    "a2060b6c6576656c446174612e30"  // author, key
    "12080807100d180f2012"          // items
    "520aa206076f7074696f6e73"
    "5a0fa2060c7475746f7269616c64617461"
    "620ba2060867616d6564617461";  // keys

}  // namespace

TEST_CASE("the bytes of a set are those of other tools, and come back")
{
    DataRoot root = FullSet();
    const std::string text = WriteData(root);
    CHECK(Hex(WriteWire(root)) == fullSet);

    DataRoot read;
    REQUIRE(ReadWire(Bytes(fullSet), read) == "");
    // Compared first by itself, so that a failure shows whether the levels or the rest differ.
    CHECK(WriteData(read.levelData) == WriteData(root.levelData));
    CHECK(WriteData(read) == text);
}

TEST_CASE("a linked file can be named after a field")
{
    struct Chapter {
        std::string name;
        std::vector<int> stages;

        void Describe(Fields& fields)
        {
            fields(1, "name", name);
            // The name between the dollar signs is replaced by the value of that field. The text
            // then holds only the file name, stages_forest, and the list itself is fetched by that
            // name when reading.
            fields.Linked(2, "stages", "stages_$name$", stages);
        }
    };
    Chapter chapter{"forest", {4, 5}}, read;
    const std::string text = WriteData(chapter);
    CHECK(text == "{\n\t\"name\": \"forest\",\n\t\"stages\": \"stages_forest\"\n}");
    Problems problems;
    // Any other name gets an empty list, so a wrongly built name fails the comparison below.
    const auto files = [](const std::string& name) { return std::optional(name == "stages_forest" ? "[4, 5]" : "[]"); };
    CHECK(ReadData(text, "chapter.txt", read, problems, files));
    CHECK(read.stages == chapter.stages);
}

TEST_CASE("a lean set of another encoder is read")
{
    DataRoot root;
    // The rate comes as a packed list of 1, 2, 3 and then a single 4, and both must end up in one
    // list. The second level gives its width as 0, which is kept, while its absent height takes
    // the default of 9.
    const char* const set =
        "0a231005"
        "2b30012b2c2c"                                            // Groups, which are unknown,
        "420301020340041a0408023809a2060b6c6576656c446174612e30"  // packed and single numbers, an unknown field.
        "12020809"
        "0a1208015000a2060b6c6576656c446174612e31";
    REQUIRE(ReadWire(Bytes(set), root) == "");
    REQUIRE(root.levelData.size() == 2);
    const LevelData& first = root.levelData[0];
    CHECK(first.key == "levelData.0");
    CHECK(first.touchLimit == 5);
    CHECK(first.rate == OptionalList<int>{1, 2, 3, 4});
    CHECK(first.layerInfo == OptionalList<LayerInfo>{{LayerType(2), 0, BlockColor(0)}});
    CHECK(first.width == 9);
    CHECK(first.height == 9);
    // A list that never appeared differs from one that is given but empty.
    CHECK_FALSE(first.blockInfo.IsGiven());
    CHECK(root.levelData[1].stage == 1);
    CHECK(root.levelData[1].width == 0);
    CHECK(root.levelData[1].height == 9);
    REQUIRE(root.itemUnlockLevel);
    CHECK(root.itemUnlockLevel->drill == 9);
    CHECK(root.itemUnlockLevel->col == 15);
}

TEST_CASE("a record that comes in pieces is one record, and the last value counts")
{
    DataRoot pieces;
    // The second piece must add to the first and not replace it: drill stays 1. Row comes as 3 and
    // then 4, and the 4 stays.
    REQUIRE(ReadWire(Bytes("12020801"
                           "1204"
                           "10031004"),
                     pieces) == "");
    CHECK(pieces.itemUnlockLevel->drill == 1);
    CHECK(pieces.itemUnlockLevel->row == 4);
    DataRoot empty;
    // No bytes at all are a valid set in which nothing is given.
    CHECK(ReadWire("", empty) == "");
    CHECK_FALSE(empty.itemUnlockLevel);
}

TEST_CASE("a damaged set is refused")
{
    // The outer lengths are right where the slip lies deeper, so that each set fails for the
    // reason beside it. In 0a067a0420022000, for example, the choice 2 is refused although a valid
    // 0 for the same field follows.
    const std::string sets[] = {
        "0a",                            // Ends after the field's number,
        "0a05",                          // after its length,
        "0a021080",                      // inside a number.
        "0a0310050a",                    // A level that is longer than it says.
        "0805",                          // A level that is no record.
        "0a021505",                      // A number that is something else.
        "0a0410ffffff",                  // A number without an end.
        "0a0c10ffffffffffffffffffff01",  // A number that is too long.
        "0a0416000000",                  // A field of a kind that is not in use.
        "0a032b3001",                    // A group without an end,
        "0a012c",                        // without a start,
        "0a021314",                      // and in the place of a number.
        "0a0400000000",                  // A field without a number.
        "0a047a022002",                  // A choice that does not exist.
        "0a067a0420022000",              // The same before one that does,
        "0a0715000000001005",            // and something else before a number.
    };
    for (const std::string& set : sets) {
        CAPTURE(set);
        DataRoot root;
        CHECK(ReadWire(Bytes(set), root) != "");
    }
    // Cut anywhere inside a record.
    const std::string whole = Bytes(fullSet);
    // The first record takes 3 + 187 = 190 bytes. A cut at exactly 190 would leave a complete set,
    // so the sizes stop at 189.
    for (size_t size = 1; size < 190; ++size) {
        DataRoot root;
        CHECK(ReadWire(std::string_view(whole).substr(0, size), root) != "");
    }
}

TEST_CASE("level texts are written as other tools write them")
{
    ItemUnlockLevel items;
    CHECK(WriteData(items) == "{\n\t\"drill\": 7,\n\t\"row\": 13,\n\t\"col\": 15,\n\t\"shuffle\": 18\n}");

    std::vector<LevelData> none, levels(2);
    CHECK(WriteData(none) == "[]");
    // Makes the empty list count as given, so the second level writes "missionInfo": [] and the
    // first leaves it out.
    levels[1].missionInfo.isGiven = true;
    levels[1].tutorial.resize(1);
    // Tries the escapes: the opening angle bracket is written as a code but the closing one is
    // not, letters beyond ASCII become four hex digits, and the emoji becomes a pair of them.
    levels[1].tutorial[0].message = "<b>안녕</b>\n\"a\\\x7f😀";
    levels[1].tutorial[0].position = 2;
    const std::string text = WriteData(levels);
    // Both levels end alike. It begins with the comma because it directly follows the closing
    // bracket of the tutorial list.
    const std::string levelEnd = R"(,
		"hueristicType": 0,
		"isNotRunFirstShuffle": false,
		"isHardLevel": false,
		"recommendBooster": 0,
		"cascade": 0
	})";
    CHECK(text == R"([
	{
		"key": "0",
		"stage": 0,
		"touchLimit": 0,
		"width": 9,
		"height": 9,
		"tutorial": [])" +
                      levelEnd + R"(,
	{
		"key": "1",
		"stage": 0,
		"touchLimit": 0,
		"missionInfo": [],
		"width": 9,
		"height": 9,
		"tutorial": [
			{
				"turn": 0,
				"message": "\u003Cb>\uC548\uB155\u003C/b>\n\"a\\\u007F\uD83D\uDE00",
				"isFinger": false,
				"touchType": "INTERACTION",
				"tutorialType": "POINT",
				"position": 2,
				"pointArray": [],
				"blockInfoArray": [],
				"layerInfoArray": [],
				"itemIndexArray": [],
				"isShow": false
			}
		])" + levelEnd +
                      "\n]");

    std::vector<LevelData> read;
    Problems problems;
    CHECK(ReadData(text, "levelData.txt", read, problems));
    CHECK(WriteData(read) == text);
}

TEST_CASE("a slip in a level text is named with its place")
{
    struct Case {
        std::string text, problem;
    };
    // Line and column count from 1 and point at the start of the wrong value, list positions in
    // the path count from 0. In the third text the brackets inside the author must not be taken
    // for structure; 0.5 is the third entry of rate, hence rate/2.
    const Case cases[] = {
        {"{\n  \"stage\": 1,\n  \"touchLimit\" }", "The text is broken  on 0.txt Line:3  Col:16"},
        {"{\n  \"touchLimit\": \"many\" }", "touchLimit must be a whole number  on 0.txt Line:2  Col:17"},
        {"{ \"author\": \"a,[\\\"{\", \"rate\": [10,\n  20, 0.5] }",
         "rate/2 must be a whole number  on 0.txt Line:2  Col:7"},
        {"{ \"stage\": 1,\n  \"position\": 1e400 }", "The text is broken  on 0.txt Line:2  Col:15"},
        {"{ \"stage\": 18446744073709551615 }", "stage is too large  on 0.txt Line:1  Col:12"},
        {"{ \"tutorial\": [{}, {\"touchType\": \"TAP\"}] }",
         "tutorial/1/touchType has no choice TAP  on 0.txt Line:1  Col:34"},
        {"{ \"blockInfo\": [ 7 ] }", "blockInfo/0 must be an object  on 0.txt Line:1  Col:18"},
        {"7", "must be an object  on 0.txt Line:1  Col:1"},
    };
    for (const Case& test : cases) {
        CAPTURE(test.text);
        LevelData level;
        Problems problems;
        CHECK_FALSE(ReadData(test.text, "0.txt", level, problems));
        CHECK(problems == Problems{"JsonDeserializationException : " + test.problem});
    }
    LevelData level;
    Problems problems;
    for (const size_t depth : {99, 100, 100000}) {  // Nobody asks for the list; to walk through it takes its stack.
        CAPTURE(depth);
        const std::string list = std::string(depth, '[') + std::string(depth, ']');
        // The enclosing object counts as a level too: 99 lists make 100 levels and are read, 100
        // lists make 101 and are refused.
        CHECK(ReadData("{\"other\": " + list + "}", "0.txt", level, problems) == (depth < 100));
        // Emptied in each round, so that one problem is not counted again in the next.
        CHECK(std::exchange(problems, {}).size() == (depth < 100 ? 0 : 1));
    }
    level = {};
    // An unknown key is passed over and null is accepted for a list, without stopping the fields
    // after them.
    CHECK(ReadData(R"({"from": {"tool": "x"}, "spawnInfo": null, "stage": 2})", "0.txt", level, problems));
    CHECK(level.stage == 2);
    level.spawnInfo.resize(1);
    // Even with a spawn rule present, nothing is written after cascade.
    CHECK(WriteData(level).ends_with("\t\"cascade\": 0\n}"));
}
