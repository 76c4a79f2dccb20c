#pragma once
#include "core/spin/CoreDefine.h"

class CoreSpinResult;
class MachineConfig;

// Some machines promise one payout row at least once in so many spins. Counts those without it.
class CoreForceWinManager {
public:
    explicit CoreForceWinManager(const MachineConfig& config) : _config(config) {}

    bool ShouldForceWin(CoreLuckyMode mode) const;
    int ForceWinPayoutIndex() const; // from 0
    void FeedSpinResult(const CoreSpinResult& result);
    void ClearForceWinFlag() { _curSpinCount = 0; }

private:
    const MachineConfig& _config;
    int _curSpinCount = 0;
};
