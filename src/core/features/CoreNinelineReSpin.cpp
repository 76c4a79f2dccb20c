/*
 * Works out a whole respin game in advance and later turns each of its steps into a spin that can
 * be shown. InitAllReels takes the bonus bets over from the trigger and draws how many reels are
 * to be filled; GenerateSpinResult then runs until all reels are held or no respins are left. A
 * ratio above 0 in _winRatio is what marks a reel as held, and all counting rests on that. Roll
 * and TakePrize need the finished calculation, and Roll also uses the bet kept from it.
 */
#include "core/features/CoreNinelineReSpin.h"

#include "core/features/JackpotManagerNew.h"
#include "core/features/RTPCtrlManager.h"
#include "core/spin/SmallGameConfigs.h"
#include "utility/NumberText.h"
#include "utility/RandomUtility.h"

#include <cmath>
#include <numeric>

namespace {

constexpr int kFewestHeld = 3;  // reels with which a game can end
constexpr int kBesideBonus = 2; // stops from a bonus bet to one that doesn't show it

} // namespace

void CoreNinelineReSpin::Init(CoreMachine& machine) {
    _gameConfig = machine.Config().GetSmallGameConfig<NinelineReSpinConfig>(SmallGameState);
    _machine = &machine;
}

void CoreNinelineReSpin::CalculateAllRoundResult(CoreMachine& machine, std::uint64_t betAmount) {
    _betAmount = betAmount;
    InitAllReels(*machine.SpinResult());
    _result.clear();
    while (GetReelStopedCount() < std::ssize(_winRatio) && _lastSpinTimes > 0) {
        // The count is full at the start and after each landing, so each cycle is planned once,
        // for the reels still missing from the target.
        if (_lastSpinTimes == _gameConfig->ReSpinCount)
            _cycle = RespinCycle::Roll(
                _machine->Roller(),
                _gameConfig->ReSpinCount,
                _targetReelStopedCount - GetReelStopedCount(),
                _gameConfig->SingleWinCountWeights);
        GenerateSpinResult();
    }
}

void CoreNinelineReSpin::InitAllReels(const CoreSpinResult& trigger) {
    _winRatio.clear();
    _severalList.clear();
    _lastSpinTimes = _gameConfig->ReSpinCount;
    const SymbolConfig& symbols = trigger.Config().SymbolConfig;
    for (const CoreSymbol& symbol : trigger.SymbolList) {
        const bool isHeld = IsMatchSymbolType(symbol.Data->symbolType, SymbolType::BonusBet);
        // One entry for each reel; 0 leaves it free to spin.
        _winRatio.push_back(isHeld ? symbol.BetRatio : 0);
        if (isHeld)
            _bonusBetSymbol = symbols.GetSymbol(*symbol.Data);
    }
    // This is a copy, so the zeros written below don't touch the settings.
    std::vector<int> weights = RTPCtrlManager::Instance().SelectBonusTable(
        _gameConfig->StopCountWeights, _gameConfig->LuckyStopCountWeights);
    // Entry 0 stands for 3 reels. With 5 held, the first 5 - 3 = 2 entries are struck out, so the
    // draw gives index 2 or higher and the target is at least 5. With 3 or fewer held, nothing is
    // struck out.
    const int held = std::clamp(GetReelStopedCount() - kFewestHeld, 0, static_cast<int>(weights.size()));
    std::fill_n(weights.begin(), held, 0); // they hold more already
    _targetReelStopedCount = RandomUtility::RandomIndexByWeight(_machine->Roller(), weights) + kFewestHeld;
}

int CoreNinelineReSpin::GetReelStopedCount() const {
    return static_cast<int>(std::ranges::count_if(_winRatio, [](float ratio) { return ratio > 0; }));
}

void CoreNinelineReSpin::GenerateSpinResult() {
    std::vector<int> free;
    for (int reel = 0; reel < std::ssize(_winRatio); ++reel) {
        if (_winRatio[reel] == 0)
            free.push_back(reel);
    }
    NinelineSpinResult& spin = _result.emplace_back();
    spin.NeedReelCount = static_cast<int>(free.size());
    // RewardTimes is compared with the respins left before this one. With 3 respins and a
    // RewardTimes of 2, the first respin stays empty and the second lands its reels.
    if (_lastSpinTimes == _cycle.RewardTimes)
        spin.StopIndex = RandomUtility::RollList(_machine->Roller(), free, _cycle.RewardReelCount);
    std::ranges::sort(spin.StopIndex);
    // Must come before the loop, so that a landing gives back the full count and not one less.
    --_lastSpinTimes;
    for (const int reel : spin.StopIndex) {
        _winRatio[reel] =
            _gameConfig->BonusBetRatio[_gameConfig->BetRollHelper.RollAnyIndex(_machine->Roller())];
        _lastSpinTimes = _gameConfig->ReSpinCount;
    }

    const int held = GetReelStopedCount();
    if (RollSeveral()) {
        // Free reels stay at 0 when multiplied, so they are still found as free just below.
        for (float& ratio : _winRatio)
            ratio *= _gameConfig->SeveralBonusBetRatio;
        const auto firstFree = std::ranges::find(_winRatio, 0.0f);
        spin.SeveralIndex =
            firstFree == _winRatio.end() ? -1 : static_cast<int>(firstFree - _winRatio.begin());
        // Without a held reel the multiplication has changed nothing, and it is left out of the
        // weight in RollSeveral.
        if (held > 0)
            _severalList.push_back(held);
    }
    spin.LastSpinTimes = _lastSpinTimes;
    bool isHype = _lastSpinTimes == 0; // of the last reels, if all of them are held
    spin.ReelResultDic.assign(static_cast<int>(_winRatio.size()), {});
    // Goes from the last reel to the first, and the first free reel ends the run: with ratios 1,
    // 0, 2, 3 and no respins left, only the last two reels are marked.
    for (int reel = static_cast<int>(_winRatio.size()) - 1; reel >= 0; --reel) {
        isHype = isHype && _winRatio[reel] > 0;
        spin.ReelResultDic[reel] = {_winRatio[reel], isHype};
    }
}

