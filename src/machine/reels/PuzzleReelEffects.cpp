/*
 * Switches the lights around one reel on and off, picks its stop sound and gives hints on special
 * symbols that have landed. Init has to come first: it stores the reel and builds a node for each
 * ReelLight from the kLights table, and Show later toggles these nodes by index. While the reel
 * begins to land, PlayStop judges from the spin result. Once it has landed, PlayHalt looks at the
 * symbols on the reels themselves. Timed lights are hidden by timers started on this component,
 * and _hints keeps the timers of the symbol hints so that StartSpin or the presentation of wins
 * can cancel them.
 */
#include "machine/reels/PuzzleReelEffects.h"

#include "core/spin/CoreChecker.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "events/MachineEvents.h"
#include "framework/FrameTimer.h"
#include "framework/TovrelEventManager.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/PuzzleUtility.h"
#include "machine/presentation/PuzzleEffect.h"
#include "machine/presentation/PuzzleEffectConfig.h"
#include "machine/presentation/PuzzleMeshLightController.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/symbols/PuzzleSymbolBase.h"
#include "ui/audio/AudioManager.h"

#include <ranges>

using namespace engine;

COMPONENT_TYPE(
    PuzzleReelEffects,
    FIELD(_lights),
    FIELD(_cellLights),
    FIELD(_hypeLight),
    OPTIONAL(_lightMask),
    OPTIONAL(_highLight))

namespace {

// How long a timed light stays on before it is hidden again.
constexpr double kSpinEndSeconds = 0.5, kSuperSymbolSeconds = 1, kThawSeconds = 1, kSlideSeconds = 2;

using Setting = const std::string BasicSceneConfig::*;
using Offsets = const std::vector<float> BasicSceneConfig::*;
using Flag = const bool BasicSceneConfig::*;

// The settings are pointers to members, so the table is constant while CreateLight reads the
// values from the config of the current machine. A row sets either effect or name; one without
// offsets leaves the light where its template puts it.
struct LightData {
    const char* effect = nullptr; // FX_<machine>_<effect> in the machine's folder; else
    Setting name = nullptr;       // the setting that names the template
    Offsets offsets = nullptr;    // x and y for each reel
    // Null means that the light may be on every reel. A flag that is true keeps it to the reels
    // that IsAdjustEffectReel accepts.
    Flag isOnMiddleOnly = nullptr;
    Flag isNumbered = nullptr; // each reel has one of its own
};

// In the order of ReelLight.
constexpr LightData kLights[] = {
    {.effect = "Idle_ReelLight", .offsets = &BasicSceneConfig::ReelIdleEffectOffsets},
    {.effect = "Spin_ReelLight",
     .offsets = &BasicSceneConfig::ReelSpinEffectOffsets,
     .isOnMiddleOnly = &BasicSceneConfig::IsOnlyMiddleReelLightEffect},
    {.effect = "Spin_ReelLightEnd",
     .offsets = &BasicSceneConfig::ReelSpinEndEffectOffsets,
     .isOnMiddleOnly = &BasicSceneConfig::IsOnlyMiddleReelLightEndEffect},
    {.effect = "LowWin_FrameLight",
     .offsets = &BasicSceneConfig::ReelNormalWinEffectOffsets,
     .isOnMiddleOnly = &BasicSceneConfig::IsOnlyMiddleReelHighLowWinEffect},
    {.effect = "HighWin_FrameLight",
     .offsets = &BasicSceneConfig::ReelBigWinEffectOffsets,
     .isOnMiddleOnly = &BasicSceneConfig::IsOnlyMiddleReelHighLowWinEffect},
    {.name = &BasicSceneConfig::SpecialSymbolLightEffect,
     .offsets = &BasicSceneConfig::ReelSpecialEffectOffsets,
     .isNumbered = &BasicSceneConfig::EnableSpecialSymbolEffectIndex},
    {.name = &BasicSceneConfig::SuperSymbolLightEffect,
     .offsets = &BasicSceneConfig::ReelSpecialEffectOffsets,
     .isNumbered = &BasicSceneConfig::IsSuperSymbolMulti},
    {.name = &BasicSceneConfig::SlowDownReelEffect, .offsets = &BasicSceneConfig::ReelSpecialEffectOffsets},
    {.name = &BasicSceneConfig::RedHotSlideEffect, .offsets = &BasicSceneConfig::ReelSpecialEffectOffsets},
    {.name = &BasicSceneConfig::DragonMachineReelEffect,
     .offsets = &BasicSceneConfig::ReelSpecialEffectOffsets},
    {.name = &BasicSceneConfig::FrozenFadeInEffect, .offsets = &BasicSceneConfig::SymbolEffectOffsets},
    {.name = &BasicSceneConfig::FrozenFadeOutEffect, .offsets = &BasicSceneConfig::SymbolEffectOffsets},
    {.effect = "SymbolUp_Reel", .offsets = &BasicSceneConfig::SymbolEffectOffsets},
    {.effect = "SymbolDown_Reel", .offsets = &BasicSceneConfig::SymbolEffectOffsets},
    {.name = &BasicSceneConfig::MidReelWaitEndEffect},
    {.name = &BasicSceneConfig::IdleReelFreeSpinEffect,
     .offsets = &BasicSceneConfig::ReelSpecialEffectOffsets},
};
// Catches a row too few or too many, but not two rows in the wrong order.
static_assert(std::size(kLights) == kReelLightCount);

const MachineController& Machine() {
    return MachineController::Instance();
}

// The last entry goes on for those that a list lacks.
template <class T>
T At(const std::vector<T>& list, std::ptrdiff_t index) {
    // With two entries, index 5 gives the second one. An empty list gives an empty value, so calls
    // can be nested: a missing inner list leads to an empty name. The index must not be negative.
    return list.empty() ? T() : list[std::min(index, std::ssize(list) - 1)];
}

} // namespace

