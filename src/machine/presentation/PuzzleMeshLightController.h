#pragma once
#include "machine/presentation/PuzzleMeshLightConfig.h"

class MeshLightOutline;
class MeshLightVertical;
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

// Little lamps that a machine has in addition: around its reels and in strips between them. They are calm
// until something is to be won. Free spins hold them to their end; then only super symbols and the multiplier
// of the next win change their colours.
class PuzzleMeshLightController : public PuzzleMeshLightConfig {
    COMPONENT(PuzzleMeshLightController, PuzzleMeshLightConfig)
public:
    void OnCreate() override;
    void OnStart() override;
    void EndFreeSpin();

private:
    void OnEffectStateChange(const MeshLightStateChangeEvent& event);
    void SetMeshLightState(MeshLightState state);
    void ShowRestLook();
    void StartOutlineMarquee();
    void PuzzleHypeLightEffect();
    void PuzzleHighWinLightEffect();
    void PuzzleSuperSymbolLightEffect(int reel); // -1 for none
    void PuzzleBonusFreeSpinStartLightEffect();
    void PuzzleBonusFreeSpinLightEffect();

    engine::Ref<MeshLightOutline> _meshLightOutline;
    engine::Ref<MeshLightVertical> _meshLightVertical;

    MeshLightState _state = MeshLightState::None;
    bool _isFreeSpin = false; // they hold the lights
    float _multiplier = 1;    // of the next win, as the machine has told it last
    engine::StepHandle _freeSpinStart, _toFreeSpin;
};
