/*
 * Checks a double-ended list, two ring types and an index range at their edges: empty, one past
 * the end and negative. The ring tests change a ring by index or node and then walk it to see that
 * its links and count still agree.
 */
#include "utility/CircleLinkedList.h"
#include "utility/Deque.h"
#include "utility/RangeExtension.h"

#include <gtest/gtest.h>

#include <string>

namespace {

TEST(Deque, AddsAndTakesAtBothEnds) {
    Deque<int> list;
    // Each of the four calls answers 0 on an empty list and does not throw.
    EXPECT_EQ(list.GetFirst() + list.GetLast() + list.PopFirst() + list.PopLast(), 0);
    list.AddLast(2);
    list.AddLast(3);
    list.AddFirst(1);
    EXPECT_EQ(list.GetFirst(), 1);
    EXPECT_EQ(list.PopFirst(), 1);
    EXPECT_EQ(list.GetLast(), 3);
    EXPECT_EQ(list.PopLast(), 3);
    EXPECT_EQ(list, Deque<int>{2});
}

// The letters from the head on, if the links lead around both ways.
template <class Ring>
std::string Walk(const Ring& ring) {
    std::string letters;
    const auto* node = ring.Head();
    // Count steps must end on the head again; a wrong count or a broken link in either direction
    // fails. An empty ring has a null head and takes no step.
    for (int i = 0; i < ring.Count(); ++i, node = node->NextNode) {
        letters += node->Data;
        EXPECT_EQ(node->NextNode->PreNode, node);
    }
    EXPECT_EQ(node, ring.Head());
    return letters;
}

template <class Ring>
struct Rings : testing::Test {};
using RingTypes = testing::Types<CircleLinkedList<std::string>, CircleLink<std::string>>;
TYPED_TEST_SUITE(Rings, RingTypes);

TYPED_TEST(Rings, StayClosed) {
    TypeParam ring;
    EXPECT_FALSE(ring.RemoveElem(0));
    EXPECT_EQ(ring.GetNode(0), nullptr);
    EXPECT_EQ(ring.GetElem(0), "");
    for (const char* letter : {"a", "b", "c"}) {
        const auto* node = ring.AddElem(letter);
        EXPECT_EQ(node->NextNode, ring.Head());
    }
    EXPECT_EQ(Walk(ring), "abc");
    EXPECT_EQ(ring.GetNode(3), ring.Head());
    EXPECT_EQ(ring.GetNode("c"), ring.Head()->PreNode);
    EXPECT_EQ(ring.GetNode("x"), nullptr);

    // The new node goes behind the one at the index: d behind a gives adbc, e at 4, the count,
    // goes to the end, and f behind c gives adbcfe.
    ring.AddElem(0, "d");
    ring.AddElem(4, "e");
    ring.AddElem(3, "f");
    EXPECT_EQ(ring.AddElem(-1, "x"), nullptr);
    EXPECT_EQ(Walk(ring), "adbcfe");

    // Removing index 0 moves the head on to d; index 2 is then c in dbcfe.
    ring.RemoveElem(0);
    ring.RemoveElem(2);
    EXPECT_TRUE(ring.RemoveElem(7)) << "nothing to remove";
    EXPECT_EQ(Walk(ring), "dbfe");
    while (ring.Head())
        ring.RemoveNode(ring.Head());
    EXPECT_EQ(ring.Count(), 0);
}

TEST(CircleLink, GoesOnAroundTheRing) {
    CircleLink<std::string> older;
    CircleLinkedList<std::string> ring;
    for (const char* letter : {"a", "b", "c"}) {
        older.AddElem(letter);
        ring.AddElem(letter);
    }
    // With three nodes, 4 wraps to index 1 here, while -1 gives the head and not the last node.
    // The other type gives an empty text for both.
    EXPECT_EQ(older.GetElem(4), "b");
    EXPECT_EQ(older.GetElem(-1), "a");
    EXPECT_EQ(ring.GetElem(4), "");
    EXPECT_EQ(ring.GetElem(-1), "");
}

TEST(RangeExtension, KnowsItsIndexes) {
    const IndexRange range{5, 3};
    EXPECT_EQ(RangeExtension::Last(range), 7);
    // An empty range answers 0, not start - 1.
    EXPECT_EQ(RangeExtension::Last({5, 0}), 0);
    EXPECT_TRUE(RangeExtension::Contains(range, 5) && RangeExtension::Contains(range, 7));
    EXPECT_FALSE(RangeExtension::Contains(range, 4) || RangeExtension::Contains(range, 8));
}

} // namespace
