#include "core/spin/LuckyConfig.h"

#include "utility/RTPEncrypter.h"

int LuckyConfig::IsInLongLuckyPeriod(
    std::uint64_t credits,
    std::uint64_t longLucky,
    std::uint64_t referenceCredits,
    std::uint64_t referenceLongLucky,
    std::uint64_t itemCredits) const {
    const auto isWithin = [&](float creditsFactor, float luckyFactor) {
        const float item = static_cast<float>(itemCredits);
        return creditsFactor * item + static_cast<float>(referenceCredits) > static_cast<float>(credits) &&
            luckyFactor * item + static_cast<float>(referenceLongLucky) > static_cast<float>(longLucky);
    };
    if (isWithin(_longLuckyAdd_CreditsFactor2, _longLuckyAdd_LuckyFactor2))
        return 2;
    return isWithin(_longLuckyAdd_CreditsFactor1, _longLuckyAdd_LuckyFactor1) ? 1 : 0;
}

int LuckyConfig::GetScrambledInt(std::string_view key, int otherwise) const {
    const bool isThere = !ValueFromKey(key).empty();
    return isThere ? RTPEncrypter::DecryptConfigInt(GetIntValueFromKey(key)) : otherwise;
}

std::uint64_t LuckyConfig::GetScrambledLong(std::string_view key, std::uint64_t otherwise) const {
    const bool isThere = !ValueFromKey(key).empty();
    return isThere ? RTPEncrypter::DecryptConfigLong(GetLongValueFromKey(key)) : otherwise;
}

float LuckyConfig::GetScrambledFloat(std::string_view key) const {
    const bool isThere = !ValueFromKey(key).empty();
    return isThere ? RTPEncrypter::DecryptConfigFloat(GetIntValueFromKey(key)) : 0;
}
