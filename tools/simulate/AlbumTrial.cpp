#include "tools/simulate/AlbumTrial.h"

#include "cards/rules/CollectCardConfig.h"
#include "cards/rules/CollectCardManager.h"
#include "config/BetOptionConfig.h"
#include "progress/rules/UserLevelSystem.h"
#include "tools/simulate/PlayerTrials.h"
#include "userdata/LevelData.h"
#include "userdata/UserBasicData.h"
#include "utility/RandomUtility.h"

#include <algorithm>
#include <numeric>

using engine::Json;

namespace {

constexpr int kDays = 182;

struct Course {
    int firstGroup = 2 * kDays, album = 2 * kDays; // days, or longer than the trial
    double back = 0;                               // of the bets
};

// Without a bet it follows the level.
Course PlayHalfAYear(std::int64_t spinsOfDay, std::uint64_t bet, bool revealsDaily) {
    UserBasicData& user = UserBasicData::Instance();
    user.CardCollection = {};
    user.CardNeedRevel = {};
    user.SetCredits(0, /*save=*/false);
    user.SetUserLevelData({1, 0}, /*save=*/false);
    UserLevelSystem::Instance().TestCleanLevel();
    CollectCardManager& album = CollectCardManager::Instance();
    const std::vector<CollectCardGroupData>& groups = CollectCardGroupConfig::Instance().Rows();
    Course course;
    double bets = 0;
    std::uint64_t paid = 0;
    for (int day = 1; day <= kDays; ++day) {
        for (std::int64_t spin = 0; spin < spinsOfDay; ++spin) {
            const std::uint64_t made =
                bet > 0 ? bet : PlayerTrials::BetOf(UserLevelSystem::Instance().Level());
            album.TryCollectCard(made);
            bets += static_cast<double>(made);
            if (bet == 0)
                UserLevelSystem::Instance().AddLevelXP(static_cast<std::int64_t>(made), /*save=*/false);
        }
        if (!revealsDaily && day < kDays)
            continue;
        user.SetCredits(0, /*save=*/false); // new levels pay, too
        album.RevelCard();
        for (const CollectCardGroupData& group : groups)
            album.CollectGroupReward(group.Group);
        paid += user.Credits();
        const auto complete = std::ranges::count_if(groups, [&](const CollectCardGroupData& group) {
            return album.CollectedGroupReward(group.Group);
        });
        if (complete > 0)
            course.firstGroup = std::min(course.firstGroup, day);
        if (complete == std::ssize(groups))
            course.album = std::min(course.album, day);
    }
    course.back = static_cast<double>(paid) / bets;
    return course;
}

int Median(std::vector<int> values) {
    std::ranges::sort(values);
    return values[values.size() / 2];
}

Json PlayMany(std::uint32_t players, std::int64_t spinsOfDay, std::uint64_t bet) {
    std::vector<int> firstGroups, albums;
    double back = 0, hoarded = 0;
    for (std::uint32_t i = 0; i < players; ++i) {
        const Course course = PlayHalfAYear(spinsOfDay, bet, /*revealsDaily=*/true);
        firstGroups.push_back(course.firstGroup);
        albums.push_back(course.album);
        back += course.back / players;
        hoarded += PlayHalfAYear(spinsOfDay, bet, /*revealsDaily=*/false).back / players;
    }
    return {
        {"bet", bet},
        {"firstGroup", Median(firstGroups)},
        {"album", Median(albums)},
        {"back", back},
        {"backIfHoarded", hoarded}};
}

} // namespace

Json AlbumTrial::Play(std::uint32_t players, std::int64_t spinsOfDay, std::uint32_t seed) {
    constexpr int kLevels = 100;
    RandomUtility::SeedAllOthers(seed);
    UserBasicData::Instance().DeleteFile();
    Json bets = Json::array();
    std::map<std::uint64_t, double> shares;
    for (const std::uint64_t bet : BetOptionConfig::Instance().GetMachineBetOptions("M1")) {
        bets.push_back(PlayMany(players, spinsOfDay, bet));
        shares[bet] = bets.back()["back"];
    }
    double ofAllLevels = 0;
    for (int level = 1; level <= kLevels; ++level)
        ofAllLevels += shares[PlayerTrials::BetOf(level)] / kLevels;
    return {
        {"players", players},
        {"spinsOfDay", spinsOfDay},
        {"bets", bets},
        {"beginners", PlayMany(players, spinsOfDay, /*bet=*/0)},
        {"backOfAllLevels", ofAllLevels}};
}
