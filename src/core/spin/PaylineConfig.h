#pragma once
#include "core/spin/CoreDefine.h"
#include "tables/PaylineData.h"

#include <vector>

class BasicConfig;

// The lines on which a machine pays.
class PaylineConfig {
public:
    static constexpr const char* Name = "Payline";

    // For each reel: on machines whose reels are single cells 1 if the cell is on the line, on others the
    // row, counted from the stop.
    struct Line {
        PerReel<int> Offsets;
        int Id = 0; // of the payline; 0 for a line that doesn't pay
        bool IsPayline = false;
        bool IsShifted() const { // runs elsewhere than through the stops
            return std::ranges::any_of(Offsets, [](int offset) { return offset != 0; });
        }
    };

    PaylineConfig(const PaylineSheet& sheet, const BasicConfig& basic);

    int PaylineCount() const { return static_cast<int>(_paylines.size()); }
    const std::vector<Line>& PaylineList() const { return _paylines; }
    // Machines with prepared stops look at every line that three reels can have, to find near hits.
    const std::vector<Line>& AlllineList() const { return _allLines; }

private:
    std::vector<Line> _paylines, _allLines;
};
