#pragma once
#include <functional>
#include <string>
#include <vector>

namespace quillow {

// A plain question that nobody waits for.
class Request {
public:
    // The callback gets the text of the answer, also that of an error page; without a connection it is not called.
    static void GET(const std::string& url, std::function<void(const std::string& body)> callback = {},
                    std::vector<std::string> headers = {});
};

}  // namespace quillow
