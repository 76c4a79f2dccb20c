/*
 * Works out all rounds of a game that mixes free spins with respins, and keeps them in one list in
 * the order of play. Full reels of bonus symbols win free spins; enough bonus or wild symbols
 * anywhere win respins, in which these symbols stay and new ones may land. How many are held in
 * the end is drawn first, and the respins are then made to reach that number. Only the last board
 * of each respin series pays. Init must run before the calculation, which reads the configuration
 * kept by it.
 */
#include "core/features/CoreDeluxeVagas.h"

#include "core/features/JackpotManagerNew.h"
#include "core/features/M81Utility.h"
#include "core/features/RTPCtrlManager.h"
#include "core/spin/CoreUtility.h"
#include "core/spin/SmallGameConfigs.h"
#include "utility/RandomUtility.h"
#include "utility/TypeUtility.h"

#include <ranges>

namespace {

constexpr int kMostFreeSpins = 32'767; // also where each one wins another

// Wild symbols count here as well, whereas the full reels that win free spins are searched for
// Bonus.
int CountHeld(const CoreSpinResult& result) {
    return static_cast<int>(
        std::ranges::count_if(std::views::join(result.ReelSymbolList), M81Utility::IsMatchBonusOrWild));
}

// New symbols of the type, each with a bet of its own, in place of others.
void Land(CoreSpinResult& result, SymbolType type, int count, IRandomGenerator& generator) {
    std::vector<CoreSymbol*> others;
    // The pointers lead into the result's own reels, so those lists must not be resized before the
    // symbols have been replaced.
    for (CoreSymbol& symbol : std::views::join(result.ReelSymbolList)) {
        if (!M81Utility::IsMatchBonusOrWild(symbol))
            others.push_back(&symbol);
    }
    const MachineConfig& config = result.Config();
    const std::vector<CoreSymbol*> chosen = RandomUtility::RollList(generator, others, count);
    // Walks the board and not the drawn list, so the bets are rolled in board order. Changing this
    // would give the symbols other bets from the same random numbers.
    for (CoreSymbol* symbol : others) {
        if (std::ranges::count(chosen, symbol) == 0)
            continue;
        const int bet = RandomUtility::RandomIndexByWeight(
            generator, RTPCtrlManager::Instance().GetBonusBetWeight(config));
        symbol->Data = config.SymbolConfig.GetSymbolDataByType(type);
        symbol->BetRatio = config.BasicConfig.GetBonusBetRatio(bet);
        symbol->BetType = config.BasicConfig.GetBonusBetTypeByIndex(bet);
    }
    result.FillFinalCoreSymbol();
}

// Respins pay no lines.
void ClearResultReward(CoreSpinResult& result) {
    result.WinRatio = result.SpecialMultiplierFactor = result.SpecialSmallGameWinRatio = 0;
    result.WinAmount = 0;
    result.Type = SpinResultType::Loss;
}

// A jackpot pays what its pool has come to, and leaves the pool as it is: several may be held at once.
std::uint64_t GetReward(const CoreSpinResult& result, const CoreSymbol& symbol) {
    // For a jackpot, BetRatio is no multiplier but the number of the pool type.
    if (symbol.BetType == BonusBetType::Jackpot)
        return JackpotManagerNew::Instance().GetReward(
            result.Machine().Name(),
            TypeUtility::GetEnumFromInt<JackpotPoolType>(static_cast<int>(symbol.BetRatio)),
            result.BetAmount);
    return M81Utility::GetBonusBet(symbol, result.BetAmount);
}

// Adds to WinAmount, so the rewards must have been cleared before. HeldWins receives one amount
// per held symbol, in reel order.
void PayHeld(DeluxeVagasRoundResult& last) {
    CoreSpinResult& result = *last.SpinResult;
    for (const CoreSymbol& symbol : std::views::join(result.ReelSymbolList)) {
        if (M81Utility::IsMatchBonusOrWild(symbol))
            result.WinAmount += last.HeldWins.emplace_back(GetReward(result, symbol));
    }
    result.Type = SpinResultType::Win;
}

// What the spin shows, as a result of its own, in which nothing turns.
std::shared_ptr<CoreSpinResult> MakeFullBoard(const CoreSpinResult& spin) {
    // Input and result are both new objects, because clearing the rewards on the spin itself would
    // wipe out what its lines have won.
    const auto input = std::make_shared<CoreSpinInput>(spin.SpinInput());
    std::ranges::copy(std::views::join(spin.ReelSymbolList), std::back_inserter(input->ReelFixedSymbols));
    auto board = std::make_shared<CoreSpinResult>(SpinResultType::Loss, spin.Machine(), input);
    board->Copy(spin);
    board->ReelSymbolList = spin.ReelSymbolList;
    ClearResultReward(*board);
    return board;
}

} // namespace

