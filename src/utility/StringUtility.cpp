/*
 * Turns numbers into short texts for display, and cuts, fills and hashes texts. The number
 * functions choose a unit by the size of the number or by the digits it would leave, divide by it
 * and append its letter. Those that divide integers cut off the rest, while those that show
 * hundredths go through Decimal and round ties away from zero. No function keeps state between
 * calls.
 */
#include "utility/StringUtility.h"

#include "utility/Decimal.h"
#include "utility/NumberText.h"

#include <openssl/evp.h>

#include <cstdlib>

namespace {

constexpr std::uint64_t kThousand = 1'000, kMillion = 1'000'000, kBillion = 1'000'000'000;

struct Unit {
    std::uint64_t size;
    char letter;
    bool isAllowed;

    std::string Show(std::uint64_t number) const {
        return StringUtility::FormatNumberStringWithComma(number / size) + letter;
    }
};

// A unit larger than the number leaves 0 and so no digits, which rules it out wherever at least
// one digit is asked for.
int CountDigits(std::uint64_t number) { // none for 0
    int count = 0;
    for (; number > 0; number /= 10)
        ++count;
    return count;
}

// The length must not be below the number of digits, as the unsigned difference would wrap around.
// The callers keep to this by passing at most 999 for three places and 99 for two.
std::string PadWithZeros(std::uint64_t number, std::size_t length) {
    const std::string text = std::to_string(number);
    return std::string(length - text.size(), '0') + text;
}

// 12.3 for 123 tenths, 12 for 120
std::string ShowTenths(std::uint64_t tenths) {
    const std::string whole = std::to_string(tenths / 10);
    return tenths % 10 == 0 ? whole : whole + '.' + std::to_string(tenths % 10);
}

std::string ShowHundredths(Decimal value, bool hasDecimals) {
    // Rounding comes before the split, so that a carry reaches the whole part: 12.999 becomes
    // 13.00. Without decimals the rounded value is then cut, so 12.99 shows as 12 but 12.996 as
    // 13.
    value = value.Round(2, Decimal::Ties::AwayFromZero);
    const std::string whole = StringUtility::FormatNumberStringWithComma(value.Truncate());
    if (!hasDecimals)
        return whole;
    return whole + '.' + PadWithZeros(((value - value.Truncate()) * 100).Truncate(), 2);
}

const char* OrdinalEnding(int lastDigit) {
    return lastDigit == 1 ? "st" : lastDigit == 2 ? "nd" : lastDigit == 3 ? "rd" : "th";
}

} // namespace

std::string StringUtility::FormatNumberStringWithComma(std::uint64_t num) {
    std::string text = std::to_string(num);
    // Goes from the end to the front, so that an inserted comma does not shift the places still to
    // come: 1234567 gets its commas at 4 and then at 1. Stopping above 0 keeps 123456 from
    // beginning with one.
    for (int i = static_cast<int>(text.size()) - 3; i > 0; i -= 3)
        text.insert(i, 1, ',');
    return text;
}

std::string StringUtility::ConvertDigitalULongToString(std::uint64_t num) {
    return FormatNumberStringWithComma(num);
}

std::string StringUtility::ConvertDigitalIntToString(int num) {
    // Widened to 64 bits first, because the smallest int has no positive counterpart among the
    // ints.
    const std::string text = FormatNumberStringWithComma(std::abs(std::int64_t{num}));
    return num < 0 ? '-' + text : text;
}

std::string StringUtility::FormatNumberString(std::uint64_t num, bool addComma, bool useMillion) {
    // The lambda captures nothing, so it converts to the same function pointer type as the other
    // branch.
    const auto show =
        addComma ? FormatNumberStringWithComma : [](std::uint64_t n) { return std::to_string(n); };
    if (num < kBillion || !useMillion)
        return show(num);
    // For 1,234,567,890 these are 1,234 millions and 1,234,567 % 1000 = 567, hence 1,234.567M. The
    // last three digits are cut, not rounded.
    return show(num / kMillion) + '.' + PadWithZeros(num / kThousand % 1000, 3) + 'M';
}

