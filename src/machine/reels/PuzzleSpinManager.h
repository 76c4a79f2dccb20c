#pragma once
#include "core/spin/CoreDefine.h"
#include "tables/AudioType.h"

#include <memory>
#include <vector>

class CoreSpinResult;
class PuzzleMachine;
class PuzzleReel;
class PuzzleSpinResultBase;

// Plays on the reels what the spin engine has decided: when each of them stops, and which ones keep the
// player in suspense because those before them may still complete a big win.
class PuzzleSpinManager {
public:
    explicit PuzzleSpinManager(PuzzleMachine& machine) : _machine(machine) {}

    void StartSpinReels(
        const std::shared_ptr<CoreSpinResult>& result,
        const std::shared_ptr<const PuzzleSpinResultBase>& viewResult = nullptr);

    // Bonus games that turn the machine's own reels.
    void DoBeforeStartSpin(SmallGameState state);
    void DoStateIn(SmallGameState state);
    void DoStateOut(SmallGameState state);
    void DoSettle(int reel, SmallGameState state);

    bool ShouldAnyHype() const { return _firstHypeIndex >= 0; }

private:
    void RefreshHypes(CoreSpinResult& result);
    std::vector<float> GetSpinTimes(const CoreSpinResult& result) const;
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
};
