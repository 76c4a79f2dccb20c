#include "core/features/RTPCtrlManager.h"

#include "core/spin/CoreMachine.h"
#include "core/spin/SmallGameConfigs.h"

namespace {

using enum CoreLuckyMode;

bool IsUnlucky(CoreLuckyMode mode) {
    return mode >= Unlucky && mode <= Unlucky_NormalWithoutWins;
}

float RateOf(CoreLuckyMode mode, float normal, float lucky) {
    switch (mode) {
    case LongLucky:
        return lucky;
    case Unlucky_NormalWithoutBigWins:
    case Unlucky_NormalWithoutSmallWins:
        return normal * 0.5f;
    case Unlucky_NormalWithoutWins:
        return 0;
    case Normal:
    case Unlucky:
    case Lucky_NormalWithSlightlyHigherBigWins:
    case Lucky_NormalWithMuchHigherBigWins:
    case Count:
        break;
    }
    return normal;
}

} // namespace

CoreLuckyMode RTPCtrlManager::CalculateLuckyMode(std::uint64_t /*bet*/) {
    return _mode = _fixedMode;
}

const RollHelper& RTPCtrlManager::GetReelRollHelper(const SingleReel& reel, bool useSmallGameProb) const {
    if (useSmallGameProb)
        return reel.SmallgameRollHelper();
    if (IsUnlucky(_mode))
        return reel.UnluckyRollHelper();
    return _mode == LongLucky ? reel.LuckyRollHelper() : reel.NormalRollHelper();
}

float RTPCtrlManager::GetCurCollectRate(const MachineConfig& config) const {
    return RateOf(_mode, config.BasicConfig.NormalCollectRate, config.BasicConfig.LuckyCollectRate);
}

float RTPCtrlManager::GetCurCollection2Rate(const MachineConfig& config) const {
    return RateOf(_mode, config.BasicConfig.Collection2RateNormal, config.BasicConfig.Collection2RateLucky);
}

const std::vector<int>& RTPCtrlManager::GetBonusBetWeight(const MachineConfig& config) const {
    const BasicConfig& basic = config.BasicConfig;
    if (IsUnlucky(_mode))
        return basic.UnluckyBonusBetRatioProb;
    return _mode == LongLucky ? basic.LuckyBonusBetRatioProb : basic.NormalBonusBetRatioProb;
}

std::vector<float> RTPCtrlManager::GetRespinSwitchSymbolProb(const CoreMachine& machine) const {
    const auto* config = machine.Config().GetSmallGameConfig<RepidHitConfig>(machine.SmallGameState());
    if (!config)
        return {};
    if (machine.SmallGameState() == SmallGameState::BonusRespin) {
        if (IsUnlucky(_mode))
            return config->UnluckyRespinSwitchSymbolProb;
        return _mode == LongLucky ? config->LuckyRespinSwitchSymbolProb : config->RespinSwitchSymbolProb;
    }
    if (IsUnlucky(_mode))
        return config->UnluckyFewTimesRespinSwitchSymbolProb;
    return _mode == LongLucky ? config->LuckyFewTimesRespinSwitchSymbolProb
                              : config->FewTimesRespinSwitchSymbolProb;
}
