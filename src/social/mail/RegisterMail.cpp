/*
 * Takes the player's e-mail address in a pop-up, pays the reward for the first one, and switches
 * between two icons by whether an address is there. A click leads through the check of the address
 * either to a notice of failure, after which the player can try again, or to the record, the
 * reward and a closing notice. The register button's interactable flag is the lock between these
 * steps. The raised RegisterMailUIEvent makes the icons look at the record again, so the record
 * has to change first.
 */
#include "social/mail/RegisterMail.h"

#include "core/spin/CoreConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/widgets/TextInput.h"
#include "events/CreditsEvents.h"
#include "events/SocialEvents.h"
#include "framework/TovrelEventManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "social/rules/MailFactory.h"
#include "social/rules/MailInfoManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/effects/ScriptEffect.h"
#include "ui/windows/UIManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"

COMPONENT_TYPE(
    RegisterMail,
    FIELD(Email),
    FIELD(_register),
    FIELD(FailRegisterCanvas),
    FIELD(SuccessCanvas),
    OPERATION(RegisterButtonClick))
COMPONENT_TYPE(
    RegisterMailUIState,
    FIELD(Register),
    FIELD(Support),
    OPERATION(OpenRegisterMailUI),
    OPERATION(OpenFeedBackUI))

bool RegisterMail::IsCorrectMail(const std::string& address) {
    const std::size_t at = address.find('@');
    return at != std::string::npos && at == address.rfind('@') && address.find('.', at) != std::string::npos;
}

void RegisterMail::Show() {
    // Left running, the old sequence could close the window that is just being opened, or hide a
    // new notice.
    _notice.Stop(); // of the last time
    FailRegisterCanvas->SetActive(false);
    SuccessCanvas->SetActive(false);
    _register->interactable = true;
    PopUpWithExitButton::Show();
}

void RegisterMail::RegisterButtonClick() {
    if (!_register->interactable) // the enter key does the same
        return;
    const std::string& address = Email->Value();
    UserBasicData& player = UserBasicData::Instance();
    if (!IsCorrectMail(address)) {
        _notice = Start(ShowFailure());
        return;
    }
    _register->interactable = false;
    {
        const SaveOnce once;
        player.MailAddress = address;
        // Read before it is set below: a later address replaces the old one but brings no credits.
        if (!player.HasRegisterMail)
            CreditsManager::Instance().AddCredits(
                static_cast<std::uint64_t>(CoreConfig::Instance().MiscConfig().RegisterMailReward),
                CreditsChangeSource::RegisterMail);
        player.HasRegisterMail = true;
        MailInfoManager::Instance().RemoveMailByType(MailFactory::kBindEmail);
    }
    TovrelEventManager::instance().Raise(RegisterMailUIEvent());
    TovrelEventManager::instance().Raise(CoinTextTickEvent{1, -1});
    AudioManager::PlaySound(AudioType::DailyBonusCreditsRollUp);
    AnalysisManager::Instance().SendProfile();
    _notice = Start(ShowSuccess());
}

engine::Step RegisterMail::ShowFailure() {
    // Off for as long as the notice shows, so that no click starts a second sequence over this
    // one.
    _register->interactable = false;
    FailRegisterCanvas->SetActive(true);
    const Callback<float> fade = [notice = FailRegisterCanvas](float alpha) { notice->alpha = alpha; };
    co_await ScriptEffect::FadeInAndOut(fade, 0.6F, 1.7F, 0, 1);
    FailRegisterCanvas->SetActive(false);
    _register->interactable = true;
}

engine::Step RegisterMail::ShowSuccess() {
    SuccessCanvas->SetActive(true);
    const Callback<float> fade = [notice = SuccessCanvas](float alpha) { notice->alpha = alpha; };
    co_await ScriptEffect::FadeInAndOut(fade, 1, 1, 0, 1);
    Close();
}

void RegisterMailUIState::OnStart() {
    TovrelEventManager::instance().AddListener(this, &RegisterMailUIState::ShowIcon);
    // The event only tells of changes, so the first state is read here.
    UpdateState();
}

void RegisterMailUIState::UpdateState() {
    const bool isRegistered = UserBasicData::Instance().HasRegisterMail;
    Register->SetActive(!isRegistered);
    Support->SetActive(isRegistered);
}

void RegisterMailUIState::OpenRegisterMailUI() {
    UIManager::Instance().ShowPopup<RegisterMail>("Map/Mail/RegisterMail");
}

void RegisterMailUIState::OpenFeedBackUI() {
    UIManager::Instance().OpenFeedBackUI();
}
