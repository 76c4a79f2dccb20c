#pragma once
#include "tables/RTPPoolInitData.h"
#include "tables/RTPPoolSubsectionData.h"

#include <map>
#include <memory>
#include <vector>

// Where a cell leads while the return that it has counted lies in a range.
struct RTPPoolSubsection {
    float RTPMin = 0, RTPMax = 0; // from, and below; 0 for no upper end
    RTPPoolResultType ResultType{};
    int Result = 0; // the next cell
    ::CoreLuckyMode LuckyMode = ::CoreLuckyMode::Normal;
};

// Counts bets and wins at one bet amount.
struct RTPPoolCell {
    int Id = 0;
    int PreSpinTimes = 0; // spins before its return counts; until then its default mode
    std::uint64_t InitBet = 0, InitWin = 0;
    float ResetRTPMin = 0, ResetRTPMax = 0;
    CoreLuckyMode DefaultMode = CoreLuckyMode::Normal;
    std::vector<RTPPoolSubsection> Subsections; // ascending
};

// The tree that chooses how lucky a spin is.
class RTPPoolConfig {
public:
    static constexpr const char* InitName = "RTPPoolInit";
    static constexpr const char* SubsectionName = "RTPPoolSubsection";

    // Without a sheet the tree is empty.
    RTPPoolConfig(
        const std::shared_ptr<const RTPPoolInitSheet>& cells,
        const std::shared_ptr<const RTPPoolSubsectionSheet>& subsections);

    const RTPPoolCell* GetRTPPoolCellById(int id) const; // null if there is none

private:
    void ReportGaps() const;

    std::map<int, RTPPoolCell> _cells;
};
