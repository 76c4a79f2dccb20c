/*
 * Fills and runs the window for a new level. Init stores the data and opens it, Show writes the
 * texts, and events in the animation clips start the counting of credits and, at the end, close
 * the window. Hide then raises the coin effect and calls back whoever opened it.
 */
#include "progress/levels/LevelUpPopView.h"

#include "config/BetUnlockSettingConfig.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "lobby/rules/HourBonusManager.h"
#include "ui/audio/AudioManager.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    LevelUpPopView,
    FIELD(LevelText),
    FIELD(CreditsText),
    FIELD(MaxBetText),
    FIELD(HourBonusText),
    FIELD(VipPointsText),
    FIELD(VipPoints),
    FIELD(LevelUpAnimator),
    OPERATION(OnConfirm),
    CLIP_EVENT(CountCredits),
    CLIP_EVENT(OnDisappearEnd))

namespace {

constexpr float kCountSeconds = 1;

std::string Amount(std::uint64_t amount) {
    return StringUtility::ConvertDigitalULongToString(amount);
}

} // namespace

void LevelUpPopView::Init(const LevelConfigData& data, Callback<> closeCallBack) {
    // Data and callback have to be in place before Open, since Show reads the data.
    _data = data;
    _CloseCallBack = std::move(closeCallBack);
    Open();
}

void LevelUpPopView::Show() {
    PopUpControler::Show();
    LevelText->text = std::to_string(_data.Level);
    MaxBetText->text = Amount(BetUnlockSettingConfig::Instance().GetMaxBetJustByLevel(_data.Level));
    HourBonusText->text = Amount(HourBonusManager::Instance().GetHourBonusWithoutActive());
    VipPointsText->text = "+" + std::to_string(_data.LevelUpBonusVIPPoints);
    VipPoints->SetActive(_data.LevelUpBonusVIPPoints > 0);
    AudioManager::PlaySound(AudioType::LevelUp);
}

void LevelUpPopView::CountCredits() {
    // The counter runs from 0 to the full bonus within kCountSeconds and changes only the text,
    // not the player's credits.
    const auto credits = static_cast<std::uint64_t>(_data.LevelUpBonusCredits);
    Start(engine::Count(
        0, credits, kCountSeconds, [this](std::uint64_t shown) { CreditsText->text = Amount(shown); }));
}

void LevelUpPopView::OnConfirm() {
    // Doesn't close the window itself: that is left to OnDisappearEnd, so the clip must carry this
    // event.
    LevelUpAnimator->SetTrigger("Disappear");
}

void LevelUpPopView::Hide() {
    Leave(/*isForGood=*/true);
    TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
    // The member is emptied before the call, so the callback runs once for each Init, even if it
    // leads back into this window.
    if (const Callback<> callBack = std::exchange(_CloseCallBack, {}))
        callBack();
}
