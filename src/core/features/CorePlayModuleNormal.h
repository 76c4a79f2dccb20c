#pragma once
#include "core/features/CorePlayModule.h"

// Ordinary spins. After each it decides which bonus game the machine enters; on machines that collect symbols
// it keeps their count, too.
class CorePlayModuleNormal : public CorePlayModule {
public:
    CorePlayModuleNormal(CoreMachine& machine, ICoreGenerator& generator);

    std::shared_ptr<CoreSpinResult> SpinHandler(const std::shared_ptr<CoreSpinInput>& input) override;

    // Null on machines that don't collect. Shared with modules that go on collecting during their game.
    const std::shared_ptr<CoreCollectSpinData>& CollectSpinData() const { return _collectSpinData; }
    void SetCurrentCollectParam(std::uint64_t bet); // takes up what the records hold for it
    std::uint64_t TakeCollectCoins();               // empties a full collection; 0 before it is full
    void CollectCoins(CoreSpinResult& result);      // by how many there are

private:
    void CheckSwitchSmallGameStateFront(CoreSpinResult& result) override;
    void CheckSwitchSmallGameStateBehind(CoreSpinResult& result) override;

    bool TrySwitch(SmallGameState state, const CoreSpinResult& result);
    bool HandleCollect(CoreSpinResult& result, bool isSwitched);
    bool CollectOrFreeSpin(CoreSpinResult& result);
    void CollectBonusBets(CoreSpinResult& result); // by what they are worth
    bool IsCollectedPerMachine() const;            // else the count belongs to a bet

    std::shared_ptr<CoreCollectSpinData> _collectSpinData;
};
