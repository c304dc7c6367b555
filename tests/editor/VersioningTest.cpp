/*
 * Checks that VersioningByCSharp reads and sets the version in a settings file and touches nothing
 * else there. Each test writes its text into the folder of AssetFolder, calls Set or Read, and
 * compares the whole file, byte for byte, where contents matter.
 */
#include <doctest/doctest.h>

#include "editor/release/VersioningByCSharp.h"
#include "engine/data/SafeFile.h"
#include "tests/AssetFolder.h"

using namespace quillow;

TEST_CASE_FIXTURE(AssetFolder, "a version changes three lines and no other")
{
    const auto file = folder / "Settings.asset";
    // The text ends without a line break, while the expected result has one: a successful Set ends
    // the last line too.
    const std::string before =
        "A: 1\n  bundleVersion: 1.0.18\n  AndroidBundleVersionCode: 34\n  buildNumber:\n    iOS: 1.0.18\n  last: x";
    Write("Settings.asset", before);
    CHECK(VersioningByCSharp::Read(file)->bundleVersion == "1.0.18");
    CHECK(VersioningByCSharp::Read(file)->versionCode == 34);
    CHECK(VersioningByCSharp::Set(file, {"1.0.19", 35}));
    CHECK(
        ReadWholeFile(file) ==
        "A: 1\n  bundleVersion: 1.0.19\n  AndroidBundleVersionCode: 35\n  buildNumber:\n    iOS: 1.0.19\n  last: x\n");

    // A version with a space, letters and a quote is refused, as is a negative code. The code read
    // afterwards is still 35, so neither call wrote anything.
    CHECK(!VersioningByCSharp::Set(file, {"1.0 beta\"", 36}));
    CHECK(!VersioningByCSharp::Set(file, {"1.0.20", -1}));
    CHECK(VersioningByCSharp::Read(file)->versionCode == 35);

    // None of these has an iOS line under buildNumber, so not all three lines can be set and the
    // file must stay as it is.
    for (const char* broken : {"bundleVersion: 1\nAndroidBundleVersionCode: x\nbuildNumber:\nother:\n",
                               "bundleVersion: 1\nAndroidBundleVersionCode: x\nbuildNumber:", ""}) {
        CAPTURE(broken);
        Write("Settings.asset", broken);
        CHECK(!VersioningByCSharp::Set(file, {"2.0.0", 2}));
        CHECK(ReadWholeFile(file) == broken);
    }
    Write("Settings.asset", "bundleVersion: 1\nAndroidBundleVersionCode: 3x\n");
    // A code that is not wholly a number reads as 0, not as the 3 it begins with.
    CHECK(VersioningByCSharp::Read(file)->versionCode == 0);
}
