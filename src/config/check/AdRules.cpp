/*
 * Ties two common checks to the table of ad bonuses, each for one column.
 */
#include "config/check/CommonRules.h"

namespace content {
namespace {

const Rules kRules = {
    {"Game/GameSetting_AdBonus", KeysAreThereOnce, "BonusType"},
    {"Game/GameSetting_AdBonus", MachinesExist, "UnavailableMachineList"},
};

} // namespace
} // namespace content
