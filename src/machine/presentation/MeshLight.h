#pragma once
#include "machine/presentation/MeshLightBase.h"

ENUM(MeshLightMode, Marquee, Fade, Constant)

// A string of lamps that lives by itself for as long as it is shown, such as the one around a border.
class MeshLight : public MeshLightBase {
    COMPONENT(MeshLight, MeshLightBase)
public:
    void OnCreate() override {} // what it goes around may still get its size
    void OnStart() override;
    void OnEnable() override;

private:
    void StartMode();

    MeshLightMode _mode = MeshLightMode::Fade;
    std::vector<engine::Color> _colorsHorseRace; // the run of the marquee
    int _rangeIndex = 0;                         // the lamp where it starts
    float _duration = 10;                        // seconds for which it runs
    float _period = 0.02f;                       // seconds from lamp to lamp
    engine::Color _defaultColor{128, 128, 128};  // of lamps that the run has left
    engine::Color _defaultFadeColor{255, 235, 4};
    float _fadeDuration = 5; // seconds until they are dark, and again until they are lit
};
