#pragma once
#include "core/spin/CoreDefine.h"
#include "core/spin/RTPPoolConfig.h"
#include "framework/SimpleSingleton.h"

#include <span>
#include <vector>

class CoreMachine;
class IRandomGenerator;
class MachineConfig;
class RollHelper;
class SingleReel;
struct CreditsChangeEvent;
struct CreditsLimboEvent;
struct IAPCatalogData;
struct RTPData;
struct UserDataLoadEvent;

// Return-to-player control: how lucky the next spin is. It counts what each bet amount has cost and won, in
// the cells of a tree, and walks that tree before each spin. Players with enough long luck, a budget of
// credits that they are to win back, have a tree of their own. Trends (AdrenergicRTPCtrlMgr) come before all
// this.
//
// The log tells each change and its reason.
class RTPCtrlManager : public SimpleSingleton<RTPCtrlManager> {
public:
    RTPCtrlManager();
    void Init(); // before all others that follow the player's credits

    // The control knows the player of the open machine. All other spins, as in simulations, have a fixed
    // mode.
    void EnterNewMachine(const MachineConfig& machine);
    void ExitMachine() { _machine = nullptr; }
    const MachineConfig* OpenMachine() const { return _machine; }
    void FixMode(CoreLuckyMode mode) { _mode = _fixedMode = mode; }

    // Once before each spin is rolled. Trends may draw from the machine's RoundRoller.
    CoreLuckyMode CalculateLuckyMode(std::uint64_t bet, IRandomGenerator& roller);
    CoreLuckyMode GetCurrentLuckyMode() const { return _mode; }
    // Of bonus games that have only two tables, the normal one serves the mode Unlucky, too.
    template <class T>
    const T& SelectBonusTable(const T& normal, const T& lucky) const {
        return _mode == CoreLuckyMode::Normal || _mode == CoreLuckyMode::Unlucky ? normal : lucky;
    }

    // What depends on the mode beside the tables, which MachineConfig has by mode.
    const RollHelper& GetReelRollHelper(const SingleReel& reel, bool useSmallGameProb) const;
    float GetCurCollectRate(const MachineConfig& config) const;
    float GetCurCollection2Rate(const MachineConfig& config) const;
    const std::vector<int>& GetBonusBetWeight(const MachineConfig& config) const;
    // What volatile symbols become during respins; empty at other times.
    std::vector<float> GetRespinSwitchSymbolProb(const CoreMachine& machine) const;

    // Long luck. Changes that are not saved at once are in the file after the next save.
    void AddLucky(std::int64_t num, bool save);
    void ReduceLucky(std::int64_t num, bool save); // not below 0
    bool IsLuckyEnough(std::uint64_t bet) const;
    static std::int64_t LuckyOf(std::uint64_t credits, int factor); // at most what a player can have
    // What comes with bought credits. Trends want to know of them too.
    static std::int64_t CaculateLongLuckyByReward(std::uint64_t reward, const IAPCatalogData& iap);

    // Players who have won more than the ideal return are forgiven after a purchase, and when few credits are
    // left: their counts begin anew.
    void PaySuccess(const IAPCatalogData& data); // before the payment is recorded
    void ClearAllRTPCount(std::uint64_t lastPercent);
    void ClearRTPCountByAmount(std::int64_t amount); // only as much as this, from the lowest bet on
    // Credits that are missing to the ideal return; of all bets for 0.
    std::int64_t CalculateZ(std::uint64_t bet) const;
    bool ShouldClearRTPCount(std::uint64_t bet) const { return CalculateZ(bet) < 0; }

    // For listeners of RealRTPCalculateLuckyModeEvent: the player was far from the ideal return until this
    // spin.
    bool IsRTPBackToIdeal(std::uint64_t bet) { return IsBackToIdeal(bet, _normalRTPPoolIds.front()); }
    static float GetRealRTP(const RTPData& data);

private:
    void OnCreditsChange(const CreditsChangeEvent& event);
    void OnCreditsLimbo(const CreditsLimboEvent& event);
    void OnUserDataLoad(const UserDataLoadEvent& event);
    void TransData();

    std::vector<int> GetAllCellIds(int rootId) const;
    std::span<const int> CellIdsFor(std::uint64_t bet) const;
    void Walk(std::uint64_t bet, std::span<const int> cells);
    template <class... Reasons>
    void ChangeMode(CoreLuckyMode mode, const Reasons&... reasons);
    void TryWelfareClear();
    bool IsBackToIdeal(std::uint64_t bet, int rootId);
    bool HasEnoughSpins(std::uint64_t bet, int id);
    RTPData& GetRTPDataByBetAndId(std::uint64_t bet, int id); // a new one if there is none
    RTPData NewRTPData(int id) const;
    void ClearRTPData(std::uint64_t bet, int id, std::uint64_t lastPercent);

    const RTPPoolConfig _pools; // as it was at the start: the player's counts belong to its cells
    const std::vector<int> _normalRTPPoolIds, _luckyRTPPoolIds; // all cells of a tree, its root first
    const float _idealRTP;
    std::vector<int> _passedIds;             // by the last walk
    const MachineConfig* _machine = nullptr; // the open one
    CoreLuckyMode _mode = CoreLuckyMode::Normal, _fixedMode = CoreLuckyMode::Normal;
};
