/*
 * Checks the web requests against servers on this machine, and against addresses where nothing
 * answers. Requests run while the test steps the game loop, so the tests look at how long a frame
 * is held as well as at the replies. A failure is no exception but a reply with a flag and a text.
 * The look-up of names is replaced for the whole program, so that one name can be slow without any
 * real network.
 */
#include <dlfcn.h>
#include <doctest/doctest.h>
#include <netdb.h>

#include <atomic>

#include "platform/net/NetworkChecker.h"
#include "platform/net/Request.h"
#include "platform/net/WebRequestHelper.h"
#include "tests/platform/ServersFixture.h"

using namespace quillow;

// The look-up of one name takes its time, as on a bad network. Names are looked up through this in the whole program.
static std::atomic<bool> isLookingUp = false;
// A definition in the program itself is found before the C library's. RTLD_NEXT then gives the
// library's function, to which other names are passed on unchanged. A null name is legal here and
// has to be tested before a string_view is made of it.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** result)
{
    static const auto next = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    if (!name || std::string_view(name) != "slow.example") return next(name, service, hints, result);
    // Set before the wait, so the test can tell that a look-up is under way.
    isLookingUp = true;
    std::this_thread::sleep_for(std::chrono::seconds(2));
    return EAI_AGAIN;
}

TEST_CASE_FIXTURE(PhoneWithServers, "an answer comes whole, or says what is wrong")
{
    // 1 << 20 is 1048576, the content-length that is expected below.
    servers.Set("/long", {.answer = std::string(1 << 20, 'x')});
    servers.Set("/broken", {.status = 503});
    const std::string address = loopback.Address();

    std::vector<float> parts;
    WebReply reply =
        Finish(WebRequestHelper::Send({.address = address + "/long"}, 30, [&](float part) { parts.push_back(part); }));
    CHECK(reply.IsSuccess());
    CHECK(reply.body.size() == 1 << 20);
    CHECK(reply.headers["content-length"] == "1048576");
    CHECK(std::is_sorted(parts.begin(), parts.end()));

    // The limit ends the request early. It counts as a network error, and what has been read by
    // then stays within the 5000.
    reply = Finish(WebRequestHelper::Send({.address = address + "/long", .largestAnswer = 5000}));
    CHECK(reply.isNetworkError);
    CHECK(reply.errorText == "the answer is too long");
    CHECK(reply.body.size() <= 5000);

    reply = Finish(WebRequestHelper::Get(address + "/broken"));
    CHECK(reply.isHttpError);
    CHECK(reply.errorText == "HTTP status 503");
    // The same path has a megabyte to give, but a HEAD request asks for the headers alone.
    CHECK(Finish(WebRequestHelper::Head(address + "/long")).body.empty());
    // Other schemes than the web's are refused, so a local file cannot be read this way.
    CHECK(Finish(WebRequestHelper::Get("file:///etc/hostname")).isNetworkError);
    CHECK(Finish(WebRequestHelper::Get("http://127.0.0.1:1")).isNetworkError);
}

TEST_CASE_FIXTURE(Phone, "a form is posted once, also where the answer waits at another address")
{
    httplib::Server server;
    std::string posted;
    server.Post("/form", [&](const httplib::Request& request, httplib::Response& response) {
        // Appended and not assigned, so that a second post would show as "a=ba=b".
        posted += request.body;
        response.set_redirect("/answer");
    });
    // Only GET is served here, so the client has to change its method when it follows the
    // redirect.
    server.Get("/answer", [](const httplib::Request&, httplib::Response& response) {
        response.set_content("done", "text/plain");
    });
    // The port is bound before the thread starts, so the address is valid at once.
    const int port = server.bind_to_any_port("127.0.0.1");
    std::thread serving([&] { server.listen_after_bind(); });
    const std::string address = "http://127.0.0.1:" + std::to_string(port) + "/form";
    CHECK(Finish(WebRequestHelper::Send({.method = "POST", .address = address, .body = "a=b"})).body == "done");
    CHECK(posted == "a=b");
    // listen_after_bind returns only after the stop, and a thread that is not joined would end the
    // program when it is destroyed.
    server.stop();
    serving.join();
}

