/*
 * Computes a tournament's standings from scratch at each call and stores nothing. Rivals fill the
 * places that players leave free; then the field is sorted, the pool summed, and rewards and ranks
 * given out, in that order, since rewards are calculated from the sorted field and its pool.
 */
#include "server/TournamentField.h"

#include <random>

namespace server {
namespace {

using namespace TournamentHelperNew;

constexpr double kWinsOfSections[] = {
    1'000, 10'000, 300'000, 10'000'000}; // what rivals win follows from them
constexpr int kPeople = 40;              // who have pictures

// Over the whole round.
double WinOfRival(std::int64_t round, int section, int rival) {
    // The same round, section and rival give the same luck each time, so a rival's score only
    // grows with progress and comes out the same when prizes are paid.
    const auto seed =
        static_cast<std::uint32_t>((round * std::size(kWinsOfSections) + section) * 1000 + rival);
    const double luck = 0.8 + 0.4 * std::mt19937(seed)() / std::mt19937::max();
    // Sections count from 1. The first rival of section 1 wins 800,000 to 1,200,000.
    return 2'000 * kWinsOfSections[section - 1] / (rival + 1) * luck;
}

} // namespace

TournamentInformation MakeTournamentField(
    std::int64_t round,
    std::uint64_t bet,
    double progress,
    std::vector<TournamentUserInfor> players,
    const std::string& pictures) {
    TournamentInformation information;
    information.Bet = bet;
    std::vector<TournamentUserInfor>& field = information.RankInfor;
    const int rivals = TournamentMaxRank - static_cast<int>(players.size());
    for (int rival = 1; rival <= rivals; ++rival) {
        field.push_back(
            {pictures + std::to_string((round + rival) % kPeople + 1) + "/picture",
             "rival_" + std::to_string(rival),
             0,
             static_cast<std::uint64_t>(WinOfRival(round, BetToSection(bet), rival) * progress)});
    }
    field.insert(field.end(), players.begin(), players.end());
    // In a tie rivals stay ahead, as they were added first.
    std::ranges::stable_sort(field, std::greater(), &TournamentUserInfor::Score);
    for (const TournamentUserInfor& user : field)
        information.Pool += user.Score / 100; // each alone: the sum of forged scores may be too large
    for (int rank = 1; TournamentUserInfor & user : field) {
        user.Reward = CalculateRewardByRank(information, rank);
        user.Rank = rank++;
    }
    return information;
}

} // namespace server
