/*
 * Feeds made-up profile answers and launch links to the control center and checks what reaches the
 * player, the wallet, the preferences and the player's flags. Fetch puts an answer on the test
 * server, asks for it, steps frames until the exchange is over and then confirms the alerts that
 * appear. Gains reads from the service record what was given meanwhile. Refused messages are
 * recognized by what stays unchanged.
 */
#include <doctest/doctest.h>

#include "foundation/Define.h"
#include "platform/Platform.h"
#include "platform/services/ControlCenter.h"
#include "platform/services/FirebaseInitializer.h"
#include "tests/platform/ServersFixture.h"

using namespace quillow;

namespace {

struct Center : PhoneWithServers {
    // Both settings are static and would reach the next test. The handler may also hold references
    // to locals of a test that has ended.
    ~Center()
    {
        Define::SetDeploy(false);
        ControlCenter::onMessageArrived = nullptr;
    }

    // What the player sees and answers with OK; the servers' answer is the profile.
    std::string Fetch(const std::string& profile)
    {
        servers.Set("/api/v1/profile", {.answer = profile});
        // Counted before asking, so that the wait below is for this request and not satisfied by
        // an earlier one.
        const size_t asked = servers.Received().size();
        ControlCenter::GetControlCenterInfo();
        // Both conditions are needed: the request has arrived, and the control center is done with
        // the answer.
        StepUntil([&] { return servers.Received().size() > asked && !ControlCenter::IsAsking(); });
        std::string seen;
        // Ends after 200 frames in a row without a question. Each answered question restarts the
        // count, so alerts that follow one another are all collected.
        for (int quiet = 0; quiet < 200; ++quiet) {
            Step();
            if (!device.PendingQuestion()) continue;
            seen += "[" + device.PendingQuestion()->title + ": " + device.PendingQuestion()->text + "]";
            device.Answer(true);
            quiet = 0;
        }
        return seen;
    }
    // The prefix is 12 characters long, so "Wallet.Gain coin 5 ControlCenter_m4" becomes "coin 5
    // ControlCenter_m4; ".
    static std::string Gains()
    {
        std::string gains;
        for (const std::string& line : ServiceRecord::Take())
            if (line.starts_with("Wallet.Gain ")) gains += line.substr(12) + "; ";
        return gains;
    }
};

}  // namespace

TEST_CASE_FIXTURE(Center, "a gift is shown, given and saved once")
{
    // A message's idx is also the key under which it is remembered, so m1 counts as already seen.
    Preferences::SetInt("m1", 1);
    const std::string profile = R"({"userLv": 1073741824, "message": [
        {"idx": "m1", "title": "Old", "item": "coin", "amount": "100"},
        {"idx": "m2", "title": "Gift", "desc": "Hi%21", "item": "coin", "amount": "300"},
        {"idx": "m3", "title": "News", "desc": "All+is+well"},
        {"idx": "m2", "title": "Gift", "desc": "Hi%21", "item": "coin", "amount": "300"},
        {"idx": "m4", "title": "Gift", "item": "gamemoney", "amount": "5"}]})";
    // One fetch shows one message, so the same profile is fetched three times. The third shows m4
    // and not the repeated m2. Escapes and plus signs in a text are resolved, and "gamemoney" is
    // shown and given as coin.
    for (const char* seen : {"[Gift: Hi!\ncoin x 300]", "[News: All is well]", "[Gift: coin x 5]"})
        CHECK(Fetch(profile) == seen);
    CHECK(Gains() == "coin 300 ControlCenter_m2; coin 5 ControlCenter_m4; ");
    CHECK(Profile::IsSuperUser());
    CHECK(Fetch(profile) == "");
    CHECK(servers.Received().back() == "GET /api/v1/profile protocolVer=2.1&vid=" + Profile::VID());
}

