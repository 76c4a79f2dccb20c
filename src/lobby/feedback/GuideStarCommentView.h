#pragma once
#include "ui/windows/PopUpControler.h"

namespace engine {
class Animator;
} // namespace engine

// Asks whether the player likes the game, and lets him rate it in the store. Whoever comes back from there is
// thanked; whoever closes the window is asked what could be better.
class GuideStarCommentView : public PopUpControler {
    COMPONENT(GuideStarCommentView, PopUpControler)
public:
    void Init(bool isLoadLobby); // in the lobby, not after a win

    void OnCreate() override;
    void Show() override;
    void Hide() override;

    void YesButton();
    void TryPopWindow(); // to the store
    void CloseBtn();

private:
    enum class GuideStateEnum { None, Start, Close };

    void OnPause(bool isAway);
    void EnterAnimatorEnd() { _guideState = GuideStateEnum::Start; }
    void AnimatorEnd();

    engine::Ref<engine::Animator> WindowAnimator;
    engine::Ref<engine::Node> CongraGob, RateUsGob; // the question, and the way to the store

    bool _isLoadLobby = false;
    bool _pauseByMe = false; // the player has gone to the store
    GuideStateEnum _guideState = GuideStateEnum::None;
};
