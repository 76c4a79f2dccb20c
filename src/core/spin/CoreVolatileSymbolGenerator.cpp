#include "core/spin/CoreVolatileSymbolGenerator.h"

#include "core/features/JackpotBonusPool.h"
#include "core/features/RTPCtrlManager.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/CoreMultiLineChecker.h"
#include "core/spin/CoreUtility.h"

namespace {

constexpr int kLitCount = 4; // special symbols that light up together

int GetResultJackpotCount(const std::vector<std::vector<CoreSymbol>>& cells) {
    int count = 0;
    for (const auto& symbols : cells)
        count += static_cast<int>(std::ranges::count_if(symbols, [](const CoreSymbol& symbol) {
            return CoreMultiLineVolatileSymbolCheck::IsMatchJackpot(symbol.Data->symbolType);
        }));
    return count;
}

// Five win the smallest pool, nine or more the largest.
JackpotPoolType GetResultJackpotType(int count) {
    constexpr int kPools = 5;
    return JackpotDefine::GetJackpotPoolTypeByIndex(
        JackpotType::FiveJackpot, std::min(count - kLitCount, kPools) - 1);
}

} // namespace

CoreVolatileSymbolGenerator::CoreVolatileSymbolGenerator(CoreMachine& machine)
    : CoreMultiLineBaseGenerator(machine),
      _jackpotSymbolData(_config.SymbolConfig.GetSymbolDataByType(SymbolType::Jackpot)),
      _volatileSymbols(_config.SymbolConfig, &_config.BasicConfig.SwitchSymbolNames) {}

std::shared_ptr<CoreSpinResult> CoreVolatileSymbolGenerator::RollGeneralSpinResult(const Input& input) {
    auto result = std::make_shared<CoreSpinResult>(SpinResultType::None, _machine, input);
    StopIndexes stops = RollStopIndexes(input->IsUseSmallGameProb);
    if (input->MultiFixWildSpinData) {
        const PerReel<int>& held = input->MultiFixWildSpinData->HeldStops;
        for (int reel = 0; reel < held.size(); ++reel)
            stops[reel] = held[reel] == CoreDefine::InvalidIndex ? stops[reel] : held[reel];
    }
    result->SetStopIndexes(stops);
    result->ReelSymbolList = GeneratorCoreSymbolList(stops, *input);
    const CoreMultiLineChecker& checker = *_machine.MultiLineChecker();
    SetCheckResult(*result, checker.CheckResultWithReelSymbolList(stops, result->ReelSymbolList));
    CoreMultiLineCheckResult& check = *result->MultiLineCheckResult;
    check.WinTypes.push_back(PuzzleUtility::GetWinType(check.PayoutReward));

    // Respins add to what lies there; the jackpot waits for their end.
    if (input->IsRespin ||
        CoreUtility::GetMatchSymbolCount(result->ReelSymbolList, SymbolType::BonusRespin) > 0)
        result->FillMultiLineWinRatio();
    else
        SetJackpotResult(*result);
    result->FillFinalCoreSymbol();
    if (GetResultJackpotCount(result->ReelSymbolList) >= kLitCount) {
        check.WinTypes.push_back(
            result->IsJackpotWin ? WinType::Jackpot : PuzzleUtility::GetWinType(check.PayoutReward + 1));
        check.AddPayoutInfoList({MultiLineMatchInfo::OfSpecialSymbols(
            stops, result->ReelSymbolList, CoreMultiLineVolatileSymbolCheck::IsMatchJackpot)});
    }
    return result;
}

void CoreVolatileSymbolGenerator::SetJackpotResult(CoreSpinResult& result) const {
    const int count = GetResultJackpotCount(result.ReelSymbolList);
    result.IsJackpotWin = count > kLitCount;
    result.JackpotPoolType = GetResultJackpotType(count);
    result.FillMultiLineWinRatio(count == kLitCount ? 1 : 0);
    result.RefreshWinAmount();
}

CoreVolatileSymbolGenerator::Cells
CoreVolatileSymbolGenerator::GeneratorCoreSymbolList(const StopIndexes& stops, const CoreSpinInput& input) {
    const RollHelper chances =
        RollHelper::Normalized(RTPCtrlManager::Instance().GetRespinSwitchSymbolProb(_machine));
    Cells cells;
    cells.reserve(stops.size());
    for (int reel = 0; reel < stops.size(); ++reel) {
        const bool hasBonus = std::ranges::any_of(input.ReelFixedSymbols, [&](const CoreSymbol& held) {
            return held.ReelIndex() == reel && held.Data->symbolType == SymbolType::Bonus;
        });
        cells.push_back(GetReelCoreSymbol(reel, stops[reel], hasBonus, chances));
    }
    for (const CoreSymbol& held : input.ReelFixedSymbols)
        cells[held.ReelIndex()][held.SymbolOffset] = held;
    return cells;
}

std::vector<CoreSymbol>
CoreVolatileSymbolGenerator::GetReelCoreSymbol(int reel, int stop, bool hasBonus, const RollHelper& chances) {
    std::vector<CoreSymbol> cells = _config.ReelConfig.CreateVisibleSymbols(reel, stop);
    for (CoreSymbol& symbol : cells) {
        if (symbol.Data->symbolType != SymbolType::Volatile)
            continue;
        symbol.Data = &_volatileSymbols.Roll(_config.SymbolConfig.GetSymbol(*symbol.Data), chances, _roller);
        if (symbol.Data->symbolType != SymbolType::Bonus)
            continue;
        if (hasBonus && _jackpotSymbolData)
            symbol.Data = _jackpotSymbolData;
        hasBonus = true;
    }
    return cells;
}
