/*
 * Pays the bonus for a first login with Facebook or Apple. Init listens for two events and also
 * tries at once; all three ways lead to PayWhatIsDue. That method looks only at the current state,
 * not at the event, so it may be called too often without paying twice.
 */
#include "sdk/LoginBonus.h"

#include "core/features/RTPCtrlManager.h"
#include "core/spin/CoreConfig.h"
#include "core/spin/LuckyConfig.h"
#include "events/AccountEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "sdk/IdentityProvider.h"
#include "sdk/analytics/AnalysisManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserSocial.h"

void LoginBonus::Init() {
    TovrelEventManager::instance().AddListener(this, &LoginBonus::OnLogin);
    TovrelEventManager::instance().AddListener(this, &LoginBonus::OnChoice);
    PayWhatIsDue();
}

void LoginBonus::PayWhatIsDue() {
    UserBasicData& user = UserBasicData::Instance();
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    const UserSocialState service = UserLoginStateHelper::GetCurrentSocialLoginState();
    const bool isFirst = service == UserSocialState::Facebook ? user.IsFirstLoadingFaceBook
        : service == UserSocialState::Apple                   ? user.IsFirstLoginApple
                                                              : false;
    // Nothing has been changed up to here, so the first-login flag stays set and a later event or
    // start tries again.
    if (!isFirst || UserLoginStateHelper::IsLoginWorkflowStatePending() || device.ShouldHandleUserDataLoss)
        return;
    const LuckyConfig& config = CoreConfig::Instance().LuckyConfig();
    {
        // Flag, coins and luck belong in one save, hence save=false in both calls. Saved one by
        // one, a game killed in between could pay twice or lose part of the bonus.
        const SaveOnce once;
        if (service == UserSocialState::Facebook)
            user.IsFirstLoadingFaceBook = false;
        else
            user.IsFirstLoginApple = false;
        CreditsManager::Instance().AddCredits(
            config.FaceBookLoginAddCoins, CreditsChangeSource::ConnectFacebookBonus, /*save=*/false);
        RTPCtrlManager::Instance().AddLucky(config.FaceBookLoginLongLuck, /*save=*/false);
    }
    AnalysisManager& reports = AnalysisManager::Instance();
    const Identity* identity = IdentityProvider::Instance().Find(service);
    // The payment doesn't depend on the identity: without one the report just carries an empty id.
    const std::string id = identity ? identity->Id : "";
    if (service == UserSocialState::Facebook) {
        device.FirstBindFacebookTime = NetworkTimeHelper::Instance().GetNowTime();
        reports.GetFacebookBonus(id, config.FaceBookLoginAddCoins, config.FaceBookLoginLongLuck);
    } else {
        reports.GetAppleBonus(id, config.FaceBookLoginAddCoins, config.FaceBookLoginLongLuck);
    }
    // Raised last, so listeners find the coins and luck already added.
    TovrelEventManager::instance().Raise(LoginBonusEvent{service});
}
