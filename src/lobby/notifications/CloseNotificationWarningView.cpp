/*
 * Shows what the gift is worth and, if the player confirms, runs the owner's callback, if one is
 * set, before the view closes.
 */
#include "lobby/notifications/CloseNotificationWarningView.h"

#include "engine/view/Text.h"
#include "lobby/notifications/NotificationRewardTipView.h"

COMPONENT_TYPE(CloseNotificationWarningView, FIELD(bonusText), OPERATION(ConfirmCloseNotification))

void CloseNotificationWarningView::ConfirmCloseNotification() {
    if (onConfirm)
        onConfirm();
    Close();
}

void CloseNotificationWarningView::OnInit() {
    bonusText->text = NotificationRewardTipView::BonusText();
}
