#pragma once
#include "core/spin/CoreDefine.h"
#include "engine/core/Step.h"

#include <vector>

class PuzzleMachine;
struct MultiLineMatchInfo;
struct PayoutData;

// Picks out the symbols that have won and darkens the others. With several lines it shows all of them first,
// then one after the other, round and round.
class SymbolWinDisplay {
public:
    void Init(PuzzleMachine& machine) { _machine = &machine; }
    void Show(WinType type, bool shouldRespin, bool changeShowLine);
    void ShowRows(const std::vector<std::vector<int>>& rows); // those of each reel, 0 being the middle one
    void Hide();
    void HideStrongSpecialSymbolEffect(); // effects that symbols play in place of their picture
    // Reels that show symbols of a win that needs no line.
    void ShowSpecialSymbolLights();
    void HideSpecialSymbolLights();

private:
    void ShowSingleLine(WinType type, bool shouldRespin);
    engine::Step ShowLines(WinType type, bool shouldRespin, bool changeShowLine);
    void ShowLine(const MultiLineMatchInfo& line, WinType type, bool shouldRespin);
    void ShowScattered(const PayoutData& payout, WinType type, bool shouldRespin);
    void ShowTriggerSymbols(WinType type, bool shouldRespin);
    void DarkenAll();

    PuzzleMachine* _machine = nullptr;
    engine::StepHost _steps;
};
