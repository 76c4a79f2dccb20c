#pragma once
#include "engine/core/Object.h"

#include <map>
#include <string>

class BonusView;
class PuzzleMachine;
enum class SmallGameState;

// The views of the machine's bonus games, as its Basic sheet names them.
class BonusViews {
public:
    void Create(PuzzleMachine& machine);
    BonusView* Find(SmallGameState game) const; // null if the machine has none

private:
    engine::Ref<BonusView> _view, _luckyRatio;
    std::map<std::string, engine::Ref<BonusView>> _wheels; // by template: payout rows may share one
};
