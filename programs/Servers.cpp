// The maker's servers on this machine: servers PORT. A page tells what they received, and lets them fail.
#include <cstdio>
#include <cstdlib>

#include "programs/LoopbackServers.h"

int main(int count, char** words)
{
    char* end = nullptr;
    const long port = count == 2 ? std::strtol(words[1], &end, 10) : -1;
    if (port < 0 || port > 65535 || *end != 0) {
        std::puts(
            "servers PORT: answers as the maker's servers do, on this machine only; port 0 lets the system choose.");
        return 1;
    }
    quillow::LoopbackServers servers{int(port)};
    if (!servers.IsOpen()) {
        std::fprintf(stderr, "servers: port %ld is taken\n", port);
        return 1;
    }
    const std::string address = servers.Address();
    std::printf(
        "%s shows what comes in and sets errors, delays and damage.\n"
        "The game asks here with \"servers\": \"%s\" in assets/tovmodule.configuration.json.\n",
        address.c_str(), address.c_str());
    std::fflush(stdout);
    servers.Join();
}
