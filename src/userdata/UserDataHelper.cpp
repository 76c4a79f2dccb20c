#include "userdata/UserDataHelper.h"

#include "core/spin/PlayedMachine.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/net/WebRequest.h"
#include "events/AccountEvents.h"
#include "events/CreditsEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/PlatformManager.h"
#include "framework/TovrelEventManager.h"
#include "net/NetWorkHelper.h"
#include "net/ServerConfig.h"
#include "sdk/AppleLoginHelper.h"
#include "sdk/FacebookHelper.h"
#include "sdk/FireBaseAdapter.h"
#include "sdk/analytics/AnalysisManager.h"
#include "userdata/ArchiveMembers.h"
#include "userdata/ServerCopy.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserBasicDataJSON.h"
#include "userdata/UserDataFileController.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"
#include "userdata/UserMachineDataJSON.h"
#include "utility/BuildUtility.h"
#include "utility/DeviceUtility.h"
#include "utility/EncryptUtility.h"

using namespace engine;

COMPONENT_TYPE(UserDataHelper)

namespace {

constexpr double kTimeLimit = 15;      // seconds of play
constexpr double kLogoutTimeLimit = 3; // for the guest's own data; later the next upload settles the rest
constexpr double kGiftDelay = 2;       // seconds in which several gifts share an upload

void Tell(UserDataServerEvent::ShowUI state) {
    TovrelEventManager::instance().Raise(UserDataServerEvent{state, UserSocialState::Device});
}

// What every request about an account carries.
Json MakeEnvelope(const std::string& udid, const std::string& token) {
    return {{"ProjectName", BuildUtility::GetProjectName()}, {"UDID", udid}, {"Token", token}};
}

Json MakeEnvelope() {
    const UserBasicData& user = UserBasicData::Instance();
    return MakeEnvelope(user.UDID, user.ServerToken());
}

// And one that brings the player's data, or none, to "user_data/save".
Json MakeSaveEnvelope(bool isForced, const std::string& md5) {
    Json body = MakeEnvelope();
    body["DeviceId"] = DeviceUtility::GetDeviceId();
    body["DebugPlatform"] = PlatformManager::GetPlatformString();
    body["IsForce"] = isForced ? 1 : 0;
    body["Md5"] = md5;
    return body;
}

bool IsError(const Json& reply, ServerErrorCode error) {
    return reply.is_object() && reply["error"].get<int>() == static_cast<int>(error);
}

// For analytics.
std::string ResultOfSave(const Json& reply) {
    if (!reply.is_object())
        return "http error";
    const auto error = static_cast<ServerErrorCode>(reply["error"].get<int>());
    if (error == ServerErrorCode::ok)
        return "success";
    return error == ServerErrorCode::userDataConflict ? "conflict"
                                                      : "error_code:" + std::string(NameOf(error));
}

bool IsLikeOurs(const Json& copy) {
    Json ours = UserBasicDataJSON::CreatDataDic();
    for (const char* member : {"Md5", "LastMd5", "DeviceId"})
        ours[member] = "";
    ours["GiftNumber"] = 0;
    for (const auto& [name, value] : ours.items()) {
        if (copy.contains(name) && copy.at(name).type_name() != std::string_view(value.type_name()))
            return false;
    }
    return true;
}

// What comes with such a reply; null if it is another, or has nothing that makes sense.
Json DataOf(const Json& reply, ServerErrorCode error) {
    const Json data = IsError(reply, error) ? reply.value("data", Json()) : Json();
    return data.is_object() && IsLikeOurs(data) ? data : Json();
}

Json CreateUserDataDic() {
    Json copy = UserBasicDataJSON::CreatDataDic();
    copy["MachineData"] = ""; // has become the next member
    copy["MachineDataV2"] = UserMachineDataJSON::CreatDataDicJSON();
    return copy;
}

// What a new player's copy would be. The records are loaded as those of a player whom nobody knows, and then
// again as they were.
Json CreateNewPlayerDic() {
    std::string& login = *UserDeviceLocalData::Instance().GetCurrSocialAppID;
    UserDataFileController::SaveAllFile();
    const std::string current =
        std::exchange(login, UserIDWithPrefix::GetFBIDWithPrefix("none")); // which has no files
    UserBasicData::Instance().Load();
    UserMachineData::Instance().Load();
    // The server may then give it to a new game on this device without a question.
    *UserBasicData::Instance().DeviceIdHistory = DeviceUtility::GetDeviceId();
    Json copy = CreateUserDataDic();
    login = current;
    UserDataFileController::LoadAllFile();
    return copy;
}

std::string DictionaryJSONGetMD5(const Json& copy) {
    return EncryptUtility::GetMd5Text(archive::Write(copy));
}

// The devices that have used the account.
std::string DeviceHistoryOf(const Json& copy) {
    const Json history = ServerCopy::MiscOf(copy, "DeviceIdHistory");
    return history.is_string() ? history.get<std::string>() : "";
}

void AddToDeviceHistory(const std::string& device) {
    SavedAtOnce<std::string>& history = UserBasicData::Instance().DeviceIdHistory;
    if (history->find(device) == std::string::npos)
        history = history.Get() + "," + device;
}

void MergeDeviceIDHistory(const Json& copy) {
    std::istringstream devices(DeviceHistoryOf(copy));
    for (std::string device; std::getline(devices, device, ',');)
        AddToDeviceHistory(device);
}

// Of a guest whom the server still knows under the old one.
bool HasNewDeviceId() {
    const std::string& current = UserDeviceLocalData::Instance().GetCurrSocialAppID;
    return UserLoginStateHelper::IsDeviceLoginState() && !UserBasicData::Instance().UDID->empty() &&
        !current.empty() && current != UserIDWithPrefix::GetDeviceIDWithPrefix();
}

// This device has sent it, and only the reply was lost. What is missing here was never saved here.
bool IsLastUpload(const Json& copy) {
    return !copy.is_null() && copy.value("DeviceId", "") == DeviceUtility::GetDeviceId() &&
        copy.value("LastMd5", "") == UserBasicData::Instance().LastArchiveMD5.Get() &&
        ServerCopy::IsLocalDataNewer(copy) && !ServerCopy::HasOlderDataWon(copy);
}

// What the next upload brings; null if the server has it already.
Json MakeUpload(bool isForced) {
    Json body = CreateUserDataDic();
    const std::string md5 = DictionaryJSONGetMD5(body), last = UserBasicData::Instance().LastArchiveMD5;
    if (last == md5)
        return Json();
    body.update(MakeSaveEnvelope(isForced, md5));
    if (!last.empty())
        body["LastMd5"] = last;
    return body;
}

// In this order: what was lost is looked for again as long as the login hasn't come to its end.
void EndLogin() {
    UserDeviceLocalData::Instance().ShouldHandleUserDataLoss = false;
    UserLoginStateHelper::SetLoginWorkflowState(UserLoginWorkflowState::OK);
}

void LogOut(UserSocialState state, bool showTips) {
    if (state == UserSocialState::Facebook)
        FacebookHelper::Instance().LogoutFB(showTips);
    else if (state == UserSocialState::Apple)
        AppleLoginHelper::Instance().LogoutApple(showTips);
}

// Until then the login settles what the server has.
bool HasStarted() {
    return World::Current().scenes.Name() != "StartLoading" &&
        !UserLoginStateHelper::IsLoginWorkflowStatePending();
}

// The player has only played on since this device had it from the server, or sent it.
bool IsLastKnown(const Json& copy) {
    const std::string& last = UserBasicData::Instance().LastArchiveMD5;
    return !last.empty() && copy.value("Md5", "") == last;
}

} // namespace

