#pragma once
#include "engine/core/Component.h"
#include "tables/ActivityType.h"

#include <string>
#include <vector>

class SimpleCountDown;

// The column of an event's row that holds a time stamp.
ENUM(ActivitySettingField, EndDate, Prefab, ActivityValue, Param)

// What an open event puts behind the store's goods: it counts down to a time of the event.
class ActivityStoreBackGround : public engine::Component {
    COMPONENT(ActivityStoreBackGround, engine::Component)
public:
    void OnStart() override;

    std::vector<engine::Ref<SimpleCountDown>> countDowns;
    ActivityType activtyType = ActivityType::None;
    ActivitySettingField activitySettingField = ActivitySettingField::EndDate;
    std::string overDueText;
};
