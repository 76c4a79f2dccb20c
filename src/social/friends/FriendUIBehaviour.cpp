/*
 * Shows one page of the friends' window at a time and sees to it that the friends are loaded for
 * the pages that list them. Choosing a page other than Invite starts a fetch, which goes straight
 * to FriendManager if the permission is there, or else through a Facebook login whose callback
 * looks at the permission again.
 */
#include "social/friends/FriendUIBehaviour.h"

#include "engine/core/Node.h"
#include "engine/widgets/Toggle.h"
#include "net/NetWorkHelper.h"
#include "sdk/FacebookHelper.h"
#include "sdk/FacebookUtility.h"
#include "social/rules/FriendManager.h"
#include "ui/windows/CommonTipsController.h"
#include "ui/windows/NoCollectionErrorObject.h"

#include <utility>

COMPONENT_TYPE(
    FriendUIBehaviour, FIELD(_toggles), FIELD(_pages), OPERATION(SetFriendToggle), OPERATION(Invite))

void FriendUIBehaviour::Show() {
    PopUpWithExitButton::Show();
    // Runs the whole selection again, so reopening on Send or Collect also retries a fetch that
    // did not come about before.
    SetFriendToggle(static_cast<int>(_toggleType));
}

void FriendUIBehaviour::SetFriendToggle(int type) {
    const auto page = static_cast<std::size_t>(type);
    _toggleType = static_cast<FriendToggleType>(type);
    // The number indexes both lists, so toggles and pages must lie in the order of
    // FriendToggleType.
    _toggles[page]->SetOn(true);
    for (std::size_t i = 0; i < _pages.size(); ++i)
        _pages[i]->SetActive(i == page);
    if (_toggleType != FriendToggleType::Invite)
        FetchFriends();
}

void FriendUIBehaviour::Invite() {
    if (!NetWorkHelper::NetworkCanReach())
        return NoCollectionErrorObject::Instance()->Show();
    FacebookUtility::Invite([](const FacebookResult& result) {
        if (FacebookUtility::ResultValid(result))
            CommonTipsController::Instance().ShowTips("Your invitation is on its way!");
    });
}

// Who has not allowed the game to know his friends is asked once more.
void FriendUIBehaviour::FetchFriends() {
    if (FriendManager::Instance().HasAllFriends() || !FacebookHelper::IsLoggedIn())
        return;
    if (!NetWorkHelper::NetworkCanReach())
        return NoCollectionErrorObject::Instance()->Show();
    // The exchange gives back the old value, so each window object opens the login once at most;
    // later page changes without the permission do nothing.
    if (FacebookHelper::HaveUserFriends())
        FriendManager::Instance().Init();
    else if (!std::exchange(_hasAsked, true))
        FacebookHelper::Instance().LoginWithFB({this, &FriendUIBehaviour::OnLogin});
}

void FriendUIBehaviour::OnLogin(const FacebookResult& /*result*/) {
    // The result is not read, for a login can succeed without the permission to see friends; only
    // the permission counts.
    FacebookHelper::Instance().RemoveLoginFBCallback({this, &FriendUIBehaviour::OnLogin});
    if (FacebookHelper::HaveUserFriends())
        FriendManager::Instance().Init();
}
