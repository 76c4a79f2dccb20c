#pragma once
#include "engine/core/Component.h"
#include "machine/MachineController.h"
#include "machine/bonus_views/BonusViews.h"
#include "machine/features/ReelGames.h"
#include "machine/reels/PuzzleSpinManager.h"

#include <memory>
#include <vector>

class AutoSpin;
class BackgroundEffects;
class MachineBarBase;
class PuzzleEffect;
class PuzzleReel;
class PuzzleReelFrame;

// The scene of a machine, and the flow of its rounds:
//
//   Idle            TryStartRound   the result is drawn, the reels start, the bet is paid
//   Spinning                        until all reels stand
//   SmallGameFront                  bonus games that come before the win
//   PostSpin                        the win is paid and shown
//   SmallGameBehind                 bonus games that come after it
//   PreSpin                         a bonus game spins again: back to Spinning, without paying
//
// Each stage ends once and starts the next, at times within the same call. What a round wins is saved when it
// is decided, not before. If the game ends earlier, the next visit begins with the same round, from PreSpin:
// with the same draws, at the same bet.
class PuzzleMachine : public engine::Component {
    COMPONENT(PuzzleMachine, engine::Component)
public:
    virtual void Init(const std::string& machine);

    void SpinButtonDown();            // starts, stops the reels or skips the rest of the presentation
    bool HasUseForSpinButton() const; // at once, not only after a bonus game
    void SpinButtonLongPressed();
    void SetSpinMode(SpinMode mode);
    void EnterSpecialMode(SpecialMode mode);
    bool TryStartRound();     // only between rounds
    void ContinueOpenRound(); // at the beginning of a visit, if there is one
    void ReceivePlayer();     // another one has logged in or out here; he leaves what he hasn't unlocked

    const std::vector<engine::Ref<PuzzleReel>>& ReelList() const;
    bool AreReelsStopped() const;
    void PlayMachineBGM();
    void PlaySpecialBGM(); // of a bonus game, if the machine has any

    // For the stages of bonus games.
    const BonusViews& Views() const { return _bonusViews; }
    // Pays what the current result has won, and tells whether there was anything. Each is paid once at most.
    bool CheckAddWinAmount();
    void SetResultPaid();                  // within the prize of its game
    float PresentWin();                    // how many seconds it takes
    std::uint64_t GetBannerAmount() const; // that the banner of a great win counts
    // The play module is to be asked whether the game's state ends, but only when the round goes on.
    void AskAfterStage();

    // For bonus games that play on the machine's reels.
    engine::Step SpinFreely(std::shared_ptr<CoreSpinResult> result); // until the reels stand on it
    engine::Step HearReels();                                        // that turn already, until they stand
    void EndLastSpinEffect();
    void SmallGameSettle(std::shared_ptr<CoreSpinResult> result); // shows what one of their spins has won
    void SetAllReelActive(bool isActive);

    PuzzleSpinManager& SpinManager() { return _spinManager; }
    PuzzleEffect& Effect() const;
    MachineBarBase& MachineBar() const;
    PuzzleReelFrame& ReelFrame() const;
    BackgroundEffects& Background() const;
    engine::Node& TopBar() const { return *_topBar; }

    void OnFrame() override;
    void OnDestroy() override;

protected:
    // Machines with a face of their own (machine/skins) put it on here, before anything else sets itself up.
    virtual void InitImages();
    virtual void InitBackgroundTemplate();
    virtual void InitResolutionAdaption();
    void ExchangeTopBar(engine::Node& own); // coins fly to the new one

    engine::Ref<engine::Node> _backgroundParent;
    engine::Ref<MachineBarBase> _machineBar;
    engine::Ref<PuzzleEffect> _effect;

private:
    void PlayBGM(AudioType greeting, AudioType music);
    void InitReelFrame();

    // A round, in its order.
    void ChangeState(MachineState state);
    engine::Step StartOpenRound();
    engine::Step ShowNewPlayerIn();
    void Spin(bool isRespin);
    void PlaySpinSound();
    void ForceHalt();
    void AllReelsHaltSpin();
    void EnterSmallGameFront();
    using Stage = void (PuzzleMachine::*)();
    void PlaySmallGames(Stage next);
    engine::Step PlaySmallGame(ReelGames::Perform perform, Stage next);
    void EnterCollect2();
    engine::Step PerformCollect2(); // what multiplies the win flies to it
    void EnterPostSpin();
    void RestartRespinAudio();      // what is heard between the spins of a bonus game
    void TryPayAgain(WinType type); // a win that has a banner
    bool HasViewToPay() const;
    bool HasViewShownWin() const;
    bool IsRoundDecided() const; // nothing more can be won in it
    engine::Step ShowWinTypes(); // one after the other
    float GetPostSpinWaitTime() const;
    void EndPostSpinEarly();
    void EnterSmallGameBehind();
    void EndSmallGameBehind();
    engine::Step StartRespin();
    float GetRespinPreTime() const;
    void TryEndRound();
    void EndRound();
    void ReturnToOwnBet();         // after a free round
    void ReportBankruptcy() const; // if the player can't pay for another round
    void SaveRound();

    engine::Ref<PuzzleConfig> _puzzleConfig;
    engine::Ref<engine::Node> _reelFrameParent, _topBar;

    PuzzleReelFrame* _reelFrame = nullptr;
    AutoSpin* _autoSpin = nullptr;
    CoreMachine* _coreMachine = nullptr; // these belong to the controller
    GameData* _gameData = nullptr;
    PuzzleSpinManager _spinManager{*this};
    BonusViews _bonusViews;
    bool _shouldRespin = false;
    std::uint64_t _ownBet = 0;    // the player's, before a free round at the highest bet; else 0
    std::uint64_t _paidAgain = 0; // in this round, by an event
    std::shared_ptr<const CoreSpinResult> _paidResult;
    std::shared_ptr<CoreSpinResult> _resultToAsk; // see AskAfterStage
    engine::StepHandle _startMusic;               // after a greeting
    engine::StepHandle _winTypes;
};
