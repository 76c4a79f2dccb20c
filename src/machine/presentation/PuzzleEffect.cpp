#include "machine/presentation/PuzzleEffect.h"

#include "core/spin/CoreMachine.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "framework/FrameTimer.h"
#include "machine/GameData.h"
#include "machine/PuzzleConfig.h"
#include "machine/PuzzleMachine.h"
#include "machine/PuzzleUtility.h"
#include "machine/presentation/MachineBarBase.h"
#include "machine/presentation/SpecialWinEffect.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/reels/PuzzleReelEffects.h"
#include "shell/audio/AudioManager.h"
#include "shell/widgets/NumberTickHandler.h"

using namespace engine;

COMPONENT_TYPE(PuzzleEffect, FIELD(_banners))

namespace {

constexpr double kMusicPause = 30; // seconds, unless the banner is closed before

MachineController& Controller() {
    return MachineController::Instance();
}

} // namespace

void PuzzleEffect::Init(PuzzleMachine& machine) {
    _machine = &machine;
    _symbols.Init(machine);
    for (const auto& banner : _banners) {
        banner->GetNode().SetActive(false);
        banner->Number().completeHandler.Add(this, &PuzzleEffect::OnNumberCounted);
    }
}

void PuzzleEffect::EnterSpin() {}

void PuzzleEffect::EndSpinEffect() {}

void PuzzleEffect::StartRespinPreEffect() {}

void PuzzleEffect::StartWinEffect(
    WinType type, NormalWinType normalType, bool shouldRespin, bool changeShowLine) {
    const CoreSpinResult& result = *Controller().GetCurSpinResult();
    if (shouldRespin) {
        ShowNormalWinEffect(normalType);
        if (result.WinRatio > 0)
            AudioManager::PlaySound(AudioType::NormalRespinWin);
    } else if (type == WinType::Normal && result.TotalWinRatio() > 0) {
        ShowNormalWinEffect(normalType);
        if (result.NormalWinType == NormalWinType::High)
            AudioManager::PlaySound(AudioType::NormalHighWin);
        else if (result.NormalWinType == NormalWinType::Low)
            AudioManager::PlaySound(AudioType::NormalLowWin);
    } else if (PuzzleUtility::IsSpecialWin(type)) {
        ShowSpecialWinEffect(type);
    }
    StartWinEffectWithOutSpecialEffect(type, normalType, shouldRespin, changeShowLine);
}

void PuzzleEffect::StartWinEffectWithOutSpecialEffect(
    WinType type, NormalWinType, bool shouldRespin, bool changeShowLine) {
    _symbols.Show(type, shouldRespin, changeShowLine);
    _symbols.ShowSpecialSymbolLights();
}

void PuzzleEffect::ShowNormalWinEffect(NormalWinType type) {
    AudioManager::PlaySound(Controller().BasicConfig().NormalWinSideSound);
    for (const auto& reel : _machine->ReelList()) {
        reel->Effects().Show(ReelLight::NormalWin, type == NormalWinType::Low);
        reel->Effects().Show(ReelLight::BigWin, type == NormalWinType::High);
    }
}

void PuzzleEffect::ShowSpecialWinEffect(WinType type) {
    for (const auto& reel : _machine->ReelList())
        reel->Effects().Show(ReelLight::BigWin, true);
    const auto banner =
        std::ranges::find_if(_banners, [type](const auto& b) { return b->WinType() == type; });
    if (banner == _banners.end())
        return;
    _banner = *banner;
    _banner->GetNode().SetActive(true);
    _preSpinMode = Controller().Mode;
    const float seconds = Controller().PuzzleConfig->GetNumberTickTime();
    _banner->Number().StartTick(0, Controller().GameData().WinAmount(), seconds);
    Controller().SpinData.SetNumberTickTime(seconds);

    AudioManager::StopSoundBGM();
    _banner->PlaySounds();
    _resumeMusic.Stop();
    _resumeMusic = FrameTimer::Start(*this, kMusicPause, [this] { _machine->PlayMachineBGM(); });
}

bool PuzzleEffect::IsShowingSpecialWinEffect() const {
    return _banner;
}

void PuzzleEffect::OnFrame() {
    // A press on the spin button is for the machine alone: else it would switch auto spin off and on again.
    if (!_canTouchToCancelEffect || !World::Current().input.HasTouchBegun() ||
        _machine->MachineBar().IsSpinButtonHeld())
        return;
    OnClickQuitEffect();
    if (_preSpinMode == SpinMode::Auto)
        _machine->SpinButtonLongPressed();
}

void PuzzleEffect::OnClickQuitEffect() {
    _resumeMusic.Stop();
    _machine->PlayMachineBGM();
    _machine->SetSpinMode(SpinMode::Normal);
    HideBanner();
}

void PuzzleEffect::HideBanner() {
    _canTouchToCancelEffect = false;
    if (!_banner)
        return;
    _banner->StopSounds();
    _banner->GetNode().SetActive(false);
    _banner = nullptr;
}

void PuzzleEffect::EndWinEffect() {
    _symbols.Hide();
    HideBanner();
    for (const auto& reel : _machine->ReelList()) {
        reel->Effects().Show(ReelLight::NormalWin, false);
        reel->Effects().Show(ReelLight::BigWin, false);
    }
}