// The reel and its index are stored first because all the steps below read them.
void PuzzleReelEffects::Init(PuzzleReel& reel) {
    _reel = &reel;
    _reelIndex = reel.ReelIndex();
    // Three lights get the rows -1, 0 and 1. The size is cast before the minus sign, as negating
    // an unsigned number would wrap around. LightCell counts on the same order.
    for (int row = -static_cast<int>(_cellLights.size()) / 2; const auto& light : _cellLights) {
        const Vec2 place = reel.GetRowPosition(row++, *light->Parent());
        light->SetPosition({place.x, place.y, 0});
    }
    // Lights that the machine lacks stay null here, and Show skips them.
    for (int i = 0; i < kReelLightCount; ++i)
        _lightNodes[i] = CreateLight(static_cast<ReelLight>(i));
    InitHypeLights();
    InitReelLightParent();
    Show(ReelLight::Idle, true);
}

// Returns null if the light is not for this reel or the machine names no template for it.
// Otherwise it builds the path from the row in kLights, then places the node.
Node* PuzzleReelEffects::CreateLight(ReelLight light) const {
    const BasicConfig& basic = Machine().BasicConfig();
    const LightData& data = kLights[static_cast<int>(light)];
    // MidReelWaitEnd is bound to the middle without any flag, so its row in the table has none.
    const bool isOnMiddleOnly =
        light == ReelLight::MidReelWaitEnd || (data.isOnMiddleOnly && basic.*data.isOnMiddleOnly);
    if ((isOnMiddleOnly && !IsAdjustEffectReel()) || (data.name && (basic.*data.name).empty()))
        return nullptr;
    // Numbers start at 1, so the reel with index 0 takes the template ending in "1".
    std::string variant = data.isNumbered && basic.*data.isNumbered ? std::to_string(_reelIndex + 1) : "";
    // This list gives each reel its own kind of big win light. It is used only if it covers all
    // reels; a shorter one leaves the suffix empty.
    const std::vector<int>& kinds = basic.ReelBigWinFrameLightWithParameter;
    if (light == ReelLight::BigWin && std::ssize(kinds) >= basic.ReelCount)
        variant = std::to_string(kinds[_reelIndex]);
    // Appended last, so a big win light of kind 3 ends in "32" on such a reel.
    if (data.effect && _reel->IsSubordinateReel4())
        variant += "2"; // it is narrower than the others
    // Lights with an effect get their path from PuzzleEffectConfig, the others from the name in
    // the settings, which is not empty at this point.
    const std::string path = data.effect ? PuzzleEffectConfig::GetPath(data.effect, variant)
                                         : "Effect/Prefab/" + basic.*data.name + variant;
    Node* node = PuzzleEffectConfig::Create(_lights, path);
    if (node && data.offsets) {
        const Vec2 offset = PuzzleUtility::OfReel(basic.*data.offsets, _reelIndex);
        node->SetPosition({offset.x, offset.y, 0});
    }
    return node;
}

