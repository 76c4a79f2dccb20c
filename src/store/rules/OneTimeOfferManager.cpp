/*
 * Decides when the offer may show, what it sells and how payments move it on. Its state is in
 * OTOUserData, where a stamp of 0 means not set. TriggerOneTimeOffer starts a wait of days; once
 * that is over, CheckShowConditions can let the offer show, and RefreshTime sets the end of the
 * window when the player sees it. OnPaySuccess clears or restarts the stamps. Until the server's
 * time is known, InShowTime refuses and no wait is started.
 */
#include "store/rules/OneTimeOfferManager.h"

#include "config/IAPCatalogConfig.h"
#include "events/StoreEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "store/rules/StoreManager.h"
#include "tables/OTOStrategyData.h"
#include "userdata/UserBasicData.h"
#include "utility/RandomUtility.h"
#include "utility/TimeUtility.h"

namespace {

constexpr std::uint64_t kHour = 3600, kDay = 24 * kHour; // seconds

std::uint64_t Now() {
    return NetworkTimeHelper::Instance().GetNowTimeStamp();
}

OneTimeOfferUserData& Offer() {
    return *UserBasicData::Instance().OTOUserData;
}

std::uint64_t Times(int count, std::uint64_t seconds) {
    return static_cast<std::uint64_t>(count) * seconds;
}

// The last time in which it could be bought is long enough ago for another one.
bool IsOutReShowCD(const OneTimeOfferData& row) {
    // With 4 hours, a window that ended at 10:00 can come again just after 14:00; one that ended
    // at 23:00 already after midnight, as a change of day is enough.
    const std::uint64_t end = Offer().EndShowStamp;
    return end != 0 && (end + Times(row.ReShowCDHours, kHour) < Now() || !TimeUtility::IsSameDay(Now(), end));
}

bool IsOutTriggerCD() {
    const std::uint64_t end = Offer().TirggerCoodEndStamp;
    return end != 0 && end < Now();
}

} // namespace

void OneTimeOfferManager::Check(const std::vector<OneTimeOfferData>& rows, const TellMistake& tell) {
    // GetId uses StartGear as an index without a test of its own. A row without products is
    // reported too, since no place fits into an empty list.
    for (std::size_t row = 0; row < rows.size(); ++row) {
        if (rows[row].StartGear < 0 || rows[row].StartGear >= std::ssize(rows[row].ProductIDs))
            tell(row, "StartGear", "must be the place of a product, from 0");
    }
}

void OneTimeOfferManager::Init() {
    // ConfigIndex 0 stands for no draw yet; ConfigData takes it as the first row.
    if (UserBasicData::Instance().IsNewPlayer && Offer().ConfigIndex == 0)
        DrawConfig();
    TovrelEventManager::instance().AddListener(this, &OneTimeOfferManager::OnPaySuccess);
}

void OneTimeOfferManager::DrawConfig() {
    const auto strategy = AssetManager::Instance().LoadExcelAsset<OTOStrategySheet>(
        SystemConfig::SubDir, SystemConfig::ExcelName, "OTOStrategy");
    if (!strategy || strategy->DataArray.empty())
        return;
    std::vector<int> weights;
    for (const OTOStrategyData& row : strategy->DataArray)
        weights.push_back(row.Weight);
    const int drawn = RandomUtility::RandomIndexByWeightWithoutRandomGenerator(weights);
    if (drawn < 0)
        return;
    Offer().ConfigIndex = strategy->DataArray[static_cast<std::size_t>(drawn)].ConfigIndex;
    UserBasicData::Instance().Save();
}

const OneTimeOfferData* OneTimeOfferManager::ConfigData() const {
    // A negative index becomes huge in the cast, so it falls back to the first row like one past
    // the end.
    const auto index = static_cast<std::size_t>(Offer().ConfigIndex);
    return Rows().empty() ? nullptr : &Rows()[index < Rows().size() ? index : 0];
}

// --- whether it shows

bool OneTimeOfferManager::CheckShowConditions(ShowPosition position) {
    const OneTimeOfferData* row = ConfigData();
    // The order matters: CheckShowLocation counts the occasion and saves, so it runs only when
    // there is something to sell. It and InShowTime rely on the row being there, which is tested
    // first. If InShowTime then refuses, the turn is used up all the same.
    return row && !Offer().IsAllPaid(static_cast<int>(row->ProductIDs.size())) &&
        IAPCatalogConfig::Instance().FindIAPItemByID(GetId()) && StoreManager::IsForSale(GetId()) &&
        CheckShowLocation(position) && InShowTime();
}

bool OneTimeOfferManager::CheckShowLocation(ShowPosition position) {
    struct Place {
        int OneTimeOfferUserData::*times; // since it has last shown there
        int OneTimeOfferData::*pause;     // that must go by
    };
    static constexpr Place kPlaces[] = {
        // by position, from Login on
        {&OneTimeOfferUserData::LoginTimes, &OneTimeOfferData::LoginTimes},
        {&OneTimeOfferUserData::CloseStoreTimes, &OneTimeOfferData::CloseStoreTimes},
        {&OneTimeOfferUserData::OutOfCreditsTimes, &OneTimeOfferData::OutOfCreditsTimes},
        {&OneTimeOfferUserData::InMainMapTimes, &OneTimeOfferData::InMainMapTimes},
    };
    if (position == ShowPosition::Deal)
        return true;
    // Login is 1 and takes the first entry, so the table must follow the order of the enum.
    const Place& place = kPlaces[static_cast<std::size_t>(position) - 1];
    int& times = Offer().*place.times;
    // With a pause of 2 the first two occasions are refused and the third shows, then the count
    // starts from 0; with a pause of 0 each occasion shows.
    const bool isItsTurn = ++times > ConfigData()->*place.pause;
    if (isItsTurn)
        times = 0;
    UserBasicData::Instance().Save();
    return isItsTurn;
}

