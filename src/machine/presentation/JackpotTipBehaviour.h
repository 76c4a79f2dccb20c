#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
} // namespace engine

enum class JackpotTipType { LeastBet, JackpotCanPlay };

// Says for a moment whether the bet that the player has just chosen can win the jackpot.
class JackpotTipBehaviour : public engine::Component {
    COMPONENT(JackpotTipBehaviour, engine::Component)
public:
    void Init();
    void ShowTip(JackpotTipType type);

private:
    engine::Step Stay();

    engine::Ref<engine::Text> _minBet;
    engine::Ref<engine::Node> _leastBetTip, _jackpotCanPlayTip;
    float _tipStayTime = 2; // seconds
    engine::StepHandle _stay;
};
