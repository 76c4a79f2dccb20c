#pragma once
#include "engine/core/Component.h"

#include <vector>

// How reels move: content, in the templates Game/PuzzleReelSpinConfig and, for machines with five reels,
// Game/PuzzleReelSpinConfig_Reel5. Speeds are in units of the screen a second; rows are some 200 apart.
class PuzzleReelSpinConfig : public engine::Component {
    COMPONENT(PuzzleReelSpinConfig, engine::Component)
public:
    void Check(std::vector<std::string>& problems) override;

    float SpinConstantSpeed = 4000;
    float FasterAcc = 20000;   // a second, until that speed
    float SlowerAcc = 13000;   // a second, once the reel is to halt
    float MinSpeed = 500;      // also of the first step of the landing
    float BlurStayTime = 0.1f; // for which a reel is blurred before it moves, like a spring being pulled
    float HypeFactor = 2;      // faster while the player is kept in suspense
    // A row for each passes at least before a reel can halt. Their values are for testers to see.
    std::vector<float> FasterSpeedFactors = {0.5f, 0.6f, 0.7f, 0.8f, 0.9f};

    // The landing in rows beyond the stop, back and forth, and the seconds of each step after the first. The
    // last one leads home.
    std::vector<float> EndSpinOffsetFactors = {0.2f, -0.07f};
    std::vector<float> EndSpinTimes = {0.1f, 0.05f};

    // Of reels that slide on by a row after they have halted, in seconds.
    float slideReelInterval = 0.2f;
    float spinNeighorTime = 0.4f;

    // Only shown to testers.
    float startSpinOffsetFactor = 0.15f, startSpinTime = 0.2f;
    std::vector<float> SlowerSpeedFactors = {0.9f, 0.6f, 0.3f};
};
