/*
 * Decimal arithmetic on a 128-bit coefficient times a power of ten. Parsing, sums, products and
 * quotients are worked out with some digits to spare and then cut by Rounded to 28 digits, ties to
 * even. Where digits are lost before that, MarkCut leaves a trace, so that the final rounding
 * comes out as if it had seen them all. The operators rely on coefficients of at most 10^28 to
 * stay within 128 bits.
 */
#include "utility/Decimal.h"

#include "utility/NumberText.h"

#include <array>
#include <cassert>
#include <utility>

namespace {

using Integer = __int128;

constexpr auto kPowers = [] { // of ten
    // From 10^0 to 10^38, the largest power of ten that fits.
    std::array<Integer, 39> powers{1};
    for (std::size_t i = 1; i < powers.size(); ++i)
        powers[i] = powers[i - 1] * 10;
    return powers;
}();
constexpr int kDigits = 28;

Integer Abs(Integer value) {
    return value < 0 ? -value : value;
}

// value / 10^digits as a whole number
Integer DropDigits(Integer value, int digits, Decimal::Ties ties) {
    // With more digits, twice the remainder might not fit; a coefficient of at most 10^28 rounds
    // to 0 there anyway.
    if (digits > 37)
        return 0;
    const Integer unit = kPowers[digits], quotient = value / unit, twice = Abs(value % unit) * 2;
    // Dropping one digit of 25 is a tie: ToEven keeps 2, AwayFromZero gives 3. 35 becomes 4 either
    // way.
    const bool isTieUp = ties == Decimal::Ties::AwayFromZero || quotient % 2 != 0;
    if (twice > unit || (twice == unit && isTieUp))
        return quotient + (value < 0 ? -1 : 1);
    return quotient;
}

// Keeps in mind that something was cut off behind the value, which still has digits to spare. That matters to
// later rounding only where the last digit is 0 or 5 and so might pass for exact, or for exactly half.
Integer MarkCut(Integer value, Integer cut) {
    // 25 cut from 25.3 becomes 26 and later rounds to 3, where a bare 25 would count as a tie and
    // give 2.
    return cut != 0 && value % 5 == 0 ? value + (cut < 0 ? -1 : 1) : value;
}

} // namespace

// 1234.5 with 3 digits is written as 1.23e+03; the part before the e parses to 123 * 10^-2, and
// adding 3 to the exponent gives 1230. The value must be finite, and the buffer has room for 25
// digits.
Decimal Decimal::FromDigits(double value, int digits) {
    assert(std::isfinite(value));
    char text[32];
    const auto result =
        std::to_chars(std::begin(text), std::end(text), value, std::chars_format::scientific, digits - 1);
    const std::string_view number(text, result.ptr);
    const std::size_t e = number.find('e');
    Decimal decimal = *Parse(number.substr(0, e));
    decimal._exponent += *NumberText::Read<int>(number.substr(e + 1));
    return decimal;
}

std::optional<Decimal> Decimal::Parse(std::string_view text) {
    text = NumberText::TrimSpace(text);
    const bool isNegative = text.starts_with('-');
    if (isNegative || text.starts_with('+'))
        text.remove_prefix(1);

    Integer coefficient = 0;
    int exponent = 0;
    bool hasDigit = false, hasPoint = false;
    // "1.25" ends as 125 with exponent -2. A second point falls through to the branch that rejects
    // it.
    for (const char c : text) {
        if (c == '.' && !hasPoint) {
            hasPoint = true;
        } else if (c < '0' || c > '9') {
            return std::nullopt;
        } else if (hasDigit = true; coefficient < kPowers[kDigits + 2]) {
            coefficient = coefficient * 10 + (c - '0');
            exponent -= hasPoint;
        } else {
            // After 31 digits the rest only leave a mark. Those before the point still raise the
            // exponent, or the number would shrink.
            coefficient = MarkCut(coefficient, c - '0');
            exponent += !hasPoint;
        }
    }
    if (!hasDigit)
        return std::nullopt;
    return Rounded(isNegative ? -coefficient : coefficient, exponent);
}

Decimal Decimal::Round(int decimals, Ties ties) const {
    // 1.25 to one decimal has an excess of 1, so 125 becomes 12 or 13, depending on ties. Without
    // excess nothing is padded.
    const int excess = -_exponent - decimals;
    return excess <= 0 ? *this : Decimal(DropDigits(_coefficient, excess, ties), -decimals);
}

float Decimal::ToSingle() const {
    return NumberText::Read<float>(ToString()).value_or(0.0f); // 0 for what is too small
}

