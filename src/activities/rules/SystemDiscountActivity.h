#pragma once
#include "activities/rules/ActivityBase.h"

// A coupon for the store, which counts for one purchase. Nobody is told about it any more once it is used.
class SystemDiscountActivity : public ActivityBase {
public:
    using ActivityBase::ActivityBase;

    bool CanBillBoard() const override;
};
