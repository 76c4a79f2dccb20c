#pragma once
#include "engine/core/Enum.h"
#include "framework/Callback.h"
#include "machine/bonus_views/BonusPlaceView.h"

#include <vector>

namespace engine {
class Animator;
class Button;
} // namespace engine

class PrizeEffects;
class PuzzleTapBoxPlayBoard;
class PuzzleTapBoxResultBoard;
class WheelConfig;
class WheelController;
struct WheelData;

// Several wheels with a table and a button each, or rings that share both.
ENUM(WheelStructureType, Separate, Overlap)

// The wheels that a payout row has brought. The player starts them, and all that comes to rest under their
// marks multiplies the bet.
class MachineWheel : public BonusPlaceView {
    COMPONENT(MachineWheel, BonusPlaceView)
public:
    void OnCreate() override;
    engine::Step
    Play(CoreSmallGameBase* core, std::uint64_t bet, engine::Ref<PuzzleMachine> machine) override;

    void InitWheel(std::vector<const WheelConfig*> wheelConfigs); // one for each button
    Callback<> FinishEvent; // the player has seen what the wheels have brought

private:
    void ButtonPress(std::size_t index);
    engine::Step Turn(engine::Ref<WheelController> wheel, const WheelData* row);
    void ShowSuspense();
    engine::Step AwaitResult();

    WheelStructureType _wheelStructureType = WheelStructureType::Separate;
    std::vector<engine::Ref<engine::Button>> _clickButtons;
    std::vector<engine::Ref<WheelController>> _rotaryControllers; // from the outer ring inwards
    engine::Ref<PuzzleTapBoxPlayBoard> _playBoard;
    engine::Ref<PuzzleTapBoxResultBoard> _resultBoard;
    engine::Ref<engine::Animator> _scenery; // has a trigger "End"
    engine::Ref<PrizeEffects> _prizeEffects;

    std::vector<const WheelConfig*> _wheelConfigs;
    std::vector<const WheelData*> _wheelDatas; // what was drawn; null until the wheel is started
    std::vector<float> _ratios;                // that lie under marks
    bool _isFinished = false;
};
