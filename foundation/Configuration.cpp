/*
 * Looks up build settings in a JSON object and converts them to the type that the caller asks for.
 * Get takes the value from Settings, which reads the resource on first use and keeps the result,
 * and then passes it to the Convert overload for its type. A Convert either fills the result or
 * throws through Refuse. Reload drops the kept object, which also ends the life of references that
 * Settings gave out.
 */
#include "foundation/Configuration.h"

#include <fmt/format.h>

#include <charconv>
#include <cmath>
#include <optional>

#include "engine/data/AtReset.h"
#include "engine/data/JsonValue.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "foundation/DateTime.h"
#include "foundation/Debugger.h"
#include "foundation/TextExtension.h"

namespace quillow {
namespace {

using Kind = JsonValue::Kind;

std::optional<JsonValue> settings;
const AtReset atReset(Configuration::Reload);

// Without the file, or with a damaged one, every key has its default.
const JsonValue& Settings()
{
    static const std::string name = "tovmodule.configuration.json";
    if (settings) return *settings;
    Problems problems;
    // A missing file counts as an empty object, so it leaves no error in the log.
    const std::string text = Resources::Has(name) ? Resources::Read(name) : "{}";
    // Kept even when the text is damaged, so the errors are logged once and not at each lookup.
    settings = ReadJsonValue(text, name, problems);
    if (problems.empty() && settings->kind != Kind::Object)
        problems.push_back(text + "을 json 역직렬화할 수 없습니다. It is no JSON object.");
    for (const std::string& problem : problems) LogError(problem);
    return *settings;
}

// Names for the log line in Get. The general case stands for std::string.
template <class T>
constexpr const char* typeName = "string";
template <>
constexpr const char* typeName<bool> = "bool";
template <>
constexpr const char* typeName<int> = "int";
template <>
constexpr const char* typeName<float> = "float";

[[noreturn]] void Refuse(const std::string& key, const JsonValue& value)
{
    throw std::invalid_argument(fmt::format("Configuration {}: {} cannot be converted", key, value.text));
}

std::string Trimmed(const std::string& text)
{
    const size_t first = text.find_first_not_of(" \t\r\n");
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

// The whole trimmed text must be a number: "12px" stops at the p and is refused, and so is a text
// of blanks. from_chars skips no leading blanks itself, hence the trimming.
double NumberOf(const std::string& key, const JsonValue& value)
{
    if (value.kind != Kind::Text) return value.number;
    const std::string text = Trimmed(value.text);
    double number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) Refuse(key, value);
    return number;
}

void Convert(const std::string& key, const JsonValue& value, float& result)
{
    result = float(NumberOf(key, value));
}

void Convert(const std::string& key, const JsonValue& value, int& result)
{
    if (value.kind == Kind::Text && !ReadInt(Trimmed(value.text))) Refuse(key, value);
    // 2.5 becomes 2 and 3.5 becomes 4.
    const double number = std::nearbyint(NumberOf(key, value));  // Halves go to the even number.
    using Limits = std::numeric_limits<int>;
    // Tested before the cast, which is undefined outside the range of int. Written as a negation
    // so that NaN, which fails every comparison, is refused too.
    if (!(number >= Limits::min() && number <= Limits::max())) Refuse(key, value);
    result = int(number);
}

// A number is true unless it is 0. A text must be true or false, in upper or lower case, so the
// text "1" is refused.
void Convert(const std::string& key, const JsonValue& value, bool& result)
{
    if (value.kind != Kind::Text) {
        result = NumberOf(key, value) != 0;
        return;
    }
    const std::string text = ToLower(Trimmed(value.text));
    if (text != "true" && text != "false") Refuse(key, value);
    result = text == "true";
}

void Convert(const std::string&, const JsonValue& value, std::string& result)
{
    result = value.kind == Kind::Bool ? BoolText(value.number != 0) : value.text;
}

}  // namespace

// A key that is not there gives the default silently; a null gives it with a warning, as lists and
// objects do.
template <class T>
T Configuration::Get(const std::string& key, T defaultValue)
{
    const JsonValue* found = Settings().Find(key);
    if (!found) return defaultValue;
    if (found->kind == Kind::Null || found->kind == Kind::List || found->kind == Kind::Object) {
        LogWarning(fmt::format("{}로 캐스팅에 실패했습니다. Not of that type >> key : {}, value : {}", typeName<T>, key,
                               found->text));
        return defaultValue;
    }
    T result;
    Convert(key, *found, result);
    return result;
}

// Key and default are taken by value, so the coroutine owns them for as long as it lives.
template <class T>
Task<T> Configuration::GetAsync(std::string key, T defaultValue)
{
    const double start = DeviceClock::SinceStart();
    // Called only to have the loading inside the measured time; once the settings are kept, the
    // time is close to nothing.
    Settings();
    Debugger::Verbose(fmt::format("Configuration LoadTime : {}", float(DeviceClock::SinceStart() - start)));
    co_return Get(key, std::move(defaultValue));
}

// The templates are defined in this source file, so other files can link only to the types listed
// here. A further type needs its two lines, a Convert overload and a typeName.
template bool Configuration::Get(const std::string&, bool);
template int Configuration::Get(const std::string&, int);
template float Configuration::Get(const std::string&, float);
template std::string Configuration::Get(const std::string&, std::string);
template Task<bool> Configuration::GetAsync(std::string, bool);
template Task<int> Configuration::GetAsync(std::string, int);
template Task<float> Configuration::GetAsync(std::string, float);
template Task<std::string> Configuration::GetAsync(std::string, std::string);

void Configuration::Reload()
{
    settings.reset();
}

}  // namespace quillow