// Null without a reply that makes sense.
Pending<Json> UserDataHelper::Ask(const std::string& route, const Json& body, bool compress) {
    Pending<Json> reply;
    Start(NetWorkHelper::UniversalNetCall(
        kTimeLimit,
        route,
        body,
        [this, reply](const Json& json) { Answer(reply, json); },
        [this, reply](const Json* json) { Answer(reply, json ? *json : Json()); },
        compress));
    return reply;
}

// What a reply changes must not meet half of a round.
void UserDataHelper::Answer(Pending<Json> reply, const Json& json) {
    if (UserBasicData::Instance().IsInRound)
        Start(AnswerAfterRound(reply, json));
    else
        reply.Complete(json);
}

Step UserDataHelper::AnswerAfterRound(Pending<Json> reply, Json json) {
    co_await Until([] { return !UserBasicData::Instance().IsInRound; });
    reply.Complete(std::move(json));
}

void UserDataHelper::OnCreate() {
    TovrelEventManager::instance().AddListener(this, &UserDataHelper::OnSaveAsked);
    TovrelEventManager::instance().AddListener(this, &UserDataHelper::OnOutOfCredits);
    TovrelEventManager::instance().AddListener(this, &UserDataHelper::OnGift);
    World::Current().input.onPause.Add(this, &UserDataHelper::OnPause);
}