std::string StringUtility::FormatNumberStringWithProperty(std::uint64_t num, bool addComma, bool withKM) {
    // Commas win if both flags are set.
    return addComma ? FormatNumberStringWithComma(num)
        : withKM    ? FormatNumberWithKM(num)
                    : std::to_string(num);
}

std::string StringUtility::FormatNumberWithKM(std::uint64_t num) {
    if (num < 10 * kThousand)
        return std::to_string(num);
    return num < 10 * kMillion ? std::to_string(num / kThousand) + 'K' : std::to_string(num / kMillion) + 'M';
}

std::string StringUtility::FormatNumberToKM(std::uint64_t num) {
    if (num < 10 * kThousand)
        return std::to_string(num);
    // Divides down to tenths of the unit, which cuts the rest: 12,399 / 100 is 123 tenths, shown
    // as 12.3K.
    return num < 10 * kMillion ? ShowTenths(num / 100) + 'K' : ShowTenths(num / 100'000) + 'M';
}

std::string StringUtility::FormatNumberWithKM(
    std::uint64_t num, bool useComma, std::uint64_t startUseK, std::uint64_t startUseM) {
    // The caller's limits count only if they are in order, and each one only if it is above its
    // own unit. The defaults of 0 and 0 are not in order, so 10,000 and 10,000,000 apply. With
    // 5,000 and 500,000, K begins at 5,000 but M still at 10,000,000.
    const bool isOrdered = startUseK < startUseM;
    if (num < (isOrdered && startUseK > kThousand ? startUseK : 10 * kThousand))
        return ShowHundredths(num, useComma);
    if (num < (isOrdered && startUseM > kMillion ? startUseM : 10 * kMillion))
        return ShowHundredths(Decimal(num) / kThousand, useComma) + 'K';
    return ShowHundredths(Decimal(num) / kMillion, useComma) + 'M';
}

std::string StringUtility::FormatNumberToKMB(std::uint64_t num) {
    const auto show = [num](std::uint64_t unit, char letter) {
        return (Decimal(num) / unit).Round(2, Decimal::Ties::AwayFromZero).ToString() + letter;
    };
    if (num < kThousand)
        return std::to_string(num);
    return num < kMillion ? show(kThousand, 'K') : num < kBillion ? show(kMillion, 'M') : show(kBillion, 'B');
}

std::string
StringUtility::ConvertNumberToStringWithoutDot(std::uint64_t number, bool useK, bool useM, bool useB) {
    return ConvertNumberToStringWithCertainDigitCount(number, 1, useK, useM, useB);
}

std::string StringUtility::ConvertNumberToStringWithCertainDigitCount(
    std::uint64_t number, int leastDisplayDigits, bool useK, bool useM, bool useB) {
    // The second round asks for one digit only and serves numbers for which no allowed unit leaves
    // enough. With three digits wanted, 1,234,567 becomes 1,234K if K is allowed; with M alone the
    // first round finds nothing and the second gives 1M.
    for (const int digits : {leastDisplayDigits, 1}) {
        for (const Unit& unit :
             {Unit{kBillion, 'B', useB}, Unit{kMillion, 'M', useM}, Unit{kThousand, 'K', useK}}) {
            if (unit.isAllowed && CountDigits(number / unit.size) >= digits)
                return unit.Show(number);
        }
    }
    return FormatNumberStringWithComma(number);
}

std::string StringUtility::ConvertNumberToStringWithCertainDigitCountFromSmallUnit(
    std::uint64_t number, int mostDisplayDigits, bool useK, bool useM, bool useB) {
    if (CountDigits(number) < mostDisplayDigits)
        return FormatNumberStringWithComma(number);
    for (const Unit& unit :
         {Unit{kThousand, 'K', useK}, Unit{kMillion, 'M', useM}, Unit{kBillion, 'B', useB}}) {
        // The units grow from one to the next, so the first fit is the smallest: 45,678 leaves 45,
        // which is fewer than three digits, and shows as 45K.
        if (unit.isAllowed && CountDigits(number / unit.size) < mostDisplayDigits)
            return unit.Show(number);
    }
    return ConvertNumberToStringWithoutDot(number, useK, useM, useB);
}

std::int64_t StringUtility::MakeZeroDigit(std::int64_t n, int digitCount) {
    const int length = static_cast<int>(std::to_string(n).size());
    // A negative number of places rounds to the left of the point: 1250 with two digits gives
    // 1200, and 1350 gives 1400. The limit of length - 1 makes 47 with five digits round to tens,
    // so to 50 and not to 0.
    return Decimal(n).Round(-std::min(digitCount, length - 1)).Truncate<std::int64_t>();
}

std::string StringUtility::ConvertNumberToOrder(int num) {
    // The remainder of a negative number is negative or 0, hence std::abs.
    return std::to_string(num) + OrdinalEnding(std::abs(num % 10));
}

std::string StringUtility::ToOrdinal(int value) {
    const int lastTwo = std::abs(value % 100);
    // A tens digit of 1 takes "th" whatever follows, in every hundred: 112 leaves 12, and 12 / 10
    // is 1.
    return std::to_string(value) + (lastTwo / 10 == 1 ? "th" : OrdinalEnding(lastTwo % 10));
}

// The text is reduced to ASCII before it is hashed, so a UTF-8 letter of several bytes adds a
// single question mark. Any change to this step changes the digests of texts with such letters.
std::string StringUtility::GetStringMD5(std::string_view str) {
    std::string ascii;
    for (const char c : str) {
        const auto byte = static_cast<unsigned char>(c);
        if (byte < 0x80)
            ascii += c;
        else if (byte >= 0xC0) // a letter's first byte; the others follow
            ascii += '?';
    }
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    EVP_Digest(ascii.data(), ascii.size(), digest, &length, EVP_md5(), nullptr);
    std::string text;
    for (unsigned i = 0; i < length; ++i) {
        // The upper half of the byte comes first, and a small byte keeps its leading 0: 10 becomes
        // 0A. The 16 bytes of an MD5 thus give 32 characters.
        text += "0123456789ABCDEF"[digest[i] / 16];
        text += "0123456789ABCDEF"[digest[i] % 16];
    }
    return text;
}

// Characters between the two ends stay even if matchArray lacks them: "US$ 1,299.00" trimmed to
// digits is "1,299.00". The result is a view into str, so the text behind str must outlive it.
std::string_view StringUtility::Trim(std::string_view str, std::string_view matchArray) {
    const std::size_t first = str.find_first_of(matchArray);
    return first == str.npos ? "" : str.substr(first, str.find_last_of(matchArray) - first + 1);
}

std::string StringUtility::SubstractStr(std::string_view str, std::string_view refStr) {
    std::string rest(str);
    const std::size_t start = rest.find(refStr);
    if (start != rest.npos && str != refStr) // a text without itself is that text
        rest.erase(start, refStr.size());
    return rest;
}

std::optional<float> StringUtility::ConstructPrice(std::string_view currentPriceStr) {
    return NumberText::Read<float>(Trim(currentPriceStr, "0123456789"));
}

std::string StringUtility::CountOf(std::int64_t count, std::string_view thing) {
    return std::to_string(count) + " " + std::string(thing) + (count == 1 ? "" : "S");
}

std::string StringUtility::Fill(std::string text, const std::vector<std::string>& values) {
    for (std::size_t i = 0; i < values.size(); ++i) {
        const std::string place = "{" + std::to_string(i) + "}";
        // Fills only the first place with this number; a second {0} stays as it is.
        if (const std::size_t at = text.find(place); at != std::string::npos)
            text.replace(at, place.size(), values[i]);
    }
    return text;
}

std::string StringUtility::AnalyzeURL(std::string_view url, std::string_view tag) {
    const std::size_t start = url.find(tag);
    if (start == url.npos)
        return "default";
    // Without a following '&', find gives npos, and substr stops at the end of the text. For the
    // tag id, "a=1&id=7&b=2" gives "id=7" here, and the loop below leaves "7".
    std::string value(url.substr(start, url.find('&', start) - start));
    const std::string key = std::string(tag) + '=';
    // After an erasure i stays where it is, because the rest of the text has moved up to that
    // place.
    for (std::size_t i = 0; (i = value.find(key, i)) != value.npos;)
        value.erase(i, key.size());
    return value;
}
