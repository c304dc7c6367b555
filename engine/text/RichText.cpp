/*
 * Turns text with tags in angle brackets into letters with one style for each. ParseRichText takes
 * plain text and tags by turns: OpenTags follows which tags are open and gives the style, and Add
 * appends letters and styles together, so that both lists stay equally long. Links and sprites go
 * into lists of their own, to which the styles point by index. What is not understood as a tag is
 * shown as text.
 */
#include "engine/text/RichText.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <utility>

#include "engine/data/HexColor.h"
#include "engine/data/Utf8.h"

namespace quillow {

static constexpr size_t longestTag = 100;  // Letters between < and >.
static constexpr Color linkColor{0.09f, 0.45f, 0.92f};
static constexpr float largestSize = 10'000;  // Keeps hostile texts within the range of positions.

static std::optional<Color> ReadColor(std::string_view value)
{
    static const std::map<std::string_view, Color> names{
        {"red", {1, 0, 0}},    {"green", {0, 0.5f, 0}}, {"blue", {0, 0, 1}},  {"cyan", {0, 1, 1}},
        {"yellow", {1, 1, 0}}, {"lime", {0, 1, 0}},     {"white", {1, 1, 1}}, {"black", {0, 0, 0}},
    };
    if (const auto named = names.find(value); named != names.end()) return named->second;
    return ReadHexColor(value);
}

static std::optional<float> ReadSize(std::string_view value)
{
    float size = 0;
    const char* end = value.data() + value.size();
    // Refuses a number with something behind it, such as "12px".
    if (std::from_chars(value.data(), end, size).ptr != end) return {};
    // Phrased so that NaN, which from_chars can read, fails as well. An empty value or a number
    // too large for a float leaves `size` at 0 and is refused here too.
    if (!(size > 0 && size <= largestSize)) return {};
    return size;
}

// The tags that are open at one point of the text. The innermost of each kind holds.
class OpenTags {
public:
    explicit OpenTags(float size) : sizes{size} {}

    TextStyle Style() const
    {
        // Holds only while no colour tag is open; one opened outside the link also wins over it.
        const std::optional<Color> plain = isInLink ? std::optional(linkColor) : std::nullopt;
        return {.color = colors.empty() ? plain : std::optional(colors.back()),
                .size = sizes.back(),
                .isBold = boldCount > 0,
                .isItalic = italicCount > 0,
                .link = isInLink ? int(links.size()) - 1 : -1};
    }

    // False: it is none of these tags.
    bool Read(std::string_view tag)
    {
        if (tag == "b") return ++boldCount;
        if (tag == "i") return ++italicCount;
        // Gives the count before it is lowered, thus true. Without an open tag it is false, and
        // the closing tag is shown as text.
        if (tag == "/b") return boldCount > 0 && boldCount--;
        if (tag == "/i") return italicCount > 0 && italicCount--;
        if (tag == "/link") return std::exchange(isInLink, false);
        if (tag == "/color") return Close(colors, 0);
        // Leaves the first size in place, so that Style can always take the last one.
        if (tag == "/size") return Close(sizes, 1);
        if (tag.starts_with("color=")) return Open(colors, ReadColor(tag.substr(6)));
        if (tag.starts_with("size=")) return Open(sizes, ReadSize(tag.substr(5)));
        if (!tag.starts_with("link=") || tag.size() == 5) return false;
        links.emplace_back(tag.substr(5));
        // A flag, not a count: a link opened inside another takes over, and one closing tag ends
        // both.
        return isInLink = true;
    }

    std::vector<std::string> links;  // All that were opened.

private:
    template <class T>
    static bool Open(std::vector<T>& values, const std::optional<T>& value)
    {
        if (value) values.push_back(*value);
        return value.has_value();
    }
    template <class T>
    static bool Close(std::vector<T>& values, size_t least)
    {
        if (values.size() == least) return false;
        values.pop_back();
        return true;
    }

    std::vector<Color> colors;
    std::vector<float> sizes;  // The first is that of the whole text.
    int boldCount = 0, italicCount = 0;
    bool isInLink = false;
};

static void Add(RichText& text, std::u32string letters, const TextStyle& style)
{
    // Comes before the removal of control characters, which would otherwise take the tabs along
    // and join the words.
    std::ranges::replace(letters, U'\t', U' ');
    std::erase_if(letters, [](char32_t letter) { return letter < U' ' && letter != U'\n'; });
    text.letters += letters;
    // Gives the style to the new letters only, and must follow the removal to count those that are
    // left.
    text.styles.resize(text.letters.size(), style);
}

RichText PlainText(std::string_view source, float size)
{
    RichText text;
    Add(text, DecodeUtf8(source), OpenTags(size).Style());
    return text;
}

RichText ParseRichText(std::string_view source, float size)
{
    constexpr std::string_view spriteTag = "sprite=";
    RichText text;
    OpenTags open(size);
    const auto add = [&](std::u32string letters, const TextStyle& style) { Add(text, std::move(letters), style); };
    while (!source.empty()) {
        const size_t plain = std::min(source.find('<'), source.size());
        // Cutting at '<' never splits a letter, as the bytes of longer UTF-8 sequences are all
        // above 127.
        add(DecodeUtf8(source.substr(0, plain)), open.Style());
        source.remove_prefix(plain);
        if (source.empty()) break;

        // Room for the tag and both brackets. The limit also keeps a text full of '<' from being
        // searched to its end each time.
        const size_t end = source.substr(0, longestTag + 2).find('>');
        const std::string_view tag = end == source.npos ? "" : source.substr(1, end - 1);
        if (tag.starts_with(spriteTag) && tag.size() > spriteTag.size()) {
            TextStyle style = open.Style();
            style.sprite = int(text.sprites.size());
            text.sprites.emplace_back(tag.substr(spriteTag.size()));
            add({RichText::spriteLetter}, style);
        } else if (!open.Read(tag)) {
            add(U"<", open.Style());
            // Steps over the bracket alone, as a real tag may follow: in "a < b <b>c" the first
            // try reads " b <b", and the bold tag is found on the next.
            source.remove_prefix(1);
            continue;
        }
        // `end` is a real position here, since without a '>' the tag is empty and Read refuses it.
        source.remove_prefix(end + 1);
    }
    text.links = std::move(open.links);
    return text;
}

}  // namespace quillow
