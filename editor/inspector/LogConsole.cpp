/*
 * Collects the engine's log lines and shows them in a window over the screen. A hook passes each
 * line to the main thread, where Add stores it and raises version; an open console sees the new
 * version in Update and renders its text again. While showsErrors is set, an error that the user
 * has not seen yet opens the console by itself.
 */
#include "editor/inspector/LogConsole.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <deque>
#include <ranges>

#include "engine/data/AtReset.h"
#include "engine/data/Log.h"
#include "engine/device/Device.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "foundation/TaskManager.h"
#include "ui/EscapeButtonHandler.h"
#include "ui/localization/LocalizationString.h"

namespace quillow {
namespace {

const Registered<LogConsole> registered("LogConsole");

// The first is a number of lines, the second the characters of one line on the screen.
constexpr size_t longestLog = 60, longestLine = 300;

struct Line {
    LogKind kind;
    std::string text;
};
std::deque<Line> log;
int version = 0;  // Changes with the log.
Subscription listening;
Handle<LogConsole> console;

// Giving up the subscription lets StartListening hook in again after a reset.
const AtReset atReset([] {
    log.clear();
    listening = {};
    LogConsole::showsErrors = false;
    LogConsole::told.clear();
});

// On the screen already: in a message, or a key where its text is missing.
bool IsSeen(const std::string& error)
{
    return std::ranges::count(LogConsole::told, error) > 0 || error.find(LocalizationString::notFound) != error.npos;
}

void Add(LogKind kind, const std::string& text)
{
    log.push_back({kind, text});
    // One line comes and at most one goes, so the log never holds more than 60.
    if (log.size() > longestLog) log.pop_front();
    ++version;
    // The line is kept in any case; this only decides about opening the console.
    if (!LogConsole::showsErrors || kind < LogKind::Error) return;
    TaskManager::DoNextFrame([text] {  // Not amid the work that failed, which may yet tell it.
        if (!IsSeen(text)) LogConsole::Open();
    });
}

// For the clipboard, with lines at full length, where Coloured cuts them.
std::string Plain()
{
    std::string all;
    for (const Line& line : log) all += line.text + "\n";
    return all;
}

std::string Coloured()
{
    std::string all;
    for (const Line& line : log) {
        // Kinds are compared by order: whatever ranks at or above Error is red.
        const char* color = line.kind >= LogKind::Error     ? "#ff8a80"
                            : line.kind == LogKind::Warning ? "#efd56d"
                                                            : "#b3a9d1";
        all += std::string("<color=") + color + ">" + line.text.substr(0, longestLine) + "</color>\n";
    }
    return all;
}

}  // namespace

void LogConsole::StartListening()
{
    // A second hook would enter each line twice.
    if (listening) return;
    listening = EngineLog::AddHook([](LogKind kind, const std::string& text, const std::string&) {
        // The log has no lock, so it is touched on the main thread only. The text is captured as a
        // copy because the reference may be gone by then.
        TaskManager::ExecuteOnMainThread([=] { Add(kind, text); });
    });
}

void LogConsole::Open()
{
    // OnEscape does not clear the handle, so this relies on it turning empty once the node is
    // destroyed.
    if (console) return;
    console = Resources::Instantiate("RoriduRodedezuz/LogConsole", Node::Root()).Find<LogConsole>();
    EscapeButtonHandler::PushListener(*console.Get());
}

bool LogConsole::IsShowing()
{
    return console.Get();
}

std::string LogConsole::FirstOf(const std::vector<std::string>& lines)
{
    std::string text = fmt::format("{}", fmt::join(lines | std::views::take(mostLines), "\n"));
    // Five lines give the first three and "(+2 in the log)".
    if (lines.size() > mostLines) text += fmt::format("\n(+{} in the log)", lines.size() - mostLines);
    return text;
}

void LogConsole::Describe(Fields& fields)
{
    fields("lines", lines);
    fields("view", view);
    fields.Action("OnClickCopy", [] { Device::Get().SetClipboard(Plain()); });
    fields.Action("OnClickClear", [] {
        log.clear();
        // Without a new version the open console would go on showing the old lines.
        ++version;
    });
    fields.Action("OnClickClose", [this] { OnEscape(); });
}

void LogConsole::OnEscape()
{
    GetNode().Destroy();
}

void LogConsole::Update()
{
    // shownVersion starts at -1 and version at 0, so a console fills itself on its first update
    // even if nothing was logged.
    if (std::exchange(shownVersion, version) == version) return;
    lines->text = log.empty() ? "Nothing was logged since the panels are there." : Coloured();
    // The new text changes the height, so the layout has to be settled before the view is
    // scrolled.
    Layout::Resolve(GetNode());
    view->SetNormalizedPosition(1, Axis::Vertical);
}

}  // namespace quillow
