#pragma once
#include "core/spin/CoreMultiLineBaseGenerator.h"
#include "core/spin/VolatileSymbols.h"

class DeluxeVagasConfig;

// Plays machines that decide each cell: volatile symbols become others, wilds and bonus bets draw a ratio,
// and whole reels may fill with bonus symbols.
class CoreMultiRowRandomSymbolGenerator : public CoreMultiLineBaseGenerator {
public:
    explicit CoreMultiRowRandomSymbolGenerator(CoreMachine& machine);

private:
    using Cells = std::vector<std::vector<CoreSymbol>>; // of each reel

    Result RollGeneralSpinResult(const Input& input) override;
    Cells GeneratorCoreSymbolList(const StopIndexes& stops, const CoreSpinInput& input);
    std::vector<CoreSymbol> GetReelCoreSymbol(int reel, int stop, const RollHelper& chances); // from the top
    void TryWinDeluxe(Cells& cells);

    const DeluxeVagasConfig* _deluxeVagasConfig;
    const SymbolData* _replaceWildData; // what respins turn bonus bets into
    const SymbolData* _bonusData;
    const VolatileSymbols _volatileSymbols;
};
