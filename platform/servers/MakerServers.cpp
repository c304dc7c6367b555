/*
 * Imitates the maker's servers in memory. Answer() splits the address into path and query,
 * deciphers the query, notes the request and returns either the usual answer or what the Switch of
 * that path demands. Switches come from Set() or from the form on the page at "/", which also
 * shows the sheets and the latest requests. Sheets are filled by orders to the macros and by the
 * solver's log. One mutex guards this state: the public methods that touch it lock it, and the
 * private ones rely on their caller holding it.
 */
#include "platform/servers/MakerServers.h"

#include <fmt/format.h>

#include <cstdlib>
#include <sstream>

#include "engine/data/AtReset.h"
#include "foundation/DataText.h"
#include "foundation/DateTime.h"
#include "foundation/TextExtension.h"
#include "platform/net/Encryptor.h"

namespace quillow {
namespace {

using Values = std::map<std::string, std::string>;

constexpr size_t mostLines = 500;
constexpr const char* profilePath = "/api/v1/profile";

Values ReadForm(const std::string& form)
{
    Values values;
    std::istringstream pairs(form);
    for (std::string pair; std::getline(pairs, pair, '&');) {
        // Without "=" the whole pair is the name and the value is empty: for the "b" in "a=1&b",
        // equals is 1, and both substr calls stay within the text.
        const size_t equals = std::min(pair.find('='), pair.size());
        values[FormUnescape(pair.substr(0, equals))] = FormUnescape(pair.substr(std::min(equals + 1, pair.size())));
    }
    return values;
}

struct Address {
    std::string path, query;

