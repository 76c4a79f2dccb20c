#include "machine/collecting/SliderControllerBase.h"

#include "core/features/CorePlayModuleNormal.h"
#include "engine/core/Node.h"
#include "events/AccountEvents.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/collecting/CollectEffectController.h"
#include "machine/features/CollectMarkers.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

COMPONENT_TYPE(SliderControllerBase)

void SliderControllerBase::Init(PuzzleMachine& machine) {
    _machine = &machine;
    _effects = GetNode().GetBelow<CollectEffectController>();
    if (_effects)
        _effects->Init();
    UpdateCollectNum();
    TovrelEventManager::instance().AddListener(this, &SliderControllerBase::OnNumberChange);
    TovrelEventManager::instance().AddListener(this, &SliderControllerBase::OnUserDataLoad);
}

CorePlayModuleNormal& SliderControllerBase::Core() {
    return *static_cast<CorePlayModuleNormal*>(
        MachineController::Instance().CoreMachine()->PlayModule(SmallGameState::None));
}

int SliderControllerBase::CollectNum() const {
    return MachineController::Instance().BasicConfig().CollectNum;
}

void SliderControllerBase::OnNumberChange(const NumberChangeEvent& event) {
    if (event.EventType == NumberChangeEventType::Type_BetAmount)
        UpdateCollectNum();
}

void SliderControllerBase::UpdateCollectNum() {
    Core().SetCurrentCollectParam(MachineController::Instance().GameData().BetAmount());
    Show(Core().CollectSpinData()->GetCollectNum());
}

void SliderControllerBase::Show(int count) {
    _count = count;
    const auto type = MachineController::Instance().BasicConfig().CollectionProcessType;
    const auto number = static_cast<float>(count);
    SetValue(
        type == CollectionProcessType::MultiLocation ? number : number / static_cast<float>(CollectNum()));
    if (!_effects)
        return;
    const bool isFull = count >= CollectNum();
    _effects->ShowCompleteEffect(isFull);
    _effects->ShowCollectHintEffect(count > 0 && !isFull);
}

Step SliderControllerBase::PerformCollect() {
    const std::shared_ptr<CoreSpinResult> result = MachineController::Instance().GetCurSpinResult();
    StepHandle last;
    int offset = 0;
    for (const CoreCollectData* collect : result->GetPayLineCollectList()) {
        Node* marker = _count + offset < CollectNum() ? CollectMarkers::Take(*_machine, *collect) : nullptr;
        if (marker)
            last = Start(Collect(marker, &GetLocationObjFromCurrentValue(offset++)));
    }
    co_await Until([last] { return !last.IsRunning(); });
}

Step SliderControllerBase::Collect(Ref<Node> marker, Ref<Node> target) {
    co_await CollectMarkers::Fly(marker, target->WorldPosition());
    AudioManager::PlaySound(AudioType::CollectGlass);
    if (_effects)
        _effects->ShowCollectEffect(target->WorldPosition());
    Show(_count + 1);
    UpdateSingleValue();
}
