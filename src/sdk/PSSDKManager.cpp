/*
 * Asks for the player's consent status once and turns it into Facebook's data processing options.
 * The reply, a failure and the shortcut without server time each set _haveGotResult, so whoever
 * polls it isn't held up by a silent service.
 */
#include "sdk/PSSDKManager.h"

#include "BuildSettings.h"
#include "engine/core/Json.h"
#include "framework/LogUtility.h"
#include "framework/NetworkTimeHelper.h"
#include "net/NetWorkHelper.h"
#include "sdk/FacebookSDK.h"
#include "utility/DeviceUtility.h"

using engine::Json;

namespace {

constexpr double kTimeLimit = 3; // seconds

// Compared with the number in the reply, so the order must stay: AGREE is 1.
enum AuthStatus { UNKNOW, AGREE, DISAGREE };

} // namespace

void PSSDKManager::Init() {
    // A server that hasn't even told the time by now will say nothing else.
    if (!NetworkTimeHelper::Instance().IsServerTimeGetted()) {
        _haveGotResult = true;
        return;
    }
    _steps.Start(NetWorkHelper::UniversalNetCall(
        kTimeLimit,
        "consent",
        {{"ProductId", BuildSettings::kConsentProductId}, {"PlayerId", DeviceUtility::GetDeviceId()}},
        [this](const Json& answer) { OnRequestAuthSuccess(answer); },
        [this](const Json*) {
            LogUtility::Log("the consent service does not answer");
            _haveGotResult = true;
        }));
}

void PSSDKManager::OnRequestAuthSuccess(const Json& answer) {
    const Json status = answer.value("authCollectionStatus", Json());
    // Without CCPA or a whole number as status, Facebook is told nothing. Status 1 sets LDU; 0 and
    // 2 both set an empty list.
    if (answer.value("privacyPolicy", Json()) == "CCPA" && status.is_number_integer()) {
        if (status == AGREE)
            FacebookSDK::Instance().SetDataProcessingOptions({"LDU"}, /*country=*/0, /*state=*/0);
        else
            FacebookSDK::Instance().SetDataProcessingOptions({});
    }
    // Set last, so that Facebook has its options before the game goes on.
    _haveGotResult = true;
}
