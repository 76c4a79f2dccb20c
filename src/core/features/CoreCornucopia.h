#pragma once
#include "core/features/CoreSmallGameBase.h"

#include <map>
#include <vector>

class CornucopiaConfig;

ENUM(CornucopiaJackpotWin, None, Mini, Minor, Major, Grand)

struct CornucopiaRoundResult { // a free spin
    std::shared_ptr<CoreSpinResult> SpinResult;
    int FreeSpinRadio = 0;        // extra ratio to the bet, within the win of the result; 0 for none
    bool IsAddSpendTimes = false; // it has won more free spins
    int TotalCount = 0;           // free spins in all, before it added any
    int SpinedTimes = 0;          // its number
};

// A horn on the second reel. With the right number of bonus symbols it pours out free spins, of which the
// player chooses one series; without them it may hide a jackpot under copper coins. What it hides is drawn
// from generators of their own.
class CoreCornucopia : public CoreOfState<::SmallGameState::Cornucopia> {
public:
    static constexpr int kHornReel = 1;
    static constexpr int kMoreFreeSpins = 5; // that a free spin can win

    static bool CheckTriggerCornucopia(CoreMachine& machine, const CoreSpinResult& result);
    static int CountOnReel(const CoreSpinResult& result, int reel, SymbolType type);

    void Init(CoreMachine& machine) override;
    void CalculateAllRoundResult(CoreMachine& machine, std::uint64_t betAmount) override;
    void Reset() override;

    // By the number of free spins that a series begins with; empty if there is a jackpot instead.
    const std::map<int, std::vector<CornucopiaRoundResult>>& FreeSpinResultsDic() const {
        return _freeSpinResultsDic;
    }
    CornucopiaJackpotWin JackpotWinType() const { return _jackpotWinType; }
    std::uint64_t JackpotWinAmount() const { return _jackpotWinAmount; }
    std::uint64_t JackpotPrize() const { return _jackpotPrize; } // less what the spin itself has won

    std::optional<MachineTestIndieGameResult>
    SimulateUserPlay(CoreMachine& machine, std::uint64_t betAmount) override;

private:
    std::vector<CornucopiaRoundResult> GenerateFreeSpins(CoreMachine& machine, std::uint64_t bet, int option);
    void GenerateSmallGameResult(CoreMachine& machine, std::uint64_t bet);

    const CornucopiaConfig* _cornucopiaConfig = nullptr;
    std::map<int, std::vector<CornucopiaRoundResult>> _freeSpinResultsDic;
    CornucopiaJackpotWin _jackpotWinType = CornucopiaJackpotWin::None;
    std::uint64_t _jackpotWinAmount = 0;
    std::uint64_t _jackpotPrize = 0;
};
