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
    engine::Step Leave(std::uint64_t prize, SmallGameMomentType moment); // and pays it: the machine counts
    engine::Step Leave();                                                // of a game whose stage pays

private:
    engine::Ref<ChangeCasinosCurtain> _curtain;
    engine::Ref<engine::Node> _place;
};
