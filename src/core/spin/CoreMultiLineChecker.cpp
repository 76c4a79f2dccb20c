#include "core/spin/CoreMultiLineChecker.h"

#include "core/spin/CoreSpinResult.h"
#include "core/spin/CoreUtility.h"
#include "core/spin/MachineConfig.h"
#include "core/spin/SmallGameConfigs.h"

void CoreMultiLineCheckResult::RefreshResult() {
    const auto sum = [](const Infos& infos) {
        float reward = 0;
        for (const MultiLineMatchInfo& info : infos)
            reward += info.Reward;
        return reward;
    };
    PayoutReward = sum(LineWins);
    NearHitReward = sum(NearHitInfos);
    Type = !LineWins.empty()    ? SpinResultType::Win
        : !NearHitInfos.empty() ? SpinResultType::NearHit
                                : SpinResultType::Loss;
}

void CoreMultiLineChecker::AddLine(
    CoreMultiLineCheckResult& result, const PaylineConfig::Line& payline, const Line& line) const {
    PerReel<bool> flags(line.Symbols.size());
    const PimRow* row = CheckPayout(line, flags);
    if (!row)
        return;
    MultiLineMatchInfo info;
    info.LineId = payline.Id;
    info.Stops = line.Stops;
    info.Payout = row->Payout;
    info.PayoutType = row->Payout->payoutType;
    info.MatchFlags = flags;
    info.Reward = CoreUtility::GetReward(_config, *row->Payout, line.Symbols, flags);
    for (const int offset : payline.Offsets)
        info.ReelPayline.push_back({offset});
    (payline.IsPayline ? result.LineWins : result.NearHitInfos).push_back(info);
}

CoreMultiLineCheckResult CoreMultiLineChecker::CheckResultWithStopIndexes(const StopIndexes& stops) const {
    CoreMultiLineCheckResult result;
    Line line;
    for (const PaylineConfig::Line& payline : _config.PaylineConfig()->AlllineList()) {
        line.Stops = _config.ReelConfig.OffsetStopIndexes(stops, payline.Offsets);
        line.Symbols = _config.ReelConfig.GetSymbols(line.Stops);
        line.IsShifted = line.Stops != stops;
        if (_config.BasicConfig.IsMultiLinePayline())
            line.PaylineId = payline.Id;
        AddLine(result, payline, line);
    }
    result.RefreshResult();
    return result;
}

CoreMultiLineCheckResult
CoreMultiLineChecker::CheckNineLineResultWithStopIndexes(const StopIndexes& stops) const {
    CoreMultiLineCheckResult result;
    for (const PaylineConfig::Line& payline : _config.PaylineConfig()->AlllineList()) {
        Line line;
        for (int cell = 0; cell < stops.size(); ++cell) {
            if (payline.Offsets[cell] != 1)
                continue;
            line.Stops.push_back(stops[cell]);
            line.Symbols.push_back(_config.ReelConfig.GetSingleReel(cell).GetSymbol(stops[cell]));
        }
        line.IsShifted = line.Stops != stops;
        const std::size_t before = result.LineWins.size();
        AddLine(result, payline, line);
        if (result.LineWins.size() == before)
            continue;
        // The flags of the line belong to its cells.
        MultiLineMatchInfo& info = result.LineWins.back();
        PerReel<bool> flags(stops.size());
        int place = 0;
        for (int cell = 0; cell < stops.size(); ++cell)
            flags[cell] = payline.Offsets[cell] == 1 && info.MatchFlags[place++];
        info.MatchFlags = flags;
    }
    result.RefreshResult();
    return result;
}

// --- suspense

bool CoreMultiLineChecker::IsSymbolMatch(const PimRow& row, const PerReel<bool>& flags) {
    const int first = (flags.size() + 1) / 2;
    const int matches = static_cast<int>(std::count(flags.begin(), flags.begin() + first, true));
    return row.IsUnordered() ? matches >= row.Data->count - 1 : matches == first;
}

const PimRow* CoreMultiLineChecker::GetHypeRow(std::size_t place) const {
    const int id = _config.BasicConfig.HypeEffectWinType[place];
    return _config.GetPayoutConfig(CoreLuckyMode::Normal)->FindById(id);
}

bool CoreMultiLineChecker::HypesForReward(CoreSpinResult& result, int reel) const {
    if (_config.BasicConfig.HypeEffectMinRatio == 0)
        return false;
    StopIndexes stops;
    for (int before = 0; before < reel; ++before)
        stops.push_back(result.Stops[before]);
    if (stops.empty() || CheckResultWithStopIndexes(stops).PayoutReward < GetHypeMultiLineThreshold())
        return false;
    result.HypeMatchID = static_cast<int>(_config.BasicConfig.HypeEffectWinType.size());
    return true;
}

bool CoreMultiLineChecker::ShouldHype(CoreSpinResult& result, int reel) const {
    const BasicConfig& basic = _config.BasicConfig;
    if (basic.IsMultiRowMachine && !basic.HypeEffectWinType.empty()) {
        int before = 0; // bonus bets in the columns to the left
        for (int cell = 0; cell < result.SymbolList.size(); ++cell)
            before += basic.ColumnOf(cell) < basic.ColumnOf(reel) &&
                CoreUtility::IsSymbolMatch(result.SymbolList[cell], SymbolType::BonusBet);
        result.HypeMatchID = 0;
        return before > 1 || HypesForReward(result, reel);
    }
    for (std::size_t place = 0; place < basic.HypeEffectWinType.size(); ++place) {
        const PimRow* row = GetHypeRow(place);
        for (const PaylineConfig::Line& payline : _config.PaylineConfig()->PaylineList()) {
            const StopIndexes stops = _config.ReelConfig.OffsetStopIndexes(result.Stops, payline.Offsets);
            PerReel<bool> flags(stops.size());
            if (row)
                IsMatchPimData(
                    *row, {_config.ReelConfig.GetSymbols(stops), stops, stops != result.Stops}, flags);
            if (!row || !IsSymbolMatch(*row, flags))
                continue;
            result.HypeMatchID = static_cast<int>(place);
            return true;
        }
    }
    return HypesForReward(result, reel);
}

