#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <variant>
#include <vector>

class CoreSpinResult;
class PuzzleMachine;
enum class DemonHunterSymbolType;
enum class MeshLightState;
enum class SmallGameState;
enum class SpinMode;
enum class WinType;

// A round, in its order.
struct SpinEvent { // respins raise none
    std::string MachineName;
    std::uint64_t BetAmount;
};
struct SpinStartEvent { // raised by nobody
    std::string MachineName;
    std::shared_ptr<const CoreSpinResult> SpinResult;
    ::SpinMode SpinMode;
    ::SmallGameState SmallGameState;
};
struct ReelStartSpinEvent {}; // raised by each reel that starts
struct HypeTriggerEvent {
    bool IsHype; // whether the reels now raise hopes of a big win
};
struct MachineAllReelsHaltSpinEvent { // raised by each reel that halts
    int ReelIndex;                    // from 0
};
struct SpecialWinEvent { // raised by nobody
    WinType winType;
    std::uint64_t winAmount;
};
struct RegisterWinAmountEvent {
    std::uint64_t WinAmount;
};
struct ManualCloseBigWinEvent {}; // raised by nobody

// The machine as a whole.
struct PuzzleMachineInitFinishedEvent { // raised by nobody
    PuzzleMachine* Machine;
};
struct PuzzleConfigUpdateEvent {}; // a tester has changed how the machine is shown
struct SpinPressedEvent {};        // whether or not a round could begin
struct MachineStateChangeEvent {}; // the machine tells its new state
struct MachineStateChangeSpinModeEvent {
    ::SpinMode SpinMode;
};
struct SmallGameStateChangeEvent {
    ::SmallGameState SmallGameState;
};

struct RealRTPCalculateLuckyModeEvent {}; // the odds of the next spin were chosen anew

enum class NumberChangeEventType { Type_BetAmount, Type_WinAmount, Type_Credits };

struct NumberChangeEvent { // a number that the machine shows
    NumberChangeEventType EventType;
    std::uint64_t PreValue, CurValue;
    std::string Name; // of the machine
};

// These ask for effects.
struct ShowSymbolWinEffectEvent {
    std::shared_ptr<const CoreSpinResult> SpinResult;
};
struct BackgroundShowEffectEvent {
    bool CanShow;
};
struct ReelBackGroupEffectEvent {
    std::vector<int> GroupIndexs; // the groups of reel backgrounds that are lit; none ends the effect
};
struct MeshLightStateChangeEvent {
    MeshLightState State;
    // The reel of a super symbol, from 0, or the multiplier of free spins.
    std::variant<std::monostate, int, float> Data = {};
};

// For the machine DemonHunter.
struct DemonHunterEvent {}; // raised by nobody
struct DemonHunterExtraSymbolAnimEnd {
    DemonHunterSymbolType SymbolType;
};
struct DemonHunterStopBonusEffect {
    bool HaveTargetSymbol;
};
struct WinScrollEffect {
    bool ShowScroll, ShowNormal, ShowTower;
};
