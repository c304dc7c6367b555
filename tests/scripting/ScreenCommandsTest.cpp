/*
 * Takes the popups' names from the template files and shows one after another on a main page with
 * 20 levels cleared, running those that open for 120 frames.
 */
#include "engine/scene/GameLoop.h"
#include "engine/scene/Resources.h"
#include "tests/shell/SessionFixture.h"
#include "ui/PopupManager.h"

using namespace quillow;

TEST_CASE_FIXTURE(SessionFixture, "every popup can be looked at by its name alone")
{
    Start();
    int opened = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(Resources::DefaultFolder() / "templates")) {
        const std::string name = file.path().stem().string();
        if (!name.ends_with("Popup") && name != "QuestionBox") continue;
        CAPTURE(name);
        Do("cleared 20\npage MainPage");
        PopupManager::Show(name);
        if (!PopupManager::CurrentPopup()) continue;  // Others start from it.
        ++opened;
        GameLoop::Steps(120);
    }
    // Without this, a run in which no popup opened would pass too.
    CHECK(opened > 30);
}
