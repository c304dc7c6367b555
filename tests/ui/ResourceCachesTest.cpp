/*
 * Checks the caches that turn a name into a sprite, material, font or style, and how a language's
 * additions come and go on top of what is built in. Tests add and remove lists directly, or write
 * files that feed the same caches, and then look at what Get returns. The caches are static and
 * keep what was added, so the steps within a test build on each other and can't be reordered.
 */
#include <doctest/doctest.h>

#include "engine/scene/GameLoop.h"
#include "engine/text/Font.h"
#include "engine/text/FontMaterial.h"
#include "engine/text/FontSet.h"
#include "tests/AssetFolder.h"
#include "tests/QuietLog.h"
#include "ui/ResourceCaches.h"

using namespace quillow;

TEST_CASE("what a name stands for is found, what there is none of is told each time")
{
    CHECK(SpriteCacheHelper::Get("icon_sfx")->name == "icon_sfx");
    CHECK(MaterialCacheHelper::Get("HeadlineBlack-outline")->name == "HeadlineBlack-outline");
    CHECK(FontAssetCacheHelper::Get("Jua-Regular")->Name() == "Jua-Regular");

    const HeardLog log;
    // Names are case-sensitive. A miss isn't remembered as told, so two lookups give two lines.
    for (int i = 0; i < 2; ++i) CHECK_FALSE(SpriteCacheHelper::Get("Icon_sfx"));
    CHECK_FALSE(MaterialCacheHelper::Get("headlineblack"));
    CHECK_FALSE(FontAssetCacheHelper::Get(""));
    CHECK(log.lines == std::vector<std::string>{"<color=red> CANNOT FIND SPRITE: Icon_sfx</color>",
                                                "<color=red> CANNOT FIND SPRITE: Icon_sfx</color>",
                                                "<color=red>CANNOT FIND MATERIAL: headlineblack</color>",
                                                "<color=red>CANNOT FIND FONT ASSET: </color>"});
}

TEST_CASE("a language brings pictures, looks and fonts of its own, and takes them back")
{
    const QuietLog quiet;
    const SpriteCacheScriptable sprites{{"icon_sfx_off", "Korean/icon_bgm"}};
    SpriteCacheHelper::Add(sprites);
    // An addition is found by the part after the slash, and it hides the built-in sprite of that
    // name.
    CHECK(SpriteCacheHelper::Get("icon_bgm")->name == "Korean/icon_bgm");
    // For sprites an empty list changes nothing, while the next one, with an entry, replaces all
    // that was added before.
    SpriteCacheHelper::InitializeManually({});
    CHECK(SpriteCacheHelper::Get("icon_bgm")->name == "Korean/icon_bgm");
    SpriteCacheHelper::InitializeManually({SpriteCacheScriptable{{"Thai/title"}}});
    CHECK(SpriteCacheHelper::Get("icon_bgm")->name == "icon_bgm");
    // Both titles answer to the same short name. The one added first stays, and removing the later
    // one leaves it in place.
    SpriteCacheHelper::Add({{"Korean/title"}});
    CHECK(SpriteCacheHelper::Get("title")->name == "Thai/title");
    SpriteCacheHelper::Remove({{"Korean/title"}});
    CHECK(SpriteCacheHelper::Get("title")->name == "Thai/title");
    SpriteCacheHelper::Remove({{"Thai/title"}});
    CHECK_FALSE(SpriteCacheHelper::Get("title"));

    const std::string known = "HeadlineBlack-outline";
    const size_t layers = MaterialCacheHelper::Get(known)->layers.size();
    // The layer counts 9 and 8 serve as marks that tell whose material is returned.
    const MaterialCacheScriptable looks{{FontMaterial{known, std::vector<LetterLayer>(9)}}};
    MaterialCacheHelper::Add(looks);
    CHECK(MaterialCacheHelper::Get(known)->layers.size() == 9);
    const MaterialCacheScriptable newer{{FontMaterial{known, std::vector<LetterLayer>(8)}}};
    MaterialCacheHelper::Add(newer);
    // For materials the latest addition wins, unlike for sprites. Removing the older list must not
    // take away the newer material.
    MaterialCacheHelper::Remove(looks);
    CHECK(MaterialCacheHelper::Get(known)->layers.size() == 8);
    MaterialCacheHelper::Remove(newer);
    MaterialCacheHelper::Add(looks);
    // The second removal finds nothing more to remove, and the built-in material must survive it.
    for (int i = 0; i < 2; ++i) MaterialCacheHelper::Remove(looks);
    CHECK(MaterialCacheHelper::Get(known)->layers.size() == layers);

    const int version = FontSet::Shared().Version();
    FontAssetCacheHelper::Add({{"Brought"}});
    CHECK(FontSet::Shared().HasFont("Brought"));
    // The version goes up when a font is added, so whoever keeps the old number can tell that the
    // set has changed.
    CHECK(FontSet::Shared().Version() > version);
    FontAssetCacheHelper::Remove({{"Brought"}});
    CHECK_FALSE(FontAssetCacheHelper::Get("Brought"));
    FontAssetCacheHelper::Add({{"Brought"}});
    // For fonts an empty list does clear the additions, unlike for sprites.
    FontAssetCacheHelper::InitializeManually({});
    CHECK_FALSE(FontSet::Shared().HasFont("Brought"));
    FontAssetCacheHelper::Add({{"Jua-Regular"}});
    // This takes back only the addition; the built-in font of the same name stays.
    FontAssetCacheHelper::Remove({{"Jua-Regular"}});
    CHECK(FontAssetCacheHelper::Get("Jua-Regular"));
}

