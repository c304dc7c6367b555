/*
 * Checks two ways of barring touches, a plain lock that is on or off and a lock that counts, which
 * share one cover on the screen. The cover goes when neither holds it. The locks are static, so
 * the tests release what they lock.
 */
#include <doctest/doctest.h>

#include "engine/input/TouchArea.h"
#include "engine/scene/Node.h"
#include "foundation/IndicatorWithMessage.h"
#include "foundation/ScreenLock.h"

using namespace quillow;

namespace {

struct Screened {
    static bool IsCovered() { return TouchArea::FindNode({540, 960}); }
};

}  // namespace

TEST_CASE_FIXTURE(Screened, "a plain lock ends with the first unlock")
{
    ScreenLock::Unlock();
    CHECK_FALSE(IsCovered());
    ScreenLock::Lock();
    ScreenLock::Lock(true);
    CHECK(ScreenLock::Text() == "Loading...");
    CHECK(IsCovered());
    ScreenLock::Unlock();
    CHECK_FALSE(ScreenLock::IsLock());
    CHECK_FALSE(IsCovered());
}

TEST_CASE_FIXTURE(Screened, "a counted lock ends with the last unlock, whatever the plain one does")
{
    // An unlock too many is not counted: starting from -1, two locks and one unlock would already
    // come to 0.
    ScreenMultiLock::Unlock();
    ScreenMultiLock::Lock();
    ScreenMultiLock::Lock();
    ScreenLock::Lock();
    ScreenMultiLock::Unlock();
    ScreenLock::Unlock();
    CHECK(ScreenMultiLock::IsLock());
    CHECK(IsCovered());
    ScreenMultiLock::Unlock();
    CHECK_FALSE(ScreenMultiLock::IsLock());
    CHECK_FALSE(IsCovered());
}

TEST_CASE_FIXTURE(Screened, "the last lock decides what is seen")
{
    ScreenLock::Lock("Saving");
    IndicatorWithMessage& cover = IndicatorWithMessage::Shared();
    CHECK(ScreenLock::Text() == "Saving");
    CHECK(cover.GetNode().FindNode("Indicator")->IsActive());
    // A lock without text replaces the earlier one: text and indicator go, while touches stay
    // barred.
    ScreenLock::Lock();
    CHECK(ScreenLock::Text() == "");
    CHECK_FALSE(cover.GetNode().FindNode("Indicator")->IsActive());
    CHECK(IsCovered());
    ScreenLock::Unlock();
}
