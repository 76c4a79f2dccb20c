/*
 * Builds a machine whose bars, background and sign come from assets named in its settings, and
 * darkens the screen for the DemonHunter game. The parts are added after the base class has made
 * its own, and a bar is replaced only where the machine brings one. On machines with that game,
 * events switch GlobalMask and lift the last reel to a separate layer: a hype turns both on, the
 * stop of the bonus effect lowers the reel, and later win events decide about the mask anew.
 */
#include "machine/skins/PuzzleMachineThemeSkin.h"

#include "assets/MachineViews.h"
#include "core/spin/BasicConfig.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/CoreUtility.h"
#include "engine/core/Node.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/presentation/JackpotCheckBehaviour.h"
#include "machine/presentation/PuzzleEffect.h"
#include "machine/presentation/SpecialWinBanners.h"
#include "machine/presentation/ThemeMachineBar.h"
#include "machine/reels/PuzzleReel.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleMachineThemeSkin,
    FIELD(_machineBackground),
    FIELD(_machineTipsParent),
    FIELD(MahcineBarParent),
    FIELD(UpSmallGameParent),
    FIELD(DownSmallGameParent),
    FIELD(GlobalMask))

namespace {

constexpr int kAllHunters = 9; // that three reels have room for

const BasicConfig& Settings() {
    return MachineController::Instance().BasicConfig();
}

// At the place that the template itself names; null if the machine has none.
Node* Add(const std::string& asset, Node* parent) {
    const std::string& machine = MachineController::Instance().Name();
    return asset.empty() ? nullptr : UIUtility::CreateMachineAsset("Game/" + asset, machine, parent);
}

} // namespace

void PuzzleMachineThemeSkin::Init(const std::string& machine) {
    PuzzleMachine::Init(machine);
    GlobalMask->SetActive(false);
    // The mask and the raised reel serve this one game, so other machines register none of these
    // listeners.
    if (!Settings().HasSmallGame(SmallGameState::DemonHunter))
        return;
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &PuzzleMachineThemeSkin::OnHypeTrigger);
    events.AddListener(this, &PuzzleMachineThemeSkin::OnStopBonusEffect);
    events.AddListener(this, &PuzzleMachineThemeSkin::OnWinScroll);
    events.AddListener(this, &PuzzleMachineThemeSkin::OnShowSymbolWin);
    // Whatever the events of a spin have left behind, its end takes the mask away.
    MachineController::Instance().EndSpinEventHandler.Add(this, [this] { GlobalMask->SetActive(false); });
}

void PuzzleMachineThemeSkin::InitImages() {
    PuzzleMachine::InitImages();
    InitBottomBar();
    InitTopBar();
    InitMachineBackgroundTemplate();
    InitMachineTips();
}

void PuzzleMachineThemeSkin::InitBackgroundTemplate() {
    Add(Settings().BackgroundPrefab, _backgroundParent);
}

void PuzzleMachineThemeSkin::InitBottomBar() {
    const Node* own = Add(Settings().ThemeMachineBottomBar, MahcineBarParent);
    // Unless the asset exists and carries a ThemeMachineBar, the ordinary bar stays in use.
    auto* bar = own ? own->Get<ThemeMachineBar>() : nullptr;
    if (!bar)
        return;
    // The old node is reached through _machineBar, so it has to be destroyed before the member is
    // pointed at the new bar.
    _machineBar->GetNode().Destroy();
    _machineBar = bar;
    // The banners hold their own reference to the win effect, which must follow the change of
    // bars.
    _effect->GetNode().Get<SpecialWinBanners>()->upperWinEffect = bar->UpperWinEffect;
}

void PuzzleMachineThemeSkin::InitTopBar() {
    Node* own = Add(Settings().ThemeMachineTopBar, MahcineBarParent);
    if (!own)
        return;
    own->SetSiblingIndex(0); // icons look for their place by its name before the other bar has gone
    ExchangeTopBar(*own);
    if (auto* jackpots = own->GetBelow<JackpotCheckBehaviour>())
        jackpots->Init();
}

void PuzzleMachineThemeSkin::InitMachineBackgroundTemplate() {
    Add(Settings().MachineBackgroundPrefab, _machineBackground);
}

void PuzzleMachineThemeSkin::InitMachineTips() {
    Add(Settings().MachineAdsPrefab, _machineTipsParent);
}

void PuzzleMachineThemeSkin::OnHypeTrigger(const HypeTriggerEvent& event) {
    // The end of a hype changes nothing here; OnStopBonusEffect lowers the reel and settles the
    // mask.
    if (!event.IsHype)
        return;
    GlobalMask->SetActive(true);
    RaiseHypeReel(true);
}

void PuzzleMachineThemeSkin::OnStopBonusEffect(const DemonHunterStopBonusEffect& event) {
    // The reel goes down in either case. If the target symbol has come the dark remains, and the
    // bonus symbols stand out one by one instead, each lifted by its own DemonHunterPuzzleSymbol.
    RaiseHypeReel(false);
    GlobalMask->SetActive(event.HaveTargetSymbol);
}

void PuzzleMachineThemeSkin::OnWinScroll(const WinScrollEffect& event) {
    // ShowScroll has no say here. An event with all its flags false, as DemonHunterPuzzleSymbol
    // raises after its extra effect, takes the mask away.
    GlobalMask->SetActive(event.ShowNormal || event.ShowTower);
}

void PuzzleMachineThemeSkin::OnShowSymbolWin(const ShowSymbolWinEffectEvent& event) {
    const auto isHunter = [](const CoreSymbol& symbol) {
        return symbol.Data->name == "DemonHunter" || CoreUtility::IsSymbolMatch(symbol, SymbolType::Wild);
    };
    // Hunters and wilds count together, and the total must be exactly nine: six hunters and three
    // wilds play the sound, eight matches do not.
    if (std::ranges::count_if(event.SpinResult->FinalSymbolList, isHunter) == kAllHunters)
        AudioManager::PlayOwnSound(AudioType::M87_Jackpot);
}

void PuzzleMachineThemeSkin::RaiseHypeReel(bool isRaised) {
    Node& reel = ReelList().back()->GetNode();
    // Only hasLayer tells raised from lowered; the layer number is 1 both times.
    reel.hasLayer = isRaised;
    reel.layer = 1;
}
