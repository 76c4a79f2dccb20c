#pragma once
#include "activities/rules/ActivityBase.h"
#include "progress/rules/RewardNode.h"
#include "tables/CollectCardStoreData.h"

#include <memory>
#include <string>
#include <vector>

struct BuySuccessEvent;
struct IAPData;

// What the store promises with a product.
struct StoreGiftCardShowInfo {
    int GiftCardsNumber = 0;
    int SecurityStartLevel = 0, SecurityStartCardNumber = 0; // at least so many cards with so many stars
};

// Cards come with some packages of the store. A purchase brings those that were shown, whenever the payment
// arrives.
class CollectCardActivity : public ActivityBase {
public:
    using ActivityBase::ActivityBase;

    bool OpenActivity() override; // not without its table

    // By product; several rows may belong to one.
    std::vector<std::string> GetIAPIds() const; // each once, in the order of the table
    std::vector<RewardNode> GetRewardNodesByIAPId(const std::string& iap) const;
    StoreGiftCardShowInfo GetGiftInfoByIAPId(const std::string& iap) const;

    static std::vector<RewardNode> GetBoughtCards(const IAPData& purchase);
    static void OnBuySuccess(const BuySuccessEvent& event); // gives them, whether it is open or not

private:
    std::shared_ptr<const CollectCardStoreSheet> _sheet;
};
