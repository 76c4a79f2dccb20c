#include "lobby/bonuses/DailyBonusPopView.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/AccountEvents.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "lobby/bonuses/DailyBonusCell.h"
#include "lobby/rules/DailyBonusManager.h"
#include "progress/rules/RewardsManager.h"
#include "ui/audio/AudioManager.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    DailyBonusPopView,
    FIELD(_animator),
    FIELD(_cells),
    FIELD(_collect),
    FIELD(_note),
    FIELD(_total),
    OPERATION(OnCollectClick))

namespace {

constexpr float kGrow = 1; // second in which the boards count up for players who come back

std::string Amount(std::int64_t credits) {
    return StringUtility::ConvertDigitalULongToString(static_cast<std::uint64_t>(credits));
}

} // namespace

void DailyBonusPopView::OnStart() {
    TovrelEventManager::instance().AddListener(this, &DailyBonusPopView::OnUserDataLoad);
}

void DailyBonusPopView::Show() {
    PopUpControler::Show();
    UpdateView();
    Start(Present());
}

void DailyBonusPopView::Hide() {
    Leave(/*isForGood=*/true);
    ShowGain();
}

void DailyBonusPopView::OnCollectClick() {
    if (_isPaid)
        return;
    _isPaid = _mustShowGain = DailyBonusManager::Instance().GetDayBonus();
    if (_isPaid)
        Start(Collect());
    else
        Close();
}

// Of another player, or of this one from another device, who may have had the bonus there.
void DailyBonusPopView::OnUserDataLoad(const UserDataLoadEvent&) {
    if (_isPaid)
        return;
    if (DailyBonusManager::Instance().CanGainDailyBonus())
        UpdateView();
    else
        Close();
}

// The boards and what today pays are worked out at the same time, and the button pays just that: after a new
// level it would be more.
void DailyBonusPopView::UpdateView() {
    DailyBonusManager& bonus = DailyBonusManager::Instance();
    bonus.RefreshDayBonus();
    _today = std::min(bonus.GetBonusIndex(), static_cast<int>(_cells.size()) - 1);
    for (int day = 0; day < std::ssize(_cells); ++day)
        _cells[day]->UpdateView(day, day == _today);
    _total->text =
        Amount(RewardsManager::GetRewardValueByType(bonus.Rewards(), RewardType::Credits)) + " credits";
    const std::int64_t addition = bonus.GetAdditionBonus(_today);
    _note->text = bonus.IsBackFlowBonus() ? "Bigger bonuses for a week: good to have you back!"
        : addition > 0                    ? "With " + Amount(addition) + " more for your VIP level"
                                          : "Come back every day: it grows";
}

Step DailyBonusPopView::Present() {
    const bool isFirstDayBack = _today == 0 && DailyBonusManager::Instance().IsBackFlowBonus();
    if (isFirstDayBack) {
        for (int day = 0; day < std::ssize(_cells); ++day)
            _cells[day]->ShowLowerBonus(day);
    }
    AudioManager::PlaySound(AudioType::DailyBonus);
    co_await _animator->NextEvent("OnAnimationEnd");
    if (isFirstDayBack) {
        _animator->Play("WelcomeBack");
        co_await _animator->NextEvent("OnAnimationEnd");
        AudioManager::PlaySound(AudioType::DailyBonusCreditsRollUp);
        for (int day = 1; day < std::ssize(_cells); ++day)
            Start(_cells[day]->PlayBonusTextNumTick(day, kGrow));
        co_await _cells[0]->PlayBonusTextNumTick(0, kGrow);
        AudioManager::StopSound(AudioType::DailyBonusCreditsRollUp);
    }
    _collect->SetActive(true);
    _cells[_today]->PlayShowAnima();
}

Step DailyBonusPopView::Collect() {
    _collect->SetActive(false);
    _note->text = "See you tomorrow!";
    co_await _cells[_today]->PlayGotAnima();
    ShowGain();
    _animator->Play("Disappear"); // and lets the coins arrive before the next window covers them
    co_await _animator->NextEvent("OnAnimationEnd");
    Close();
    EndMotion();
}

// The credits count up, however the window closes.
void DailyBonusPopView::ShowGain() {
    if (std::exchange(_mustShowGain, false))
        TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
}
