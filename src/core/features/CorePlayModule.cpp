#include "core/features/CorePlayModule.h"

#include "framework/LogUtility.h"

bool CorePlayModule::CheckSwitchSmallGameState(CoreSpinResult& result, SmallGameMomentType moment) {
    if (!(static_cast<int>(_moments) & static_cast<int>(moment)))
        return false;
    if (moment == SmallGameMomentType::Behind)
        return CheckSwitchSmallGameStateBehind(result);
    return moment == SmallGameMomentType::Front && CheckSwitchSmallGameStateFront(result);
}

std::unique_ptr<CorePlayModule>
PlayModuleFactory::CreatePlayModule(SmallGameState state, CoreMachine& machine, ICoreGenerator& generator) {
    if (state == SmallGameState::None)
        return std::make_unique<CorePlayModule>(state, machine, generator, SmallGameMomentType(3));
    CoreDebugUtility::Assert(false, "Create CorePlayModule failed: ", engine::NameOf(state));
    return nullptr;
}
