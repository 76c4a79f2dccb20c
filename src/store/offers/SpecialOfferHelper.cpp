/*
 * Works out which package goes with the player's VIP level and whether he can buy it, and brings
 * up its icon or window. The level leads to a package, the package to a product ID, and that to a
 * catalogue row, looked up afresh at each call. A flag in the user data bars the package once it
 * is bought. A new level clears the flag, and the next package takes its place.
 */
#include "store/offers/SpecialOfferHelper.h"

#include "config/GroupConfig.h"
#include "config/IAPCatalogConfig.h"
#include "config/VIPConfig.h"
#include "config/VIPPackageConfig.h"
#include "events/ProgressEvents.h"
#include "events/StoreEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "progress/rules/VIPSystem.h"
#include "store/StoreController.h"
#include "store/offers/SpecialOffer.h"
#include "store/offers/SpecialOfferIcon.h"
#include "store/rules/StoreManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/TimeUtility.h"

void SpecialOfferHelper::Init() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &SpecialOfferHelper::OnPaySuccess);
    events.AddListener(this, &SpecialOfferHelper::OnVipLevelup);
    // A changed sale can only bring the icon here; taking it away is left to the icon, which
    // checks IsOffered by itself.
    StoreManager::Instance().SaleChangeEvent.Add(this, TryShowIcon);
}

bool SpecialOfferHelper::IsOffered() {
    // The order matters: Product() may be null and has to be tested before its ID is read.
    return !UserBasicData::Instance().HasBoughtSpecialOffer &&
        GroupConfig::Instance().IsProductExist(StoreType::SpecialOffer) && Product() &&
        StoreManager::IsForSale(Product()->ID);
}

int SpecialOfferHelper::Package() {
    return VIPConfig::Instance().GetSpecialOfferIDByLevel(VIPSystem::Instance().Level());
}

const IAPCatalogData* SpecialOfferHelper::Product() {
    return IAPCatalogConfig::Instance().FindIAPItemByID(
        std::to_string(VIPPackageConfig::Instance().GetIAPIDByID(Package())));
}

void SpecialOfferHelper::TryShowIcon() {
    engine::Node* place = UIUtility::FindObj("GiftParent");
    if (place && IsOffered())
        UIUtility::FindOrInstantiateUI<SpecialOfferIcon>(place, "Game/SpecialOfferIcon");
}

void SpecialOfferHelper::TryShowSpecialWindow() {
    const NetworkTimeHelper& time = NetworkTimeHelper::Instance();
    const DateTime lastShown = UserBasicData::Instance().LastShowSpecialOffer;
    // The day can be told only with the server's time. Without it nothing is shown and the stored
    // time stays, so a later call can still open the window.
    if (!UserDeviceLocalData::Instance().IsFirstEnterGame && IsOffered() && time.IsServerTimeGetted() &&
        !TimeUtility::IsSameDay(lastShown, time.GetNowTime()))
        SpecialOffer::TryShow(OpenPos::EnterLobby);
}

// A payment that comes late may be for the package of an earlier level, which leaves this one for sale.
void SpecialOfferHelper::OnPaySuccess(const PaySuccessEvent& event) {
    // Compares addresses, not IDs, so both must point to the same catalogue row.
    if (event.IAP == Product())
        UserBasicData::Instance().HasBoughtSpecialOffer = true;
}

// Also with the purchase of the package itself, whose points come after its credits.
void SpecialOfferHelper::OnVipLevelup(const VipLevelupEvent&) {
    // The flag goes first, because TryShowIcon asks IsOffered, which refuses while it is set.
    UserBasicData::Instance().HasBoughtSpecialOffer = false;
    TryShowIcon();
}
