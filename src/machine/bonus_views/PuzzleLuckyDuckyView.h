#pragma once
#include "machine/bonus_views/PuzzleLuckyDucky.h"
#include "machine/bonus_views/PuzzleTapBoxController.h"

// Ducks that swim past. Each that the player touches brings up a prize, until one brings up a frog. The stage
// of the game pays and reports the prize.
class PuzzleLuckyDuckyView : public PuzzleTapBoxController {
    COMPONENT(PuzzleLuckyDuckyView, PuzzleTapBoxController)
public:
    void OnFrame() override;

protected:
    engine::Step BeginPlay() override;
    engine::Step Answer(engine::Ref<PuzzleTapBoxChar> chosen) override;
    engine::Step EndPlay() override;
    engine::Step Pay(std::uint64_t) override { return Leave(); }

private:
    void LineUp();

    engine::Ref<engine::Node> _pond; // as wide as the screen
    float _duckMoveSpeed = 0;        // units a second
    DuckRow _row;
    engine::Ref<PuzzleLuckyDucky> _diver; // the last one
    int _dives = 0;
    bool _isSwimming = false;
};
