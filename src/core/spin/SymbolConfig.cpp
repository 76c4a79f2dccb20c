#include "core/spin/SymbolConfig.h"

#include <stdexcept>

SymbolConfig::SymbolConfig(std::shared_ptr<const SymbolSheet> sheet) : _sheet(std::move(sheet)) {
    if (Count() >= kNoSymbol)
        throw std::runtime_error("a machine has at most 62 symbols");
    for (int symbol = 0; symbol < Count(); ++symbol) {
        const SymbolData& data = GetSymbolData(symbol);
        _numbers.emplace(data.name, symbol);
        _jackpotCountMax = std::max(_jackpotCountMax, data.jackpotCount);
        _ofType[static_cast<int>(data.symbolType)].set(symbol);
        _sliding[symbol] = data.slideType != SlideType::None;
        for (std::size_t type = 0; type < _matching.size(); ++type)
            _matching[type][symbol] = IsMatchSymbolType(data.symbolType, static_cast<SymbolType>(type));
    }
    using enum SymbolType;
    _wilds = GetMatching(Wild) | GetMatching(Wild7) | GetMatching(WildAdd) | GetMatching(WildCherry);
    _sevenBars = GetOfType(Seven) | GetOfType(Bar) | GetOfType(SevenBar);
    for (int symbol = 0; symbol < Count(); ++symbol) {
        SymbolSet accepted = GetMatching(WildAdd) | GetMatching(WildCherry);
        accepted.set(symbol);
        if (_sevenBars[symbol])
            accepted |= GetMatching(Wild);
        if (GetSymbolType(symbol) == Seven)
            accepted |= GetMatching(Wild7);
        _accepted.push_back(accepted);
    }
}

int SymbolConfig::GetSymbol(std::string_view name) const {
    const auto found = _numbers.find(name);
    return found == _numbers.end() ? kNoSymbol : found->second;
}

int SymbolConfig::GetMultiplier(int symbol) const {
    const bool hasOne = _wilds[symbol] || GetMatching(SymbolType::Collection2)[symbol];
    return hasOne ? GetSymbolData(symbol).multiplier : 1;
}

const SymbolData* SymbolConfig::GetSymbolData(std::string_view name) const {
    const int symbol = GetSymbol(name);
    return symbol == kNoSymbol ? nullptr : &GetSymbolData(symbol);
}

const SymbolData* SymbolConfig::GetSymbolDataByType(SymbolType type) const {
    const auto found = std::ranges::find(_sheet->DataArray, type, &SymbolData::symbolType);
    return found == _sheet->DataArray.end() ? nullptr : &*found;
}

bool SymbolConfig::CheckSymbolCanApplyCollect(int symbol, std::string_view collect) const {
    const auto& collects = GetSymbolData(symbol).canApplyCollect;
    return std::ranges::find(collects, collect) != collects.end();
}
