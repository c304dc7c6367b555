#pragma once
#include "foundation/SingletonScriptable.h"

namespace quillow {

// How wide a panel is, on a canvas of that width.
struct WidthConfig {
    enum Method { MANUAL, BASED_ON_RATIO_MULTIPLY, BASED_ON_RATIO_ADD };

    Method method = BASED_ON_RATIO_MULTIPLY;
    float value = 1;

    void Describe(Fields& fields);
    float Of(float fullWidth) const;
};
std::span<const ChoiceName> NamesOf(WidthConfig::Method);

struct RoriduRodedezuzConfig : SingletonScriptable<RoriduRodedezuzConfig> {
    static constexpr auto path = "RoriduRodedezuz/RoriduRodedezuzConfig";

    WidthConfig editorOrMobileWidthConfig;
    WidthConfig standaloneWidthConfig{WidthConfig::BASED_ON_RATIO_MULTIPLY, 0.3f};
    float preferredElementHeight = 50, spacing = 10;  // Of all that a panel draws,
    float padding = 10;                               // the room around it,
    float fontSize = 15;                              // and its letters.
    bool showAllDefaultInspector = false;             // Groups of fields are unfolded at first.
    std::string defaultAuthor;                        // Of new levels.

    void Describe(Fields& fields);
};

}  // namespace quillow
