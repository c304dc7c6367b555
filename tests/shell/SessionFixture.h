// The whole game, played by scripts. Its saved data stay from one start to the next.
#pragma once
#include <doctest/doctest.h>

#include <filesystem>
#include <sstream>

#include "engine/data/Preferences.h"
#include "engine/scene/Node.h"
#include "foundation/Root.h"
#include "game/Game.h"
#include "meta/Wallet.h"
#include "scripting/SceneView.h"
#include "scripting/Script.h"
#include "scripting/TemporaryFolder.h"
#include "tests/FreshProgram.h"
#include "tests/QuietLog.h"
#include "ui/PageHandler.h"
#include "ui/PageManager.h"
#include "ui/PopupHandler.h"
#include "ui/PopupManager.h"

namespace quillow {

// One fixture has one folder for its whole life, so a second Start within a test reads what the
// first has saved. The destructor resets the program for the next test.
struct SessionFixture {
    ~SessionFixture() { ResetAll(); }

    // As if the program had died before.
    void Start(const std::string& settings = "")
    {
        // The old script goes before the program it was driving is started anew.
        script.reset();
        StartAnew();
        quiet.emplace();
        script.emplace(out, StartGame);
        // The folder for saved data is named first, so the settings and the first frame already
        // work with it.
        Do("prefs " + folder.string() + "\n" + settings + "\nframes 1");
    }
    // The next start finds nothing.
    void RemoveSaved() const
    {
        // A write still under way could bring files back after the removal.
        Preferences::WaitForDisk();
        std::filesystem::remove_all(folder);
    }
    void Do(const std::string& commands)
    {
        std::istringstream lines(commands);
        std::ostringstream errors;
        script->Run(lines, errors);
        // A command that fails ends the test here, not at some later check that it has misled.
        REQUIRE(errors.str() == "");
    }

    static std::string Page() { return PageManager::CurrentPage() ? PageManager::CurrentPage()->GetNode().name : ""; }
    static std::string Popup()  // In front.
    {
        return PopupManager::CurrentPopup() ? PopupManager::CurrentPopup()->GetNode().name : "";
    }
    static constexpr auto TextOf = SceneView::TextOf;

    const TemporaryFolder folder;
    std::ostringstream out;
    std::optional<QuietLog> quiet;
    // A broken assertion in the game fails the test but lets it run on.
    Subscription brokenPromises = EngineLog::AddHook([](LogKind, const std::string& text, const std::string&) {
        if (text.starts_with("[ASSERT]")) FAIL_CHECK(text);
    });
    // Declared after the stream it is given, so it is destroyed before it.
    std::optional<Script> script;
};

}  // namespace quillow
