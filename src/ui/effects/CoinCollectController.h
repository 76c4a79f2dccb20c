#pragma once
#include "engine/core/Component.h"

class FriendCoinController;

// What a button shows that pays credits: coins for three seconds, while the player's credits count up.
class CoinCollectController : public engine::Component {
    COMPONENT(CoinCollectController, engine::Component)
public:
    void Show(bool isShown);
    void OnDisable() override { Show(false); }

private:
    engine::Ref<FriendCoinController> _coinEffect; // optional
    engine::StepHandle _coroutine;                 // hides the effect
};
