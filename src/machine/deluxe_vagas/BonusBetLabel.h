#pragma once
#include "engine/core/Component.h"

#include <cstdint>

namespace engine {
class Text;
} // namespace engine

struct CoreSymbol;

// What a wild or a bonus bet of M81 carries: credits, or the name of a jackpot. Nothing on other symbols.
class BonusBetLabel : public engine::Component {
    COMPONENT(BonusBetLabel, engine::Component)
public:
    void Show(const CoreSymbol& symbol, std::uint64_t bet);

private:
    void ShowJackpotImage(int pool); // -1 for none

    engine::Ref<engine::Node> _plate;
    engine::Ref<engine::Text> _bonusBetText;
    engine::Ref<engine::Node> _jackpotImages; // one below it for each pool, named like it
};
