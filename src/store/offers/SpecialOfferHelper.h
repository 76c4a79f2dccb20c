#pragma once
#include "framework/SimpleSingleton.h"

struct IAPCatalogData;
struct PaySuccessEvent;
struct VipLevelupEvent;

// The package of the player's VIP level. He can buy it once; the next level has its own.
class SpecialOfferHelper : public SimpleSingleton<SpecialOfferHelper> {
public:
    void Init();

    static bool IsOffered();
    static int Package(); // a row of the table VIPPackage; 0 for none
    static const IAPCatalogData* Product();

    static void TryShowIcon();          // in lobby and machines
    static void TryShowSpecialWindow(); // the first time that the player comes into the lobby on a day

private:
    void OnPaySuccess(const PaySuccessEvent& event);
    void OnVipLevelup(const VipLevelupEvent&);
};