// --- starting

void UserDataHelper::InitUserData() {
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    UserBasicData& user = UserBasicData::Instance();
    const DateTime now = NetworkTimeHelper::Instance().GetNowTime();
    if (device.IsFirstEnterGame && device.IsNewGame) {
        device.FirstEnterGameTime = now;
        AnalysisManager::Instance().TrackInstall();
    }
    device.RefreshIsFirstLoginToday();
    device.LastLoginTime = now;

    if (HasNewDeviceId())
        Start(HandleDeviceIdChangeCoroutine());
    user.LoginTimes = user.LoginTimes + 1;
}

// The device goes by its old id until the server knows the new one; if that fails, the next start tries
// again.
Step UserDataHelper::HandleDeviceIdChangeCoroutine() {
    const std::string id = UserIDWithPrefix::GetDeviceIDWithPrefix();
    LogInfo("the device has a new id: ", id);
    co_await Until(
        [] { return NetWorkHelper::NetworkCanReach() && UserLoginStateHelper::IsDeviceLoginState(); });
    Json body = MakeEnvelope();
    body["DeviceId"] = DeviceUtility::GetDeviceId();
    const Json reply = co_await Ask("user_data/bind_device_id", body);
    if (!IsError(reply, ServerErrorCode::ok) || !UserLoginStateHelper::IsDeviceLoginState())
        co_return;
    UserDeviceLocalData::Instance().GetCurrSocialAppID = id;
    co_await SaveUserDataToServerCoroutine(/*isForceUpload=*/true, {});
}

void UserDataHelper::HandleLocalNewUserGameData() {
    UserBasicData& user = UserBasicData::Instance();
    if (_hasRemoteData || !user.IsNewPlayer)
        return;
    user.RegistrationTime = NetworkTimeHelper::Instance().GetNowTime();
    user.RegisterVersion = BuildUtility::GetBundleVersion();
    AnalysisManager::Instance().FirstOpenGame();
}

// --- logging in

void UserDataHelper::UserSocialLogin(
    UserSocialState state, const std::string& socialId, const std::string& proof) {
    const bool isLoggedIn = UserDeviceLocalData::Instance().GetCurrSocialAppID == socialId &&
        !UserBasicData::Instance().UDID->empty() && !UserLoginStateHelper::IsLoginWorkflowStatePending();
    TovrelEventManager::instance().Raise(UserLoginOrRegisterEvent{socialId, state});
    if (isLoggedIn) {
        HandleUserLoginSuccess();
        return;
    }
    _login.Stop();
    _login = Start(UserSocialLoginCoroutine(state, socialId, proof));
}

