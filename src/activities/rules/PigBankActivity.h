#pragma once
#include "activities/rules/ActivityBase.h"
#include "userdata/UserBasicData.h"
#include "utility/NumberText.h"

// The classic piggy bank pays a multiple, of which whole numbers count.
class PigBankActivity : public ActivityBase {
public:
    using ActivityBase::ActivityBase;

    bool OpenActivity() override {
        const float factor = NumberText::Read<float>(ActivityData.ActivityValue).value_or(1);
        UserBasicData::Instance().SetPiggyBankSaleFactor(static_cast<int>(factor));
        return ActivityBase::OpenActivity();
    }
    void CloseActivity() override {
        UserBasicData::Instance().SetPiggyBankSaleFactor(1);
        ActivityBase::CloseActivity();
    }
};
