/*
 * Reports logins, logouts and the saving and loading of user data. Apart from LoginSuccess, each
 * method sends one report with a name and at most a few columns. LoginSuccess tells several
 * receivers in turn: a trace for the kind of login, a second trace with the player's state, the
 * attribution service, and then the count of logins, which can lead to a milestone.
 */
#include "cards/rules/CollectCardManager.h"
#include "progress/rules/VIPSystem.h"
#include "sdk/FacebookHelper.h"
#include "sdk/analytics/AnalysisManager.h"
#include "sdk/analytics/AppsFlyerAdapter.h"
#include "sdk/analytics/PolyAnalysisAdapter.h"
#include "sdk/analytics/reports/ReportValues.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserSocial.h"

using std::to_string;
using namespace ReportValues;

namespace {

// Sets a saved state beside the current one: integer0 to integer2 are the caller's level, points
// and credits, integer3 to integer5 the player's level, VIP points and credits at this moment.
// Call it before the saved state replaces the current one, or both halves show the same.
void ReportServerData(const std::string& name, int level, std::int64_t points, std::uint64_t credits) {
    AnalysisManager::Instance().Report(
        name,
        {{"integer0", level},
         {"integer1", points},
         {"integer2", credits},
         {"integer3", static_cast<int>(User().UserLevel().Level)},
         {"integer4", User().VIPPoint()},
         {"integer5", User().Credits()}});
}

void CountLogin() {
    // Comes before the check below, so that the number read there includes this login.
    AddBlockNumber(kLoginTimesOffset, 101);
    if (UserBasicData::Instance().IsNewPlayer) {
        AppsFlyerAdapter::Instance().Registered();
        AnalysisManager::Instance().ReportMilestone("LoginA");
    } else if (GetBlockNumber(kLoginTimesOffset) >= 5) {
        // A count of 4 asks for nothing, 5 and more for LoginB, so later logins ask for it again.
        // While the player is new, the branch above is taken whatever the count.
        AnalysisManager::Instance().ReportMilestone("LoginB");
    }
}

} // namespace

void AnalysisManager::LoginSuccess(UserSocialState state) {
    PolyAnalysisAdapter& traces = PolyAnalysisAdapter::Instance();
    // A state without a case here would get no login trace, but the rest of the method would still
    // run.
    switch (state) {
    case UserSocialState::Device:
        traces.TryGuestLogin(UserId());
        break;
    case UserSocialState::Facebook:
        traces.TryFaceBookLogin(UserId(), FacebookHelper::Token());
        break;
    case UserSocialState::Apple:
        traces.TryAppleLogin(UserId(), IdAt(state));
        break;
    }
    // Numbers go through to_string because the letters of a trace hold texts.
    TrackPolyEvent(
        "T0F",
        {{"U", UserId()},
         {"L", Level()},
         {"V", to_string(VIPSystem::Instance().Level())},
         {"A", to_string(User().Credits())},
         {"B", "0"},
         {"C", UnlockedMachines()},
         {"D", to_string(TotalSpins())},
         {"E", to_string(CollectCardManager::Instance().GetTotalCollectCount())}});
    // Comes before CountLogin, so the attribution service hears of a new player's login before his
    // registration.
    AppsFlyerAdapter::Instance().Login();
    CountLogin();
}

void AnalysisManager::SendStartLoginFacebook() {
    Report("StartLoginFacebook");
}

// Id and email are read from the stored data here, so they must be stored before this is called.
void AnalysisManager::SendLoginFacebookSuccessCallback() {
    Report(
        "LoginFacebookSuccess",
        {{"str0", IdAt(UserSocialState::Facebook)}, {"str1", User().FacebookBindEmail.Get()}});
}

void AnalysisManager::SendLoginFacebookFailCallback() {
    Report("LoginFacebookFail");
}

// The id is read at this moment: call it before the logout clears the stored account, or str0
// loses it.
void AnalysisManager::SendLogoutFacebookCallback() {
    Report("LoginOut_Facebook", {{"str0", IdAt(UserSocialState::Facebook)}});
}

void AnalysisManager::SendStartLoginApple(const std::string& loginType) {
    Report("StartLogin_APPLE_ID", {{"str4", loginType}});
}

void AnalysisManager::SendLoginAppleSuccessCallback() {
    Report("StartLogin_APPLE_ID_Success", {{"str0", IdAt(UserSocialState::Apple)}});
}

// In the Apple reports str0 is kept for the account's id; the reason goes into str4, as the login
// type does at the start.
void AnalysisManager::SendLoginAppleFailCallback(const std::string& reason) {
    Report("StartLogin_APPLE_ID_Fail", {{"str4", reason}});
}

// Sends the logout with the stored Apple id, and no reason.
void AnalysisManager::SendLogoutAppleFailCallback() {
    Report("Qandor_LoginOut_APPLE_ID", {{"str0", IdAt(UserSocialState::Apple)}});
}

// This and the next two differ in the name alone. A column added to ReportServerData reaches all
// three.
void AnalysisManager::OpenLoadServerData(int level, std::int64_t points, std::uint64_t credits) {
    ReportServerData("OpenLoadServerData", level, points, credits);
}

void AnalysisManager::SelectLoadServerData(int level, std::int64_t points, std::uint64_t credits) {
    ReportServerData("SelectLoadServerData", level, points, credits);
}

void AnalysisManager::SelectUseLocalData(int level, std::int64_t points, std::uint64_t credits) {
    ReportServerData("SelectUseLocalData", level, points, credits);
}

// Start and end are separate reports, here and for the fetches below, so a request that gets no
// callback shows as a start without its "Complete".
void AnalysisManager::SendSaveUserDataToServer() {
    Report("SaveUserDataToServer");
}

void AnalysisManager::SendSaveUserDataToServerCallback(const std::string& result) {
    Report("SaveUserDataToServerComplete", {{"str0", result}});
}

void AnalysisManager::SendFetchUserDataFromServer() {
    Report("FetchUserDataFromServer");
}

void AnalysisManager::SendFetchUserDataFromServerCallback(const std::string& result) {
    Report("FetchUserDataFromServerComplete", {{"str0", result}});
}

void AnalysisManager::SendFetchGMUserDataFromServer() {
    Report("FetchGMUserDataFromServer");
}

void AnalysisManager::SendFetchGMUserDataFromServerCallback(const std::string& result) {
    Report("FetchGMUserDataFromServerComplete", {{"str0", result}});
}

// The stored social id and the id in use stand side by side in str1 and str2, where they can be
// compared.
void AnalysisManager::SendOverwriteUserDataError(const std::string& errorInfo) {
    Report(
        "OverwriteUserDataError",
        {{"str0", errorInfo},
         {"str1", UserDeviceLocalData::Instance().GetCurrSocialAppID.Get()},
         {"str2", UserId()}});
}