// The mask and the highlight are optional fields, so each needs both its image component and a
// configured picture before it is switched on.
void PuzzleReelEffects::InitReelLightParent() {
    const BasicConfig& basic = Machine().BasicConfig();
    _lights->SetActive(!basic.IsHideReelLightParent);
    if (_lightMask && !basic.ReelLightMaskImage.empty()) {
        _lightMask->GetNode().SetActive(true);
        _lightMask->sprite = "Images/Machines/" + basic.ReelLightMaskImage;
    }
    if (!_highLight || basic.ReelLightHighLightImage.empty())
        return;
    _highLight->GetNode().SetActive(true);
    _highLight->sprite = "Images/Machines/" + basic.ReelLightHighLightImage;
    // Comes after the sprite is set, since the size is that of the picture.
    _highLight->SetNativeSize();
    const Vec2 place = PuzzleUtility::OfReel(basic.ReelLightHighLightPos, _reelIndex);
    _highLight->GetNode().SetPosition({place.x, place.y, 0});
}

// Fills _hypeLights with one entry for each win type and a last one for the ratio. On reels that
// don't hype, the list stays empty.
void PuzzleReelEffects::InitHypeLights() {
    const BasicConfig& basic = Machine().BasicConfig();
    const std::vector<int> hypeReels = basic.HypeReelIndexes();
    // The rank among the hyping reels, not the reel index: with hype reels 2, 3 and 4, reel 3 has
    // place 1. Names are looked up by place, offsets by reel index.
    const auto place = std::ranges::find(hypeReels, _reelIndex) - hypeReels.begin();
    if (place == std::ssize(hypeReels))
        return;
    const Vec2 offset = PuzzleUtility::OfReel(basic.HypeEffectOffsets, _reelIndex);
    const auto add = [&](const std::string& name) {
        Node* light = name.empty() ? nullptr : PuzzleEffectConfig::Create(_lights, "Effect/Prefab/" + name);
        if (light)
            light->SetPosition({offset.x, offset.y, 0});
        // Null is added too, because ShowHype finds a light by its position in the list.
        _hypeLights.push_back(light);
    };
    for (int i = 0; i < std::ssize(basic.HypeEffectWinType); ++i)
        add(At(At(basic.HypeEffectForSpecialWin, i), place));
    // With two win types this becomes entry 2.
    add(At(basic.HypeEffectForRatio, place));
}

// The middle reel; on some machines all reels after a given one.
bool PuzzleReelEffects::IsAdjustEffectReel() const {
    const BasicConfig& basic = Machine().BasicConfig();
    // With five reels the middle is (5 + 1) / 2 = 3, so index 2. An AdjustReelCount of 3 adds the
    // indexes from 3 on, and 0 adds none.
    return _reelIndex + 1 == (basic.ReelCount + 1) / 2 ||
        (basic.AdjustReelCount != 0 && _reelIndex + 1 > basic.AdjustReelCount);
}

// Callers needn't ask whether the machine has the light.
void PuzzleReelEffects::Show(ReelLight light, bool isShown) {
    if (Node* node = _lightNodes[static_cast<int>(light)])
        node->SetActive(isShown);
}

