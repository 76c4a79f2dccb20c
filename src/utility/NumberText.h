#pragma once
#include <algorithm>
#include <charconv>
#include <cmath>
#include <concepts>
#include <iterator>
#include <optional>
#include <string>
#include <string_view>

// Numbers as tables, settings and saved games write them, whatever the player's language: 1234.5
namespace NumberText {

inline constexpr std::string_view kSpace = " \t\n\v\f\r";

// The shortest text that reads back as the same number, without an exponent: 2.5, 10. For computed numbers
// that players see, Decimal::FromSingle(x).ToString() leaves out the digits that are only noise.
inline std::string Write(std::integral auto value) {
    return std::to_string(value);
}
inline std::string Write(std::floating_point auto value) {
    char text[400]; // the largest double has 309 digits, the smallest 325
    const auto result = std::to_chars(std::begin(text), std::end(text), value, std::chars_format::fixed);
    return std::string(text, result.ptr);
}

inline std::string_view TrimSpace(std::string_view text) { // at both ends
    const std::size_t first = text.find_first_not_of(kSpace);
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(kSpace) - first + 1);
}

// Reads the whole text. White space around the number and a sign are allowed, with float and double also an
// exponent and commas before the decimal point. None if this is no such number, or one that T cannot hold.
template <class T>
std::optional<T> Read(std::string_view text) {
    text = TrimSpace(text);
    if (text.starts_with('+') && !text.starts_with("+-"))
        text.remove_prefix(1);
    std::string digits(text);
    if constexpr (std::floating_point<T>) {
        const auto wholeEnd = digits.begin() + std::min(digits.find_first_of(".eE"), digits.size());
        digits.erase(std::remove(digits.begin(), wholeEnd, ','), wholeEnd);
    }
    T value{};
    const char* end = digits.data() + digits.size();
    const auto result = std::from_chars(digits.data(), end, value);
    if (result.ec != std::errc() || result.ptr != end)
        return std::nullopt;
    if constexpr (std::floating_point<T>) {
        if (!std::isfinite(value)) // the words "inf" and "nan"
            return std::nullopt;
    }
    return value;
}

} // namespace NumberText
