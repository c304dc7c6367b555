/*
 * Checks which update the game suggests, given a list from our server, the version installed and
 * the version the store has. Check plays one start of the game: it forgets the old list, sets the
 * server's answer, runs the checker to its end and returns what a callback was told. The installed
 * version is 1.2.0 with code 120, and the test store offers code 125 until a test changes that.
 * The later tests look at what follows from a suggestion: the report at the next start, the popup
 * and the way of updating asked of the store.
 */
#include <doctest/doctest.h>
#include <fmt/format.h>

#include "ads/update/AppUpdateHelper.h"
#include "ads/update/StoreUpdateChecker.h"
#include "ads/update/VersionSources.h"
#include "platform/servers/MakerServers.h"
#include "tests/analytics/AnalyticsFixture.h"
#include "ui/PopupHandler.h"
#include "ui/PopupManager.h"

using namespace quillow;

namespace {

struct TestStore : AppUpdateService {
    int error = 0, versionCode = 125;
    bool isSlow = false;
    std::string flows;

    void RequestInfo(std::function<void(int, int)> answer) override
    {
        // A slow store drops the callback, so its answer does not come at all. Otherwise the join
        // makes the captured references outlive the thread.
        if (!isSlow) std::thread([&] { answer(error, versionCode); }).join();
    }
    void StartUpdate(Flow flow, std::function<void(int)> answer) override
    {
        flows += flow == Flow::Immediate ? "immediate " : "flexible ";
        answer(0);
    }
};

struct Updates : PhoneWithAnalytics {
    Updates()
    {
        device.facts.appVersion = "1.2.0";
        device.facts.appVersionCode = 120;
        device.facts.systemVersion = 21;
    }
    // The text of the suggestion that a new start finds; "none" or "failed" without one.
    std::string Check(const std::string& answer)
    {
        // Without this the list from the start before could be used again instead of the answer
        // set below.
        VersionSources::Forget();
        MakerServers::InsideGame().Set(path, {.answer = answer});
        StoreUpdateChecker::Initialize();
        // The word stays if no callback comes, which is how a check that broke off differs from
        // one that found nothing.
        const auto found = std::make_shared<std::string>("failed");  // Who is told may wait longer than this.
        StoreUpdateChecker::AddCallback([=](auto& best) { *found = best ? best->ToString() : "none"; });
        Finish(StoreUpdateChecker::IsNeedUpdateAsync());
        GameLoop::Steps(2);
        return *found;
    }

    static constexpr const char* path = "/api/storeupdate/game";
    TestStore& store = AppUpdateService::Use<TestStore>();
};

std::string Suggest(const char* version, int code, int priority)
{
    // Doubled braces print as single ones. The field named more is one that the reader has to put
    // up with.
    return fmt::format(R"({{"version": "{}", "versionCode": {}, "priority": {}, "more": 1}})", version, code, priority);
}

}  // namespace

TEST_CASE_FIXTURE(Updates, "the most urgent version that the store has already is suggested")
{
    // Urgency goes first, so 124 with priority 5 beats 125 with 3; at equal priority the higher
    // code wins, wherever it stands in the list. A code must lie above the installed 120 and not
    // above the store's 125, which rules out 120 and 130.
    const std::string newest = Suggest("1.2.5", 125, 3);
    const struct {
        std::string answer;
        const char* found;
    } cases[] = {
        {"[" + newest + "," + Suggest("1.2.4", 124, 5) + "]", "(1.2.4, 124, MustImmediately, )"},
        {"[" + Suggest("1.2.4", 124, 3) + "," + newest + "]", "(1.2.5, 125, Recommended, )"},
        {"[" + Suggest("1.2.4", 124, 5) + "," + Suggest("1.2.3", 123, 9) + "]", "(1.2.3, 123, 9, )"},
        {"[" + Suggest("1.3.0", 130, 5) + "]", "none"},  // The store lags behind.
        {"[" + Suggest("1.2.0", 120, 5) + "]", "none"},
        {R"([{"versionCode": 121}])", "(, 121, NearlyNoNeed, )"},
        {"[]", "none"},
        {" ", "none"},
        {newest, "none"},  // No list.
        {"<html>", "none"},
        {"[" + Suggest("soon", 125, 3) + "]", "failed"},
    };
    int calls = 0;
    StoreUpdateChecker::AddCallback([&](auto&) { ++calls; });  // Before the check begins.
    for (const auto& [answer, found] : cases) {
        CAPTURE(answer);
        CHECK(Check(answer) == found);
        // A suggestion is printed in brackets, while none and failed begin with a letter.
        CHECK(StoreUpdateChecker::IsNeedUpdate() == (*found == '('));
        bool isTold = false;
        CHECK(Finish(StoreUpdateChecker::IsStoreUpdated([&](bool isNeeded) { isTold = isNeeded; })) == isTold);
        CHECK(isTold == (*found == '('));
    }
    // A callback is told once and then let go: this one outlives the first Initialize but hears
    // nothing of the later checks.
    CHECK(calls == 1);
}

