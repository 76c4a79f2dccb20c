#include "store/StoreTips.h"

#include "engine/core/Node.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "shell/audio/AudioManager.h"
#include "shell/widgets/NumberTickHandler.h"

using namespace engine;

COMPONENT_TYPE(StoreTips, FIELD(_tips), FIELD(Coins), FIELD(extraScrollView))

namespace {

constexpr float kRollUp = 2; // seconds

} // namespace

void StoreTips::ShowTips(StoreTipType type, std::uint64_t credits, const std::vector<PurchaseExtra>& extras) {
    if (type == StoreTipType::Discount && _shown == StoreTipType::Success) {
        AfterSuccessType = type;
        return;
    }
    const bool wasShown = _shown != StoreTipType::None;
    _shown = type;
    for (std::size_t i = 0; i < _tips.size(); ++i)
        _tips[i]->SetActive(i + 1 == static_cast<std::size_t>(type));
    if (!wasShown)
        Show();
    if (type == StoreTipType::Success)
        ShowPurchase(credits, extras);
}

void StoreTips::ShowPurchase(std::uint64_t credits, const std::vector<PurchaseExtra>& extras) {
    UIUtility::DestroyAllChildren(*extraScrollView);
    for (const PurchaseExtra& extra : extras)
        UIUtility::CreateObj("Store/StoreTipsExtraGrid", extraScrollView)
            ->Get<StoreTipsExtraGrid>()
            ->SetGrid(extra);
    Coins->StartTick(0, credits, kRollUp);
    AudioManager::PlaySound(AudioType::CreditsRollUp);
}

void StoreTips::HideAllTips() {
    if (std::exchange(_shown, StoreTipType::None) != StoreTipType::None)
        Hide();
}

void StoreTips::Close() {
    const StoreTipType closed = std::exchange(_shown, StoreTipType::None);
    Hide();
    if (closed != StoreTipType::Success)
        return;
    TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
    if (AfterSuccessType != StoreTipType::None)
        ShowTips(std::exchange(AfterSuccessType, StoreTipType::None));
}
