#pragma once
#include "engine/core/Component.h"

#include <cstdint>

class NumberTickHandler;
enum class SmallGameState;

namespace engine {
class Animator;
class Text;
} // namespace engine

// Says which bonus game has paid how much, for games that have no view of their own.
class SmallGamePrize : public engine::Component {
    COMPONENT(SmallGamePrize, engine::Component)
public:
    engine::Step Show(SmallGameState game, std::uint64_t amount);

private:
    engine::Ref<engine::Node> _board;
    engine::Ref<engine::Animator> _animator;
    engine::Ref<engine::Text> _name;
    engine::Ref<NumberTickHandler> _amount;
};
