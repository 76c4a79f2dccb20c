/*
 * Creates the side lights of the open machine and keeps the fitting one active. Refresh gets the
 * situation from GetType, which weighs hype, the result of the spin and the bet, and then switches
 * the lights. Bet changes and hype events lead to it by themselves; after other changes, such as a
 * new machine state, it has to be called.
 */
#include "machine/presentation/SideLights.h"

#include "config/MapSettingConfig.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Node.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "machine/presentation/PuzzleEffectConfig.h"

using namespace engine;

COMPONENT_TYPE(SideLights)

void SideLights::Init() {
    const MachineController& machine = MachineController::Instance();
    const BasicConfig& basic = machine.BasicConfig();
    const std::pair<SideLightType, const std::string&> names[] = {
        {SideLightType::Idle, basic.IdleSideLightEffect},
        {SideLightType::HighBet, basic.HighBetSideLightEffect},
        {SideLightType::Hype, basic.HypeSideLightEffect},
        {SideLightType::LowWin, basic.LowWinSideLightEffect},
        {SideLightType::HighWin, basic.HighWinSideLightEffect},
    };
    // Machines without any share the same ones.
    const bool hasOwn = std::ranges::any_of(names, [](const auto& light) { return !light.second.empty(); });
    for (const auto& [type, name] : names) {
        // A machine that names just an idle and a high win light gets these two, and the shared
        // ones don't fill the gaps.
        if (hasOwn && name.empty())
            continue;
        const std::string path = hasOwn ? "Effect/Prefab/" + machine.Name() + "/" + name
                                        : "Game/SideLight" + std::string(NameOf(type));
        if (Node* light = PuzzleEffectConfig::Create(&GetNode(), path))
            _lights[type] = light;
    }
    TovrelEventManager::instance().AddListener(this, &SideLights::OnNumberChange);
    TovrelEventManager::instance().AddListener(this, &SideLights::OnHype);
    Refresh();
}

void SideLights::OnNumberChange(const NumberChangeEvent& event) {
    if (event.EventType == NumberChangeEventType::Type_BetAmount)
        Refresh();
}

SideLightType SideLights::GetType() const {
    const MachineController& machine = MachineController::Instance();
    // Hype goes before everything else, whatever the bet or the state.
    if (machine.IsHyping())
        return SideLightType::Hype;
    const GameData& data = machine.GameData();
    const auto& result = machine.GetCurSpinResult();
    // The state is tested first, so the result is looked into only in PostSpin.
    if (machine.State != MachineState::PostSpin || result->Type != SpinResultType::Win) {
        const bool isHigh = data.BetAmount() >= MapSettingConfig::Instance().GetLightEffectMinBet();
        // Without a light for high bets this falls back to Idle. Refresh would otherwise find
        // nothing to show and leave a win light on.
        return isHigh && _lights.contains(SideLightType::HighBet) ? SideLightType::HighBet
                                                                  : SideLightType::Idle;
    }
    // Both have to be small: a low normal win whose WinType isn't Normal gets the HighWin light.
    return result->NormalWinType == NormalWinType::Low && data.WinType() == WinType::Normal
        ? SideLightType::LowWin
        : SideLightType::HighWin;
}

// The light before stays if the machine has none for this.
void SideLights::Refresh() {
    const SideLightType shown = GetType();
    // Lights are created hidden, so none is lit until a situation comes up that the machine has
    // one for.
    if (!_lights.contains(shown))
        return;
    for (const auto& [type, light] : _lights)
        light->SetActive(type == shown);
}