    explicit Address(const std::string& address)
    {
        const size_t start = address.find('/'), question = std::min(address.find('?'), address.size());
        // In "game:/api/time.php?x=1" start is 5 and question is 18, which gives the path
        // "/api/time.php" and the query "x=1". Without a slash before the question mark the path
        // is "/".
        path = start < question ? address.substr(start, question - start) : "/";
        query = address.substr(std::min(question + 1, address.size()));
        // Opened here, so that the list of received requests and the answers work with plain text.
        // A failure leaves a readable note instead of stopping the request.
        if (query.starts_with("data="))
            query = Encryptor::Decrypt(FormUnescape(query.substr(5))).value_or("(not to be deciphered)");
    }
};

std::string EscapeHtml(const std::string& text)
{
    std::string escaped;
    // Names, cells and requests come from outside; unescaped, their signs would become markup of
    // the page.
    for (const char letter : text)
        escaped += letter == '<' ? "&lt;" : letter == '&' ? "&amp;" : letter == '"' ? "&quot;" : std::string(1, letter);
    return escaped;
}

template <class Cells>
std::string HtmlTable(const std::string& title, const Cells& cells)
{
    std::string table = "<h2>" + EscapeHtml(title) + "</h2><table>";
    int row = -1;
    for (const auto& [place, text] : cells) {
        // The cells come sorted by row, then column, so a new table row begins just where the row
        // number differs from that of the cell before.
        if (std::exchange(row, place.first) != place.first) table += "<tr>";
        table += "<td>" + EscapeHtml(text);
    }
    return table + "</table>";
}

WebReply ReplyOf(int status, std::string body)
{
    const bool isError = status >= 400;
    return {.isHttpError = isError,
            .errorText = isError ? fmt::format("HTTP status {}", status) : "",
            .status = status,
            .body = std::move(body)};
}

const AtReset atReset([] { MakerServers::InsideGame().Forget(); });

}  // namespace

MakerServers& MakerServers::InsideGame()
{
    static MakerServers servers;
    return servers;
}

void MakerServers::Forget()
{
    const std::lock_guard lock(mutex);
    switches.clear();
    deviceError = {};
    received.clear();
    sheets.clear();
}

WebReply MakerServers::Answer(const WebCall& call)
{
    // Held to the end. A std::mutex can't be locked twice by one thread, so nothing called from
    // here may use Set(), DelayOf() or another method that locks.
    const std::lock_guard lock(mutex);
    const Address address(call.address);
    // Only a bare "/" is the page; with a query the same path collects events, see UsualAnswer().
    // The form is applied before Page(), so the page already shows the new switch.
    if (address.path == "/" && address.query.empty()) {
        if (!call.body.empty()) SetFromPage(ReadForm(call.body));
        return ReplyOf(200, Page());
    }
    if (call.method != "HEAD") received.push_back(call.method + " " + address.path + " " + address.query + call.body);
    if (received.size() > mostLines) received.pop_front();

    // A path asked for the first time gets a default Switch here, which changes nothing and is
    // left out by Page(). The delay isn't waited for: the caller has to ask DelayOf().
    const Switch& change = switches[address.path];
    if (change.status != 0) return ReplyOf(change.status, "");
    std::string body = change.answer.empty() ? UsualAnswer(call, address.path, address.query) : change.answer;
    if (body.empty()) return ReplyOf(404, "");
    if (address.path == profilePath) body = Encryptor::Encrypt(body);
    // Damage follows the enciphering, so it hits what the receiver must decipher. Cut turns 7
    // bytes into the first 3; Altered flips the lowest bit of the middle byte and keeps the
    // length.
    if (change.damage == Damage::Cut) body.resize(body.size() / 2);
    if (change.damage == Damage::Altered) body[body.size() / 2] ^= 1;
    return ReplyOf(200, body);
}

std::string MakerServers::UsualAnswer(const WebCall& call, const std::string& path, const std::string& query)
{
    // The error is how far the device runs ahead, so it is taken off: with one hour, 12:30 on the
    // device is answered as 11:30.
    if (path == "/api/time.php") return ToText(DeviceClock::UniversalNow() - deviceError, "yyyyMMddHHmmss");
    if (path == profilePath) return R"({"message":[]})";
    if (path == "/api/v1/ecpm_cap") return "20";
    if (path.starts_with("/api/storeupdate/")) return "[]";
    if (path.starts_with("/macros/s/")) return WorkOnSheet(ReadForm(call.body));
    if (path == "/solver-log") LogPlay(ReadForm(query));
    if (path == "/solver-log" || (path == "/" && !query.empty())) return "ok";
    // Answer() turns the empty text into status 404.
    return "";
}

// The log of each group is one more sheet, with a row for each record: what it tells of the play, and its cells.
void MakerServers::LogPlay(Values record)
{
    Cells& log = sheets["/solver-log " + record["RunGroup"]];
    // Keys are sorted by row, so the last one holds the highest: after row 4 the record goes to
    // row 5.
    const int row = log.empty() ? 1 : log.rbegin()->first.first + 1;
    int column = 1;
    // A missing key still gets its empty cell, so that v1 lands in column 5 for every record.
    for (const char* key : {"AppVersion", "LevelIndex", "ExecutionTime", "EndResult"})
        log[{row, column++}] = record[key];
    // Ends at the first number that is missing: with v1, v2 and v4 only the first two are kept.
    for (int i = 1; record.contains("v" + std::to_string(i)); ++i)
        log[{row, column++}] = record["v" + std::to_string(i)];
}

std::string MakerServers::WorkOnSheet(const Values& order)
{
    const auto value = [&](const char* key) {
        const auto found = order.find(key);
        return found == order.end() ? "" : found->second;
    };
    const std::string name = value("order"), sheetName = value("sheetName");
    std::string result = "ok";
    if (name == "hasSheet") {
        result = sheets.contains(sheetName) ? "true" : "false";
    } else if (name == "getLastRow") {
        const auto& cells = sheets[sheetName];
        result = std::to_string(cells.empty() ? 0 : cells.rbegin()->first.first);
    } else if (name == "createSheet") {
        sheets[sheetName];
    } else {
        std::vector<std::vector<std::string>> rows;
        Problems problems;
        // For setRow the value is one row, otherwise a list of rows; the added brackets make both
        // a list. With row 3, col 2 and ["a","b"], "a" goes to (3, 2) and "b" to (3, 3).
        ReadData(name == "setRow" ? "[" + value("value") + "]" : value("value"), sheetName, rows, problems);
        int row = std::atoi(value("row").c_str());
        for (const auto& cells : rows) {
            int column = std::atoi(value("col").c_str());
            for (const std::string& cell : cells) sheets[sheetName][{row, column++}] = cell;
            ++row;
        }
    }
    // The result is text in each case, also for a number or a truth value.
    return R"({"value":)" + WriteJson(result, JsonForm::Compact) + "}";
}

void MakerServers::Set(const std::string& path, Switch newSwitch)
{
    const std::lock_guard lock(mutex);
    switches[path] = std::move(newSwitch);
}

double MakerServers::DelayOf(const std::string& address)
{
    const std::lock_guard lock(mutex);
    return switches[Address(address).path].delay;
}

void MakerServers::SetDeviceError(TimeSpan ahead)
{
    const std::lock_guard lock(mutex);
    deviceError = ahead;
}

bool MakerServers::AreFarAway() const
{
    const std::lock_guard lock(mutex);
    return deviceError != TimeSpan::zero();
}

std::vector<std::string> MakerServers::Received()
{
    const std::lock_guard lock(mutex);
    return {received.begin(), received.end()};
}

void MakerServers::SetFromPage(const Values& values)
{
    const auto value = [&](const char* key) {
        const auto found = values.find(key);
        return found == values.end() ? "" : found->second;
    };
    const std::string damage = value("damage");
    // The whole Switch is replaced, so a field left empty in the form returns to its default: atoi
    // and atof read empty text as 0.
    switches[value("path")] = {.status = std::atoi(value("status").c_str()),
                               .delay = std::atof(value("delay").c_str()),
                               .damage = damage == "cut"       ? Damage::Cut
                                         : damage == "altered" ? Damage::Altered
                                                               : Damage::None,
                               .answer = value("answer")};
}

std::string MakerServers::Page()
{
    std::string page = R"(<!doctype html><meta charset="utf-8"><title>Servers</title>
<style>body { font: 16px sans-serif; margin: 2em } input, select { margin: 0 1em 1em 0 }
td { padding: 0 1em 0 0 }</style>
<h1>Servers</h1>
<form method="post">
<input name="path" list="paths" placeholder="/api/time.php" required><datalist id="paths">
<option>/api/time.php<option>/api/v1/profile<option>/api/v1/ecpm_cap<option>/</datalist>
<input name="status" placeholder="error, such as 500">
<input name="delay" placeholder="delay in seconds">
<select name="damage"><option value="">whole<option>cut<option>altered</select><br>
<input name="answer" size="90" placeholder="another answer">
<button>Set</button></form><ul>)";
    for (const auto& [path, change] : switches)
        if (change.status != 0 || change.delay > 0 || change.damage != Damage::None || !change.answer.empty())
            page += fmt::format("<li>{}: status {}, delay {} s, {}, {}", EscapeHtml(path), change.status, change.delay,
                                change.damage == Damage::None ? "whole" : "damaged", EscapeHtml(change.answer));
    page += "</ul>";
    for (const auto& [name, cells] : sheets) page += HtmlTable(name, cells);
    page += "<h2>Received, the last first</h2><pre>";
    for (auto line = received.rbegin(); line != received.rend(); ++line) page += EscapeHtml(*line) + "\n";
    return page + "</pre>\n";
}

}  // namespace quillow
