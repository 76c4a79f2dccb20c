#pragma once
#include "engine/core/Component.h"

#include <vector>

namespace engine {
class Text;
}

struct PiggyBankChangeEvent;

// How full the classic piggy bank is: a stack of coins that grows one by one, with a mark at what the store
// sells for the same price, and with how much more there is already.
class PiggyBankProgressBar : public engine::Component {
    COMPONENT(PiggyBankProgressBar, engine::Component)
public:
    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;

private:
    void OnPiggyBankChange(const PiggyBankChangeEvent& event);
    engine::Step PlayCoinChangeAnimation();
    static int GetCoinCount(); // that it should have
    void UpdateCollectPercent(int count);

    engine::Ref<engine::Node> _coinParent, GirdleSlider, FullEffectObject, ProgressAnchorTransform;
    engine::Ref<engine::Node> JumpEffectObject; // the uppermost coin
    engine::Ref<engine::Text> CreditsMoreText;
    std::vector<engine::Node*> _coins; // from below
    int _curCoinCount = 0;
};
