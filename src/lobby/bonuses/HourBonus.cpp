/*
 * Shows the state of the hourly bonus and collects it. UpdateView reads everything anew from
 * HourBonusManager and keeps nothing itself, so it can be called at any time after OnStart has
 * made the steps. A click takes either a free spin or the bonus that is due, opens the wheel or
 * raises the coin effect, and then draws the new state.
 */
#include "lobby/bonuses/HourBonus.h"

#include "activities/rules/ActivityManager.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "lobby/bonuses/HourBonusWheel.h"
#include "lobby/rules/HourBonusManager.h"
#include "tables/RewardType.h"
#include "ui/windows/PopWindowManager.h"
#include "ui/windows/UIManager.h"
#include "utility/Decimal.h"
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
    FIELD(_wheel),
    FIELD(_stepTemplate),
    FIELD(_multiplier),
    OPERATION(OnCollectClick))

void HourBonus::OnStart() {
    // One fewer than StepCount. The index puts them in order ahead of whatever _steps already
    // holds: with a count of 5 they take places 0 to 3.
    for (int i = 0; i < HourBonusManager::Instance().StepCount() - 1; ++i)
        UIUtility::CreateObj(_stepTemplate, _steps)->SetSiblingIndex(i);
}

void HourBonus::UpdateView() {
    const HourBonusManager& bonus = HourBonusManager::Instance();
    const bool hasFreeSpin = bonus.FreeWheelBonusCount() > 0;
    // A free spin can be used even while the hourly bonus is still counting down.
    const bool canCollect = hasFreeSpin || bonus.CanGetHourBonus();
    _collect->SetActive(canCollect);
    _countDown->SetActive(!canCollect);
    _creditsText->text = Caption();
    // Leaves out the last child, which isn't one of the steps made in OnStart. With two steps got,
    // children 0 and 1 are lit.
    for (int i = 0; i + 1 < std::ssize(_steps->Children()); ++i)
        _steps->Children()[i]->Find("On")->SetActive(i < bonus.GetCurGotStep());
    _wheel->SetActive(hasFreeSpin || bonus.GetCurRewardType() == RewardType::Wheel);

    const float factor = ActivityManager::Instance().GetHourBonusFactor();
    // Hides the parent, so that whatever surrounds the text goes with it when the factor changes
    // nothing.
    _multiplier->GetNode().Parent()->SetActive(factor != 1);
    _multiplier->text = "x" + Decimal::FromSingle(factor).ToString();

    // Time left means nothing without the server's clock, so the text says so and the countdown
    // below is skipped.
    if (!NetworkTimeHelper::Instance().IsServerTimeGetted()) {
        _countDownText->text = "offline";
        return;
    }
    // Once the bonus is due the time left may be negative; it then reads 00:00.
    const auto left = static_cast<long long>(std::max(bonus.GetLeftTime(), std::int64_t{0}));
    char text[32];
    // Minutes aren't split into hours: 3725 seconds read 62:05.
    std::snprintf(text, sizeof text, "%02lld:%02lld", left / 60, left % 60);
    _countDownText->text = text;
}

// Follows the same order as OnCollectClick, free spins before the hourly bonus, so the caption
// names what a click will take.
std::string HourBonus::Caption() const {
    const HourBonusManager& bonus = HourBonusManager::Instance();
    if (const int spins = bonus.FreeWheelBonusCount())
        return "free spins of the wheel: " + std::to_string(spins);
    if (bonus.GetCurRewardType() == RewardType::Wheel)
        return "spin the bonus wheel";
    return StringUtility::ConvertDigitalULongToString(bonus.GetHourBonusWithoutActive()) + " free credits";
}

void HourBonus::OnCollectClick() {
    HourBonusManager& bonus = HourBonusManager::Instance();
    // Stays Wheel for a free spin, which opens the same window as an hourly bonus of that type.
    RewardType type = RewardType::Wheel;
    // Free spins go first and leave the hourly bonus as it is, to be collected by a later click.
    if (bonus.FreeWheelBonusCount() > 0)
        bonus.GainFreeWheelReward();
    else
        type = bonus.GetReward();
    if (type != RewardType::Wheel)
        TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
    else if (auto* wheel = UIManager::Instance().ShowPopup<HourBonusWheel>("Map/HourBonusWheel"))
        wheel->OnCloseEvent = [] { PopWindowManager::Instance()->PopPayRotaryTable(); };
    // The click may have used up a spin or restarted the wait, so the button, steps and caption
    // are drawn again.
    UpdateView();
}
