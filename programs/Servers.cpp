// The maker's servers on this machine. A page tells what they received, and lets them fail.
#include <cstdio>

#include "programs/CommandLine.h"
#include "programs/LoopbackServers.h"

// Starts the servers on the given port, prints where they answer, and then stays in Join.
int main(int count, char** words)
{
    quillow::CommandLine line(
        count, words,
        "servers PORT\n"
        "Answers as the maker's servers do, on this machine only. Port 0 lets the system choose one.\n");
    // -1 marks a missing port, since 0 is a valid wish; the check below refuses it.
    const int port = line.TakeNumber(-1, 0);
    line.End();
    if (port < 0 || port > 65535) line.Refuse("a port from 0 to 65535 is missing");
    quillow::LoopbackServers servers{port};
    if (!servers.IsOpen()) {
        std::fprintf(stderr, "servers: port %d is taken or reserved\n", port);
        return 1;
    }
    // Asked of the servers, as port 0 leaves the choice to the system.
    const std::string address = servers.Address();
    std::printf(
        "%s shows what comes in and sets errors, delays and damage.\n"
        "The game asks here with \"servers\": \"%s\" in assets/tovmodule.configuration.json.\n",
        address.c_str(), address.c_str());
    // Join blocks, and a pipe would hold the text back until then.
    std::fflush(stdout);
    servers.Join();
}
