#include <doctest/doctest.h>

#include "board/DudeDadovConstant.h"
#include "engine/text/FontSet.h"
#include "tests/QuietLog.h"
#include "ui/pools/ObjectPoolManager.h"
#include "ui/sound/SoundSelector.h"
#include "ui/sound/SoundSettings.h"

using namespace quillow;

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
