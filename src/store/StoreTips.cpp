/*
 * Switches between the tips of a purchase and keeps the open one in _shown. ShowTips replaces what
 * is open, but a success holds back the types other than Waiting and Success until Close, which
 * lets the coins fly and then shows the tip held back. HideAllTips drops both without that effect.
 */
#include "store/StoreTips.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "store/StoreTipsExtraGrid.h"
#include "ui/audio/AudioManager.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(StoreTips, FIELD(_tips), FIELD(Coins))

namespace {

constexpr float kRollUp = 2; // seconds

} // namespace

void StoreTips::ShowTips(StoreTipType type, std::uint64_t credits, std::uint64_t vipPoints) {
    // Only the latest of the tips held back is kept.
    if (_shown == StoreTipType::Success && type != StoreTipType::Success && type != StoreTipType::Waiting) {
        _afterSuccessType = type;
        return;
    }
    const bool wasShown = _shown != StoreTipType::None;
    _shown = type;
    // The list has no entry for None, hence the shift by one: Success has the value 3 and lights
    // index 2.
    for (std::size_t i = 0; i < _tips.size(); ++i)
        _tips[i]->SetActive(i + 1 == static_cast<std::size_t>(type));
    if (!wasShown)
        Show();
    if (type != StoreTipType::Success)
        return;
    if (vipPoints > 0)
        StoreTipsExtraGridContainer::Instance().AddGrid(
            "+" + StringUtility::FormatNumberStringWithComma(vipPoints), "VIP points", "Images/Icons/vip");
    // A second success may arrive while the first still counts; without the stop both would write
    // to Coins.
    _rollUp.Stop();
    _rollUp = Start(Effect(credits));
}

Step StoreTips::Effect(std::uint64_t coins) {
    AudioManager::PlaySound(AudioType::CreditsRollUp);
    const auto show = [this](std::uint64_t value) {
        Coins->text = StringUtility::FormatNumberStringWithComma(value);
    };
    return Count(0, coins, kRollUp, show, Ease::Linear);
}

void StoreTips::HideAllTips() {
    _afterSuccessType = StoreTipType::None;
    if (std::exchange(_shown, StoreTipType::None) != StoreTipType::None)
        Hide();
}

void StoreTips::Close() {
    // _shown must be cleared before ShowTips is called below, or that would still see Success and
    // hold the tip back again.
    const StoreTipType closed = std::exchange(_shown, StoreTipType::None);
    Hide();
    if (closed != StoreTipType::Success)
        return;
    AudioManager::StopSound(AudioType::CreditsRollUp); // the coins that fly now have their own
    TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
    if (_afterSuccessType != StoreTipType::None)
        ShowTips(std::exchange(_afterSuccessType, StoreTipType::None));
}
