#pragma once
#include "engine/core/Enum.h"

#include <string>

ENUM(UserSocialState, Device, Facebook, Apple) // how the player has logged in; Device: as a guest
enum class UserLoginWorkflowState;

// The ids under which the game server knows players: the kind of login, an underscore, and the id there.
namespace UserIDWithPrefix {

std::string GetDeviceIDWithPrefix();
std::string GetFBIDWithPrefix(const std::string& id);
std::string GetAppleIDWithPrefix(const std::string& id);
std::string GetFBIDNoPrefix();                         // of the current login; empty for a guest
std::string GetFBIDNoPrefix(const std::string& oldId); // empty unless it is one of Facebook

} // namespace UserIDWithPrefix

namespace UserLoginStateHelper {

UserSocialState GetCurrentSocialLoginState();
inline bool IsDeviceLoginState() {
    return GetCurrentSocialLoginState() == UserSocialState::Device;
}
inline bool IsFacebookLoginState() {
    return GetCurrentSocialLoginState() == UserSocialState::Facebook;
}
inline bool IsAppleLoginState() {
    return GetCurrentSocialLoginState() == UserSocialState::Apple;
}
bool IsLoginWorkflowStatePending(); // a login has not come to its end
void SetLoginWorkflowState(UserLoginWorkflowState state);

// Whether the player has to finish a round before he logs in or out or deletes the account, which he is then
// told: another account would meet half of it, and its end may wait for a touch.
bool RefuseInRound();

} // namespace UserLoginStateHelper
