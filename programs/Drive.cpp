// Plays the real game from a script: the eyes and fingers of whoever checks a screen.
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>

#include "engine/data/Log.h"
#include "engine/scene/GameLoop.h"
#include "foundation/DateTime.h"
#include "game/Game.h"
#include "programs/CommandLine.h"
#include "scripting/Script.h"

int main(int count, char** words)
{
    using namespace quillow;
    setenv("SDL_AUDIODRIVER", "dummy", 0);
    EngineLog::SetLeastKind(LogKind::Warning);  // Harmless lines tell times, which differ from run to run.
    DeviceClock::FollowGame(*ReadDate("06/02/2025 10:00:00"));  // So that every run sees the same times.
    Script script(std::cout, StartGame);
    CommandLine line(count, words, script.Help());
    if (line.Take("--window")) script.ShowWindow();
    const std::string path = line.TakeWord();
    line.End();
    std::ifstream file(path);
    if (!path.empty() && (!file || std::filesystem::is_directory(path))) {
        std::cerr << "drive: " << path << " could not be read\n";
        return 1;
    }
    const bool isDone = script.Run(path.empty() ? std::cin : file, std::cerr);
    GameLoop::Reset();  // Whatever still runs ends while all that it uses is there.
    return isDone ? 0 : 1;
}
