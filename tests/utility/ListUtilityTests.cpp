/*
 * Runs the list helpers, then the map helpers, on small inputs whose results can be checked by
 * hand. The list helpers take vectors, arrays and spans alike, and several accept either a value
 * or a predicate. Much of the weight lies on empty lists, where some helpers throw, some return a
 * default and some answer true.
 */
#include "utility/ListUtility.h"

#include "engine/core/Object.h"
#include "utility/DictionaryUtility.h"
#include "utility/OrderedMap.h"

#include <gtest/gtest.h>

#include <array>
#include <map>
#include <memory>
#include <span>
#include <string>

using namespace ListUtility;

namespace {

using Ints = std::vector<int>;

bool IsOdd(int number) {
    return number % 2 != 0;
}

TEST(ListUtility, MakesLists) {
    // With two numbers the second is an end that is left out; an end below the start throws, as
    // the last line of this group shows.
    EXPECT_EQ(CreateIntList(2, 5), (Ints{2, 3, 4}));
    EXPECT_EQ(CreateIntList(7, 0, 3), (Ints{7, 7, 7}));
    EXPECT_TRUE(CreateIntList(0).empty());
    EXPECT_THROW(CreateIntList(3, 2), std::length_error);

    const std::array list{4, 5, 6, 7};
    // The end index is left out, so 1 to 3 takes the items at 1 and 2. An empty piece beyond the
    // list is allowed, while CreateList throws when asked for more items than there are.
    EXPECT_EQ(SubList(list, 1, 3), (Ints{5, 6}));
    EXPECT_TRUE(SubList(list, 9, 9).empty());
    EXPECT_EQ(CreateList(list, 4), (Ints{4, 5, 6, 7}));
    EXPECT_THROW(CreateList(list, 5), std::out_of_range);

    EXPECT_EQ(FilterList(list, IsOdd), (Ints{5, 7}));
    EXPECT_EQ(MapList(list, IsOdd), (std::vector{false, true, false, true}));
    // Repeats in the first list stay or go together: the single 1 on the right matches both on the
    // left.
    EXPECT_EQ(IntersectList(Ints{1, 1, 2}, Ints{1}), (Ints{1, 1}));
    EXPECT_EQ(SubtractList(Ints{1, 1, 2}, Ints{1}), Ints{2});
}

TEST(ListUtility, FindsItemsAndPlaces) {
    const Ints list{8, 3, 1, 3, 1};
    EXPECT_EQ(Find(list, IsOdd), 1);
    EXPECT_EQ(Find(std::span(list).first(1), IsOdd), -1);
    EXPECT_EQ(FindFirstIndexs(list, 1), 2);
    EXPECT_EQ(FindFirstIndexs(list, 5), -1);
    EXPECT_EQ(FindAllIndexes(list, 3), (Ints{1, 3}));
    EXPECT_EQ(FindAllIndexes(list, IsOdd), (Ints{1, 2, 3, 4}));
    EXPECT_EQ(GetElementCount(list, 1), 2);
    EXPECT_EQ(GetElementCount(list, IsOdd), 4);
    // Both 3 and 1 occur twice; 3 comes first in the list, so its indexes are returned.
    EXPECT_EQ(FindAnyRepeatedElementIndexes(list), (Ints{1, 3})) << "only the first that repeats";
    EXPECT_TRUE(FindAnyRepeatedElementIndexes(Ints{1, 2, 3}).empty());

    EXPECT_EQ(Last(list), 1);
    for (const auto& ask : {First<const Ints&>, Last<const Ints&>})
        EXPECT_THROW(ask(Ints()), std::out_of_range);
    // An empty list throws here, while a list without repeats gives an empty result.
    EXPECT_THROW(FindAnyRepeatedElementIndexes(Ints()), std::out_of_range);
}

TEST(ListUtility, GivesTheFirstMatchOrNone) {
    struct Row : engine::Object {
        explicit Row(bool isOpen) : isOpen(isOpen) {}
        bool isOpen;
    };
    // For items derived from engine::Object the result is a pointer to the item in the list, or
    // null, so the checks compare addresses.
    const std::array<Row, 2> rows{Row(false), Row(true)};
    EXPECT_EQ(FindFirstOrDefault(rows, &Row::isOpen), &rows[1]);
    EXPECT_EQ(FindFirstOrDefault(std::span(rows).first(1), &Row::isOpen), nullptr);

    // The lists below hold null entries, so the predicate has to test the pointer before it reads
    // the row.
    const auto isOpen = [](const auto& row) { return row && row->isOpen; };
    std::vector<std::unique_ptr<Row>> owned(1);
    EXPECT_EQ(FindFirstOrDefault(owned, isOpen), nullptr);
    owned.push_back(std::make_unique<Row>(true));
    EXPECT_EQ(FindFirstOrDefault(owned, isOpen), owned[1].get());
    std::vector<engine::Ref<Row>> views{nullptr, owned[1].get(), nullptr};
    EXPECT_EQ(FindFirstOrDefault(views, isOpen), owned[1].get());
    EXPECT_TRUE(Contains(views, owned[1].get()));

    RemoveListNullElement(views);
    EXPECT_EQ(views.size(), 1u);
    const Ints numbers{2, 4};
    // Plain numbers come back by value, so no match gives 0, which looks the same as a found 0.
    EXPECT_EQ(FindFirstOrDefault(numbers, IsOdd), 0);
}

TEST(ListUtility, TellsEmptyListsFromEqualOnes) {
    const Ints none, twos{2, 2}, mixed{2, 3};
    EXPECT_TRUE(IsEqualLists(none, none));
    // Two empty lists are equal, but "all the same" needs at least one element. The predicate
    // check over all elements is true for an empty list, and the one for any element is false.
    EXPECT_FALSE(IsAllElementSame(none, none));
    EXPECT_FALSE(IsAllElementsSame(none));
    EXPECT_FALSE(IsAllElementsSame(none, 2));
    EXPECT_TRUE(IsAllElementsSatisfied(none, IsOdd));
    EXPECT_FALSE(IsAnyElementSatisfied(none, IsOdd));
    EXPECT_TRUE(IsContainAllElements(twos, none));
    EXPECT_FALSE(IsContainAnyElements(twos, none));

    EXPECT_TRUE(IsAllElementSame(twos, std::array{2, 2}));
    // Lists of different length are not equal even if the shared part matches.
    EXPECT_FALSE(IsEqualLists(twos, Ints{2}));
    EXPECT_TRUE(IsAllElementsSame(twos));
    EXPECT_FALSE(IsAllElementsSame(mixed));
    EXPECT_FALSE(IsAllElementsSame(twos, 3));
    EXPECT_FALSE(IsContainAllElements(twos, mixed));
    EXPECT_TRUE(IsContainAnyElements(twos, mixed));
}

TEST(ListUtility, FoldsAndFills) {
    std::vector<float> list{1.5f, 2.25f};
    EXPECT_EQ(FoldList(list, std::plus()), 3.75f);
    // The start value is an int, yet 0 + 1.5 + 2.25 keeps its fraction.
    EXPECT_EQ(FoldList(list, 0, std::plus()), 3.75f) << "not cut to whole numbers";
    EXPECT_EQ(FoldList(list, std::string("x"), [](std::string acc, float) { return acc + "y"; }), "xyy");
    list.clear();
    // Without a start value an empty list folds to 0; with one, that value comes back unchanged.
    EXPECT_EQ(FoldList(list, std::plus()), 0);
    EXPECT_EQ(FoldList(list, 7, std::plus()), 7);

    Ints numbers{1, 2, 3};
    // The span covers the last two numbers, so the 1 in front stays.
    FillElements(std::span(numbers).last(2), 9);
    EXPECT_EQ(numbers, (Ints{1, 9, 9}));
}

template <class Map>
struct DictionaryUtilityOf : testing::Test {};
using Maps = testing::Types<OrderedMap<int, int>, std::map<int, int>>;
// Every test of this suite runs once for each map type.
TYPED_TEST_SUITE(DictionaryUtilityOf, Maps);

TYPED_TEST(DictionaryUtilityOf, AsksAndChangesMaps) {
    using namespace DictionaryUtility;
    TypeParam map;
    EXPECT_TRUE(SavelyAdd(map, 1, 10));
    EXPECT_TRUE(SavelyAdd(map, 2, 20, true));
    // With true as last argument an existing key keeps its value and the call answers false;
    // without it the value is replaced, so 10 becomes 11 two lines below.
    EXPECT_FALSE(SavelyAdd(map, 1, 11, true));
    EXPECT_EQ(map[1], 10);
    EXPECT_TRUE(SavelyAdd(map, 1, 11));
    EXPECT_EQ(CopyKeys(map), (Ints{1, 2}));
    EXPECT_EQ(CopyValues(map), (Ints{11, 20}));
    // The predicate sees keys, and the key is returned. Once key 1 is removed, the answer is 0.
    EXPECT_EQ(DictionaryFirst(map, IsOdd), 1);

    TypeParam odd;
    odd[5] = 5;
    // The target is emptied first, so its old key 5 is gone.
    DictionaryWhere(map, odd, IsOdd);
    EXPECT_EQ(CopyKeys(odd), Ints{1});
    // Values are passed by reference: 11 becomes 12 and 20 becomes 22. Removing the absent key 7
    // then changes nothing.
    DictionaryUtility::ForEach(map, [](int key, int& value) { value += key; });
    SavelyRemove(map, 1);
    SavelyRemove(map, 7);
    EXPECT_EQ(CopyValues(map), Ints{22});
    EXPECT_EQ(Length(map), 1);
    EXPECT_EQ(DictionaryFirst(map, IsOdd), 0);
}

} // namespace
