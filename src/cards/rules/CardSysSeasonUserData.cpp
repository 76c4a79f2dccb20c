#include "cards/rules/CardSysSeasonUserData.h"

#include "engine/core/Log.h"
#include "utility/TypeUtility.h"

#include <stdexcept>

namespace {

constexpr std::size_t kMinByteCount = 57; // fewer are none

} // namespace

std::vector<std::uint8_t> CardSysSeasonUserDataManager::Encode(const CardSysSeasonUserData& data) {
    std::vector<std::uint8_t> bytes;
    const auto append = [&bytes](const auto&... fields) { (TypeUtility::AppendBytes(bytes, fields), ...); };
    append(
        data.firstOpenAtThisCycle,
        data.starCount,
        data.franticSpin,
        data.cycle,
        data.betSpinTimes,
        data.gotFrenzyChallenge,
        data.betAmountValue,
        data.useClawMachineStamp,
        data.historyCards,
        data.preCollectedFrenzyChallenges,
        data.collectedCards,
        data.normalWildCards,
        data.goldenWildCards,
        data.superWildCards);
    return bytes;
}

CardSysSeasonUserData CardSysSeasonUserDataManager::Decode(std::span<const std::uint8_t> bytes) {
    if (bytes.size() < kMinByteCount)
        return {};
    using namespace TypeUtility;
    try {
        std::size_t start = 0;
        return {// read in this order
                .firstOpenAtThisCycle = GetBool(bytes, start),
                .starCount = GetInt32(bytes, start),
                .franticSpin = GetInt32(bytes, start),
                .cycle = GetInt32(bytes, start),
                .betSpinTimes = GetInt32(bytes, start),
                .gotFrenzyChallenge = GetInt32(bytes, start),
                .betAmountValue = GetUInt64(bytes, start),
                .useClawMachineStamp = GetUInt64(bytes, start),
                .historyCards = GetListInt32(bytes, start),
                .preCollectedFrenzyChallenges = GetListInt32(bytes, start),
                .collectedCards = GetDictionaryInt32Bool(bytes, start),
                .normalWildCards = GetListUInt64(bytes, start),
                .goldenWildCards = GetListUInt64(bytes, start),
                .superWildCards = GetListUInt64(bytes, start)};
    } catch (const std::runtime_error& error) {
        engine::LogWarning("Decode Error: ", error.what());
        return {};
    }
}
