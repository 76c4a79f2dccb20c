#include "utility/MathUtility.h"

#include "utility/RandomUtility.h"

#include <string>

namespace {

std::int64_t PowerOfTen(int exponent) {
    std::int64_t power = 1;
    while (exponent-- > 0)
        power *= 10;
    return power;
}

} // namespace

int MathUtility::Round(int value, int min, int max) {
    if (max < min)
        std::swap(min, max);
    const int width = max - min + 1;
    const int rest = (value - min) % width;
    return min + (rest < 0 ? rest + width : rest);
}

int MathUtility::Digits_IfChain(std::int64_t number) {
    return static_cast<int>(std::to_string(number).size());
}

std::int64_t MathUtility::LimitDigits(std::int64_t number, int digits) {
    const int missing = digits - Digits_IfChain(number);
    if (missing <= 0)
        return number / PowerOfTen(-missing);
    const std::int64_t factor = PowerOfTen(missing);
    return number * factor + RandomUtility::RandomRangeWithoutRandomGenerator(0, static_cast<int>(factor));
}

std::function<float(float)> MathUtility::CalcFirstOrderEquation(float x0, float y0, float x1, float y1) {
    const float k = (y1 - y0) / (x1 - x0);
    const float b = (y0 * x1 - x0 * y1) / (x1 - x0);
    return [k, b](float x) { return k * x + b; };
}

std::function<float(float)> MathUtility::CalcParabolaEquation(float x0, float y0, float x1, float y1) {
    const float c = x0 * x1 * (x1 - x0);
    const float a = (x0 * y1 - y0 * x1) / c;
    const float b = (y0 * x1 * x1 - x0 * y1 * x0) / c;
    return [a, b](float x) { return a * x * x + b * x; };
}
