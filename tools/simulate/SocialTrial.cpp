#include "tools/simulate/SocialTrial.h"

#include "engine/core/World.h"
#include "framework/NetworkTimeHelper.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "server/DevelopmentServer.h"
#include "server/TournamentField.h"
#include "social/rules/ClubManager.h"
#include "tools/simulate/NewPlayer.h"
#include "tools/simulate/PlayerTrials.h"
#include "userdata/CreditsManager.h"

#include <chrono>
#include <optional>

using namespace engine;
using PlayerTrials::kDay, PlayerTrials::Sums;

namespace {

constexpr int kFirstLevel = 50, kLastLevel = 100;
constexpr int kDays = 5, kFirstDays = 2;   // after which the club is as it stays
constexpr double kSpinTime = 4;            // seconds
constexpr int kRound = 150, kPlayed = 142; // spins; the rest fall into the break

// Without it the club stays closed.
void LearnTime() {
    const server::DevelopmentServer server({}, 0);
    World& world = World::Current();
    world.clock.SetUtc(std::time(nullptr) * 1000);
    world.application.serverUrl = server.Address();
    world.application.isOnline = true;
    while (!NetworkTimeHelper::Instance().IsServerTimeGetted()) {
        world.Frame(0);
        std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
    world.application.isOnline = false;
}

// The prize for what the player has won in one round.
double PrizeFor(std::uint64_t score, std::uint64_t bet, std::int64_t round) {
    const std::string id = "player";
    const TournamentInformation field = server::MakeTournamentField(round, bet, 1, {{"", id, 0, score}});
    return static_cast<double>(std::ranges::find(field.RankInfor, id, &TournamentUserInfor::UDID)->Reward);
}

Sums PlayDays(MachineVisit& player, int level, std::int64_t spins, std::int64_t seed) {
    MachineController& controller = MachineController::Instance();
    World& world = World::Current();
    ClubManager& club = ClubManager::Instance();
    std::optional<PlayerTrials::Ledger> ledger;
    std::int64_t round = seed * 1000;
    std::uint64_t score = 0;
    double prizes = 0;
    const std::int64_t begin = world.clock.Utc();
    for (int day = 0; day < kDays; ++day) {
        world.clock.SetUtc(begin + day * kDay * 1000);
        if (day == kFirstDays) {
            ledger.emplace();
            prizes = 0;
        }
        const int betIndex = PlayerTrials::Become(level);
        const std::uint64_t bet = player.Bet();
        world.Frame(1); // what ended in the night
        club.TryCheckIn();
        club.TryCollectDailyBonus();
        for (std::int64_t spin = 1; spin <= spins; ++spin) {
            const auto win = static_cast<std::uint64_t>(player.Spin().paid * static_cast<double>(bet));
            controller.SetBet(betIndex); // new levels raise it
            world.Frame(kSpinTime);
            club.GetClubRewards();
            score += (spin - 1) % kRound < kPlayed ? win : 0;
            if (spin % kRound == 0 || spin == spins)
                prizes += PrizeFor(std::exchange(score, 0), bet, ++round);
        }
    }
    using enum CreditsChangeSource;
    return {
        {"prizes", prizes / ledger->bets},
        {"spare points", ledger->back[ClubPoints] / ledger->bets},
        {"new levels", ledger->back[LevelUpBonus] / ledger->bets}};
}

} // namespace

Json SocialTrial::Play(std::uint32_t players, std::int64_t spinsOfDay, std::uint32_t seed) {
    LearnTime();
    const std::vector<std::string> machines = PlayerTrials::MachinesForAll();
    Json levels = Json::array();
    for (int level = kFirstLevel; level <= kLastLevel; ++level) {
        std::vector<Sums> results;
        for (std::uint32_t i = 0; i < players; ++i, ++seed) {
            const std::string& machine = machines[seed % machines.size()];
            Sums shares[2]; // without the club, and with it
            for (const bool isOpen : {false, true}) {
                NewPlayer player(machine, seed, seed);
                if (isOpen)
                    ClubManager::Instance().Init();
                shares[isOpen] = PlayDays(player, level, spinsOfDay, seed);
            }
            shares[1]["new levels"] -= shares[0]["new levels"];
            results.push_back(shares[1]);
        }
        levels.push_back({{"level", level}, {"shares", PlayerTrials::Means(results)}});
    }
    return {{"players", players}, {"spinsOfDay", spinsOfDay}, {"levels", levels}};
}
