#pragma once
#include "engine/core/Component.h"

#include <vector>

namespace engine {
class Text;
} // namespace engine

class JackpotScore;
struct NumberChangeEvent;

// The jackpots beside the reels. They are dark while the bet is too low to win them, and a tip says so when
// the player changes it.
class JackpotCheckBehaviour : public engine::Component {
    COMPONENT(JackpotCheckBehaviour, engine::Component)
public:
    void Init();

private:
    void EnableJackpot(bool isJackpot);
    engine::Step ShowTip(bool isJackpot);
    void OnNumberChange(const NumberChangeEvent& event);

    std::vector<engine::Ref<JackpotScore>> _scores;
    engine::Ref<engine::Node> _boards, _tip;
    engine::Ref<engine::Text> _tipText;
    engine::StepHandle _showTip;
};