bool CoreDeluxeVagas::CheckTriggerDeluxeVagas(CoreMachine& machine, const CoreSpinResult& result) {
    const auto* config = machine.Config().GetSmallGameConfig<DeluxeVagasConfig>(SmallGameState::DeluxeVegas);
    return GetFreeSpinTimes(result) > 0 || CountHeld(result) >= config->TrigRespinBonusCount;
}

int CoreDeluxeVagas::GetFreeSpinTimes(const CoreSpinResult& result) {
    const auto* config = result.Config().GetSmallGameConfig<DeluxeVagasConfig>(::SmallGameState::DeluxeVegas);
    const auto full = CoreUtility::GetFullMatchReelIndexs(result.ReelSymbolList, SymbolType::Bonus);
    return config->GetFreeSpinTimesByCount(static_cast<int>(full.size()));
}

// Keeps one entry per reel, so that the index still tells the reel. A reel of three symbols with
// matches in rows 0 and 2 gets an empty entry; one with matches in all three keeps its rows.
// Without free spins the whole list is empty.
std::vector<std::vector<int>> CoreDeluxeVagas::GetFullBonusReelSymbol(const CoreSpinResult& result) {
    if (GetFreeSpinTimes(result) <= 0)
        return {};
    auto rows = CoreUtility::GetMatchRows(result.ReelSymbolList, SymbolType::Bonus);
    for (std::size_t reel = 0; reel < rows.size(); ++reel) {
        if (rows[reel].size() < result.ReelSymbolList[reel].size())
            rows[reel].clear();
    }
    return rows;
}

void CoreDeluxeVagas::Init(CoreMachine& machine) {
    _deluxeVagasConfig = machine.Config().GetSmallGameConfig<DeluxeVagasConfig>(SmallGameState);
}

void CoreDeluxeVagas::Reset() {
    _deluxeVagasResults.clear();
    // The respin number is set back only here, so it runs on through all respin series of one
    // game.
    _totalFreeSpinTimes = _respinSpinedTimes = 0;
}

void CoreDeluxeVagas::CalculateAllRoundResult(CoreMachine& machine, std::uint64_t betAmount) {
    Reset();
    const DeluxeVagasConfig& config = *_deluxeVagasConfig;
    std::shared_ptr<CoreSpinResult> result = machine.SpinResult();
    _totalFreeSpinTimes = GetFreeSpinTimes(*result);
    // The spin that started the game may win respins too, and they are played before its free
    // spins.
    TryGenerateRespinResult(machine, result);
    for (int spin = 1; spin <= std::min(_totalFreeSpinTimes, kMostFreeSpins); ++spin) {
        // At this point the result is still that of the previous free spin, so its respins enter
        // the list before the next free spin.
        if (spin > 1) // the last free spin wins no respins
            TryGenerateRespinResult(machine, result);
        const auto input = MakeRespinInput(machine, betAmount);
        input->NormalSwitchProbs = config.NormalFreespinSwitchProbs;
        input->LuckySwitchProbs = config.LuckyFreespinSwitchProbs;
        input->UnluckySwitchProbs = config.UnluckyFreespinSwitchProbs;
        result = machine.Spin(input);
        result->SmallGameState = ::SmallGameState::FreeSpin;
        // Counts the present spin as well: spin 2 of 5 has 4 left.
        const int left = _totalFreeSpinTimes - spin + 1;
        _deluxeVagasResults.push_back(
            {DeluxeVagasSpinType::FreeSpin, result, left, _totalFreeSpinTimes, spin});
        // Added after the round is stored, so a round shows the total without the spins it has won
        // itself. The loop compares with the new total at its next turn.
        _totalFreeSpinTimes += GetFreeSpinTimes(*result);
    }
}

