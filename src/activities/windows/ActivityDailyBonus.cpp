#include "activities/windows/ActivityDailyBonus.h"

#include "activities/rules/ActivityDailyBonusHandler.h"
#include "engine/animation/Animator.h"
#include "engine/core/Enum.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "ui/windows/PopWindowManager.h"

COMPONENT_TYPE(ActivityDailyBonusRootPanel)
COMPONENT_TYPE(
    ActivityDailyBonusCell,
    FIELD(CellAnimator),
    FIELD(_picture),
    FIELD(DayText),
    FIELD(BonusText),
    FIELD(RecievedBackGroundObj),
    FIELD(NotRecievedBackGroundObj),
    FIELD(GotTagObject))
COMPONENT_TYPE(
    ActivityDailyBonusWindow,
    FIELD(_cellParent),
    FIELD(_collect),
    FIELD(_cellTemplate),
    OPERATION(OnCollectClick))

using namespace engine;

namespace {

constexpr std::int64_t kLongValue = 1000;
constexpr float kLookAtIt = 0.6f; // seconds

ActivityDailyBonusHandler* FindHandler(const ActivityDailyBonusWindowInfo& info) {
    ActivityDailyBonusHandler* handler = info.activity ? info.activity->DailyBonusHandler() : nullptr;
    return handler && handler->CanGainBonus() ? handler : nullptr;
}

} // namespace

void ActivityDailyBonusManager::RegisterWindow(const ActivityDailyBonusWindowInfo& info) {
    std::erase_if(_windowInfosList, [&](const ActivityDailyBonusWindowInfo& other) {
        return !other.activity || other.activity == info.activity;
    });
    _windowInfosList.push_back(info);
}

void ActivityDailyBonusManager::TryShow() {
    std::deque<ActivityDailyBonusWindowInfo> windows;
    std::ranges::copy_if(_windowInfosList, std::back_inserter(windows), FindHandler);
    if (_rootPanel || windows.empty())
        return;
    std::ranges::stable_sort(windows, std::greater(), &ActivityDailyBonusWindowInfo::order);
    _rootPanel = PopWindowManager::Instance()
                     ->TryPopWindow("Common/ActivityDailyBonusRootPanel")
                     ->Get<ActivityDailyBonusRootPanel>();
    _rootPanel->Init(std::move(windows));
}

void ActivityDailyBonusRootPanel::Init(std::deque<ActivityDailyBonusWindowInfo> windows) {
    _windowInfos = std::move(windows);
    Open();
}

void ActivityDailyBonusRootPanel::Show() {
    PopUpControler::Show();
    if (!_windowInfos.empty()) // testers look at the panel alone
        OpenNext();
}

// Events may have ended while the panel waited for its turn.
void ActivityDailyBonusRootPanel::OpenNext() {
    if (_currentWindow)
        _currentWindow->Destroy();
    while (!_windowInfos.empty()) {
        const ActivityDailyBonusWindowInfo info = _windowInfos.front();
        _windowInfos.pop_front();
        ActivityDailyBonusHandler* handler = FindHandler(info);
        _currentWindow = handler ? UIUtility::CreateObj(info.window, &GetNode()) : nullptr;
        if (_currentWindow)
            return _currentWindow->Get<ActivityDailyBonusWindow>()->UpdateView(*handler);
    }
    Close();
}

void ActivityDailyBonusCell::UpdateView(const ActivityDailyBonusHandler& handler, int day) {
    const std::int64_t value = handler.GetMinRewardValue(day);
    const bool isReceived = day < handler.WhichDay();
    DayText->text = "DAY " + std::to_string(day + 1);
    BonusText->text = value < kLongValue
        ? "× " + std::to_string(value)
        : StringUtility::FormatNumberToKMB(static_cast<std::uint64_t>(value));
    for (const RewardNode& reward : handler.GetReward(day)) {
        if (reward.RewardValue == value)
            _picture->sprite = "Images/Reward/" + std::string(NameOf(reward.RewardType));
    }
    RecievedBackGroundObj->SetActive(isReceived);
    NotRecievedBackGroundObj->SetActive(!isReceived);
    GotTagObject->SetActive(isReceived);
    if (day == handler.WhichDay())
        CellAnimator->SetTrigger("Show");
}

Step ActivityDailyBonusCell::PlayGotAnima() {
    RecievedBackGroundObj->SetActive(true);
    CellAnimator->SetTrigger("Got");
    co_await CellAnimator->NextEvent("OnAnimationEnd");
}

void ActivityDailyBonusWindow::UpdateView(ActivityDailyBonusHandler& handler) {
    _handler = &handler;
    for (int day = 0; day < handler.TotalDays(); ++day) {
        _cells.push_back(UIUtility::CreateObj(_cellTemplate, _cellParent)->Get<ActivityDailyBonusCell>());
        _cells.back()->UpdateView(handler, day);
    }
}

void ActivityDailyBonusWindow::OnCollectClick() {
    Start(Collect());
}

// The event may have ended, or the player's data have been loaded again: then there is a new one.
Step ActivityDailyBonusWindow::Collect() {
    _collect->SetActive(false);
    if (_handler && _handler->CanGainBonus()) {
        const int day = _handler->WhichDay();
        _handler->GetDayBonus();
        co_await _cells[day]->PlayGotAnima();
        TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
        co_await Seconds(kLookAtIt);
    }
    GetNode().Parent()->Get<ActivityDailyBonusRootPanel>()->OpenNext();
}
