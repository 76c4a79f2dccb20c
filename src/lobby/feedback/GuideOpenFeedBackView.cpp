/*
 * Offers the feedback form to the player. Both buttons and the back action only trigger "Off" on
 * the animator, so the window leaves with its clip instead of vanishing at once.
 */
#include "lobby/feedback/GuideOpenFeedBackView.h"

#include "engine/animation/Animator.h"
#include "lobby/feedback/GuideCommentManager.h"
#include "ui/windows/UIManager.h"

COMPONENT_TYPE(GuideOpenFeedBackView, FIELD(WindowAnimator), OPERATION(GoBtn), OPERATION(NeverShowBtn))

void GuideOpenFeedBackView::Open() {
    SetBackAction([this] { WindowAnimator->SetTrigger("Off"); });
    PopUpControler::Open();
    SetAsFirstWindow();
}

void GuideOpenFeedBackView::GoBtn() {
    UIManager::Instance().OpenFeedBackUI();
    // Going to the form counts as today's feedback; NeverShowBtn sets no such time.
    GuideCommentManager::Instance().SetLastShowFeedBackWindowTimeStamp();
    WindowAnimator->SetTrigger("Off");
}

void GuideOpenFeedBackView::NeverShowBtn() {
    GuideCommentManager::Instance().SetNeverShow();
    WindowAnimator->SetTrigger("Off");
}
