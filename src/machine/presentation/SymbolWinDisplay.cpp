#include "machine/presentation/SymbolWinDisplay.h"

#include "core/features/CorePlayModule.h"
#include "core/spin/CoreMachine.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/PuzzleUtility.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/reels/PuzzleReelEffects.h"
#include "machine/symbols/PuzzleMultiLineBack.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "machine/symbols/PuzzleSymbolBase.h"
#include "utility/ListUtility.h"

using namespace engine;

namespace {

constexpr float kSymbolBlinkPeriod = 2; // seconds for each line

MachineController& Controller() {
    return MachineController::Instance();
}

bool IsScattered(PayoutType type) {
    return type == PayoutType::UnOrdered || type == PayoutType::AnyUnOrdered;
}

bool ShouldShowJackpotWinEffect(const CoreSpinResult& result) {
    const CoreMultiLineCheckResult* lines = result.MultiLineCheckResult.get();
    return lines && lines->WinTypes.size() >= 2 && lines->WinTypes[1] == WinType::Jackpot;
}

// The symbols that have won without a line.
std::vector<std::string> GetScatteredSymbols(const CoreSpinResult& result) {
    std::vector<const PayoutData*> rows{result.Payout()};
    if (result.MultiLineCheckResult)
        std::ranges::transform(
            result.MultiLineCheckResult->PayoutInfos(),
            std::back_inserter(rows),
            &MultiLineMatchInfo::Payout);
    std::vector<std::string> symbols;
    for (const PayoutData* row : rows) {
        if (row && IsScattered(row->payoutType))
            std::ranges::copy(row->symbols, std::back_inserter(symbols));
    }
    return symbols;
}

bool ShouldShowSymbolWinEffect(const CoreSpinResult& result) {
    const bool isAskedFor = Controller().CoreMachine()->IsShouldShowSymbolWinEffect() &&
        Controller().BasicConfig().TriggerType != TriggerType::Collect;
    return result.IsWinWithNonZeroRatio() || ShouldShowJackpotWinEffect(result) || isAskedFor ||
        !GetScatteredSymbols(result).empty();
}

template <class Action>
void ForEachVisibleSymbol(const PuzzleMachine& machine, Action action) {
    for (const auto& reel : machine.ReelList()) {
        for (int row = -reel->GetMaxVisibleSymbolOffset(); row <= reel->GetMaxVisibleSymbolOffset(); ++row)
            action(reel->GetOffsetMidAreaSymbol(row));
    }
}

void ShowReelWin(PuzzleReel& reel, WinType type) {
    const NormalWinType normalType = Controller().GetCurSpinResult()->NormalWinType;
    if (PuzzleUtility::IsSpecialWin(type) || normalType == NormalWinType::High)
        reel.Effects().Show(ReelLight::BigWin, true);
    else if (normalType == NormalWinType::Low)
        reel.Effects().Show(ReelLight::NormalWin, true);
}

void ShowSymbolWin(PuzzleReel& reel, int row, WinType type, bool shouldRespin) {
    PuzzleSymbolBase& symbol = reel.GetOffsetMidAreaSymbol(row);
    symbol.EndWinNotMatchEffect();
    symbol.ShowWin(type, shouldRespin);
    reel.Effects().LightCell(row);
}

} // namespace

void SymbolWinDisplay::Show(WinType type, bool shouldRespin, bool changeShowLine) {
    const std::shared_ptr<CoreSpinResult> result = Controller().GetCurSpinResult();
    if (!ShouldShowSymbolWinEffect(*result))
        return;
    if (Controller().BasicConfig().IsMultiLine) {
        _steps.StopAll();
        _steps.Start(ShowLines(type, shouldRespin, changeShowLine));
        Controller().SpinData.SetSymbolBlinkTime(kSymbolBlinkPeriod);
    } else {
        ShowSingleLine(type, shouldRespin);
    }
    TovrelEventManager::instance().Raise(ShowSymbolWinEffectEvent{result});
}

void SymbolWinDisplay::ShowSingleLine(WinType type, bool shouldRespin) {
    const auto& flags = Controller().GetCurSpinResult()->WinSymbolFlagsList;
    for (const auto& reel : _machine->ReelList()) {
        const auto& rows = flags[reel->ReelIndex()];
        for (int row = 0; row < std::ssize(rows); ++row) {
            PuzzleSymbolBase& symbol = reel->GetOffsetMidAreaSymbol(row - 1);
            if (rows[row]) {
                symbol.ShowWin(type, shouldRespin);
                reel->Effects().LightCell(row - 1);
            } else {
                symbol.StartWinNotMatchEffect();
            }
        }
        reel->Effects().StopHideReelSymbolEffectSteps();
    }
}

Step SymbolWinDisplay::ShowLines(WinType type, bool shouldRespin, bool changeShowLine) {
    const std::shared_ptr<CoreSpinResult> result = Controller().GetCurSpinResult();
    if (!result->MultiLineCheckResult)
        co_return; // a bonus game has made it, which shows its wins itself
    const std::vector<MultiLineMatchInfo> lines = result->MultiLineCheckResult->PayoutInfos();
    PuzzleMultiLineBack& drawn = *_machine->ReelFrame().MultiLineBack();
    for (std::size_t shown = 0;; shown = (shown + 1) % (lines.size() + 1)) { // 0 for all at once
        DarkenAll();
        drawn.HideAllPayline();
        for (std::size_t i = 0; i < lines.size(); ++i) {
            if (shown == 0 || shown == i + 1)
                ShowLine(lines[i], type, shouldRespin);
        }
        ShowTriggerSymbols(type, shouldRespin);
        if (!changeShowLine || shouldRespin)
            co_return;
        co_await Seconds(kSymbolBlinkPeriod);
    }
}

