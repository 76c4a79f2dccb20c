#pragma once
#include "engine/core/Enum.h"
#include "ui/windows/PopUpWithExitButton.h"

namespace engine {
class Toggle;
} // namespace engine

struct FacebookResult;

ENUM(FriendToggleType, Send, Collect, Invite)

// The friends: gifts for them, gifts from them, and invitations, each on a page with a tab.
class FriendUIBehaviour : public PopUpWithExitButton {
    COMPONENT(FriendUIBehaviour, PopUpWithExitButton)
public:
    void Show() override;
    void SetFriendToggle(int type); // a FriendToggleType
    void Invite();

private:
    void FetchFriends();
    void OnLogin(const FacebookResult& result);

    std::vector<engine::Ref<engine::Toggle>> _toggles; // by type, as the pages are
    std::vector<engine::Ref<engine::Node>> _pages;
    FriendToggleType _toggleType = FriendToggleType::Invite;
    bool _hasAsked = false; // for the friends
};