TEST_CASE_FIXTURE(Updates, "a store that fails is passed by, one that is silent ends the check")
{
    store.error = 3;
    // When the store fails, the version text decides: 999 is beyond 125 both times, yet 1.2.0,
    // which is installed, passes and 1.2.1 does not.
    CHECK(Check("[" + Suggest("1.2.0", 999, 4) + "]") == "(1.2.0, 999, StronglyRecommended, )");
    CHECK(Check("[" + Suggest("1.2.1", 999, 4) + "]") == "none");
    store.isSlow = true;
    CHECK(Check("[" + Suggest("1.2.0", 999, 4) + "]") == "failed");
}

TEST_CASE_FIXTURE(Updates, "whoever was told to update at once reports at the next start whether they did")
{
    const auto checkTold = [&](const std::string& answer) {
        Told();
        Check(answer);
        const std::string told = Told();
        const size_t start = told.find("storeupdate_didupdated");
        // Cuts the event out from its name up to and including the first closing bracket.
        return start == told.npos ? "" : told.substr(start, told.find(')', start) + 1 - start);
    };
    CHECK(checkTold("[" + Suggest("1.2.5", 125, 5) + "]") == "");
    // Reports on the suggestion of the start before: still 1.2.0, so False. This check suggests
    // 1.2.5 again, which the next start answers with True; that one suggests nothing, so the last
    // has nothing to report.
    CHECK(checkTold("[" + Suggest("1.2.5", 125, 5) + "]") == "storeupdate_didupdated(False, 1.2.0)");
    device.facts.appVersion = "1.2.5";
    device.facts.appVersionCode = 125;
    CHECK(checkTold("[]") == "storeupdate_didupdated(True, 1.2.5)");
    CHECK(checkTold("[]") == "");
}

TEST_CASE_FIXTURE(Updates, "an update that cannot wait holds its popup open, and takes the store's immediate way")
{
    // Priority 5 alone holds the popup and goes the immediate way. It is no lower limit: 6 behaves
    // like 4.
    for (const int priority : {4, 5, 6}) {
        CAPTURE(priority);
        Check("[" + Suggest("1.2.5", 125, priority) + "]");
        PopupManager::Show("StoreUpdatePopup");
        GameLoop::Steps(60);
        PopupHandler* popup = PopupManager::CurrentPopup();
        REQUIRE(popup);
        popup->OnClickClose();
        popup->OnClickCurtain();
        GameLoop::Steps(60);
        CHECK((PopupManager::CurrentPopup() != nullptr) == (priority == 5));
        // For priority 5 the popup is still open here and has to be cleared away before the next
        // round.
        PopupManager::Clear();
        StoreUpdateChecker::ShowSystemUpdatePopup();
    }
    CHECK(store.flows == "flexible immediate flexible ");
    CHECK(StoreUpdateChecker::IsNeedUpdateOnce());
    CHECK_FALSE(StoreUpdateChecker::IsNeedUpdateOnce());
    // Once IsNeedUpdateOnce has been used up, a new check with an urgent suggestion does not bring
    // the need back.
    Check("[" + Suggest("1.2.5", 125, 5) + "]");
    CHECK_FALSE(StoreUpdateChecker::IsNeedUpdate());
}
