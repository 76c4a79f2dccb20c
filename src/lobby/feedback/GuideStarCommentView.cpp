/*
 * Leads from the question to the store or to the feedback window. _guideState tells whether the
 * window can be closed yet, and _pauseByMe whether a visit to the store is still unanswered. The
 * visit ends either in OnPause, when the player comes back, or in AnimatorEnd, when he closes the
 * window without the game having paused.
 */
#include "lobby/feedback/GuideStarCommentView.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "lobby/feedback/GuideCommentManager.h"
#include "ui/scenes/GameCycleListener.h"
#include "ui/windows/PopWindowManager.h"

COMPONENT_TYPE(
    GuideStarCommentView,
    FIELD(WindowAnimator),
    FIELD(CongraGob),
    FIELD(RateUsGob),
    OPERATION(YesButton),
    OPERATION(TryPopWindow),
    OPERATION(CloseBtn),
    CLIP_EVENT(EnterAnimatorEnd),
    CLIP_EVENT(AnimatorEnd))

void GuideStarCommentView::Init(bool isLoadLobby) {
    // Must be set before Open, because Show passes it on to tell which question is on screen.
    _isLoadLobby = isLoadLobby;
    Open();
}

void GuideStarCommentView::OnCreate() {
    GameCycleListener::Instance().Event_GamePause.Add(this, &GuideStarCommentView::OnPause);
    SetBackAction([this] { CloseBtn(); });
}

void GuideStarCommentView::Show() {
    // Counted when the window shows, not when it is asked for; this also makes a new reward
    // possible.
    GuideCommentManager::Instance().SetHadShow(_isLoadLobby);
    PopUpControler::Show();
}

// What was paid is shown by the thanks, unless they never come.
void GuideStarCommentView::Hide() {
    // OnPause and AnimatorEnd clear the flag before they close. If it is still set, no thanks will
    // follow to raise this event.
    if (_pauseByMe)
        TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
    Leave(/*isForGood=*/true);
}

void GuideStarCommentView::YesButton() {
    _guideState = GuideStateEnum::Start; // whoever is quick cuts short the clip that would tell so
    WindowAnimator->SetTrigger("play");
    CongraGob->SetActive(false);
    RateUsGob->SetActive(true);
}

void GuideStarCommentView::TryPopWindow() {
    GuideCommentManager::Instance().RateUsHandler();
    _pauseByMe = true;
}

void GuideStarCommentView::OnPause(bool isAway) {
    // Passes over the leaving itself and pauses that have nothing to do with the store.
    if (isAway || !_pauseByMe)
        return;
    _pauseByMe = false;
    PopWindowManager::Instance()->DoPopGuideRateUs();
    Close();
}

void GuideStarCommentView::CloseBtn() {
    // Ignores presses before the window has come in, and further ones while it leaves.
    if (_guideState != GuideStateEnum::Start)
        return;
    _guideState = GuideStateEnum::Close;
    WindowAnimator->SetTrigger("Off");
}

void GuideStarCommentView::AnimatorEnd() {
    // Acts only on a clip that CloseBtn has started, so the next window opens once.
    if (_guideState != GuideStateEnum::Close)
        return;
    if (std::exchange(_pauseByMe, false)) // the store's page has opened without taking the game's place
        PopWindowManager::Instance()->DoPopGuideRateUs();
    else
        PopWindowManager::Instance()->DoPopGuideOpenFeedBack();
    Close();
}
