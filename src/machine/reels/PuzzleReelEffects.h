#pragma once
#include "core/spin/CoreDefine.h"
#include "engine/core/Component.h"

#include <array>
#include <string>
#include <vector>

namespace engine {
class Image;
class Node;
} // namespace engine

class MachineConfig;
class PuzzleReel;
class PuzzleSymbolBase;
struct CoreSymbol;

// Lights around a reel, by what they are for. Each is a template of the machine's own content, shown in the
// middle of the reel; a machine may lack any of them.
ENUM(
    ReelLight,
    Idle,
    Spin,
    SpinEnd,
    NormalWin,
    BigWin,
    SpecialSymbol,
    SuperSymbol,
    SlowDown,
    RedHotSlide,
    Dragon,
    FrozenFadeIn,
    FrozenFadeOut,
    SymbolUp,
    SymbolDown,
    MidReelWaitEnd,
    IdleFreeSpin)
constexpr int kReelLightCount = static_cast<int>(ReelLight::IdleFreeSpin) + 1;

// What a reel shows and plays beside its symbols, above all while it lands.
class PuzzleReelEffects : public engine::Component {
    COMPONENT(PuzzleReelEffects, engine::Component)
public:
    void Init(PuzzleReel& reel);

    void StartSpin();
    void StartReelLightEndEffect(); // the reel itself has nothing more to promise
    void ShowHype(bool isShown);
    void PlayStop(); // it begins to land
    void PlayHalt(); // it has landed
    void Show(ReelLight light, bool isShown);
    void ShowFrozenEffect(bool isShown);                 // as long as the reel stays as it is
    void ShowSymbolSlideEffect(SpinDirection direction); // which way it goes on after its halt
    void LightCell(int row);                             // behind a symbol that has won; 0 is the middle row
    void EndCellLights();

    // Special symbols that have landed raise hopes for a while. The presentation of wins takes over.
    void StopHideReelSymbolEffectSteps();

private:
    using SymbolTest = bool (*)(const MachineConfig&, const CoreSymbol&);

    engine::Node* CreateLight(ReelLight light) const;
    void InitHypeLights();
    void InitReelLightParent();
    bool IsAdjustEffectReel() const;
    engine::Step EndSpinLight();
    void PlayBonusSymbolEmphasize();
    bool IsBonusBuilding() const;
    bool IsOnEachReel(SymbolTest test) const;
    bool IsOnReel(int reel, SymbolTest test) const;
    bool HasBuildingWin() const;
    std::vector<PuzzleSymbolBase*> GetSpecialSymbols(const PuzzleReel& reel) const;
    void HideHint(PuzzleSymbolBase& symbol);

    engine::Ref<engine::Node> _lights;                        // where they are made
    std::vector<engine::Ref<engine::Node>> _cellLights;       // of the visible rows, from the lowest
    engine::Ref<engine::Node> _hypeLight;                     // of machines without hype lights of their own
    engine::Ref<engine::Image> _lightMask, _highLight;        // pictures that some machines put there, too
    std::array<engine::Node*, kReelLightCount> _lightNodes{}; // null for those that the machine lacks
    std::vector<engine::Node*> _hypeLights; // by what the reels hype for; the last one for a high win
    std::vector<std::pair<PuzzleSymbolBase*, engine::StepHandle>> _hints;
    engine::StepHandle _spinEnd;
    PuzzleReel* _reel = nullptr;
    int _reelIndex = 0;
};
