#pragma once
#include "utility/MathUtility.h"

#include <nlohmann/json_fwd.hpp>

#include <algorithm>
#include <cstdint>
#include <iterator>
#include <limits>
#include <optional>
#include <string>
#include <vector>

struct RewardInfor;

struct TournamentUserInfor {
    std::string Icon, UDID; // Icon: the address of a picture
    int Rank = 0;
    std::uint64_t Score = 0;
    int VipPoint = 0;
    std::uint64_t Reward = 0;
};

// The round of a section, as the server last told it.
struct TournamentInformation {
    std::uint64_t Bet = 0;
    int State = 0;        // 1 while the round is played
    float TimeRemain = 0; // seconds until that changes
    std::uint64_t Pool = 0;
    std::optional<TournamentUserInfor> SelfRankInfor; // the player
    std::vector<TournamentUserInfor> RankInfor, TopInfor;
};

// What game and server agree on: players who bet alike are in the same section, and the best share its pool.
namespace TournamentHelperNew {

inline constexpr int TournamentMaxRank = 200;
inline constexpr std::uint64_t TournamentRewardGrade[] = {2'000, 50'000, 1'000'000}; // bets
inline constexpr float RewardPercentByRank[] = {
    0.30f, 0.20f, 0.15f, 0.10f, 0.05f, 0.02f, 0.02f, 0.02f, 0.02f, 0.02f};

inline int BetToSection(std::uint64_t bet) { // from 1; a threshold belongs to the lower one
    return static_cast<int>(std::ranges::lower_bound(TournamentRewardGrade, bet) - TournamentRewardGrade) + 1;
}

// What a rank wins: it has to fit into 32 bits. The ten best share the pool, forty more have a fixed prize
// where bets are high.
inline std::uint64_t CalculateRewardByRank(const TournamentInformation& info, int rank) {
    constexpr int kSharers = std::size(RewardPercentByRank), kWinners = 50;
    constexpr std::uint64_t kHighest = std::numeric_limits<std::int32_t>::max();
    if (rank < 1 || rank > kWinners)
        return 0;
    if (rank <= kSharers)
        return std::min(MathUtility::ScaleCredits(info.Pool, RewardPercentByRank[rank - 1]), kHighest);
    const int section = BetToSection(info.Bet);
    return section < 3 ? 0 : MathUtility::ScaleCredits(TournamentRewardGrade[section - 2], 0.4f);
}

// The bets of a section: 2000-50K. Here a threshold belongs to the higher one.
std::string BetToSectionString(std::uint64_t bet);

// What the player has won in the current round of the bet's section, as this device knows it.
std::uint64_t LocalScore(std::uint64_t bet);

// These are none if the reply makes no sense. Whom the server leaves out of the ranking is on the last place.
std::optional<TournamentInformation> JSONToTInfor(const nlohmann::ordered_json& reply);
std::optional<std::vector<RewardInfor>> JSONToRewards(const nlohmann::ordered_json& reply);

} // namespace TournamentHelperNew
