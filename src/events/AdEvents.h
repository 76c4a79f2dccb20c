#pragma once

enum class AdMoment;

struct ADSShowEvent {
    ::AdMoment AdMoment;
    bool IsPlaying; // false when it ends
};
