#pragma once
#include "core/spin/CoreDefine.h"
#include "framework/SimpleSingleton.h"

#include <vector>

class CoreMachine;
class MachineConfig;
class PayoutConfig;
class RollHelper;
class SingleReel;

// Return-to-player control: how lucky the next spin is, and the tables and odds that belong to that mode.
class RTPCtrlManager : public SimpleSingleton<RTPCtrlManager> {
public:
    // Once before each spin is rolled. Draws nothing from the machine's generator.
    CoreLuckyMode CalculateLuckyMode(std::uint64_t bet);
    CoreLuckyMode GetCurrentLuckyMode() const { return _mode; }
    void EnterNewMachine() { _mode = CoreLuckyMode::Normal; }

    // For simulations: every spin is played in this mode.
    void FixMode(CoreLuckyMode mode) { _mode = _fixedMode = mode; }

    // What depends on the mode beside the tables, which MachineConfig has by mode.
    const RollHelper& GetReelRollHelper(const SingleReel& reel, bool useSmallGameProb) const;
    float GetCurCollectRate(const MachineConfig& config) const;
    float GetCurCollection2Rate(const MachineConfig& config) const;
    const std::vector<int>& GetBonusBetWeight(const MachineConfig& config) const;
    // What volatile symbols become during respins; empty at other times.
    std::vector<float> GetRespinSwitchSymbolProb(const CoreMachine& machine) const;

private:
    CoreLuckyMode _mode = CoreLuckyMode::Normal, _fixedMode = CoreLuckyMode::Normal;
};
