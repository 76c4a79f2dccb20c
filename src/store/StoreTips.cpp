#include "store/StoreTips.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "shell/audio/AudioManager.h"
#include "shell/widgets/NumberTickHandler.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(StoreTips, FIELD(_tips), FIELD(Coins), FIELD(VipPoints))

namespace {

constexpr float kRollUp = 2; // seconds

} // namespace

void StoreTips::ShowTips(StoreTipType type, std::uint64_t credits, std::uint64_t vipPoints) {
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
        ShowPurchase(credits, vipPoints);
}

void StoreTips::ShowPurchase(std::uint64_t credits, std::uint64_t vipPoints) {
    VipPoints->text = "+" + StringUtility::FormatNumberStringWithComma(vipPoints);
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