Step UserDataHelper::UserSocialLoginCoroutine(
    UserSocialState state, std::string socialId, std::string proof) {
    UserBasicData& user = UserBasicData::Instance();
    Json body{{"ProjectName", BuildUtility::GetProjectName()}, {"SocialId", socialId}};
    if (!proof.empty())
        body["Proof"] = proof;
    if (state == UserSocialState::Facebook && !user.UDID->empty()) {
        body["OldUID"] = user.UDID.Get();
        body["Token"] = user.ServerToken();
    }
    // The last run has not come to the end of this login. Without an answer the next one tries again.
    const UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    const bool isResumed = state != UserSocialState::Device && device.GetCurrSocialAppID == socialId &&
        !device.ShouldHandleUserDataLoss;
    Tell(UserDataServerEvent::ShowUI::Loading);
    // What a guest has won goes on in a new account. The server has to know it from him, or it would pass for
    // something that only he has when he comes back.
    if (HasStarted())
        co_await SaveUserDataToServerCoroutine(/*isForceUpload=*/false, {});
    UserLoginStateHelper::SetLoginWorkflowState(UserLoginWorkflowState::Pending);
    if (state == UserSocialState::Device) {
        co_await Until([] { return !HasNewDeviceId(); }); // or the server would make a second account
        ChangeAccount(socialId);                          // a guest is one whatever the server says
    }
    const Json reply = co_await Ask("register_uid", body);
    if (isResumed && reply.is_null()) {
        Tell(UserDataServerEvent::ShowUI::Error);
        co_return;
    }
    const bool isAccepted = IsError(reply, ServerErrorCode::ok);
    const Json id = isAccepted ? reply.value("UDID", Json()) : Json();
    const Json token = isAccepted ? reply.value("Token", Json()) : Json();
    if (!id.is_string() || !token.is_string()) {
        HandleUserLoginFail(state);
        co_return;
    }
    _hasRemoteData = reply.value("BindUserData", Json()) != true;
    Json copy;
    if (_hasRemoteData) {
        const Json envelope = MakeEnvelope(id, token);
        AnalysisManager::Instance().SendFetchUserDataFromServer();
        const Json data = co_await Ask("user_data/fetch", envelope, /*compress=*/true);
        copy = DataOf(data, ServerErrorCode::ok);
        AnalysisManager::Instance().SendFetchUserDataFromServerCallback(
            !copy.is_null()                          ? "success"
                : IsError(data, ServerErrorCode::ok) ? "null json"
                                                     : "error");
        // An account without data is one whose first login was cut off before it had saved anything.
        _hasRemoteData = !IsError(data, ServerErrorCode::ok) || data.contains("data");
        if (isResumed && data.is_null()) {
            Tell(UserDataServerEvent::ShowUI::Error);
            co_return;
        }
        if (_hasRemoteData && copy.is_null()) {
            HandleUserLoginFail(state);
            co_return;
        }
    }

    // Not before: a guest who can't log in plays on, and logs in later with what was won until then.
    const auto setIds = [&] {
        if (user.UDID.Get() != id) {
            user.LastArchives = {};
            if (_hasRemoteData)
                user.MailInforList = {}; // the account has a mailbox of its own
        }
        user.SetServerToken(token);
        *user.UDID = id.get<std::string>();
    };
    if (!ChangeAccount(socialId, setIds)) {
        HandleUserLoginFail(state);
        co_return;
    }
    setIds(); // the account may have had files with others
    FireBaseAdapter::Instance().SetUDID();
    user.Save();
    if (_hasRemoteData)
        HandleOldUserLogin(state, copy, isResumed);
    else
        co_await HandleNewUserLogin();
}

