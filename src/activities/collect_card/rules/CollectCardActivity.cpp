#include "activities/collect_card/rules/CollectCardActivity.h"

#include "assets/ActivityAssetManager.h"
#include "config/ActivityConfig.h"
#include "events/StoreEvents.h"
#include "progress/rules/RewardsManager.h"
#include "store/rules/StoreManager.h"
#include "userdata/IAPData.h"
#include "utility/StringParsing.h"

#include <algorithm>

namespace {

constexpr const char* kCards = "CollectCards"; // token of a purchase: number,card,number,card

RewardNode CardReward(std::int64_t number, const std::string& card) {
    return {
        .RewardType = RewardType::CollectCard, .RewardValue = number, .RewardParam = card, .RewardDesc = ""};
}

} // namespace

bool CollectCardActivity::OpenActivity() {
    _sheet = ActivityAssetManager::Instance().LoadAssetFromAssetBundle<CollectCardStoreSheet>(
        ActivityData.BundleName, std::string(ActivitiesConfig::ExcelName) + "_CollectCardStore");
    if (!_sheet)
        return false;
    StoreManager::Instance().NotePurchaseEvent.Add(this, [this](IAPData& purchase) {
        std::string cards;
        for (const RewardNode& card : GetRewardNodesByIAPId(purchase.LocalItemId))
            cards += (cards.empty() ? "" : ",") + std::to_string(card.RewardValue) + "," + card.RewardParam;
        if (!cards.empty())
            purchase.tokens[kCards] = cards;
    });
    return ActivityBase::OpenActivity();
}

std::vector<std::string> CollectCardActivity::GetIAPIds() const {
    std::vector<std::string> ids;
    for (const CollectCardStoreData& row : _sheet->DataArray) {
        if (std::ranges::count(ids, row.Id) == 0)
            ids.push_back(row.Id);
    }
    return ids;
}

std::vector<RewardNode> CollectCardActivity::GetRewardNodesByIAPId(const std::string& iap) const {
    std::vector<RewardNode> rewards;
    for (const CollectCardStoreData& row : _sheet->DataArray) {
        if (row.Id == iap)
            rewards.push_back(CardReward(row.CardNumber, row.CardsWeight));
    }
    return rewards;
}

StoreGiftCardShowInfo CollectCardActivity::GetGiftInfoByIAPId(const std::string& iap) const {
    const auto row = std::ranges::find(_sheet->DataArray, iap, &CollectCardStoreData::Id);
    if (row == _sheet->DataArray.end())
        return {};
    return {row->GiftCardsNumber, row->SecurityStarLevel, row->SecurityCardNumber};
}

std::vector<RewardNode> CollectCardActivity::GetBoughtCards(const IAPData& purchase) {
    std::vector<RewardNode> rewards;
    const auto cards = purchase.tokens.find(kCards);
    if (cards == purchase.tokens.end())
        return rewards;
    const std::vector<std::string> values = StringUtility::Split(cards->second);
    for (std::size_t i = 0; i + 1 < values.size(); i += 2)
        rewards.push_back(CardReward(StringUtility::Convert<std::int64_t>(values[i]), values[i + 1]));
    return rewards;
}

void CollectCardActivity::OnBuySuccess(const BuySuccessEvent& event) {
    RewardsManager::Instance().AddReward(GetBoughtCards(*event.Purchase), /*merge=*/false);
}
