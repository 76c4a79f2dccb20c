/*
 * Redraws the lobby's hourly bonus from HourBonusManager in every frame, so the texts and lights
 * here only mirror what the manager says. A click asks the manager for the reward, opens the wheel
 * or raises the credits effect, and redraws at once.
 */
#include "lobby/HourBonus.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "lobby/HourBonusWheel.h"
#include "lobby/rules/HourBonusManager.h"
#include "shell/windows/UIManager.h"
#include "tables/RewardType.h"
#include "utility/StringUtility.h"

#include <cstdio>

using namespace engine;

COMPONENT_TYPE(
    HourBonus,
    FIELD(_collect),
    FIELD(_countDown),
    FIELD(_creditsText),
    FIELD(_countDownText),
    FIELD(_steps),
    OPERATION(OnCollectClick))

void HourBonus::UpdateView() {
    const HourBonusManager& bonus = HourBonusManager::Instance();
    const bool canCollect = bonus.CanGetHourBonus();
    _collect->SetActive(canCollect);
    _countDown->SetActive(!canCollect);
    _creditsText->text = bonus.GetCurRewardType() == RewardType::Wheel
        ? "spin the bonus wheel"
        : StringUtility::ConvertDigitalULongToString(bonus.GetHourBonusWithoutActive()) + " free credits";
    // With 2 steps got, lights 0 and 1 are on and the others off.
    for (std::size_t i = 0; i < _steps.size(); ++i)
        _steps[i]->SetActive(static_cast<int>(i) < bonus.GetCurGotStep());

    if (!NetworkTimeHelper::Instance().IsServerTimeGetted()) {
        _countDownText->text = "offline";
        return;
    }
    // A time that has run out shows as 00:00. Minutes don't turn into hours: 3725 seconds read
    // 62:05.
    const auto left = static_cast<long long>(std::max(bonus.GetLeftTime(), std::int64_t{0}));
    char text[32];
    std::snprintf(text, sizeof text, "%02lld:%02lld", left / 60, left % 60);
    _countDownText->text = text;
}

void HourBonus::OnCollectClick() {
    // GetReward comes before the popup, because the wheel reads its result from the manager.
    if (HourBonusManager::Instance().GetReward() == RewardType::Wheel)
        UIManager::Instance().ShowPopup<HourBonusWheel>("Map/HourBonusWheel");
    else
        TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
    UpdateView();
}
