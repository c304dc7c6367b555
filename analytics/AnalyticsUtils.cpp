/*
 * Brings names, address queries and texts into the form that analytics needs. The functions keep
 * no state. Those that replace or count letters decode UTF-8 first, so that a letter of several
 * bytes counts as one, and AddDict2Uri is built from the two query conversions.
 */
#include "analytics/AnalyticsUtils.h"

#include <algorithm>
#include <functional>
#include <sstream>

#include "engine/data/Utf8.h"
#include "foundation/TextExtension.h"

namespace quillow {
namespace {

// Only the plain Latin letters, whatever the locale. Bytes of a longer UTF-8 letter are outside
// these ranges, so the check also works on undecoded text.
bool IsPlain(char32_t letter)
{
    return (letter >= 'A' && letter <= 'Z') || (letter >= 'a' && letter <= 'z') || (letter >= '0' && letter <= '9') ||
           letter == '_';
}

auto Find(AnalyticsUtils::Texts& pairs, const std::string& key)
{
    return std::find_if(pairs.begin(), pairs.end(), [&](const auto& pair) { return pair.first == key; });
}

}  // namespace

bool AnalyticsUtils::IsAlphanumericOrUnderscore(const std::string& text)
{
    return std::all_of(text.begin(), text.end(), IsPlain);
}

std::string AnalyticsUtils::Convert2AlphanumericOrUnderscore(std::string text)
{
    if (IsAlphanumericOrUnderscore(text)) return text;
    // Decoded so that each letter gives one "_", not one for each byte: "Café 1" becomes "Caf__1".
    std::u32string letters = DecodeUtf8(text);
    std::replace_if(letters.begin(), letters.end(), std::not_fn(IsPlain), U'_');
    return EncodeUtf8(letters);
}

std::string AnalyticsUtils::ConvertDict2UriQuery(const Texts& pairs)
{
    std::string query;
    for (const auto& [key, value] : pairs) query += (query.empty() ? "?" : "&") + key + "=" + value;
    return query;
}

AnalyticsUtils::Texts AnalyticsUtils::ConvertUriQuery2Dict(const std::string& query)
{
    Texts pairs;
    // The first character is skipped without a look, as it is taken to be "?".
    std::istringstream parts(query.substr(std::min<size_t>(1, query.size())));
    for (std::string part; std::getline(parts, part, '&');) {
        const size_t equals = part.find('=');
        // One part without "=" or one repeated key makes the whole result empty, not just that
        // part. "?a=1=2&b=3" passes and gives 1 for a and 3 for b.
        if (equals == part.npos || Find(pairs, part.substr(0, equals)) != pairs.end()) return {};
        const std::string value = part.substr(equals + 1);
        pairs.emplace_back(part.substr(0, equals), value.substr(0, value.find('=')));
    }
    return pairs;
}

std::string AnalyticsUtils::AddDict2Uri(const std::string& address, const Texts& pairs)
{
    // The query ends at "#", and a "?" behind that belongs to the fragment. So "p?a=1#top" with
    // a=2 and b=3 becomes "p?a=2&b=3#top": known keys keep their place, new ones follow.
    const size_t end = std::min(address.find('#'), address.size());
    const size_t question = std::min(address.find('?'), end);
    Texts all = ConvertUriQuery2Dict(address.substr(question, end - question));
    for (const auto& pair : pairs)
        if (const auto found = Find(all, pair.first); found != all.end())
            found->second = pair.second;
        else
            all.push_back(pair);
    return address.substr(0, question) + ConvertDict2UriQuery(all) + address.substr(end);
}

std::string AnalyticsUtils::ToUpperFirstLetter(const std::string& text)
{
    std::string result = ToLower(text);
    // The cast is needed because toupper must not get a negative char.
    if (!result.empty()) result[0] = char(std::toupper(uint8_t(result[0])));
    return result;
}

std::string AnalyticsUtils::TruncateText(const std::string& text, size_t mostLetters, const std::string& suffix)
{
    const std::u32string letters = DecodeUtf8(text);
    if (letters.size() <= mostLetters) return text;
    // The suffix counts towards the limit: "Abcdefgh" cut to 5 with ".." is "Abc..". It must not
    // be longer than mostLetters, since the subtraction is unsigned.
    return EncodeUtf8(letters.substr(0, mostLetters - DecodeUtf8(suffix).size())) + suffix;
}

}  // namespace quillow
