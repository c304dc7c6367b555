#include <doctest/doctest.h>

#include "editor/release/VersioningByCSharp.h"
#include "tests/QuietLog.h"

using namespace quillow;

TEST_CASE("a version changes three lines and no other")
{
    const QuietLog quiet;
    const std::string before =
        "A: 1\n  bundleVersion: 1.0.18\n  AndroidBundleVersionCode: 34\n  buildNumber:\n    iOS: 1.0.18\n  last: x";
    CHECK(VersioningByCSharp::Read(before)->bundleVersion == "1.0.18");
    CHECK(VersioningByCSharp::Read(before)->versionCode == 34);
    CHECK(
        VersioningByCSharp::Set(before, {"1.0.19", 35}) ==
        "A: 1\n  bundleVersion: 1.0.19\n  AndroidBundleVersionCode: 35\n  buildNumber:\n    iOS: 1.0.19\n  last: x\n");
    CHECK(VersioningByCSharp::Set(before, {"1.0 beta\"", 36}).empty());
    for (const char* broken : {"bundleVersion: 1\nAndroidBundleVersionCode: x\nbuildNumber:\nother:\n",
                               "bundleVersion: 1\nAndroidBundleVersionCode: x\nbuildNumber:", ""}) {
        CAPTURE(broken);
        CHECK(VersioningByCSharp::Set(broken, {"2.0.0", 2}).empty());
    }
    CHECK(VersioningByCSharp::Read("bundleVersion: 1\nAndroidBundleVersionCode: 3x\n")->versionCode == 0);
    CHECK_FALSE(VersioningByCSharp::Read("<<<<<<< HEAD\n" + before + "\n=======\n" + before + "\n>>>>>>> theirs\n"));
}
