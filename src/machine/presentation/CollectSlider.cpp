#include "machine/presentation/CollectSlider.h"

#include "core/spin/CoreMachine.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/PuzzleEffectConfig.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/symbols/PuzzleSymbolBase.h"
#include "shell/audio/AudioManager.h"

using namespace engine;

COMPONENT_TYPE(CollectSlider, FIELD(_slots), FIELD(_marker))

namespace {

constexpr float kEmpty = 0.25f;                  // brightness of a slot
constexpr float kFlySeconds = 0.6f;              // unless the machine says otherwise
constexpr const char* kMarker = "CollectMarker"; // on a symbol

} // namespace

void CollectSlider::Init(PuzzleMachine& machine) {
    _machine = &machine;
    const BasicConfig& basic = MachineController::Instance().BasicConfig();
    const auto create = [this](const std::string& name) {
        return name.empty() ? nullptr : PuzzleEffectConfig::Create(&GetNode(), "Effect/Prefab/" + name);
    };
    _collectEffect = create(basic.CollectEffect);
    _completeEffect = create(basic.CollectCompleteEffect);
    UpdateCollectNum();
    MachineController::Instance().StartSpinEventHandler.Add(this, &CollectSlider::GenerateCollectOnSymbol);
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
    for (int slot = 0; const auto& image : _slots)
        image->GetNode().brightness = slot++ < count ? 1 : kEmpty;
    if (_completeEffect)
        _completeEffect->SetActive(count >= std::ssize(_slots));
}

// They come into view with their symbols and leave with them.
void CollectSlider::GenerateCollectOnSymbol() {
    UpdateCollectNum();
    for (const CoreCollectData& collect : MachineController::Instance().GetCurSpinResult()->CollectDataList) {
        PuzzleSymbolBase& symbol =
            _machine->ReelList()[collect.ReelIndex]->GetPuzzleSymbol(collect.StopIndex);
        symbol.AddHandler = [this, &symbol] {
            UIUtility::CreateObj(_marker, &symbol.GetNode())->SetName(kMarker);
            symbol.PopHandler = [&symbol] {
                if (Node* marker = symbol.GetNode().Find(kMarker))
                    marker->Destroy();
            };
        };
    }
}

Step CollectSlider::PerformCollect() {
    const std::shared_ptr<CoreSpinResult> result = MachineController::Instance().GetCurSpinResult();
    StepHandle last;
    for (const CoreCollectData* collect : result->GetPayLineCollectList()) {
        const PuzzleReel& reel = *_machine->ReelList()[collect->ReelIndex];
        Node* marker = reel.GetPuzzleSymbol(collect->StopIndex).GetNode().Find(kMarker);
        if (marker && _count < std::ssize(_slots))
            last = Start(Fly(marker, _count++));
    }
    co_await Until([last] { return !last.IsRunning(); });
}

Step CollectSlider::Fly(Ref<Node> marker, int slot) {
    const BasicConfig& basic = MachineController::Instance().BasicConfig();
    const float seconds = basic.CollectFlyDuration > 0 ? basic.CollectFlyDuration : kFlySeconds;
    Node& target = _slots[slot]->GetNode();
    Node* flying = UIUtility::CreateObj(_marker, &GetNode());
    flying->SetWorldPosition(marker->WorldPosition());
    marker->Destroy();
    AudioManager::PlaySound(basic.CollectFlyAudio);
    const Vec3 place{target.LocalPosition().x, target.LocalPosition().y, 0};
    co_await MoveTo(flying, place, seconds, Ease::InOutQuad);
    flying->Destroy();
    AudioManager::PlaySound(AudioType::CollectGlass);
    if (_collectEffect) {
        _collectEffect->SetPosition(place);
        _collectEffect->SetActive(false); // it may still show the one before
        _collectEffect->SetActive(true);
    }
    if (_completeEffect && slot + 1 == std::ssize(_slots))
        _completeEffect->SetActive(true);
    target.brightness = 1;
    co_await ScaleTo(&target, {1.3f, 1.3f, 1}, 0.1f);
    co_await ScaleTo(&target, {1, 1, 1}, 0.15f);
}
