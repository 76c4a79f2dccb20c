#pragma once
#include "engine/core/Component.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine {
class Animator;
class ParticleSystem;
class Text;
} // namespace engine

struct DollarRollResult;

// Ladders of bills, dark until an offer lights some of them, and below them what the offer is worth.
class PuzzleDollarRollPlayBoard : public engine::Component {
    COMPONENT(PuzzleDollarRollPlayBoard, engine::Component)
public:
    void Enter(std::uint64_t bet, const std::string& betName); // by which the bills count
    engine::Step Flash();                                      // all that can be won
    engine::Step ShowOffer(int offer, std::vector<int> bills); // counted from 1; bills as the core names them
    engine::Step TryAgain();                                   // the ladders roll on

    void OnCreate() override;
    void OnBills(int bet); // 0 is all of them
    void OnFlashed() {}    // awaited, as the next
    void OnRolled() {}

private:
    struct DollarStruct {
        int bet; // the bill, or DollarRollResult::kDouble
        engine::Ref<engine::Animator> view;
        bool isLit = false;
    };
    engine::Step Search(int lights);
    void Light(const DollarRollResult& ladder); // its last bill; the others are lit
    void ShowPanel(const engine::Node& panel);

    std::vector<engine::Ref<engine::Animator>> _dollars;  // from below, named Dollar_5 and so on
    std::vector<engine::Ref<engine::Node>> _offerCounter; // what is lit for each offer
    engine::Ref<engine::Node> _intro, _counterRoot, _currentCounterRoot, _lastOffer;
    engine::Ref<engine::Text> _offer, _sum, _current, _bet, _betName, _left;
    engine::Ref<engine::Animator> _sumPop, _animator;
    engine::Ref<engine::ParticleSystem> _greatBill;
    float _offerCounterTime = 1; // seconds for which an offer is announced

    std::vector<DollarStruct> _bills;
};
