/*
 * Builds and takes apart prefixed login ids, and derives the kind of login from the current id in
 * UserDeviceLocalData each time it is asked. Whatever changes that id therefore changes the
 * answers of all the state queries at once. The login workflow state is kept in the same place,
 * and account changes are refused while a round is running.
 */
#include "userdata/UserSocial.h"

#include "events/AccountEvents.h"
#include "framework/TovrelEventManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/DeviceUtility.h"

namespace {

// These are both written into ids and searched for in them, so a changed prefix would no longer
// match ids made before.
constexpr const char *kDeviceIdPrefix = "DeviceID", *kFBIdPrefix = "FB", *kApplePrefix = "AppleUserId";

std::string WithPrefix(const char* prefix, const std::string& id) {
    // "FB" and "123" give "FB_123". An empty id stays empty, so that a bare prefix can't pass for
    // one.
    return id.empty() ? "" : prefix + ("_" + id);
}

const std::string& CurrentId() {
    return UserDeviceLocalData::Instance().GetCurrSocialAppID;
}

} // namespace

std::string UserIDWithPrefix::GetDeviceIDWithPrefix() {
    return WithPrefix(kDeviceIdPrefix, DeviceUtility::GetDeviceId());
}

std::string UserIDWithPrefix::GetFBIDWithPrefix(const std::string& id) {
    return WithPrefix(kFBIdPrefix, id);
}

std::string UserIDWithPrefix::GetAppleIDWithPrefix(const std::string& id) {
    return WithPrefix(kApplePrefix, id);
}

std::string UserIDWithPrefix::GetFBIDNoPrefix() {
    const std::string& id = CurrentId();
    // Takes what follows the last underscore. Without one, npos + 1 is 0 and the whole id is
    // returned.
    return UserLoginStateHelper::IsDeviceLoginState() ? "" : id.substr(id.rfind('_') + 1);
}

std::string UserIDWithPrefix::GetFBIDNoPrefix(const std::string& oldId) {
    return oldId.find("FB_") == oldId.npos ? "" : oldId.substr(oldId.rfind('_') + 1);
}

// In this order: ids that contain more than one of the words have always counted so.
UserSocialState UserLoginStateHelper::GetCurrentSocialLoginState() {
    const std::string& id = CurrentId();
    if (id.find(kDeviceIdPrefix) != id.npos)
        return UserSocialState::Device;
    if (id.find(kFBIdPrefix) != id.npos)
        return UserSocialState::Facebook;
    // An id with none of the words, even an empty one, counts as a guest.
    return id.find(kApplePrefix) != id.npos ? UserSocialState::Apple : UserSocialState::Device;
}

bool UserLoginStateHelper::IsLoginWorkflowStatePending() {
    return UserDeviceLocalData::Instance().LoginWorkflowState == UserLoginWorkflowState::Pending;
}

void UserLoginStateHelper::SetLoginWorkflowState(UserLoginWorkflowState state) {
    UserDeviceLocalData::Instance().LoginWorkflowState = state;
    // The kind of login reported is read from the current id, which must therefore be set before
    // the state becomes OK.
    if (state == UserLoginWorkflowState::OK)
        AnalysisManager::Instance().LoginSuccess(GetCurrentSocialLoginState());
}

bool UserLoginStateHelper::RefuseInRound() {
    const bool isInRound = UserBasicData::Instance().IsInRound;
    // Asking has an effect: the event goes out with every refusal, so this belongs where a change
    // is really about to happen.
    if (isInRound)
        TovrelEventManager::instance().Raise(AccountChangeRefusedEvent());
    return isInRound;
}
