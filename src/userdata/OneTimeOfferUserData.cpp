#include "userdata/OneTimeOfferUserData.h"

#include "engine/core/Json.h"

void to_json(engine::Json& json, const OneTimeOfferUserData& offer) {
    json = {
        {"OneTimeOfferEndStartDuation", offer.EndStartDuationStamp},
        {"OneTimeOfferTirggerCoodEnd", offer.TirggerCoodEndStamp},
        {"OneTimeOfferEndShow", offer.EndShowStamp},
        {"OneTimeOfferCanReShowOTO", offer.ReTriggerTimes},
        {"OneTimeOfferPaidTag", offer.PaidIndex},
        {"CloseStoreTimesTag", offer.CloseStoreTimes},
        {"OutOfCreditsTimesTag", offer.OutOfCreditsTimes},
        {"LoginTimesTag", offer.LoginTimes},
        {"InMainMapTimesTag", offer.InMainMapTimes},
        {"ConfigIndexTag", offer.ConfigIndex}};
}

void from_json(const engine::Json& json, OneTimeOfferUserData& offer) {
    offer.EndStartDuationStamp = json.value("OneTimeOfferEndStartDuation", std::uint64_t{0});
    offer.TirggerCoodEndStamp = json.value("OneTimeOfferTirggerCoodEnd", std::uint64_t{0});
    offer.EndShowStamp = json.value("OneTimeOfferEndShow", std::uint64_t{0});
    offer.ReTriggerTimes = json.value("OneTimeOfferCanReShowOTO", 0);
    offer.PaidIndex = json.value("OneTimeOfferPaidTag", -1);
    offer.CloseStoreTimes = json.value("CloseStoreTimesTag", 0);
    offer.OutOfCreditsTimes = json.value("OutOfCreditsTimesTag", 0);
    offer.LoginTimes = json.value("LoginTimesTag", 0);
    offer.InMainMapTimes = json.value("InMainMapTimesTag", 0);
    offer.ConfigIndex = json.value("ConfigIndexTag", 0);
}
