#pragma once
#include <string>
#include <vector>

#include "ui/ScreenHandler.h"

namespace quillow {

class Label;
class ScrollView;

// The last lines of the log, over the whole screen. New ones wait while the user reads back. As long as it is open, no
// panel comes by a gesture.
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
    bool IsReadingBack() const;
    void ShowLog();

    Label* lines = nullptr;
    ScrollView* view = nullptr;
    std::string copied;  // The same lines, as the clipboard gets them.
    int shownVersion = -1;
    float shownEnd = 0;  // How far the view had to be moved for it.
};

}  // namespace quillow
