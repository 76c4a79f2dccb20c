#pragma once
#include "core/spin/BasicConfig.h"
#include "core/spin/PaylineConfig.h"
#include "core/spin/PayoutConfig.h"
#include "core/spin/ReelConfig.h"
#include "core/spin/SymbolConfig.h"

#include <map>
#include <memory>
#include <optional>
#include <string>

class RewardResultConfig;
class SmallGameTriggerConfig;
class WheelConfig;

// The workbook of one machine: symbols, strips, odds, lines and settings. It never changes once it is read.
class MachineConfig {
public:
    // Throws std::runtime_error for a workbook that lacks a sheet it needs or holds a number that is none;
    // the log names the place.
    explicit MachineConfig(std::string name);
    ~MachineConfig();

    const std::string Name;
    const ::BasicConfig BasicConfig;
    const ::SymbolConfig SymbolConfig;
    const ::ReelConfig ReelConfig;

    // The tables of a lucky mode. Machines with one line have payout and near-hit tables for each mode, those
    // with prepared stops distributions; machines that draw each reel by itself have one payout table. Null
    // is what a machine of that kind has not.
    const ::PayoutConfig* GetPayoutConfig(CoreLuckyMode mode) const { return Mode(mode).payout; }
    const ::NearHitConfig* GetNearHitConfig(CoreLuckyMode mode) const { return Mode(mode).nearHit; }
    const ::PayoutDistConfig* GetPayoutDistConfig(CoreLuckyMode mode) const { return Mode(mode).payoutDist; }
    const ::NearHitDistConfig* GetNearHitDistConfig(CoreLuckyMode mode) const {
        return Mode(mode).nearHitDist;
    }

    // Rollers over these tables: for a win, a near hit or a loss; for the row of a win; for that of a near
    // hit.
    const RollHelper& GetSpinRollHelper(CoreLuckyMode mode) const { return Mode(mode).spin; }
    const RollHelper& GetWinRollHelper(CoreLuckyMode mode) const { return Mode(mode).win; }
    const RollHelper& GetNearHitRollHelper(CoreLuckyMode mode) const { return Mode(mode).miss; }

    const ::PaylineConfig* PaylineConfig() const { return _paylines.get(); } // of several lines
    const ::RewardResultConfig* RewardResultConfig() const { return _rewardResults.get(); } // prepared stops
    const ::SmallGameTriggerConfig* SmallGameTriggerConfig() const { return _smallGameTrigger.get(); }

    // The settings of a bonus game, as the class that they have for its state; null if the machine lacks it.
    template <class T>
    const T* GetSmallGameConfig(SmallGameState state) const {
        const auto found = _smallGames.find(state);
        return found == _smallGames.end() ? nullptr : dynamic_cast<const T*>(found->second.get());
    }
    // By the name that the settings list; in lucky modes its lucky twin.
    const WheelConfig* GetCurWheelConfig(CoreLuckyMode mode, const std::string& name) const;

private:
    struct ModeTables {
        const ::PayoutConfig* payout = nullptr;
        const ::NearHitConfig* nearHit = nullptr;
        const ::PayoutDistConfig* payoutDist = nullptr;
        const ::NearHitDistConfig* nearHitDist = nullptr;
        RollHelper spin, win, miss;
    };
    const ModeTables& Mode(CoreLuckyMode mode) const { return _modes[static_cast<int>(mode)]; }
    ModeTables& Mode(CoreLuckyMode mode) { return _modes[static_cast<int>(mode)]; }

    void LoadPayouts();
    void LoadDistributions();
    void LoadRollers();
    void LoadSmallGames();

    std::vector<std::unique_ptr<const ::PayoutConfig>> _payouts;
    std::vector<std::unique_ptr<const ::NearHitConfig>> _nearHits;
    std::vector<std::unique_ptr<const ::PayoutDistConfig>> _payoutDists;
    std::vector<std::unique_ptr<const ::NearHitDistConfig>> _nearHitDists;
    std::array<ModeTables, static_cast<int>(CoreLuckyMode::Count)> _modes;
    std::unique_ptr<const ::PaylineConfig> _paylines;
    std::unique_ptr<const ::RewardResultConfig> _rewardResults;
    std::unique_ptr<const ::SmallGameTriggerConfig> _smallGameTrigger;
    std::map<SmallGameState, std::unique_ptr<const SheetConfigBase>> _smallGames;
    std::map<std::string, std::unique_ptr<const WheelConfig>> _wheels, _luckyWheels;
};
