#pragma once
#include "core/spin/CoreSpinResult.h"
#include "core/spin/MachineConfig.h"
#include "core/spin/MachineRecords.h"
#include "engine/core/Event.h"
#include "utility/LCG.h"

#include <map>
#include <memory>
#include <optional>
#include <string>

class CoreBaseChecker;
class CoreChecker;
class CoreMachine;
class CoreMultiLineChecker;
class CorePlayModule;
class ICoreGenerator;

ENUM(SmallGameMomentType, None = 0, Front = 1, Behind = 2, Count = 255) // before the win is paid, or after

// A round with all its bonus games.
struct BookedRound {
    const std::string& machine;
    std::uint64_t bet, win;
    WinType type;                 // of the whole win
    const CoreSpinResult& result; // of the last spin, which knows the bonus games of all
    int betIndex = 0;             // of the bet, among those of the machine
    std::uint64_t paidAgain = 0;  // of the win, by an event; the win itself has it once
};

// What else happens in a spin that a player has paid for, in this order. Whoever does it adds itself at
// start-up.
struct SpinFollowers {
    // Every spin, also those of bonus games.
    engine::Event<const CoreSpinResult&, SmallGameState> report;
    // Once a round, when all that it wins is decided. What is counted or paid here is in the save that ends
    // the round, and in none before: a round that was cut off and is played again counts once.
    engine::Event<const BookedRound&> bookRound;
    // Credits that a machine has collected over many rounds, also in the middle of one: in the save that pays
    // them.
    engine::Event<const CoreMachine&, std::uint64_t> payCollected;
};
inline SpinFollowers spinFollowers;

// The mathematics of one machine, without any view: its workbook, its generator of random numbers, and how
// spins come about. Whoever opens a machine keeps one as long as it is open.
class CoreMachine {
public:
    // Goes on with the sequence of draws that the records hold. Throws std::runtime_error for a workbook with
    // which nobody can play.
    CoreMachine(const std::string& name, MachineRecords& records);
    ~CoreMachine();
    CoreMachine(const CoreMachine&) = delete;
    CoreMachine& operator=(const CoreMachine&) = delete;

    // What every spin of the machine is asked for. Bonus games add what is theirs.
    std::shared_ptr<CoreSpinInput> MakeSpinInput(std::uint64_t bet, bool isRespin = false) const;
    std::shared_ptr<CoreSpinResult> Spin(const std::shared_ptr<CoreSpinInput>& input);
    void TryStartRound();
    void CheckAddJackpotPoint(WinType winType); // once the win is shown
    void EndRound();                            // all is booked: saves the player's records

    // Bonus games. The module of the current state plays the spins and decides when the state changes.
    bool ShouldRespin() const;
    bool CheckSwitchSmallGameState(CoreSpinResult& result, SmallGameMomentType moment); // whether it changed
    void ChangeSmallGameState(::SmallGameState state);
    void SaveLastSmallGameState() { _lastSmallGameState = _smallGameState; }
    void ForceSwitchSymbol(bool isEnter);
    bool IsShouldShowSymbolWinEffect() const;
    void ExecuteDelegate(const std::string& name) const;
    void SetSpinResult(std::shared_ptr<CoreSpinResult> result) { _spinResult = std::move(result); }

    const std::string& Name() const { return Config().Name; }
    const MachineConfig& Config() const { return _config; }
    IRandomGenerator& Roller() { return _roller; }
    void SetSeed(std::uint32_t seed) { _roller.SetLastValue(seed); } // for testers
    // For draws that leave the machine's sequence where it is, and yet come again when a round that was cut
    // off is played again. It begins anew with each round.
    IRandomGenerator& RoundRoller() { return *_roundRoller; }
    MachineRecords& Records() const { return _records; }
    ICoreGenerator& Generator() const { return *_generator; }
    const CoreBaseChecker& BaseChecker() const;
    const CoreChecker* Checker() const { return _checker.get(); }                            // of one line
    const CoreMultiLineChecker* MultiLineChecker() const { return _multiLineChecker.get(); } // of several
    const std::shared_ptr<CoreSpinResult>& SpinResult() const { return _spinResult; }
    const std::shared_ptr<CoreSpinResult>& LastSpinResult() const { return _lastSpinResult; }
    ::SmallGameState SmallGameState() const { return _smallGameState; }
    ::SmallGameState LastSmallGameState() const { return _lastSmallGameState; }
    CorePlayModule& PlayModule() const { return *_playModule; }
    CorePlayModule* PlayModule(::SmallGameState state) const; // null if the machine has no such game

private:
    void AddPlayModule(::SmallGameState state);
    void RestartRoundRoller();

    const MachineConfig _config;
    MachineRecords& _records;
    LCG _roller;
    std::optional<LCG> _roundRoller; // always there
    std::unique_ptr<CoreChecker> _checker;
    std::unique_ptr<CoreMultiLineChecker> _multiLineChecker;
    std::unique_ptr<ICoreGenerator> _generator;
    std::map<::SmallGameState, std::unique_ptr<CorePlayModule>> _playModules;
    CorePlayModule* _playModule = nullptr; // of the current state
    std::shared_ptr<CoreSpinResult> _spinResult, _lastSpinResult;
    ::SmallGameState _smallGameState = ::SmallGameState::None, _lastSmallGameState = ::SmallGameState::None;
};
