/*
 * Looks up the purchase in the catalogue by its local id and logs the title and price found there
 * with Facebook.
 */
#include "sdk/SDKEventManager.h"

#include "config/IAPCatalogConfig.h"
#include "sdk/FacebookHelper.h"
#include "userdata/IAPData.h"

void SDKEventManager::ReportCompletedPurchase(bool isSandBox, const IAPData& purchase) {
    const IAPCatalogData* item = IAPCatalogConfig::Instance().FindIAPItemByID(purchase.LocalItemId);
    if (!isSandBox && item)
        FacebookHelper::LogPurchase(item->Title, item->Price);
}
