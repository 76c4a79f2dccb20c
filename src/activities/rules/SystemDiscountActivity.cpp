#include "activities/rules/SystemDiscountActivity.h"

#include "store/rules/DiscountManager.h"

// The player's discount begins anew with each run, just after the event has opened.
bool SystemDiscountActivity::CanBillBoard() const {
    const DiscountManager& discounts = DiscountManager::Instance();
    const Discount* discount = discounts.GetDiscountById(discounts.GetEventDiscountId());
    return !discount || discount->EffectiveTime < static_cast<std::uint64_t>(ActivityData.StartDate) ||
        DiscountManager::IsOnOffer(*discount);
}
