#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

struct ShakeStrength {
    float level = 3;      // how much further it moves forwards than backwards
    float delta = 0.005f; // shares of the screen, backwards
    float time = 0.5f;    // seconds
    float fps = 30;       // jolts a second
};

// Jolts all that is seen for a moment, and leaves it as it was, also when its node is hidden.
class ScreenShake : public engine::Component {
    COMPONENT(ScreenShake, engine::Component)
public:
    void StartShake(ShakeStrength strength = {});
    void OneTimeShake(ShakeStrength strength = {}); // five jolts in five frames
    void ResetCamera();

    void OnFrame() override;
    void OnDisable() override { ResetCamera(); }

private:
    engine::Step OneShock();
    void Jolt(float direction);

    bool _isShakeCamera = false;
    ShakeStrength _strength;
    float _shakeTime = 0; // seconds that are left
    float _frameTime = 0; // seconds since the last jolt

    engine::Rect _rest, _moved; // viewports
};
