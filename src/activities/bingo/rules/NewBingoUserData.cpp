#include "activities/bingo/rules/NewBingoUserData.h"

#include "activities/props/rules/UserDataText.h"
#include "userdata/UserDataBytes.h"
#include "utility/RandomUtility.h"

#include <numeric>

namespace {

constexpr std::size_t kMinByteCount = 78;
constexpr int kCentre = 12, kTreasures = 3;

auto FieldsOf(auto& data) {
    return std::tie(
        data.NeedTutorial,
        data.PurchasedPropA,
        data.PurchasedPropB,
        data.PurchasedPropC,
        data.MissionState,
        data.Level,
        data.UseBallTimes,
        data.SmallLevel,
        data.WinType,
        data.MissionType,
        data.InflationIndex,
        data.DiceProgressPermill,
        data.MissionValue,
        data.DiceNum,
        data.PropAValue,
        data.PropBValue,
        data.PropCValue,
        data.FinalPrize,
        data.UnUsedPropAs,
        data.UnUsedPropCs,
        data.MapBingoes,
        data.CollectedBingoes,
        data.MapTreasures);
}

} // namespace

void NewBingoUserData::RefreshNewMapBingoes() {
    std::vector<std::vector<int>> columns;
    for (int column = 0; column < kColumns; ++column) {
        std::vector<int> numbers(kNumbersOfColumn);
        std::iota(numbers.begin(), numbers.end(), column * kNumbersOfColumn + 1);
        columns.push_back(RandomUtility::RollListWithoutGenerator(std::move(numbers), kColumns));
    }
    MapBingoes.clear();
    for (std::size_t cell = 0; cell < MAP_BINGOES_COUNT; ++cell)
        MapBingoes.push_back(static_cast<std::uint8_t>(columns[cell % kColumns][cell / kColumns]));
    MapBingoes[kCentre] = 0;
    CollectedBingoes = {0};

    std::vector<std::uint8_t> numbers = MapBingoes;
    std::erase(numbers, 0);
    MapTreasures = RandomUtility::RollListWithoutGenerator(std::move(numbers), kTreasures);
}

std::string NewBingoUserData::ToString() const {
    return UserDataText(22)
        .Add("NeedTutorial", NeedTutorial)
        .Add("PurchasedPropA", PurchasedPropA)
        .Add("PurchasedPropB", PurchasedPropB)
        .Add("PurchasedPropC", PurchasedPropC)
        .Add("MissionState", std::uint64_t{MissionState})
        .Add("Level", Level)
        .Add("WinType", std::uint64_t{WinType})
        .Add("UseBallTimes", UseBallTimes)
        .Add("SmallLevel", std::uint64_t{SmallLevel})
        .Add("MissionType", std::uint64_t{MissionType})
        .Add("InflationIndex", std::uint64_t{InflationIndex})
        .Add("DiceProgressPermill", std::uint64_t{DiceProgressPermill})
        .Add("MissionValue", std::uint64_t{MissionValue})
        .Add("BallNum", std::uint64_t{DiceNum})
        .Add("PropAValue", PropAValue)
        .Add("PropBValue", PropBValue)
        .Add("PropCValue", PropCValue)
        .Add("FinalPrize", FinalPrize)
        .Add("UnUsedPropAs", UnUsedPropAs)
        .Add("UnUsedPropCs", UnUsedPropCs)
        .Add("PassBingoes Count", std::uint64_t{CollectedBingoes.size()})
        .Text();
}

std::vector<std::uint8_t> NewBingoUserDataManager::EncodedUserData(const NewBingoUserData& data) {
    return UserDataBytes::Encode(FieldsOf(data));
}

NewBingoUserData NewBingoUserDataManager::DecodeUserData(std::span<const std::uint8_t> bytes) {
    NewBingoUserData data;
    if (bytes.size() >= kMinByteCount)
        UserDataBytes::Decode(bytes, FieldsOf(data));
    return data;
}
