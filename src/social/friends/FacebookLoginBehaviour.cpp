/*
 * Offers the login with Facebook, in a window and through a plain button. TryEnterLobbyShow makes
 * the offer of the day and marks it as such; Show uses up the mark and notes the day. Login starts
 * the process and leaves the window open, and the login event closes it later. The button has no
 * window and looks at the login state in every frame.
 */
#include "social/friends/FacebookLoginBehaviour.h"

#include "core/spin/CoreConfig.h"
#include "core/spin/LuckyConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/AccountEvents.h"
#include "events/SocialEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "net/NetWorkHelper.h"
#include "sdk/FacebookHelper.h"
#include "ui/windows/NoCollectionErrorObject.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserSocial.h"
#include "utility/StringUtility.h"
#include "utility/TimeUtility.h"

COMPONENT_TYPE(
    FacebookLoginBehaviour, FIELD(RewardObject), FIELD(ErrorObject), FIELD(RewardText), OPERATION(Login))
COMPONENT_TYPE(FaceBookButton, FIELD(_button), OPERATION(OnClick))

void FacebookLoginBehaviour::OnCreate() {
    // Added once on creation, so the events may also come while the window is hidden. That is why
    // both handlers go through CloseIfOpen.
    TovrelEventManager::instance().AddListener(this, &FacebookLoginBehaviour::OnAccountLogin);
    TovrelEventManager::instance().AddListener(this, &FacebookLoginBehaviour::OnLikeUs);
}

void FacebookLoginBehaviour::TryEnterLobbyShow() {
    const DateTime now = NetworkTimeHelper::Instance().GetNowTime();
    if (GetNode().IsActive() || FacebookHelper::IsLoggedIn() ||
        TimeUtility::IsSameDay(UserDeviceLocalData::Instance().LastPopFaceBookLogin, now))
        return;
    // The day is noted only in Show: an offer that never gets its turn doesn't use up the day.
    _isOfferOfDay = true;
    Open();
}

void FacebookLoginBehaviour::Show() {
    // Taking the mark back keeps a later opening by the player's own click from counting as the
    // offer of the day.
    if (std::exchange(_isOfferOfDay, false))
        UserDeviceLocalData::Instance().LastPopFaceBookLogin = NetworkTimeHelper::Instance().GetNowTime();
    const auto credits =
        static_cast<std::uint64_t>(CoreConfig::Instance().LuckyConfig().FaceBookLoginAddCoins);
    // The reward is shown only as long as the first login is still to come.
    RewardObject->SetActive(UserBasicData::Instance().IsFirstLoadingFaceBook);
    RewardText->text =
        "+" + StringUtility::FormatNumberString(credits, /*addComma=*/true, /*useMillion=*/true);
    ErrorObject->SetActive(false);
    PopUpWithExitButton::Show();
}

void FacebookLoginBehaviour::Login() {
    const bool isOnline = NetWorkHelper::NetworkCanReach();
    // Set on every try, so the error goes away again once the network is back.
    ErrorObject->SetActive(!isOnline);
    if (!isOnline || FacebookHelper::IsLoggedIn())
        return;
    UserDeviceLocalData::Instance().ShouldHandleUserDataLoss = false;
    FacebookHelper::Instance().LoginWithFB();
}

void FacebookLoginBehaviour::OnAccountLogin(const UserLoginOrRegisterEvent& event) {
    if (event.LoginType == UserSocialState::Facebook)
        CloseIfOpen();
}

void FacebookLoginBehaviour::CloseIfOpen() {
    if (GetNode().IsActive())
        Close();
}

void FaceBookButton::OnFrame() {
    // Asked in each frame, so the button also returns after a logout without an event for it.
    _button->SetActive(!FacebookHelper::IsLoggedIn());
}

void FaceBookButton::OnClick() {
    // The network comes first: offline, the player gets the error even when logged in. Online and
    // logged in, a click does nothing.
    if (!NetWorkHelper::NetworkCanReach())
        NoCollectionErrorObject::Instance()->Show();
    else if (!FacebookHelper::IsLoggedIn())
        FacebookHelper::Instance().LoginWithFB();
}
