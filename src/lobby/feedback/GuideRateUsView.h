#pragma once
#include "ui/windows/PopUpControler.h"

namespace engine {
class Animator;
class Text;
} // namespace engine

// Thanks the player who comes back from the store's page. The credits are his already; here he sees them.
class GuideRateUsView : public PopUpControler {
    COMPONENT(GuideRateUsView, PopUpControler)
public:
    void Open() override; // before all windows that wait
    void Show() override;
    void Hide() override;

    void RateUsBtn(); // once more
    void CollectBtn();
    void LaterShowBtn();
    void NeverShowBtn();

private:
    void AnimatorEnd() { Close(); }

    engine::Ref<engine::Animator> WindowAnimator;
    engine::Ref<engine::Text> Content; // the credits
};
