/*
 * Reads the club's settings out of the text values of a table and works out points, credits and
 * texts from them. Lists of steps go from ValueFromKey() through ReadPairs() and ReadSteps() to
 * StepAt(), which picks the step for a player's level. Nothing parsed is kept here: a getter
 * splits its text again on each call, which counts in a loop. Entries that can't be read drop out,
 * and single numbers fall back to the defaults given to Read().
 */
#include "social/rules/ClubConfig.h"

#include "config/NumericalInflationController.h"
#include "progress/rules/UserLevelSystem.h"
#include "utility/StringParsing.h"

#include <cmath>
#include <numeric>

namespace {

// Written 3,100;7,250. What doesn't read is left out, and of two equal keys the first counts.
template <class Key>
std::vector<std::pair<Key, int>> ReadPairs(const std::string& text) {
    std::vector<std::pair<Key, int>> pairs;
    for (const std::string& entry : StringUtility::Split(StringUtility::ClearUselessChars(text, ';'), ';')) {
        const std::vector<std::string> fields = StringUtility::Split(entry);
        if (fields.size() < 2)
            continue;
        std::optional<Key> key;
        if constexpr (std::is_same_v<Key, int>)
            key = NumberText::Read<int>(fields[0]);
        else
            key = fields[0];
        const auto value = NumberText::Read<int>(fields[1]);
        // A vector with a linear search instead of a map, because the order of the text has to
        // survive for GetAllIPAIdsSetting().
        if (key && value && std::ranges::find(pairs, *key, &std::pair<Key, int>::first) == pairs.end())
            pairs.emplace_back(*key, *value);
    }
    return pairs;
}

std::map<int, int> ReadSteps(const std::string& text) {
    const auto pairs = ReadPairs<int>(text);
    return {pairs.begin(), pairs.end()};
}

// The last step that the level has reached.
std::pair<int, int> StepAt(const std::map<int, int>& steps, int level) {
    // With steps at 5 and 20, level 19 gives the step at 5 and level 20 the one at 20. Level 4
    // lies below the first step and gives 0 and 0, as does an empty map.
    const auto above = steps.upper_bound(level);
    return above == steps.begin() ? std::pair(0, 0) : std::pair<int, int>(*std::prev(above));
}

} // namespace

void ClubConfig::Check(const std::vector<ClubConfigData>& rows, const TellMistake& tell) {
    for (std::size_t row = 0; row < rows.size(); ++row) {
        for (const char* key : {"ClubBarLength", "BuffDuration", "LevelSpan", "SpinCount"}) {
            // Unreadable text counts as 0 and is reported too. Other code divides by ClubBarLength
            // and LevelSpan, and a SpinCount of 0 would let an empty list of spins be averaged. A
            // key without a row isn't reported, as its getter has a default.
            if (rows[row].ConfigKey == key && NumberText::Read<int>(rows[row].ConfigVal).value_or(0) < 1)
                tell(row, key, "must be a number from 1 on");
        }
    }
}

const std::string& ClubConfig::ValueFromKey(std::string_view key) const {
    return OrEmpty(Find(&ClubConfigData::ConfigKey, key)).ConfigVal;
}

// --- checking in

std::map<int, int> ClubConfig::GetDailyCheckInConfig() const {
    return ReadSteps(ValueFromKey("DailyCheckIn"));
}

std::vector<int> ClubConfig::GetCheckInLevels() const {
    std::vector<int> levels;
    for (const auto& [days, points] : GetDailyCheckInConfig())
        levels.push_back(days);
    return levels;
}

int ClubConfig::GetTotalCheckInDays() const {
    const std::vector<int> levels = GetCheckInLevels();
    return levels.empty() ? 0 : levels.back();
}

int ClubConfig::GetCheckInRewardsByDays(int days) const {
    const std::map<int, int> points = GetDailyCheckInConfig();
    const auto level = points.find(days);
    return level == points.end() ? 0 : level->second;
}

int ClubConfig::GetCheckInRewardsByIndex(int index) const {
    const std::map<int, int> points = GetDailyCheckInConfig();
    // An index past the last level brings 0. It must not be negative, since std::next would then
    // step back before the first element.
    return index < std::ssize(points) ? std::next(points.begin(), index)->second : 0;
}

bool ClubConfig::IsMaxCheckInDays(int checkInDays) const {
    return checkInDays >= GetTotalCheckInDays();
}

// --- spins

ClubConfig::BetRange ClubConfig::GetBetMinAndMax(int level) const {
    return {
        StepAt(ReadSteps(ValueFromKey("MinBetLevel")), level).second,
        StepAt(ReadSteps(ValueFromKey("MaxBetLevel")), level).second};
}

