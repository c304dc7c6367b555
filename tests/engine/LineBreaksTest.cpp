/*
 * Takes the '|' marks out of each sample, lets FindLineBreaks find the breaks afresh and puts
 * marks back where it reports them, so that one string comparison checks both missing and surplus
 * breaks.
 */
#include <doctest/doctest.h>

#include "engine/data/Utf8.h"
#include "engine/text/LineBreaks.h"

using namespace quillow;

TEST_CASE("Lines may end where readers of the script expect it")
{
    const std::string cases[]{
        "one |two  |three",
        "well-|known |-5 |5-3",
        "10\u00a0000 |coins",  // A space that does not break.
        "Du |gâteau ! |Encore ?",
        "「今|日|は」|と|言っ|た。|次",
        "获|得|25|枚|金|币！",
        "《游|戏》|好",
        "한국어 |문장",
        "ภาษา|ไทย",
        "กด|ปุ่ม |OK",
        "שלום |עולם",
    };
    for (const std::string& expected : cases) {
        std::u32string letters = DecodeUtf8(expected);
        std::erase(letters, U'|');
        const std::vector<bool> breaks = FindLineBreaks(letters);
        std::u32string marked;
        for (size_t i = 0; i < letters.size(); ++i) {
            marked += letters[i];
            // breaks[i] speaks of the place after letter i; no sample ends in a mark, so the last
            // letter must report none.
            if (breaks[i]) marked += U'|';
        }
        CHECK(EncodeUtf8(marked) == expected);
    }
}
