/*
 * Holds what the play modules of all states share: when a module is asked to change the machine's
 * state, actions kept by name, and the choice of the module for a state. CheckSwitchSmallGameState
 * filters by moment and hands over to the hooks that derived modules override. The helpers at the
 * end answer questions about symbols from the machine's settings and keep no state.
 */
#include "core/features/CorePlayModule.h"

#include "core/features/CorePlayModuleNormal.h"
#include "core/features/SmallGames.h"
#include "core/spin/CoreUtility.h"
#include "core/spin/SmallGameConfigs.h"
#include "framework/LogUtility.h"

void CorePlayModule::Exit() {
    _triggerPayoutData = nullptr;
    _triggerSymbols.clear();
}

bool CorePlayModule::IsTriggerSmallGameState() const {
    // True only when the machine has come straight from the normal game into this module's state.
    // The normal module's own state is None, so for it this is false.
    return _currentSmallGameState != SmallGameState::None &&
        _coreMachine.SmallGameState() == _currentSmallGameState &&
        _coreMachine.LastSmallGameState() == SmallGameState::None;
}

bool CorePlayModule::CheckSwitchSmallGameState(CoreSpinResult& result, SmallGameMomentType moment) {
    // _momentType is a set of bits, so a module can be asked at both moments. An unlisted moment
    // gives false whatever state the machine is in.
    if (!(static_cast<int>(_momentType) & static_cast<int>(moment)))
        return false;
    if (moment == SmallGameMomentType::Behind) {
        CheckSwitchSmallGameStateBehind(result);
    } else if (moment == SmallGameMomentType::Front) {
        // Must come before the hook, which may change the state; otherwise the new state would be
        // saved as the last one.
        _coreMachine.SaveLastSmallGameState();
        CheckSwitchSmallGameStateFront(result);
    }
    return _coreMachine.SmallGameState() != _currentSmallGameState;
}

void CorePlayModule::AddDelegateCache(const std::string& name, std::function<void()> action) {
    // try_emplace leaves an existing action as it is, so a second one under that name is only
    // logged.
    if (!_coreDelegateCache.try_emplace(name, std::move(action)).second)
        CoreDebugUtility::LogError("delegate cache has same key = ", name);
}

void CorePlayModule::ExecuteDelegate(const std::string& name) const {
    const auto found = _coreDelegateCache.find(name);
    // An unknown name is logged and nothing runs.
    if (found == _coreDelegateCache.end())
        CoreDebugUtility::LogError("delegate cache has not found = ", name);
    else
        found->second();
}

std::unique_ptr<CorePlayModule>
PlayModuleFactory::CreatePlayModule(SmallGameState state, CoreMachine& machine, ICoreGenerator& generator) {
    // Handled before the table, so the normal game needs no entry there.
    if (state == SmallGameState::None)
        return std::make_unique<CorePlayModuleNormal>(machine, generator);
    for (const SmallGame& game : AllSmallGames()) {
        // An entry without a module is passed over and ends in the assertion below.
        if (game.State == state && game.Module)
            return game.Module(machine, generator);
    }
    CoreDebugUtility::Assert(false, "Create CorePlayModule failed: ", engine::NameOf(state));
    return nullptr;
}

bool CorePlayModuleHelper::IsSymbolTriggerFreeSpin(const MachineConfig& config, const std::string& symbol) {
    const auto* settings = config.GetSmallGameConfig<FreeSpinConfig>(SmallGameState::FreeSpin);
    // A machine without free spin settings has no such symbols, which gives false.
    return settings && std::ranges::count(settings->FreeSpinTriggerSymbolNames, symbol) > 0;
}

bool CorePlayModuleHelper::IsMatchFixWildSymbol(
    const MachineConfig& config, const CoreSymbol& symbol, SymbolType otherwise) {
    const std::vector<std::string>& names = config.BasicConfig.FixWildSymbolNames;
    // Names replace the type and don't add to it: once there are any, a symbol of the wanted type
    // that isn't named doesn't match.
    return names.empty() ? IsMatchSymbolType(symbol.Data->symbolType, otherwise)
                         : std::ranges::count(names, symbol.Data->name) > 0;
}

std::vector<int> CorePlayModuleHelper::FindFixWildReels(const CoreSpinResult& result, SymbolType otherwise) {
    std::vector<int> reels;
    for (int reel = 0; reel < std::ssize(result.ReelSymbolList); ++reel) {
        // A reel is listed once however many of its rows match, and the list is ascending.
        if (std::ranges::any_of(result.ReelSymbolList[reel], [&](const CoreSymbol& symbol) {
                return IsMatchFixWildSymbol(result.Config(), symbol, otherwise);
            }))
            reels.push_back(reel);
    }
    return reels;
}

std::vector<CoreSymbol>
CorePlayModuleHelper::GetTriggerSymbols(const CoreSpinResult& result, const PayoutData* trigger) {
    if (!trigger || trigger->symbols.empty())
        return {};
    return CoreHelper::GetSymbolsForAllVisibleStopIndexes(
        result, [&](const std::string& name) { return name == trigger->symbols.front(); });
}
