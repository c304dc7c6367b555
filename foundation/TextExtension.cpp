#include "foundation/TextExtension.h"

#include <fmt/format.h>
#include <openssl/evp.h>

#include <algorithm>
#include <array>
#include <charconv>
#include <optional>
#include <random>
#include <sstream>

#include "engine/data/Log.h"
#include "engine/data/Utf8.h"

namespace quillow {
namespace {

// Empty for a piece that is neither a number nor a range.
IndexRange ReadRange(const std::string& piece, int min, int max)
{
    if (const auto number = ReadInt(piece)) return {*number, int64_t(*number) + 1};
    const size_t hyphen = piece.find('-');
    if (hyphen == piece.npos || piece.find('-', hyphen + 1) != piece.npos) {
        LogInfo("나눠진 부분이 하이픈으로 연결되어 있지 않습니다. Neither a number nor a range: " + piece);
        return {};
    }
    const std::string before = piece.substr(0, hyphen), after = piece.substr(hyphen + 1);
    const auto first = before.empty() ? min : ReadInt(before);
    if (!first) {
        LogInfo("하이픈 앞을 숫자로 변환할 수 없습니다. No number before the hyphen: " + piece + " -> " + before);
        return {};
    }
    const auto last = after.empty() ? max : ReadInt(after);
    if (!last) {
        LogInfo("하이픈 뒤를 숫자로 변환할 수 없습니다. No number behind the hyphen: " + piece + " -> " + after);
        return {};
    }
    if (*last < *first) LogInfo("시작 숫자가 뒤 숫자보다 큽니다. The range ends before it begins: " + piece);
    return {*first, std::max<int64_t>(*first, int64_t(*last) + 1)};
}

}  // namespace

uint64_t Hash(const std::string& text)
{
    uint64_t hash = 5381;
    const auto add = [&](uint32_t unit) { hash = hash * 33 + unit; };
    for (const char32_t letter : DecodeUtf8(text)) {  // As UTF-16.
        if (letter >= 0x10000) add(0xD7C0 + (letter >> 10));
        add(letter >= 0x10000 ? 0xDC00 + (letter & 0x3FF) : letter);
    }
    return hash;
}

std::string Md5(const std::string& text)
{
    std::array<uint8_t, 16> digest{};
    EVP_Digest(text.data(), text.size(), digest.data(), nullptr, EVP_md5(), nullptr);
    return fmt::format("{:02x}", fmt::join(digest, ""));
}

std::string NewGuid()
{
    std::random_device chance;
    std::array<uint32_t, 4> parts{chance(), chance(), chance(), chance()};
    parts[1] = (parts[1] & 0xFFFF0FFF) | 0x4000;      // Made by chance:
    parts[2] = (parts[2] & 0x3FFFFFFF) | 0x80000000;  // version 4, variant 1.
    return fmt::format("{:08x}-{:04x}-{:04x}-{:04x}-{:04x}{:08x}", parts[0], parts[1] >> 16, parts[1] & 0xFFFF,
                       parts[2] >> 16, parts[2] & 0xFFFF, parts[3]);
}

std::string UrlEncode(const std::string& text)
{
    std::string encoded;
    for (const char letter : text) {
        const bool isPlain =
            std::isalnum(uint8_t(letter)) || std::string_view("-._~").find(letter) != std::string::npos;
        encoded += isPlain ? std::string(1, letter) : fmt::format("%{:02X}", uint8_t(letter));
    }
    return encoded;
}

std::string FormEscape(const std::string& text)
{
    std::string escaped;
    for (const char letter : text) {
        const bool isPlain =
            std::isalnum(uint8_t(letter)) || std::string_view("()*-._~").find(letter) != std::string::npos;
        escaped += isPlain ? std::string(1, letter) : letter == ' ' ? "+" : fmt::format("%{:02x}", uint8_t(letter));
    }
    return escaped;
}

std::string FormUnescape(const std::string& text)
{
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        uint8_t code = 0;
        const char* digits = text.data() + i + 1;
        if (text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, code, 16).ptr == digits + 2) {
            plain += char(code);
            i += 2;
        } else {
            plain += text[i] == '+' ? ' ' : text[i];
        }
    }
    return plain;
}

std::string Trim(const std::string& text)
{
    const size_t start = text.find_first_not_of(" \t"), end = text.find_last_not_of(" \t");
    return start == text.npos ? "" : text.substr(start, end - start + 1);
}

std::string ToLower(std::string text)
{
    for (char& letter : text) letter = char(std::tolower(uint8_t(letter)));
    return text;
}

std::optional<int> ReadInt(std::string_view text)
{
    while (text.starts_with(' ')) text.remove_prefix(1);
    while (text.ends_with(' ')) text.remove_suffix(1);
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

std::string MakeFloatForDisplay(float number)
{
    const std::string text = fmt::format("{}", number);
    return text.find('.') == text.npos ? text + ".0" : text;
}

std::vector<IndexRange> QueryToRanges(const std::string& query, int min, int max)
{
    std::vector<IndexRange> all;
    std::istringstream pieces(query);
    for (std::string piece; std::getline(pieces, piece, ',');) {
        if (piece.empty()) continue;
        all.push_back(ReadRange(piece, min, max));
        if (all.back().empty()) LogInfo(piece + "은 변환할 수 없습니다. It gives no numbers.");
    }
    return all;
}

}  // namespace quillow
