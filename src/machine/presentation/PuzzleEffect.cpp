#include "machine/presentation/PuzzleEffect.h"

#include "core/spin/CoreMachine.h"
#include "engine/core/Log.h"
#include "engine/core/Node.h"
#include "events/MachineEvents.h"
#include "framework/FrameTimer.h"
#include "framework/TovrelEventManager.h"
#include "machine/GameData.h"
#include "machine/PuzzleMachine.h"
#include "machine/PuzzleUtility.h"
#include "machine/presentation/ButterflyHitController.h"
#include "machine/presentation/ButterflyHitEffectController.h"
#include "machine/presentation/MachineBarBase.h"
#include "machine/presentation/PuzzleEffectConfig.h"
#include "machine/presentation/PuzzleMeshLightController.h"
#include "machine/presentation/SideLights.h"
#include "machine/presentation/SmallGameEffectBase.h"
#include "machine/presentation/SpecialReelBackController.h"
#include "machine/presentation/SpecialWinBanners.h"
#include "machine/presentation/SymbolFlyEffectController.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/reels/PuzzleReelEffects.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "ui/audio/AudioManager.h"
#include "utility/RandomUtility.h"
#include "utility/TypeUtility.h"

using namespace engine;

COMPONENT_TYPE(PuzzleEffect, FIELD(_banners), FIELD(_highWin))

namespace {

// In seconds.
constexpr double kStartEffect = 3, kSpinEnd = 0.5, kRespinPreEffect = 2;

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

// Null on machines without any.
template <class T>
T* CreateButterfly(const PuzzleMachine& machine, const std::string& effect) {
    Node* node =
        effect.empty() ? nullptr : PuzzleEffectConfig::Create(&machine.GetNode(), "Effect/Prefab/" + effect);
    if (!node)
        return nullptr;
    node->SetActive(true);
    return node->Get<T>();
}

SmallGameEffectBase* CreateSmallGameEffect(Node* parent, const std::string& name) {
    Node* effect = PuzzleEffectConfig::Create(parent, "Effect/Prefab/" + name);
    if (!effect)
        return nullptr;
    auto* own = effect->Get<SmallGameEffectBase>();
    return own ? own : effect->Add<SmallGameEffectBase>();
}

} // namespace

void PuzzleEffect::Init(PuzzleMachine& machine) {
    _machine = &machine;
    _symbols.Init(machine);
    _banners->Init(machine);
    _banners->Closed.Add(this, [this] { RaiseMeshLightStateChangeEvent(MeshLightState::None); });
    Node& frame = machine.ReelFrame().GetNode();
    const BasicConfig& basic = Controller().BasicConfig();
    _sides.Init(frame);
    _wholeReelLight =
        PuzzleEffectConfig::Create(&frame, PuzzleEffectConfig::GetPath("SpecialWholeReelWhenWin_FrameLight"));
    if (!basic.RespinPreEffect.empty())
        _respinPreEffect = PuzzleEffectConfig::Create(&GetNode(), basic.RespinPreEffect);
    Node* smallGames = frame.FindDeep("SmallGameEffectParent");
    if (const std::string effect = GetSmallGameEffectName(basic); !effect.empty())
        _smallGameEffect = CreateSmallGameEffect(smallGames, effect);
    _symbolFlyEffect = Node::Create("SymbolFly", smallGames)->Add<SymbolFlyEffectController>();
    _butterflyHit = CreateButterfly<ButterflyHitController>(machine, basic.ButterflyHitEffect);
    const std::vector<float> butterflyStart = basic.GetKeyValues<float>("ButterFlyStartPos");
    if (_butterflyHit && butterflyStart.size() >= 2)
        _butterflyHit->SetStartPosition({butterflyStart[0], butterflyStart[1]});
    _butterflyHitEffect =
        CreateButterfly<ButterflyHitEffectController>(machine, basic.ButterflyHitTwinkleEffect);
    if (!basic.MeshLightEffect.empty()) {
        const std::string path = "Effect/Prefab/" + Controller().Name() + "/" + basic.MeshLightEffect;
        if (Node* lights = PuzzleEffectConfig::Create(frame.Find("Backs"), path)) {
            lights->SetActive(true);
            _meshLights = lights->GetBelow<PuzzleMeshLightController>();
        }
    }
    if (!basic.SpecialReelBackEffect.empty()) {
        const std::string path = "Effect/Prefab/" + basic.SpecialReelBackEffect;
        if (Node* back = PuzzleEffectConfig::Create(frame.Find("Backs"), path)) {
            back->SetActive(true);
            _specialReelBack = back->Get<SpecialReelBackController>();
        }
    }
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
    if (core.SmallGameState() == SmallGameState::FreeSpin)
        RaiseMeshLightStateChangeEvent(MeshLightState::PuzzleFreeSpinStart);
    if (!_smallGameEffect)
        return;
    _smallGameEffect->ShowEffect();
    _machine->ReelFrame().ShowTitle(false);
}

void PuzzleEffect::EndSmallGameEffect() {
    if (_meshLights)
        _meshLights->EndFreeSpin();
    if (_smallGameEffect)
        _smallGameEffect->HideEffect();
    _machine->ReelFrame().ShowTitle(true);
}

Node* PuzzleEffect::SmallGameEffect() const {
    return _smallGameEffect ? &_smallGameEffect->GetNode() : nullptr;
}

void PuzzleEffect::StartSpecialReelBackEffectAnimation(const std::string& clip) {
    if (_specialReelBack)
        _specialReelBack->Play(clip);
}

void PuzzleEffect::StartSpecialReelBackEffectAnimationTrigger(const std::string& trigger) {
    if (_specialReelBack)
        _specialReelBack->PlayTrigger(trigger);
}

Step PuzzleEffect::StartButterflyHit() {
    if (_butterflyHit)
        co_await _butterflyHit->StartFly(_machine->MachineBar().GetWinPosition());
    else
        LogWarning(Controller().Name(), " has no butterfly for the wins of its free spins");
}

void PuzzleEffect::StartButterflyHitTwinkle() {
    if (_butterflyHitEffect)
        _butterflyHitEffect->Show();
}

void PuzzleEffect::RaiseMeshLightStateChangeEvent(
    MeshLightState state, std::variant<std::monostate, int, float> data) {
    if (!Controller().BasicConfig().MeshLightEffect.empty())
        TovrelEventManager::instance().Raise(MeshLightStateChangeEvent{state, data});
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
    _banners->Show(type);
}

void PuzzleEffect::HideSpecialWinEffect() {
    _sides.Show(ReelSide::BigWin, false);
    _banners->Hide();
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

bool PuzzleEffect::IsShowingSpecialWinEffect() const {
    return _banners->IsShown();
}

void PuzzleEffect::TouchSpecialWinEffect() {
    _banners->OnTouch();
}

SpinMode PuzzleEffect::PreSpinMode() const {
    return _banners->PreSpinMode();
}

// Often enough after the greatest wins.
bool PuzzleEffect::CanPopStarComment(WinType type) {
    return type == WinType::Jackpot || type == WinType::Incredible ||
        (type == WinType::Epic && RandomUtility::RandomRangeWithoutRandomGenerator(0, 1000) > 500);
}
