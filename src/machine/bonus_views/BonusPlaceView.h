#pragma once
#include "machine/bonus_views/BonusView.h"

class ChangeCasinosCurtain;
enum class SmallGameMomentType;

// A bonus game in a place of its own, which a curtain hides while the player comes and goes. The place begins
// anew each time, as all that is shown does.
class BonusPlaceView : public BonusView {
    COMPONENT(BonusPlaceView, BonusView)
protected:
    engine::Step Enter();
    // The prize is paid behind the curtain, which then rises on the machine and its counting numbers.
    engine::Step Leave(std::uint64_t prize, SmallGameMomentType moment);
    engine::Step Leave(); // of a game whose stage pays

private:
    engine::Step Return(); // to the machine, from behind the curtain

    engine::Ref<ChangeCasinosCurtain> _curtain;
    engine::Ref<engine::Node> _place;
};
