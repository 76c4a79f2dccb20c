/*
 * Lights as many slots as have been collected at the current bet. The count comes from the records
 * in Init, after a change of bet and at the start of a spin that isn't a respin; in between,
 * PerformCollect raises it as markers set off. Init has to come first, since it stores the machine
 * from which the markers are taken.
 */
#include "machine/presentation/CollectSlider.h"

#include "core/spin/CoreMachine.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/features/CollectMarkers.h"
#include "machine/presentation/PuzzleEffectConfig.h"
#include "shell/audio/AudioManager.h"

using namespace engine;

COMPONENT_TYPE(CollectSlider, FIELD(_slots))

namespace {

constexpr float kEmpty = 0.25f; // brightness of a slot

} // namespace

void CollectSlider::Init(PuzzleMachine& machine) {
    _machine = &machine;
    const BasicConfig& basic = MachineController::Instance().BasicConfig();
    const auto create = [this](const std::string& name) {
        // An effect without a name in the config stays null, hence the checks before each use.
        return name.empty() ? nullptr : PuzzleEffectConfig::Create(&GetNode(), "Effect/Prefab/" + name);
    };
    _collectEffect = create(basic.CollectEffect);
    _completeEffect = create(basic.CollectCompleteEffect);
    _hintEffect = create(basic.CollectHintEffect);
    if (Node* always = create(basic.CollectAlwaysEffect))
        always->SetActive(true);
    // Comes after the effects have been created, as Show switches two of them.
    UpdateCollectNum();
    MachineController::Instance().StartSpinEventHandler.Add(this, [this] {
        if (!MachineController::Instance().GetCurSpinResult()->IsRespin) // full, it shines on free spins
            UpdateCollectNum();
    });
    TovrelEventManager::instance().AddListener(this, &CollectSlider::OnNumberChange);
}

void CollectSlider::OnNumberChange(const NumberChangeEvent& event) {
    if (event.EventType == NumberChangeEventType::Type_BetAmount)
        UpdateCollectNum();
}

void CollectSlider::UpdateCollectNum() {
    const MachineController& machine = MachineController::Instance();
    Show(machine.CoreMachine()->Records().GetBetCollectNum(machine.Name(), machine.GameData().BetAmount()));
}

void CollectSlider::Show(int count) {
    _count = count;
    // With a count of 2, slots 0 and 1 get full brightness and the others kEmpty.
    for (int slot = 0; const auto& image : _slots)
        image->GetNode().brightness = slot++ < count ? 1 : kEmpty;
    const bool isFull = count >= std::ssize(_slots);
    if (_completeEffect)
        _completeEffect->SetActive(isFull);
    if (!_hintEffect)
        return;
    _hintEffect->SetActive(count > 0 && !isFull);
    // Only a count below the number of slots is an index: with 5 slots and a count of 5, nothing
    // is read here.
    if (!isFull)
        _hintEffect->SetLocalPosition(_slots[count]->GetNode().LocalPosition());
}

Step CollectSlider::PerformCollect() {
    const std::shared_ptr<CoreSpinResult> result = MachineController::Instance().GetCurSpinResult();
    StepHandle last;
    for (const CoreCollectData* collect : result->GetPayLineCollectList()) {
        // The count rises when a marker sets off, not when it lands, so that each flies to a slot
        // of its own: from 3, two markers get slots 3 and 4. Once the slots are used up, no more
        // are taken.
        Node* marker = _count < std::ssize(_slots) ? CollectMarkers::Take(*_machine, *collect) : nullptr;
        if (marker)
            last = Start(Fill(marker, _count++));
    }
    co_await Until([last] { return !last.IsRunning(); });
}

Step CollectSlider::Fill(Ref<Node> marker, int slot) {
    Node& target = _slots[slot]->GetNode();
    co_await CollectMarkers::Fly(marker, target.WorldPosition());
    AudioManager::PlaySound(AudioType::CollectGlass);
    if (_collectEffect) {
        _collectEffect->SetWorldPosition(target.WorldPosition());
        _collectEffect->SetActive(false); // it may still show the one before
        _collectEffect->SetActive(true);
    }
    // The slot decides, not _count, which already includes markers still in the air. Of 5 slots,
    // only the landing in slot 4 shows the effect.
    if (_completeEffect && slot + 1 == std::ssize(_slots))
        _completeEffect->SetActive(true);
    target.brightness = 1;
    co_await ScaleTo(&target, {1.3f, 1.3f, 1}, 0.1f);
    co_await ScaleTo(&target, {1, 1, 1}, 0.15f);
}
