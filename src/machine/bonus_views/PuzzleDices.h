#pragma once
#include "engine/core/Component.h"

class PuzzleDice;

// A pair of dice that are thrown together.
class PuzzleDices : public engine::Component {
    COMPONENT(PuzzleDices, engine::Component)
public:
    void Wait();                                         // for their throw
    engine::Step Roll(int face1, int face2, bool isHot); // hot dice burn, and take their time in the end
    engine::Step Collect(engine::Vec2 place1, engine::Vec2 place2); // in the world

private:
    engine::Ref<PuzzleDice> _puzzleDice1, _puzzleDice2;
};
