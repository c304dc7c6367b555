/*
 * Writes a configuration file into a test folder and checks how its values are converted to the
 * type of the given default, and when that default is used instead.
 */
#include <doctest/doctest.h>

#include "foundation/Configuration.h"
#include "tests/AssetFolder.h"

using namespace quillow;

namespace {

struct ConfigurationFile : AssetFolder {
    explicit ConfigurationFile(const char* json)
    {
        // A null pointer stands for a missing file, which is not the same as an empty one.
        if (json) Write("tovmodule.configuration.json", json);
    }
};

}  // namespace

TEST_CASE("configured values are converted to what is asked for")
{
    // Halves go to the even neighbour, so 2.5 gives 2 and 3.5 gives 4. Blanks and case do not
    // matter in " True ". A list counts as absent and gives the default, but a text or number that
    // does not fit throws.
    const ConfigurationFile file(R"({ "low": 2.5, "high": 3.5, "yes": "yes", "true": " True ", "whole": 10, "on": true,
                                      "text": "7", "part": "7.5", "list": [1], "huge": 3000000000,
                                      "least": -2147483648 })");
    CHECK(Configuration::Get("low", 0) == 2);
    CHECK(Configuration::Get("high", 0) == 4);
    CHECK(Configuration::Get("whole", -1.0f) == 10);
    CHECK(Configuration::Get("text", 0) == 7);
    // Written as a difference because 2147483648 does not fit an int before the minus is applied.
    CHECK(Configuration::Get("least", 0) == -2147483647 - 1);
    CHECK(Configuration::Get<std::string>("on", "") == "True");
    CHECK(Configuration::Get("on", 0) == 1);
    CHECK(Configuration::Get("true", false));
    CHECK(Configuration::Get("low", false));
    CHECK(Configuration::Get<std::string>("text", "") == "7");
    CHECK(Configuration::Get("list", 5) == 5);
    CHECK(Configuration::Get("absent", 5) == 5);
    auto later = Configuration::GetAsync("whole", 1.0f);
    // The task does nothing until it is started, and then finishes without a frame passing.
    later.Start();
    CHECK(later.Result() == 10);
    CHECK_FALSE(Configuration::Set("whole", 5));
    CHECK_THROWS_AS(Configuration::Get("yes", true), std::invalid_argument);
    CHECK_THROWS_AS(Configuration::Get("yes", 1), std::invalid_argument);
    CHECK_THROWS_AS(Configuration::Get("part", 1), std::invalid_argument);
    CHECK_THROWS_AS(Configuration::Get("huge", 1), std::invalid_argument);
}

TEST_CASE("without a readable configuration every key has its default")
{
    // The cast lets the list have one element type; a bare nullptr would not match the texts. The
    // cases are no file, broken JSON and JSON that is no object.
    for (const char* json : {static_cast<const char*>(nullptr), "{ \"key\": ", "[1]"}) {
        const ConfigurationFile file(json);
        CHECK(Configuration::Get("autoLoadFontAsset", true));
    }
}
