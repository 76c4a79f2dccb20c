#include "ui/sharing/ShareButton.h"

#include "engine/core/Node.h"
#include "engine/widgets/Toggle.h"
#include "sdk/FacebookHelper.h"
#include "ui/sharing/ShareManager.h"

COMPONENT_TYPE(ShareButton, FIELD(SToggle), OPERATION(ShareButtonDown))

void ShareButton::OnEnable() {
    SToggle->SetOn(false);
    SToggle->GetNode().SetActive(FacebookHelper::IsLoggedIn());
}

void ShareButton::ChangeShareText(SharePlace place, const std::string& text, int tournamentRank) {
    _currString = ShareManager::GetShareText(place, text, tournamentRank);
    _currSharePhotoURL = ShareManager::GetSharePhotoURL(place, tournamentRank);
    _canShare = true;
}

void ShareButton::ShareButtonDown() {
    if (!std::exchange(_canShare, false))
        return;
    if (!SToggle->IsOn() || !FacebookHelper::IsLoggedIn())
        ShareFinishedEvent.Raise(false);
    else if (FacebookHelper::HavePublishActions())
        Share();
    else
        FacebookHelper::Instance().LoginPublishWithFB([self = engine::Ref(this)](const FacebookResult&) {
            if (self)
                self->Share(); // Facebook lets the player post in any case
        });
}

void ShareButton::Share() {
    ShareManager::PublishEasyShare(_currString, _currSharePhotoURL, [self = engine::Ref(this)](const auto&) {
        if (self)
            self->ShareFinishedEvent.Raise(true);
    });
}
