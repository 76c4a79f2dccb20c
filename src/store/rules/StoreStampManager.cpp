#include "store/rules/StoreStampManager.h"

#include "config/NumericalInflationController.h"
#include "events/StoreEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "tables/IAPCatalogData.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "utility/NumberText.h"

namespace {

constexpr std::uint64_t kDuration = 30 * 24 * 3600; // seconds that a book is said to last

// By the number of the slot; 0 is an empty one. Older versions may have left others.
std::vector<std::uint64_t> Slots() {
    std::vector<std::uint64_t> slots(StoreStampManager::STAMP_COUNT);
    for (const auto& [slot, reward] : UserBasicData::Instance().StoreStampRewards.Get()) {
        if (slot >= 0 && slot < StoreStampManager::STAMP_COUNT)
            slots[static_cast<std::size_t>(slot)] = reward;
    }
    return slots;
}

} // namespace

void StoreStampManager::Init() {
    TovrelEventManager::instance().AddListener(this, &StoreStampManager::OnBuySuccess);
}

int StoreStampManager::GetStampCount() const {
    const std::vector<std::uint64_t> slots = Slots();
    return STAMP_COUNT - static_cast<int>(std::ranges::count(slots, 0u));
}

std::uint64_t StoreStampManager::GetCurrentRewards() const {
    std::uint64_t sum = 0;
    for (const std::uint64_t reward : Slots())
        sum += reward;
    return sum / static_cast<std::uint64_t>(std::max(GetStampCount(), 1));
}

std::uint64_t StoreStampManager::GetExpiredDateTimeStamp() const {
    return UserBasicData::Instance().FirstStoreStampCollectedTimeStamp + kDuration;
}

void StoreStampManager::OnBuySuccess(const BuySuccessEvent& event) {
    const StoreStampProductData* stamp =
        Find(&StoreStampProductData::ProductId, NumberText::Read<int>(event.IAP->ID).value_or(0));
    if (!stamp)
        return;
    UserBasicData& player = UserBasicData::Instance();
    std::vector<std::uint64_t> slots = Slots();
    *std::find(slots.begin(), slots.end() - 1, 0u) =
        NumericalInflationController::Instance().InflateCredits(InflatioType::IAP, stamp->Rewards).Truncate();
    std::map<int, std::uint64_t>& book = *player.StoreStampRewards;
    book.clear();
    for (int slot = 0; slot < STAMP_COUNT; ++slot)
        book[slot] = slots[static_cast<std::size_t>(slot)];
    const int count = GetStampCount();
    const std::uint64_t reward = GetCurrentRewards();
    if (count == 1)
        player.FirstStoreStampCollectedTimeStamp = NetworkTimeHelper::Instance().GetNowTimeStamp();
    if (count == STAMP_COUNT) {
        for (auto& [slot, worth] : book)
            worth = 0;
        player.FirstStoreStampCollectedTimeStamp = 0;
        CreditsManager::Instance().AddCredits(reward, CreditsChangeSource::StoreStamp, /*save=*/false);
    }
    player.Save();
    onStoreStampCountChangeEvent.Raise(count, reward);
}
