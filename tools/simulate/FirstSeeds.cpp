#include "tools/simulate/FirstSeeds.h"

#include "core/spin/CoreUtility.h"
#include "core/spin/MachineConfig.h"
#include "machine/MachineController.h"
#include "tools/simulate/NewPlayer.h"

#include <random>

namespace {

constexpr int kSpins = 50, kGreatWins = 2;

} // namespace

bool FirstSeeds::IsGood(const std::string& machine, std::uint32_t seed) {
    NewPlayer player(machine, seed, seed);
    double paid = 0;
    int greatWins = 0;
    bool hasSeenBonus = MachineController::Instance().BasicConfig().SmallGameTypes.empty();
    for (int spin = 0; spin < kSpins; ++spin) {
        if (!player.CanSpin())
            return false;
        const Simulation::Round round = player.Spin();
        paid += round.paid;
        greatWins += round.paid >= CoreUtility::GetWinTypeThreshold(WinType::Big);
        hasSeenBonus = hasSeenBonus || !round.games.empty();
    }
    return paid >= kSpins && greatWins >= kGreatWins && hasSeenBonus;
}

std::vector<std::uint32_t> FirstSeeds::Find(const std::string& machine, int count, std::uint32_t searchSeed) {
    std::vector<std::uint32_t> seeds;
    for (std::mt19937 candidates(searchSeed); std::ssize(seeds) < count;) {
        if (const std::uint32_t seed = candidates(); IsGood(machine, seed))
            seeds.push_back(seed);
    }
    return seeds;
}
