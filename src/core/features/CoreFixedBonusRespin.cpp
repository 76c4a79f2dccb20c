/*
 * Plays two respin games that hold symbols and spin again while respin symbols increase. Each
 * InitPuzzleSpinResultList drives the machine and passes every spin to AddSpin, which stores it
 * and decides whether another follows. The two share _bonusRespinCount, which has to be set before
 * the first AddSpin of a chain. TakePrize plays the game and adds up the stored spins.
 */
#include "core/features/CoreFixedBonusRespin.h"

#include "core/features/JackpotManagerNew.h"
#include "core/spin/CoreUtility.h"
#include "core/spin/CoreVolatileSymbolGenerator.h"
#include "core/spin/SmallGameConfigs.h"

#include <ranges>

namespace {

constexpr int kViewJackpotCount = 4;                  // held symbols that the view celebrates as a jackpot
constexpr int kMostInRespin = 8, kMostInFreeSpin = 5; // respin symbols; with more of them the game is over

bool IsMatchBonus(const CoreSymbol& symbol) {
    const SymbolType type = symbol.Data->symbolType;
    return type == SymbolType::Bonus || type == SymbolType::Jackpot || type == SymbolType::BonusRespin;
}

int CountRespinSymbols(const CoreSpinResult& result) {
    return CoreUtility::GetMatchSymbolCount(result.ReelSymbolList, SymbolType::BonusRespin);
}

} // namespace

void CoreHoldAndRespin::Init(CoreMachine& machine) {
    // Null with any other kind of generator; AddSpin then leaves out the jackpot.
    _coreGenerator = dynamic_cast<const CoreVolatileSymbolGenerator*>(&machine.Generator());
}

std::vector<CoreSymbol> CoreHoldAndRespin::GetFixedCoreSymbol(const CoreSpinResult& result) {
    std::vector<CoreSymbol> held;
    std::ranges::copy_if(std::views::join(result.ReelSymbolList), std::back_inserter(held), IsMatchBonus);
    return held;
}

// Goes on only if the count beats the highest so far and stays within the limit. With 2 so far and
// a limit of 8, a spin with 3 goes on, while one with 2 or 9 is the last. As the count has to rise
// each time, a chain must end.
bool CoreHoldAndRespin::AddSpin(
    std::shared_ptr<CoreSpinResult> result, std::vector<CoreSymbol> held, int mostRespinSymbols) {
    const int count = CountRespinSymbols(*result);
    const bool isRespin = count > _bonusRespinCount && count <= mostRespinSymbols;
    if (isRespin) {
        _bonusRespinCount = count;
    } else if (_coreGenerator) {
        _coreGenerator->SetJackpotResult(*result);
        JackpotManagerNew::Instance().RefreshReward(*result);
    }
    // Read after the jackpot is settled, as that may concern the result's own flag. Four held
    // symbols at the end also set the flag for the view, but TakePrize asks only the results.
    const bool isJackpot =
        result->IsJackpotWin || (!isRespin && std::ssize(GetFixedCoreSymbol(*result)) >= kViewJackpotCount);
    RepidHitPuzzleSpinResult& spin = _spinResultList.emplace_back();
    spin.Result = std::move(result);
    spin.FixedSymbol = std::move(held);
    spin.LastSpinTimes = _lastSpinTimes;
    spin.IsJackpotWin = isJackpot;
    spin.IsRespin = isRespin;
    return isRespin;
}

std::uint64_t CoreHoldAndRespin::TotalWinAmount() const {
    std::uint64_t total = 0;
    for (const RepidHitPuzzleSpinResult& spin : _spinResultList)
        total += spin.Result->WinAmount;
    return total;
}

MachineTestIndieGameResult CoreHoldAndRespin::TakePrize(CoreMachine& machine, std::uint64_t) {
    // The bet is that of the spin that started the game, not the argument. Spins are added to
    // _spinResultList without clearing it, so Reset belongs between two games.
    InitPuzzleSpinResultList(machine, machine.SpinResult()->BetAmount);
    return {
        TotalWinAmount(),
        "Spins : " + std::to_string(_spinResultList.size()) + ";",
        std::ranges::any_of(_spinResultList, [](const auto& spin) { return spin.Result->IsJackpotWin; })};
}

std::optional<MachineTestIndieGameResult>
CoreHoldAndRespin::SimulateUserPlay(CoreMachine& machine, std::uint64_t betAmount) {
    return TakePrize(machine, betAmount);
}

bool CoreFixedBonusRespin::CheckTriggerFixedBonusRespin(CoreMachine&, const CoreSpinResult& result) {
    // Respins are ruled out, so that the game does not start again from its own spins.
    return !result.IsRespin && CountRespinSymbols(result) > 0;
}

void CoreFixedBonusRespin::InitPuzzleSpinResultList(CoreMachine& machine, std::uint64_t betAmount) {
    const auto input = MakeRespinInput(machine, betAmount);
    // Starts from the symbols already there: the first respin has to show more of them to win
    // another.
    _bonusRespinCount = CountRespinSymbols(*machine.SpinResult());
    std::vector<CoreSymbol> held = GetFixedCoreSymbol(*machine.SpinResult());
    for (bool isRespin = true; isRespin;) {
        input->ReelFixedSymbols = held;
        const auto result = machine.Spin(input);
        // The exchange stores what was held while the reels turned and leaves in held what the
        // next spin has to keep.
        isRespin = AddSpin(result, std::exchange(held, GetFixedCoreSymbol(*result)), kMostInRespin);
    }
}

bool CoreFixedBonusFewTimesFreeSpin::CheckTriggerFixedBonusFewTimesFreeSpin(
    CoreMachine& machine, const CoreSpinResult& result) {
    const auto& config =
        *machine.Config().GetSmallGameConfig<RepidHitConfig>(::SmallGameState::BonusFewTimesRespin);
    return CoreUtility::GetMatchSymbolCount(result.ReelSymbolList, SymbolType::Bonus) >=
        config.TriggerFewTimesRespinBonusCount;
}

void CoreFixedBonusFewTimesFreeSpin::InitPuzzleSpinResultList(CoreMachine& machine, std::uint64_t betAmount) {
    const MachineConfig& config = machine.Config();
    std::vector<CoreSymbol> jackpots;
    for (int reel = 1; reel <= config.BasicConfig.ReelCount; ++reel)
        jackpots.push_back(
            {.ReelId = reel,
             .Data = config.SymbolConfig.GetSymbolDataByType(SymbolType::Jackpot),
             .SymbolOffset = 1});

    const auto input = MakeRespinInput(machine, betAmount);
    _lastSpinTimes = config.GetSmallGameConfig<RepidHitConfig>(SmallGameState)->FewTimesRespinCount;
    // Lowered before the spins are stored: with a count of 3, they carry 2, 1 and 0.
    while (_lastSpinTimes-- > 0) {
        // Each free spin starts afresh with the jackpots alone and a count of 0, so one respin
        // symbol is enough to go on. Without this, symbols of the free spin before would stay
        // held.
        input->ReelFixedSymbols = jackpots;
        _bonusRespinCount = 0;
        for (bool isRespin = true; isRespin;) {
            const auto result = machine.Spin(input);
            // Taken before AddSpin, so unlike in the other game the stored symbols already include
            // those that have just landed.
            input->ReelFixedSymbols = GetFixedCoreSymbol(*result);
            isRespin = AddSpin(result, input->ReelFixedSymbols, kMostInFreeSpin);
        }
    }
}