// A new account goes on with what the guest has, under ids of its own. Whenever the game is killed, it starts
// again with the old account or with the new one, and each has its own ids and all of its data.
bool UserDataHelper::ChangeAccount(const std::string& socialId, const Callback<>& setIds) {
    SavedAtOnce<std::string>& currentId = UserDeviceLocalData::Instance().GetCurrSocialAppID;
    if (currentId == socialId)
        return true;
    UserDataFileController::SaveAllFile(); // still under the name of the old account
    // It names the files from now on, but the device's own record says so last.
    const std::string before = std::exchange(*currentId, socialId);
    bool canChange = true;
    if (setIds) {
        setIds();
        canChange = UserDataFileController::CreateSocialIDUserDataFile();
    }
    if (canChange)
        currentId.Set(socialId, /*save=*/true);
    else
        *currentId = before;
    UserDataFileController::LoadAllFile();
    return canChange;
}

Step UserDataHelper::HandleNewUserLogin() {
    AddToDeviceHistory(
        DeviceUtility::GetDeviceId()); // or a lost reply would make it a stranger to its own data
    co_await SaveUserDataToServerCoroutine(/*isForceUpload=*/true, {});
    HandleUserLoginSuccess();
}

void UserDataHelper::HandleOldUserLogin(UserSocialState state, const Json& copy, bool isResumed) {
    UserBasicData::Instance().IsNewPlayer = false;
    const UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    // A game whose login was cut off has already been played.
    if (copy.value("Md5", "") == DictionaryJSONGetMD5(CreateUserDataDic()) ||
        (device.IsNewGame && IsLastUpload(copy)) || ((device.IsNewGame || isResumed) && IsLastKnown(copy))) {
        HandleUserLoginSuccess();
        return;
    }
    _serverCopy = copy;
    MergeDeviceIDHistory(copy);
    // A new game has nothing to lose, unless its player has been in this account before.
    const bool hasPlayed = !device.IsNewGame || !UserBasicData::Instance().LastArchives->empty();
    if (hasPlayed && !device.ShouldHandleUserDataLoss)
        UserDataConflictHandler();
    else if (GetServerDataToOverlayUserData()) {
        AnalysisManager::Instance().TouristLoginOrOverallInstall();
        HandleUserLoginSuccess();
    } else {
        HandleUserLoginFail(state);
    }
}

void UserDataHelper::HandleUserLoginSuccess() {
    EndLogin();
    Tell(UserDataServerEvent::ShowUI::Success);
}

void UserDataHelper::HandleUserLoginFail(UserSocialState state) {
    Tell(UserDataServerEvent::ShowUI::Error);
    LogOut(state, /*showTips=*/false);
    // Past the helper, which would report a login.
    UserDeviceLocalData::Instance().LoginWorkflowState = UserLoginWorkflowState::OK;
}

void UserDataHelper::TryLogOutSocialApp() {
    LogOut(UserLoginStateHelper::GetCurrentSocialLoginState(), /*showTips=*/false);
}

void UserDataHelper::LeaveSocialApp() {
    if (!UserLoginStateHelper::RefuseInRound())
        Start(LeaveSocialAppCoroutine());
}

Step UserDataHelper::LeaveSocialAppCoroutine() {
    Tell(UserDataServerEvent::ShowUI::Leaving);
    _isLeaving = true;
    co_await SaveUserDataToServerCoroutine(/*isForceUpload=*/false, {});
    LogOut(UserLoginStateHelper::GetCurrentSocialLoginState(), /*showTips=*/true);
    // The account that he has left may have been made of the guest's own. Then he goes on with what it has by
    // now, before he plays with his older data: only one of the two could be kept. He has just seen it all,
    // so that nobody welcomes him back.
    const Pending<Json> reply = Ask("user_data/fetch", MakeEnvelope(), /*compress=*/true);
    const double end = World::Current().clock.Time() + kLogoutTimeLimit;
    co_await Until([&] { return reply.IsComplete() || World::Current().clock.Time() > end; });
    _isLeaving = false;
    Tell(UserDataServerEvent::ShowUI::NoOne);
    const Json copy = reply.IsComplete() ? DataOf(reply.Value(), ServerErrorCode::ok) : Json();
    if (!copy.is_null() && !IsLastKnown(copy)) {
        _serverCopy = copy;
        SettleConflict();
    }
}