// Takes the pointer by value: the respins move it from board to board, while the caller's free
// spin result stays the same.
void CoreDeluxeVagas::TryGenerateRespinResult(CoreMachine& machine, std::shared_ptr<CoreSpinResult> result) {
    int held = CountHeld(*result);
    const int respins = _deluxeVagasConfig->ReSpinCount;
    if (held < _deluxeVagasConfig->TrigRespinBonusCount || respins <= 0)
        return;
    // On a full board nothing more can land, so a single round shows it and pays at once.
    if (held == machine.Config().BasicConfig.ReelCount * CoreDefine::PaylineHorizonCount) {
        _deluxeVagasResults.push_back({DeluxeVagasSpinType::ReSpin, MakeFullBoard(*result)});
        PayHeld(_deluxeVagasResults.back());
        return;
    }
    IRandomGenerator& generator = machine.Roller();
    // A copy, since entries are set to zero below and the configuration has to keep its weights.
    std::vector<int> weights =
        _deluxeVagasConfig->GetRespinStopReelWeight(RTPCtrlManager::Instance().GetCurrentLuckyMode());
    // An index is a number of held symbols. With 6 held, the weights at 0 to 6 become zero, so
    // that a draw among the remaining weights gives 7 or more; min keeps the fill within a shorter
    // list.
    std::fill_n(weights.begin(), std::min<std::size_t>(held + 1, weights.size()), 0);
    const int target = RandomUtility::RandomIndexByWeight(generator, weights); // held in the end
    int winAt = 0, winCount = 0;
    // Each win starts the count again. With 3 respins, 6 held and a target of 8, let one symbol
    // land at 2 left and, in the next cycle, one at 1 left. These cycles take 2 and 3 respins;
    // then the target is reached, winAt stays 0, which left never equals inside the loop, and 3
    // empty respins end the series after 8.
    for (int left = respins; left > 0;) {
        if (left == respins) { // a new cycle
            winAt = winCount = 0;
            if (held < target) {
                winAt = RandomUtility::RollInt(generator, 1, respins);
                winCount = RandomUtility::RollInt(generator, 1, target - held + 1);
                // Counted when it is drawn, although the symbols land later in the cycle. The next
                // draw comes only after that win, so the number fits the board again by then.
                held += winCount;
            }
        }
        const bool isWin = left == winAt;
        // The new board replaces the old one and is the source of the held symbols for the next
        // respin.
        result = GenerateRespinSingleTimesResult(machine, *result, isWin ? winCount : 0);
        _deluxeVagasResults.push_back(
            {DeluxeVagasSpinType::ReSpin, result, left, respins, ++_respinSpinedTimes});
        left = isWin ? respins : left - 1;
    }
    PayHeld(_deluxeVagasResults.back());
}

// Fixes the held symbols, spins the rest and then puts the planned number of new symbols on the
// board. The rewards are cleared last, which also removes what the spin itself may have won.
std::shared_ptr<CoreSpinResult> CoreDeluxeVagas::GenerateRespinSingleTimesResult(
    CoreMachine& machine, const CoreSpinResult& before, int winCount) const {
    const auto input = MakeRespinInput(machine, before.BetAmount);
    input->NormalSwitchProbs = input->LuckySwitchProbs = input->UnluckySwitchProbs =
        _deluxeVagasConfig->RespinSwitchProbs;
    std::ranges::copy_if(
        std::views::join(before.ReelSymbolList),
        std::back_inserter(input->ReelFixedSymbols),
        M81Utility::IsMatchBonusOrWild);
    const std::shared_ptr<CoreSpinResult> result = machine.Spin(input);
    // New symbols take the type of the last held one, so at least one symbol must be held when any
    // are to land.
    if (winCount > 0)
        Land(*result, input->ReelFixedSymbols.back().Data->symbolType, winCount, machine.Roller());
    ClearResultReward(*result);
    result->SmallGameState = SmallGameState;
    return result;
}

// Null past either end of the list. The pointer leads into the list and is valid only until the
// next Reset or calculation.
const DeluxeVagasRoundResult* CoreDeluxeVagas::GetDeluxeVagasRoundResult(int index) const {
    return index >= 0 && index < std::ssize(_deluxeVagasResults) ? &_deluxeVagasResults[index] : nullptr;
}

std::optional<MachineTestIndieGameResult> CoreDeluxeVagas::SimulateUserPlay(CoreMachine&, std::uint64_t) {
    MachineTestIndieGameResult played;
    for (const DeluxeVagasRoundResult& round : _deluxeVagasResults) {
        // Respins before the last of a series add 0, so the sum counts each held symbol once per
        // series.
        played.WinAmount += round.SpinResult->WinAmount;
        played.CustomData += std::string(engine::NameOf(round.SpinType)) + ":" +
            std::to_string(round.SpinResult->WinAmount) + "~";
    }
    return played;
}
