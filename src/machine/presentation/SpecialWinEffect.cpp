#include "machine/presentation/SpecialWinEffect.h"

#include "core/spin/CoreSpinResult.h"
#include "core/spin/MachineConfig.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "framework/FrameTimer.h"
#include "machine/PuzzleMachine.h"
#include "ui/audio/AudioManager.h"
#include "ui/sharing/ShareButton.h"
#include "ui/sharing/ShareManager.h"
#include "ui/widgets/NumberTickHandler.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(
    SpecialWinEffect,
    FIELD(_winType),
    FIELD(_number),
    FIELD(_anim),
    FIELD(_hint),
    FIELD(_shareButton),
    FIELD(_sharePlace),
    OPTIONAL(_hero),
    OPTIONAL(_jackpotName),
    FIELD(_shake),
    FIELD(_ring),
    FIELD(_fanfare),
    FIELD(_voice),
    FIELD(_voiceDelay),
    CLIP_EVENT(OnTitle))

namespace {

constexpr float kShake = 1.2f; // seconds

// Less and less.
Step Shake(Ref<Node> node, float strength) {
    return Tween(kShake, Ease::OutQuad, [node, strength](float share) {
        const float reach = strength * (1 - share), turn = 60 * share;
        node->SetPosition({reach * std::sin(turn), reach * std::cos(1.3f * turn), 0});
    });
}

// As the boards beside the reels call them.
const char* GetJackpotName(JackpotPoolType pool) {
    switch (pool) {
    case JackpotPoolType::Colossal:
        return "GRAND";
    case JackpotPoolType::Mega:
        return "MAJOR";
    case JackpotPoolType::Huge:
        return "MINOR";
    case JackpotPoolType::Big:
        return "MINI";
    case JackpotPoolType::None:
    case JackpotPoolType::Single:
    case JackpotPoolType::Incredible:
    case JackpotPoolType::Max:
        break;
    }
    return "WINNER";
}

} // namespace

ShareButton& SpecialWinEffect::ShareButton() const {
    return *_shareButton;
}

void SpecialWinEffect::Show() {
    if (_hero) {
        const SymbolConfig& symbols = MachineController::Instance().MachineConfig().SymbolConfig;
        _hero->sprite = "Images/Symbols/" + symbols.GetSymbolData(0).artAsset;
    }
    if (_jackpotName)
        _jackpotName->text =
            GetJackpotName(MachineController::Instance().GetCurSpinResult()->JackpotPoolType);
    _hint->SetActive(false);
    _shareButton->GetNode().SetActive(false);
    GetNode().SetActive(true);
    AudioManager::PlaySound(_ring);
    AudioManager::PlaySound(_fanfare);
    FrameTimer::Instance().StartTimer(_voiceDelay, [voice = _voice] { AudioManager::PlaySound(voice); });
}

void SpecialWinEffect::OnTitle() {
    PuzzleMachine& machine = *MachineController::Instance().View();
    if (_shake > 0)
        machine.Start(Shake(&machine.GetNode(), _shake));
}

void SpecialWinEffect::PlayDoubleIt() {
    _anim->SetTrigger("double");
}

void SpecialWinEffect::ShowHint(bool isAuto) {
    _hint->SetActive(isAuto);
    _shareButton->ChangeShareText(_sharePlace);
    _shareButton->GetNode().SetActive(true);
}

void SpecialWinEffect::Hide() {
    AudioManager::StopSound(_ring);
    AudioManager::StopSound(_fanfare);
    GetNode().SetActive(false);
}
