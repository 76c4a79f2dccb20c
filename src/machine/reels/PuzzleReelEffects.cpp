#include "machine/reels/PuzzleReelEffects.h"

#include "core/spin/CoreChecker.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Node.h"
#include "framework/FrameTimer.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/PuzzleUtility.h"
#include "machine/presentation/PuzzleEffectConfig.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/symbols/PuzzleSymbolBase.h"
#include "shell/audio/AudioManager.h"

#include <ranges>

using namespace engine;

COMPONENT_TYPE(PuzzleReelEffects, FIELD(_lights), FIELD(_cellLights), FIELD(_hypeLight))

namespace {

constexpr double kSpinEndSeconds = 0.5, kSuperSymbolSeconds = 1, kThawSeconds = 1;

// Templates of reel lights, between FX_<machine>_ and the end.
constexpr const char* kLightNames[] = {
    "Idle_ReelLight", "Spin_ReelLight", "Spin_ReelLightEnd", "LowWin_FrameLight", "HighWin_FrameLight"};

const MachineController& Machine() {
    return MachineController::Instance();
}

Node* AddLight(Node* parent, const std::string& name) {
    return name.empty() ? nullptr : PuzzleEffectConfig::Create(parent, "Effect/Prefab/" + name);
}

} // namespace

void PuzzleReelEffects::Init(PuzzleReel& reel) {
    _reelIndex = reel.ReelIndex();
    for (int row = -static_cast<int>(_cellLights.size()) / 2; const auto& light : _cellLights) {
        const Vec2 place = reel.GetRowPosition(row++, *light->Parent());
        light->SetPosition({place.x, place.y, 0});
    }
    const BasicConfig& basic = Machine().BasicConfig();
    const std::string number = std::to_string(_reelIndex + 1);
    const auto add = [&](ReelLight light, const std::string& name) {
        _lightNodes[static_cast<int>(light)] = AddLight(_lights, name);
    };
    for (int i = 0; const char* name : kLightNames)
        _lightNodes[i++] = PuzzleEffectConfig::Create(_lights, PuzzleEffectConfig::GetPath(name));
    if (!basic.SpecialSymbolLightEffect.empty())
        add(ReelLight::SpecialSymbol,
            basic.SpecialSymbolLightEffect + (basic.EnableSpecialSymbolEffectIndex ? number : ""));
    if (!basic.SuperSymbolLightEffect.empty())
        add(ReelLight::SuperSymbol, basic.SuperSymbolLightEffect + (basic.IsSuperSymbolMulti ? number : ""));
    add(ReelLight::SlowDown, basic.SlowDownReelEffect);
    add(ReelLight::RedHotSlide, basic.RedHotSlideEffect);
    add(ReelLight::Dragon, basic.DragonMachineReelEffect);
    add(ReelLight::FrozenFadeIn, basic.FrozenFadeInEffect);
    add(ReelLight::FrozenFadeOut, basic.FrozenFadeOutEffect);
    const auto drop = [&](ReelLight light, bool isOnlyMiddle) {
        Node*& node = _lightNodes[static_cast<int>(light)];
        if (node && isOnlyMiddle && !IsAdjustEffectReel()) {
            node->Destroy();
            node = nullptr;
        }
    };
    drop(ReelLight::Spin, basic.IsOnlyMiddleReelLightEffect);
    drop(ReelLight::SpinEnd, basic.IsOnlyMiddleReelLightEndEffect);
    drop(ReelLight::NormalWin, basic.IsOnlyMiddleReelHighLowWinEffect);
    drop(ReelLight::BigWin, basic.IsOnlyMiddleReelHighLowWinEffect);

    const std::vector<int> hypeReels = basic.HypeReelIndexes();
    const auto place = std::ranges::find(hypeReels, _reelIndex) - hypeReels.begin();
    if (place < std::ssize(hypeReels)) {
        const auto at = [](const auto& list, std::ptrdiff_t index) {
            return list[std::min<std::ptrdiff_t>(index, std::ssize(list) - 1)];
        };
        const auto& groups = basic.HypeEffectForSpecialWin;
        for (std::size_t i = 0; i < basic.HypeEffectWinType.size(); ++i)
            _hypeLights.push_back(groups.empty() ? nullptr : AddLight(_lights, at(at(groups, i), place)));
        const auto& forRatio = basic.HypeEffectForRatio;
        _hypeLights.push_back(forRatio.empty() ? nullptr : AddLight(_lights, at(forRatio, place)));
    }
    Show(ReelLight::Idle, true);
}

// The middle reel; on some machines all reels after a given one.
bool PuzzleReelEffects::IsAdjustEffectReel() const {
    const BasicConfig& basic = Machine().BasicConfig();
    return _reelIndex + 1 == (basic.ReelCount + 1) / 2 ||
        (basic.AdjustReelCount != 0 && _reelIndex + 1 > basic.AdjustReelCount);
}

void PuzzleReelEffects::Show(ReelLight light, bool isShown) {
    if (Node* node = _lightNodes[static_cast<int>(light)])
        node->SetActive(isShown);
}

void PuzzleReelEffects::ShowFrozenEffect(bool isShown) {
    Node* frozen = _lightNodes[static_cast<int>(ReelLight::FrozenFadeIn)];
    if (!frozen || frozen->IsActiveSelf() == isShown)
        return;
    frozen->SetActive(isShown);
    Show(ReelLight::FrozenFadeOut, !isShown);
    FrameTimer::Start(*this, kThawSeconds, [this] { Show(ReelLight::FrozenFadeOut, false); });
}

