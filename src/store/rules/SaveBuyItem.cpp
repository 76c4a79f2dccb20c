#include "store/rules/SaveBuyItem.h"

#include "config/IAPCatalogConfig.h"
#include "core/features/AdrenergicRTPCtrlMgr.h"
#include "core/features/RTPCtrlManager.h"
#include "progress/rules/VIPSystem.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "utility/NumberText.h"

namespace {

void AddLastLongLucky(const IAPCatalogData& row, std::uint64_t credits) {
    const std::pair<int, int> periods[] = {{1, row.CreditsAddLongLucky2}, {2, row.CreditsAddLongLucky3}};
    for (const auto& [period, factor] : periods) {
        if (UserBasicData::Instance().CanAddLuckyInPeriod(period))
            RTPCtrlManager::Instance().AddLucky(RTPCtrlManager::LuckyOf(credits, factor), /*save=*/false);
    }
}

} // namespace

void SaveBuyItem::PayCredits(
    const IAPCatalogData& row,
    std::uint64_t credits,
    std::uint64_t withoutPromotion,
    CreditsChangeSource source) {
    CreditsManager& wallet = CreditsManager::Instance();
    UserBasicData& player = UserBasicData::Instance();
    wallet.AddCredits(credits, source, /*save=*/false);
    player.SetInfosWhenPurchase(
        NumberText::Read<int>(row.ID).value_or(0), wallet.Credits(), player.LuckyCount);
    const std::int64_t lucky = RTPCtrlManager::CaculateLongLuckyByReward(credits, row);
    AddLastLongLucky(row, withoutPromotion);
    RTPCtrlManager::Instance().AddLucky(lucky, /*save=*/true);
    AdrenergicRTPCtrlMgr::Instance().TriggerPostPayStrategy(lucky);
}

void SaveBuyItem::AddCreditsAndLucky(
    const IAPCatalogData& row, std::uint64_t credits, std::uint64_t withoutLuck) {
    const std::int64_t lucky = RTPCtrlManager::CaculateLongLuckyByReward(credits, row);
    RTPCtrlManager::Instance().AddLucky(lucky, /*save=*/false);
    AdrenergicRTPCtrlMgr::Instance().TriggerPostPayStrategy(lucky);
    CreditsManager::Instance().AddCredits(credits + withoutLuck, CreditsChangeSource::Pay, /*save=*/false);
}

void SaveBuyItem::SaveBuyItemToData(const IAPCatalogData& row) {
    UserBasicData& player = UserBasicData::Instance();
    VIPSystem::Instance().AddVIPPoint(IAPCatalogConfig::GetVIPPoint(row), /*save=*/true);
    player.PlayerPayState = UserPayState::PayUser;
    player.SetNoAds();
    player.BuyNumber = player.BuyNumber + 1;
}
