#pragma once
#include "core/features/CorePlayModule.h"

class FreeSpinConfig;

// A run of free spins, each of them a respin. The machine's FreeSpinType says what ends it: a number of
// spins, which more triggers raise, a spin that pays nothing, or certain symbols on the line.
class CorePlayModuleFreeSpin : public CorePlayModule {
public:
    CorePlayModuleFreeSpin(CoreMachine& machine, ICoreGenerator& generator);

    static bool CheckTriggerFreeSpin(CoreMachine& machine, const CoreSpinResult& result);

    bool IsTriggerSmallGameState() const override {
        return CorePlayModule::IsTriggerSmallGameState() || _isTriggerAgain;
    }
    bool IsTriggerAgain() const { return _isTriggerAgain; } // by the last spin
    int RespinCount() const { return _respinCount; }        // spins of this run so far
    void ClearRespinCount() { _respinCount = 0; }
    void IncreaseRespinCount() { ++_respinCount; }
    const std::shared_ptr<CoreFreeSpinData>& FreeSpinData() const { return _freeSpinData; } // null outside

    std::shared_ptr<CoreSpinResult> SpinHandler(const std::shared_ptr<CoreSpinInput>& input) override;
    const SymbolData* GetFixedSymbolData() const override { return _fixFreespinData; }
    bool ShouldRespin() const override { return true; }
    void Enter() override;
    void Exit() override;
    void TryStartRound() override { ClearRespinCount(); }
    void StartRespin() override { IncreaseRespinCount(); }

private:
    void CheckSwitchSmallGameStateFront(CoreSpinResult& result) override;

    void InitFreeSpinData(const CoreSpinResult& trigger);
    void RefreshTriggerInfo(const CoreSpinResult& result);
    bool IsOver(const CoreSpinResult& result) const;

    const BasicConfig& _basicConfig;
    const FreeSpinConfig& _freeSpinConfig;
    std::shared_ptr<CoreFreeSpinData> _freeSpinData;
    const SymbolData* _fixFreespinData = nullptr; // held on the second reel; null if none is
    int _respinCount = 0;
    bool _isTriggerAgain = false;
};
