/*
 * Plays the whole bonus game of a spin in one go: CalculateAllRoundResult chooses extra reel turns
 * or free spins and stores each round, and SimulateUserPlay only adds up what is stored. Init has
 * to come first, as the rounds read _demonHunterConfig. Free spins are real spins of the machine,
 * and each gets its own list of extra reel turns, which may be empty.
 */
#include "core/features/CoreDemonHunter.h"

#include "core/features/RTPCtrlManager.h"
#include "core/spin/CoreUtility.h"
#include "core/spin/SmallGameConfigs.h"

#include <ranges>

namespace {

constexpr int kMostFreeSpins = 32'767; // also where each one wins another

// Looks only at symbols of winning lines, so a wild elsewhere on the reels starts nothing.
bool CanTriggerExtraReel(const CoreSpinResult& result) {
    const auto symbols = result.GetMultiLineWinSymbols();
    return std::ranges::any_of(std::views::join(symbols), [](const CoreSymbol& symbol) {
        return CoreUtility::IsSymbolMatch(symbol, SymbolType::Wild);
    });
}

int CountBonus(const CoreSpinResult& result) {
    return CoreUtility::GetMatchSymbolCount(result.ReelSymbolList, SymbolType::Bonus);
}

// The static methods have no _demonHunterConfig, so the config comes from the spin itself. It is
// dereferenced at once: the spin must belong to a machine that has this game.
const DemonHunterConfig& ConfigOf(const CoreSpinResult& result) {
    return *result.Config().GetSmallGameConfig<DemonHunterConfig>(SmallGameState::DemonHunter);
}

} // namespace

bool CoreDemonHunter::CheckTriggerDemonHunter(CoreMachine&, const CoreSpinResult& result) {
    return CanTriggerExtraReel(result) || GetTrigleFreeSpinTimes(result) > 0;
}

int CoreDemonHunter::GetTrigleFreeSpinTimes(const CoreSpinResult& result) {
    const DemonHunterConfig& config = ConfigOf(result);
    return CountBonus(result) >= config.FreeSpinTriggerCount ? config.FreeSpinDefaultStep : 0;
}

int CoreDemonHunter::GetFreeSpinTimes(const CoreSpinResult& result) {
    return ConfigOf(result).GetFreeSpinTimesByCount(CountBonus(result));
}

void CoreDemonHunter::Init(CoreMachine& machine) {
    _demonHunterConfig = machine.Config().GetSmallGameConfig<DemonHunterConfig>(SmallGameState);
}

void CoreDemonHunter::Reset() {
    _spinType = DemonHunterSpinType::None;
    _freeSpinResults.clear();
    _extraReelResults.clear();
    _extraReelResultsInFreeSpin.clear();
    _totalFreeSpinTimes = 0;
}

void CoreDemonHunter::CalculateAllRoundResult(CoreMachine& machine, std::uint64_t betAmount) {
    Reset();
    const std::shared_ptr<CoreSpinResult> result = machine.SpinResult();
    // The wild is asked for first. A spin with a winning wild and enough bonus symbols turns only
    // the extra reel, and _totalFreeSpinTimes stays 0.
    if (CanTriggerExtraReel(*result)) {
        _spinType = DemonHunterSpinType::ExtraReel;
        _extraReelResults = TurnExtraReel(machine, *result, _demonHunterConfig->ExtraReelInMormalStep);
    } else {
        _spinType = DemonHunterSpinType::FreeSpin;
        PlayFreeSpins(machine, betAmount);
    }
}

CoreDemonHunter::Rounds
CoreDemonHunter::TurnExtraReel(CoreMachine& machine, const CoreSpinResult& result, int count) const {
    Rounds rounds;
    const SingleReel& strip = machine.Config().ReelConfig.GetExtraReel();
    const RollHelper& roller = RTPCtrlManager::Instance().GetReelRollHelper(strip, false);
    const auto input = std::make_shared<CoreSpinInput>(result.SpinInput());
    for (int turn = 0; turn < count; ++turn) {
        const int stop = roller.RollAnyIndex(machine.Roller());
        const SymbolData& data = machine.Config().SymbolConfig.GetSymbolData(strip.GetSymbol(stop));
        auto shown = std::make_shared<CoreSpinResult>(SpinResultType::Loss, machine, input);
        shown->Stops = {stop};
        // The stop is an index from 0 while StopId counts from 1, so index 4 becomes StopId 5.
        shown->SymbolList = {{.ReelId = strip.Id(), .StopId = stop + 1, .Data = &data}};
        shown->WinRatio = static_cast<float>(data.multiplier);
        shown->FeedBetAndWinAmount(result.BetAmount);
        rounds.push_back({DemonHunterSpinType::ExtraReel, shown});
    }
    return rounds;
}

void CoreDemonHunter::PlayFreeSpins(CoreMachine& machine, std::uint64_t betAmount) {
    const DemonHunterConfig& config = *_demonHunterConfig;
    _totalFreeSpinTimes = GetTrigleFreeSpinTimes(*machine.SpinResult());
    // The total can grow inside the loop and is read again before each spin. The cap limits the
    // spins played, not the total.
    for (int spin = 1; spin <= std::min(_totalFreeSpinTimes, kMostFreeSpins); ++spin) {
        const auto input = MakeRespinInput(machine, betAmount);
        input->IsUseSmallGameProb = config.IsUseSmallgameProb;
        const std::shared_ptr<CoreSpinResult> result = machine.Spin(input);
        result->SmallGameState = SmallGameState;
        // A spin without a winning wild still adds an empty list, which keeps both vectors in
        // step: entry 0 belongs to spin 1 in each.
        _extraReelResultsInFreeSpin.push_back(TurnExtraReel(
            machine, *result, CanTriggerExtraReel(*result) ? config.ExtraReelInFreeSpinStep : 0));
        // With 10 spins won, the third is stored with 8 left of 10. If it adds 5, the total
        // becomes 15 only after that, and the fourth is stored with 12 left.
        const int left = _totalFreeSpinTimes - spin + 1;
        _freeSpinResults.push_back({DemonHunterSpinType::FreeSpin, result, left, _totalFreeSpinTimes, spin});
        _totalFreeSpinTimes += GetFreeSpinTimes(*result);
    }
}

std::optional<MachineTestIndieGameResult> CoreDemonHunter::SimulateUserPlay(CoreMachine&, std::uint64_t) {
    MachineTestIndieGameResult played;
    const auto pay = [&](const Rounds& rounds) {
        for (const DemonHunterRoundResult& round : rounds) {
            played.WinAmount += round.SpinResult->WinAmount;
            played.CustomData += std::string(engine::NameOf(round.SpinType)) + ":" +
                std::to_string(round.SpinResult->WinAmount) + "~";
        }
    };
    // Extra turns won in free spins follow after all the free spins, so the text is not in the
    // order of play.
    pay(_freeSpinResults);
    pay(_extraReelResults);
    for (const Rounds& rounds : _extraReelResultsInFreeSpin)
        pay(rounds);
    return played;
}
