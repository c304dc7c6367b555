#pragma once
#include <functional>
#include <map>
#include <string>

namespace quillow {

// Links of the game's own kind, such as "game-gamelink://open?UserLv=1024" for the bundle "com.maker.game".
class DeepLinkReceiver {
public:
    using QueryParams = std::map<std::string, std::string>;
    using OnDeepLink = std::function<void(const std::string& host, const QueryParams& queryParams)>;

    static std::string CurrentAppUrl();  // "game-gamelink://"

    // Whether such a link opened the game. The handler is called at once, with what anyone may have written.
    static bool CallIfActivated(const OnDeepLink& onDeepLink);
};

}  // namespace quillow