void UserDataHelper::UserSocialLogoutCallback() {
    ChangeAccount(UserIDWithPrefix::GetDeviceIDWithPrefix());
}

// --- the server's copy

void UserDataHelper::SaveUserDataToServer(bool isForceUpload, Callback<bool> onFinish) {
    Start(SaveUserDataToServerCoroutine(isForceUpload, std::move(onFinish)));
}

Step UserDataHelper::SaveUserDataToServerCoroutine(bool isForceUpload, Callback<bool> onFinish) {
    if (isForceUpload)
        Tell(UserDataServerEvent::ShowUI::NoOne); // before it waits: a notice may follow
    // The next one must know what the last has left there. In the middle of a round its bet is gone, but
    // nothing won: if the game is killed then, that copy would pass for the newer one.
    co_await Until([this] { return CanUpload(); });
    co_await Upload(isForceUpload, std::move(onFinish));
}

bool UserDataHelper::CanUpload() const {
    return _upload.expired() && !UserBasicData::Instance().IsInRound;
}

Step UserDataHelper::Upload(bool isForceUpload, Callback<bool> onFinish) {
    const auto upload = std::make_shared<int>();
    _upload = upload;
    UserBasicData& user = UserBasicData::Instance();
    if (isForceUpload)
        user.LastArchiveMD5 = "";
    bool isSaved = false;
    if (UserDeviceLocalData::Instance().GetCurrSocialAppID->empty()) {
        LogInfo("nobody has logged in: nothing is sent");
    } else if (Json body = MakeUpload(isForceUpload); body.is_null()) {
        isSaved = true;
    } else {
        ServerCopy::NoteUpload(body);
        AnalysisManager& analysis = AnalysisManager::Instance();
        analysis.SendSaveUserDataToServer();
        Json reply = co_await Ask("user_data/save", body, /*compress=*/true);
        analysis.SendSaveUserDataToServerCallback(ResultOfSave(reply));
        if (const Json copy = DataOf(reply, ServerErrorCode::userDataConflict); IsLastUpload(copy)) {
            body["LastMd5"] = copy.value("Md5", "");
            analysis.SendSaveUserDataToServer();
            reply = co_await Ask("user_data/save", body, /*compress=*/true);
            analysis.SendSaveUserDataToServerCallback(ResultOfSave(reply));
        }
        const bool isSameAccount = body["UDID"] == user.UDID.Get(); // or there was a login meanwhile
        isSaved = IsError(reply, ServerErrorCode::ok);
        if (isSaved && isSameAccount)
            ServerCopy::NoteShared(body);
        const Json copy = DataOf(reply, ServerErrorCode::userDataConflict);
        // Whoever plays isn't disturbed, and his machine keeps its data: the lobby asks the server again. A
        // login settles what the server has, and when it fails, the next upload hears the same.
        const bool isBusy = PlayedMachine::Instance().Core || _login.IsRunning() || _isLeaving;
        if (!copy.is_null() && isSameAccount && !isBusy) {
            _serverCopy = copy;
            UserDataConflictHandler();
        }
    }
    if (onFinish)
        onFinish(isSaved);
}

void UserDataHelper::OnGift(const GiftEvent&) {
    _hasGift = true;
    if (!_giftUpload.IsRunning())
        _giftUpload = Start(SaveGifts());
}

// While a slow server takes one upload, more gifts may come, which share the next.
Step UserDataHelper::SaveGifts() {
    while (_hasGift) {
        co_await Seconds(kGiftDelay);
        co_await Until(HasStarted);
        _hasGift = false;
        co_await SaveUserDataToServerCoroutine(/*isForceUpload=*/false, {});
    }
}

