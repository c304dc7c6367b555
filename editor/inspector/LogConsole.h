#pragma once
#include <string>
#include <vector>

#include "ui/ScreenHandler.h"

namespace quillow {

class Label;
class ScrollView;

// The last lines of the log, over the whole screen. While it is open, no panel comes by a gesture.
class LogConsole : public ScreenHandler {
public:
    static void StartListening();  // Lines from before are not known.
    static void Open();
    static bool IsShowing();

    static inline bool showsErrors = false;       // It opens when there is one,
    static inline std::vector<std::string> told;  // but not for these, which the last message named.

    // For a message: so many lines, and how many more the log has.
    static constexpr size_t mostLines = 3;
    static std::string FirstOf(const std::vector<std::string>& lines);

    void Describe(Fields& fields) override;
    void OnEscape() override;
    bool IsAboveLock() const override { return true; }

private:
    void Update() override;

    Label* lines = nullptr;
    ScrollView* view = nullptr;
    int shownVersion = -1;
};

}  // namespace quillow
