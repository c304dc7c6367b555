#pragma once
#include <string>

#include "analytics/EventParameters.h"

namespace quillow {

// Names and addresses as the analytics services accept them.
class AnalyticsUtils {
public:
    using Texts = EventParameters::Texts;

    static bool IsAlphanumericOrUnderscore(const std::string& text);
    static std::string Convert2AlphanumericOrUnderscore(std::string text);  // All other letters become "_".

    // "?a=1&b=2", and empty for no pairs. Nothing is escaped or unescaped: a value ends at the next "=". A text that is
    // no query gives no pairs.
    static std::string ConvertDict2UriQuery(const Texts& pairs);
    static Texts ConvertUriQuery2Dict(const std::string& query);
    // In place of those of the same key.
    static std::string AddDict2Uri(const std::string& address, const Texts& pairs);

    static std::string ToUpperFirstLetter(const std::string& text);  // "Coin" for "COIN".
    static std::string TruncateText(const std::string& text, size_t mostLetters, const std::string& suffix);
};

}  // namespace quillow
