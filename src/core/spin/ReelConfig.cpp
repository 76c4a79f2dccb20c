#include "core/spin/ReelConfig.h"

#include "core/spin/BasicConfig.h"
#include "core/spin/SymbolConfig.h"
#include "utility/MathUtility.h"

#include <stdexcept>

SingleReel::SingleReel(int id, const ReelSheet& sheet, const BasicConfig& basic, const SymbolConfig& symbols)
    : _id(id), _stops(symbols.Count()) {
    const std::string number = std::to_string(id);
    for (const ReelData& row : sheet.DataArray) {
        const auto name = GetCell<std::string>(row, "reel" + number);
        if (name.empty())
            break;
        const int symbol = symbols.GetSymbol(name);
        if (symbol == kNoSymbol)
            throw std::runtime_error("reel " + number + " has a symbol \"" + name + "\" that is not listed");
        _stops[symbol].push_back(SymbolCount());
        _symbols.push_back(symbol);
        _contained.set(symbol);
    }

    const SymbolSet wilds = symbols.GetMatching(SymbolType::Wild) | symbols.GetMatching(SymbolType::Wild7) |
        symbols.GetMatching(SymbolType::WildCherry);
    const auto slides = [&](int stop, SpinDirection direction, SlideType towards) {
        if (!basic.HasSlide || symbols.GetSymbolType(_symbols[stop]) != SymbolType::Blank)
            return false;
        const int neighbor = _symbols[GetNeighborStopIndex(stop, direction)];
        const SlideType type = symbols.GetSymbolData(neighbor).slideType;
        return type == towards || type == SlideType::UpDown;
    };
    for (int stop = 0; stop < SymbolCount(); ++stop) {
        const int symbol = _symbols[stop];
        _slidesUp.push_back(slides(stop, SpinDirection::Up, SlideType::Down));
        _slidesDown.push_back(slides(stop, SpinDirection::Down, SlideType::Up));
        if (wilds[symbol])
            _wildSymbols.push_back(symbol);
        else if (!ShouldSlideToNeighbor(stop))
            _nonWildSymbols.push_back(symbol);

        const auto window = GetVisibleStopIndexes(stop);
        const bool hasWild =
            std::ranges::any_of(window, [&](int seen) { return symbols.GetWilds()[_symbols[seen]]; });
        (hasWild ? _wildNeighborStops : _nonWildNeighborStops).push_back(stop);
    }

    if (!basic.IsMultiLineSymbolProb() && !basic.IsMultiLineReelSymbolListProb() &&
        !basic.IsMultiLineRandomSymbol())
        return;
    const char* const columns[] = {"prob", "luckyProb", "unluckyProb", "smallgameProb"};
    for (std::size_t i = 0; i < _rollers.size(); ++i) {
        std::vector<float> weights;
        for (const ReelData& row : sheet.DataArray)
            weights.push_back(GetCell<float>(row, columns[i] + number));
        _rollers[i] = RollHelper(weights);
        _rollers[i].NormalizeProbs();
    }
}

int SingleReel::GetStopOffset(int offset) const {
    return MathUtility::Round(offset, -1, SymbolCount() - 2);
}

std::vector<int> SingleReel::GetSymbolNumStopIndexList(int symbol, int count) const {
    std::vector<int> stops;
    for (int stop = 0; stop < SymbolCount(); ++stop) {
        const auto window = GetVisibleStopIndexes(stop);
        if (std::ranges::count_if(window, [&](int seen) { return _symbols[seen] == symbol; }) == count)
            stops.push_back(stop);
    }
    return stops;
}

bool SingleReel::ShouldSlideToNeighbor(int stop, SpinDirection direction) const {
    return direction == SpinDirection::Up ? _slidesUp[stop] : _slidesDown[stop];
}

bool SingleReel::ShouldSlideToNeighbor(int stop) const {
    return _slidesUp[stop] || _slidesDown[stop];
}

ReelConfig::ReelConfig(
    std::shared_ptr<const ReelSheet> sheet, const BasicConfig& basic, const SymbolConfig& symbols)
    : _sheet(std::move(sheet)), _symbols(symbols) {
    if (basic.ReelCount < 1 || basic.ReelCount > CoreDefine::MaxStripCount)
        throw std::runtime_error("ReelCount must be between 1 and 9");
    for (int id = 1; id <= basic.ReelCount; ++id) {
        _reels.emplace_back(id, *_sheet, basic, symbols);
        if (_reels.back().SymbolCount() < CoreDefine::PaylineHorizonCount)
            throw std::runtime_error("reel " + std::to_string(id) + " is too short");
        if (_reels.back().SymbolCount() > SingleReel::kMostStops)
            throw std::runtime_error("reel " + std::to_string(id) + " is too long");
    }
    if (basic.HasSmallGame(SmallGameState::MineCar) || basic.HasSmallGame(SmallGameState::DemonHunter)) {
        _extraReel.emplace(basic.ReelCount + 1, *_sheet, basic, symbols);
        if (_extraReel->SymbolCount() == 0)
            throw std::runtime_error("the bonus game needs a strip after the reels");
    }
}

PerReel<int> ReelConfig::GetSymbols(const StopIndexes& stops) const {
    PerReel<int> symbols;
    for (int reel = 0; reel < stops.size(); ++reel) {
        const int stop = stops[reel];
        symbols.push_back(stop == CoreDefine::InvalidIndex ? kNoSymbol : _reels[reel].GetSymbol(stop));
    }
    return symbols;
}

StopIndexes ReelConfig::OffsetStopIndexes(const StopIndexes& stops, const PerReel<int>& offsets) const {
    StopIndexes moved;
    for (int reel = 0; reel < stops.size(); ++reel)
        moved.push_back(_reels[reel].GetNeighborStopIndex(stops[reel], offsets[reel]));
    return moved;
}

CoreSymbol ReelConfig::CreateCoreSymbol(const SingleReel& reel, int stop) const {
    CoreSymbol symbol;
    symbol.ReelId = reel.Id();
    symbol.StopId = stop + 1;
    symbol.Data = &_symbols.GetSymbolData(reel.GetSymbol(stop));
    return symbol;
}

std::vector<CoreSymbol> ReelConfig::CreateVisibleSymbols(int reel, int stop) const {
    std::vector<CoreSymbol> symbols;
    for (const int visible : _reels[reel].GetVisibleStopIndexes(stop)) {
        symbols.push_back(CreateCoreSymbol(reel, visible));
        symbols.back().SymbolOffset = static_cast<int>(symbols.size()) - 1;
    }
    return symbols;
}
