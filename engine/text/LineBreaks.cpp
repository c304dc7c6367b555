/*
 * Marks the letters behind which a line may end, in two passes. The first looks at each pair of
 * neighbours, with one rule for hyphens and MayBreak for the rest. The second hands each run of
 * Thai letters to libthai, whose dictionary adds breaks between words; it only sets marks and
 * takes none away.
 */
#include "engine/text/LineBreaks.h"

#include <thai/thwbrk.h>

#include <memory>
#include <string>

#include "engine/data/Log.h"

namespace quillow {

static constexpr std::u32string_view neverFirst =  // No line starts with these.
    U"!%),.:;?]}¢°’”‰′″℃、。々〉》」』】〕〗〞〟ぁぃぅぇぉっゃゅょゎゕゖ゛゜ゝゞァィゥェォッャュョヮヵヶ・ーヽヾ…‥"
    U"！％），．：；？］｝～｡｣､･";
static constexpr std::u32string_view neverLast = U"$([{£¥‘“〈《「『【〔〖〝（［｛｢￥＄";  // No line ends with these.
static constexpr std::u32string_view spacedSigns = U"!?:;%»";  // French puts a space before them, and no line break.

static bool IsBetween(char32_t letter, char32_t first, char32_t last)
{
    return letter >= first && letter <= last;
}

static bool IsThai(char32_t letter)
{
    return IsBetween(letter, 0xe00, 0xe7f);
}

// Chinese, Japanese and their full-width signs. Korean breaks at spaces, as its readers like it best.
static bool IsIdeograph(char32_t letter)
{
    return IsBetween(letter, 0x2e80, 0x312f) || IsBetween(letter, 0x31a0, 0x9fff) ||
           IsBetween(letter, 0xf900, 0xfaff) || IsBetween(letter, 0xff01, 0xff9f) ||
           IsBetween(letter, 0x20000, 0x3ffff);
}

// Marks that belong to the letter before them, and signs that glue their neighbours together.
static bool IsGlue(char32_t letter)
{
    return IsBetween(letter, 0x300, 0x36f) || IsBetween(letter, 0x3099, 0x309a) || IsBetween(letter, 0xfe00, 0xfe0f) ||
           letter == 0xa0 || letter == 0x200d || letter == 0x202f || letter == 0x2060 || letter == 0xfeff;
}

static bool IsHyphen(char32_t letter)
{
    // Leaves out 0x2011, the hyphen that does not break.
    return letter == '-' || letter == 0x2010 || IsBetween(letter, 0x2012, 0x2014);
}

bool IsSpace(char32_t letter)
{
    // Leaves out 0x2007, which is as wide as a digit and does not break. The other spaces that
    // hold a line together are in IsGlue.
    return letter == ' ' || letter == '\t' || letter == 0x3000 || letter == 0x200b || IsBetween(letter, 0x2000, 0x2006);
}

static bool MayBreak(char32_t before, char32_t after)
{
    // Forbids a break before a space, so that among several spaces only the last can end the line
    // and none begins the next.
    if (IsSpace(after) || IsGlue(before) || IsGlue(after)) return false;
    if (IsSpace(before)) return spacedSigns.find(after) == spacedSigns.npos;
    if (neverFirst.find(after) != neverFirst.npos || neverLast.find(before) != neverLast.npos) return false;
    return IsIdeograph(before) || IsIdeograph(after);
}

static void FindThaiBreaks(std::u32string_view letters, size_t start, std::vector<bool>& breaks)
{
    static const std::unique_ptr<ThBrk, void (*)(ThBrk*)> dictionary(th_brk_new(nullptr), th_brk_delete);
    if (!dictionary) {
        static const bool isTold = (LogWarning("No Thai dictionary: Thai lines break between any letters"), true);
        return void(isTold);
    }
    // Thai letters fit into 16 bits, so each takes one wchar_t on every platform and the positions
    // found also hold for `letters`.
    const std::wstring word(letters.begin(), letters.end());
    std::vector<int> ends(word.size());
    const int count = th_brk_wc_find_breaks(dictionary.get(), word.c_str(), ends.data(), ends.size());
    // A break position is where the next word begins within the run, while the marks belong to the
    // letter before it: position 4 in a run that starts at 10 marks letter 13.
    for (int i = 0; i < count; ++i) breaks[start + ends[i] - 1] = true;
}

std::vector<bool> FindLineBreaks(std::u32string_view letters)
{
    std::vector<bool> breaks(letters.size());
    for (size_t i = 0; i + 1 < letters.size(); ++i) {
        // Breaks "well-known" behind the hyphen, but not "-5", "3-4" or a dash after a space. Of
        // two hyphens in a row only the second counts.
        const bool endsWordPart = IsHyphen(letters[i]) && i > 0 && !IsSpace(letters[i - 1]) &&
                                  !IsSpace(letters[i + 1]) && !IsBetween(letters[i + 1], '0', '9') &&
                                  !IsHyphen(letters[i + 1]);
        breaks[i] = endsWordPart || MayBreak(letters[i], letters[i + 1]);
    }
    for (size_t start = 0, end; start < letters.size(); start = end) {
        end = start + 1;
        if (!IsThai(letters[start])) continue;
        while (end < letters.size() && IsThai(letters[end])) ++end;
        FindThaiBreaks(letters.substr(start, end - start), start, breaks);
    }
    return breaks;
}

}  // namespace quillow
