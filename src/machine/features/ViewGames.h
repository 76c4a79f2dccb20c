#pragma once
#include "engine/core/Step.h"

class PuzzleMachine;

// Who pays the prize of a bonus game. Reports know some of those that the stage pays.
struct PrizeRule {
    enum class Moment { ByView, BeforeView, AfterView };
    Moment when = Moment::ByView;
    const char* report = "";
};

// The game that the spin has started, from its view's entrance to the machine's own music.
engine::Step PlayBonusView(engine::Ref<PuzzleMachine> machine, PrizeRule prize = {});

// The stage of wheels, boxes, chips, scrolls, ducks, money bags, bills, dice and lucky ratios.
engine::Step PerformViewGame(engine::Ref<PuzzleMachine> machine);
