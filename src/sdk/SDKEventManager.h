#pragma once

struct IAPData;

// What several services hear of at once.
namespace SDKEventManager {

// Facebook hears of it, unless it was a tester's or the product is gone from the catalogue.
void ReportCompletedPurchase(bool isSandBox, const IAPData& purchase);

} // namespace SDKEventManager
