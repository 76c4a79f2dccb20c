/*
 * Fills and closes a window that shows a prize and one button. A derived view sets _actionClick
 * and calls InitView, which passes the prize on to UpdatePrize and starts the count-down if there
 * is one. From Open on, the window also listens for the end of its event, so either of the two can
 * close it.
 */
#include "activities/cashback/CashBackActivityBaseView.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/ActivityEvents.h"
#include "framework/SimpleCountDown.h"
#include "framework/TovrelEventManager.h"
#include "tables/ActivityType.h"
#include "ui/audio/AudioManager.h"
#include "utility/NumberText.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    CashBackActivityBaseView,
    FIELD(ActivityType),
    FIELD(prizeText),
    OPTIONAL(countDown),
    FIELD(collectObjects),
    FIELD(actionObjects),
    OPERATION(OnActionClick))

void CashBackActivityBaseView::Open() {
    TovrelEventManager::instance().AddListener(this, &CashBackActivityBaseView::OnActivityStateChange);
    PopUpWithExitButton::Open();
}

void CashBackActivityBaseView::OnActionClick() {
    AudioManager::PlaySound(AudioType::Click);
    // The copy keeps the action usable whatever Close does to this window and its fields.
    const Callback<> act = _actionClick;
    Close();
    if (act)
        act();
}

std::string CashBackActivityBaseView::FormatShare(float share) {
    // Rounds to hundredths of a percent: 0.055 becomes 550, then 5.5.
    return NumberText::Write(std::round(share * 10'000) / 100) + "%";
}

void CashBackActivityBaseView::InitView(std::uint64_t endDate, std::uint64_t prize, bool couldCollect) {
    if (countDown)
        countDown->Init(endDate, /*textWhenOverDue=*/{}, [this] { Close(); });
    UpdatePrize(prize, couldCollect);
}

// couldCollect means here that a prize waits: true shows collectObjects and hides actionObjects.
void CashBackActivityBaseView::UpdatePrize(std::uint64_t prize, bool couldCollect) {
    prizeText->text = StringUtility::FormatNumberStringWithComma(prize);
    for (const auto& object : collectObjects)
        object->SetActive(couldCollect);
    for (const auto& object : actionObjects)
        object->SetActive(!couldCollect);
}

void CashBackActivityBaseView::OnActivityStateChange(const ActivityStateChangeEvent& event) {
    if (event.ActivityType == ActivityType && !event.IsOpening)
        Close();
}
