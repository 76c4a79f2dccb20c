#pragma once
#include "engine/core/Component.h"

#include <vector>

// How long a win is shown from a ratio upwards, in seconds.
struct PostSpinTimeConfig {
    enum class TimeType { NumberTick, SymbolBlink };
    float GetTime(TimeType type) const {
        return type == TimeType::NumberTick ? numberTickTime : symbolBlinkTime;
    }

    int winRatio = 0;
    float numberTickTime = 0, symbolBlinkTime = 0;
};

// How long the steps of a round take in a machine's scene, in seconds. The scene's template sets them.
class PuzzleConfig : public engine::Component {
    COMPONENT(PuzzleConfig, engine::Component)
public:
    void Check(std::vector<std::string>& problems) override;

    // For each reel, from the halt of the one before it. The machine's own times go before those of ordinary
    // spins, if it lists any.
    const std::vector<float>& GetReelSpinTime(const std::vector<float>& ownTimes) const;
    float GetHypeTime() const;       // instead, for a reel that keeps the player in suspense
    float GetNumberTickTime() const; // for which the win of the current spin counts up
    float GetReelFrameScaleOnIpad() const;

    // For testers: other times for this visit, from the first reel onwards. They go before the machine's own.
    void SetSpinTimesGoldFinger(const std::string& times);
    void SetFreespinTimesGoldFinger(const std::string& times);
    void EnableGoldFinger(int state) { _useGoldFinger = state == 1; }
    const std::vector<float>& ReelSpinTime() const { return _reelSpinTime; }
    const std::vector<float>& ReelFreeSpinTime() const { return _reelFreeSpinTime; }

    float postSpinWaitTimeWhenRespin = 1; // unless the machine says otherwise
    float pressAutoSpinTime = 0.6f;       // a longer press of the spin button begins auto spin
    float tryStartRoundDelay = 0.4f;      // between rounds that start by themselves
    float spinReelAudioDelay = 0.4f;      // counted from the beginning of that pause
    float freeSpinReelAudioDelay = 0.4f;
    float rewindSpinReelAudioDelay = 0.7f;
    float rewindSwitchAudioDelay = 1;

    float lowWinTickTime = 0.6f, highWinTickTime = 1.2f;
    float epicWinTickTime = 7;

private:
    float _m3OnIpad = 1.1f, _m4OnIpad = 1.1f; // the scale of three reels on tablets, and of more
    bool _useGoldFinger = false;
    std::vector<float> _reelSpinTime, _reelFreeSpinTime; // in free spins
    float _hypeTimeForReel34Machine = 2, _hypeTimeForReel5Machine = 2, _hypeTimeForReel9Machine = 2;
    float _respinWinTickTime = 0.6f;
    float _bigWinTickTime = 3, _hugeWinTickTime = 5, _incredibleWinTickTime = 10;
};
