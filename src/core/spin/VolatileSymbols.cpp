#include "core/spin/VolatileSymbols.h"

#include "core/spin/SymbolConfig.h"

#include <stdexcept>

VolatileSymbols::VolatileSymbols(const SymbolConfig& symbols, const std::vector<std::string>* names)
    : _switches(symbols.Count()) {
    for (int symbol = 0; symbol < symbols.Count(); ++symbol) {
        const SymbolData& data = symbols.GetSymbolData(symbol);
        if (data.symbolType != SymbolType::Volatile)
            continue;
        Switch& made = _switches[symbol];
        for (const std::string& name : names ? *names : data.switchSymbolNames)
            made.symbols.push_back(symbols.GetSymbolData(name));
        made.chances = RollHelper::Normalized(data.switchSymbolProbs);
        if (!(made.chances.GetTotalProb() > 0) || made.symbols.size() != data.switchSymbolProbs.size() ||
            std::ranges::find(made.symbols, nullptr) != made.symbols.end())
            throw std::runtime_error(data.name + " needs symbols that it turns into, with a chance for each");
    }
}

const SymbolData&
VolatileSymbols::Roll(int symbol, const RollHelper& chances, IRandomGenerator& generator) const {
    const Switch& made = _switches[symbol];
    const RollHelper& used = chances.GetTotalProb() > 0 ? chances : made.chances;
    return *made.symbols[used.RollAnyIndex(generator)];
}
