#include "userdata/ClubUserData.h"

#include "engine/core/Json.h"

namespace {

// Some have their numbers as texts.
std::vector<int> ReadNumbers(const engine::Json& json, const char* key) {
    std::vector<int> numbers;
    const engine::Json items = json.value(key, engine::Json::array());
    for (const engine::Json& item : items)
        numbers.push_back(item.is_string() ? engine::Json::parse(item.get<std::string>()) : item);
    return numbers;
}

} // namespace

void to_json(engine::Json& json, const ClubUserData& club) {
    json = {
        {"barPoint", club.BarPoints},
        {"stageOneTime", club.StageOneStamp},
        {"stageTwoTime", club.StageTwoStamp},
        {"levelUpCount", club.LevelUpCount},
        {"CheckInDays", club.CheckInDays},
        {"CollectedCheckInLevels", club.CollectedIndexs},
        {"CollectDailyBonusStamp", club.DailyBonusStamp},
        {"DepositCredits", club.DepositCredits},
        {"DepositClubPoints", club.DepositClubPoints},
        {"spinBetIds", club.SpinBetIds},
        {"StartCollectSpinLevel", club.StartSpinLevel}};
}

void from_json(const engine::Json& json, ClubUserData& club) {
    club.BarPoints = json.value("barPoint", 0);
    club.StageOneStamp = json.value("stageOneTime", std::uint64_t{0});
    club.StageTwoStamp = json.value("stageTwoTime", std::uint64_t{0});
    club.LevelUpCount = json.value("levelUpCount", 0);
    club.CheckInDays = json.value("CheckInDays", 0);
    club.CollectedIndexs = ReadNumbers(json, "CollectedCheckInLevels");
    club.DailyBonusStamp = json.value("CollectDailyBonusStamp", std::uint64_t{0});
    club.DepositCredits = json.value("DepositCredits", std::uint64_t{0});
    club.DepositClubPoints = json.value("DepositClubPoints", 0);
    club.SpinBetIds = ReadNumbers(json, "spinBetIds");
    club.StartSpinLevel = json.value("StartCollectSpinLevel", -1);
}
