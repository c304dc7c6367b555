#include "scripting/WorldCommands.h"

#include <ostream>

#include "ads/AdManager.h"
#include "ads/HouseAdNetwork.h"
#include "engine/device/Device.h"
#include "foundation/DateTime.h"
#include "meta/RewardAd.h"
#include "scripting/Script.h"

namespace quillow {
namespace {

template <class T>
T ReadChoice(Script::Words& words, std::initializer_list<std::pair<const char*, T>> choices)
{
    const auto word = Script::Read<std::string>(words, "the choice");
    for (const auto& [name, value] : choices)
        if (name == word) return value;
    throw ScriptError("there is no choice " + word);
}

}  // namespace

void AddWorldCommands(Script& script)
{
    script.AddSetting("ads good | nofill | broken", "sets what the ad network does from its next answer on",
                      [](Script::Words& words) {
                          using Mood = HouseAdNetwork::Mood;
                          HouseAdNetwork::mood = ReadChoice<Mood>(
                              words, {{"good", Mood::Good}, {"nofill", Mood::NoFill}, {"broken", Mood::Broken}});
                      });
    script.Add("ad-kinds N", "runs ads anew: 1 banners, 16 interstitials, 256 rewarded videos, or their sum",
               [](Script::Words& words) {
                   AdManager* manager = AdManager::Instance();
                   if (!manager) throw ScriptError("the platform has not started yet");
                   manager->Stop();
                   manager->Run(Script::Read<int>(words, "the kinds"));
               });
    script.Add("video NAME", "shows a rewarded video as the popup NAME would, and prints whether the reward was earned",
               [&script](Script::Words& words) {
                   const auto popup = Script::Read<std::string>(words, "the popup");
                   RewardAd::ShowVideoAds(popup, nullptr, "script", [&script](bool isWatched) {
                       script.Out() << (isWatched ? "reward\n" : "no reward\n");
                   });
               });
    script.AddSetting("network on | off", "connects the device or takes it offline", [](Script::Words& words) {
        Device::Get().facts.hasNetwork = ReadChoice<bool>(words, {{"on", true}, {"off", false}});
    });
    script.AddSetting(
        "clock YEAR-MONTH-DAY HOUR:MINUTE:SECOND", "sets the clock, in universal time", [](Script::Words& words) {
            const auto day = Script::Read<std::string>(words, "the date");
            const auto date = ReadDate(day + " " + Script::Read<std::string>(words, "the time"), exactDateForm);
            if (!date) throw ScriptError("that is no date");
            DeviceClock::FollowGame(*date);
        });
    script.AddSetting("later HOURS", "moves the clock on, without playing", [](Script::Words& words) {
        const auto hours = Script::Read<double>(words, "the hours");
        DeviceClock::FollowGame(DeviceClock::UniversalNow() + SpanOfSeconds(hours * 3600));
    });
    script.AddSetting(
        "country CODE", "moves the device to a country, by two capital letters",
        [](Script::Words& words) { Device::Get().facts.country = Script::Read<std::string>(words, "the country"); });
}

}  // namespace quillow
