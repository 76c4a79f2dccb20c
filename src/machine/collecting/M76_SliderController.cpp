#include "machine/collecting/M76_SliderController.h"

#include "core/features/CollectedCredits.h"
#include "core/features/CorePlayModuleNormal.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Text.h"
#include "framework/AnimatorBehaviour.h"
#include "machine/MachineController.h"
#include "shell/audio/AudioManager.h"
#include "userdata/UserBasicData.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    M76_SliderController,
    FIELD(ProgressTransform),
    FIELD(CollectBottom),
    FIELD(CollectButton),
    FIELD(CollectCoin),
    FIELD(_animator),
    FIELD(CollectTagEndIndex),
    OPERATION(OnClickGetRewardButton))

namespace {

constexpr float kSpeed = 0.8f; // of the whole bar, a second

} // namespace

void M76_SliderController::Init(PuzzleMachine& machine) {
    _collectSpinData = static_cast<CorePlayModuleNormal*>(
                           MachineController::Instance().CoreMachine()->PlayModule(SmallGameState::None))
                           ->CollectSpinData()
                           .get();
    CollectButton->SetActive(false);
    _animator->RegisteCallBack(CollectTagEndIndex, {this, &M76_SliderController::OnPaid});
    SliderControllerBase::Init(machine);
    _shown = _value;
}

void M76_SliderController::SetValue(float value) {
    _value = value;
    CollectCoin->text = StringUtility::FormatNumberToKM(_collectSpinData->GetCollectCoins());
}

void M76_SliderController::UpdateSingleValue() {
    _animator->SetTrigger("CollectNormal");
}

void M76_SliderController::OnFrame() {
    UpdateCollectButton();
    const auto step = static_cast<float>(World::Current().clock.Delta()) * kSpeed;
    if (!_isPaying)
        _shown += std::clamp(_value - _shown, -step, step);
    const float width = ProgressTransform->Size().x;
    ProgressTransform->SetPosition({width * std::clamp(_shown - 1, -1.0f, 0.0f), 0, 0});
}

// What a round has filled is to be had once the round is saved: cut off, it would fill the meter again.
void M76_SliderController::UpdateCollectButton() {
    const bool isFull = _collectSpinData->IsFinishCollect();
    if (isFull != CollectButton->IsActiveSelf() && !(isFull && UserBasicData::Instance().IsInRound))
        CollectButton->SetActive(isFull);
}

void M76_SliderController::OnClickGetRewardButton() {
    if (CollectedCredits::Pay(*MachineController::Instance().CoreMachine()) == 0)
        return;
    AudioManager::PlaySound(AudioType::M76_Collect_Onclick);
    _isPaying = true;
    UpdateCollectNum();
    UpdateCollectButton();
    _animator->SetTrigger("CollectBig", CollectTagEndIndex);
}

void M76_SliderController::OnPaid(int) {
    _isPaying = false;
}
