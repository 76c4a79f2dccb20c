/*
 * Runs the button that leads to the friends or to the login, and the badge with the number of
 * gifts on it. Button and badge are separate components and share no state. The button reads the
 * login state anew for its label and for each click; the badge is worked out on gift events and
 * when the number left for today changes.
 */
#include "social/friends/FriendButtonBehaviour.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/AccountEvents.h"
#include "events/SocialEvents.h"
#include "framework/TovrelEventManager.h"
#include "sdk/FacebookHelper.h"
#include "sdk/analytics/AnalysisManager.h"
#include "social/friends/FriendUIBehaviour.h"
#include "social/rules/FriendManager.h"
#include "ui/windows/UIManager.h"

COMPONENT_TYPE(FriendButtonBehaviour, FIELD(_label), OPERATION(OnClick))
COMPONENT_TYPE(FriendUIState, FIELD(_badge), FIELD(_count))

void FriendButtonBehaviour::OnCreate() {
    TovrelEventManager::instance().AddListener(this, &FriendButtonBehaviour::OnOffer);
}

void FriendButtonBehaviour::OnOffer(const FaceBookLoginPopEvent&) {
    UIManager::Instance().PopOpenFacebookLoginUI();
}

void FriendButtonBehaviour::OnFrame() {
    _label->text = FacebookHelper::IsLoggedIn() ? "FRIENDS" : "CONNECT";
}

void FriendButtonBehaviour::OnClick() {
    AnalysisManager::Instance().OnMainMapItemClick(MainMapItemType::Type_Facebook);
    if (FacebookHelper::IsLoggedIn())
        UIManager::Instance().ShowPopup<FriendUIBehaviour>("Map/Friend/FriendUI");
    else
        UIManager::Instance().CickOpenFacebookLoginUI();
}

void FriendUIState::OnStart() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &FriendUIState::OnEvent<FaceBookCollectListEvent>);
    events.AddListener(this, &FriendUIState::OnEvent<FaceBookCollectGiftEvent>);
    UpdateState();
}

void FriendUIState::OnFrame() {
    // The number left can change without a gift event, so it is compared with the one last used.
    // UpdateState stores the new one, which keeps this to one update per change.
    if (_left != FriendManager::CollectLeft()) // a new day
        UpdateState();
}

void FriendUIState::UpdateState() {
    _left = FriendManager::CollectLeft();
    // What can really be collected is the smaller of the two: 12 gifts with 5 left give 5, 3 gifts
    // with 5 left give 3. The cast is needed because std::min wants both of one type.
    const int count = std::min(static_cast<int>(FriendManager::Instance().CollectList().size()), _left);
    _badge->SetActive(count > 0);
    _count->text = std::to_string(count);
}
