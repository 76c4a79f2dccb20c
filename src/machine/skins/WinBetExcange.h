#pragma once
#include "engine/core/Component.h"

namespace engine {
class Image;
class Text;
} // namespace engine

class NumberTickHandler;

// The display for bet and win that a machine's background brings along. The bar shows its numbers there.
class WinBetExcange : public engine::Component {
    COMPONENT(WinBetExcange, engine::Component)
public:
    engine::Ref<engine::Node> betTipsParent;
    engine::Ref<engine::Text> betText;
    engine::Ref<NumberTickHandler> winTickHandler, betTickHandler;
    engine::Ref<engine::Image> betWinFrame;
    engine::Ref<engine::Node> InputCardImg; // a decoration that not all machines want
    engine::Ref<engine::Node> WinBetObject; // shown with big wins
};