TEST_CASE_FIXTURE(Phone, "a server that cannot prove its name gets no question")
{
    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_RSA_gen(2048), EVP_PKEY_free);
    const std::unique_ptr<X509, decltype(&X509_free)> certificate(X509_new(), X509_free);
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), 0);
    X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 3600);
    X509_set_pubkey(certificate.get(), key.get());
    // Signed with its own key, so there is no authority behind it that the client could know.
    X509_sign(certificate.get(), key.get(), EVP_sha256());

    httplib::SSLServer server(certificate.get(), key.get());
    std::atomic<int> questions = 0;
    // Matches any path, so whatever request gets past the handshake is counted.
    server.Get(".*", [&](const httplib::Request&, httplib::Response&) { ++questions; });
    const int port = server.bind_to_any_port("127.0.0.1");
    std::thread serving([&] { server.listen_after_bind(); });
    const WebReply reply = Finish(WebRequestHelper::Get("https://127.0.0.1:" + std::to_string(port)));
    CHECK(reply.errorText.find("certificate") != std::string::npos);
    CHECK(questions == 0);
    server.stop();
    serving.join();
}

TEST_CASE_FIXTURE(PhoneWithServers, "a silent server is given up, and never holds a frame")
{
    // The server waits far longer than the 0.1 that the request allows. The bound of 5 leaves room
    // for a slow machine and still shows that nobody waited for the answer.
    servers.Set("/slow", {.delay = 60});
    const double start = DeviceClock::Uptime();
    const WebReply reply = Finish(WebRequestHelper::Get(loopback.Address() + "/slow", 0.1));
    CHECK(reply.errorText == "timeout");
    CHECK(DeviceClock::Uptime() - start < 5);
}

TEST_CASE_FIXTURE(Phone, "the look-up of a name never holds a frame, not even when it is called off")
{
    setenv("no_proxy", "slow.example", 1);  // Or the proxy would look it up.
    double longest = 0;
    const auto measure = [&](auto work) {
        const double start = DeviceClock::Uptime();
        work();
        longest = std::max(longest, DeviceClock::Uptime() - start);
    };
    // A plain pointer, so that the deletion can be timed like the other steps.
    WebRequest* request = nullptr;
    measure([&] { request = new WebRequest({.address = "http://slow.example/"}); });
    // Steps until the look-up has begun; the deletion then falls into its two seconds. If making,
    // stepping or deleting the request waited for it, the longest time would be above 1.
    while (!isLookingUp)
        measure([&] {
            GameLoop::Step();
            request->IsDone();
        });
    measure([&] { delete request; });
    unsetenv("no_proxy");
    CHECK(longest < 1);
}

TEST_CASE_FIXTURE(PhoneWithServers,
                  "a plain question gives the text of an error page, and nothing without a connection")
{
    std::string story;
    // The brackets leave a mark even for an empty body.
    const auto tell = [&](const std::string& body) { story += "[" + body + "]"; };
    Request::GET(loopback.Address() + "/solver-log?AppId=game", tell);
    Request::GET("http://127.0.0.1:1", tell);
    Request::GET(loopback.Address() + "/nowhere", tell);
    CHECK(StepUntil([&] { return story.size() >= 6; }));
    CHECK(story.size() == 6);
    // Two of the three addresses belong to the servers here; the question to port 1 reaches
    // nobody.
    CHECK(servers.Received().size() == 2);
}

TEST_CASE_FIXTURE(PhoneWithServers,
                  "a server out of reach is told once, after some failures; any answer brings it back")
{
    std::string story;
    const auto tell = [&](bool isReachable) { story += isReachable ? "yes " : "no "; };
    const int lost = NetworkChecker::AddCheckerWithHttpHead(
        {.address = "http://127.0.0.1:1", .maxTryCount = 5, .tryInterval = 1, .reachableInterval = 300}, tell);
    // The five tries are not used up in these 180 steps, so a few failures alone are not told.
    for (int i = 0; i < 60 * 3; ++i) Step();
    CHECK(story == "");
    CHECK(StepUntil([&] { return !story.empty(); }));
    // The server stays out of reach, but "no" is not repeated.
    for (int i = 0; i < 60 * 3; ++i) Step();
    CHECK(story == "no ");
    // Taken away so that it adds nothing to the story of the second half.
    NetworkChecker::RemoveChecker(lost);

    story.clear();
    // Even a 404 proves that the server can be reached.
    servers.Set("/api/time.php", {.status = 404});
    NetworkChecker::AddCheckerWithHttpHead(
        {.address = loopback.Address() + "/api/time.php", .maxTryCount = 5, .tryInterval = 1, .reachableInterval = 300},
        tell);
    StepUntil([&] { return !story.empty(); });
    device.facts.hasNetwork = false;
    Step();
    Step();
    device.facts.hasNetwork = true;
    // "yes " and "no " are seven characters together, so more than seven means that the second
    // "yes " has come.
    StepUntil([&] { return story.size() > 7; });
    CHECK(story == "yes no yes ");
}
