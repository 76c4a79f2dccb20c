/*
 * Takes a star rating for a machine and pays for it. Show clears the last choice, OnClick sets a
 * new one and unlocks the button, and Submit pays and notes the time and the count for the device.
 * Refuse only notes its own time.
 */
#include "lobby/feedback/MachineCommentController.h"

#include "config/MapSettingConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "events/SocialEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    CommentStarUI, FIELD(grayStar), FIELD(goldenStar), FIELD(ratingMachineHitEffect), OPERATION(EffectStart))
COMPONENT_TYPE(
    MachineCommentController,
    FIELD(commentStarUI),
    FIELD(submitButton),
    FIELD(priceTxt),
    OPERATION(OnClick),
    OPERATION(Submit),
    OPERATION(Refuse))

namespace {

// Show and Submit both ask here, so the price on the button and the payment come from the same
// setting.
std::uint64_t Reward() {
    return MapSettingConfig::Instance().Read("MachineComment_RewardVal", std::uint64_t{0});
}

} // namespace

void CommentStarUI::EffectStart() {
    // Switching it off first lets the effect start afresh if it is still on from the last tap.
    ratingMachineHitEffect->SetActive(false);
    ratingMachineHitEffect->SetActive(true);
}

void CommentStarUI::LightStar(bool isGolden) {
    goldenStar->SetActive(isGolden);
    grayStar->SetActive(!isGolden);
}

void MachineCommentController::Show() {
    priceTxt->text = StringUtility::ConvertDigitalULongToString(Reward());
    // Stays locked until OnClick, so a rating without stars can't be submitted by the button.
    submitButton->interactable = false;
    LightStarsByVal(0);
    PopUpWithExitButton::Show();
}

void MachineCommentController::OnClick(int stars) {
    submitButton->interactable = true;
    LightStarsByVal(stars);
}

void MachineCommentController::LightStarsByVal(int stars) {
    _commentStarVal = stars;
    // With five stars in the list, a value of 3 lights those at 0, 1 and 2 and turns 3 and 4 gray;
    // 0 turns all gray.
    for (int i = 0; i < std::ssize(commentStarUI); ++i)
        commentStarUI[i]->LightStar(i < stars);
}

void MachineCommentController::Submit() {
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    device.LastMachineCommentTime = NetworkTimeHelper::Instance().GetNowTime();
    // This class only raises the count; it doesn't start it over for a new day.
    device.MachineCommentTimesToday = device.MachineCommentTimesToday + 1;
    CreditsManager::Instance().AddCredits(Reward(), CreditsChangeSource::RateMachineBonus);
    TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
    // The top rating follows the length of the list: with five stars in it, only a 5 raises the
    // event.
    if (_commentStarVal == std::ssize(commentStarUI))
        TovrelEventManager::instance().Raise(MachineGotFiveStarEvent());
    Close();
}

void MachineCommentController::Refuse() {
    // Kept apart from LastMachineCommentTime, and the day's count stays as it is.
    UserDeviceLocalData::Instance().LastRefuseMachineCommentTime = NetworkTimeHelper::Instance().GetNowTime();
    Close();
}
