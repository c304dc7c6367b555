#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace quillow {

class Label;
class ScrollView;

// The last lines of the log, over the whole screen. While it is open, no panel comes by a gesture.
class LogConsole : public Component {
public:
    static void StartListening();  // Lines from before are not known.
    static void Show();
    static bool IsShowing();

    static inline bool showsErrors = false;       // It opens when there is one,
    static inline std::vector<std::string> told;  // but not for these, which the last message named.

    void Describe(Fields& fields) override;

private:
    void Update() override;

    Label* lines = nullptr;
    ScrollView* view = nullptr;
    int shownVersion = -1;
};

}  // namespace quillow
