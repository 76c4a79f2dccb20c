/*
 * Collects the wheels named by the row that triggered the state, draws a result for each and pays
 * the bet by their total ratio. Without such a row both lists stay empty.
 */
#include "core/features/CoreWheel.h"

#include "core/features/CorePlayModule.h"
#include "core/features/WheelUtility.h"
#include "utility/NumberText.h"

std::vector<const WheelConfig*> CoreWheel::InitWheelConfigs(const CoreMachine& machine) {
    std::vector<const WheelConfig*> configs;
    if (const PayoutData* row = machine.PlayModule().TriggerPayoutData()) {
        // The lucky mode of the current spin takes part in choosing each config, so the machine
        // must still hold that spin's result.
        for (const std::string& name : row->wheelNames)
            configs.push_back(machine.Config().GetCurWheelConfig(machine.SpinResult()->LuckyMode, name));
    }
    return configs;
}

std::vector<const WheelData*>
CoreWheel::InitWheelDatas(const std::vector<const WheelConfig*>& configs, CoreMachine& machine) {
    std::vector<const WheelData*> datas;
    // Draws in the order of the configs, so results and wheels share their index. No config may be
    // null.
    for (const WheelConfig* config : configs)
        datas.push_back(WheelUtility::RandomCreateWheelData(*config, machine.Roller()));
    return datas;
}

std::optional<MachineTestIndieGameResult>
CoreWheel::SimulateUserPlay(CoreMachine& machine, std::uint64_t betAmount) {
    const double ratio = WheelUtility::GetTotalRatio(InitWheelDatas(InitWheelConfigs(machine), machine));
    return MachineTestIndieGameResult{WheelUtility::GetWinAmount(betAmount, ratio), NumberText::Write(ratio)};
}
