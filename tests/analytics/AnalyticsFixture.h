// The same phone, with the events that analytics is told.
#pragma once
#include <string>
#include <vector>

#include "analytics/ActionEventManager.h"
#include "analytics/AnalyticsHelper.h"
#include "tests/platform/PhoneFixture.h"

namespace quillow {

struct PhoneWithAnalytics : Phone {
    PhoneWithAnalytics()
    {
        DeviceClock::Stop(ReadDate("2025-01-31 09:05:00", exactDateForm));
        StartAnalytics();
    }

    static void StartAnalytics()
    {
        Finish(Profile::Init([](float) {}));
        AnalyticsHelper::BindEvents();
        ActionEventManager::BeforeSceneLoad();
    }
    // The program dies and is opened again.
    static void StartAgain()
    {
        GameLoop::Reset();
        Profile::Forget();
        TaskManager::Initialize();
        ApplicationEventHelper::Initialize();
        StartAnalytics();
    }
    // As the player's clock goes on with the game.
    static void Play(int seconds)
    {
        for (int i = 0; i < seconds; ++i) {
            DeviceClock::Stop(DeviceClock::UniversalNow() + std::chrono::seconds(1));
            GameLoop::Steps(60);
        }
    }
    // What was told since the last question, as in "level_start(level_name=0007) > FIREBASE".
    std::string Told()
    {
        std::string all;
        for (const std::string& line : std::exchange(lines, {})) all += line + "\n";
        return all;
    }

    std::vector<std::string> lines;
    Subscription hearing =
        AnalyticsHelper::onTold.Subscribe([this](const std::string& line) { lines.push_back(line); });
};

}  // namespace quillow
