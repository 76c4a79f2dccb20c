#pragma once
#include "core/spin/CoreDefine.h"
#include "engine/core/Component.h"
#include "tables/AudioType.h"

class NumberTickHandler;

// The banner of a big win. Its template has all that the tier adds: rays, coins, a hero that jumps in.
class SpecialWinEffect : public engine::Component {
    COMPONENT(SpecialWinEffect, engine::Component)
public:
    ::WinType WinType() const { return _winType; }
    NumberTickHandler& Number() const { return *_number; }

    void PlaySounds();
    void StopSounds();

private:
    ::WinType _winType = ::WinType::Big;
    engine::Ref<NumberTickHandler> _number;
    AudioType _ring = AudioType::WinRingBig, _fanfare = AudioType::BigWin, _voice = AudioType::BigWinMan;
    float _voiceDelay = 0.3f; // seconds
};
