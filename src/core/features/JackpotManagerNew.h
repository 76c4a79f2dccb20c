#pragma once
#include "core/features/JackpotBonusPool.h"
#include "framework/SimpleCounter.h"
#include "framework/SimpleSingleton.h"
#include "tables/JackpotNewData.h"

#include <map>
#include <string>
#include <vector>

class CoreSpinResult;

// A prize that grows in steps and starts again once it has reached its target.
class JackpotBonusPoolNew {
public:
    explicit JackpotBonusPoolNew(const JackpotNewData& config);
    void Tick(float seconds);
    void ResetPool();

    JackpotPoolType Type() const { return _type; }
    std::uint64_t BasicBet() const { return static_cast<std::uint64_t>(_config.PoolAdjustBase); }
    std::uint64_t GetReward(std::uint64_t bet) const; // as often as the base bet goes into the bet
    bool CanTrigJackpot(std::uint64_t bet) const;     // lower ones would win more than they have paid for

private:
    const JackpotNewData _config;
    const JackpotPoolType _type;
    std::int64_t _jackpotReward = 0, _targetReward = 0;
    float _randomAddition = 0; // of a credit, for each base bet
    SimpleCounter _counter;
};

// The new jackpots: pools by the table JackpotNew. They start afresh with each run.
class JackpotManagerNew : public SimpleSingleton<JackpotManagerNew> {
public:
    void Init();
    void Tick(float seconds);

    // Pays a jackpot that the spin has won into its result; false if the machine has no such pool here.
    bool RefreshReward(CoreSpinResult& result);

    JackpotType GetJackpotTypeByMachine(const std::string& name) const;
    JackpotType GetJackpotTypeByAll(const std::string& name) const; // counts old jackpots too
    bool IsOldJackpot(const std::string& name) const;

    // The machine's first pool for the type None; null if there is none.
    JackpotBonusPoolNew* GetBonusPool(const std::string& name, JackpotPoolType jackpot);
    // The largest one; None if the machine has no pool.
    JackpotPoolType GetMachineMaxRewardJackpotPoolType(const std::string& name) const;
    // 0 without a pool. Panels show it for the bet that the player has chosen.
    std::uint64_t GetReward(const std::string& name, JackpotPoolType jackpot, std::uint64_t bet);
    std::uint64_t GetReward(const std::string& name, JackpotPoolType jackpot);
    std::string GetRewardDigitalString(const std::string& name, JackpotPoolType jackpot);
    // What a jackpot of any machine, old or new, would pay for the bet. Without a type it is the largest.
    std::uint64_t GetShownReward(const std::string& name, JackpotPoolType jackpot, std::uint64_t bet);
    std::uint64_t GetBasicBet(const std::string& name); // up to which its largest jackpot doesn't grow
    bool CanTrigJackPot(const std::string& name, JackpotPoolType jackpot = JackpotPoolType::None);

private:
    std::map<std::string, std::vector<JackpotBonusPoolNew>> _jackpotBonusPools; // by machine, as in the table
    std::vector<std::string> _singleJackpotMachine, _fourJackpotMachine;
};
