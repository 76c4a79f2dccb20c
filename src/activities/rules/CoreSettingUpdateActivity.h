#pragma once
#include "activities/rules/ActivityBase.h"
#include "core/spin/CoreConfig.h"

// Brings other plans for the returns of chosen players, which stay in force until the next start.
class CoreSettingUpdateActivity : public ActivityBase {
public:
    using ActivityBase::ActivityBase;

    bool OpenActivity() override {
        CoreConfig::Instance().TryLoadAdrenergicConfigFromAssetBundle(ActivityData.BundleName);
        return ActivityBase::OpenActivity();
    }
};
