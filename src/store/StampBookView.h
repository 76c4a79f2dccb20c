#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
} // namespace engine

class SimpleCountDown;

// The player's stamp book, in each window in which he earns stamps.
class StampBookView : public engine::Component {
    COMPONENT(StampBookView, engine::Component)
public:
    void OnEnable() override;

private:
    std::vector<engine::Ref<engine::Node>> _stampStars;
    engine::Ref<engine::Node> WithStars, NoStars, _onlyOneStampTips;
    engine::Ref<engine::Text> _rewardText;
    engine::Ref<SimpleCountDown> _countDown;
};