void UserDataHelper::OnPause(bool isAway) {
    if (isAway && HasStarted() && CanUpload()) // now or never: no frame may follow
        Start(Upload(/*isForceUpload=*/false, {}));
}

bool UserDataHelper::SendRest() {
    UserBasicData& user = UserBasicData::Instance();
    if (!_rest) {
        if (user.IsInRound) { // it will begin anew
            user.Save();
            if (!user.IsWritten())
                return true;
            user.Load();
            UserMachineData::Instance().Load();
        }
        const bool hasAccount = HasStarted() && !user.UDID->empty() && !user.HasDeletedFile();
        _restCopy = hasAccount ? MakeUpload(/*isForced=*/false) : Json();
        if (_restCopy.is_null())
            return true;
        if (!_upload.expired() && !user.LastArchives->empty()) // then this one follows it
            _restCopy["LastMd5"] = user.LastArchives->back().Md5;
        ServerCopy::NoteUpload(_restCopy);
        AnalysisManager::Instance().SendSaveUserDataToServer();
        _rest = std::make_shared<WebRequest>(NetWorkHelper::MakeRequest(
            ServerConfig::GameServerUrl("user_data/save"), _restCopy.dump(), /*compress=*/true));
        _rest->Send();
    }
    World::Current().web.Update();
    if (!_rest->IsDone())
        return false;
    const Json reply =
        Json::parse(NetWorkHelper::GetResultInRequest(*_rest), nullptr, /*allow_exceptions=*/false);
    if (reply.is_object() && reply.value("error", Json()) == 0)
        ServerCopy::NoteShared(_restCopy);
    return true;
}

void UserDataHelper::ClearServerCopy(Callback<bool> onFinish) {
    Start(ClearServerCopyCoroutine(std::move(onFinish)));
}

Step UserDataHelper::ClearServerCopyCoroutine(Callback<bool> onFinish) {
    co_await Until([this] { return CanUpload(); });
    const auto upload = std::make_shared<int>();
    _upload = upload;
    UserBasicData::Instance().LastArchiveMD5 = ""; // the next upload brings all that is here, if there is one
    Json body = CreateNewPlayerDic();
    body.update(MakeSaveEnvelope(/*isForced=*/true, DictionaryJSONGetMD5(body)));
    AnalysisManager& analysis = AnalysisManager::Instance();
    analysis.SendSaveUserDataToServer();
    const Json reply = co_await Ask("user_data/save", body, /*compress=*/true);
    analysis.SendSaveUserDataToServerCallback(ResultOfSave(reply));
    const bool isCleared = IsError(reply, ServerErrorCode::ok);
    if (!isCleared) // perhaps only the reply was lost
        SaveUserDataToServer(/*isForceUpload=*/true);
    onFinish(isCleared);
}

void UserDataHelper::UserDataConflictHandler() {
    if (SettleConflict())
        Tell(UserDataServerEvent::ShowUI::Notice);
}

// If the server knows the device, whoever has come further is right; otherwise the player decides, and also
// where he would lose something that he has won or paid for.
bool UserDataHelper::SettleConflict() {
    const bool isKnown = DeviceHistoryOf(_serverCopy).find(DeviceUtility::GetDeviceId()) != std::string::npos;
    if (!isKnown || ServerCopy::HasOlderDataWon(_serverCopy)) {
        MergeDeviceIDHistory(_serverCopy);
        Tell(UserDataServerEvent::ShowUI::Ask);
        return false;
    }
    AnalysisManager& analysis = AnalysisManager::Instance();
    if (ServerCopy::IsLocalDataNewer(_serverCopy)) {
        const UserBasicData& user = UserBasicData::Instance();
        const LevelData& level = user.UserLevel();
        analysis.SelectUseLocalData(
            static_cast<int>(level.Level), static_cast<std::int64_t>(level.LevelPoint), user.Credits());
        UseLocal();
    } else {
        const LevelData level = ServerCopy::LevelOf(_serverCopy);
        analysis.SelectLoadServerData(
            static_cast<int>(level.Level),
            static_cast<std::int64_t>(level.LevelPoint),
            _serverCopy.value("Credits", std::uint64_t()));
        UseServerData();
    }
    return true;
}

