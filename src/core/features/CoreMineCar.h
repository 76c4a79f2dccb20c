#pragma once
#include "core/features/CoreSmallGameBase.h"

#include <vector>

class MineCarConfig;

ENUM(MineCarSpinType, None, ExtraReel, FreeSpin)

// A car that was blown up.
struct MineCar {
    int Reel = 0;      // below it
    int StopIndex = 0; // on the strip of cars, which follows those of the reels
    const SymbolData* Symbol = nullptr;
    std::uint64_t WinAmount = 0;
};

struct MineCarRoundResult {
    std::shared_ptr<CoreSpinResult> SpinResult; // a free spin
    std::vector<MineCar> Cars;                  // that its TNT has blown up
    int LastCount = 0;                          // free spins that are left, with this one
    int SpinedTimes = 0;                        // its number
};

// A queue of cars stands above the reels and moves on with each spin. TNT on a reel blows up the car above
// it; one that carries free spins starts them. Which cars come is drawn from a generator of their own, so
// that they are the same whatever the reels do.
class CoreMineCar : public CoreOfState<::SmallGameState::MineCar> {
public:
    static constexpr int kCarRatio = 5; // what a car pays for each of its multiplier

    // There it sets off all other, also in free spins.
    static bool HasTNTOnMiddleRow(const CoreSpinResult& result);
    // The stop on the strip of cars that comes above that reel after so many more moves of the queue. The
    // next spin may be luckier and bring others.
    static int GetCar(CoreMachine& machine, int reel, int moves, bool isInFreeSpin);
    // Once after each spin of the normal game: it also moves the queue.
    static bool CheckTriggerMineCar(CoreMachine& machine, const CoreSpinResult& result);
    // Free spins that a spin of the normal game has won: one of its cars carries them.
    static int GetTrigleFreeSpinTimes(CoreMachine& machine, const CoreSpinResult& result);

    void Init(CoreMachine& machine) override;
    void CalculateAllRoundResult(CoreMachine& machine, std::uint64_t betAmount) override;
    void Reset() override;

    MineCarSpinType SpinType() const;                          // what the spin has started
    const std::vector<MineCar>& Cars() const { return _cars; } // that it has blown up
    const std::vector<MineCarRoundResult>& FreeSpins() const { return _freeSpins; }

    std::optional<MachineTestIndieGameResult>
    SimulateUserPlay(CoreMachine& machine, std::uint64_t betAmount) override;

private:
    const MineCarConfig* _mineCarConfig = nullptr;
    std::vector<MineCar> _cars;
    std::vector<MineCarRoundResult> _freeSpins;
};
