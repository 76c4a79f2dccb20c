#include "tools/simulate/Simulation.h"

#include "core/features/RTPCtrlManager.h"
#include "core/spin/CoreUtility.h"
#include "utility/RandomUtility.h"

Simulation::Simulation(const Options& options)
    : _options(options), _records(options.seed), _machine(options.machine, _records) {
    RandomUtility::SeedAllOthers(options.seed);
    RTPCtrlManager::Instance().FixMode(options.mode);
}

Simulation::Totals Simulation::Run(const Watcher& watcher) {
    Totals totals;
    const auto input = std::make_shared<CoreSpinInput>(_options.bet, _machine.Config().BasicConfig.ReelCount);
    for (; totals.spins < _options.spins; ++totals.spins) {
        const std::uint32_t before = _records.seed;
        const std::shared_ptr<CoreSpinResult> result = _machine.Spin(input);
        const double ratio = static_cast<double>(result->WinAmount) / static_cast<double>(_options.bet);
        totals.paid += ratio;
        totals.wins += result->WinAmount > 0;
        totals.nearHits += result->Type == SpinResultType::NearHit;
        ++totals.tiers[PuzzleUtility::GetWinType(static_cast<float>(ratio))];
        for (const SmallGameState state : result->TriggedSmallGame)
            ++totals.features[state];
        if (watcher)
            watcher(*result, before, _records.seed);
    }
    return totals;
}
