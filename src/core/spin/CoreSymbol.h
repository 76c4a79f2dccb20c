#pragma once
#include "core/spin/CoreDefine.h"
#include "tables/SymbolData.h"

// A symbol at one place of a reel. Without data there is none.
struct CoreSymbol {
    int ReelId = 0;                   // from 1
    int StopId = 0;                   // place on the strip, from 1; 0 if it was made without one
    const SymbolData* Data = nullptr; // its row, which the machine owns
    float BetRatio = 0;               // drawn for a bonus bet
    BonusBetType BetType = BonusBetType::Ratio;
    int SymbolOffset = 0; // row in a reel's list, on machines that draw each cell

    explicit operator bool() const { return Data != nullptr; }
    int ReelIndex() const { return ReelId - 1; }
    int SymbolIndex() const { return StopId - 1; } // the stop that shows it
    int GetBonusPayMultiplier() const {
        return Data->symbolType == SymbolType::BonusPay ? Data->multiplier : 1;
    }
};
