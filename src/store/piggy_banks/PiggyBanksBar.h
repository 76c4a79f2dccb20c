#pragma once
#include "engine/core/Component.h"

#include <vector>

namespace engine {
class Animator;
class Image;
class Text;
} // namespace engine

class NewPiggyBankWindow;
class PiggyBanksBar;
struct PiggyBankChangeEvent;

// One piggy bank of the bar. It is out of reach until all below it are full.
class NewPiggyBankBarItem : public engine::Component {
    COMPONENT(NewPiggyBankBarItem, engine::Component)
public:
    void UpdateView();
    void PigButtonOnClick();
    void HideDisabledBox();

private:
    bool CheckNormalState() const; // whether it is in reach
    engine::Step ShowDisabledBox();

    engine::Ref<NewPiggyBankWindow> _window;
    engine::Ref<PiggyBanksBar> _bar;
    int _level = 1;
    engine::Ref<engine::Node> _maxedOutTagGob;
    engine::Ref<engine::Node> _disabledBoxGob; // tells that it is out of reach
    engine::Ref<engine::Node> _flowLightGob, _lockGob;
    engine::Ref<engine::Image> _pigImage;
    engine::Ref<engine::Text> _priceText, _coinsText;
    engine::Ref<engine::Animator> _animator;
    std::vector<engine::Ref<engine::Image>> _grayImages; // grey while it is out of reach
};

// Shows all piggy banks, the lowest first.
class PiggyBanksBar : public engine::Component {
    COMPONENT(PiggyBanksBar, engine::Component)
public:
    void OnStart() override;
    void OnEnable() override { UpdateView(); }
    void HideAllDisabledBoxes();

private:
    void UpdateView();
    void OnPiggyBankChange(const PiggyBankChangeEvent&) { UpdateView(); }

    std::vector<engine::Ref<NewPiggyBankBarItem>> pigs;
};