// The fade-in node also serves as the state: if it already is as asked, nothing happens, so
// repeated calls don't replay the fade-out. Without a fade-in there is no fade-out either.
void PuzzleReelEffects::ShowFrozenEffect(bool isShown) {
    Node* frozen = _lightNodes[static_cast<int>(ReelLight::FrozenFadeIn)];
    if (!frozen || frozen->IsActiveSelf() == isShown)
        return;
    frozen->SetActive(isShown);
    Show(ReelLight::FrozenFadeOut, !isShown);
    // Also started on freezing, where it hides a light that is off already.
    FrameTimer::Start(*this, kThawSeconds, [this] { Show(ReelLight::FrozenFadeOut, false); });
}

// Any direction other than Down gets the upward arrow. The timer keeps its own copy of the choice,
// as the local variable is gone when it runs.
void PuzzleReelEffects::ShowSymbolSlideEffect(SpinDirection direction) {
    const ReelLight arrow = direction == SpinDirection::Down ? ReelLight::SymbolDown : ReelLight::SymbolUp;
    Show(arrow, true);
    FrameTimer::Start(*this, kSlideSeconds, [this, arrow] { Show(arrow, false); });
}

// With three lights the middle is 3 / 2 = 1, so row -1 is entry 0 and row 1 is entry 2. The row
// must lie within the lights that exist.
void PuzzleReelEffects::LightCell(int row) {
    _cellLights[_cellLights.size() / 2 + row]->SetActive(true);
}

void PuzzleReelEffects::EndCellLights() {
    for (const auto& light : _cellLights)
        light->SetActive(false);
}

void PuzzleReelEffects::StartSpin() {
    for (const ReelLight last : {ReelLight::Idle, ReelLight::IdleFreeSpin, ReelLight::MidReelWaitEnd})
        Show(last, false);
    Show(ReelLight::Spin, true);
    // Entries remain after their timer has run, so a hint may be hidden a second time here. The
    // timer is stopped first, or it could still act on the symbol during the new spin.
    for (auto& [symbol, end] : _hints) {
        end.Stop();
        HideHint(*symbol);
    }
    _hints.clear();
}

// Can be called again while an earlier run still waits for the machine to be idle. That run is
// stopped so that two of them don't switch the same lights.
void PuzzleReelEffects::StartReelLightEndEffect() {
    _spinEnd.Stop();
    _spinEnd = Start(EndSpinLight());
}

// Runs over many frames: the end light replaces the spin light for half a second, then the reel
// stays without either until the machine is idle.
Step PuzzleReelEffects::EndSpinLight() {
    Show(ReelLight::Spin, false);
    Show(ReelLight::SpinEnd, true);
    co_await Seconds(kSpinEndSeconds);
    Show(ReelLight::SpinEnd, false);
    co_await Until([] { return Machine().State == MachineState::Idle; });
    Show(ReelLight::Idle, true);
}

// HypeMatchID of the current result is the index into _hypeLights. With two win types, 0 and 1
// pick their lights and 2 picks the one for the ratio. Hiding turns off all of them, whatever the
// reason.
void PuzzleReelEffects::ShowHype(bool isShown) {
    const int reason = Machine().GetCurSpinResult()->HypeMatchID;
    for (int i = 0; Node * light : _hypeLights) {
        if (light)
            light->SetActive(isShown && i == reason);
        // Counts null entries too, to keep the index in step with the reason.
        ++i;
    }
    // One light of its own is enough to rule out the shared one, even if the present reason has
    // none.
    const bool hasOwn = std::ranges::any_of(_hypeLights, [](const Node* light) { return light != nullptr; });
    _hypeLight->SetActive(isShown && !hasOwn);
}

// The first two reels sound different if a big win can still come.
void PuzzleReelEffects::PlayStop() {
    // The index is tested first, so later reels skip the search through the payouts.
    const bool isBuilding = _reelIndex <= 1 && HasBuildingWin();
    AudioManager::PlaySound(
        !isBuilding           ? AudioType::StopReel
            : _reelIndex == 0 ? AudioType::StopReelSpecial1
                              : AudioType::StopReelSpecial2);
    const BasicConfig& basic = Machine().BasicConfig();
    // HasBuildingWin is false on multi-line machines, so this is their way to the light. The sound
    // stays the ordinary one.
    const bool isSuper =
        basic.IsMultiLineSuperSymbolLight && _reelIndex <= 1 && IsOnEachReel(PuzzleUtility::IsSpecialSymbol);
    if (isBuilding || isSuper) {
        Show(ReelLight::SuperSymbol, true);
        FrameTimer::Start(*this, kSuperSymbolSeconds, [this] { Show(ReelLight::SuperSymbol, false); });
        PuzzleEffect::RaiseMeshLightStateChangeEvent(MeshLightState::PuzzleSuperSymbol, _reelIndex);
    }
    // Not limited to the first two reels, unlike the light above.
    if (basic.IsMultiLineSpecialSymbolEmphasize)
        PlayBonusSymbolEmphasize();
}

