#pragma once
#include "core/features/CorePlayModule.h"

// Wilds stay on the line for the next spins, which the player pays for, as long as new ones join them; on
// machines of type FishHunting as long as the spins win.
class CorePlayModuleFixWild : public CorePlayModule {
public:
    CorePlayModuleFixWild(CoreMachine& machine, ICoreGenerator& generator)
        : CorePlayModuleFixWild(SmallGameState::FixWild, machine, generator) {}

    static bool CheckTriggerFixWild(CoreMachine& machine, const CoreSpinResult& result);

    // Reels, counted from 0, that hold a wild, and those among them that the last spin has added.
    const std::vector<int>& FixReelIndexList() const { return _fixReelIndexList; }
    const std::vector<int>& LastFixReelIndexList() const { return _lastFixReelIndexList; }

    std::shared_ptr<CoreSpinResult> SpinHandler(const std::shared_ptr<CoreSpinInput>& input) override;
    void Enter() override;
    void Exit() override { _lastFixReelIndexList.clear(); }

protected:
    CorePlayModuleFixWild(SmallGameState state, CoreMachine& machine, ICoreGenerator& generator)
        : CorePlayModule(state, machine, generator, SmallGameMomentType::Front) {}

    virtual std::vector<int> FindWildReels(const CoreSpinResult& result) const;
    virtual bool IsOver(const CoreSpinResult& result, const std::vector<int>& wildReels) const;

private:
    void CheckSwitchSmallGameStateFront(CoreSpinResult& result) override;

    std::vector<int> _fixReelIndexList, _lastFixReelIndexList;
    std::shared_ptr<CoreFixWildSpinData> _fixWildData; // of the spin that has started the game
};
