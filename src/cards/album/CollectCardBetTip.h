#pragma once
#include "machine/presentation/BetTipsBase.h"

#include <vector>

// How many stars the cards can have that a new bet brings.
class CollectCardBetTip : public BetTipsBase {
    COMPONENT(CollectCardBetTip, BetTipsBase)
public:
    bool ShowBetTip(ShowTipsType occasion) override;
    void CloseBetTip() override;
    void OnFrame() override {} // a touch leaves it open

private:
    engine::Step Stay();
    engine::Step ShowStars();
    engine::Step Leave();

    engine::Ref<engine::Node> ScaleParentObject; // the bubble
    engine::Ref<engine::Node> MAXBetTips, OtherBetTips;
    engine::Ref<engine::Node> Cardpackage, NoCard;
    std::vector<engine::Ref<engine::Node>> Stars;

    int _showStarNumber = 0;
    engine::StepHandle _bubble, _stars;
};
