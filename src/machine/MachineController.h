#pragma once
#include "core/spin/CoreDefine.h"
#include "core/spin/PlayedMachine.h"
#include "core/spin/PuzzleSpinResultBase.h"
#include "engine/core/Event.h"
#include "framework/SimpleSingleton.h"
#include "machine/PuzzleSpinData.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

class BasicConfig;
class CoreMachine;
class CoreSpinResult;
class GameData;
class MachineConfig;
class PuzzleConfig;
class PuzzleMachine;
class PuzzleReelSpinConfig;
class PuzzleResourceManager;
enum class SmallGameMomentType;
struct AllPopWindowsCloseEvent;
struct CreditsChangeEvent;
struct UserDataLoadEvent;

ENUM(MachineState, Idle, Spinning, SmallGameFront, PostSpin, SmallGameBehind, PreSpin)

// The machine that is open: its mathematics, its view, its bets and wins. All other features reach it here,
// and follow its rounds by the events below. There is no machine outside the machine scene.
class MachineController : public SimpleSingleton<MachineController> {
public:
    MachineController();
    ~MachineController() override;

    // A visit. Whoever loads the machine scene names the machine first.
    void SetMachineName(const std::string& name);
    void SetMachineById(int machineId);                        // an unknown one changes nothing
    void Init(PuzzleMachine* view, bool isNewMachine = false); // simulations play the rules alone: null
    void OnExitMachine();
    bool IsPlaying() const { return _coreMachine != nullptr; }
    // The view is one of the newer kinds.
    bool IsNewPuzzleMachineInit() const { return _isNewPuzzleMachineInit; }
    const std::string& Name() const { return _name; }
    std::string GetCurrentMachineName() const { return IsPlaying() ? _name : ""; }
    int Id() const; // in the table of machines
    bool IsInVIPMachine() const;

    // Whoever follows every visit adds itself here, once.
    engine::Event<const std::string&, ::CoreMachine&> EnterMachineEventHandle;
    engine::Event<const CoreSpinResult&, const ::GameData&> MachineEndRoundHandler; // before it is saved
    // The rest is emptied at the beginning and the end of each visit: add to it in the event above. A spin
    // raises them in this order.
    engine::Event<> PreSpinEventHandler;   // before the result is drawn
    engine::Event<> StartSpinEventHandler; // the reels are turning
    engine::Event<> EndSpinEventHandler;   // the win is being shown
    engine::Event<> EndRoundEventHandler;
    engine::Event<const CoreSpinResult&, const ::GameData&> PostSpinHandler; // the round is over and saved
    engine::Event<bool> TryEndRoundHandler;                                  // whether a window has opened
    engine::Event<> EnterSpecialModeHandler, DuringSpecialModeHandler, EndSpecialModeHandler;
    engine::Event<> ChangeBetAmountHandle, NoChangeBetAmountHandle;  // after every attempt to change it
    engine::Event<std::uint64_t, std::uint64_t> UpdateMaxBetHandler; // the bet, and the new highest one
    engine::Event<> ShowBetUnlockedTipHandler;

    // Bets.
    bool CanChangeBet() const;
    void SetBet(int betIndex);
    void AddBetButtonDown();
    void MinusBetButtonDown();
    void MaxBetButtonDown();
    bool IsChangeToMaxBet() const { return _isChangeToMaxBet; } // the last attempt asked for the highest bet
    void UpdateBetAfterWindowClosed(); // a level reached in the last spin may have unlocked a higher one

    void SpinButtonDown();
    void SpinButtonLongPressed();
    void EnterSpecialMode(::SpecialMode mode);
    float GetSpecialModeEffectDuringTime() const; // seconds for which a doubled win is shown

    // What a bonus game has won. At the front moment it belongs to the win of the round.
    void AddWinAmountForIndieGame(std::uint64_t amount, SmallGameMomentType moment, bool numberChange);
    void AddSpinCount(); // at the beginning of a round

    PuzzleMachine* View() const;
    ::CoreMachine* CoreMachine() const { return _coreMachine.get(); } // null outside of a visit
    ::GameData& GameData() const { return *_gameData; }
    const PuzzleResourceManager& ResourceManager() const { return *_resourceManager; }
    const ::MachineConfig& MachineConfig() const;
    const ::BasicConfig& BasicConfig() const;
    const std::shared_ptr<CoreSpinResult>& GetCurSpinResult() const;
    void SetCoreSpinResult(std::shared_ptr<CoreSpinResult> result); // of a bonus game
    bool IsHyping() const { return State == ::MachineState::Spinning && IsHypingReels; }
    bool IsMachineStateIdle() const { return State == ::MachineState::Idle && Mode != ::SpinMode::Auto; }

    // The order of reels. On machines whose reels are single cells they form rows.
    int GetRow(int reel) const;
    int GetColumn(int reel) const;
    bool IsSameRow(int reel, int other) const { return GetRow(reel) == GetRow(other); }
    bool IsSameColomn(int reel, int other) const { return GetColumn(reel) == GetColumn(other); }
    bool IsReelBeforeOther(int reel, int other, MultiRowArrangeType order) const;
    bool IsReelAfterOther(int reel, int other, MultiRowArrangeType order) const {
        return IsReelBeforeOther(other, reel, order);
    }
    std::vector<int> GetPreReel(int reel, MultiRowArrangeType order) const; // all before it, ascending
    std::vector<int> GetAfterReel(int reel, MultiRowArrangeType order) const;
    int GetNextReelIndex(int reel, MultiRowArrangeType order) const; // -1 after the last one
    int GetPreReelIndex(int reel, MultiRowArrangeType order) const;  // in a column -1 from its first one

    // The view sets these as the round goes on.
    ::MachineState State = ::MachineState::Idle;
    ::SpinMode& Mode = PlayedMachine::Instance().Mode;
    ::SpecialMode& Special = PlayedMachine::Instance().Special;
    bool IsHypingReels = false;
    PuzzleSpinData SpinData; // of the current spin
    engine::Ref<::PuzzleConfig> PuzzleConfig;
    engine::Ref<::PuzzleReelSpinConfig> PuzzleReelSpinConfig;

private:
    void ClearHooks();
    void OnMaxBetChange(std::uint64_t bet, std::uint64_t newMaxBet);
    void OnCreditsChange(const CreditsChangeEvent& event);
    void OnUserDataLoad(const UserDataLoadEvent&);
    void OnWindowsClosed(const AllPopWindowsCloseEvent&) { UpdateBetAfterWindowClosed(); }

    std::string& _name = PlayedMachine::Instance().Name;
    std::unique_ptr<::CoreMachine> _coreMachine;
    std::unique_ptr<::GameData> _gameData;
    std::unique_ptr<PuzzleResourceManager> _resourceManager;
    engine::Ref<PuzzleMachine> _view;
    bool _isNewPuzzleMachineInit = false;
    bool _isChangeToMaxBet = false;
    int _levelBeforeSpin = -1; // when the last round began; -1 once it has been used

    // Of this visit, for analytics.
    std::uint64_t _startGameTime = 0, _spinCount = 0, _creditAddition = 0, _creditDecrease = 0;
};
