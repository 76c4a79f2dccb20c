#pragma once
#include <algorithm>
#include <compare>
#include <concepts>
#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <string_view>

// An exact decimal number, for rules that the small errors of binary fractions must not touch:
//
//   (Decimal(1000) * Decimal::FromSingle(1.55f)).Truncate() // 1550
//
// A result with more than 28 significant digits is rounded to 28, half to even.
class Decimal {
public:
    enum class Ties { ToEven, AwayFromZero };

    constexpr Decimal() = default;
    constexpr Decimal(std::integral auto value) : _coefficient(value) {}

    // Binary fractions enter with the digits that one can rely on, 7 or 15: 1.1f is 1.1.
    static Decimal FromSingle(float value) { return FromDigits(value, 7); }
    static Decimal FromDouble(double value) { return FromDigits(value, 15); }

    // A sign, digits and a decimal point, with white space around them; none if there is anything else.
    static std::optional<Decimal> Parse(std::string_view text);

    Decimal Round(int decimals, Ties ties = Ties::ToEven) const;

    // Towards zero. A value beyond the range of T gives the end of that range.
    template <std::integral T = std::uint64_t>
    T Truncate() const {
        using Range = std::numeric_limits<T>;
        return static_cast<T>(std::clamp<Integer>(WholePart(), Range::min(), Range::max()));
    }
    float ToSingle() const;
    std::string ToString() const; // as short as possible: 2.5, 10

    friend Decimal operator+(Decimal a, Decimal b);
    friend Decimal operator-(Decimal a, Decimal b) { return a + Decimal(-b._coefficient, b._exponent); }
    friend Decimal operator*(Decimal a, Decimal b);
    friend Decimal operator/(Decimal a, Decimal b); // b is not 0
    friend std::strong_ordering operator<=>(Decimal a, Decimal b) { return (a - b)._coefficient <=> 0; }
    friend bool operator==(Decimal a, Decimal b) { return (a - b)._coefficient == 0; }

private:
    using Integer = __int128; // holds 38 digits

    constexpr Decimal(Integer coefficient, int exponent) : _coefficient(coefficient), _exponent(exponent) {}
    static Decimal FromDigits(double value, int digits);
    static Decimal Rounded(Integer coefficient, int exponent);
    static Decimal Rounded(Integer whole, Integer rest, Integer divisor, int exponent);
    Integer WholePart() const;

    // The value is _coefficient * 10^_exponent; 10 may be 10 * 10^0 or 1 * 10^1.
    Integer _coefficient = 0; // at most 10^28 on either side of 0
    int _exponent = 0;
};
