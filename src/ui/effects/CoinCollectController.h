#pragma once
#include "engine/core/Component.h"
#include "tables/AudioType.h"

class FriendCoinController;

// What a button shows that pays credits: coins for three seconds, while the player's credits count up.
class CoinCollectController : public engine::Component {
    COMPONENT(CoinCollectController, engine::Component)
public:
    void Show(bool isShown);
    void OnDisable() override { Show(false); }

private:
    engine::Ref<FriendCoinController> _coinEffect; // optional
    AudioType _sound = AudioType::MailBoxCollectCredits;
    float _countSeconds = 1;
    engine::StepHandle _coroutine; // hides the effect
};
