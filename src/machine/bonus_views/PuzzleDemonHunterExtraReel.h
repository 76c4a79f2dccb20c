#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <memory>
#include <vector>

namespace engine {
class Animator;
} // namespace engine

class CoreSpinResult;
class DemonHunterExtraPuzzleReel;
class DemonHunterPuzzleSymbol;
class PuzzleMachine;
struct WinScrollEffect;

// The tower beside the reels, with a reel of monsters in its window. During a hunt it swells, and chains hold
// what has come to rest.
class PuzzleDemonHunterExtraReel : public engine::Component {
    COMPONENT(PuzzleDemonHunterExtraReel, engine::Component)
public:
    void InitExtraReel(PuzzleMachine& machine);

    engine::Step StartExtraReelSpin(std::shared_ptr<const CoreSpinResult> result); // until it stands
    engine::Step LockStopSymbol();
    void ResetExtraReelState(); // it turns slowly again

    DemonHunterPuzzleSymbol& StopSymbol() const;

private:
    void StopExtraReel();
    void ChangeTowerHierarchy(const WinScrollEffect& event);
    void ShowMonsterBack(const std::string& monster); // of that name; none for others
    void Swell(engine::Vec3 scale, float seconds);

    engine::Ref<DemonHunterExtraPuzzleReel> _puzzleReel;
    engine::Ref<engine::Node> _scaleTowerObj;
    engine::Ref<engine::Animator> _upWindowChains, _downWindowChains; // lock and idle
    engine::Ref<engine::Animator> _extraReelEffect;                   // Show, Emphasize and Hide
    std::vector<engine::Ref<engine::Node>> _monsterBacks;             // named after the monsters
    engine::StepHandle _swelling;
};
