/*
 * Starts a store's countdowns when the component starts, all with the end of the one open activity
 * of the chosen type. Which of the activity's fields holds that end is a setting of the component.
 */
#include "activities/ActivityStoreBackGround.h"

#include "activities/rules/ActivityManager.h"
#include "framework/SimpleCountDown.h"
#include "utility/NumberText.h"

COMPONENT_TYPE(
    ActivityStoreBackGround,
    FIELD(countDowns),
    FIELD(activtyType),
    FIELD(activitySettingField),
    FIELD(overDueText))

namespace {

// Except for EndDate the fields are text; one that isn't a number counts as 0.
std::uint64_t EndOf(const ActivityData& event, ActivitySettingField field) {
    const auto read = [](const std::string& text) {
        return NumberText::Read<std::uint64_t>(text).value_or(0);
    };
    switch (field) {
    case ActivitySettingField::EndDate:
        return static_cast<std::uint64_t>(event.EndDate);
    case ActivitySettingField::Prefab:
        return read(event.Prefab);
    case ActivitySettingField::ActivityValue:
        return read(event.ActivityValue);
    case ActivitySettingField::Param:
        return read(event.Param);
    }
    return 0;
}

} // namespace

void ActivityStoreBackGround::OnStart() {
    const ActivityBase* event = ActivityManager::Instance().GetOpenedActivity(activtyType);
    // Without an open activity the countdowns are never initialized here.
    if (!event)
        return;
    for (const auto& countDown : countDowns)
        countDown->Init(EndOf(event->ActivityData, activitySettingField), overDueText);
}
