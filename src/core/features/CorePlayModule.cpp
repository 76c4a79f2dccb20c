#include "core/features/CorePlayModule.h"

#include "core/features/CorePlayModuleNormal.h"
#include "core/features/SmallGames.h"
#include "core/spin/CoreUtility.h"
#include "core/spin/SmallGameConfigs.h"
#include "framework/LogUtility.h"
#include "utility/TypeUtility.h"

bool CorePlayModule::CheckSwitchSmallGameState(CoreSpinResult& result, SmallGameMomentType moment) {
    if (!(static_cast<int>(_momentType) & static_cast<int>(moment)))
        return false;
    if (moment == SmallGameMomentType::Behind)
        return CheckSwitchSmallGameStateBehind(result);
    return moment == SmallGameMomentType::Front && CheckSwitchSmallGameStateFront(result);
}

std::unique_ptr<CorePlayModule>
PlayModuleFactory::CreatePlayModule(SmallGameState state, CoreMachine& machine, ICoreGenerator& generator) {
    if (state == SmallGameState::None)
        return std::make_unique<CorePlayModuleNormal>(machine, generator);
    for (const SmallGame& game : AllSmallGames()) {
        if (game.State == state && game.Module)
            return game.Module(machine, generator);
    }
    CoreDebugUtility::Assert(false, "Create CorePlayModule failed: ", engine::NameOf(state));
    return nullptr;
}

bool CorePlayModuleHelper::IsSymbolTriggerFreeSpin(const MachineConfig& config, const std::string& symbol) {
    const auto* settings = config.GetSmallGameConfig<FreeSpinConfig>(SmallGameState::FreeSpin);
    return settings && std::ranges::count(settings->FreeSpinTriggerSymbolNames, symbol) > 0;
}

bool CorePlayModuleHelper::IsSymbolTriggerSwitchSymbol(
    const MachineConfig& config, const std::string& symbol) {
    const SymbolType type = config.SymbolConfig.GetSymbolType(config.SymbolConfig.GetSymbol(symbol));
    return std::ranges::any_of(config.BasicConfig.SymbolSwitchTriggerNames, [&](const std::string& name) {
        return TypeUtility::GetEnumFromString(name, SymbolType::Wild) == type;
    });
}

std::vector<CoreSymbol>
CorePlayModuleHelper::GetTriggerSymbols(const CoreSpinResult& result, const PayoutData* trigger) {
    if (!trigger || trigger->symbols.empty())
        return {};
    return CoreHelper::GetSymbolsForAllVisibleStopIndexes(
        result, [&](const std::string& name) { return name == trigger->symbols.front(); });
}

std::vector<CoreSymbol> CorePlayModuleHelper::GetTriggerSymbolsPayline(
    const CoreSpinResult& result, const std::vector<std::string>& names) {
    return CoreHelper::GetSymbolForPaylineStopIndexes(
        result, [&](const std::string& name) { return std::ranges::count(names, name) > 0; });
}
