/*
 * Watches the player's credits after a purchase and tops up his luck in two later periods. Each
 * change of credits is checked against what was stored at the purchase; LuckyConfig names the
 * period, the user data tells whether it may still be granted, and RTPCtrlManager adds the luck.
 */
#include "core/features/LongLuckyPeriodManager.h"

#include "config/IAPCatalogConfig.h"
#include "core/features/RTPCtrlManager.h"
#include "core/spin/CoreConfig.h"
#include "events/CreditsEvents.h"
#include "framework/LogUtility.h"
#include "framework/TovrelEventManager.h"
#include "userdata/UserBasicData.h"

void LongLuckyPeriodManager::Init() {
    TovrelEventManager::instance().AddListener(this, &LongLuckyPeriodManager::CheckLongLuckyPeriod);
}

void LongLuckyPeriodManager::CheckLongLuckyPeriod(const CreditsChangeEvent&) {
    UserBasicData& user = UserBasicData::Instance();
    // 0 means that there is no purchase to follow.
    if (user.LastPurchaseItemID == 0)
        return;
    const IAPCatalogConfig& catalog = IAPCatalogConfig::Instance();
    const IAPCatalogData* item = catalog.FindIAPItemByID(std::to_string(user.LastPurchaseItemID));
    if (!item)
        return;
    const auto credits = static_cast<std::uint64_t>(catalog.GetNewCredits(*item));
    const int period = CoreConfig::Instance().LuckyConfig().IsInLongLuckyPeriod(
        user.Credits(),
        static_cast<std::uint64_t>(user.LuckyCount.Get()),
        user.CreditsWhenLastPurchase,
        user.LuckyWhenLastPurchase,
        credits);
    if (period == 0 || !user.CanAddLuckyInPeriod(period))
        return;
    // Marks the period as served, as this runs again with every change of credits.
    user.SetLuckyAddPeriodProgress(period);
    // With the purchase forgotten, later events end at the first check until a new one is stored.
    if (period == 2) { // the last one
        user.LastPurchaseItemID = 0;
        user.CreditsWhenLastPurchase = 0;
        user.LuckyWhenLastPurchase = 0;
    }
    // The factor follows the period, and LuckyOf caps the product instead of letting it overflow.
    const std::int64_t lucky = RTPCtrlManager::LuckyOf(
        credits, period == 2 ? item->CreditsAddLongLucky3 : item->CreditsAddLongLucky2);
    LogUtility::Log(
        "long luck grows by ",
        lucky,
        " in period ",
        period,
        " of purchase ",
        item->ID,
        ": the player has only ",
        user.Credits(),
        " credits and ",
        user.LuckyCount.Get(),
        " of luck left");
    // In the file with the credits that have brought it here: with the round.
    RTPCtrlManager::Instance().AddLucky(lucky, /*save=*/false);
}
