// Answers as the maker's servers do: time, profile with messages, cap for ads, versions in the store, collector of
// events, log of the solver, sheets. The program `servers` puts it on the loopback address; inside the game it stands
// in when the build names no servers.
#pragma once
#include <deque>
#include <map>
#include <mutex>
#include <string>

#include "foundation/DateTime.h"
#include "platform/net/WebRequest.h"

namespace quillow {

// May be asked from any thread.
class MakerServers {
public:
    static constexpr const char* insideGame = "game:";  // The address of those in the game.
    static MakerServers& InsideGame();
    void Forget();  // What they were told, and how they were set.

    // The address may begin with its path.
    WebReply Answer(const WebCall& call);

    // What the servers of one path do instead of their work. The page at "/" sets the same.
    enum class Damage { None, Cut, Altered };
    struct Switch {
        int status = 0;        // An error, such as 500.
        double delay = 0;      // Seconds; only those who answer over a network wait.
        Damage damage{};       // Of the finished answer.
        std::string answer{};  // In place of the usual one; enciphered where the usual one is.
    };
    void Set(const std::string& path, Switch newSwitch);
    double DelayOf(const std::string& address);
    // By which the device's clock is wrong. Those who know it better are far away, also those inside the game: only a
    // network leads to them.
    void SetDeviceError(TimeSpan ahead);
    bool AreFarAway() const;

    std::vector<std::string> Received();  // One line each, deciphered: "GET /api/v1/profile protocolVer=2.1&vid=0f8f"

private:
    using Values = std::map<std::string, std::string>;
    using Cells = std::map<std::pair<int, int>, std::string>;  // By row and column.

    std::string UsualAnswer(const WebCall& call, const std::string& path, const std::string& query);
    std::string WorkOnSheet(const Values& order);
    void LogPlay(Values record);
    std::string Page();
    void SetFromPage(const Values& values);

    mutable std::mutex mutex;
    std::map<std::string, Switch> switches;
    TimeSpan deviceError{};
    std::deque<std::string> received;
    std::map<std::string, Cells> sheets;
};

}  // namespace quillow
