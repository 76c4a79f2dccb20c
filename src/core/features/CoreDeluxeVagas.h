#pragma once
#include "core/features/CoreSmallGameBase.h"

#include <vector>

class DeluxeVagasConfig;

ENUM(DeluxeVagasSpinType, None, FreeSpin, ReSpin)

struct DeluxeVagasRoundResult {
    DeluxeVagasSpinType SpinType = DeluxeVagasSpinType::None;
    std::shared_ptr<CoreSpinResult> SpinResult;
    int LastCount = 0;   // free spins that are left, or respins of the cycle, with this one
    int TotalCount = 0;  // free spins won so far, or respins of a cycle
    int SpinedTimes = 0; // the number of this one among its kind
    // What all held symbols pay in the end, reel by reel from the lowest row; nothing in other rounds.
    std::vector<std::uint64_t> HeldWins = {};
};

// Reels full of bonus symbols win free spins. Enough wilds and bonus bets win respins, in which they are
// held: each new one gives back all respins, and in the end all that are held pay what they carry.
class CoreDeluxeVagas : public CoreOfState<::SmallGameState::DeluxeVegas> {
public:
    static bool CheckTriggerDeluxeVagas(CoreMachine& machine, const CoreSpinResult& result);
    static int GetFreeSpinTimes(const CoreSpinResult& result); // that any spin wins
    // The rows of each reel that has won them; nothing without free spins.
    static std::vector<std::vector<int>> GetFullBonusReelSymbol(const CoreSpinResult& result);

    void Init(CoreMachine& machine) override;
    void CalculateAllRoundResult(CoreMachine& machine, std::uint64_t betAmount) override;
    void Reset() override;

    const DeluxeVagasRoundResult* GetDeluxeVagasRoundResult(int index) const; // null after the last
    int TotalFreeSpinTimes() const { return _totalFreeSpinTimes; }

    std::optional<MachineTestIndieGameResult>
    SimulateUserPlay(CoreMachine& machine, std::uint64_t betAmount) override;

private:
    void TryGenerateRespinResult(CoreMachine& machine, std::shared_ptr<CoreSpinResult> result);
    std::shared_ptr<CoreSpinResult>
    GenerateRespinSingleTimesResult(CoreMachine& machine, const CoreSpinResult& before, int winCount) const;

    const DeluxeVagasConfig* _deluxeVagasConfig = nullptr;
    std::vector<DeluxeVagasRoundResult> _deluxeVagasResults;
    int _totalFreeSpinTimes = 0;
    int _respinSpinedTimes = 0;
};
