#pragma once
#include "sdk/ads/AdMediation.h"
#include "ui/windows/PopUpControler.h"

namespace engine {
class Text;
}

// Shows the ads that the mediation service has found, above all else and in every scene: ten seconds, then
// until the player closes it. He may close it earlier, without a reward. Meanwhile the game goes on unheard,
// and the film has music of its own.
class AdScreen : public PopUpControler {
    COMPONENT(AdScreen, PopUpControler)
public:
    static void Init(); // once; it outlives all scenes

    void Close() override;

private:
    void OnShow(const AdMediation::Ad& ad);
    void OnFailure();
    engine::Step Play(engine::Ref<engine::Node> film); // once its pictures are there
    engine::Step CountDown(bool hasReward);

    engine::Ref<engine::Node> _stage; // where the ad plays
    engine::Ref<engine::Text> _timeLeft;
    bool _isWatched = false; // to its end
};
