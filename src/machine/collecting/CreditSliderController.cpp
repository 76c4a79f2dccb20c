/*
 * Shows a meter that glides to its value and pays its credits at a click. SetValue only sets the
 * goal; OnFrame moves the shown share towards it, and the subclass draws that share. During a
 * payment the share stands still until the clip reaches its marked moment, and OnPaid then lets it
 * move again.
 */
#include "machine/collecting/CreditSliderController.h"

#include "core/features/CollectedCredits.h"
#include "core/features/CorePlayModuleNormal.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/AnimatorBehaviour.h"
#include "framework/TovrelEventManager.h"
#include "machine/MachineController.h"
#include "ui/audio/AudioManager.h"
#include "userdata/UserBasicData.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    CreditSliderController,
    FIELD(CollectButton),
    FIELD(CollectCoin),
    FIELD(_animator),
    FIELD(CollectTagEndIndex),
    OPERATION(OnClickGetRewardButton))

namespace {

constexpr float kSpeed = 0.8f; // of the whole meter, a second
constexpr float kCount = 2;    // seconds, for the player's credits

} // namespace

void CreditSliderController::Init(PuzzleMachine& machine) {
    // SetValue and OnFrame read this, so it has to be there before the first value arrives.
    _collectSpinData = Core().CollectSpinData().get();
    CollectButton->SetActive(false);
    if (CollectTagEndIndex >= 0)
        _animator->RegisteCallBack(CollectTagEndIndex, {this, &CreditSliderController::OnPaid});
    SliderControllerBase::Init(machine);
    // The meter starts at the value it has by now, instead of gliding up from 0.
    _shown = _value;
}

void CreditSliderController::SetValue(float value) {
    _value = value;
    CollectCoin->text = StringUtility::FormatNumberToKM(_collectSpinData->GetCollectCoins());
}

void CreditSliderController::UpdateSingleValue() {
    _animator->SetTrigger(TriggerOfOne());
}

void CreditSliderController::OnFrame() {
    UpdateCollectButton();
    const auto step = static_cast<float>(World::Current().clock.Delta()) * kSpeed;
    if (!_isPaying)
        _shown += std::clamp(_value - _shown, -step, step);
    ShowProgress(_shown);
}

// What a round has filled is to be had once the round is saved: cut off, it would fill the meter again.
void CreditSliderController::UpdateCollectButton() {
    const bool isFull = _collectSpinData->IsFinishCollect();
    // Only showing the button waits for the end of the round; hiding it doesn't.
    if (isFull != CollectButton->IsActiveSelf() && !(isFull && UserBasicData::Instance().IsInRound))
        CollectButton->SetActive(isFull);
}

void CreditSliderController::OnClickGetRewardButton() {
    // Where nothing was paid, there is no sound, count or clip either.
    if (CollectedCredits::Pay(*MachineController::Instance().CoreMachine()) == 0)
        return;
    AudioManager::PlaySound(SoundOfPayment());
    // With an index of -1 no callback is registered that could end the hold, so the meter isn't
    // held at all and runs down at once.
    _isPaying = CollectTagEndIndex >= 0;
    TovrelEventManager::instance().Raise(CoinTextTickEvent{kCount, -1});
    // The number and the button follow the payment right away, as it may come in the middle of a
    // round.
    UpdateCollectNum();
    UpdateCollectButton();
    _animator->SetTrigger("CollectBig", CollectTagEndIndex);
}

void CreditSliderController::OnPaid(int) {
    _isPaying = false;
}
