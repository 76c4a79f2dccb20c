#pragma once
#include "core/spin/CoreDefine.h"
#include "tables/SymbolData.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// The symbols of a machine.
class SymbolConfig {
public:
    static constexpr const char* Name = "Symbol";
    explicit SymbolConfig(std::shared_ptr<const SymbolSheet> sheet);

    // By number: the row in the sheet. Names that have no row give kNoSymbol.
    int GetSymbol(std::string_view name) const;
    int GetSymbol(const SymbolData& data) const { return static_cast<int>(&data - _sheet->DataArray.data()); }
    const SymbolData& GetSymbolData(int symbol) const { return _sheet->DataArray[symbol]; }
    SymbolType GetSymbolType(int symbol) const { return GetSymbolData(symbol).symbolType; }
    int GetMultiplier(int symbol) const; // of a win that it stands in; 1 for most symbols

    // Null if there is none. The first row counts.
    const SymbolData* GetSymbolData(std::string_view name) const;
    const SymbolData* GetSymbolDataByType(SymbolType type) const; // of exactly that type

    // Symbols that count as a type; a bonus wild counts as a wild and as a bonus.
    const SymbolSet& GetMatching(SymbolType type) const { return _matching[static_cast<int>(type)]; }
    const SymbolSet& GetOfType(SymbolType type) const { return _ofType[static_cast<int>(type)]; } // exactly
    const SymbolSet& GetWilds() const { return _wilds; } // of all kinds
    const SymbolSet& GetSevenBars() const { return _sevenBars; }
    const SymbolSet& GetSliding() const { return _sliding; }

    // What a symbol written in a payout row accepts on a reel: itself, and the wilds that stand for it.
    const SymbolSet& GetAccepted(int symbol) const { return _accepted[symbol]; }

    bool CheckSymbolCanApplyCollect(int symbol, std::string_view collect) const;
    int JackpotCountMax() const { return _jackpotCountMax; }
    int Count() const { return static_cast<int>(_sheet->DataArray.size()); }

private:
    std::shared_ptr<const SymbolSheet> _sheet;
    std::map<std::string, int, std::less<>> _numbers; // by name
    std::array<SymbolSet, 32> _matching, _ofType;     // by type
    SymbolSet _wilds, _sevenBars, _sliding;
    std::vector<SymbolSet> _accepted;
    int _jackpotCountMax = 0;
};
