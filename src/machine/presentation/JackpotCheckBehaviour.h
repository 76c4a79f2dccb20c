#pragma once
#include "engine/core/Component.h"

#include <vector>

class JackpotScore;
class JackpotTipBehaviour;
struct NumberChangeEvent;

// The jackpots beside the reels. They are dark while the bet is too low to win them. Machines may add a tip
// that says so when the player changes it, and an offer to raise it when he comes.
class JackpotCheckBehaviour : public engine::Component {
    COMPONENT(JackpotCheckBehaviour, engine::Component)
public:
    void Init();

private:
    void EnableJackpot(bool isJackpot);
    void OnNumberChange(const NumberChangeEvent& event);
    static void OfferBet();

    std::vector<engine::Ref<JackpotScore>> _scores;
    engine::Ref<engine::Node> _boards;
    JackpotTipBehaviour* _tip = nullptr; // null on machines without one
};
