/*
 * Ties each bonus game's state to the functions that build its play module, test its trigger and
 * build its core. The rest of the program reads this through AllSmallGames, or asks
 * IsSmallGameTriggered about a single state. The play modules do the latter, too, when they choose
 * what follows a respin game, so the triggers here serve both the start of a game and the passage
 * from one to the next.
 */
#include "core/features/SmallGames.h"

#include "core/features/BonusGameModules.h"
#include "core/features/CoreCornucopia.h"
#include "core/features/CoreDeluxeVagas.h"
#include "core/features/CoreDemonHunter.h"
#include "core/features/CoreDollarRoll.h"
#include "core/features/CoreDoubleDices.h"
#include "core/features/CoreFixedBonusRespin.h"
#include "core/features/CoreLuckyBucks.h"
#include "core/features/CoreMineCar.h"
#include "core/features/CoreNinelineLuckyRatio.h"
#include "core/features/CoreNinelineReSpin.h"
#include "core/features/CorePlayModuleFreeSpin.h"
#include "core/features/CorePlayModuleJackpot.h"
#include "core/features/CorePlayModuleMultiFixWild.h"
#include "core/features/CorePlayModuleReWind.h"
#include "core/features/CorePlayModuleSwitchSymbol.h"
#include "core/features/CorePlayModuleTapBox.h"
#include "core/features/CorePlayModuleWheel.h"
#include "core/features/CoreTapBox.h"
#include "core/features/CoreTapScroll.h"
#include "core/features/CoreWheel.h"
#include "core/features/RespinModules.h"
#include "core/features/StateOnlyCores.h"