// --- dollar rolls

CoreMultiLineBonusPayChecker::CoreMultiLineBonusPayChecker(const MachineConfig& config)
    : CoreMultiLineChecker(config) {
    if (const auto* dollars = config.GetSmallGameConfig<DollarRollConfig>(SmallGameState::DollarRoll))
        _trigPayoutId = dollars->TrigPayoutId;
}

CoreMultiLineCheckResult
CoreMultiLineBonusPayChecker::CheckResultWithStopIndexes(const StopIndexes& stops) const {
    CoreMultiLineCheckResult result = CoreMultiLineChecker::CheckResultWithStopIndexes(stops);
    for (MultiLineMatchInfo& info : result.LineWins) {
        if (info.Payout->id == _trigPayoutId)
            info.MatchFlags[info.MatchFlags.size() - 1] = true;
    }
    return result;
}

bool CoreMultiLineBonusPayChecker::ShouldHype(CoreSpinResult& result, int reel) const {
    if (reel + 1 != _config.BasicConfig.ReelCount)
        return CoreMultiLineChecker::ShouldHype(result, reel);
    return _trigPayoutId != 0 && result.HasPayout(_trigPayoutId);
}

// --- cells that are drawn

bool CoreMultiLineVolatileSymbolCheck::IsSpecial(SymbolType type) {
    return type == SymbolType::Bonus || type == SymbolType::Jackpot || type == SymbolType::BonusRespin;
}

PerReel<int> CoreMultiLineVolatileSymbolCheck::GetSymbols(
    const PaylineConfig::Line& line, const ReelSymbols& symbols) const {
    PerReel<int> shown;
    for (int reel = 0; reel < line.Offsets.size(); ++reel)
        shown.push_back(_config.SymbolConfig.GetSymbol(*symbols[reel][line.Offsets[reel] + 1].Data));
    return shown;
}

CoreMultiLineCheckResult CoreMultiLineVolatileSymbolCheck::CheckResultWithReelSymbolList(
    const StopIndexes& stops, const ReelSymbols& symbols) const {
    CoreMultiLineCheckResult result;
    for (const PaylineConfig::Line& payline : _config.PaylineConfig()->AlllineList()) {
        Line line;
        line.Stops = _config.ReelConfig.OffsetStopIndexes(stops, payline.Offsets);
        line.Symbols = GetSymbols(payline, symbols);
        line.IsShifted = line.Stops != stops;
        AddLine(result, payline, line);
    }
    result.RefreshResult();
    return result;
}

bool CoreMultiLineVolatileSymbolCheck::ShouldHype(CoreSpinResult& result, int reel) const {
    const ReelSymbols& symbols = result.ReelSymbolList;
    const BasicConfig& basic = _config.BasicConfig;
    if (symbols.empty())
        return false;
    for (std::size_t place = 0; place < basic.HypeEffectWinType.size(); ++place) {
        const PimRow* row = GetHypeRow(place);
        for (const PaylineConfig::Line& payline : _config.PaylineConfig()->AlllineList()) {
            PerReel<bool> flags(result.Stops.size());
            if (row)
                IsMatchPimData(*row, {GetSymbols(payline, symbols), result.Stops, true}, flags);
            if (!row || !IsSymbolMatch(*row, flags))
                continue;
            result.HypeMatchID = static_cast<int>(place);
            return true;
        }
    }
    if (basic.HypeEffectSpecialSymbolCount != 0) {
        int special = 0, bonuses = 0;
        for (std::size_t other = 0; other + 1 < symbols.size(); ++other) {
            for (const CoreSymbol& symbol : symbols[other]) {
                special += IsSpecial(symbol.Data->symbolType);
                bonuses += symbol.Data->symbolType == SymbolType::Bonus;
            }
        }
        if (special >= basic.HypeEffectSpecialSymbolCount || bonuses == std::ssize(symbols) - 1) {
            result.HypeMatchID = 0;
            return true;
        }
    }
    return HypesForReward(result, reel);
}

CoreMultiLineCheckResult CoreMultiRowRandomSymbolChecker::CheckResultWithReelSymbolList(
    const StopIndexes& stops, const ReelSymbols& symbols) const {
    CoreMultiLineCheckResult result =
        CoreMultiLineVolatileSymbolCheck::CheckResultWithReelSymbolList(stops, symbols);
    result.WinTypes.push_back(PuzzleUtility::GetWinType(result.PayoutReward));
    result.AddPayoutInfoList({MultiLineMatchInfo::OfSpecialSymbols(stops, symbols, IsSpecial)});
    return result;
}

MultiLineMatchInfo MultiLineMatchInfo::OfSpecialSymbols(
    const StopIndexes& stops,
    const std::vector<std::vector<CoreSymbol>>& reels,
    bool (*isSpecial)(SymbolType type)) {
    MultiLineMatchInfo info;
    info.Stops = stops;
    for (const auto& symbols : reels) {
        InlineVector<int, CoreDefine::PaylineHorizonCount> rows;
        for (const CoreSymbol& symbol : symbols) {
            if (isSpecial(symbol.Data->symbolType))
                rows.push_back(symbol.SymbolOffset - 1);
        }
        info.ReelPayline.push_back(rows);
        info.MatchFlags.push_back(!rows.empty());
    }
    return info;
}
