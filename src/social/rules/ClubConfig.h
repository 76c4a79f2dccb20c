#pragma once
#include "config/ConfigTable.h"
#include "engine/core/Enum.h"
#include "tables/ClubConfigData.h"
#include "utility/NumberText.h"

#include <map>

ENUM(ClubStage, OutClub, ClubStageOne, ClubStageTwo)
ENUM(GetPointsWay, Spin, LevelUp, Store, Pass)
ENUM(BuffType, LevelUp, DailyBonus, HourAccelerate) // what members have

// A way to get points, as the club's window tells it.
struct RulesData {
    GetPointsWay Way = GetPointsWay::Spin;
    std::string Description;
    bool ShowProgress = false;
    std::string GiftPoints;
};

// The club's numbers and texts. What is missing has the value given here. Bets are places in the list of
// ordinary machines, 0 for the lowest one.
class ClubConfig : public ConfigTable<ClubConfig, ClubConfigData, SystemConfig> {
public:
    static constexpr const char* Name = "ClubConfig";
    static void Check(const std::vector<ClubConfigData>& rows, const TellMistake& tell);

    int ClubBarLength() const { return Read("ClubBarLength", 1400); }    // points; each stage needs one bar
    int BuffDuration() const { return Read("BuffDuration", 1); }         // of a stage, in days
    int ClubPointPreDay() const { return Read("ClubPointPreDay", 200); } // of a card that members get
    float LevelUpRatio() const { return Read("LevelUpRatio", 1.5f); }    // of experience
    float HourlyRatio() const { return Read("HourlyRatio", 0.5f); }      // of the wait for the hourly bonus
    int LevelSpan() const { return Read("LevelSpan", 5); }               // levels from award to award
    int EverySpanLevelMin() const { return Read("EverySpanLevelMin", 100); } // points of one
    int SpinCount() const { return Read("SpinCount", 100); }                 // spins from award to award
    std::string PointsDesFormat() const { return ValueFromKey("PointsDesFormat"); }
    const std::string& ValueFromKey(std::string_view key) const;

    // Checking in brings points after so many days. A level is one of these, by its index.
    std::map<int, int> GetDailyCheckInConfig() const; // points by days
    std::vector<int> GetCheckInLevels() const;        // the days, ascending
    int GetTotalCheckInDays() const;                  // of the last level; 0 without any
    int GetCheckInRewardsByDays(int days) const;
    int GetCheckInRewardsByIndex(int index) const;
    bool IsMaxCheckInDays(int checkInDays) const;

    struct BetRange {
        int min, max; // the first that counts, and the one that brings the full award
    };
    BetRange GetBetMinAndMax(int level) const;
    int GetCurrentLevelSection(int level) const; // of levels that have the same bets; 0 below the first one
    bool CanAddSpinCount(int betId) const;       // whether the player's spins with this bet count
    int TryGetPointBySpinSave(const std::vector<int>& betIds, int level) const; // 0 if they are too few

    // Points by products, in the order of the table.
    std::vector<std::pair<std::string, int>> GetAllIPAIdsSetting() const;
    int GetPointsByIPAId(std::string_view productId) const; // 0 if it brings none

    std::uint64_t GetCreditsByPoints(int points) const; // for those beyond two bars

    const std::string& GetClubDes(ClubStage stage) const;
    const std::string& GetBuffTips(BuffType type) const;
    std::string GetCollectedBonusTips() const;
    std::map<GetPointsWay, RulesData> GetBaseRulesData() const;

private:
    template <class T>
    T Read(std::string_view key, T otherwise) const {
        return NumberText::Read<T>(ValueFromKey(key)).value_or(otherwise);
    }
};