namespace {

// Gives each module class a plain function of the same signature, whose address the table can
// hold. T needs a constructor that takes the machine and the generator. Each call builds a new
// module, which the caller owns.
template <class T>
std::unique_ptr<CorePlayModule> Module(CoreMachine& machine, ICoreGenerator& generator) {
    return std::make_unique<T>(machine, generator);
}

// Cores are built without arguments, since they are handed the machine with each question instead
// of keeping it.
template <class T>
std::unique_ptr<CoreSmallGameBase> Core() {
    return std::make_unique<T>();
}

// Fields that an entry leaves out are null, so whoever uses them has to test them first: Slide,
// Collect and TapScroll have no module and no trigger, and Jackpot has a module but neither
// trigger nor core. The order of the entries is the order of play, so moving one changes which of
// two games started by the same spin comes first. Each state may appear only once, because the
// lookup below stops at the first match. Within an entry, the fields must follow their order in
// SmallGame, as the language demands of designated initializers.
const SmallGame kSmallGames[] = {
    {.State = SmallGameState::Slide,
     .Core = Core<CoreSlide>,
     .IsOffered = [](const BasicConfig& basic) { return basic.HasSlide; }},
    {.State = SmallGameState::FreeSpin,
     .Module = Module<CorePlayModuleFreeSpin>,
     .IsTriggered = CorePlayModuleFreeSpin::CheckTriggerFreeSpin,
     .Core = Core<CoreFreeSpin>},
    {.State = SmallGameState::Rewind,
     .Module = Module<CorePlayModuleReWind>,
     .IsTriggered = CorePlayModuleReWind::CheckTriggerRewind,
     .Core = Core<CoreFreeRewind>},
    {.State = SmallGameState::FixWild,
     .Module = Module<CorePlayModuleFixWild>,
     .IsTriggered = CorePlayModuleFixWild::CheckTriggerFixWild,
     .Core = Core<CoreFixWild>},
    {.State = SmallGameState::Wheel,
     .Module = Module<CorePlayModuleWheel>,
     .IsTriggered = CorePlayModuleWheel::CheckTriggerWheel,
     .Core = Core<CoreWheel>},
    {.State = SmallGameState::Jackpot, .Module = Module<CorePlayModuleJackpot>},
    {.State = SmallGameState::Collect,
     .Core = Core<CoreCollect>,
     .IsOffered = [](const BasicConfig& basic) { return basic.TriggerType == TriggerType::Collect; }},
    {.State = SmallGameState::TapBox,
     .Module = Module<CorePlayModuleTapBox>,
     .IsTriggered = CorePlayModuleTapBox::CheckTriggerTapBox,
     .Core = Core<CoreTapBox>,
     .IsOffered =
         [](const BasicConfig& basic) {
             // This condition and that of TapScroll exclude each other, so a machine gets at most
             // one of the two cores: None gives neither, PuzzleTapScroll gives the other one, and
             // the remaining puzzle types give this one.
             return basic.TapBoxPuzzleType != TapBoxPuzzleType::None &&
                 basic.TapBoxPuzzleType != TapBoxPuzzleType::PuzzleTapScroll;
         }},
    {.State = SmallGameState::TapScroll, // machines enter it as TapBox
     .Core = Core<CoreTapScroll>,
     .IsOffered =
         [](const BasicConfig& basic) {
             // A puzzle type that needs a core of its own has to be excluded from TapBox above as
             // well, as this one is, or the machine would have both.
             return basic.TapBoxPuzzleType == TapBoxPuzzleType::PuzzleTapScroll;
         }},
    {.State = SmallGameState::SwitchSymbol,
     .Module = Module<CorePlayModuleSwitchSymbol>,
     .IsTriggered = CorePlayModuleSwitchSymbol::CheckTriggerSwitchSymbol,
     .Core = Core<CoreSwitchSymbol>},
    {.State = SmallGameState::DollarRoll,
     .Module = Module<CorePlayModuleDollarRoll>,
     .IsTriggered = CorePlayModuleDollarRoll::CheckTiggerDollarRoll,
     .Core = Core<CoreDollarRoll>},
    {.State = SmallGameState::DoubleDices,
     .Module = Module<CorePlayModuleDoubleDices>,
     .IsTriggered = CorePlayModuleDoubleDices::CheckTiggerDoubleDices,
     .Core = Core<CoreDoubleDices>},
    {.State = SmallGameState::LuckyBucks,
     .Module = Module<CorePlayModuleLuckyBucks>,
     .IsTriggered = CorePlayModuleLuckyBucks::CheckTiggerLuckyBucks,
     .Core = Core<CoreLuckyBucks>},
    {.State = SmallGameState::ReSpinRatio,
     .Module = Module<CorePlayModuleReSpin>,
     .IsTriggered = CorePlayModuleReSpin::CheckTriggerReSpin,
     .Core = Core<CoreRespinRadio>},
    {.State = SmallGameState::RandomSpin,
     .Module = Module<CorePlayModuleRandomSpin>,
     .IsTriggered = CorePlayModuleRandomSpin::CheckTriggerRandomSpin,
     .Core = Core<CoreRandomSpin>},
    {.State = SmallGameState::NinelineReSpin,
     .Module = Module<CorePlayModuleNinelineReSpin>,
     .IsTriggered = CorePlayModuleNinelineReSpin::CheckTriggerNinelineReSpin,
     .Core = Core<CoreNinelineReSpin>},
    {.State = SmallGameState::BonusRespin,
     .Module = Module<CorePlayModuleBonusRespin>,
     .IsTriggered = CoreFixedBonusRespin::CheckTriggerFixedBonusRespin,
     .Core = Core<CoreFixedBonusRespin>},
    {.State = SmallGameState::BonusFewTimesRespin,
     .Module = Module<CorePlayModuleBonusFewTimesRespin>,
     .IsTriggered = CoreFixedBonusFewTimesFreeSpin::CheckTriggerFixedBonusFewTimesFreeSpin,
     .Core = Core<CoreFixedBonusFewTimesFreeSpin>},
    {.State = SmallGameState::NinelineLuckyRatio,
     .Module = Module<CorePlayModuleNinelineLuckyRatio>,
     .IsTriggered = CoreNinelineLuckyRatio::CheckTriggerNinelineLuckyRatio,
     .Core = Core<CoreNinelineLuckyRatio>},
    {.State = SmallGameState::DeluxeVegas,
     .Module = Module<CorePlayModuleDeluxeVagas>,
     .IsTriggered = CoreDeluxeVagas::CheckTriggerDeluxeVagas,
     .Core = Core<CoreDeluxeVagas>},
    {.State = SmallGameState::DemonHunter,
     .Module = Module<CorePlayModuleDemonHunter>,
     .IsTriggered = CoreDemonHunter::CheckTriggerDemonHunter,
     .Core = Core<CoreDemonHunter>},
    {.State = SmallGameState::MultiFixWild,
     .Module = Module<CorePlayModuleMultiFixWild>,
     .IsTriggered = CorePlayModuleMultiFixWild::CheckTriggerMultiFixWild,
     .Core = Core<CoreMultiFixWild>},
    {.State = SmallGameState::MineCar,
     .Module = Module<CorePlayModuleMineCar>,
     .IsTriggered = CoreMineCar::CheckTriggerMineCar,
     .Core = Core<CoreMineCar>},
    {.State = SmallGameState::Cornucopia,
     .Module = Module<CorePlayModuleCornucopia>,
     .IsTriggered = CoreCornucopia::CheckTriggerCornucopia,
     .Core = Core<CoreCornucopia>},
};

} // namespace

// The span refers to a static table, so callers may keep it, and pointers to its entries, for as
// long as the program runs.
std::span<const SmallGame> AllSmallGames() {
    return kSmallGames;
}

bool IsSmallGameTriggered(SmallGameState state, CoreMachine& machine, const CoreSpinResult& result) {
    // Comes before the trigger for two reasons: triggers such as that of RandomSpin use the config
    // of their state, which a machine without the game needn't have, and they may draw from the
    // machine's generator, which would shift the numbers of later spins.
    if (!machine.Config().BasicConfig.HasSmallGame(state))
        return false;
    const auto game = std::ranges::find(kSmallGames, state, &SmallGame::State);
    // A state that isn't in the table, such as None, and one without a trigger, such as Jackpot,
    // both count as not started. The tests run from left to right, so the end of the table is
    // never dereferenced and a null trigger is never called.
    return game != std::end(kSmallGames) && game->IsTriggered && game->IsTriggered(machine, result);
}
