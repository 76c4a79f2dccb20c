/*
 * Turns a player's record into bytes and back, and into text for testers. Both byte directions go
 * through one list of fields, so they can't disagree about the order. The text has a list of its
 * own, with another order and without Joined, so a new field has to be added in both places.
 */
#include "activities/snakes/rules/NewSnakeLadderUserData.h"

#include "activities/props/rules/UserDataText.h"
#include "userdata/UserDataBytes.h"

namespace {

constexpr std::size_t kMinByteCount = 82;

// The order here is the order in the saved bytes: moving a field, or putting one in between, would
// make older records read wrongly. The tuple holds references, const ones for encoding and
// writable ones for decoding, so data must outlive it.
auto FieldsOf(auto& data) {
    return std::tie(
        data.NeedTutorial,
        data.PurchasedPropA,
        data.PurchasedPropB,
        data.PurchasedPropC,
        data.MissionState,
        data.Level,
        data.MissionType,
        data.InflationIndex,
        data.DiceProgressPermill,
        data.ChessPlace,
        data.StepCount,
        data.RollDiceCount,
        data.CurrentDifficulty,
        data.NextLevelDifficulty,
        data.MissionValue,
        data.DiceNum,
        data.PropAValue,
        data.PropBValue,
        data.PropCValue,
        data.FinalPrize,
        data.UnUsedPropAs,
        data.UnUsedPropCs,
        data.Joined);
}

} // namespace

std::string NewSnakeLadderUserData::ToString() const {
    return UserDataText(21)
        .Add("NeedTutorial", NeedTutorial)
        .Add("PurchasedPropA", PurchasedPropA)
        .Add("PurchasedPropB", PurchasedPropB)
        .Add("PurchasedPropC", PurchasedPropC)
        .Add("MissionState", std::uint64_t{MissionState})
        .Add("UserLevelIndex", std::uint64_t{InflationIndex})
        .Add("Level", Level)
        .Add("MissionType", std::uint64_t{MissionType})
        .Add("DiceProgressPermill", std::uint64_t{DiceProgressPermill})
        .Add("ChessPlace", std::uint64_t{ChessPlace})
        .Add("StepCount", std::uint64_t{StepCount})
        .Add("RollDiceCount", std::uint64_t{RollDiceCount})
        .Add("CurrentDifficulty", CurrentDifficulty)
        .Add("NextLevelDifficulty", NextLevelDifficulty)
        .Add("MissionValue", std::uint64_t{MissionValue})
        .Add("DiceNum", std::uint64_t{DiceNum})
        .Add("PropAValue", PropAValue)
        .Add("PropBValue", PropBValue)
        .Add("PropCValue", PropCValue)
        .Add("FinalPrize", FinalPrize)
        .Add("UnUsedPropAs", UnUsedPropAs)
        .Add("UnUsedPropCs", UnUsedPropCs)
        .Text();
}

std::vector<std::uint8_t> NewSnakeLadderDataManager::EncodedUserData(const NewSnakeLadderUserData& data) {
    return UserDataBytes::Encode(FieldsOf(data));
}

NewSnakeLadderUserData NewSnakeLadderDataManager::DecodedUserData(std::span<const std::uint8_t> bytes) {
    NewSnakeLadderUserData data;
    // With 81 bytes nothing is decoded and the defaults stay, so the piece stands on cell 1. From
    // 82 on, the fields are written straight into data through the references.
    if (bytes.size() >= kMinByteCount)
        UserDataBytes::Decode(bytes, FieldsOf(data));
    return data;
}