int ClubConfig::GetCurrentLevelSection(int level) const {
    return StepAt(ReadSteps(ValueFromKey("MinBetLevel")), level).first;
}

bool ClubConfig::CanAddSpinCount(int betId) const {
    const std::map<int, int> steps = ReadSteps(ValueFromKey("MinBetLevel"));
    const int level = UserLevelSystem::Instance().Level();
    // StepAt() gives a minimum of 0 below the first step, which would let every bet count, so the
    // level is compared with that step first.
    return !steps.empty() && steps.begin()->first <= level && betId >= StepAt(steps, level).second;
}

// In single precision, and whole points for each step of the bet, as the award has always been worked out.
int ClubConfig::TryGetPointBySpinSave(const std::vector<int>& betIds, int level) const {
    if (std::ssize(betIds) < SpinCount())
        return 0;
    const double sum = std::accumulate(betIds.begin(), betIds.end(), 0.0);
    const auto average = static_cast<float>(sum / static_cast<double>(betIds.size()));
    const auto [min, max] = GetBetMinAndMax(level);
    const int lowest = Read("SpinMin", 50), highest = Read("SpinMax", 100);
    // Integer division, and 0 for an empty range, which then brings just the lowest points. With
    // points from 50 to 100 and bets from 2 to 7 the step is 50 / 5 = 10, and an average bet of
    // 4.25 brings 2.25 * 10 + 50 = 72.5, rounded up to 73.
    const int step = max - min < 1 ? 0 : (highest - lowest) / (max - min);
    return static_cast<int>(std::ceil(
        (average - static_cast<float>(min)) * static_cast<float>(step) + static_cast<float>(lowest)));
}

// --- purchases, and credits for points

std::vector<std::pair<std::string, int>> ClubConfig::GetAllIPAIdsSetting() const {
    return ReadPairs<std::string>(ValueFromKey("PointByIPAIdstr"));
}

int ClubConfig::GetPointsByIPAId(std::string_view productId) const {
    for (const auto& [id, points] : GetAllIPAIdsSetting()) {
        if (id == productId)
            return points;
    }
    return 0;
}

std::uint64_t ClubConfig::GetCreditsByPoints(int points) const {
    // With a bar of 1400 and a rate of 2, 3000 points leave 200 spare and make 400 credits before
    // inflation. The test below also keeps a negative number out of the unsigned result.
    const int spare = points - 2 * ClubBarLength();
    if (spare <= 0)
        return 0;
    const auto credits = static_cast<std::uint64_t>(Read("ExchangeRate", 2.0f) * static_cast<float>(spare));
    return NumericalInflationController::Instance().InflateCredits(InflatioType::Rewards, credits).Truncate();
}

// --- texts

const std::string& ClubConfig::GetClubDes(ClubStage stage) const {
    switch (stage) {
    case ClubStage::OutClub:
        break;
    case ClubStage::ClubStageOne:
        return ValueFromKey("ClubStageOneDes");
    case ClubStage::ClubStageTwo:
        return ValueFromKey("ClubStageTwoDes");
    }
    return ValueFromKey("OutClubDes");
}

const std::string& ClubConfig::GetBuffTips(BuffType type) const {
    switch (type) {
    case BuffType::LevelUp:
        return ValueFromKey("LevelUpBuffTips");
    case BuffType::DailyBonus:
        return ValueFromKey("DailyBonusBuffTips");
    case BuffType::HourAccelerate:
        break;
    }
    return ValueFromKey("HourlyBounsBuffTips");
}

std::string ClubConfig::GetCollectedBonusTips() const {
    const std::string& tips = ValueFromKey("DailyBonusCollectedTips");
    return tips.empty() ? "You have received the reward, please come back tomorrow." : tips;
}

// Written Spin,1,Play 100 spins,50 to 100;... The second field tells whether the way has a progress.
std::map<GetPointsWay, RulesData> ClubConfig::GetBaseRulesData() const {
    std::map<GetPointsWay, RulesData> rules;
    for (const std::string& entry : StringUtility::Split(ValueFromKey("RulesDatas"), ';')) {
        const std::vector<std::string> fields = StringUtility::Split(entry);
        if (fields.size() < 4)
            continue;
        const auto way = TypeUtility::GetEnumFromString(fields[0], GetPointsWay::Spin);
        // The first entry for a way stays, later ones are dropped. A description can't hold a
        // comma or semicolon, as both split the text.
        rules.try_emplace(
            way,
            RulesData{
                .Way = way,
                .Description = fields[2],
                .ShowProgress = fields[1] == "1",
                .GiftPoints = fields[3]});
    }
    return rules;
}
