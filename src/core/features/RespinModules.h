#pragma once
#include "core/features/BonusGameModules.h"

class RandomSpinConfig;
class ReSpinConfig;
class WinningRunConfig;

// A winning spin starts a run of respins, which ends with the first that doesn't win.
class CorePlayModuleOfWinningRun : public CorePlayModule {
public:
    std::shared_ptr<CoreSpinResult> SpinHandler(const std::shared_ptr<CoreSpinInput>& input) override;
    bool ShouldRespin() const override { return true; }
    void Enter() override;
    void Exit() override;
    void TryStartRound() override { _respinsNum = 0; }
    void StartRespin() override { ++_respinsNum; }

    int RespinsNum() const { return _respinsNum; } // of this run so far

protected:
    CorePlayModuleOfWinningRun(SmallGameState state, CoreMachine& machine, ICoreGenerator& generator);

private:
    void CheckSwitchSmallGameStateFront(CoreSpinResult& result) override;

    const WinningRunConfig& _runConfig;
    std::shared_ptr<CoreFreeSpinData> _freeSpinData; // null outside of a run
    int _respinsNum = 0;
};

// Each respin multiplies its win by more than the one before.
class CorePlayModuleReSpin : public CorePlayModuleOfWinningRun {
public:
    CorePlayModuleReSpin(CoreMachine& machine, ICoreGenerator& generator);
    static bool CheckTriggerReSpin(CoreMachine&, const CoreSpinResult& result) {
        return result.Type == SpinResultType::Win;
    }

    std::shared_ptr<CoreSpinResult> SpinHandler(const std::shared_ptr<CoreSpinInput>& input) override;

    // Of the last respin.
    int Ratio() const { return _ratio; }
    std::uint64_t WinNumWithoutRatio() const { return _winNumWithoutRatio; }

private:
    const ReSpinConfig& _reSpinConfig;
    int _ratio = 0;
    std::uint64_t _winNumWithoutRatio = 0;
};

// Starts by chance. Its reels may turn in other directions.
class CorePlayModuleRandomSpin : public CorePlayModuleOfWinningRun {
public:
    CorePlayModuleRandomSpin(CoreMachine& machine, ICoreGenerator& generator);
    static bool CheckTriggerRandomSpin(CoreMachine& machine, const CoreSpinResult& result);

    std::shared_ptr<CoreSpinResult> SpinHandler(const std::shared_ptr<CoreSpinInput>& input) override;

private:
    const RandomSpinConfig& _randomSpinConfig;
};

// Some bonus bets, but not on every reel. When they have filled up enough of them, a lucky ratio follows.
class CorePlayModuleNinelineReSpin : public CorePlayModuleOfBonus<SmallGameState::NinelineReSpin> {
public:
    using CorePlayModuleOfBonus::CorePlayModuleOfBonus;
    static bool CheckTriggerNinelineReSpin(CoreMachine& machine, const CoreSpinResult& result);

private:
    SmallGameState NextState(const CoreSpinResult& result) const override;
};
using CorePlayModuleNinelineLuckyRatio = CorePlayModuleOfBonus<SmallGameState::NinelineLuckyRatio>;

class CorePlayModuleBonusRespin : public CorePlayModuleOfBonus<SmallGameState::BonusRespin> {
public:
    using CorePlayModuleOfBonus::CorePlayModuleOfBonus;

private:
    SmallGameState NextState(const CoreSpinResult& result) const override;
};
using CorePlayModuleBonusFewTimesRespin = CorePlayModuleOfBonus<SmallGameState::BonusFewTimesRespin>;
