#pragma once
#include "engine/core/Component.h"
#include "tables/JackpotPoolType.h"

#include <string>

// Shows in its text what a jackpot pays for the bet that the player has chosen. It counts up as the pool
// grows.
class JackpotScore : public engine::Component {
    COMPONENT(JackpotScore, engine::Component)
public:
    void Show(const std::string& machine);
    void OnFrame() override;

private:
    JackpotPoolType _pool = JackpotPoolType::None; // the largest of the machine
    std::string _machine;
    std::uint64_t _shown = 0;
};