void PuzzleReelEffects::PlayBonusSymbolEmphasize() {
    const bool isBuilding = IsBonusBuilding();
    // Raised before the early return, so listeners learn of a failed bonus as well.
    if (_reelIndex + 1 == Machine().BasicConfig().ReelCount)
        TovrelEventManager::instance().Raise(DemonHunterStopBonusEffect{isBuilding});
    if (!isBuilding)
        return;
    for (PuzzleSymbolBase* symbol : _reel->AllSymbolList())
        symbol->BonusEmphasize(_reelIndex);
}

// Reels whose strips have no bonus symbol, and none that turns into one, don't count.
bool PuzzleReelEffects::IsBonusBuilding() const {
    const MachineConfig& config = Machine().MachineConfig();
    const SymbolConfig& symbols = config.SymbolConfig;
    const SymbolSet bonus =
        symbols.GetMatching(SymbolType::Bonus) | symbols.GetMatching(SymbolType::Volatile);
    // For reel 2 this tests reels 0, 1 and 2. If the strip of reel 1 has no such symbol, only
    // reels 0 and 2 must show a bonus.
    return std::ranges::all_of(std::views::iota(0, _reelIndex + 1), [&](int reel) {
        return !config.ReelConfig.GetSingleReel(reel).IsContainAnySymbol(bonus) ||
            IsOnReel(reel, PuzzleUtility::IsBonusSymbol);
    });
}

// Whether this reel and all before it show such a symbol.
bool PuzzleReelEffects::IsOnEachReel(SymbolTest test) const {
    return std::ranges::all_of(
        std::views::iota(0, _reelIndex + 1), [&](int reel) { return IsOnReel(reel, test); });
}

// Reads the spin result, not the symbols on screen, so it can answer before the reel has come to
// rest.
bool PuzzleReelEffects::IsOnReel(int reel, SymbolTest test) const {
    const CoreSpinResult& result = *Machine().GetCurSpinResult();
    // Multi-row machines test row 0 alone; the others test -1, 0 and 1.
    const int rows = Machine().BasicConfig().IsMultiRowMachine ? 0 : 1; // above and below the middle
    return std::ranges::any_of(std::views::iota(-rows, rows + 1), [&](int row) {
        return test(Machine().MachineConfig(), result.GetStopSymbol(reel, row));
    });
}

// Whether the reels up to this one still allow a big win. Special machines go by the kind of
// symbol alone, while others also need a payout row that fits so far.
bool PuzzleReelEffects::HasBuildingWin() const {
    const CoreMachine& core = *Machine().CoreMachine();
    const MachineConfig& config = core.Config();
    if (config.BasicConfig.IsMultiLine)
        return false;
    const CoreSpinResult& result = *core.SpinResult();
    // Looks at one symbol for each reel, from the first up to this one, so SymbolList must reach
    // that far.
    const auto isEachOnLine = [&](SymbolTest test) {
        return std::all_of(
            result.SymbolList.begin(),
            result.SymbolList.begin() + _reelIndex + 1,
            [&](const CoreSymbol& symbol) { return test(config, symbol); });
    };
    // All symbols so far must be normal ones on the line, or all strong ones. Strong ones may lie
    // anywhere in the window unless the payline flag is set.
    if (config.BasicConfig.IsSpecialMachine) {
        const auto isStrong = PuzzleUtility::CanPlaySpecialStrongSymbolSound;
        return isEachOnLine(PuzzleUtility::CanPlaySpecialNormalSymbolSound) ||
            (config.BasicConfig.IsPaylineStrongSpecialEffect ? isEachOnLine(isStrong)
                                                             : IsOnEachReel(isStrong));
    }
    if (!isEachOnLine(PuzzleUtility::IsSpecialSymbol))
        return false;
    const CoreBaseChecker::Line line{
        .Symbols = config.ReelConfig.GetSymbols(result.Stops), .Stops = result.Stops};
    // On reel 1, each row is tried against the first two reels only. One match is enough.
    return std::ranges::any_of(config.GetPayoutConfig(CoreLuckyMode::Normal)->Rows(), [&](const PimRow& row) {
        return core.BaseChecker().TryMatchPartPimData(row, line, _reelIndex + 1);
    });
}