void PuzzleReelEffects::LightCell(int row) {
    _cellLights[_cellLights.size() / 2 + row]->SetActive(true);
}

void PuzzleReelEffects::EndCellLights() {
    for (const auto& light : _cellLights)
        light->SetActive(false);
}

void PuzzleReelEffects::StartSpin() {
    Show(ReelLight::Idle, false);
    Show(ReelLight::Spin, true);
    for (auto& [symbol, end] : _hints) {
        end.Stop();
        HideHint(*symbol);
    }
    _hints.clear();
}

void PuzzleReelEffects::StartReelLightEndEffect() {
    Show(ReelLight::Spin, false);
    Show(ReelLight::SpinEnd, true);
    FrameTimer::Start(*this, kSpinEndSeconds, [this] {
        Show(ReelLight::SpinEnd, false);
        Show(ReelLight::Idle, Machine().State == MachineState::Idle);
    });
}

void PuzzleReelEffects::ShowHype(bool isShown) {
    const int reason = Machine().GetCurSpinResult()->HypeMatchID;
    for (int i = 0; Node * light : _hypeLights) {
        if (light)
            light->SetActive(isShown && i == reason);
        ++i;
    }
    const bool hasOwn = std::ranges::any_of(_hypeLights, [](const Node* light) { return light != nullptr; });
    _hypeLight->SetActive(isShown && !hasOwn);
}

// The first two reels sound different if a big win can still come.
void PuzzleReelEffects::PlayStop(PuzzleReel& reel) {
    if (_reelIndex > 1 || !HasBuildingWin(reel)) {
        AudioManager::PlaySound(AudioType::StopReel);
        return;
    }
    AudioManager::PlaySound(_reelIndex == 0 ? AudioType::StopReelSpecial1 : AudioType::StopReelSpecial2);
    Show(ReelLight::SuperSymbol, true);
    FrameTimer::Start(*this, kSuperSymbolSeconds, [this] { Show(ReelLight::SuperSymbol, false); });
}

bool PuzzleReelEffects::HasBuildingWin(const PuzzleReel& reel) const {
    const CoreMachine& core = *Machine().CoreMachine();
    const MachineConfig& config = core.Config();
    if (config.BasicConfig.IsMultiLine)
        return false;
    const CoreSpinResult& result = *core.SpinResult();
    const int reelCount = reel.ReelIndex() + 1; // that have landed
    const auto isEach = [&](auto isSpecial) {
        return std::ranges::all_of(std::views::iota(0, reelCount), isSpecial);
    };
    if (config.BasicConfig.IsSpecialMachine) {
        return isEach([&](int i) {
                   return std::ranges::any_of(
                       config.ReelConfig.GetSingleReel(i).GetVisibleStopIndexes(result.Stops[i]),
                       [&](int stop) {
                           return PuzzleUtility::CanPlaySpecialStrongSymbolSound(
                               config, config.ReelConfig.CreateCoreSymbol(i, stop));
                       });
               }) ||
            isEach([&](int i) {
                   return PuzzleUtility::CanPlaySpecialNormalSymbolSound(config, result.SymbolList[i]);
               });
    }
    if (!isEach([&](int i) { return PuzzleUtility::IsSpecialSymbol(config, result.SymbolList[i]); }))
        return false;
    const CoreBaseChecker::Line line{
        .Symbols = config.ReelConfig.GetSymbols(result.Stops), .Stops = result.Stops};
    return std::ranges::any_of(config.GetPayoutConfig(CoreLuckyMode::Normal)->Rows(), [&](const PimRow& row) {
        PerReel<bool> flags(result.Stops.size());
        core.BaseChecker().IsMatchPimData(row, line, flags);
        return isEach([&](int i) { return flags[i]; });
    });
}

// Those on the payline, or in the window.
std::vector<PuzzleSymbolBase*> PuzzleReelEffects::GetSpecialSymbols(const PuzzleReel& reel) const {
    const MachineConfig& config = Machine().MachineConfig();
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

void PuzzleReelEffects::PlayHalt(PuzzleReel& reel) {
    const BasicConfig& basic = Machine().BasicConfig();
    if (!basic.IsSpecialMachine)
        return;
    const auto& reels = Machine().View()->ReelList();
    const auto isSpecial = [this](const PuzzleReel* other) { return !GetSpecialSymbols(*other).empty(); };
    const bool wasBuilding = std::all_of(reels.begin(), reels.begin() + _reelIndex, isSpecial);
    const std::vector<PuzzleSymbolBase*> symbols = GetSpecialSymbols(reel);
    if (wasBuilding && !symbols.empty() && _reelIndex <= 1) {
        for (PuzzleSymbolBase* symbol : symbols) {
            symbol->ShowStrongSpecialHintEffect();
            const StepHandle end =
                FrameTimer::Start(*this, symbol->GetHintSeconds(), [this, symbol] { HideHint(*symbol); });
            _hints.emplace_back(symbol, end);
        }
    } else if (wasBuilding && symbols.empty() && basic.StayEffectWhileHype) {
        for (int i = 0; i < _reelIndex; ++i) { // nothing is left to hope for
            for (PuzzleSymbolBase* symbol : GetSpecialSymbols(*reels[i]))
                symbol->HideStrongSpecialHintEffect();
        }
    }
}

void PuzzleReelEffects::HideHint(PuzzleSymbolBase& symbol) {
    if (!Machine().IsHyping() || !Machine().BasicConfig().StayEffectWhileHype)
        symbol.HideStrongSpecialHintEffect();
}
