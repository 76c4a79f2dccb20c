#pragma once
#include "core/spin/CoreDefine.h"
#include "tables/AudioType.h"

#include <memory>
#include <vector>

class CoreSpinResult;
class PuzzleMachine;
class PuzzleReel;
class PuzzleSpinResultBase;
struct NinelineSpinResult;

// Plays on the reels what the spin engine has decided: when each of them stops, and which ones keep the
// player in suspense because those before them may still complete a big win.
class PuzzleSpinManager {
public:
    explicit PuzzleSpinManager(PuzzleMachine& machine) : _machine(machine) {}

    using ViewResult = std::shared_ptr<const PuzzleSpinResultBase>;
    void
    StartSpinReels(const std::shared_ptr<CoreSpinResult>& result, const ViewResult& viewResult = nullptr);

    // Bonus games that turn the machine's own reels. The machine's current result is the one they show.
    void StartNinelineReSpinReels(
        const std::shared_ptr<CoreSpinResult>& result, const ViewResult& viewResult, int lastCount);
    void
    StartFixedBonusRespinReels(const std::shared_ptr<CoreSpinResult>& result, const ViewResult& viewResult);
    void DoBeforeStartSpin(SmallGameState state);
    void DoStateIn(SmallGameState state);
    void DoStateOut(SmallGameState state);
    void DoSettle(int reel, SmallGameState state);

    bool ShouldAnyHype() const { return _firstHypeIndex >= 0; }
    bool ShouldHype(int reel) const { return _shouldHypes[reel]; }

private:
    void ListRollingReels(const CoreSpinResult& result);
    void ClearHypes(const CoreSpinResult& result);
    void RefreshHypes(CoreSpinResult& result);
    void RefreshNinelineHype(CoreSpinResult& result, int lastCount);
    void SetHype(int reel);
    std::vector<float> GetSteps(const std::vector<float>& ownTimes) const;
    std::vector<float> GetSpinTimes(const CoreSpinResult& result) const;
    std::vector<float> GetNinelineSpinTimes(const NinelineSpinResult& respin) const;
    void StartReels(
        const std::shared_ptr<CoreSpinResult>& result,
        const ViewResult& viewResult,
        const std::vector<float>& times);
    bool ShouldSlowDown(int reel, const CoreSpinResult& result) const;
    void StartHype(int reel);
    void EndHype();
    void CheckHype(PuzzleReel& halted);
    void CheckBonusWild(PuzzleReel& halted); // on the second reel it may start free spins with the third
    bool IsRolling(int reel) const;

    PuzzleMachine& _machine;
    std::vector<int> _roolReels;    // in the order in which they stop
    std::vector<bool> _shouldHypes; // by reel
    int _firstHypeIndex = -1, _lastHypeIndex = -1;
    AudioType _hypeAudio = AudioType::HypeSpin;
    ViewResult _puzzleSpinResultBase; // of the current spin; null in ordinary ones
};
