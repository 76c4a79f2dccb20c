#include "store/rules/SuperOfferManager.h"

#include "framework/NetworkTimeHelper.h"
#include "store/rules/OneTimeOfferManager.h"
#include "store/rules/StoreManager.h"
#include "userdata/UserBasicData.h"
#include "utility/TimeUtility.h"

#include <cmath>

namespace {

constexpr std::chrono::days kPause(7); // since the last payment

struct Offer {
    float price; // dollars
    const char* productId;
};
constexpr Offer kOffers[] = {{4.99f, "58"}, {9.99f, "62"}, {19.99f, "70"}, {49.99f, "82"}, {99.99f, "101"}};

// The same time in the next month, or the last of its days if it has no such day.
DateTime MonthAfter(DateTime date) {
    using namespace std::chrono;
    year_month_day day(DayOf(date));
    day += months(1);
    if (!day.ok())
        day = day.year() / day.month() / last;
    return local_days(day) + (date - DayOf(date));
}

} // namespace

bool SuperOfferManager::CheckBaseConditions() {
    const UserBasicData& player = UserBasicData::Instance();
    return NetworkTimeHelper::Instance().IsServerTimeGetted() && player.IsPayUser() &&
        !player.HasBoughtSuperOffer && StoreManager::IsForSale(GetProductID()) &&
        TimeUtility::IsDatePast(player.LastPayTime.Get() + kPause) &&
        !OneTimeOfferManager::Instance().CheckShowConditions(OneTimeOfferManager::ShowPosition::Deal);
}

std::string SuperOfferManager::GetProductID() {
    float spent = 0;
    for (const auto& [date, amount] : *UserBasicData::Instance().PayRecords) {
        if (!TimeUtility::IsDatePast(MonthAfter(date)))
            spent += amount;
    }
    return std::ranges::min_element(
               kOffers, {}, [spent](const Offer& offer) { return std::abs(offer.price - spent); })
        ->productId;
}
