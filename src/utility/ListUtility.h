#pragma once
#include <algorithm>
#include <concepts>
#include <functional>
#include <iterator>
#include <numeric>
#include <ranges>
#include <stdexcept>
#include <type_traits>
#include <utility>
#include <vector>

// Short questions to lists: vectors, arrays, spans. Lists that are returned are new; where speed counts, pass
// a std::span of a part instead of a SubList. A predicate is a callable or a member of the items:
//
//   const int wilds = ListUtility::GetElementCount(row, wild);
//   if (ListUtility::IsAllElementsSatisfied(reels, &Reel::IsStopped)) ...
namespace ListUtility {

template <class List>
using ItemOf = std::ranges::range_value_t<List>;

template <class Predicate, class List>
concept PredicateFor = std::predicate<const Predicate&, std::ranges::range_reference_t<const List>>;

// Making lists. What would reach past the end, or end before its start, throws.

inline std::vector<int> CreateIntList(int start, int end) { // start, start + 1, ... end - 1
    std::vector<int> list(end - start);
    std::iota(list.begin(), list.end(), start);
    return list;
}
inline std::vector<int> CreateIntList(int end) {
    return CreateIntList(0, end);
}
inline std::vector<int> CreateIntList(int value, int start, int end) { // end - start times the value
    return std::vector<int>(end - start, value);
}

template <class List>
std::vector<ItemOf<List>> SubList(const List& list, int start, int end) { // from start to end - 1
    if (end <= start)
        return {};
    if (start < 0 || end > std::ssize(list))
        throw std::out_of_range("a list is shorter than the part asked for");
    return std::vector<ItemOf<List>>(std::begin(list) + start, std::begin(list) + end);
}
template <class List>
std::vector<ItemOf<List>> CreateList(const List& list, int count) { // its first items
    return SubList(list, 0, count);
}

template <class List, PredicateFor<List> Predicate>
std::vector<ItemOf<List>> FilterList(const List& list, const Predicate& predicate) {
    std::vector<ItemOf<List>> matches;
    std::ranges::copy_if(list, std::back_inserter(matches), predicate);
    return matches;
}

template <class List, class Handler>
auto MapList(const List& list, Handler handler) {
    std::vector<std::decay_t<std::indirect_result_t<Handler&, std::ranges::iterator_t<const List>>>> results;
    results.reserve(std::size(list));
    for (const auto& item : list)
        results.push_back(std::invoke(handler, item));
    return results;
}

// Single items

template <std::ranges::borrowed_range List>
decltype(auto) First(List&& list) { // throws if there is none
    if (std::empty(list))
        throw std::out_of_range("an empty list has no first item");
    return *std::begin(list);
}
template <std::ranges::borrowed_range List>
decltype(auto) Last(List&& list) { // throws if there is none
    if (std::empty(list))
        throw std::out_of_range("an empty list has no last item");
    return *std::prev(std::end(list));
}

// Lists by turn, of which the last item counts for all later turns.
template <class List>
ItemOf<List> GetOrLast(const List& list, std::size_t index, ItemOf<List> ofEmptyList = {}) {
    return std::empty(list) ? ofEmptyList : list[std::min(index, std::size(list) - 1)];
}

// Numbers and enumerators come by value, 0 if none matches; of objects comes a pointer, null if none matches.
template <std::ranges::borrowed_range List, PredicateFor<std::remove_reference_t<List>> Predicate>
auto FindFirstOrDefault(List&& list, const Predicate& predicate) {
    const auto found = std::ranges::find_if(list, predicate);
    const bool isFound = found != std::end(list);
    if constexpr (std::is_scalar_v<ItemOf<List>>)
        return isFound ? *found : ItemOf<List>();
    else if constexpr (requires { found->operator->(); }) // a Ref or a unique_ptr
        return isFound ? found->operator->() : nullptr;
    else
        return isFound ? &*found : nullptr;
}

// Indexes, ascending; -1 for none where there is only one

template <class List, PredicateFor<List> Predicate>
int Find(const List& list, const Predicate& predicate) {
    const auto found = std::ranges::find_if(list, predicate);
    return found == std::end(list) ? -1 : static_cast<int>(found - std::begin(list));
}
template <class List, class Element>
int FindFirstIndexs(const List& list, const Element& element) {
    return Find(list, [&](const auto& item) { return item == element; });
}

template <class List, PredicateFor<List> Predicate>
std::vector<int> FindAllIndexes(const List& list, const Predicate& predicate) {
    std::vector<int> indexes;
    for (int index = 0; const auto& item : list) {
        if (std::invoke(predicate, item))
            indexes.push_back(index);
        ++index;
    }
    return indexes;
}
template <class List, class Element>
std::vector<int> FindAllIndexes(const List& list, const Element& element) {
    return FindAllIndexes(list, [&](const auto& item) { return item == element; });
}
template <class List, PredicateFor<List> Predicate>
std::vector<int> IndexList(const List& list, const Predicate& predicate) {
    return FindAllIndexes(list, predicate);
}

// Counts

template <class List, PredicateFor<List> Predicate>
int CountElements(const List& list, const Predicate& predicate) {
    return static_cast<int>(std::ranges::count_if(list, predicate));
}
template <class List, PredicateFor<List> Predicate>
int GetElementCount(const List& list, const Predicate& predicate) {
    return CountElements(list, predicate);
}
template <class List, class Element>
int GetElementCount(const List& list, const Element& element) {
    return CountElements(list, [&](const auto& item) { return item == element; });
}

// All places of the first item that occurs more than once; throws if the list is empty.
template <class List>
std::vector<int> FindAnyRepeatedElementIndexes(const List& list) {
    First(list);
    const int repeated = Find(list, [&](const auto& item) { return GetElementCount(list, item) > 1; });
    return repeated < 0 ? std::vector<int>() : FindAllIndexes(list, list[repeated]);
}

// Tests

template <class List, PredicateFor<List> Predicate>
bool IsAllElementsSatisfied(const List& list, const Predicate& predicate) {
    return std::ranges::all_of(list, predicate);
}
template <class List, PredicateFor<List> Predicate>
bool IsAnyElementSatisfied(const List& list, const Predicate& predicate) {
    return std::ranges::any_of(list, predicate);
}

template <class List, class Element>
bool Contains(const List& list, const Element& element) {
    return IsAnyElementSatisfied(list, [&](const auto& item) { return item == element; });
}
template <class List, class Element>
bool IsContainElement(const List& list, const Element& element) {
    return Contains(list, element);
}
template <class List1, class List2>
bool IsContainAllElements(const List1& superList, const List2& subList) {
    return IsAllElementsSatisfied(subList, [&](const auto& item) { return Contains(superList, item); });
}
template <class List1, class List2>
bool IsContainAnyElements(const List1& superList, const List2& subList) {
    return IsAnyElementSatisfied(subList, [&](const auto& item) { return Contains(superList, item); });
}

// Of these only IsEqualLists finds empty lists the same.
template <class List, class Element>
bool IsAllElementsSame(const List& list, const Element& element) {
    return !std::empty(list) &&
        IsAllElementsSatisfied(list, [&](const auto& item) { return item == element; });
}
template <class List>
bool IsAllElementsSame(const List& list) {
    return !std::empty(list) && IsAllElementsSame(list, *std::begin(list));
}
template <class List1, class List2>
bool IsEqualLists(const List1& l1, const List2& l2) {
    return std::ranges::equal(l1, l2);
}
template <class List1, class List2>
bool IsAllElementSame(const List1& list1, const List2& list2) {
    return !std::empty(list1) && IsEqualLists(list1, list2);
}

// Two lists

template <class List1, class List2>
std::vector<ItemOf<List1>>
IntersectList(const List1& l1, const List2& l2) { // the items of l1 that l2 has too
    return FilterList(l1, [&](const auto& item) { return Contains(l2, item); });
}
template <class List1, class List2>
std::vector<ItemOf<List1>> SubtractList(const List1& l1, const List2& l2) { // the items of l1 that l2 lacks
    return FilterList(l1, [&](const auto& item) { return !Contains(l2, item); });
}

// Going through a list

template <class List, class Handler>
void ForEach(List&& list, Handler handler) {
    std::ranges::for_each(list, handler);
}

// func(func(acc, item 0), item 1) and so on. It counts in the type that func gives, so the sum of floats may
// begin with a plain 0.
template <class List, class Value, class Func>
auto FoldList(const List& list, Value acc, Func func) {
    std::decay_t<std::invoke_result_t<Func&, Value, std::ranges::range_reference_t<const List>>> result =
        std::move(acc);
    for (const auto& item : list)
        result = std::invoke(func, std::move(result), item);
    return result;
}
template <class List, class Func>
ItemOf<List> FoldList(const List& list, Func func) { // beginning with item 0; 0 or empty for an empty list
    if (std::empty(list))
        return {};
    return FoldList(
        std::ranges::subrange(std::next(std::begin(list)), std::end(list)), *std::begin(list), func);
}

// Changing a list

template <class List, class Element>
void FillElements(List&& list, const Element& element) {
    std::ranges::fill(list, element);
}
template <class List>
void RemoveListNullElement(List& list) {
    std::erase_if(list, [](const auto& item) { return item == nullptr; });
}

} // namespace ListUtility
