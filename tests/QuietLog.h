// For tests that provoke log lines. An error in a data file that is printed fails the test.
#pragma once
#include <string>
#include <vector>

#include "engine/data/Log.h"
#include "engine/scene/Routine.h"

namespace quillow {

constexpr LogKind leastPrintedInTests = LogKind::Warning;  // Else what a failed test says would drown.

// Keeps the output clean as long as it stands.
struct QuietLog {
    QuietLog()
    {
        if (count++ == 0) EngineLog::SetPrinting({});
    }
    QuietLog(const QuietLog&) = delete;
    ~QuietLog()
    {
        if (--count == 0) EngineLog::SetPrinting(leastPrintedInTests);
    }

private:
    static inline int count = 0;
};

// Keeps the lines for the test.
struct HeardLog : QuietLog {
    HeardLog()
    {
        hearing =
            EngineLog::AddHook([this](LogKind, const std::string& text, const std::string&) { lines.push_back(text); });
    }

    std::vector<std::string> lines;
    Subscription hearing;
};

// Lets a test throw what nobody handles. Any other such error fails the test.
struct ProvokedErrors {
    ProvokedErrors() { Routines::onError = ReportLostError; }
    ProvokedErrors(const ProvokedErrors&) = delete;
    ~ProvokedErrors() { Routines::onError = usual; }

private:
    const std::function<void(std::exception_ptr)> usual = Routines::onError;
};

}  // namespace quillow
