// What the game asks of a phone's graphics chip, scene by scene, on the screen of a tall phone. Makers of such chips
// advise about 100 draw calls, 2.5 layers and 80 MB of textures.
#pragma once
#include <chrono>
#include <cstdio>
#include <iostream>
#include <sstream>
#include <thread>

#include "engine/draw/PictureReader.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/window/Window.h"
#include "foundation/DateTime.h"
#include "foundation/Root.h"
#include "game/Game.h"
#include "play_page/PlayPage.h"
#include "programs/BoardComparisons.h"
#include "programs/OpenGlProbe.h"
#include "scripting/ScreenCommands.h"
#include "scripting/Script.h"
#include "ui/PopupManager.h"

namespace quillow {

// Runs the game through a list of scripted scenes and prints a line of graphics costs for each.
// Print makes OpenGlProbe silent and lets it count layers, opens a window and teaches the script a
// few more commands; then it runs the commands of each scene and has Measure advance the window
// frame by frame while reading the probe. Scenes go on from the state that the one before has
// left, so their order matters: the untouched shop merely waits, since the scene before it has
// opened the shop.
struct PhoneScene {
    const char* name;
    const char* commands;
    int frames;
    bool isUntouched = false;
};

class PhoneScenes {
public:
    static void Print()
    {
        OpenGlProbe::isSilent = true;
        OpenGlProbe::countsLayers = true;
        DeviceClock::FollowGame(*ReadDate("06/02/2025 10:00:00"));  // Clocks that are shown go on with the frames.
        ReadFirstScreen().get();
        Window window("Scenes", {1080, 2400});
        std::ostringstream ignored;
        Script script(ignored, StartGame);
        // Runs after the steps of a script. While pictures are still being read, a short sleep
        // leaves time for that.
        script.afterStep = [&window] {
            window.Advance(0);
            if (!PictureReader::IsIdle()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        };
        // The scenes use these three commands by name, so they must be known before the first
        // scene runs.
        script.Add("two-bombs", "opens a board on which they touch", [](Script::Words&) { OpenTwoBombs(); });
        script.Add("close", "closes all popups", [](Script::Words&) { CloseAllPopups(); });
        script.Add("open NAME", "opens a popup without waiting for it",
                   [](Script::Words& words) { PopupManager::Show(Script::Read<std::string>(words, "the name")); });
        std::printf("%52s %14s %14s %15s %10s\n", "draw calls: mean, most", "layers", "MB uploaded", "frames drawn",
                    "MB held");
        for (const PhoneScene& scene : scenes) {
            std::istringstream commands(scene.commands);
            // A scene that fails ends the whole program, as later ones would start from the wrong
            // state.
            if (!script.Run(commands, std::cerr)) std::exit(1);
            Measure(scene, window);
        }
        std::printf("%.0f MB of textures at most\n", OpenGlProbe::MostTextureMegabytes());
        GameLoop::Reset();
    }

private:
    static constexpr int patience = 20 * 60;  // Frames, after which all that is not needed rests.

    static constexpr PhoneScene scenes[] = {
        {"the gift that waits there, untouched", "cleared 40\npage MainPage\nframes 700", 600, true},
        {"the main page, untouched", "tap Claim\nframes 600", 600, true},
        {"a board with bombs, untouched", "page PlayPage\nlevel 45\nuntil settled", 600, true},
        {"a popup above it, untouched", "popup PlaySettingPopup", 600, true},
        {"a board with sinkers, untouched", "level 22\nuntil settled", 600, true},
        {"two bombs become one", "two-bombs\nuntil settled\ncell 4 4", 180},
        {"a win and its popup", "page PlayPage\nlevel 30\nuntil settled\nfulfil\nauto 1", 900},
        {"the popup of the win, untouched", "frames 600", 600, true},
        {"the wheel opens", "page MainPage\nframes 60\nopen DailySpinPopup", 60},
        {"the wheel, untouched", "frames 60", 600, true},
        {"the list of levels scrolls",
         "page MainPage\nframes 100\nclose\nframes 100\nclose\nframes 100\nclose\ntap Buttons/Package\nframes 60\n"
         "press 540 1500\nmove 540 1300\nmove 540 1000\nrelease 540 700",
         60},
        {"the shop opens", "page MainPage\nframes 60\nopen ShopPopup", 60},
        {"the shop, untouched", "frames 60", 600, true},
        {"the shop scrolls", "press 540 1500\nmove 540 1300\nmove 540 1000\nrelease 540 700", 60},
        {"the piggy bank, untouched", "page MainPage\nframes 60\npopup PiggyBankPopup", 600, true},
    };

    static void OpenTwoBombs()
    {
        // A copy, so that the level which the comparisons share stays as it is, and static, since
        // currentLevel keeps its address after this returns.
        static LevelData level = BoardComparisons::Level();
        // Row 4 of columns 4 and 5, which makes cells 40 and 49. They lie side by side, and the
        // scene then names the first of them with "cell 4 4".
        for (const size_t column : {4, 5}) level.blockInfo[column * boardSide + 4] = MakeBlock(BlockItem::BOMB);
        Root::Data()->currentLevel = &level;
        // Needs a PlayPage in the tree, which an earlier scene has opened.
        Node::Root().FindInChildren<PlayPage>()->Init();
    }

    static void Measure(const PhoneScene& scene, Window& window)
    {
        // An untouched scene first runs 1200 frames that don't count, so that what is measured is
        // the screen at rest.
        for (int i = 0; scene.isUntouched && i < patience; ++i) window.Advance(1);
        int drawnFrames = 0;
        OpenGlCounts sum, most;
        for (int i = 0; i < scene.frames; ++i) {
            OpenGlProbe::frame = {};
            window.Advance(1);
            const OpenGlCounts& frame = OpenGlProbe::frame;
            // Frames that draw nothing don't enter the mean: with 10 frames of 50 calls among 600,
            // the line shows a mean of 50, and 10 of 600 drawn.
            if (frame.drawCalls == 0) continue;
            ++drawnFrames;
            sum.drawCalls += frame.drawCalls;
            sum.layers += frame.layers;
            most.drawCalls = std::max(most.drawCalls, frame.drawCalls);
            most.layers = std::max(most.layers, frame.layers);
            most.uploadedMegabytes = std::max(most.uploadedMegabytes, frame.uploadedMegabytes);
        }
        // Keeps the divisions valid when nothing was drawn at all.
        const int count = std::max(drawnFrames, 1);
        std::printf("%-40s %6d %6d %5.1f %6.1f %14.1f %8d of %3d %12.0f\n", scene.name, sum.drawCalls / count,
                    most.drawCalls, sum.layers / count, most.layers, most.uploadedMegabytes, drawnFrames, scene.frames,
                    OpenGlProbe::TextureMegabytes());
        std::fflush(stdout);
    }
};

}  // namespace quillow
