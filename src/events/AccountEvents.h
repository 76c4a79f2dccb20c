#pragma once
#include <string>

enum class UserChouseDataType;
enum class UserSocialState;

struct UserDataLoadEvent {};         // from its files, or from the server at the end of a login
struct SaveUserDataToServerEvent {}; // asks for it
struct UserDataServerEvent {         // how far a login or an exchange with the server is
    enum class ShowUI { Error, Loading, Success, Ask, NoOne, Notice, Leaving }; // the last: a logout

    ShowUI ShowUi;
    UserSocialState State;
};
struct UserChouseUserDataEvent { // the player has chosen between the server's data and the device's
    UserChouseDataType type;
};
struct CallServerUDIDISNullEvent {}; // nothing was sent, since the device has no identifier

struct UserLoginOrRegisterEvent { // the game's own login with the account begins
    std::string SocialID;
    UserSocialState LoginType;
};
struct AccountChangeRefusedEvent {}; // the round has to end first
struct UserLogoutEvent {
    UserSocialState LogoutType;
    bool ShowTips;
};

struct FaceBookLoginPopEvent {}; // asks to offer the login
struct UserLoginFBSuccessEvent {};
struct UserLoginFBFailEvent {};

struct UserLoginAppleSuccessEvent {};
struct UserLoginAppleFailEvent {
    std::string ErrorCode;
};
struct LoginBonusEvent { // the first login of an account with a service was paid
    UserSocialState Service;
};
struct UserAppleLoginStateChangeEvent {
    bool Logged;
    std::string ChangeReason;
};
