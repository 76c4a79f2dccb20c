/*
 * Runs a linear tween that hands each value between start and end to an action; the longer fade
 * goes there, waits and comes back.
 */
#include "ui/effects/ScriptEffect.h"

#include "engine/animation/Tween.h"

#include <cmath>

using namespace engine;

Step ScriptEffect::FadeImage(Callback<float> changeColorAction, float allTime, float startV, float endV) {
    // The reference holds because this step keeps its parameter until the awaited tween is done.
    co_await Tween(allTime, Ease::Linear, [&changeColorAction, startV, endV](float share) {
        changeColorAction(std::lerp(startV, endV, share));
    });
}

Step ScriptEffect::FadeInAndOut(
    Callback<float> changeColorAction,
    float fadeTime,
    float stayTime,
    float startV,
    float endV,
    Callback<> callback) {
    co_await FadeImage(changeColorAction, fadeTime / 2, startV, endV);
    co_await Seconds(stayTime);
    co_await FadeImage(changeColorAction, fadeTime / 2, endV, startV);
    if (callback)
        callback();
}
