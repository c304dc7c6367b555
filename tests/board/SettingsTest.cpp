/*
 * Compares the tuning data with its descriptions and tables. Default records are written as JSON
 * and their keys counted against the fields that the compiler finds, one set of points is read
 * with a single kind given, and the real settings are loaded while a log listens, each line heard
 * being a failure.
 */
#include <doctest/doctest.h>

#include <nlohmann/json.hpp>
#include <typeinfo>

#include "board/BlockKinds.h"
#include "board/DudeDadovConstant.h"
#include "board/LayerKinds.h"
#include "engine/text/FontSet.h"
#include "foundation/DataRoot.h"
#include "tests/QuietLog.h"
#include "ui/pools/ObjectPoolManager.h"
#include "ui/sound/SoundSelector.h"
#include "ui/sound/SoundSettings.h"

using namespace quillow;

namespace {

// Turns into whatever type a field has. The conversion needs no body, as it is used only inside a
// requires expression, which is not evaluated.
struct AnyValue {
    template <class T>
    operator T() const;
};

// Adds one value per round until the braces take no more: with two int fields, one and two values
// compile and three don't, so the count is 2. This counts fields only if Record is an aggregate.
template <class Record, class... Known>
constexpr size_t FieldCount()
{
    if constexpr (requires { Record{Known()..., AnyValue()}; })
        return FieldCount<Record, Known..., AnyValue>();
    else
        return sizeof...(Known);
}

template <class Record>
void CheckFields()
{
    Record record;
    CAPTURE(typeid(record).name());
    CHECK_MESSAGE(nlohmann::json::parse(WriteJson(record, JsonForm::Compact)).size() == FieldCount<Record>(),
                  "Describe leaves out a field, which is never read nor saved");
}

}  // namespace

TEST_CASE("what designers tune and players choose is described to the last field")
{
    CheckFields<Timing>();
    CheckFields<Size>();
    CheckFields<GeneralValues>();
    CheckFields<SizePresetInfo>();
    CheckFields<OptionsRecord>();
    CheckFields<TutorialRecord>();
}

TEST_CASE("kinds that designers have not tuned bring the points of their rows")
{
    Score score;
    Problems none;
    // Only the bomb is given, so 700 comes from here and the other points below from the rows.
    ReadJson(R"({"bomb": 700})", "points", [&](Fields& fields) { score.Describe(fields); }, none);
    const std::pair<BlockInfo, int> kinds[] = {{MakeBlock(BlockItem::BOMB), 700},
                                               {MakeBlock(BlockItem::COL), 200},
                                               {MakeBlock(BlockSinker::SQUARE_ARRIVE), 10000},
                                               {MakeBlock(BlockBlocker::AROUND), 500},
                                               {MakeBlock(BlockBlocker::COOKIE_HOUSE), 0}};
    for (const auto& [kind, points] : kinds) CHECK(score.Of(BlockKinds::Get(kind)) == points);
    CHECK(score.Of(LayerKinds::Get(LayerType::FIX_AROUND_COVER)) == 10);
    CHECK(score.Of(LayerKinds::Get(LayerType::FOODCOVER)) == 0);
}

TEST_CASE("the settings of the game are free of faults")
{
    // Has to exist before the settings are loaded, or it would miss what they log.
    HeardLog log;
    DudeDadovConstant::Instance();
    SoundSelector::Instance();
    SoundSettings::Instance();
    FontSet fonts;
    Resources::Load("fonts/fonts.json", fonts);
    for (const auto& preset : ObjectPoolingPresets::Instance().presets) {
        // A pool that names no template uses its own name as one.
        const std::string& name = preset.templateName.empty() ? preset.name : preset.templateName;
        if (!Resources::HasTemplate(name)) log.lines.push_back("A pool without a template: " + name);
    }
    for (const std::string& problem : log.lines) FAIL_CHECK(problem);
}
