/*
 * Checks how a version is picked out of free text and how versions with a name, a build number or
 * both compare. The build number decides where both sides have one, otherwise the names do, and if
 * neither is shared the comparison throws.
 */
#include <doctest/doctest.h>

#include "foundation/TovVersion.h"

using namespace quillow;

TEST_CASE("a version is found in its text")
{
    struct {
        const char* text;
        int major, minor, patch;
    } const cases[] = {{"1.2.3", 1, 2, 3},
                       {"release-10.0.1", 10, 0, 1},
                       {"1.2.3.4", 1, 2, 3},
                       {"22.0310.00", 22, 310, 0},
                       {"1..2.3 build 12345678901 4.5.6", 4, 5, 6},
                       {"1.2 00000000001.2.3", 1, 2, 3}};
    for (const auto& [text, major, minor, patch] : cases) {
        const SemanticVersion version(text);
        CHECK(version.major == major);
        CHECK(version.minor == minor);
        CHECK(version.patch == patch);
        CHECK(version.versionString == text);
    }
    CHECK_THROWS(SemanticVersion("1.2"));
    // The last number is too large for an int.
    CHECK_THROWS(SemanticVersion("1.2.99999999999"));
    // A very long run of digits must end in an exception, not in an exhausted stack.
    CHECK_THROWS(SemanticVersion(std::string(200000, '1')));
    // The text around the numbers doesn't matter for equality, though versionString keeps it.
    CHECK(SemanticVersion("build-1.2.3") == SemanticVersion("1.2.3"));
    CHECK(SemanticVersion("1.10.0") > SemanticVersion("1.9.9"));
}

TEST_CASE("build numbers decide before names, and a name does not compare to a number")
{
    const auto version = [](const char* name, std::optional<int> code) {
        return TovVersion{name ? std::optional(SemanticVersion(name)) : std::nullopt, code};
    };
    CHECK(version("1.2.3", 6) > version("1.2.4", 5));
    CHECK(version("1.2.3", 5) < version("1.2.4", 5));
    // Only one side has a build number, so the names decide.
    CHECK(version("1.2.3", 5) < version("1.2.4", {}));
    CHECK(version("1.2.3", 5) == version(nullptr, 5));
    // Equals is stricter than ==: equal build numbers don't make up for an absent name.
    CHECK_FALSE(version("1.2.3", 5).Equals(version(nullptr, 5)));
    CHECK_THROWS_WITH(void(version("1.2.3", {}) == version(nullptr, 5)), "The SemVer and the Code are not comparable!");
    CHECK_THROWS_WITH(TovVersion{}, "Both cannot be null!");
    CHECK(version("1.2.3", 7).ToString() == "Version: 1.2.3, BundleVersionCode: 7");
    CHECK(version(nullptr, 7).ToString() == "7");
    CHECK(version("build-1.2.3", 7).Hash() == version("1.2.3", 7).Hash());
    CHECK(version("1.2.3", 7).Hash() == 62884807);
    // Without a name the hash is the build number itself.
    CHECK(version(nullptr, 7).Hash() == 7);
}
