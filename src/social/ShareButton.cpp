/*
 * Keeps a prepared text and photo until the button is pressed, then posts them if the player wants
 * that. Each call of ChangeShareText allows one press.
 */
#include "social/ShareButton.h"

#include "engine/core/Node.h"
#include "engine/widgets/Toggle.h"
#include "social/ShareManager.h"
#include "userdata/UserSocial.h"

COMPONENT_TYPE(ShareButton, FIELD(SToggle), OPERATION(ShareButtonDown))

void ShareButton::OnEnable() {
    SToggle->SetOn(false);
    SToggle->GetNode().SetActive(UserLoginStateHelper::IsFacebookLoginState());
}

void ShareButton::ChangeShareText(SharePlace place, const std::string& text, int tournamentRank) {
    _currString = ShareManager::GetShareText(place, text, tournamentRank);
    _currSharePhotoURL = ShareManager::GetSharePhotoURL(place, tournamentRank);
    CanShare = true;
}

void ShareButton::ShareButtonDown() {
    // A second press does nothing until new text has been set.
    if (!std::exchange(CanShare, false))
        return;
    if (SToggle->IsOn() && UserLoginStateHelper::IsFacebookLoginState())
        ShareManager::PublishEasyShare(_currString, _currSharePhotoURL);
    // Raised even if nothing was posted, so listeners can go on either way.
    ShareFinishedEvent.Raise();
}
