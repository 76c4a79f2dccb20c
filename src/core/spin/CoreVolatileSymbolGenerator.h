#pragma once
#include "core/spin/CoreMultiLineBaseGenerator.h"
#include "core/spin/VolatileSymbols.h"

// Plays machines whose volatile symbols become others with each spin. Four special symbols light up together,
// five or more win a jackpot.
class CoreVolatileSymbolGenerator : public CoreMultiLineBaseGenerator {
public:
    explicit CoreVolatileSymbolGenerator(CoreMachine& machine);

    void SetJackpotResult(CoreSpinResult& result) const; // also for results that respins rebuild

private:
    using Cells = std::vector<std::vector<CoreSymbol>>; // of each reel

    Result RollGeneralSpinResult(const Input& input) override;
    Cells GeneratorCoreSymbolList(const StopIndexes& stops, const CoreSpinInput& input);
    // From the top. A reel shows one bonus at most, unless its strip has more.
    std::vector<CoreSymbol> GetReelCoreSymbol(int reel, int stop, bool hasBonus, const RollHelper& chances);

    const SymbolData* _jackpotSymbolData; // instead of a second bonus on a reel
    const VolatileSymbols _volatileSymbols;
};
