#pragma once
#include "activities/rules/ActivityBase.h"
#include "utility/NumberText.h"

// All packages of the store bring a multiple of their credits.
class DiscountActivity : public ActivityBase {
public:
    using ActivityBase::ActivityBase;

    float GetCreditsFactor() const { return NumberText::Read<float>(ActivityData.ActivityValue).value_or(1); }
};
