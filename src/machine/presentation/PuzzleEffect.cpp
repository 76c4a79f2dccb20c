#include "machine/presentation/PuzzleEffect.h"

#include "activities/DoubleSpecialWinActivityController.h"
#include "core/features/CorePlayModuleFreeSpin.h"
#include "core/spin/CoreMachine.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Button.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "events/MachineEvents.h"
#include "framework/FrameTimer.h"
#include "framework/TovrelEventManager.h"
#include "machine/GameData.h"
#include "machine/PuzzleConfig.h"
#include "machine/PuzzleMachine.h"
#include "machine/PuzzleUtility.h"
#include "machine/presentation/FreeSpinController.h"
#include "machine/presentation/MachineBarBase.h"
#include "machine/presentation/PuzzleEffectConfig.h"
#include "machine/presentation/SideLights.h"
#include "machine/presentation/SpecialWinEffect.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/reels/PuzzleReelEffects.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "shell/audio/AudioManager.h"
#include "shell/widgets/NumberTickHandler.h"
#include "userdata/CreditsManager.h"
#include "utility/RandomUtility.h"
#include "utility/StringUtility.h"
#include "utility/TypeUtility.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(PuzzleEffect, FIELD(_banners), FIELD(_highWin), FIELD(_upperWinEffect))

namespace {

// In seconds.
constexpr double kStartEffect = 3, kSpinEnd = 0.5, kRespinPreEffect = 2;
constexpr double kMusicPause = 30; // unless the banner is closed before
constexpr float kDoubling = 1.4f;  // after the count, in a round that pays twice
constexpr float kDoubleSpecialWinDelay = 1.5f, kDoubleSpecialWinTick = 1.5f, kDoubleSpecialWinPause = 0.1f;
constexpr float kShake = 1.2f;

MachineController& Controller() {
    return MachineController::Instance();
}

// Shown over the reels while a bonus game turns them. Empty if there is none.
std::string GetSmallGameEffectName(const BasicConfig& basic) {
    const std::string& own = basic.SmallGameEffect;
    if (basic.HasSmallGame(SmallGameState::FreeSpin)) {
        const bool hasEffect = basic.FreeSpinType != FreeSpinType::RedHotReSpin;
        return !hasEffect ? "" : own.empty() ? "FX_FreeSpinWord" : own;
    }
    if (basic.HasSmallGame(SmallGameState::Rewind))
        return own.empty() ? "FX_RewindWord" : own;
    const bool usesOwn =
        basic.HasSmallGame(SmallGameState::SwitchSymbol) || basic.HasSmallGame(SmallGameState::RandomSpin);
    return usesOwn ? own : "";
}

} // namespace

void PuzzleEffect::Init(PuzzleMachine& machine) {
    _machine = &machine;
    _symbols.Init(machine);
    for (const auto& banner : _banners) {
        banner->GetNode().SetActive(false);
        banner->Number().completeHandler.Add(this, &PuzzleEffect::OnNumberCounted);
        banner->ShareButton().clicked.Add(this, &PuzzleEffect::OnClickQuitEffect);
    }
    Node& frame = machine.ReelFrame().GetNode();
    const BasicConfig& basic = Controller().BasicConfig();
    _sides.Init(frame);
    _wholeReelLight =
        PuzzleEffectConfig::Create(&frame, PuzzleEffectConfig::GetPath("SpecialWholeReelWhenWin_FrameLight"));
    if (!basic.RespinPreEffect.empty())
        _respinPreEffect = PuzzleEffectConfig::Create(&GetNode(), basic.RespinPreEffect);
    if (const std::string effect = GetSmallGameEffectName(basic); !effect.empty())
        _smallGameEffect =
            PuzzleEffectConfig::Create(frame.FindDeep("SmallGameEffectParent"), "Effect/Prefab/" + effect);
    _sideLights = machine.GetNode().GetBelow<SideLights>();
    _sideLights->Init();

    if (basic.StartEffect.empty()) {
        StartIdleEffect();
        return;
    }
    _sides.Show(ReelSide::Start, true);
    _startToIdle = FrameTimer::Start(*this, kStartEffect, [this] {
        _sides.Show(ReelSide::Start, false);
        StartIdleEffect();
    });
}

void PuzzleEffect::StartIdleEffect() {
    RaiseMeshLightStateChangeEvent(MeshLightState::PuzzleIdle);
    _sides.Show(ReelSide::Idle, true);
}

void PuzzleEffect::EnterSpin() {
    RaiseMeshLightStateChangeEvent(MeshLightState::PuzzleSpin);
    const SmallGameState bonus = Controller().CoreMachine()->SmallGameState();
    const bool isBonus = bonus == SmallGameState::FreeSpin || bonus == SmallGameState::Rewind;
    _sides.Show(isBonus ? ReelSide::Respin : ReelSide::Spin, true);
    if (Controller().BasicConfig().IsOnlyMiddleReelIdleReelSideEffect)
        return; // that light stays on
    _startToIdle.Stop();
    _sides.Show(ReelSide::Start, false);
    _sides.Show(ReelSide::Idle, false);
}

