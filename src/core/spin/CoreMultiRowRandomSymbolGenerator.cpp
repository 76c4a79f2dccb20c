/*
 * Turns rolled stops into a grid of individually drawn cells and lets the multi-line checker judge
 * that grid. The spin flows one way: stops, cells, check result, win ratio, flat symbol list,
 * collectable places. The cells have a fixed order too: volatile symbols are resolved and ratios
 * drawn, held cells replace drawn ones, then reels may fill with bonus symbols and respins swap
 * their bonus bets. The draws share one roller, so moving a step changes which random numbers the
 * later steps get.
 */
#include "core/spin/CoreMultiRowRandomSymbolGenerator.h"

#include "core/features/RTPCtrlManager.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/CoreMultiLineChecker.h"
#include "core/spin/CoreUtility.h"
#include "core/spin/SmallGameConfigs.h"
#include "utility/RandomUtility.h"

#include <stdexcept>

CoreMultiRowRandomSymbolGenerator::CoreMultiRowRandomSymbolGenerator(CoreMachine& machine)
    : CoreMultiLineBaseGenerator(machine),
      _deluxeVagasConfig(_config.GetSmallGameConfig<DeluxeVagasConfig>(SmallGameState::DeluxeVegas)),
      _replaceWildData(_config.SymbolConfig.GetSymbolDataByType(SymbolType::Wild)),
      _bonusData(_config.SymbolConfig.GetSymbolDataByType(SymbolType::Bonus)),
      _volatileSymbols(_config.SymbolConfig) {
    // TryWinDeluxe writes this pointer into cells whose Data is later dereferenced unchecked, so a
    // missing symbol stops construction instead.
    if (_deluxeVagasConfig && !_bonusData)
        throw std::runtime_error("DeluxeVegas needs a symbol of type Bonus");
}

std::shared_ptr<CoreSpinResult> CoreMultiRowRandomSymbolGenerator::RollGeneralSpinResult(const Input& input) {
    auto result = std::make_shared<CoreSpinResult>(SpinResultType::None, _machine, input);
    result->SetStopIndexes(RollStopIndexes(input->IsUseSmallGameProb));
    result->ReelSymbolList = GeneratorCoreSymbolList(result->Stops, *input);
    const CoreMultiLineChecker& checker = *_machine.MultiLineChecker();
    SetCheckResult(*result, checker.CheckResultWithReelSymbolList(result->Stops, result->ReelSymbolList));
    result->FillMultiLineWinRatio();
    // Needs ReelSymbolList, which it flattens; the loop below then reads the flat list, so neither
    // can move up.
    result->FillFinalCoreSymbol();
    if (!input->IsRespin) {
        for (const CoreSymbol& symbol : result->FinalSymbolList) {
            if (symbol.Data->symbolType == SymbolType::BonusBet)
                result->CollectDataList.push_back(
                    {symbol.ReelIndex(), symbol.SymbolIndex(), symbol.Data->name});
        }
    }
    return result;
}

CoreMultiRowRandomSymbolGenerator::Cells CoreMultiRowRandomSymbolGenerator::GeneratorCoreSymbolList(
    const StopIndexes& stops, const CoreSpinInput& input) {
    const RollHelper chances = RollHelper::Normalized(
        _mode == CoreLuckyMode::Unlucky         ? input.UnluckySwitchProbs
            : _mode == CoreLuckyMode::LongLucky ? input.LuckySwitchProbs
                                                : input.NormalSwitchProbs);
    Cells cells;
    cells.reserve(stops.size());
    for (int reel = 0; reel < stops.size(); ++reel)
        cells.push_back(GetReelCoreSymbol(reel, stops[reel], chances));
    for (const CoreSymbol& held : input.ReelFixedSymbols)
        cells[held.ReelIndex()][held.SymbolOffset] = held;
    // One held cell is enough to skip both the bonus fill and the wild swap, so freshly drawn
    // bonus bets stay as they are beside it.
    if (!input.ReelFixedSymbols.empty())
        return cells;
    if (_deluxeVagasConfig)
        TryWinDeluxe(cells);
    for (auto& symbols : cells) {
        for (CoreSymbol& symbol : symbols) {
            // Only Data changes, so the wild keeps the ratio and bet type drawn for the bonus bet.
            if (input.IsRespin && _replaceWildData && symbol.Data->symbolType == SymbolType::BonusBet)
                symbol.Data = _replaceWildData;
        }
    }
    return cells;
}

std::vector<CoreSymbol>
CoreMultiRowRandomSymbolGenerator::GetReelCoreSymbol(int reel, int stop, const RollHelper& chances) {
    std::vector<CoreSymbol> cells = _config.ReelConfig.CreateVisibleSymbols(reel, stop);
    for (CoreSymbol& symbol : cells) {
        if (symbol.Data->symbolType == SymbolType::Volatile)
            symbol.Data =
                &_volatileSymbols.Roll(_config.SymbolConfig.GetSymbol(*symbol.Data), chances, _roller);
        // Read after the volatile draw, so a volatile cell that became a wild or bonus bet gets
        // its ratio as well.
        const SymbolType type = symbol.Data->symbolType;
        if (type != SymbolType::BonusBet && type != SymbolType::Wild)
            continue;
        const auto& weights = RTPCtrlManager::Instance().GetBonusBetWeight(_config);
        // One index picks ratio and type together, so the two belong to the same entry.
        const int index = RandomUtility::RandomIndexByWeight(_roller, weights);
        symbol.BetRatio = _config.BasicConfig.GetBonusBetRatio(index);
        symbol.BetType = _config.BasicConfig.GetBonusBetTypeByIndex(index);
    }
    return cells;
}

// As many reels full of bonus symbols as the mode's odds say.
void CoreMultiRowRandomSymbolGenerator::TryWinDeluxe(Cells& cells) {
    // The drawn index is itself the wanted number of full reels. With 3 drawn and one reel already
    // full, two more are filled; with 1 drawn and two full, missing is -1 and the surplus stays.
    const int drawn =
        RandomUtility::RandomIndexByWeight(_roller, _deluxeVagasConfig->GetTrigFreeSpinProb(_mode));
    const int target = std::min(drawn, _config.BasicConfig.ReelCount);
    const std::vector<int> full = CoreUtility::GetFullMatchReelIndexs(cells, SymbolType::Bonus);
    std::vector<int> others;
    for (int reel = 0; reel < std::ssize(cells); ++reel) {
        if (std::ranges::find(full, reel) == full.end())
            others.push_back(reel);
    }
    const int missing = target - static_cast<int>(full.size());
    if (missing <= 0)
        return;
    for (const int reel : RandomUtility::RollList(_roller, others, missing)) {
        for (CoreSymbol& symbol : cells[reel])
            symbol.Data = _bonusData;
    }
}
