#include <doctest/doctest.h>

#include "board/DudeDadovConstant.h"
#include "engine/data/Log.h"
#include "engine/text/FontSet.h"
#include "ui/pools/ObjectPoolManager.h"
#include "ui/sound/SoundSelector.h"
#include "ui/sound/SoundSettings.h"

using namespace quillow;

TEST_CASE("the settings of the game are free of faults")
{
    Problems problems;
    auto hearing =
        EngineLog::AddHook([&](LogKind, const std::string& text, const std::string&) { problems.push_back(text); });
    DudeDadovConstant::Instance();
    SoundSelector::Instance();
    SoundSettings::Instance();
    FontSet fonts;
    Resources::Load("fonts/fonts.json", fonts);
    hearing.reset();
    for (const auto& preset : ObjectPoolingPresets::Instance().presets) {
        const std::string& name = preset.templateName.empty() ? preset.name : preset.templateName;
        if (!Resources::HasTemplate(name)) problems.push_back("A pool without a template: " + name);
    }
    for (const std::string& problem : problems) FAIL_CHECK(problem);
}
