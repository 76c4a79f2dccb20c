#pragma once
#include "core/spin/CoreDefine.h"
#include "utility/RollHelper.h"

#include <string>
#include <vector>

class SymbolConfig;
struct SymbolData;

// What the volatile symbols of a machine turn into.
class VolatileSymbols {
public:
    // Each symbol has its own names, unless the machine has one list for all. Throws std::runtime_error for
    // names or chances that don't fit together.
    explicit VolatileSymbols(const SymbolConfig& symbols, const std::vector<std::string>* names = nullptr);

    // Bonus games bring chances of their own, for the same names; without any its own count.
    const SymbolData& Roll(int symbol, const RollHelper& chances, IRandomGenerator& generator) const;

private:
    struct Switch {
        std::vector<const SymbolData*> symbols;
        RollHelper chances;
    };
    std::vector<Switch> _switches; // by symbol; empty for those that stay what they are
};
