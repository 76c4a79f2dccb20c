#pragma once
#include "ui/windows/PopUpControler.h"

namespace engine {
class Animator;
} // namespace engine

// Asks players who don't rate the game to tell us what could be better.
class GuideOpenFeedBackView : public PopUpControler {
    COMPONENT(GuideOpenFeedBackView, PopUpControler)
public:
    void Open() override; // before all windows that wait
    void Hide() override { Leave(/*isForGood=*/true); }

    void GoBtn(); // to the form
    void NeverShowBtn();

private:
    engine::Ref<engine::Animator> WindowAnimator; // whose clip closes the window
};
