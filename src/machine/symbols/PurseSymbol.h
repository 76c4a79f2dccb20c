#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
} // namespace engine

struct NumberChangeEvent;

// The amount on a purse of an extra reel: a multiple of the bet, whatever bet the player chooses.
class PurseSymbol : public engine::Component {
    COMPONENT(PurseSymbol, engine::Component)
public:
    void Init(int multiplier);

private:
    void OnNumberChange(const NumberChangeEvent& event);
    void ShowAmount();

    engine::Ref<engine::Text> _winAmount;
    int _multiplier = 0;
};
