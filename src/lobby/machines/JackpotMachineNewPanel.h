#pragma once
#include "engine/core/Component.h"

#include <string>

namespace engine {
class Text;
} // namespace engine

// In its text the jackpot of a machine, on its entry in the lobby. It always has as many digits; those that
// the amount lacks never rest. Jackpots grow with the bet: a second text names the one that wins so much.
class JackpotMachineNewPanel : public engine::Component {
    COMPONENT(JackpotMachineNewPanel, engine::Component)
public:
    void Init(const std::string& machine);

    void OnFrame() override;

private:
    void UpdateJackpot();

    int BonusDigits = 9;
    engine::Ref<engine::Text> _bet;
    std::string _machineName;
    double _updateTime = 0; // of the game, when it shows the next amount
};