void PuzzleEffect::EndSpinEffect() {
    _sides.Show(ReelSide::Spin, false);
    _sides.Show(ReelSide::Respin, false);
    if (Controller().BasicConfig().IsNoSpinEndEffect) {
        StartIdleEffect();
        return;
    }
    _sides.Show(ReelSide::SpinEnd, true);
    FrameTimer::Start(*this, kSpinEnd, [this] {
        _sides.Show(ReelSide::SpinEnd, false);
        if (Controller().State == MachineState::Idle)
            StartIdleEffect();
    });
}

void PuzzleEffect::StartRespinPreEffect() {
    if (!_respinPreEffect)
        return;
    _respinPreEffect->SetActive(true);
    FrameTimer::Start(*this, kRespinPreEffect, [this] { _respinPreEffect->SetActive(false); });
}

void PuzzleEffect::StartHypeEffect() {
    RaiseMeshLightStateChangeEvent(MeshLightState::PuzzleHype);
}

void PuzzleEffect::StartSmallGameEffect() {
    const CoreMachine& core = *Controller().CoreMachine();
    if (core.SmallGameState() == SmallGameState::RandomSpin)
        AudioManager::PlaySound(
            TypeUtility::GetEnumFromString(core.Name() + "_FreeSpinTip", AudioType::None));
    if (!_smallGameEffect)
        return;
    _smallGameEffect->SetActive(true);
    auto* counter = _smallGameEffect->GetBelow<FreeSpinController>();
    if (const auto* spins = dynamic_cast<const CorePlayModuleFreeSpin*>(&core.PlayModule()); counter && spins)
        counter->SetCurrentAndTotalCount(spins->RespinCount(), spins->FreeSpinData()->TotalFixCount());
}

void PuzzleEffect::EndSmallGameEffect() {
    if (_smallGameEffect)
        _smallGameEffect->SetActive(false);
}

void PuzzleEffect::RaiseMeshLightStateChangeEvent(MeshLightState state) {
    if (!Controller().BasicConfig().MeshLightEffect.empty())
        TovrelEventManager::instance().Raise(MeshLightStateChangeEvent{state});
}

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
        DoubleSpecialWinActivityController::Instance().TryUseBuff(Controller().GameData());
        ShowSpecialWinEffect(type);
    }
    StartWinEffectWithOutSpecialEffect(type, normalType, shouldRespin, changeShowLine);
}

void PuzzleEffect::StartWinEffectWithOutSpecialEffect(
    WinType type, NormalWinType, bool shouldRespin, bool changeShowLine) {
    _symbols.Show(type, shouldRespin, changeShowLine);
    _symbols.ShowSpecialSymbolLights();
    _sideLights->Refresh();
}

void PuzzleEffect::ShowNormalWinEffect(NormalWinType type) {
    if (type != NormalWinType::None)
        RaiseMeshLightStateChangeEvent(
            type == NormalWinType::High ? MeshLightState::PuzzleHighWin : MeshLightState::PuzzleLowWin);
    _sides.Show(ReelSide::NormalWin, true);
    AudioManager::PlaySound(Controller().BasicConfig().NormalWinSideSound);
    if (_wholeReelLight)
        _wholeReelLight->SetActive(true);
    _highWin->SetActive(type == NormalWinType::High);
    for (const auto& reel : _machine->ReelList()) {
        reel->Effects().Show(ReelLight::NormalWin, type == NormalWinType::Low);
        reel->Effects().Show(ReelLight::BigWin, type == NormalWinType::High);
    }
}

void PuzzleEffect::HideNormalWinEffect() {
    _sides.Show(ReelSide::NormalWin, false);
    if (_wholeReelLight)
        _wholeReelLight->SetActive(false);
    _highWin->SetActive(false);
    for (const auto& reel : _machine->ReelList()) {
        reel->Effects().Show(ReelLight::NormalWin, false);
        reel->Effects().Show(ReelLight::BigWin, false);
    }
}

void PuzzleEffect::ShowSpecialWinEffect(WinType type) {
    if (type == WinType::Big)
        RaiseMeshLightStateChangeEvent(MeshLightState::PuzzleBigWin);
    _sides.Show(ReelSide::BigWin, true);
    if (_wholeReelLight)
        _wholeReelLight->SetActive(true);
    for (const auto& reel : _machine->ReelList())
        reel->Effects().Show(ReelLight::BigWin, true);
    const auto banner =
        std::ranges::find_if(_banners, [type](const auto& b) { return b->WinType() == type; });
    if (banner == _banners.end())
        return;
    _banner = *banner;
    _banner->Show();
    DecorateBanner(type != WinType::Jackpot); // which has enough of its own
    if (_banner->Shake() > 0)
        Start(Shake(_banner->Shake()));
    _preSpinMode = Controller().Mode;

    const std::uint64_t win = GetSpecialWinAmount();
    float seconds = Controller().PuzzleConfig->GetNumberTickTime();
    _banner->Number().StartTick(0, win, seconds);
    if (Controller().Special == SpecialMode::DoubleWin) {
        seconds += kDoubling;
        FrameTimer::Start(*_banner, seconds, [text = _banner->Number().text, win] {
            text->text = StringUtility::ConvertDigitalULongToString(2 * win);
        });
    }
    if (std::exchange(DoubleSpecialWinActivityController::Instance().CanShowEffect, false))
        _doubling = Start(TryPlayDoubleSpecialWinAnim(win, seconds + kDoubleSpecialWinDelay));
    Controller().SpinData.SetNumberTickTime(seconds);
    PlaySpecialWinSound();
}

