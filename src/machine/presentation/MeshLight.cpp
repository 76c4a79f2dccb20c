#include "machine/presentation/MeshLight.h"

#include <limits>

using namespace engine;

COMPONENT_TYPE(
    MeshLight,
    FIELD(_mode),
    FIELD(_colorsHorseRace),
    FIELD(_rangeIndex),
    FIELD(_duration),
    FIELD(_period),
    FIELD(_defaultColor),
    FIELD(_defaultFadeColor),
    FIELD(_fadeDuration))

void MeshLight::OnStart() {
    MeshLightBase::OnCreate();
    StartMode();
}

void MeshLight::OnEnable() {
    if (LampCount() > 0)
        StartMode(); // once more, after it was hidden
}

void MeshLight::StartMode() {
    switch (_mode) {
    case MeshLightMode::Marquee:
        ActMarqueeBahaviourTime(_rangeIndex, _colorsHorseRace, _duration, _defaultColor, _period);
        break;
    case MeshLightMode::Fade:
        ActLightFadeBehaviour(_defaultFadeColor, _fadeDuration, std::numeric_limits<int>::max());
        break;
    case MeshLightMode::Constant:
        ActSetAllLightSingleColorBehaviour(_defaultFadeColor);
        break;
    }
}
