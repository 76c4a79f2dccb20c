#pragma once
#include "engine/core/Step.h"
#include "framework/Callback.h"

// Steps that fade any value: the alpha of a text, of several images at once, a volume.
//
//   Start(ScriptEffect::FadeInAndOut([this](float alpha) { _tip->alpha = alpha; }, 1, 2, 0, 1));
namespace ScriptEffect {

engine::Step FadeImage(Callback<float> changeColorAction, float allTime, float startV, float endV);

// Half of fadeTime there, and half of it back after stayTime. Then it calls back.
engine::Step FadeInAndOut(
    Callback<float> changeColorAction,
    float fadeTime,
    float stayTime,
    float startV,
    float endV,
    Callback<> callback = {});

} // namespace ScriptEffect
