#pragma once
#include "machine/bonus_views/PuzzleTapBoxController.h"

class PuzzleMoneyBagsModel;

// The safes of a bank, one of which may be empty and then ends the game. Its stage pays and reports the
// prize.
class PuzzleMoneyBagsView : public PuzzleTapBoxController {
    COMPONENT(PuzzleMoneyBagsView, PuzzleTapBoxController)
protected:
    engine::Step BeginPlay() override;
    engine::Step Answer(engine::Ref<PuzzleTapBoxChar> chosen) override;
    engine::Step EndPlay() override;
    engine::Step Pay(std::uint64_t) override { return Leave(); }

private:
    engine::Step HoldBreath(engine::Ref<PuzzleMoneyBagsModel> chosen);
    engine::Step DarkenOthers(engine::Ref<PuzzleMoneyBagsModel> chosen, float from, float to);

    engine::Ref<engine::Node> _surroundings;  // of the safes
    engine::Ref<engine::Animator> _allOpened; // what is seen when no safe was empty
};
