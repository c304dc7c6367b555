// For tests that provoke log lines.
#pragma once
#include <string>
#include <vector>

#include "engine/data/Log.h"

namespace quillow {

// Keeps the output clean as long as it stands.
struct QuietLog {
    QuietLog() { EngineLog::SetPrinting(false); }
    QuietLog(const QuietLog&) = delete;
    ~QuietLog() { EngineLog::SetPrinting(true); }
};

// Keeps the lines for the test.
struct HeardLog : QuietLog {
    HeardLog()
    {
        EngineLog::SetHook([this](LogKind, const std::string& text, const std::string&) { lines.push_back(text); });
    }
    ~HeardLog() { EngineLog::SetHook(nullptr); }

    std::vector<std::string> lines;
};

}  // namespace quillow
