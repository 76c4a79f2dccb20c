/*
 * Lets the player type an e-mail address and spend moments coins on one reward. Open picks the
 * reward, Refresh draws it, and CheckButton decides whether the exchange can be confirmed. A click
 * hands the request to MomentsManager, and the outcome comes back as an event: OnExchanged
 * confirms it and closes the view, while OnItemChange notices an exchange that ended without
 * success.
 */
#include "lobby/moments/MomentsExchangeView.h"

#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/view/Text.h"
#include "engine/widgets/TextInput.h"
#include "events/ActivityEvents.h"
#include "framework/TovrelEventManager.h"
#include "lobby/moments/MomentsItemCell.h"
#include "lobby/rules/MomentsManager.h"
#include "ui/windows/CommonTipsController.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/RegexUtility.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    MomentsExchangeView,
    FIELD(Picture),
    FIELD(Name),
    FIELD(PriceText),
    FIELD(EmailInput),
    FIELD(ConfirmButton),
    OPERATION(OnExchangeClick),
    OPERATION(OnEmailChange),
    OPERATION(OnEmailEnd))

void MomentsExchangeView::Open(const std::string& campaignId) {
    auto* view = PopWindowManager::Instance()->PopTip<MomentsExchangeView>("Map/Moments/MomentsExchangeView");
    view->_campaignId = campaignId;
    // The view learns its reward only after PopTip has returned, so whatever OnEnable has drawn by
    // then is drawn again.
    view->Refresh();
}

void MomentsExchangeView::OnCreate() {
    TovrelEventManager::instance().AddListener(this, &MomentsExchangeView::OnItemChange);
    TovrelEventManager::instance().AddListener(this, &MomentsExchangeView::OnExchanged);
}

void MomentsExchangeView::OnEnable() {
    EmailInput->SetValue(UserDeviceLocalData::Instance().ExchangeMomentsEmail);
    Refresh();
}

void MomentsExchangeView::Refresh() {
    if (const MomentsItem* item = MomentsManager::Instance().GetMomentsItem(_campaignId)) {
        Picture->Show(item->ImageUrl);
        Name->text = item->Name;
        PriceText->text = StringUtility::FormatNumberStringWithComma(item->Price);
    }
    CheckButton();
}

void MomentsExchangeView::CheckButton() {
    // CanExchangeReward answers with an empty string when nothing stands in the way.
    ConfirmButton->interactable = RegexUtility::MatchEmail(EmailInput->Value()) &&
        MomentsManager::Instance().CanExchangeReward(_campaignId).empty();
}

void MomentsExchangeView::OnEmailEnd(const std::string& email) {
    UserDeviceLocalData::Instance().ExchangeMomentsEmail = email;
}

void MomentsExchangeView::OnExchangeClick() {
    // Stored before the request, because OnExchanged names the stored address when it confirms.
    OnEmailEnd(EmailInput->Value());
    // An empty result means that the request was taken. With anything else the view doesn't wait,
    // so OnItemChange reports no failure for it.
    _isWaiting = MomentsManager::Instance().ExchangeReward(_campaignId, EmailInput->Value()).empty();
    CheckButton();
}

void MomentsExchangeView::OnItemChange(const MomentsItemChangeEvent& event) {
    if (!IsLive())
        return;
    if (event.CampaignId != _campaignId)
        return CheckButton(); // the exchange of another reward may be over
    Refresh();
    // Still waiting although no exchange is running counts as a failure. The event of a success
    // therefore has to arrive before such a change. Clearing the flag shows the tip once for each
    // attempt.
    if (_isWaiting && !MomentsManager::Instance().IsExchanging()) {
        _isWaiting = false;
        CommonTipsController::Instance().ShowTips("That didn't work. Please try again: you won't pay twice.");
    }
}

void MomentsExchangeView::OnExchanged(const MomentsExchangeEvent& event) {
    if (!IsLive() || event.CampaignId != _campaignId)
        return;
    CommonTipsController::Instance().ShowTips(
        "Your reward is on its way to " + UserDeviceLocalData::Instance().ExchangeMomentsEmail.Get() + ".");
    Close();
}
