#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// How a caller wants to see an amount of credits.
using CreditsFormateHandler = std::function<std::string(std::uint64_t credits)>;

// Numbers as players read them, with commas between thousands and K, M and B for thousands, millions and
// billions; and a few tools for texts. StringParsing.h reads the values of settings.
namespace StringUtility {

std::string FormatNumberStringWithComma(std::uint64_t num); // 1,234,567
std::string ConvertDigitalULongToString(std::uint64_t num); // the same
std::string ConvertDigitalIntToString(int num);

// From a billion on, useMillion shows millions with three decimals: 1,234.567M
std::string FormatNumberString(std::uint64_t num, bool addComma, bool useMillion);
std::string FormatNumberStringWithProperty(std::uint64_t num, bool addComma, bool withKM);

// Whole thousands from 10,000 and whole millions from 10,000,000 on: 12K
std::string FormatNumberWithKM(std::uint64_t num);
// The same with one decimal, unless it is 0: 12.3K
std::string FormatNumberToKM(std::uint64_t num);
// Rounded to two decimals, which only useComma shows: 12.35K. K and M begin at 10,000 and 10,000,000, or
// where the caller says; that must be above one of the unit, and startUseK below startUseM.
std::string FormatNumberWithKM(
    std::uint64_t num, bool useComma, std::uint64_t startUseK = 0, std::uint64_t startUseM = 0);
// Up to two decimals from 1,000 on: 1.5K, 2M, 1.25B
std::string FormatNumberToKMB(std::uint64_t num);

// Whole numbers of the largest unit that is allowed: 12,345K
std::string ConvertNumberToStringWithoutDot(
    std::uint64_t number, bool useK = false, bool useM = false, bool useB = false);
// The same with the largest unit that leaves at least so many digits, if there is one.
std::string ConvertNumberToStringWithCertainDigitCount(
    std::uint64_t number,
    int leastDisplayDigits = 1,
    bool useK = false,
    bool useM = false,
    bool useB = false);
// The same with the smallest unit, or none, that leaves fewer digits than this, if there is one.
std::string ConvertNumberToStringWithCertainDigitCountFromSmallUnit(
    std::uint64_t number, int mostDisplayDigits = 3, bool useK = false, bool useM = false, bool useB = false);

// Rounds to a multiple of 10^digitCount, half to even; the first digit always stays.
std::int64_t MakeZeroDigit(std::int64_t n, int digitCount);

std::string ConvertNumberToOrder(int num);                       // by the last digit alone: 11st
std::string ToOrdinal(int value);                                // as English wants it: 11th
std::string CountOf(std::int64_t count, std::string_view thing); // 1 SPIN, 2 SPINS

// In upper-case hexadecimal. Each letter that is not ASCII counts as a question mark.
std::string GetStringMD5(std::string_view str);

// From the first to the last character that is one of matchArray.
std::string_view Trim(std::string_view str, std::string_view matchArray);
std::string SubstractStr(std::string_view str, std::string_view refStr); // without the first refStr

// The number in a price text: 1299 for "US$ 1,299.00". None if there is no number.
std::optional<float> ConstructPrice(std::string_view currentPriceStr);

// With values in the places "{0}", "{1}" and so on. A text that has no place for a value stays without it;
// other braces are text.
std::string Fill(std::string text, const std::vector<std::string>& values);

// What follows "tag=" in a link, or "default". The tag is searched as plain text, so it must not be part of
// an earlier word.
std::string AnalyzeURL(std::string_view url, std::string_view tag);

} // namespace StringUtility

namespace StringExtension {

inline bool IsNullOrEmpty(std::string_view s) {
    return s.empty();
}

} // namespace StringExtension
