#include "core/spin/PaylineConfig.h"

#include "core/spin/BasicConfig.h"

#include <ranges>

PaylineConfig::PaylineConfig(const PaylineSheet& sheet, const BasicConfig& basic) {
    for (const PaylineData& row : sheet.DataArray) {
        Line line{{}, row.id, true};
        for (int reel = 1; reel <= basic.ReelCount; ++reel)
            line.Offsets.push_back(GetCell<int>(row, "reel" + std::to_string(reel)));
        _paylines.push_back(line);
    }
    if (!basic.HasPreparedStops()) {
        _allLines = _paylines;
        return;
    }
    // These machines have three reels. The offset of the first changes fastest.
    for (int i = 0; i < 27; ++i) {
        Line line{{i % 3 - 1, i / 3 % 3 - 1, i / 9 - 1}};
        // Of paylines with one id the last has given the line its id.
        const auto last = std::ranges::find(_paylines | std::views::reverse, line.Offsets, &Line::Offsets);
        if (last != (_paylines | std::views::reverse).end())
            line = *last;
        _allLines.push_back(line);
    }
}
