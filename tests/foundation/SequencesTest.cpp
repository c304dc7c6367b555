/*
 * Checks small tools for lists, random numbers and named values, by calls that need no shared
 * set-up. The list functions hand back their results, apart from Shuffle, which reorders its list
 * in place, and KeepResult, which also holds the list under a name. The random tests start from
 * fixed seeds, so a run can be repeated.
 */
#include <doctest/doctest.h>

#include "engine/motion/Ease.h"
#include "foundation/CircularQuene.h"
#include "foundation/EditableTuple.h"
#include "foundation/EnumAlt.h"
#include "foundation/GaussianRandom.h"
#include "foundation/Sequences.h"

using namespace quillow;
using Ints = std::vector<int>;

TEST_CASE("lists as sets keep their order")
{
    CHECK(Distinct(Ints{1, 2, 1, 3, 2}) == Ints{1, 2, 3});
    CHECK(Except(Ints{1, 2, 2, 3}, Ints{2}) == Ints{1, 3});
    // Repeats in the first list stay here, unlike in Distinct and Union.
    CHECK(Intersect(Ints{1, 2, 2, 3}, Ints{2, 5}) == Ints{2, 2});
    CHECK(Union(Ints{1, 2}, Ints{2, 3}) == Ints{1, 2, 3});
    CHECK(ContainsRange(Ints{1, 2, 3}, Ints{3, 1}));
    CHECK_FALSE(ContainsRange(Ints{1, 2}, Ints{1, 2, 3}));
    CHECK(IsSubsetOf(Ints{1, 2}, Ints{1, 2, 3}));
    CHECK(IsSame(Ints{1, 2, 2}, Ints{2, 1}));
}

TEST_CASE("parts of a list keep to its ends, and nothing has an average")
{
    const Ints list{1, 2, 3};
    const struct {
        int count;
        Ints skipped, taken;
    } cases[] = {{-1, {1, 2, 3}, {}}, {0, {1, 2, 3}, {}}, {2, {3}, {1, 2}}, {3, {}, {1, 2, 3}}, {9, {}, {1, 2, 3}}};
    // A count below 0 acts as 0, and one beyond the end as the length of the list.
    for (const auto& [count, skipped, taken] : cases) {
        CHECK(Skip(list, count) == skipped);
        CHECK(Take(list, count) == taken);
    }
    CHECK(Average(Ints{1, 2}) == 1.5f);
    CHECK(Average(Ints{}) == 0);
    // The result is the largest size, 3, and not the text that has it.
    CHECK(ChooseMaxByFunc(std::vector<std::string>{"a", "abc", "ab"}, &std::string::size) == 3);
    CHECK(ChooseMin(Ints{3, 1, 2}) == 1);
    CHECK_FALSE(ChooseMax(Ints{}));
    // Row by row, the first even number would be 2. The 4 shows that the search goes down the
    // first column before it turns to the second.
    CHECK(Find2D<int>({{1, 2}, {4, 5}}, [](int number) { return number % 2 == 0; }) == 4);
}

TEST_CASE("equal keys stay in the order of the list, both ways")
{
    struct Keyed {
        char name;
        int key;
    };
    const std::vector<Keyed> list{{'a', 2}, {'b', 1}, {'c', 2}};
    const auto names = [&](Order order) { return Select(OrderBy(list, &Keyed::key, order), &Keyed::name); };
    CHECK(names(Order::Ascending) == std::vector{'b', 'a', 'c'});
    // Merely turning the ascending order round would put c before a.
    CHECK(names(Order::Descending) == std::vector{'a', 'c', 'b'});
}

TEST_CASE("a kept result is the newest of its name")
{
    const auto isOdd = [](int number) { return number % 2 == 1; };
    const Ints& first = KeepResult("odd", Where(Ints{1, 2, 3}, isOdd));
    // The second call puts its list in the place of the first, so the reference from before sees
    // {5}.
    KeepResult("odd", Where(Ints{4, 5}, isOdd));
    CHECK(first == Ints{5});
}

