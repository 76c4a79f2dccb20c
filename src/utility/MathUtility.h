#pragma once
#include <algorithm>
#include <bit>
#include <cstdint>
#include <functional>
#include <iterator>

namespace MathUtility {

enum class CompareMethod { Method_Less, Method_Equal, Method_More };

template <class T>
T Add(T a, T b) {
    return a + b;
}
template <class T>
T Subtract(T a, T b) {
    return a - b;
}
template <class T>
T Multiply(T a, T b) {
    return a * b;
}

// Of equal values the second, which shows with objects.
template <class T>
const T& Max(const T& a, const T& b) {
    return b < a ? a : b;
}
template <class T>
const T& Min(const T& a, const T& b) {
    return a < b ? a : b;
}
// The ends of the range may come in either order.
template <class T>
T Clamp(const T& value, const T& end, const T& otherEnd) {
    return Min(Max(end, otherEnd), Max(value, Min(end, otherEnd)));
}

template <class T>
bool CompareWith(const T& a, const T& b, CompareMethod method = CompareMethod::Method_Less) {
    switch (method) {
    case CompareMethod::Method_Less:
        return a < b;
    case CompareMethod::Method_Equal:
        return a == b;
    case CompareMethod::Method_More:
        return b < a;
    }
    return false;
}

// Into the closed range, whose ends may come in either order, as if it were a ring.
int Round(int value, int min, int max);

// The last step of an ascending list that the value has reached; 0 below the first one.
template <class List, class T>
int GetLocateIndex(const List& steps, const T& value) {
    const auto above = std::ranges::upper_bound(steps, value);
    return std::max(static_cast<int>(above - std::begin(steps)) - 1, 0);
}

// Single precision on purpose: what ratios give is defined by this rounding, double gives other amounts.
inline std::uint64_t ScaleCredits(std::uint64_t credits, float ratio) {
    return static_cast<std::uint64_t>(static_cast<float>(credits) * ratio);
}

inline int BitCount(int value) { // of its 32 bits, those that are 1
    return std::popcount(static_cast<unsigned>(value));
}
int Digits_IfChain(std::int64_t number); // characters, with the sign

// The number with so many digits. Those that it lacks are random, so that a display never rests.
std::int64_t LimitDigits(std::int64_t number, int digits);

// A straight line through two points; a parabola through two points and the origin.
std::function<float(float)> CalcFirstOrderEquation(float x0, float y0, float x1, float y1);
std::function<float(float)> CalcParabolaEquation(float x0, float y0, float x1, float y1);

} // namespace MathUtility
