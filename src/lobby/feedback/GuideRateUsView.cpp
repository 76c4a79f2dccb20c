/*
 * Shows the reward and lets the player visit the store again or leave. Collecting, putting off and
 * refusing all trigger "Off", and the clip event AnimatorEnd then closes the window; RateUsBtn
 * leaves it open.
 */
#include "lobby/feedback/GuideRateUsView.h"

#include "engine/animation/Animator.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "lobby/feedback/GuideCommentManager.h"
#include "lobby/rules/ScoreAppSystem.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    GuideRateUsView,
    FIELD(WindowAnimator),
    FIELD(Content),
    OPERATION(RateUsBtn),
    OPERATION(CollectBtn),
    OPERATION(LaterShowBtn),
    OPERATION(NeverShowBtn),
    CLIP_EVENT(AnimatorEnd))

void GuideRateUsView::Open() {
    // Going back counts as putting off, so it adds the mail too.
    SetBackAction([this] { LaterShowBtn(); });
    PopUpControler::Open();
    SetAsFirstWindow();
}

void GuideRateUsView::Show() {
    Content->text = StringUtility::ConvertDigitalULongToString(ScoreAppSystem::Reward());
    PopUpControler::Show();
}

// The credits count up, however the window closes.
void GuideRateUsView::Hide() {
    Leave(/*isForGood=*/true);
    TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
}

void GuideRateUsView::RateUsBtn() {
    // This pays again only if an invitation is open or a question has come since the last payment.
    GuideCommentManager::Instance().RateUsHandler();
}

void GuideRateUsView::CollectBtn() {
    // Adds no credits, as the visit to the store has done that.
    WindowAnimator->SetTrigger("Off");
}

void GuideRateUsView::LaterShowBtn() {
    GuideCommentManager::Instance().AddRateUsMail();
    WindowAnimator->SetTrigger("Off");
}

void GuideRateUsView::NeverShowBtn() {
    // Differs from LaterShowBtn only in noting the refusal; the mail comes either way.
    GuideCommentManager::Instance().NeverShowHandler();
    WindowAnimator->SetTrigger("Off");
}