bool OneTimeOfferManager::InShowTime() {
    if (!NetworkTimeHelper::Instance().IsServerTimeGetted())
        return false;
    const OneTimeOfferData& row = *ConfigData();
    UserBasicData& player = UserBasicData::Instance();
    // Once per run, a new player's wait is set to have ended TriggerCDDays ago. With 0 days the
    // stamp equals now, and IsOutTriggerCD holds only from the next second.
    if (player.IsNewPlayer && !std::exchange(_triggerNewUser, true)) { // who needn't wait for it
        Offer().TirggerCoodEndStamp = Now() - Times(row.TriggerCDDays, kDay);
        player.Save();
    }
    const std::uint64_t end = Offer().EndShowStamp;
    return Now() < end || (IsOutTriggerCD() && (end == 0 || IsOutReShowCD(row)));
}

// --- its times

void OneTimeOfferManager::TriggerOneTimeOffer() {
    const OneTimeOfferData* row = ConfigData();
    if (!row || !NetworkTimeHelper::Instance().IsServerTimeGetted())
        return;
    OneTimeOfferUserData& offer = Offer();
    // Unset at first and after a purchase that ended the cycle. While a wait is on, running out of
    // credits again doesn't prolong it.
    if (offer.TirggerCoodEndStamp == 0) {
        offer.ReTriggerTimes = row->ReTriggerTimes;
        offer.TirggerCoodEndStamp = Now() + Times(row->TriggerCDDays, kDay);
        offer.EndShowStamp = 0;
    } else if (
        IsOutTriggerCD() && Now() < offer.EndShowStamp && IsOutReShowCD(*row) && offer.ReTriggerTimes > 0) {
        offer.EndShowStamp = 0; // so that its time begins anew
        --offer.ReTriggerTimes;
    }
    UserBasicData::Instance().Save();
}

void OneTimeOfferManager::RefreshTime() {
    const OneTimeOfferData& row = *ConfigData();
    OneTimeOfferUserData& offer = Offer();
    if (offer.IsAnyPaid() && offer.TirggerCoodEndStamp == 0 && offer.EndShowStamp == 0)
        return; // bought while the window waited for its turn: the next product comes another time
    if (offer.EndShowStamp == 0 || IsOutReShowCD(row))
        offer.EndShowStamp = Now() + Times(row.DurationHours, kHour);
    // Set at the first view and not moved by later ones. Until this time GetId sells the product
    // at StartGear, as long as none is paid.
    if (offer.EndStartDuationStamp == 0)
        offer.EndStartDuationStamp = Now() + Times(row.StartGearDurationDays, kDay);
    UserBasicData::Instance().Save();
}

std::uint64_t OneTimeOfferManager::EndShowTime() const {
    return Offer().EndShowStamp;
}

// --- what it sells

std::string OneTimeOfferManager::GetId() const {
    const OneTimeOfferData* row = ConfigData();
    if (!row)
        return "";
    const OneTimeOfferUserData& offer = Offer();
    const std::vector<std::string>& ids = row->ProductIDs;
    const bool isAtStart = offer.EndStartDuationStamp == 0 || Now() < offer.EndStartDuationStamp;
    if (isAtStart && !offer.IsAnyPaid())
        return ids[static_cast<std::size_t>(row->StartGear)];
    // Nothing cheaper than what the player has paid before.
    for (auto next = static_cast<std::size_t>(offer.PaidIndex + 1); next < ids.size(); ++next) {
        // With prices of 2, 5, 10 and 20, the first product paid and 8 as the highest payment, 5
        // is passed over and 10 is offered. Products that the catalog lacks are skipped too; if
        // none fits, the last of the ladder is sold.
        const IAPCatalogData* product = IAPCatalogConfig::Instance().FindIAPItemByID(ids[next]);
        if (product && product->Price >= UserBasicData::Instance().HistoryMaxPaid)
            return ids[next];
    }
    return ids.back();
}

bool OneTimeOfferManager::IsStep(const std::string& product) const {
    const OneTimeOfferData* row = ConfigData();
    return row && std::ranges::find(row->ProductIDs, product) != row->ProductIDs.end();
}

void OneTimeOfferManager::OnPaySuccess(const PaySuccessEvent& event) {
    const OneTimeOfferData* row = ConfigData();
    if (!row)
        return;
    OneTimeOfferUserData& offer = Offer();
    const auto bought = std::ranges::find(row->ProductIDs, event.IAP->ID);
    if (bought != row->ProductIDs.end()) {
        // With both at 0 InShowTime refuses until a new wait has been set and is over.
        offer.TirggerCoodEndStamp = offer.EndShowStamp = 0;
        const int index = static_cast<int>(bought - row->ProductIDs.begin());
        offer.PaidIndex = std::max(offer.PaidIndex, index); // payments may come late
    } else if (offer.EndShowStamp != 0) {
        // A purchase outside the ladder ends the cycle too, yet a window that is running stays
        // open to its end.
        offer.TirggerCoodEndStamp = 0;
    } else if (offer.TirggerCoodEndStamp != 0) {
        // No window has begun yet, so the purchase puts the full wait ahead again.
        offer.TirggerCoodEndStamp = Now() + Times(row->TriggerCDDays, kDay);
    }
    UserBasicData::Instance().Save();
}
