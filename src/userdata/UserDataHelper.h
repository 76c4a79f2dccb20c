#pragma once
#include "engine/core/Json.h"
#include "framework/Callback.h"
#include "framework/Singleton.h"
#include "userdata/UserSocial.h"

namespace engine {
class WebRequest;
}
struct GiftEvent;
struct OutOfCreditsEvent;
struct SaveUserDataToServerEvent;

ENUM(UserChouseDataType, UseServerData, UseLocalData)

// The player's account on the game server, which keeps one copy of the player's data for all his devices. It
// comes there from the lobby, soon after each gift, and when the player leaves. UserDataServerEvent tells how
// far a login or an exchange is. Whatever the server does, the player can play on.
class UserDataHelper : public Singleton<UserDataHelper> {
    COMPONENT(UserDataHelper, Singleton<UserDataHelper>)
public:
    void OnCreate() override;
    void InitUserData(); // once, when the game starts

    // Ends with the event Success, Error or Notice, or with the question Ask. A second login ends the first.
    // The proof is what Facebook or Apple vouch with; guests need none.
    void UserSocialLogin(
        UserSocialState state,
        const std::string& socialId = UserIDWithPrefix::GetDeviceIDWithPrefix(),
        const std::string& proof = "");
    void TryLogOutSocialApp(); // of Facebook or Apple, at once
    void LeaveSocialApp();     // the player's own wish: what was won goes to the server first, if it takes it
    void UserSocialLogoutCallback();              // the player goes on as a guest
    void HandleLocalNewUserGameData();            // after the first login
    void FetchGMUserData(Callback<> endCallback); // what an operator has changed; calls back in any case

    // A login or logout has not come to its end: the server's copy may still take the place of what is here.
    bool IsChangingAccount() const { return _login.IsRunning() || _isLeaving; }

    // Only if something has changed, unless it is forced. The callback hears whether the server has it now.
    void SaveUserDataToServer(bool isForceUpload, Callback<bool> onFinish = {});

    // After the last frame, again and again: true once the server has what the next start will find, or
    // refuses.
    bool SendRest();

    // Puts what a new player has in place of the server's copy. What is here stays; the callback hears
    // whether the server has done it.
    void ClearServerCopy(Callback<bool> onFinish);

    // The player's answers to the question which data to keep.
    void UseLocal();
    void UseServerData();
    const engine::Json& MD5DifferentJsonObject() const {
        return _serverCopy;
    } // the other data; null for none

private:
    engine::Pending<engine::Json>
    Ask(const std::string& route, const engine::Json& body, bool compress = false);
    void Answer(engine::Pending<engine::Json> reply, const engine::Json& json);
    engine::Step AnswerAfterRound(engine::Pending<engine::Json> reply, engine::Json json);

    engine::Step UserSocialLoginCoroutine(UserSocialState state, std::string socialId, std::string proof);
    engine::Step HandleNewUserLogin();
    void HandleOldUserLogin(UserSocialState state, const engine::Json& copy, bool isResumed);
    // False if the disk has no room for a new account. Then the old one goes on.
    bool ChangeAccount(const std::string& socialId, const Callback<>& setIds = {});
    engine::Step SaveUserDataToServerCoroutine(bool isForceUpload, Callback<bool> onFinish);
    bool CanUpload() const;
    engine::Step Upload(bool isForceUpload, Callback<bool> onFinish);
    engine::Step LeaveSocialAppCoroutine();
    engine::Step ClearServerCopyCoroutine(Callback<bool> onFinish);
    engine::Step ForceBindDevice();
    engine::Step HandleDeviceIdChangeCoroutine();
    engine::Step FetchGMUserDataCoroutine(Callback<> endCallback);

    engine::Step SaveGifts();

    void OnGift(const GiftEvent&);
    void OnPause(bool isAway);
    void OnSaveAsked(const SaveUserDataToServerEvent&) { SaveUserDataToServer(/*isForceUpload=*/false); }
    void OnOutOfCredits(const OutOfCreditsEvent&) { SaveUserDataToServer(/*isForceUpload=*/false); }
    void HandleUserLoginSuccess();
    void HandleUserLoginFail(UserSocialState state);
    void UserDataConflictHandler();
    bool SettleConflict(); // false if the player is asked
    bool GetServerDataToOverlayUserData();
    void HandleUserChooseAskEnd(UserChouseDataType choice);

    engine::StepHandle _login;
    std::weak_ptr<int> _upload; // lives as long as one is under way
    engine::StepHandle _giftUpload;
    bool _hasGift = false; // that the server may not have
    std::shared_ptr<engine::WebRequest> _rest;
    engine::Json _restCopy;
    engine::Json _serverCopy;
    bool _isLeaving = false;     // other data on the server then waits for the next login
    bool _hasRemoteData = false; // the account was there before this login
};
