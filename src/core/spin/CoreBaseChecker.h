#pragma once
#include "core/spin/CoreCheckResult.h"
#include "core/spin/CoreDefine.h"

class CoreSpinResult;
class MachineConfig;

// Finds the row of a table that the reels show. The first one that matches counts.
class CoreBaseChecker {
public:
    explicit CoreBaseChecker(const MachineConfig& config);
    virtual ~CoreBaseChecker() = default;

    // Takes the tables of a mode; until then those of the normal one.
    void RefreshLuckyMode(CoreLuckyMode mode);

    // Whether a reel keeps the player in suspense while it stops. Notes in the result for what.
    virtual bool ShouldHype(CoreSpinResult& result, int reel) const = 0;

    // What a line shows. An open reel has no stop and shows kNoSymbol.
    struct Line {
        PerReel<int> Symbols;
        StopIndexes Stops;
        bool IsShifted = false; // not where the reels have stopped: rows that count in the window fail
        const PimRow* Target = nullptr; // the row that the spin was drawn for, if any
        int PaylineId = kAnyPayline;    // some rows pay on certain lines only
    };
    // Sets the flags of the reels that take part.
    bool IsMatchPimData(const PimRow& row, const Line& line, PerReel<bool>& flags) const;
    // Whether the first reels all take part: the others may still complete the row.
    bool TryMatchPartPimData(const PimRow& row, const Line& line, int reels) const;
    const PimRow* CheckPayout(const Line& line, PerReel<bool>& flags) const;
    const PimRow* CheckNearHit(const Line& line, PerReel<bool>& flags) const;

protected:
    // Where reels come to rest that have stopped on a blank beside a sliding symbol. False if none moves.
    bool PerformSlideStopIndexes(StopIndexes& stops) const;
    float GetHypeMultiLineThreshold() const;

    const MachineConfig& _config;

private:
    // How often symbols of a set show in the windows of all reels that have a stop.
    int CountInWindows(SymbolSet symbols, const Line& line, PerReel<bool>* flags) const;
    bool IsNearHit(const PimRow& row, const Line& line, PerReel<bool>& flags) const;

    const PayoutConfig* _payouts;
    const NearHitConfig* _nearHits; // null on machines with several lines
};
