/*
 * Turns payline rows into lists of offsets per reel and, for machines with prepared stops, lays
 * them over all 27 lines of three reels.
 */
#include "core/spin/PaylineConfig.h"

#include "core/spin/BasicConfig.h"
#include "utility/OrderedMap.h"

#include <stdexcept>

PaylineConfig::PaylineConfig(const PaylineSheet& sheet, const BasicConfig& basic) {
    OrderedMap<int, PerReel<int>> offsetsById; // an id belongs to the last of its rows
    for (const PaylineData& row : sheet.DataArray) {
        Line line{{}, row.id, true};
        for (int reel = 1; reel <= basic.ReelCount; ++reel)
            line.Offsets.push_back(GetCell<int>(row, "reel" + std::to_string(reel)));
        _paylines.push_back(line);
        offsetsById[row.id] = line.Offsets;
    }
    // Rows with the same offsets get the same id, the first in the map that has them. A row whose
    // offsets a later row of its id replaced gets 0, unless another id has them.
    for (Line& line : _paylines) {
        const auto found = std::ranges::find_if(
            offsetsById, [&](const auto& entry) { return entry.second == line.Offsets; });
        line.Id = found == offsetsById.end() ? 0 : found->first;
    }
    if (!basic.HasPreparedStops()) {
        _allLines = _paylines;
        return;
    }
    if (basic.ReelCount != 3)
        throw std::runtime_error("machines with prepared stops have three reels");
    // The offset of the first reel changes fastest.
    for (int i = 0; i < 27; ++i) {
        // For example i = 5 gives the offsets 1, 0 and -1.
        Line line{{i % 3 - 1, i / 3 % 3 - 1, i / 9 - 1}};
        const auto payline = std::ranges::find(_paylines, line.Offsets, &Line::Offsets);
        if (payline != _paylines.end())
            line = *payline;
        _allLines.push_back(line);
    }
}
