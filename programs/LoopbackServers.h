// Puts the maker's servers on the loopback address of this machine, for the program `servers` and for tests.
#pragma once
#include <httplib.h>

#include <condition_variable>
#include <mutex>
#include <string>
#include <thread>

#include "platform/servers/MakerServers.h"

namespace quillow {

// Serves HTTP from a thread of its own, handing each GET or POST to servers and sending back the
// reply. The constructor binds the port before it starts the thread, so Address can be used as
// soon as it returns, provided that IsOpen says so. A request is first held for the delay that
// servers names; the destructor cuts such waits short before it stops the server and joins the
// thread.
class LoopbackServers {
public:
    // Port 0 lets the system choose.
    explicit LoopbackServers(int wantedPort = 0)
    {
        const auto answer = [this](const httplib::Request& request, httplib::Response& response) {
            Wait(servers.DelayOf(request.target));
            const WebReply reply =
                servers.Answer({.method = request.method, .address = request.target, .body = request.body});
            response.status = reply.status;
            response.set_content(reply.body, request.target == "/" ? "text/html" : "text/plain");
        };
        server.Get(".*", answer);
        server.Post(".*", answer);
        server.set_keep_alive_max_count(1);         // So that it ends at once.
        server.set_socket_options([](int socket) {  // By itself it would share the port with another program.
            const int on = 1;
            setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
        });
        constexpr const char* loopback = "127.0.0.1";
        // If binding fails, port is -1 and no thread starts, so the destructor has nothing to wait
        // for.
        port = wantedPort == 0                             ? server.bind_to_any_port(loopback)
               : server.bind_to_port(loopback, wantedPort) ? wantedPort
                                                           : -1;
        if (port > 0) thread = std::thread([this] { server.listen_after_bind(); });
    }
    ~LoopbackServers()
    {
        {
            const std::lock_guard lock(mutex);
            isEnding = true;
        }
        // Wakes the requests that still wait. The loop after it lets a thread that has just
        // started begin to listen, since a stop before that could be lost.
        ending.notify_all();
        while (IsOpen() && !server.is_running()) std::this_thread::yield();
        server.stop();
        Join();
    }

    bool IsOpen() const { return port > 0; }
    std::string Address() const { return "http://127.0.0.1:" + std::to_string(port); }
    void Join()
    {
        if (thread.joinable()) thread.join();
    }

    MakerServers servers;

private:
    void Wait(double seconds)
    {
        // The condition is also tested before sleeping, so a request that comes after the end has
        // begun doesn't wait at all.
        std::unique_lock lock(mutex);
        ending.wait_for(lock, std::chrono::duration<double>(seconds), [this] { return isEnding; });
    }

    httplib::Server server;
    int port = -1;
    std::thread thread;
    std::mutex mutex;
    std::condition_variable ending;
    bool isEnding = false;
};

}  // namespace quillow
