#include "userdata/UserDeviceLocalData.h"

#include "framework/NetworkTimeHelper.h"
#include "userdata/SavedValues.h"
#include "userdata/UserBasicData.h"

#include <algorithm>

namespace {

bool AddOnce(std::vector<int>& list, int value) {
    if (std::ranges::find(list, value) != list.end())
        return false;
    list.push_back(value);
    return true;
}

} // namespace

UserDeviceLocalData::UserDeviceLocalData() : UserDataBase("UserDeviceLocalData") {
    Open();
}

SavedAtOnce<int>& UserDeviceLocalData::WatchTime() {
    return UserBasicData::Instance().IsPayUser() ? _payUserAdsWatchTime : _freeUserAdsWatchTime;
}

void UserDeviceLocalData::AddMiningGotPosition(int position) {
    if (AddOnce(*MiningGotPositions, position))
        Save();
}

void UserDeviceLocalData::ClearMiningGotPosition() {
    MiningGotPositions->clear();
    Save();
}

void UserDeviceLocalData::AddNotifyID(int id, bool save) {
    if (AddOnce(*NotifyIDs, id) && save)
        Save();
}

void UserDeviceLocalData::ClearNotifyID() {
    NotifyIDs->clear();
    Save();
}

void UserDeviceLocalData::RefreshIsFirstLoginToday() {
    IsFirstLoginToday = DayOf(LastLoginTime) < DayOf(NetworkTimeHelper::Instance().GetNowTime());
}

void UserDeviceLocalData::ResetDailyFriendGiftNum() {
    if (DayOf(LastLoginTime) >= DayOf(NetworkTimeHelper::Instance().GetNowTime()))
        return;
    for (SavedAtOnce<int>* count :
         {&FriendCollectGiftNum,
          &FriendSendGiftNum,
          &FriendCollectCreditsDailySum,
          &FriendSendCreditsDailySum})
        **count = 0;
}
