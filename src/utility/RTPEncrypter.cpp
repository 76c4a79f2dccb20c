#include "utility/RTPEncrypter.h"

#include "BuildSettings.h"
#include "utility/EncryptUtility.h"

#include <bit>
#include <type_traits>

using namespace BuildSettings;

namespace {

// Each byte by itself, the lowest first, so that no carry goes from one to the next.
template <class Number, std::size_t Size, class Change>
Number ChangeBytes(Number value, const char (&addition)[Size], const char (&mask)[Size], Change change) {
    static_assert(Size == sizeof(Number) + 1, "the build settings have a character for each byte");
    using Bits = std::make_unsigned_t<Number>;
    Bits result = 0;
    for (std::size_t i = 0; i < sizeof(Number); ++i) {
        const auto byte = static_cast<std::uint8_t>(static_cast<Bits>(value) >> 8 * i);
        const std::uint8_t changed = change(byte, addition[i], mask[i]);
        result |= static_cast<Bits>(changed) << 8 * i;
    }
    return static_cast<Number>(result);
}

constexpr auto kScramble = [](int byte, int addition, int mask) {
    return static_cast<std::uint8_t>((byte ^ mask) + addition);
};
constexpr auto kUnscramble = [](int byte, int addition, int mask) {
    return static_cast<std::uint8_t>((byte - addition) ^ mask);
};

} // namespace

std::int64_t RTPEncrypter::EncryptConfigLong(std::int64_t value) {
    return ChangeBytes(value, kConfig8byteAddition, kConfig8byteMask, kScramble);
}

std::int64_t RTPEncrypter::DecryptConfigLong(std::int64_t value) {
    return ChangeBytes(value, kConfig8byteAddition, kConfig8byteMask, kUnscramble);
}

std::int32_t RTPEncrypter::EncryptConfigInt(std::int32_t value) {
    return ChangeBytes(value, kConfig4byteAddition, kConfig4byteMask, kScramble);
}

std::int32_t RTPEncrypter::DecryptConfigInt(std::int32_t value) {
    return ChangeBytes(value, kConfig4byteAddition, kConfig4byteMask, kUnscramble);
}

std::int32_t RTPEncrypter::EncryptConfigFloat(float value) {
    return EncryptConfigInt(std::bit_cast<std::int32_t>(value));
}

float RTPEncrypter::DecryptConfigFloat(std::int32_t value) {
    return std::bit_cast<float>(DecryptConfigInt(value));
}

std::string RTPEncrypter::EncryptDataString(std::string_view text) {
    return EncryptUtility::EncryptText(text, kDataStringKey);
}

std::string RTPEncrypter::DecryptDataString(std::string_view cipher) {
    return EncryptUtility::DecryptText(cipher, kDataStringKey);
}