void SymbolWinDisplay::ShowLine(const MultiLineMatchInfo& line, WinType type, bool shouldRespin) {
    if (IsScattered(line.PayoutType)) {
        ShowScattered(*line.Payout, type, shouldRespin);
        return;
    }
    const BasicConfig& basic = Controller().BasicConfig();
    for (const auto& reel : _machine->ReelList()) {
        const bool isMatch = line.MatchFlags[reel->ReelIndex()];
        if (isMatch || basic.IsOnlyMiddleReelHighLowWinEffect) // the other reels have no such light then
            ShowReelWin(*reel, type);
        if (!isMatch)
            continue;
        if (basic.IsMultiRowMachine) {
            ShowSymbolWin(*reel, 0, type, shouldRespin);
            continue;
        }
        for (const int row : line.ReelPayline[reel->ReelIndex()])
            ShowSymbolWin(*reel, row, type, shouldRespin);
    }
    _machine->ReelFrame().MultiLineBack()->ShowPayline(line);
}

// Wherever they lie: they have no line.
void SymbolWinDisplay::ShowScattered(const PayoutData& payout, WinType type, bool shouldRespin) {
    for (const auto& reel : _machine->ReelList()) {
        for (int row = -1; row <= 1; ++row) {
            const CoreSymbol& symbol = reel->GetOffsetMidAreaSymbol(row).Symbol();
            if (!ListUtility::Contains(payout.symbols, symbol.Data->name))
                continue;
            ShowSymbolWin(*reel, row, type, shouldRespin);
            ShowReelWin(*reel, type);
        }
    }
}

// What has started a bonus game, on whatever line.
void SymbolWinDisplay::ShowTriggerSymbols(WinType type, bool shouldRespin) {
    const BasicConfig& basic = Controller().BasicConfig();
    if (basic.HasSmallGame(SmallGameState::DeluxeVegas) || basic.HasSmallGame(SmallGameState::DemonHunter) ||
        basic.HasSmallGame(SmallGameState::Cornucopia))
        return;                                       // these games show it themselves
    const int rows = basic.IsMultiRowMachine ? 0 : 1; // above and below the middle
    for (const CoreSymbol& trigger : Controller().CoreMachine()->PlayModule().TriggerSymbols()) {
        PuzzleReel& reel = *_machine->ReelList()[trigger.ReelIndex()];
        for (int row = -rows; row <= rows; ++row) {
            if (reel.GetOffsetMidAreaSymbol(row).Symbol().SymbolIndex() != trigger.SymbolIndex())
                continue;
            ShowSymbolWin(reel, row, type, shouldRespin);
            ShowReelWin(reel, type);
        }
    }
}

void SymbolWinDisplay::DarkenAll() {
    ForEachVisibleSymbol(*_machine, [](PuzzleSymbolBase& symbol) {
        symbol.HideWin();
        symbol.StartWinNotMatchEffect();
    });
    for (const auto& reel : _machine->ReelList()) {
        reel->Effects().EndCellLights();
        reel->Effects().Show(ReelLight::NormalWin, false);
        reel->Effects().Show(ReelLight::BigWin, false);
    }
}

void SymbolWinDisplay::Hide() {
    _steps.StopAll();
    if (!Controller().GetCurSpinResult()) {
        if (!Controller().CoreMachine()->ShouldRespin())
            HideStrongSpecialSymbolEffect();
        return;
    }
    ForEachVisibleSymbol(*_machine, [](PuzzleSymbolBase& symbol) {
        symbol.HideWin();
        symbol.EndWinNotMatchEffect();
    });
    for (const auto& reel : _machine->ReelList())
        reel->Effects().EndCellLights();
    HideSpecialSymbolLights();
    if (PuzzleMultiLineBack* lines = _machine->ReelFrame().MultiLineBack())
        lines->HideAllPayline();
}

void SymbolWinDisplay::ShowRows(const std::vector<std::vector<int>>& rows) {
    ForEachVisibleSymbol(*_machine, [](PuzzleSymbolBase& symbol) { symbol.StartWinNotMatchEffect(); });
    for (std::size_t reel = 0; reel < rows.size(); ++reel) {
        for (const int row : rows[reel])
            ShowSymbolWin(*_machine->ReelList()[reel], row, WinType::Big, /*shouldRespin=*/false);
    }
}

void SymbolWinDisplay::HideStrongSpecialSymbolEffect() {
    for (const auto& reel : _machine->ReelList()) {
        for (int row = -1; row <= 1; ++row)
            reel->GetOffsetMidAreaSymbol(row).HideStrongSpecialEffect(); // most symbols have none
    }
}

void SymbolWinDisplay::HideSpecialSymbolLights() {
    for (const auto& reel : _machine->ReelList())
        reel->Effects().Show(ReelLight::SpecialSymbol, false);
}

void SymbolWinDisplay::ShowSpecialSymbolLights() {
    const CoreSpinResult& result = *Controller().GetCurSpinResult();
    const std::vector<std::string> scattered = GetScatteredSymbols(result);
    const ReelConfig& reels = Controller().MachineConfig().ReelConfig;
    for (const auto& reel : _machine->ReelList()) {
        const int i = reel->ReelIndex();
        const bool isShown =
            std::ranges::any_of(reels.GetSingleReel(i).GetVisibleStopIndexes(result.Stops[i]), [&](int stop) {
                return ListUtility::Contains(scattered, reels.CreateCoreSymbol(i, stop).Data->name);
            });
        reel->Effects().Show(ReelLight::SpecialSymbol, isShown);
    }
}
