#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <vector>

class MeshLight;
struct MeshLightStateChangeEvent;

// What the little lamps around and between the reels follow. Only machines with such lamps hear of it.
ENUM(
    MeshLightState,
    None,
    PuzzleEnter,
    PuzzleIdle,
    PuzzleSpin,
    PuzzleSuperSymbol,
    PuzzleHype,
    PuzzleLowWin,
    PuzzleHighWin,
    PuzzleFreeSpinStart,
    PuzzleFreeSpin,
    PuzzleBigWin)

// Little lamps that a machine has in addition: a string around its reels and strips between them. They are
// calm until something is to be won; free spins keep them busy to their end.
class PuzzleMeshLightController : public engine::Component {
    COMPONENT(PuzzleMeshLightController, engine::Component)
public:
    void OnCreate() override;
    void OnStart() override;
    void EndFreeSpin();

private:
    void OnEffectStateChange(const MeshLightStateChangeEvent& event);
    void Show(engine::Color outline, engine::Color strips);

    engine::Ref<MeshLight> _outline;
    std::vector<engine::Ref<MeshLight>> _strips; // four, at the edges of three reels
    engine::Color _outlineColor, _stripColor;    // at rest
    std::vector<engine::Color> _hypeColors, _highWinColors, _freeSpinColors;
    float _period = 0.08f; // seconds for each change
    bool _isFreeSpin = false;
};
