#include <doctest/doctest.h>

#include "engine/text/Font.h"
#include "engine/text/FontMaterial.h"
#include "tests/QuietLog.h"
#include "ui/ResourceCaches.h"

using namespace quillow;

TEST_CASE("what a name stands for is found, what there is none of is told each time")
{
    CHECK(SpriteCacheHelper::Get("icon_sfx")->name == "icon_sfx");
    CHECK(MaterialCacheHelper::Get("HeadlineBlack-outline")->name == "HeadlineBlack-outline");
    CHECK(FontAssetCacheHelper::Get("Jua-Regular")->Name() == "Jua-Regular");

    const HeardLog log;
    for (int i = 0; i < 2; ++i) CHECK_FALSE(SpriteCacheHelper::Get("Icon_sfx"));
    CHECK_FALSE(MaterialCacheHelper::Get("headlineblack"));
    CHECK_FALSE(FontAssetCacheHelper::Get(""));
    CHECK(log.lines == std::vector<std::string>{"<color=red> CANNOT FIND SPRITE: Icon_sfx</color>",
                                                "<color=red> CANNOT FIND SPRITE: Icon_sfx</color>",
                                                "<color=red>CANNOT FIND MATERIAL: headlineblack</color>",
                                                "<color=red>CANNOT FIND FONT ASSET: </color>"});
}
