/*
 * Builds columns of banner icons from templates written into a test folder and checks how many
 * icons they show and when the end piece appears. The test icon answers from two static counters
 * that all its instances share, so the loop sets both before it asks the column again.
 */
#include <doctest/doctest.h>

#include "engine/scene/Resources.h"
#include "meta/banners/MainPageBannerHandler.h"
#include "tests/AssetFolder.h"

using namespace quillow;

namespace {

struct TestIcon : IBannerIcon {
    // The first icons asked since the last reset say yes, as many as are due: with 2, the five
    // answers are yes, yes, no, no, no.
    static inline int due = 0, asked = 0;
    bool IsShowTime() override { return asked++ < due; }
};

}  // namespace

TEST_CASE_FIXTURE(AssetFolder, "a column shows its first four icons that are due, and fills its end from three on")
{
    static const Registered<TestIcon> registered("TestIcon");
    Write("templates/Column.json", R"({
        "components": [{ "type": "BannerIconHandler", "goEmptyIcon": "End" }],
        "children": [{ "name": "Icons", "children": [
            { "name": "1", "components": [{ "type": "TestIcon" }] }, { "name": "2", "components": [{ "type": "TestIcon" }] },
            { "name": "3", "components": [{ "type": "TestIcon" }] }, { "name": "4", "components": [{ "type": "TestIcon" }] },
            { "name": "5", "components": [{ "type": "TestIcon" }] }] }, { "name": "End" }] })");
    auto& column = *Resources::Instantiate("Column", Node::Root()).Find<BannerIconHandler>();
    for (const auto& [due, shown, isFilled] : {std::tuple(2, 2, false), {3, 3, true}, {5, 4, true}, {0, 0, false}}) {
        CAPTURE(due);
        TestIcon::due = due;
        TestIcon::asked = 0;
        column.SetBannersActive();
        // The fifth icon is asked even when four are shown already.
        CHECK(TestIcon::asked == 5);
        CHECK(column.VisibleBannerCount() == shown);
        CHECK(column.GetNode().FindNode("End")->IsActive() == isFilled);
    }

    Write("templates/Columns.json", R"({
        "components": [{ "type": "MainPageBannerHandler", "leftBanner": "Left", "rightBanner": "Right" }],
        "children": [{ "name": "Left", "template": "Column" }, { "name": "Right", "template": "Column" }] })");
    Node& columns = Resources::Instantiate("Columns", Node::Root());
    // The count of asked icons still stands at 5 here and ten more follow; 100 keeps them all due.
    TestIcon::due = 100;
    MainPageBannerHandler::CheckToSetActive<TestIcon>();
    for (const char* side : {"Left", "Right"})
        CHECK(columns.FindNode(side)->Find<BannerIconHandler>()->VisibleBannerCount() == 4);
}
