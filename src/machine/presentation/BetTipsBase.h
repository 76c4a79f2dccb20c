#pragma once
#include "engine/core/Component.h"

// At what a tip about the bet may want to show.
enum class ShowTipsType { EnterMachine, BetUnChange, BetChanged, BetUnlock, Spin };

// A small bubble at the bet. BetTipController tells it each occasion that no other tip has taken.
class BetTipsBase : public engine::Component {
    COMPONENT(BetTipsBase, engine::Component)
public:
    virtual bool ShowBetTip(ShowTipsType occasion) = 0; // false leaves the occasion to the next tip
    virtual void CloseBetTip() = 0;
    void OnFrame() override; // a touch anywhere closes it

protected:
    bool _isShowTip = false;
    float _stayTime = 3; // seconds
};
