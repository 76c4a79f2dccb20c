#pragma once
#include "activities/rules/ActivityBase.h"
#include "utility/NumberText.h"

// The hourly bonus pays a multiple.
class DoubleHourBonusActivity : public ActivityBase {
public:
    using ActivityBase::ActivityBase;

    float GetHourBonusFactor() const {
        return NumberText::Read<float>(ActivityData.ActivityValue).value_or(1);
    }
};
