#pragma once
#include "core/spin/CoreDefine.h"
#include "engine/core/Event.h"
#include "framework/SimpleSingleton.h"
#include "tables/AdrenergicStrategyCategory.h"
#include "tables/AdrenergicTrendSlope.h"
#include "tables/RTPTrend.h"

#include <string>
#include <vector>

class IRandomGenerator;

// A wave ends when the credits have reached their share of those at the start, or after some spins.
struct AdrenergicTrendTargetData {
    int spinTimes = 0;
    float creditsRatio = 0; // percent
    AdrenergicTrendSlope slope{};
    RTPTrend expectTrend = RTPTrend::Count;             // Count: up or down, whatever leads to the target
    CoreLuckyMode expectRTPMode = CoreLuckyMode::Count; // of all its spins; Count: chosen for each
};

// The strategy that leads the player.
struct AdrenergicData {
    std::int64_t initialCredits = 0, win = 0, bet = 0; // sums since the start
    int spinTimesInCurTrend = 0;
    int nxtWaves = 0; // the current wave, from 1; 0: there is none
    RTPTrend trend = RTPTrend::Count;
    std::vector<AdrenergicTrendTargetData> trendTargets;

    const AdrenergicTrendTargetData& CurTarget() const { return trendTargets[nxtWaves - 1]; }
    float GetCurCreditRatio() const; // percent of the initial credits
};

// Leads some players for a while, along a strategy of waves that let their credits rise and fall: after a
// purchase, or when they have many credits after many spins. It then chooses the mode of each spin in place
// of the pools, which count nothing meanwhile; what was won in this way is charged to them afterwards. How
// far a strategy is belongs to the player's records and is saved with the round.
class AdrenergicRTPCtrlMgr : public SimpleSingleton<AdrenergicRTPCtrlMgr> {
public:
    AdrenergicRTPCtrlMgr() { Load(); }
    void Load(); // goes on where the player's records are

    // After a purchase has brought its luck. True if a strategy leads the player now.
    bool TriggerPostPayStrategy(std::int64_t buyLuckyCount);
    float LastPayMount = 0; // of that purchase, in dollars
    std::int64_t LastPayCredit = 0;

    // For return-to-player control, which asks before each spin and tells each bet (below 0) and win. Count
    // and false: no strategy leads the player.
    CoreLuckyMode UpdateRTPMode(IRandomGenerator& roller);
    bool UpdateData(std::int64_t changeValue);
    std::uint64_t TakeFutureWin(); // what is to be charged now

    // For analytics.
    engine::Event<const std::string&> AdrenergicRecord;
    bool IfSystemOperating() const;                      // in the open machine
    int CurStrategyId() const { return _curStrategyId; } // 0: none; -1: not chosen after a purchase
    int SampleId() const; // a digit for each kind: 1 if a strategy began at the last occasion, 2 if not
    int GetCurWave() const { return _data.nxtWaves; }
    const AdrenergicData& GetCurData() const { return _data; }

private:
    struct Occasion;
    bool TryTriggerTikTokRegularStrategy();
    bool TryTriggerNoPayToDieStrategy();
    bool TryTriggerForCredits(const Occasion& occasion, int credits, int spins, const char* startSpinCount);
    bool TryStart(const Occasion& occasion, std::int64_t credits, std::int64_t buyLuckyCount = 0);
    // The waves are drawn with the seed, and so is the strategy unless an index is given.
    bool LoadStrategy(AdrenergicStrategyCategory category, int defaultIndex, std::uint32_t seed);
    void AddLuckOfPurchase(std::int64_t buyLuckyCount);
    void StartNextTrend(const char* reason);
    void ChooseTrend();
    CoreLuckyMode SelectRTPMode(IRandomGenerator& roller) const;
    void StopAdrenalin();
    void SaveData();

    AdrenergicData _data;
    AdrenergicStrategyCategory _curOperatingCategory = AdrenergicStrategyCategory::Count;
    int _curStrategyIndex = -1, _curStrategyId = 0;
    std::uint32_t _seed = 0; // of the strategy
};
