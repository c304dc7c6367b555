// One transfer over the web. It goes on by itself; nothing here ever waits.
#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace quillow {

struct WebCall {
    std::string method = "GET";
    std::string address{};
    std::vector<std::string> headers{};  // "Name: value"
    std::string body{};
    size_t largestAnswer = 4 << 20;  // Bytes. A longer one is an error.
    double longest = 0;              // Seconds for all of it; 0 sets no end.
};

struct WebReply {
    bool isNetworkError = false;  // No answer: no connection, no such name, a damaged or an endless answer.
    bool isHttpError = false;     // The server answered that it cannot or will not.
    std::string errorText{};
    int status = 0;
    std::map<std::string, std::string> headers{};  // The names in small letters.
    std::string body{};

    bool IsSuccess() const { return !isNetworkError && !isHttpError; }
};

class WebRequest {
public:
    // Addresses begin with "http://" or "https://", or with the one of the servers inside the game.
    explicit WebRequest(const WebCall& call);
    WebRequest(const WebRequest&) = delete;
    ~WebRequest();  // Calls off what is not done.

    bool IsDone() const;
    const WebReply& Reply() const;  // Complete once it is done.
    size_t ReceivedBytes() const;
    float Progress() const;  // From 0 to 1; 0 while the length is unknown.

    // The web's proxy, which the system may name, can't lead back there.
    static bool IsOnThisMachine(std::string_view address);

private:
    struct Transfer;
    class Line;
    std::shared_ptr<Transfer> transfer;
};

}  // namespace quillow
