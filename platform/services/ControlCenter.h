// Lets the maker's server steer an installed game: what this player may do, and messages with gifts.
#pragma once
#include <functional>
#include <string>

namespace quillow {

class Fields;

class ControlCenter {
public:
    struct Msg {
        std::string idx{};            // Also the preference that marks it as used.
        std::string title{}, desc{};  // Escaped as in an address.
        std::string source{};         // Of the item: "inventory", which an empty one means, too, or "shop".
        std::string item{}, amount{};
        std::string needAck{};  // "1" asks for an acknowledgement, for which the server has no address.
        std::string url{};

        void Describe(Fields& fields);
        bool operator==(const Msg&) const = default;
    };

    static void Initialize();  // Once, before the first scene. Also reads the link that opened the game.

    static void GetControlCenterInfo();  // Asks the server, unless it is being asked.
    static bool IsAsking();

    static void ShowAlert(const Msg& msg);                           // The player gets the gift with "OK".
    static void UseMessage(const Msg& msg);                          // Gives it.
    static inline std::function<void(const Msg&)> onMessageArrived;  // Shows messages in place of the alert.
};

}  // namespace quillow
