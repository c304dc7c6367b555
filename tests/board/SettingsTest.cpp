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

struct AnyValue {
    template <class T>
    operator T() const;
};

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

TEST_CASE("the settings of the game are free of faults")
{
    HeardLog log;
    DudeDadovConstant::Instance();
    SoundSelector::Instance();
    SoundSettings::Instance();
    FontSet fonts;
    Resources::Load("fonts/fonts.json", fonts);
    for (const auto& preset : ObjectPoolingPresets::Instance().presets) {
        const std::string& name = preset.templateName.empty() ? preset.name : preset.templateName;
        if (!Resources::HasTemplate(name)) log.lines.push_back("A pool without a template: " + name);
    }
    for (const std::string& problem : log.lines) FAIL_CHECK(problem);
}
