#include "shell/account/UserDataAsk.h"

#include "config/LocalizationConfig.h"
#include "config/UserLevelConfig.h"
#include "config/VIPConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "framework/UIUtility.h"
#include "progress/rules/VIPSystem.h"
#include "sdk/analytics/AnalysisManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDataHelper.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(UserDataColumn, FIELD(CoinsText), FIELD(LevelText), FIELD(VipLevelText), FIELD(VipIcon))
COMPONENT_TYPE(
    UserDataAsk,
    FIELD(UseServerText),
    FIELD(UseLocalText),
    OPERATION(SendUseServerMessage),
    OPERATION(SendLocalMessage))
COMPONENT_TYPE(UserDataChooseWarningController, FIELD(_title), OPERATION(YesButtonDown), OPERATION(CloseSelf))
COMPONENT_TYPE(UserDataNotice, FIELD(LevelText), FIELD(CreditsText), FIELD(VipLevelText))

namespace {

std::string VipName(int level) {
    const VIPData* data = VIPConfig::Instance().FindVIPDataByLevel(level);
    return data ? data->VIPLevelName : "";
}

float ProgressOf(const LevelData& level) {
    const int whole = static_cast<int>(level.Level);
    return UserLevelConfig::Instance().GetLevelProgress(whole, level.LevelPoint, /*isOriginal=*/false);
}

using Report = void (AnalysisManager::*)(int level, std::int64_t points, std::uint64_t credits);

void ReportServerData(Report report) {
    const Json& copy = UserDataHelper::Instance().MD5DifferentJsonObject();
    (AnalysisManager::Instance().*
     report)(copy.value("UserLevel", 1), copy.value("VipPoint", 0), copy.value("Credits", std::uint64_t()));
}

void UseServer() {
    ReportServerData(&AnalysisManager::SelectLoadServerData);
    UserDataHelper::Instance().UseServerData();
}

void UseLocal() {
    ReportServerData(&AnalysisManager::SelectUseLocalData);
    UserDataHelper::Instance().UseLocal();
}

} // namespace

void UserDataColumn::ShowText(std::uint64_t coins, int vipLevel, const LevelData& level, float progress) {
    CoinsText->text = StringUtility::FormatNumberString(coins, /*addComma=*/true, /*useMillion=*/true);
    VipLevelText->text = VipName(vipLevel);
    VipIcon->sprite = VIPConfig::_imageDirPath + VipName(vipLevel);
    LevelText->text = "Level " + std::to_string(static_cast<int>(level.Level)) + "  " +
        std::to_string(static_cast<int>(progress * 100)) + "%";
}

void UserDataAsk::OnEnable() {
    const Json& copy = UserDataHelper::Instance().MD5DifferentJsonObject();
    if (copy.is_null())
        return;
    ReportServerData(&AnalysisManager::OpenLoadServerData);
    _level = {copy.value("UserLevel", 1.0f), copy.value("UserLevelPoint", 0.0f)};
    UseServerText->ShowText(
        copy.value("Credits", std::uint64_t()),
        VIPConfig::Instance().GetPointAboutVIPLevel(copy.value("VipPoint", 0)),
        _level,
        copy.value("UserLevelProgress", ProgressOf(_level)));
    const LevelData& local = UserBasicData::Instance().UserLevel();
    UseLocalText->ShowText(
        CreditsManager::Instance().Credits(), VIPSystem::Instance().Level(), local, ProgressOf(local));
}

void UserDataAsk::OnDisable() {
    if (_warning)
        _warning->Destroy();
}

void UserDataAsk::SendUseServerMessage() {
    AskAgain(UserBasicData::Instance().UserLevel() > _level, UseServer);
}

void UserDataAsk::SendLocalMessage() {
    AskAgain(UserBasicData::Instance().UserLevel() < _level, UseLocal);
}

void UserDataAsk::AskAgain(bool isHigher, void (*choose)()) {
    if (!isHigher) {
        choose();
        return;
    }
    _warning = UIUtility::CreateObj("Common/UserDataChooseWarningUI");
    _warning->Get<UserDataChooseWarningController>()->Init(choose);
}

void UserDataChooseWarningController::Init(void (*yesCallback)()) {
    _yesCallback = yesCallback;
    _title->text = LocalizationConfig::Instance().GetValue("userData_chooseWarning");
}

void UserDataChooseWarningController::YesButtonDown() {
    _yesCallback();
    CloseSelf();
}

void UserDataChooseWarningController::CloseSelf() {
    GetNode().Destroy();
}

void UserDataNotice::OnEnable() {
    LevelText->text = std::to_string(static_cast<int>(UserBasicData::Instance().UserLevel().Level));
    CreditsText->text = StringUtility::FormatNumberWithKM(CreditsManager::Instance().Credits());
    VipLevelText->text = VipName(VIPSystem::Instance().Level());
}
