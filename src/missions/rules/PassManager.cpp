#include "missions/rules/PassManager.h"

#include "activities/rules/ActivityManager.h"
#include "assets/ActivityAssetManager.h"
#include "framework/NetworkTimeHelper.h"
#include "missions/rules/MissionManager.h"
#include "progress/rules/UserLevelSystem.h"
#include "userdata/UserBasicData.h"

void PassManager::LoadConfig(const std::string& bundle) {
    RemoteAssetManager& assets = RemoteAssetManager::Instance();
    _passStageSheet = assets.LoadAssetFromAssetBundle<PassStageSheet>(bundle, "NewMissionSetting_PassStage");
    _passExtraTargetSheet =
        assets.LoadAssetFromAssetBundle<PassExtraTargetSheet>(bundle, "NewMissionSetting_PassExtraTarget");
    CheckPassStage();
}

void PassManager::CheckPassStage() {
    constexpr std::chrono::days kLately(30);
    if (_passStageSheet) {
        for (const PassStageData& stage : _passStageSheet->DataArray) {
            if (stage.PlayerLevel <= UserLevelSystem::Instance().Level())
                _fakePassStage = stage.Stage;
        }
    }
    const auto& payments = *UserBasicData::Instance().PayRecords; // by their time
    const bool hasPaid =
        !payments.empty() && payments.rbegin()->first + kLately >= NetworkTimeHelper::Instance().GetNowTime();
    _passStage = hasPaid ? _fakePassStage : 1;
}

const PassStageData* PassManager::GetPassStageData(int stage) const {
    const bool isThere = _passStageSheet && stage >= 1 && stage <= std::ssize(_passStageSheet->DataArray);
    return isThere ? &_passStageSheet->DataArray[stage - 1] : nullptr;
}

bool PassManager::IsPassOpen() const {
    return MissionManager::Instance().Inited() &&
        ActivityManager::Instance().IsActivityOpen(ActivityType::Pass);
}

int PassManager::PassLevel() const {
    return UserBasicData::Instance().PassLevel;
}
