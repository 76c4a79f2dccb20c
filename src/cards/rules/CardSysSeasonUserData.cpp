/*
 * Turns a player's season data into bytes and back, through one list of fields that both
 * directions share. Bytes that are too few or don't read give a fresh record, never a half-filled
 * one.
 */
#include "cards/rules/CardSysSeasonUserData.h"

#include "userdata/UserDataBytes.h"

namespace {

constexpr std::size_t kMinByteCount = 57; // fewer are none

// std::tie holds references, so Decode fills the record through them. With auto& the same list
// also takes the const record of Encode.
auto FieldsOf(auto& data) {
    return std::tie(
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
}

} // namespace

std::vector<std::uint8_t> CardSysSeasonUserDataManager::Encode(const CardSysSeasonUserData& data) {
    return UserDataBytes::Encode(FieldsOf(data));
}

CardSysSeasonUserData CardSysSeasonUserDataManager::Decode(std::span<const std::uint8_t> bytes) {
    CardSysSeasonUserData data;
    if (bytes.size() < kMinByteCount || !UserDataBytes::Decode(bytes, FieldsOf(data)))
        return {};
    return data;
}