TEST_CASE("files bring them by the type that their names end with, also the older ones")
{
    const AssetFolder assets;
    assets.Write("New.FontAssetCacheScriptable.json", R"({ "fontAssets": ["New"] })");
    assets.Write("Old.FontCacheInfo.json", R"({ "fonts": ["Old"] })");
    assets.Write("Old.SpriteCacheInfo.json", R"({ "sprites": ["Korean/icon_bgm"] })");
    // The part before .json decides the type, and the key inside differs with it: "fontAssets" in
    // the newer kind, "fonts" in the older one. A name without such an ending is turned down with
    // false.
    for (const char* file : {"New.FontAssetCacheScriptable.json", "Old.FontCacheInfo.json", "Old.SpriteCacheInfo.json"})
        CHECK(AddResourceByType(file));
    CHECK_FALSE(AddResourceByType("Texts.json"));
    CHECK(FontSet::Shared().HasFont("New"));
    CHECK(FontSet::Shared().HasFont("Old"));
    CHECK(SpriteCacheHelper::Get("icon_bgm")->name == "Korean/icon_bgm");
}

TEST_CASE("all that files bring is read in one go, or one file a frame for those who want to see a bar")
{
    const AssetFolder assets;
    const HeardLog log;
    assets.Write("SpriteCacheScriptable.json", R"({ "sprites": ["Korean/icon_bgm"] })");
    assets.Write("GUIStyleCacheScriptable.json", R"({ "guiStyles": ["Korean/Pill"] })");
    assets.Write("templates/Korean/Pill.json", "{}");
    // Looked up before the files are read. This miss must not stick, or the last check would fail.
    CHECK_FALSE(GUIStyleCacheHelper::Get("Pill"));
    CHECK(log.lines.back() == "<color=red>CANNOT FIND GUISTYLE: Pill</color>");
    Routines routines;
    std::vector<float> parts;
    routines.Start(ResourcesCacheHelper::InitializeAsync([&parts](float part) { parts.push_back(part); }));
    // Start has already read the sprites when it returns, but the styles come in a later frame.
    // Two steps later three reports are in, the last one being 1.
    CHECK(SpriteCacheHelper::Get("icon_bgm")->name == "Korean/icon_bgm");
    CHECK_FALSE(GUIStyleCacheHelper::Get("Pill"));
    GameLoop::Steps(2);
    CHECK(parts == std::vector{0.33f, 0.66f, 1.0f});
    CHECK(GUIStyleCacheHelper::Get("Pill"));
}
