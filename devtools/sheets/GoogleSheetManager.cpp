/*
 * Sends orders about one spreadsheet to a web script and reads its answers. The public methods
 * build a form with Order and hand it to Post, which encodes it, sends it and takes the text out
 * of the JSON answer. Two of them turn that text into a bool or a number. A failure comes back as
 * an empty optional and is logged where it is found, so that callers needn't log it again.
 */
#include "devtools/sheets/GoogleSheetManager.h"

#include <fmt/format.h>

#include "engine/data/JsonValue.h"
#include "engine/data/JsonWriter.h"
#include "engine/data/Log.h"
#include "foundation/Configuration.h"
#include "foundation/TextExtension.h"
#include "platform/net/ServerAddress.h"
#include "platform/net/WebRequestHelper.h"

namespace quillow {
namespace {

// Wants text under value: {"value":"12"} gives 12 as text. If the value is missing or of another
// kind and the reader had no complaint, a problem is added, so that front() has one to return.
std::optional<std::string> ReadValue(const std::string& text)
{
    Problems problems;
    const JsonValue answer = ReadJsonValue(text, "answer", problems);
    const JsonValue* value = answer.Find("value");
    if (value && value->kind == JsonValue::Kind::Text) return value->text;
    if (problems.empty()) problems.push_back("there is no value");
    LogError(fmt::format("json deserialize error: {}, respond text={}", problems.front(), text));
    return {};
}

// Spaces around the word and its case don't matter: " TRUE " is true. Blank text has no start and
// becomes the empty word, which is neither.
std::optional<bool> ReadBool(const std::string& text)
{
    const size_t start = text.find_first_not_of(' '), end = text.find_last_not_of(' ');
    const std::string word = start == text.npos ? "" : ToLower(text.substr(start, end + 1 - start));
    return word == "true" ? std::optional(true) : word == "false" ? std::optional(false) : std::nullopt;
}

template <class T>
std::optional<T> Read(const std::optional<std::string>& value, std::optional<T> (*read)(const std::string&))
{
    const std::optional<T> result = value ? read(*value) : std::nullopt;
    // Without a value, Post has already logged the reason; this is about a value that is there but
    // doesn't fit.
    if (value && !result) LogError("The spreadsheet's script answered what cannot be read: " + *value);
    return result;
}

}  // namespace

GoogleSheetManager::Answer GoogleSheetManager::CreateSheet(std::string sheetName) const
{
    return Post(Order("createSheet", sheetName));
}

Task<std::optional<bool>> GoogleSheetManager::HasSheet(std::string sheetName) const
{
    const Form form = Order("hasSheet", sheetName);  // The asking object may be gone when the answer comes.
    co_return Read<bool>(co_await Post(form), ReadBool);
}

Task<std::optional<int>> GoogleSheetManager::GetLastRow(std::string sheetName) const
{
    const Form form = Order("getLastRow", sheetName);
    // The lambda turns into the plain function pointer that Read wants; the type is named because
    // it can't be deduced from a lambda.
    co_return Read<int>(co_await Post(form), [](const std::string& text) { return ReadInt(text); });
}

GoogleSheetManager::Answer GoogleSheetManager::SetRow(std::string sheetName, int row, int col, SheetCells values) const
{
    return Post(Order("setRow", sheetName, row, col, WriteJson(values, JsonForm::CompactUtf8)));
}

GoogleSheetManager::Answer GoogleSheetManager::SetRange(std::string sheetName, int row, int col,
                                                        std::vector<SheetCells> values) const
{
    return Post(Order("setRange", sheetName, row, col, WriteJson(values, JsonForm::CompactUtf8)));
}

GoogleSheetManager::Form GoogleSheetManager::Order(const char* order, const std::string& sheetName) const
{
    return {{"order", order}, {"sheetId", sheetId}, {"sheetName", sheetName}};
}

GoogleSheetManager::Form GoogleSheetManager::Order(const char* order, const std::string& sheetName, int row, int col,
                                                   const std::string& value) const
{
    Form form = Order(order, sheetName);
    form.insert(form.end(), {{"row", std::to_string(row)}, {"col", std::to_string(col)}, {"value", value}});
    return form;
}

// Static and with a form of its own, so that the coroutine holds nothing of the manager while it
// waits.
GoogleSheetManager::Answer GoogleSheetManager::Post(Form form)
{
    WebCall call{.method = "POST",
                 .address = ServerAddress::Sheets(Configuration::Get<std::string>("sheetScript", "development")),
                 .headers = {"Content-Type: application/x-www-form-urlencoded"}};
    // Values are encoded so that an & or = in one of them doesn't split the form; the sheet names
    // of SolverView contain an &.
    for (const auto& [name, value] : form)
        call.body += (call.body.empty() ? "" : "&") + std::string(name) + "=" + UrlEncode(value);
    LogInfo("sending request...");
    const WebReply reply = co_await WebRequestHelper::Send(call);
    LogInfo(fmt::format("done: {}", BoolText(reply.IsSuccess())));
    if (!reply.IsSuccess()) {
        LogError(reply.errorText);
        co_return std::nullopt;
    }
    if (logResponse) LogInfo("respond: " + reply.body);
    co_return ReadValue(reply.body);
}

}  // namespace quillow
