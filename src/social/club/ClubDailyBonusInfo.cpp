/*
 * Shows how far the player is with checking in, and passes clicks on to the club's view
 * controller. The block is filled from data handed to UpdateShowInfo, while the detail list reads
 * the club manager itself, one cell per check-in level. The list reloads when the daily bonus
 * state changes and whenever its view is enabled, so a click doesn't have to update the cells
 * itself.
 */
#include "social/club/ClubDailyBonusInfo.h"

#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/SimpleCountDown.h"
#include "social/club/ClubSystemView.h"
#include "social/club/ClubViewController.h"
#include "social/rules/ClubManager.h"
#include "utility/StringUtility.h"
#include "utility/TimeUtility.h"

#include <algorithm>

using namespace engine;

COMPONENT_TYPE(
    ClubDailyBonusInfo,
    FIELD(_normalBlock),
    FIELD(_lockedBlock),
    FIELD(_canCheckIn),
    FIELD(_cannotCheckIn),
    FIELD(_allReached),
    FIELD(_collect),
    FIELD(_progress),
    FIELD(_progressBar),
    FIELD(_progressText),
    FIELD(_days),
    FIELD(_rewards),
    FIELD(_nextDay),
    FIELD(_tipAnchor),
    OPERATION(OnCheckInClick),
    OPERATION(OnCollectClick),
    OPERATION(OnCheckedInClick),
    OPERATION(OnLockedClick),
    OPERATION(OnDetailClick))
COMPONENT_TYPE(ClubDailyDetialView, FIELD(_totalDays), FIELD(_list), FIELD(_itemTemplate), OPERATION(Close))
COMPONENT_TYPE(
    ClubDailyDetialItem,
    FIELD(_description),
    FIELD(_progressText),
    FIELD(_rewards),
    FIELD(_progressBar),
    FIELD(_progress),
    FIELD(_canCollect),
    FIELD(_collected),
    OPERATION(OnCollectClick))

namespace {

// Only the bar is limited, not the text: 9 days of 7 fill it to 1 but read "9/7", while 3 of 7
// fill it to about 0.43. A target of 0 counts as reached and avoids a division by zero.
void ShowProgress(Image& bar, Text& text, int days, int target, const char* unit) {
    bar.fill = target == 0 ? 1 : std::min(static_cast<float>(days) / static_cast<float>(target), 1.0f);
    text.text = std::to_string(days) + "/" + std::to_string(target) + unit;
}

// At 22:30 on the 5th this is 00:00 on the 6th, by the time of NetworkTimeHelper rather than the
// device's own clock.
std::uint64_t GetNextMidnight() {
    const DateTime now = NetworkTimeHelper::Instance().GetNowTime();
    return TimeUtility::ConvertDateToTimeStamp(DayOf(now) + std::chrono::days(1));
}

} // namespace

void ClubDailyBonusInfo::UpdateShowInfo(const ClubDailyBonusUpdateData& data) {
    _lockedBlock->SetActive(data.IsOutClub);
    _normalBlock->SetActive(!data.IsOutClub);

    _canCheckIn->SetActive(data.CanCheckIn);
    // Having checked in today isn't enough for this block: at the last target _allReached takes
    // its place.
    _cannotCheckIn->SetActive(!data.CanCheckIn && !data.NextDayIsMax);
    _allReached->SetActive(data.NextDayIsMax);
    _nextDay->Init(GetNextMidnight());

    _collect->SetActive(data.ShowCollectBtn);
    _progress->SetActive(!data.ShowCollectBtn);
    // Filled even while the collect button hides it, so it is right when it comes back.
    ShowProgress(*_progressBar, *_progressText, data.CheckInDays, data.NextTargetDays, " days");
    _days->text = std::to_string(data.CheckInDays);
    _rewards->text = "+ " + StringUtility::ConvertDigitalIntToString(data.RewardsNumber);
}

void ClubDailyBonusInfo::OnCheckInClick() {
    ClubViewController::Instance().TryCheckIn();
}

void ClubDailyBonusInfo::OnCollectClick() {
    ClubViewController::Instance().TryCollectDailyBonus();
}

void ClubDailyBonusInfo::OnCheckedInClick() {
    ShowTip(ClubManager::Instance().Config().GetCollectedBonusTips());
}

void ClubDailyBonusInfo::OnLockedClick() {
    ShowTip(ClubManager::Instance().Config().GetBuffTips(BuffType::DailyBonus));
}

void ClubDailyBonusInfo::OnDetailClick() {
    // Closing only hides the view, so later clicks find the same one and enable it again.
    if (!_detialView)
        _detialView =
            ClubViewController::Instance().OpenedClub()->PopWindowInClub("Map/ClubSystem/ClubDailyDetial");
    _detialView->SetActive(true);
}

void ClubDailyBonusInfo::ShowTip(const std::string& text) {
    ClubViewController::Instance().OpenedClub()->SetBuffTips(_tipAnchor, text);
}

// --- the list

void ClubDailyDetialView::OnCreate() {
    _totalDays->text = std::to_string(ClubManager::Instance().Config().GetTotalCheckInDays());
    _list->SetSource(this);
    // Connected once, on creation, because the view is reused rather than made anew for each
    // opening.
    ClubViewController::Instance().OnClubDailyBonusStateChange.Add(&*_list, &ListView::Reload);
}

void ClubDailyDetialView::OnEnable() {
    _list->Reload();
}

void ClubDailyDetialView::Close() {
    GetNode().SetActive(false);
}

int ClubDailyDetialView::CellCount() {
    return static_cast<int>(ClubManager::Instance().Config().GetCheckInLevels().size());
}

Node* ClubDailyDetialView::ShowCell(ListView& list, int index) {
    // A cell may have served another index before, so Init has to set every part of it.
    Node* item = list.TakeCell(_itemTemplate);
    item->Get<ClubDailyDetialItem>()->Init(index);
    return item;
}

// The index must be within the check-in levels, as CellCount gives them; it isn't checked here.
void ClubDailyDetialItem::Init(int index) {
    _itmeIndexs = index;
    const ClubManager& club = ClubManager::Instance();
    const int target = club.Config().GetCheckInLevels()[static_cast<std::size_t>(index)];
    // Capped at the target, so that equality below means reached. With 10 days, a target of 7
    // shows "7/7" and can be collected, while a target of 14 shows "10/14".
    const int days = std::min(club.GetCurrentCheckInDays(), target);
    const bool isCollected = std::ranges::count(club.GetCollectedIndexs(), index) > 0;
    _description->text = "CHECK-IN " + StringUtility::CountOf(target, "DAY");
    _rewards->text =
        "X " + StringUtility::ConvertDigitalIntToString(club.Config().GetCheckInRewardsByIndex(index));
    ShowProgress(*_progressBar, *_progressText, days, target, "");
    // As days can't exceed the target, exactly one of these three is active; collected wins over
    // the other two.
    _progress->SetActive(days < target && !isCollected);
    _canCollect->SetActive(days == target && !isCollected);
    _collected->SetActive(isCollected);
}

void ClubDailyDetialItem::OnCollectClick() {
    // Sends the place in the list of levels, not the number of days.
    ClubViewController::Instance().TryCollectDailyBonusById(_itmeIndexs);
}
