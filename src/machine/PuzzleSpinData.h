#pragma once
#include "engine/core/Step.h"
#include "tables/AudioType.h"

#include <algorithm>

// What the view remembers of one spin.
struct PuzzleSpinData {
    // Seconds that the presentation of the win takes. The longest of each kind counts.
    void SetNumberTickTime(float seconds) { _numberTickTime = std::max(_numberTickTime, seconds); }
    void SetSymbolBlinkTime(float seconds) { _symbolBlinkTime = std::max(_symbolBlinkTime, seconds); }
    float GetPostSpinWaitTime() const { return std::max(_numberTickTime, _symbolBlinkTime); }

    bool IsUserTriggeredNextSpin = false; // the player has asked for it during a bonus game
    bool IsUserForcedHalt = false;        // and for an early stop
    bool IsWinPaidAgain = false;          // by an event; the next banner shows it
    AudioType SpinSound = AudioType::None;
    engine::StepHandle EndPostSpin; // waits for the end of the presentation

private:
    float _numberTickTime = 0, _symbolBlinkTime = 0;
};