// The settings make it rarer the more it would give.
bool CoreNinelineReSpin::RollSeveral() const {
    // Each earlier multiplication counts again for every later one that has hit the same ratios.
    // With a list of 3, 4, 5 and a ratio of 2 that is 3 * 4 + 4 * 2 + 5 * 1 = 25. An empty list
    // goes into the formula as 1.
    double weight = 0;
    for (std::size_t k = 0; k < _severalList.size(); ++k) {
        const double exponent = static_cast<double>(_severalList.size() - 1 - k);
        weight += _severalList[k] * std::trunc(std::pow(_gameConfig->SeveralBonusBetRatio, exponent));
    }
    const double chance = _gameConfig->EvaluateFormula(
        {GetReelStopedCount(),
         static_cast<std::int64_t>(_betAmount),
         std::ssize(_severalList),
         static_cast<std::int64_t>(weight == 0 ? 1 : weight)});
    // A chance outside 0 to 1 means no multiplication; it isn't clamped, and no random number is
    // drawn for it.
    return chance >= 0 && chance <= 1 && _machine->RoundRoller().NextFloat() < chance;
}

std::shared_ptr<CoreSpinResult>
CoreNinelineReSpin::Roll(CoreMachine& machine, const NinelineSpinResult& respin) const {
    const std::shared_ptr<CoreSpinResult> result = machine.Spin(MakeRespinInput(machine, _betAmount));
    // The machine's own spin only supplies a result to fill in. Its win is dropped, as the stops
    // are replaced below.
    result->RefreshWinRatio(0);
    bool isFull = true;
    for (int reel = 0; reel < respin.ReelResultDic.size(); ++reel) {
        const float ratio = respin.ReelResultDic[reel].BetRatio;
        const SingleReel& strip = machine.Config().ReelConfig.GetSingleReel(reel);
        // The symbol must be on every reel's strip, since front() of an empty list is undefined.
        int stop = strip.GetStopIndexes(_bonusBetSymbol).front();
        if (ratio == 0) {
            isFull = false;
            const int rolled =
                RTPCtrlManager::Instance().GetReelRollHelper(strip, false).RollAnyIndex(_machine->Roller());
            // The reel of SeveralIndex keeps the stop of the bonus bet, though its ratio is 0. Any
            // other free reel that rolled this very stop is moved on by two, or it would look
            // held.
            if (reel != respin.SeveralIndex)
                stop = rolled == stop ? strip.GetNeighborStopIndex(stop, kBesideBonus) : rolled;
        }
        result->SetStopIndex(reel, stop);
        result->SymbolList[reel].BetRatio = ratio;
        // Only reels held before this respin are fixed; one that has just landed must still be
        // seen to spin.
        result->IsFixedList[reel] = result->IsRestrictedList[reel] =
            ratio > 0 && std::ranges::count(respin.StopIndex, reel) == 0;
    }
    result->IsJackpotWin = isFull && machine.Config().BasicConfig.IsJackpot;
    result->SetJackpotWinMultiline();
    return result;
}

double CoreNinelineReSpin::TotalRatio() const {
    // The start value 0.0 makes the sum run in double, though the ratios are floats.
    return std::accumulate(_winRatio.begin(), _winRatio.end(), 0.0);
}

// Without a jackpot, which only the last of the spins can tell.
MachineTestIndieGameResult CoreNinelineReSpin::TakePrize(CoreMachine&, std::uint64_t betAmount) {
    return {
        static_cast<std::uint64_t>(TotalRatio() * static_cast<double>(betAmount)),
        NumberText::Write(TotalRatio())};
}

std::optional<MachineTestIndieGameResult>
CoreNinelineReSpin::SimulateUserPlay(CoreMachine& machine, std::uint64_t betAmount) {
    // Every respin is rolled for its jackpot, while the ratios are paid once at the end, from
    // their final state.
    std::uint64_t jackpot = 0;
    for (const NinelineSpinResult& respin : _result) {
        const std::shared_ptr<CoreSpinResult> result = Roll(machine, respin);
        JackpotManagerNew::Instance().RefreshReward(*result);
        jackpot += result->WinAmount;
    }
    return MachineTestIndieGameResult{
        TakePrize(machine, betAmount).WinAmount + jackpot,
        "Respins : " + std::to_string(_result.size()) + ";TotalRatio : " + std::to_string(TotalRatio()) +
            ";Jackpot : " + std::to_string(jackpot) + ";",
        jackpot > 0};
}
