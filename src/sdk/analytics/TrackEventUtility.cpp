/*
 * Puts into words what started a spin's win and which bonus game the spin has to do with. The
 * second text comes from a chain of checks in which the first match wins, so their order decides
 * when several hold.
 */
#include "sdk/analytics/TrackEventUtility.h"

#include "core/features/CorePlayModuleFixWild.h"
#include "core/features/CorePlayModuleSwitchSymbol.h"
#include "core/spin/CoreMachine.h"

std::string TrackEventUtility::ConstructTriggerString(const CoreSpinResult& result) {
    const BasicConfig& basic = result.Config().BasicConfig;
    std::string text(engine::NameOf(basic.TriggerType));
    if (basic.TriggerType == TriggerType::Collect) {
        const CoreMachine& machine = result.Machine();
        // The count is looked up by machine and bet, so another bet on the same machine can show
        // another number.
        const int count = machine.Records().GetBetCollectNum(machine.Name(), result.BetAmount);
        text += "-" + std::to_string(count) + "/" + std::to_string(basic.CollectNum);
    }
    return text;
}

std::string TrackEventUtility::ConstructSmallGameType(CoreMachine& machine, const CoreSpinResult& result) {
    const BasicConfig& basic = machine.Config().BasicConfig;
    // The state alone isn't enough: the machine's config must have the game, too.
    const auto isIn = [&](SmallGameState game) {
        return basic.HasSmallGame(game) && machine.SmallGameState() == game;
    };
    if (isIn(SmallGameState::FreeSpin))
        return "Freespin-" + std::string(engine::NameOf(basic.FreeSpinType));
    if (isIn(SmallGameState::FixWild)) {
        const auto* game =
            dynamic_cast<const CorePlayModuleFixWild*>(machine.PlayModule(SmallGameState::FixWild));
        // Two fixed reels give "FixWild-2". A module of another type makes the cast null, and the
        // text is "None".
        return game ? "FixWild-" + std::to_string(game->FixReelIndexList().size()) : "None";
    }
    if (basic.HasSlide && result.ShouldSlide)
        return "Slide";
    if (isIn(SmallGameState::Rewind))
        return "Rewind";
    // Jackpot machines end here, with or without a win, and are not asked about a level-up.
    if (basic.IsJackpot)
        return result.IsJackpotWin ? result.JackpotWinType : "None";
    // The check runs just for machines whose config has the game, as && stops before it.
    const bool isLevelUp = basic.HasSmallGame(SmallGameState::SwitchSymbol) &&
        CorePlayModuleSwitchSymbol::CheckTriggerSwitchSymbol(machine, result);
    return isLevelUp ? "Levelup" : "None";
}
