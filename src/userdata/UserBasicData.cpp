#include "userdata/UserBasicData.h"

#include "core/spin/CoreConfig.h"
#include "framework/NetworkTimeHelper.h"
#include "userdata/UserMachineData.h"

UserBasicData::UserBasicData()
    : UserDataBase(Name),
      LastHourBonusDateTime(
          *this, "LastBonusDay", NetworkTimeHelper::Instance().GetNowTime() - std::chrono::hours(12)),
      _credits(*this, "Credits", CoreConfig::Instance().MiscConfig().InitCredits) {
    Load();
}

std::string UserBasicData::PartnerFileName() const {
    return UserMachineData::Name;
}

void UserBasicData::Save() {
    SaveTogether(*this, UserMachineData::Instance());
}

void UserBasicData::SetCredits(std::uint64_t amount, bool save) {
    _credits = amount;
    if (save)
        Save();
}

void UserBasicData::SetUserLevelData(const LevelData& level, bool save) {
    _userLevel = level;
    if (save)
        Save();
}

void UserBasicData::SetVIPPoint(int points, bool save) {
    _vipPoint = points;
    if (save)
        Save();
}

void UserBasicData::UpdateSpinDays() {
    const DateTime now = NetworkTimeHelper::Instance().GetNowTime();
    if (DayOf(LastSpinDate) == DayOf(now))
        return;
    LastSpinDate = now;
    ++*SpinDays;
}
