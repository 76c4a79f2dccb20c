#include "activities/windows/ActivityValueView.h"

#include "activities/rules/ActivityManager.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"

COMPONENT_TYPE(ActivityValueView, FIELD(ActivityType), FIELD(Before), FIELD(After))

void ActivityValueView::OnStart() {
    const ActivityBase* activity = ActivityManager::Instance().GetOpenedActivity(ActivityType);
    if (!activity)
        return; // it has ended meanwhile
    const std::string value = Before + activity->ActivityData.ActivityValue + After;
    if (auto* text = GetNode().Get<engine::Text>())
        text->text = value;
    else
        GetNode().Get<engine::Image>()->sprite = value;
}
