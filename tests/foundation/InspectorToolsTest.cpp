/*
 * Checks four helpers for editing: the choice of fields to show, the list of a class's static
 * field names, the text of numbers, and the fitting of one node over another. The first three are
 * plain calls from input to result, while the last builds nodes below Node::Root() and compares
 * them in world space.
 */
#include <doctest/doctest.h>

#include "engine/scene/Node.h"
#include "foundation/AttributeChecker.h"
#include "foundation/SizeFitter.h"
#include "foundation/StaticFieldNamesInClass.h"
#include "foundation/TextExtension.h"

using namespace quillow;

TEST_CASE("the inspector's own marks decide before those for data files")
{
    // The cases fix which mark wins where two clash: hide beats show, show beats NonSerialized,
    // and NonSerialized beats SerializeField. Whether the type is public counts when there is no
    // mark.
    const struct {
        int marks;
        bool isOfPublicType, isShown;
    } cases[] = {{0, true, true},
                 {0, false, false},
                 {HideInRoriduRodedezuz | ShowInRoriduRodedezuz, true, false},
                 {ShowInRoriduRodedezuz | NonSerialized, false, true},
                 {NonSerialized | SerializeField, true, false},
                 {SerializeField, false, true}};
    for (const auto& [marks, isOfPublicType, isShown] : cases) {
        CAPTURE(marks);
        CHECK(AttributeChecker::IsSatisfied(marks, isOfPublicType) == isShown);
    }
}

TEST_CASE("the names of a class's static fields are offered in their order")
{
    struct Places {
        static void DescribeStatics(Fields& fields)
        {
            std::string shop = "shop", life = "life";
            int count = 2;
            fields("shop", shop);
            fields("count", count);
            fields("life", life);
        }
    };
    CHECK(StaticFieldNamesInClass(Places::DescribeStatics).fieldNames ==
          std::vector<std::string>{"shop", "count", "life"});
}

TEST_CASE("numbers for the inspector always have a point")
{
    CHECK(MakeFloatForDisplay(3) == "3.0");
    CHECK(MakeFloatForDisplay(2.5f) == "2.5");
}

TEST_CASE("a fitter lies over its target, from whatever parent")
{
    Node& target = Node::Root().AddChild("Target");
    target.AddRect().SetSize({30, 20});
    target.Rect()->SetPivot({0, 0});
    target.SetLocalPosition({5, 6, 0});
    target.SetLocalRotation({0, 0, 90});
    target.SetLocalScale({2, 2, 2});
    Node& parent = Node::Root().AddChild("Parent");
    parent.SetLocalScale({4, 4, 4});
    parent.SetLocalRotation({0, 0, 30});
    Node& node = parent.AddChild("Fitter");
    node.AddRect();
    // The fitter has to undo its own parent's turn and scale: a world scale of 2 under a parent of
    // 4 needs a local 0.5.
    node.Add<SizeFitter>().FitTo(target);
    CHECK(node.LocalScale().x == doctest::Approx(0.5));
    // Two opposite corners test place, turn and scale together.
    for (const Vector3 corner : {Vector3{0, 0, 0}, Vector3{30, 20, 0}}) {
        CHECK(node.ToWorld(corner).x == doctest::Approx(target.ToWorld(corner).x));
        CHECK(node.ToWorld(corner).y == doctest::Approx(target.ToWorld(corner).y));
    }
    CHECK(node.Rect()->Rect().max == target.Rect()->Rect().max);
}
