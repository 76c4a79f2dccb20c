#include "lobby/notifications/SystemNotificationView.h"

#include "lobby/notifications/LocalNotificationService.h"

COMPONENT_TYPE(SystemNotificationView, OPERATION(Choose))

void SystemNotificationView::Choose(bool isPermitted) {
    Close();
    LocalNotificationService::Instance().Permit(isPermitted);
}
