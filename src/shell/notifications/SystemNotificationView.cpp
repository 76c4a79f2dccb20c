#include "shell/notifications/SystemNotificationView.h"

#include "engine/core/Node.h"
#include "shell/notifications/LocalNotificationService.h"

COMPONENT_TYPE(SystemNotificationView, OPERATION(Choose))

void SystemNotificationView::Choose(bool isPermitted) {
    GetNode().Destroy();
    LocalNotificationService::Instance().Permit(isPermitted);
}
