/*
 * Draws the event's state on the icon: either the bar towards the next level or the sign that a
 * prize waits, with the share, the level and the ticket's mark. It keeps nothing of the event, so
 * UpdateView has to be called again after a change.
 */
#include "activities/cashback/CashBackActivityEntrance.h"

#include "activities/cashback/CashBackActivityBaseView.h"
#include "activities/cashback/CashBackActivityController.h"
#include "activities/cashback/rules/CashBackActivity.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "ui/audio/AudioManager.h"

#include <cmath>

COMPONENT_TYPE(CashBackActivityProgress, FIELD(ProgressBarMask), OPTIONAL(ProgressText))
COMPONENT_TYPE(
    CashBackActivityEntrance,
    FIELD(ProgressObject),
    FIELD(CollectObject),
    FIELD(PayBonusIcon),
    FIELD(FreeBonusText),
    FIELD(LvText),
    OPERATION(OnClick))

void CashBackActivityProgress::UpdateProgress(float share) {
    ProgressBarMask->fill = share;
    // Rounds up, so that one win of 30 shows as 4% and not 3%.
    if (ProgressText)
        ProgressText->text = std::to_string(static_cast<int>(std::ceil(share * 100))) + "%";
}

void CashBackActivityEntrance::UpdateView(const CashBackActivity& event) {
    // CouldCollect is true while rounds may count, not while a prize waits, so the collect sign
    // takes its opposite.
    const bool isCounting = event.CouldCollect();
    ProgressObject->GetNode().SetActive(isCounting);
    ProgressObject->UpdateProgress(event.GetProgress());
    CollectObject->SetActive(!isCounting);
    FreeBonusText->text = CashBackActivityBaseView::FormatShare(event.GetBonus());
    LvText->text = "Lv." + std::to_string(event.GetDisplayLevel());
    PayBonusIcon->SetActive(CashBackActivity::IsPayed());
}

void CashBackActivityEntrance::OnClick() {
    AudioManager::PlaySound(AudioType::Click);
    CashBackActivityController::TryPopCashBackView();
}
