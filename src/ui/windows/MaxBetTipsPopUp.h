#pragma once
#include "ui/windows/PopUpControler.h"

#include <cstdint>

namespace engine {
class Text;
} // namespace engine

// Tells the player once how much the highest bet is. It goes by itself.
class MaxBetTipsPopUp : public YesOrNoPopUpControler {
    COMPONENT(MaxBetTipsPopUp, YesOrNoPopUpControler)
public:
    void ShowTips(std::uint64_t maxBet);

    engine::Ref<engine::Node> tipsRoot; // to be placed at the button

private:
    engine::Step CloseLater();

    engine::Ref<engine::Text> _maxBetAmount;
};