TEST_CASE_FIXTURE(Center, "whoever shows messages in place of the alert gets all that was sent")
{
    std::string heard;
    // With a handler set, no alert appears, so Fetch returns an empty text.
    ControlCenter::onMessageArrived = [&](const ControlCenter::Msg& msg) { heard += msg.url + " " + msg.needAck; };
    CHECK(Fetch(R"({"message": [{"idx": "m1", "desc": "x", "needAck": "1", "url": "https://a.b"}]})") == "");
    CHECK(heard == "https://a.b 1");
}

TEST_CASE_FIXTURE(Center, "no message takes another value's place, or gives what it should not")
{
    Preferences::SetText("wallet_inventory", R"(["coin", 7])");
    // Since idx serves as a key, the first three could overwrite the wallet, use an empty key or
    // forge an old agreement to the terms. The others fail by a negative amount, one above the
    // 32-bit limit of 2147483647, an item or source that is not accepted, or having nothing to
    // show.
    Fetch(R"({"message": [
        {"idx": "wallet_inventory", "desc": "x", "item": "coin", "amount": "1"},
        {"idx": "", "desc": "x", "item": "coin", "amount": "1"},
        {"idx": "TermsAgree", "desc": "x", "item": "coin", "amount": "1"},
        {"idx": "a", "desc": "x", "item": "coin", "amount": "-5"},
        {"idx": "b", "desc": "x", "item": "coin", "amount": "99999999999"},
        {"idx": "c", "desc": "x", "item": "crown", "amount": "1"},
        {"idx": "d", "desc": "x", "item": "coin", "amount": "1", "source": "moon"},
        {"idx": "e"}]})");
    CHECK(Gains() == "");
    CHECK(Preferences::GetText("wallet_inventory") == R"(["coin", 7])");
    // A refused message is not remembered as seen either.
    CHECK_FALSE(Preferences::Has("a"));
    CHECK_FALSE(Platform::IsTOSAgreed());
    CHECK(Profile::UserLv() == 1024);
}

TEST_CASE_FIXTURE(Center, "a damaged answer changes nothing and is one line in the log")
{
    // A value other than the usual 1024, so that a reset would be noticed as well as a change.
    Profile::SetUserLv(4096);
    // Nesting this deep could exhaust the stack of a parser that recurses without a limit.
    const std::string deep(200000, '[');
    // Several answers hold a readable userLv of 5 beside broken messages. The whole answer must be
    // checked before any of it is applied, or the 5 would stay.
    for (const std::string& answer :
         {std::string("<html>"), std::string("[]"), std::string(R"({"userLv": "5"})"),
          std::string(R"({"userLv": 1e99})"), std::string(R"({"userLv": 5, "message": [{"idx": 5}, 6, "x"]})"),
          std::string(R"({"userLv": 5, "message": 1})"), R"({"userLv": 5, "message": )" + deep}) {
        CAPTURE(answer.substr(0, 50));
        const HeardLog log;
        CHECK(Fetch(answer) == "");
        CHECK(log.lines.size() == 1);
        CHECK(Profile::UserLv() == 4096);
    }
    const QuietLog stillQuiet;
    servers.Set("/api/v1/profile", {.damage = MakerServers::Damage::Altered});
    ControlCenter::GetControlCenterInfo();
    // StepUntil gives up after 20 seconds, so a question that never ends fails here instead of
    // hanging.
    CHECK(StepUntil([] { return !ControlCenter::IsAsking(); }));
    CHECK(Profile::UserLv() == 4096);
}

TEST_CASE_FIXTURE(Center, "where consent must be asked for, the server is not")
{
    device.facts.country = "DE";
    Profile::SetUserLv(4096);
    ControlCenter::GetControlCenterInfo();
    for (int i = 0; i < 100; ++i) Step();
    // Besides sending nothing, the call puts the flags back to 1024.
    CHECK(servers.Received().empty());
    CHECK(Profile::UserLv() == 1024);
}

TEST_CASE_FIXTURE(Center, "a link sets the player's flags, but allows no cheats in a shipped game")
{
    // 1207959552 is 1 << 30 plus 1 << 27. The latter is the cheat flag, and it is removed when the
    // game is deployed. A foreign scheme, the name given twice in different case, or broken
    // escapes leave 1024.
    const struct {
        const char* link;
        bool isDeploy;
        int userLv;
    } cases[] = {{"", false, 1024},
                 {"other-gamelink://open?UserLv=5", false, 1024},
                 {"game-gamelink://open?UserLv=1073741824", true, 1 << 30},
                 {"game-gamelink://open?a=b&UserLv=1207959552#x", false, 1 << 30 | 1 << 27},
                 {"game-gamelink://open?UserLv=1207959552", true, 1 << 30},
                 {"game-gamelink://open?UserLv=5&userlv=6", false, 1024},
                 {"game-gamelink://?&&=&%zz=%&UserLv", false, 1024}};
    for (const auto& [link, isDeploy, userLv] : cases) {
        CAPTURE(link);
        Define::SetDeploy(isDeploy);
        // Set anew for each row, since a link that is ignored leaves the value of the row before.
        Profile::SetUserLv(1024);
        device.facts.launchLink = link;
        ControlCenter::Initialize();
        CHECK(Profile::UserLv() == userLv);
    }
}