// The views of some bonus games have shown by themselves what the round had won before.
std::uint64_t PuzzleEffect::GetSpecialWinAmount() const {
    const SmallGameState bonus = Controller().CoreMachine()->SmallGameState();
    const bool isShown = bonus == SmallGameState::BonusFewTimesRespin || bonus == SmallGameState::MineCar ||
        bonus == SmallGameState::Cornucopia;
    return isShown ? Controller().GetCurSpinResult()->WinAmount : Controller().GameData().WinAmount();
}

// What was paid a second time counts up after the win itself.
Step PuzzleEffect::TryPlayDoubleSpecialWinAnim(std::uint64_t win, float delay) {
    _banner->PlayDoubleIt();
    co_await Seconds(delay);
    if (_banner) // else the player has closed it
        _banner->Number().StartTick(win, 2 * win, kDoubleSpecialWinTick);
    co_await Seconds(kDoubleSpecialWinTick + kDoubleSpecialWinPause);
    TovrelEventManager::instance().Raise(CreditsChangeEvent{0, CreditsChangeSource::None});
}

void PuzzleEffect::DecorateBanner(bool isShown) {
    _upperWinEffect->SetActive(isShown);
    _machine->MachineBar().WinBetFrameEffect->SetActive(isShown);
}

// The fanfare has the machine's music to itself.
void PuzzleEffect::PlaySpecialWinSound() {
    AudioManager::StopMachineBGM();
    _resumeMusic.Stop();
    _resumeMusic = FrameTimer::Start(*this, kMusicPause, [] { AudioManager::ResumeMachineBGM(); });
}

// Less and less.
Step PuzzleEffect::Shake(float strength) {
    return Tween(kShake, Ease::OutQuad, [node = Ref(&_machine->GetNode()), strength](float share) {
        const float reach = strength * (1 - share), turn = 60 * share;
        node->SetPosition({reach * std::sin(turn), reach * std::cos(1.3f * turn), 0});
    });
}

void PuzzleEffect::OnNumberCounted(NumberTickHandler& number) {
    if (!_banner || &number != &_banner->Number())
        return; // of a banner that the next spin has hidden
    Controller().SpinData.IsUserTriggeredNextSpin = false;
    _canTouchToCancelEffect = true;
    _banner->ShowHint(_preSpinMode == SpinMode::Auto);
}

bool PuzzleEffect::IsShowingSpecialWinEffect() const {
    return _banner;
}

void PuzzleEffect::OnFrame() {
    const Input& input = World::Current().input;
    if (!_canTouchToCancelEffect || !input.HasTouchBegun())
        return;
    // A press that spins is for the machine alone: else it would switch auto spin off and on again. The
    // banner's own button switches it off.
    const Node* control = input.TargetAt(input.Touches().front().point);
    if (_machine->MachineBar().IsForSpinning(control) || control == &_banner->ShareButton().GetNode())
        return;
    OnClickQuitEffect();
    if (_preSpinMode == SpinMode::Auto)
        _machine->SpinButtonLongPressed();
}

// The lights around the reels and the symbols stay until the next spin.
void PuzzleEffect::OnClickQuitEffect() {
    _canTouchToCancelEffect = false;
    AudioManager::ResumeMachineBGM();
    _machine->SetSpinMode(SpinMode::Normal);
    _banner->Hide();
    _banner = nullptr;
    RaiseMeshLightStateChangeEvent(MeshLightState::None);
}

// Often enough after the greatest wins.
bool PuzzleEffect::CanPopStarComment(WinType type) {
    return type == WinType::Jackpot || type == WinType::Incredible ||
        (type == WinType::Epic && RandomUtility::RandomRangeWithoutRandomGenerator(0, 999) > 500);
}

void PuzzleEffect::PlayDoubleWinAnim(Animator& anim) {
    anim.SetTrigger("play");
}

void PuzzleEffect::HideSpecialWinEffect() {
    _sides.Show(ReelSide::BigWin, false);
    DecorateBanner(false);
    _canTouchToCancelEffect = false;
    if (!_banner)
        return;
    _doubling.Stop();
    AudioManager::ResumeMachineBGM();
    _banner->Hide();
    _banner = nullptr;
}

void PuzzleEffect::EndWinEffectWithSymbolWin() {
    HideNormalWinEffect();
    HideSpecialWinEffect();
    _symbols.HideSpecialSymbolLights();
}

void PuzzleEffect::EndWinEffect() {
    _symbols.Hide();
    HideNormalWinEffect();
    HideSpecialWinEffect();
    _sideLights->Refresh();
}
