#include "activities/rules/PassActivity.h"

#include "missions/rules/MissionManager.h"
#include "missions/rules/PassManager.h"
#include "userdata/UserBasicData.h"

bool PassActivity::OpenActivity() {
    if (!MissionManager::Instance().Inited())
        return false;
    MissionActivity::OpenActivity();
    PassManager::Instance().OnSeasonOpen();
    return true;
}

void PassActivity::CloseActivity() {
    MissionActivity::CloseActivity();
    MissionManager::Instance().RenewAvailableRewardCount(MissionFreshType::Pass);
    PassManager::Instance().CheckLastPassFinalReward();
}

// A season that was settled is over, even if its row has got a later end.
bool PassActivity::IsFirstOpen() const {
    const UserBasicData& records = UserBasicData::Instance();
    return records.PassActivityId != ActivityData.ID ||
        records.PassActiveStartTimeStamp < static_cast<std::uint64_t>(ActivityData.StartDate);
}

void PassActivity::FreshData() {
    PassManager::Instance().ResetPassActivity(ActivityData);
}
