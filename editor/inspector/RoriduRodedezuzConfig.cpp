/*
 * Lists the panel's settings by name and works out a panel's width from that of the canvas.
 */
#include "editor/inspector/RoriduRodedezuzConfig.h"

namespace quillow {

// The array is static, so the returned span stays valid after the call. The argument serves only
// to pick the overload.
std::span<const ChoiceName> NamesOf(WidthConfig::Method)
{
    static constexpr ChoiceName names[]{{"Manual", WidthConfig::MANUAL},
                                        {"Multiply", WidthConfig::BASED_ON_RATIO_MULTIPLY},
                                        {"Add", WidthConfig::BASED_ON_RATIO_ADD}};
    return names;
}

void WidthConfig::Describe(Fields& fields)
{
    fields("method", method);
    fields("value", value);
}

// For a canvas 1000 wide, 0.3 gives 300 when multiplied and -200 gives 800 when added; MANUAL
// returns the value itself.
float WidthConfig::Of(float fullWidth) const
{
    if (method == MANUAL) return value;
    return method == BASED_ON_RATIO_ADD ? fullWidth + value : fullWidth * value;
}

void RoriduRodedezuzConfig::Describe(Fields& fields)
{
    fields("editorOrMobileWidthConfig", editorOrMobileWidthConfig);
    fields("standaloneWidthConfig", standaloneWidthConfig);
    fields("preferredElementHeight", preferredElementHeight);
    fields("spacing", spacing);
    fields("padding", padding);
    fields("fontSize", fontSize);
    fields("showAllDefaultInspector", showAllDefaultInspector);
    fields("defaultAuthor", defaultAuthor);
}

}  // namespace quillow