// Those on the payline, or in the window.
std::vector<PuzzleSymbolBase*> PuzzleReelEffects::GetSpecialSymbols(const PuzzleReel& reel) const {
    const MachineConfig& config = Machine().MachineConfig();
    // Zero rows leave just the middle offset; one row gives -1, 0 and 1.
    const int rows = config.BasicConfig.IsPaylineStrongSpecialEffect ? 0 : 1;
    std::vector<PuzzleSymbolBase*> symbols;
    for (int offset = -rows; offset <= rows; ++offset) {
        PuzzleSymbolBase& symbol = reel.GetOffsetMidAreaSymbol(offset);
        if (PuzzleUtility::CanPlaySpecialSymbolEffect(config, symbol.Symbol()) &&
            PuzzleUtility::CheckSpecialSymbol(config, symbol.Symbol(), offset == 0))
            symbols.push_back(&symbol);
    }
    return symbols;
}

// Works on special machines only. The first two reels raise hints as long as each reel so far has
// a special symbol; a later reel without one takes the hints back.
void PuzzleReelEffects::PlayHalt() {
    const BasicConfig& basic = Machine().BasicConfig();
    if (!basic.IsSpecialMachine)
        return;
    const auto& reels = Machine().View()->ReelList();
    const auto isSpecial = [this](const PuzzleReel* other) { return !GetSpecialSymbols(*other).empty(); };
    // For reel 0 the range is empty and the answer true, so its own symbols decide.
    const bool wasBuilding = std::all_of(reels.begin(), reels.begin() + _reelIndex, isSpecial);
    const std::vector<PuzzleSymbolBase*> symbols = GetSpecialSymbols(*_reel);
    if (wasBuilding && !symbols.empty() && _reelIndex <= 1) {
        for (PuzzleSymbolBase* symbol : symbols) {
            symbol->ShowStrongSpecialHintEffect();
            // Each symbol says itself how long its hint lasts, so each gets a timer of its own.
            const float seconds = symbol->GetHideStrongSpecialEffectDelayTime(SymbolAnimStateType::Hint);
            const StepHandle end = FrameTimer::Start(*this, seconds, [this, symbol] { HideHint(*symbol); });
            _hints.emplace_back(symbol, end);
        }
    } else if (wasBuilding && symbols.empty() && _reelIndex > 1 && basic.StayEffectWhileHype) {
        // Calls the symbols directly, as HideHint would keep the hints while the machine is
        // hyping.
        for (int i = 0; i < _reelIndex; ++i) { // nothing is left to hope for
            for (PuzzleSymbolBase* symbol : GetSpecialSymbols(*reels[i]))
                symbol->HideStrongSpecialHintEffect();
        }
    }
}

// Cancels the timers but leaves the hints as they are. With the list empty, StartSpin won't hide
// them either.
void PuzzleReelEffects::StopHideReelSymbolEffectSteps() {
    for (auto& [symbol, end] : _hints)
        end.Stop();
    _hints.clear();
}

// A hint stays only if the machine is hyping and the setting asks for it. A timer that ends in
// that time is not started again, so the hint waits for PlayHalt or StartSpin.
void PuzzleReelEffects::HideHint(PuzzleSymbolBase& symbol) {
    if (!Machine().IsHyping() || !Machine().BasicConfig().StayEffectWhileHype)
        symbol.HideStrongSpecialHintEffect();
}