TEST_CASE("neighbours go round in a circle")
{
    const Ints list{4, 5, 6};
    CHECK(NextOrFirst(list, 4) == 5);
    CHECK(NextOrFirst(list, 6) == 4);
    CHECK(PrevOrLast(list, 4) == 6);
    CHECK_THROWS_WITH(NextOrFirst(list, 7), "포함된 아이템이 아닙니다. The item is not in the list.");
    CHECK(NextOf(list, 5) == 6);
    CHECK_THROWS_WITH(NextOf(list, 6), "마지막 아이템입니다. It is the last item.");
    CHECK_THROWS_WITH(PrevOf(list, 4), "첫 번째 아이템입니다. It is the first item.");
    CHECK(NextOrDefault(list, 6) == 0);
    CHECK(PrevOrDefault(list, 6) == 5);
    CHECK(NextOrFirst(Ease::InOutBounce) == Ease::Linear);
    CHECK(PrevOrLast(Ease::Linear) == Ease::InOutBounce);
    Ints repeated;
    // The loop ends through take, as the range itself has no end.
    for (const int number : RepeatInfinitely(list) | std::views::take(5)) repeated.push_back(number);
    CHECK(repeated == Ints{4, 5, 6, 4, 5});
    CHECK(RepeatInfinitely(Ints()).empty());
}

TEST_CASE("a shuffled list holds the same items, each order as often")
{
    Random random(3);
    std::map<Ints, int> orders;
    for (int i = 0; i < 6000; ++i) {
        Ints list{1, 2, 3};
        Shuffle(list, random);
        ++orders[list];
    }
    CHECK(orders.size() == 6);
    // The 3! = 6 orders share 6000 shuffles, about 1000 each. The usual spread is about 29, so 150
    // leaves ample room.
    for (const auto& [order, count] : orders) CHECK(std::abs(count - 1000) < 150);
}

TEST_CASE("draws around a mean have its deviation and keep to bounds")
{
    Random random(5);
    GaussianRandom gaussian(random);
    double sum = 0, squares = 0;
    for (int i = 0; i < 10000; ++i) {
        const double drawn = gaussian.Next(10, 2);
        sum += drawn;
        // Squared distances from the mean average to the deviation squared, 2 x 2 = 4.
        squares += (drawn - 10) * (drawn - 10);
    }
    CHECK(sum / 10000 == doctest::Approx(10).epsilon(0.01));
    CHECK(squares / 10000 == doctest::Approx(4).epsilon(0.05));
    // Bounds with no room between them give the mean, even though 10 lies outside them.
    CHECK(gaussian.NextClamped(10, 2, 3, 3) == 10);
    const double drawn = gaussian.NextClamped(10, 2, 11, 12);
    // The result lies strictly between the bounds, so a draw from outside must not be moved onto
    // one of them.
    CHECK((drawn > 11 && drawn < 12));
}

TEST_CASE("a history forgets the oldest")
{
    CircularQuene<int> history(10);
    // Eleven numbers go in and 0 falls out. Pop takes the newest, 10, not the front.
    for (int i = 0; i <= 10; ++i) history.Add(i);
    CHECK(history.size() == 10);
    CHECK(history.front() == 1);
    CHECK(history.Pop() == 10);
    CircularQuene<int> none(0);
    none.Add(1);
    CHECK_THROWS(none.Pop());
}

TEST_CASE("each place of a tuple has its name")
{
    MultiplePoint<int, int, int, int, int, int, std::string> point{1, 2, 3, 4, 5, 6, "seven"};
    point.item6 = 9;
    CHECK(point.item1 + point.item6 == 10);
    CHECK(point.item7 == "seven");
}

TEST_CASE("named values are told apart by their number alone")
{
    struct Coin : EnumAlt<Coin> {
        using EnumAlt::EnumAlt;
    };
    const Coin use(1, "Use"), earn(2, "Earn");
    CHECK(use < earn);
    CHECK(earn == 2);
    // The name plays no part in equality, so the hash must not use it either: it is the number.
    CHECK(earn == Coin(2, ""));
    CHECK(earn.ToString() == "Earn");
    CHECK(std::hash<Coin>()(earn) == 2);
}