// Not by force: since the player has seen the server's copy another device may have sent more.
void UserDataHelper::UseLocal() {
    ServerCopy::Overrule(_serverCopy);
    HandleUserChooseAskEnd(UserChouseDataType::UseLocalData);
    Tell(UserDataServerEvent::ShowUI::NoOne);
    const bool isNameless = UserBasicData::Instance().LastArchiveMD5->empty(); // it can't be referred to
    SaveUserDataToServer(/*isForceUpload=*/isNameless);
}

void UserDataHelper::UseServerData() {
    if (!GetServerDataToOverlayUserData()) {
        Tell(UserDataServerEvent::ShowUI::Ask); // the question stays open
        return;
    }
    Tell(UserDataServerEvent::ShowUI::NoOne);
    HandleUserChooseAskEnd(UserChouseDataType::UseServerData);
    Start(ForceBindDevice());
}

// Without the player's data the request only tells the server that this device belongs to the account.
Step UserDataHelper::ForceBindDevice() {
    const Json body = MakeSaveEnvelope(/*isForced=*/true, DictionaryJSONGetMD5(CreateUserDataDic()));
    co_await Ask("user_data/save", body);
}

void UserDataHelper::HandleUserChooseAskEnd(UserChouseDataType choice) {
    AddToDeviceHistory(DeviceUtility::GetDeviceId());
    EndLogin();
    TovrelEventManager::instance().Raise(UserChouseUserDataEvent{choice});
}

bool UserDataHelper::GetServerDataToOverlayUserData() {
    try {
        ServerCopy::TakeOver(_serverCopy);
    } catch (const std::exception& error) {
        LogWarning("the server's copy of the player's data is damaged: ", error.what());
        AnalysisManager::Instance().SendOverwriteUserDataError(
            _serverCopy.is_null() ? "null json" : error.what());
        return false;
    }
    UserDataFileController::LoadAllFile();
    return true;
}

// --- what an operator has changed

void UserDataHelper::FetchGMUserData(Callback<> endCallback) {
    Start(FetchGMUserDataCoroutine(std::move(endCallback)));
}

// The server keeps it until the next request says that it has arrived. What comes again is known by its
// number.
Step UserDataHelper::FetchGMUserDataCoroutine(Callback<> endCallback) {
    UserBasicData& user = UserBasicData::Instance();
    Json body = MakeEnvelope();
    body["LastGiftNumber"] = user.LastGiftNumber.Get();
    Json changes;
    if (NetWorkHelper::NetworkCanReach()) {
        AnalysisManager::Instance().SendFetchGMUserDataFromServer();
        const Json reply = co_await Ask("user_data/fetchgmt", body);
        changes = DataOf(reply, ServerErrorCode::ok);
        AnalysisManager::Instance().SendFetchGMUserDataFromServerCallback(
            !changes.is_null()                        ? "has data"
                : IsError(reply, ServerErrorCode::ok) ? "no data"
                                                      : "error");
    }
    const auto number = changes.is_null() ? 0 : changes.value("GiftNumber", 0u);
    const bool isSameAccount = body["UDID"] == user.UDID.Get(); // or there was a login meanwhile
    if (!changes.is_null() && isSameAccount && (number == 0 || number != user.LastGiftNumber)) {
        try {
            UserBasicDataJSON::UseJSONToData(changes);
            user.LastGiftNumber = number;
            user.CountGift();
            UserDataFileController::SaveAllFile();
            UserDataFileController::LoadAllFile();
        } catch (const std::exception& error) {
            LogWarning("the operator's data is damaged: ", error.what());
        }
    }
    endCallback();
}