std::string Decimal::ToString() const {
    if (_coefficient == 0)
        return "0";
    std::string text;
    for (Integer rest = Abs(_coefficient); rest != 0; rest /= 10)
        text += static_cast<char>('0' + rest % 10);
    std::reverse(text.begin(), text.end());
    if (_exponent >= 0) {
        text.append(_exponent, '0');
    } else {
        const std::size_t decimals = -_exponent;
        // 5 * 10^-3 is filled up to "0005", so that the point can go in as "0.005".
        if (text.size() <= decimals)
            text.insert(0, decimals + 1 - text.size(), '0');
        text.insert(text.size() - decimals, 1, '.');
        // Only zeros behind the point may go: "12.00" becomes "12." and then "12".
        text.erase(text.find_last_not_of('0') + 1);
        if (text.back() == '.')
            text.pop_back();
    }
    return _coefficient < 0 ? '-' + text : text;
}

Decimal operator+(Decimal a, Decimal b) {
    if (a._exponent < b._exponent)
        std::swap(a, b);
    if (a._coefficient == 0)
        return b;
    // Brings a down to the exponent of b: 1.5 + 0.25 becomes 150 + 25, at 10^-2. The limit keeps a
    // below 10^37, so the sum can't overflow.
    for (; a._exponent > b._exponent && Abs(a._coefficient) < kPowers[36]; --a._exponent)
        a._coefficient *= 10;
    // Capped at the last entry of kPowers, where b has shrunk to nothing but its mark.
    const int excess = std::min(a._exponent - b._exponent, 38); // digits of b that are too small to count
    const Integer addend = MarkCut(b._coefficient / kPowers[excess], b._coefficient % kPowers[excess]);
    return Decimal::Rounded(a._coefficient + addend, a._exponent);
}

Decimal operator*(Decimal a, Decimal b) {
    const int exponent = a._exponent + b._exponent;
    Integer product;
    if (!__builtin_mul_overflow(a._coefficient, b._coefficient, &product))
        return Decimal::Rounded(product, exponent);

    // In halves of 14 digits, as on paper; the result is high * 10^28 + low.
    const Integer half = kPowers[14];
    const Integer a1 = a._coefficient / half, a0 = a._coefficient % half;
    const Integer b1 = b._coefficient / half, b0 = b._coefficient % half;
    const Integer middle = a1 * b0 + a0 * b1;
    const Integer high = a1 * b1 + middle / half, low = middle % half * half + a0 * b0;
    // All parts have the same sign. low can reach nearly 2 * 10^28, more than the divisor; the
    // first step in Rounded then carries the surplus into whole.
    return Decimal::Rounded(high, low, kPowers[28], exponent + 28);
}

Decimal operator/(Decimal a, Decimal b) {
    assert(b._coefficient != 0);
    // Moving the sign to the dividend keeps the divisor positive, and quotient and remainder agree
    // in sign.
    const Integer dividend = b._coefficient < 0 ? -a._coefficient : a._coefficient;
    const Integer divisor = Abs(b._coefficient);
    return Decimal::Rounded(dividend / divisor, dividend % divisor, divisor, a._exponent - b._exponent);
}

Decimal Decimal::Rounded(Integer coefficient, int exponent) {
    int excess = 0;
    // Stops at the end of kPowers. Rounding up can still leave exactly 10^28.
    while (kDigits + excess <= 38 && Abs(coefficient) >= kPowers[kDigits + excess])
        ++excess;
    return Decimal(DropDigits(coefficient, excess, Ties::ToEven), exponent + excess);
}

// (whole + rest / divisor) * 10^exponent
Decimal Decimal::Rounded(Integer whole, Integer rest, Integer divisor, int exponent) {
    // Long division, one digit a turn, until nothing is left or 31 digits are there: 1 / 8 goes 1,
    // 12, 125 and ends with exponent -3.
    for (; rest != 0 && Abs(whole) < kPowers[kDigits + 2]; --exponent) {
        whole = whole * 10 + rest * 10 / divisor;
        rest = rest * 10 % divisor;
    }
    return Rounded(MarkCut(whole, rest), exponent);
}

Decimal::Integer Decimal::WholePart() const {
    // Cuts towards zero: 2.9 gives 2 and -2.9 gives -2.
    if (_exponent < 0)
        return _exponent < -37 ? 0 : _coefficient / kPowers[-_exponent];
    Integer whole = _coefficient;
    // For huge numbers the loop stops early, so the result isn't exact but still fits no 64-bit
    // integer.
    for (int i = 0; i < _exponent && Abs(whole) < kPowers[20]; ++i) // beyond any 64-bit integer
        whole *= 10;
    return whole;
}
