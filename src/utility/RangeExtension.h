#pragma once

// The indexes from, from + 1 and so on, count of them.
struct IndexRange {
    int from = 0;
    int count = 0;
};

namespace RangeExtension {

inline int Last(IndexRange range) { // 0 for an empty range
    return range.count == 0 ? 0 : range.from + range.count - 1;
}
inline bool Contains(IndexRange range, int n) {
    return range.from <= n && n < range.from + range.count;
}

} // namespace RangeExtension
