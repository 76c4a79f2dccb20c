#pragma once
#include "activities/rules/ActivityBase.h"
#include "missions/rules/MissionManager.h"

// Brings the missions. They stay when it is over.
class NewMissionActivity : public ActivityBase {
public:
    using ActivityBase::ActivityBase;

    bool OpenActivity() override {
        ActivityBase::OpenActivity();
        MissionManager::Instance().NewMissionBundleName = ActivityData.BundleName;
        MissionManager::Instance().Init();
        return true;
    }
};
