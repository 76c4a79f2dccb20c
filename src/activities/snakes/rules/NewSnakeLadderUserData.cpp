#include "activities/snakes/rules/NewSnakeLadderUserData.h"

#include "activities/props/rules/UserDataText.h"
#include "engine/core/Log.h"
#include "utility/TypeUtility.h"

#include <stdexcept>

namespace {

constexpr std::size_t MIN_BYTE_COUNT = 82;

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
    std::vector<std::uint8_t> bytes;
    const auto append = [&bytes](const auto&... fields) { (TypeUtility::AppendBytes(bytes, fields), ...); };
    append(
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
    return bytes;
}

NewSnakeLadderUserData NewSnakeLadderDataManager::DecodedUserData(std::span<const std::uint8_t> bytes) {
    using namespace TypeUtility;
    NewSnakeLadderUserData data;
    if (bytes.size() < MIN_BYTE_COUNT)
        return data;
    try {
        std::size_t start = 0;
        data.NeedTutorial = GetBool(bytes, start);
        data.PurchasedPropA = GetBool(bytes, start);
        data.PurchasedPropB = GetBool(bytes, start);
        data.PurchasedPropC = GetBool(bytes, start);
        data.MissionState = GetByte(bytes, start);
        data.Level = GetInt32(bytes, start);
        data.MissionType = GetByte(bytes, start);
        data.InflationIndex = GetByte(bytes, start);
        data.DiceProgressPermill = GetUInt16(bytes, start);
        data.ChessPlace = GetUInt32(bytes, start);
        data.StepCount = GetUInt32(bytes, start);
        data.RollDiceCount = GetUInt32(bytes, start);
        data.CurrentDifficulty = GetInt32(bytes, start);
        data.NextLevelDifficulty = GetInt32(bytes, start);
        data.MissionValue = GetUInt32(bytes, start);
        data.DiceNum = GetUInt32(bytes, start);
        data.PropAValue = GetUInt64(bytes, start);
        data.PropBValue = GetUInt64(bytes, start);
        data.PropCValue = GetUInt64(bytes, start);
        data.FinalPrize = GetUInt64(bytes, start);
        data.UnUsedPropAs = GetListUInt16(bytes, start);
        data.UnUsedPropCs = GetListUInt16(bytes, start);
        data.Joined = GetBool(bytes, start);
    } catch (const std::runtime_error& error) {
        engine::LogWarning("Decode Error: ", error.what());
    }
    return data;
}
