/*
 * Converts the club data to and from JSON through one table of keys and fields. Reading first
 * turns numbers stored as texts into plain ones.
 */
#include "userdata/ClubUserData.h"

#include "userdata/SavedValues.h"

namespace {

constexpr std::tuple kMembers{
    Member{"barPoint", &ClubUserData::BarPoints},
    Member{"stageOneTime", &ClubUserData::StageOneStamp},
    Member{"stageTwoTime", &ClubUserData::StageTwoStamp},
    Member{"levelUpCount", &ClubUserData::LevelUpCount},
    Member{"CheckInDays", &ClubUserData::CheckInDays},
    Member{"CollectedCheckInLevels", &ClubUserData::CollectedIndexs},
    Member{"CollectDailyBonusStamp", &ClubUserData::DailyBonusStamp},
    Member{"DepositCredits", &ClubUserData::DepositCredits},
    Member{"DepositClubPoints", &ClubUserData::DepositClubPoints},
    Member{"spinBetIds", &ClubUserData::SpinBetIds},
    Member{"StartCollectSpinLevel", &ClubUserData::StartSpinLevel},
    Member{"DepositCardDays", &ClubUserData::DepositCardDays}};

} // namespace

void to_json(engine::Json& json, const ClubUserData& club) {
    WriteMembers(json, club, kMembers);
}

void from_json(const engine::Json& json, ClubUserData& club) {
    engine::Json plain = json;
    for (engine::Json& member : plain) {
        // A list ["3","7"] becomes [3,7]. A single value iterates as itself, so a member "12"
        // becomes 12 too. Text that is not JSON throws here, before club has been changed.
        for (engine::Json& item : member) { // some lists have their numbers as texts
            if (item.is_string())
                item = engine::Json::parse(item.get<std::string>());
        }
    }
    // Set before ReadMembers, so that a stored StartCollectSpinLevel replaces it.
    club.StartSpinLevel = -1;
    ReadMembers(plain, club, kMembers);
}
