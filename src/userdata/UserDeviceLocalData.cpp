#include "userdata/UserDeviceLocalData.h"

#include "framework/NetworkTimeHelper.h"
#include "userdata/SavedValues.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDataFileController.h"

#include <algorithm>

namespace {

bool AddOnce(std::vector<int>& list, int value) {
    if (std::ranges::find(list, value) != list.end())
        return false;
    list.push_back(value);
    return true;
}

} // namespace

void to_json(engine::Json& json, const TournamentScoreInfor& score) {
    json = {{"WriteTime", score.WriteTime}, {"LastTime", score.LastTime}, {"AllScore", score.AllScore}};
}

void from_json(const engine::Json& json, TournamentScoreInfor& score) {
    score = {json.at("WriteTime"), json.at("LastTime"), json.at("AllScore")};
}

UserDeviceLocalData::UserDeviceLocalData() : UserDataBase("UserDeviceLocalData") {
    UserDataFileController::FinishDeletion(); // this record is loaded first: the others' names depend on it
    Open();
}

// Until the server has told the time the counts stay: a wrong clock brings no new day. Nor does a day that
// comes again in another time zone.
SavedAtOnce<int>& UserDeviceLocalData::Today(SavedAtOnce<int>& count) {
    const NetworkTimeHelper& time = NetworkTimeHelper::Instance();
    if (time.IsServerTimeGetted() && DayOf(_dayOfCounts) < DayOf(time.GetNowTime())) {
        _dayOfCounts = time.GetNowTime();
        ResetRewardAdsWatchTime();
        ResetDailyFriendGiftNum();
        Save();
    }
    return count;
}

SavedAtOnce<int>& UserDeviceLocalData::WatchTime() {
    return Today(UserBasicData::Instance().IsPayUser() ? _payUserAdsWatchTime : _freeUserAdsWatchTime);
}

void UserDeviceLocalData::ResetRewardAdsWatchTime() {
    *_payUserAdsWatchTime = *_freeUserAdsWatchTime = *_rewardADSVedioPlayTime = 0;
}

void UserDeviceLocalData::ResetDailyFriendGiftNum() {
    *_friendCollectGiftNum = *_friendSendGiftNum = 0;
    *_friendCollectCreditsDailySum = *_friendSendCreditsDailySum = 0;
}

std::uint64_t UserDeviceLocalData::GetLastActiveWindowPopTimeStamp(ActivityType type) const {
    const auto stamp = LastPopActiveWindowTimeStamp->find(type);
    return stamp == LastPopActiveWindowTimeStamp->end() ? 0 : stamp->second;
}

void UserDeviceLocalData::SetIAPData(IAPData data) {
    if (data.UpdateTime == DateTime())
        data.UpdateTime = NetworkTimeHelper::Instance().GetNowTime();
    (*VerityIAPDic)[data.PurchaseKey] = std::move(data);
    Save();
}

void UserDeviceLocalData::RemoveIAPData(const std::string& key) {
    VerityIAPDic->erase(key);
    Save();
}

void UserDeviceLocalData::SetIAPState(const std::string& key, IAPData::IAPState state) {
    const auto data = VerityIAPDic->find(key);
    if (data == VerityIAPDic->end())
        return;
    data->second.State = state;
    data->second.UpdateTime = NetworkTimeHelper::Instance().GetNowTime();
    Save();
}

IAPData::IAPState UserDeviceLocalData::GetIAPState(const std::string& key) const {
    const auto data = VerityIAPDic->find(key);
    return data == VerityIAPDic->end() ? IAPData::IAPState::End : data->second.State;
}

void UserDeviceLocalData::SetFriendDataList(const std::map<std::string, FriendData>& friends) {
    for (const auto& [id, news] : friends) {
        const auto [known, isNew] = Friends->emplace(id, news);
        known->second.Level = news.Level;
        if (news.LastSendTime != DateTime())
            known->second.LastSendTime = news.LastSendTime;
    }
    Save();
}

const FriendData* UserDeviceLocalData::GetFriendData(const std::string& udid) const {
    const auto found = Friends->find(udid);
    return found == Friends->end() ? nullptr : &found->second;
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

float UserDeviceLocalData::TakeTotalPayAmount() {
    return TakeObsolete<float>("TotalPayAmount").value_or(0);
}

void UserDeviceLocalData::RefreshIsFirstLoginToday() {
    IsFirstLoginToday = DayOf(LastLoginTime) < DayOf(NetworkTimeHelper::Instance().GetNowTime());
}
