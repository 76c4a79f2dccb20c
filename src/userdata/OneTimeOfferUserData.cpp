/*
 * Converts the state of the one-time offer to JSON and back by one list of members.
 */
#include "userdata/OneTimeOfferUserData.h"

#include "userdata/SavedValues.h"

namespace {

// The keys are spelled as they are in saved records and often differ from the members' names;
// correcting one would leave its old value unread.
constexpr std::tuple kMembers{
    Member{"OneTimeOfferEndStartDuation", &OneTimeOfferUserData::EndStartDuationStamp},
    Member{"OneTimeOfferTirggerCoodEnd", &OneTimeOfferUserData::TirggerCoodEndStamp},
    Member{"OneTimeOfferEndShow", &OneTimeOfferUserData::EndShowStamp},
    Member{"OneTimeOfferCanReShowOTO", &OneTimeOfferUserData::ReTriggerTimes},
    Member{"OneTimeOfferPaidTag", &OneTimeOfferUserData::PaidIndex},
    Member{"CloseStoreTimesTag", &OneTimeOfferUserData::CloseStoreTimes},
    Member{"OutOfCreditsTimesTag", &OneTimeOfferUserData::OutOfCreditsTimes},
    Member{"LoginTimesTag", &OneTimeOfferUserData::LoginTimes},
    Member{"InMainMapTimesTag", &OneTimeOfferUserData::InMainMapTimes},
    Member{"ConfigIndexTag", &OneTimeOfferUserData::ConfigIndex}};

} // namespace

void to_json(engine::Json& json, const OneTimeOfferUserData& offer) {
    WriteMembers(json, offer, kMembers);
}

void from_json(const engine::Json& json, OneTimeOfferUserData& offer) {
    // A missing key leaves its member alone, so in a new object PaidIndex stays -1, nothing
    // bought, and not 0, the first product.
    ReadMembers(json, offer, kMembers);
}
