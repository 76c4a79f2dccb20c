/*
 * Multiplies the bonus bets of the spin that started the game by one ratio drawn by weight.
 * CalculateAllRoundResult draws the ratio and sums the bets, and TakePrize and SimulateUserPlay
 * turn these two numbers into a win without changing them. Init must come first, since it fetches
 * the settings that the draw uses.
 */
#include "core/features/CoreNinelineLuckyRatio.h"

#include "core/features/RTPCtrlManager.h"
#include "core/spin/CoreUtility.h"
#include "core/spin/SmallGameConfigs.h"
#include "utility/RandomUtility.h"

bool CoreNinelineLuckyRatio::CheckTriggerNinelineLuckyRatio(
    CoreMachine& machine, const CoreSpinResult& result) {
    const auto& config =
        *machine.Config().GetSmallGameConfig<NinelineLuckyRatioConfig>(::SmallGameState::NinelineLuckyRatio);
    // Bonus bets that carry no ratio don't count towards the trigger.
    return std::ranges::count_if(result.SymbolList, [](const CoreSymbol& symbol) {
               return IsMatchSymbolType(symbol.Data->symbolType, SymbolType::BonusBet) && symbol.BetRatio > 0;
           }) >= config.BonusBetCountTriggerLuckyRatio;
}

void CoreNinelineLuckyRatio::Init(CoreMachine& machine) {
    _gameConfig = machine.Config().GetSmallGameConfig<NinelineLuckyRatioConfig>(SmallGameState);
}

void CoreNinelineLuckyRatio::CalculateAllRoundResult(CoreMachine& machine, std::uint64_t) {
    const bool isLucky = RTPCtrlManager::Instance().GetCurrentLuckyMode() == CoreLuckyMode::LongLucky;
    // The index drawn from the weights is used on LuckyRatios, so both weight lists must keep its
    // order. Every mode but LongLucky uses the normal weights.
    const int index = RandomUtility::RandomIndexByWeight(
        machine.Roller(), isLucky ? _gameConfig->LuckyRatioWeights : _gameConfig->NormalRatioWeights);
    _luckyRatioResult = _gameConfig->LuckyRatios[index];
    // Starts from 0 again, or the bets of an earlier game would be added.
    _bonusBetSymbolsRatio = 0;
    for (const CoreSymbol& symbol : machine.SpinResult()->SymbolList)
        _bonusBetSymbolsRatio += symbol.BetRatio;
}

const std::vector<int>& CoreNinelineLuckyRatio::LuckyRatio() const {
    return _gameConfig->LuckyRatios;
}

MachineTestIndieGameResult CoreNinelineLuckyRatio::TakePrize(CoreMachine&, std::uint64_t betAmount) {
    // Takes the drawn ratio without the 1 that LuckyRatioResult adds: bets of 2, 3 and 5 with a
    // drawn 3 pay 10 * 3 = 30 here, while the reel shows 4.
    const float ratio = _bonusBetSymbolsRatio * static_cast<float>(_luckyRatioResult);
    return {PayoutHelper::GetWinAmount(betAmount, ratio), NumberText::Write(ratio)};
}

std::optional<MachineTestIndieGameResult>
CoreNinelineLuckyRatio::SimulateUserPlay(CoreMachine& machine, std::uint64_t betAmount) {
    MachineTestIndieGameResult prize = TakePrize(machine, betAmount);
    prize.CustomData = "TotalRatio : " + prize.CustomData + ";";
    return prize;
}
