#pragma once
#include "core/features/CoreSmallGameBase.h"
#include "core/spin/PuzzleSpinResultBase.h"

#include <vector>

class CoreVolatileSymbolGenerator;

// One spin of a respin game, as its view shows it.
struct RepidHitPuzzleSpinResult : PuzzleSpinResultBase {
    std::shared_ptr<CoreSpinResult> Result;
    std::vector<CoreSymbol> FixedSymbol; // held while it turned, or after it where the game starts anew
    int LastSpinTimes = 0;               // free spins that are left
    bool IsJackpotWin = false;
    bool IsRespin = false; // another respin follows
};

// Bonus, jackpot and respin symbols stay where they land, and the reels turn again as long as that adds
// respin symbols.
class CoreHoldAndRespin : public CoreSmallGameBase {
public:
    using CoreSmallGameBase::CoreSmallGameBase;
    void Init(CoreMachine& machine) override;
    void Reset() override { _spinResultList.clear(); }

    // All spins, which are real ones of the machine.
    virtual void InitPuzzleSpinResultList(CoreMachine& machine, std::uint64_t betAmount) = 0;
    const std::vector<RepidHitPuzzleSpinResult>& SpinResultList() const { return _spinResultList; }
    std::uint64_t TotalWinAmount() const;

    MachineTestIndieGameResult TakePrize(CoreMachine& machine, std::uint64_t betAmount) override;
    std::optional<MachineTestIndieGameResult>
    SimulateUserPlay(CoreMachine& machine, std::uint64_t betAmount) override;

protected:
    static std::vector<CoreSymbol> GetFixedCoreSymbol(const CoreSpinResult& result);
    // Whether another respin follows; the last one settles the jackpot.
    bool AddSpin(std::shared_ptr<CoreSpinResult> result, std::vector<CoreSymbol> held, int mostRespinSymbols);

    const CoreVolatileSymbolGenerator* _coreGenerator = nullptr;
    int _bonusRespinCount = 0; // the most respin symbols so far
    int _lastSpinTimes = 0;
    std::vector<RepidHitPuzzleSpinResult> _spinResultList;
};

// Goes on from the symbols of the spin that has started it.
class CoreFixedBonusRespin : public CoreHoldAndRespin {
public:
    CoreFixedBonusRespin() : CoreHoldAndRespin(::SmallGameState::BonusRespin) {}
    static bool CheckTriggerFixedBonusRespin(CoreMachine& machine, const CoreSpinResult& result);
    void InitPuzzleSpinResultList(CoreMachine& machine, std::uint64_t betAmount) override;
};

// A few free spins, each beginning with a jackpot symbol in the middle of every reel.
class CoreFixedBonusFewTimesFreeSpin : public CoreHoldAndRespin {
public:
    CoreFixedBonusFewTimesFreeSpin() : CoreHoldAndRespin(::SmallGameState::BonusFewTimesRespin) {}
    static bool CheckTriggerFixedBonusFewTimesFreeSpin(CoreMachine& machine, const CoreSpinResult& result);
    void InitPuzzleSpinResultList(CoreMachine& machine, std::uint64_t betAmount) override;
};
