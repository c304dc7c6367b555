#include "foundation/Configuration.h"

#include <fmt/format.h>

#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>
#include <optional>

#include "engine/data/AtReset.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "foundation/DateTime.h"
#include "foundation/Debugger.h"
#include "foundation/TextExtension.h"

namespace quillow {
namespace {

using Json = nlohmann::ordered_json;

std::optional<Json> settings;
const AtReset atReset(Configuration::Reload);

// Without the file, or with a damaged one, every key has its default.
const Json& Settings()
{
    static const std::string name = "tovmodule.configuration.json";
    if (settings) return *settings;
    Problems problems;
    const std::string text = Resources::Has(name) ? Resources::Read(name) : "{}";
    settings = ParseJson(text, name, problems);
    if (problems.empty() && !settings->is_object()) problems.push_back(text + "을 json 역직렬화할 수 없습니다.");
    for (const std::string& problem : problems) LogError(problem);
    if (!settings->is_object()) settings = Json::object();
    return *settings;
}

template <class T>
constexpr const char* typeName = "string";
template <>
constexpr const char* typeName<bool> = "bool";
template <>
constexpr const char* typeName<int> = "int";
template <>
constexpr const char* typeName<float> = "float";

[[noreturn]] void Refuse(const std::string& key, const Json& value)
{
    throw std::invalid_argument(fmt::format("Configuration {}: {} cannot be converted", key, value.dump()));
}

std::string Trimmed(const std::string& text)
{
    const size_t first = text.find_first_not_of(" \t\r\n");
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

double NumberOf(const std::string& key, const Json& value)
{
    if (!value.is_string()) return value.is_boolean() ? value.get<bool>() : value.get<double>();
    const std::string text = Trimmed(value.get<std::string>());
    double number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) Refuse(key, value);
    return number;
}

void Convert(const std::string& key, const Json& value, float& result)
{
    result = float(NumberOf(key, value));
}

void Convert(const std::string& key, const Json& value, int& result)
{
    if (value.is_string() && !ReadInt(Trimmed(value.get<std::string>()))) Refuse(key, value);
    const double number = std::nearbyint(NumberOf(key, value));  // Halves go to the even number.
    using Limits = std::numeric_limits<int>;
    if (!(number >= Limits::min() && number <= Limits::max())) Refuse(key, value);
    result = int(number);
}

void Convert(const std::string& key, const Json& value, bool& result)
{
    if (!value.is_string()) {
        result = NumberOf(key, value) != 0;
        return;
    }
    const std::string text = ToLower(Trimmed(value.get<std::string>()));
    if (text != "true" && text != "false") Refuse(key, value);
    result = text == "true";
}

void Convert(const std::string&, const Json& value, std::string& result)
{
    if (value.is_string())
        result = value.get<std::string>();
    else
        result = value.is_boolean() ? BoolText(value.get<bool>()) : value.dump();
}

}  // namespace

template <class T>
T Configuration::Get(const std::string& key, T defaultValue)
{
    const Json& all = Settings();
    const auto found = all.find(key);
    if (found == all.end()) return defaultValue;
    if (found->is_null() || found->is_structured()) {
        LogWarning(fmt::format("{}로 캐스팅에 실패했습니다 >> key : {}, value : {}", typeName<T>, key, found->dump()));
        return defaultValue;
    }
    T result;
    Convert(key, *found, result);
    return result;
}

template <class T>
Task<T> Configuration::GetAsync(std::string key, T defaultValue)
{
    const double start = DeviceClock::SinceStart();
    Settings();
    Debugger::Verbose(fmt::format("Configuration LoadTime : {}", float(DeviceClock::SinceStart() - start)));
    co_return Get(key, std::move(defaultValue));
}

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
