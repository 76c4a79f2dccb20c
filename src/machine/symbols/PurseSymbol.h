#pragma once
#include "engine/core/Component.h"

#include <cstdint>
#include <string>

namespace engine {
class Text;
} // namespace engine

struct NumberChangeEvent;

// The amount on a purse of an extra reel: a multiple of the bet, whatever bet the player chooses.
class PurseSymbol : public engine::Component {
    COMPONENT(PurseSymbol, engine::Component)
public:
    using Writer = std::string (*)(std::uint64_t amount);
    void Init(int multiplier, Writer write);

private:
    void OnNumberChange(const NumberChangeEvent& event);
    void ShowAmount();

    engine::Ref<engine::Text> _winAmount;
    int _multiplier = 0;
    Writer _write = nullptr;
};
