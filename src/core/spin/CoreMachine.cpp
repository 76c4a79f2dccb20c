/*
 * Sets up a machine from its workbook and runs its spins. The constructor picks a checker and a
 * generator that fit the workbook and makes a play module for each bonus game. The module of the
 * current state plays the spins, while Spin keeps the result, counts it in the records and tells
 * the listeners. TryStartRound comes before the spins of a round and EndRound after them;
 * ChangeSmallGameState swaps the current module.
 */
#include "core/spin/CoreMachine.h"

#include "core/features/CorePlayModule.h"
#include "core/features/JackpotWinManager.h"
#include "core/spin/CoreChecker.h"
#include "core/spin/CoreGenerator.h"
#include "core/spin/CoreMultiLineChecker.h"
#include "core/spin/CoreMultiLineExhaustiveGenerator.h"
#include "core/spin/CoreMultiLineSymbolProbGenerator.h"
#include "core/spin/CoreMultiRowRandomSymbolGenerator.h"
#include "core/spin/CoreVolatileSymbolGenerator.h"
#include "events/MachineEvents.h"
#include "framework/LogUtility.h"
#include "framework/TovrelEventManager.h"
#include "utility/TypeUtility.h"

#include <stdexcept>

namespace {

// A number that lies anywhere in the sequence of an LCG, whatever the seed. Generators that begin close to
// each other, or differ in some bits only, would go on side by side.
std::uint32_t Mix(std::uint32_t seed) {
    // Each step can be undone, since the factors are odd and the arithmetic wraps at 32 bits, so
    // different seeds give different results. Without the addition, a seed of 0 would stay 0.
    seed += 0x9E3779B9u;
    seed = (seed ^ seed >> 16) * 0x85EBCA6Bu;
    seed = (seed ^ seed >> 13) * 0xC2B2AE35u;
    return seed ^ seed >> 16;
}

std::unique_ptr<CoreMultiLineChecker> MakeMultiLineChecker(const MachineConfig& config) {
    // The first match decides: a machine with symbol list probabilities gets this checker even if
    // it also has one of the games below.
    if (config.BasicConfig.IsMultiLineReelSymbolListProb())
        return std::make_unique<CoreMultiLineVolatileSymbolCheck>(config);
    if (config.BasicConfig.HasSmallGame(SmallGameState::DollarRoll))
        return std::make_unique<CoreMultiLineBonusPayChecker>(config);
    if (config.BasicConfig.HasSmallGame(SmallGameState::DeluxeVegas))
        return std::make_unique<CoreMultiRowRandomSymbolChecker>(config);
    return std::make_unique<CoreMultiLineChecker>(config);
}

std::unique_ptr<ICoreGenerator> MakeMultiLineGenerator(CoreMachine& machine) {
    switch (machine.Config().BasicConfig.MultiLineMethod) {
    case MultiLineMethod::Exhaustive:
    case MultiLineMethod::Payline:
        return std::make_unique<CoreMultiLineExhaustiveGenerator>(machine);
    case MultiLineMethod::SymbolProb:
        return std::make_unique<CoreMultiLineSymbolProbGenerator>(machine);
    case MultiLineMethod::ReelSymbolListProb:
        return std::make_unique<CoreVolatileSymbolGenerator>(machine);
    case MultiLineMethod::SmallGame:
        if (machine.Config().BasicConfig.HasSmallGame(SmallGameState::DeluxeVegas))
            return std::make_unique<CoreMultiRowRandomSymbolGenerator>(machine);
        break;
    }
    // Also reached by the SmallGame method without DeluxeVegas. The constructor of CoreMachine
    // lets the exception through, so no machine comes into being.
    throw std::runtime_error("MultiLineMethod: no generator plays this machine");
}

} // namespace

CoreMachine::CoreMachine(const std::string& name, MachineRecords& records)
    : _config(name), _records(records), _roller(records.MachineSeed(name), &records.MachineSeed(name)) {
    // Must come before anything can call RoundRoller, which reads the optional without asking
    // whether it is filled.
    RestartRoundRoller();
    if (_config.BasicConfig.IsMultiLine) {
        _multiLineChecker = MakeMultiLineChecker(_config);
        _generator = MakeMultiLineGenerator(*this);
    } else {
        _checker = std::make_unique<CoreChecker>(_config);
        _generator = std::make_unique<CoreGenerator>(*this, *_checker);
    }
    AddPlayModule(::SmallGameState::None);
    for (const std::string& type : _config.BasicConfig.SmallGameTypes) {
        // The module for None has been added above, whether or not the workbook lists it.
        if (type != "None")
            AddPlayModule(TypeUtility::GetEnumFromString<::SmallGameState>(type));
    }
    _playModule = PlayModule(::SmallGameState::None);
    JackpotWinManager::Instance().SetCoreMachine(*this);
}

// Defined here because the header only declares the checkers, the generator and the play modules,
// and deleting them needs their full types.
CoreMachine::~CoreMachine() = default;

void CoreMachine::AddPlayModule(::SmallGameState state) {
    _playModules[state] = PlayModuleFactory::CreatePlayModule(state, *this, *_generator);
}

std::shared_ptr<CoreSpinInput> CoreMachine::MakeSpinInput(std::uint64_t bet, bool isRespin) const {
    const BasicConfig& basic = _config.BasicConfig;
    const auto input = std::make_shared<CoreSpinInput>(bet, basic.ReelCount, isRespin);
    // Copies from the spin before, so a respin on such a machine needs one to have been made.
    if (isRespin && basic.SwitchBeforeFreeSpin)
        input->SymbolListBefore = _spinResult->SymbolListBefore;
    if (basic.HasSmallGame(::SmallGameState::DeluxeVegas)) {
        input->NormalSwitchProbs = basic.NormalBonusBetSwitchProb;
        input->LuckySwitchProbs = basic.LuckyBonusBetSwitchProb;
        input->UnluckySwitchProbs = basic.UnluckyBonusBetSwitchProb;
    }
    return input;
}

std::shared_ptr<CoreSpinResult> CoreMachine::Spin(const std::shared_ptr<CoreSpinInput>& input) {
    // While the module plays, _lastSpinResult is still the spin before; CoreGenerator reads it for
    // free spins. It is replaced only after a respin has taken over the small game that the
    // earlier spin triggered.
    _spinResult = _playModule->SpinHandler(input);
    _spinResult->Recheck();
    if (input->IsRespin && _lastSpinResult)
        _spinResult->TriggedSmallGame = _lastSpinResult->TriggedSmallGame;
    _lastSpinResult = _spinResult;
    _records.SetLastBetAmount(input->BetAmount);
    _records.IncreaseSpinCount(Name(), _smallGameState);
    if (input->IsRespin) {
        _spinResult->IsRespin = true;
        _playModule->StartRespin();
    } else {
        TovrelEventManager::instance().Raise(SpinEvent{Name(), input->BetAmount});
    }
    if (LogUtility::isOn)
        CoreDebugUtility::Log(_spinResult->ToString());
    spinFollowers.report.Raise(*_spinResult, _smallGameState);
    return _spinResult;
}

void CoreMachine::RestartRoundRoller() {
    // Reads the last value without drawing, so the machine's own sequence stays where it is.
    _roundRoller.emplace(Mix(_roller.LastValue()));
}

void CoreMachine::TryStartRound() {
    _records.BeginRound();
    // Comes before the module starts the round, so that draws made there already belong to the new
    // sequence.
    RestartRoundRoller();
    _playModule->TryStartRound();
}

void CoreMachine::CheckAddJackpotPoint(WinType winType) {
    JackpotWinManager::Instance().CheckAddJackpotPoint(ShouldRespin(), winType, *_spinResult);
}

void CoreMachine::EndRound() {
    _records.EndRound();
}

bool CoreMachine::ShouldRespin() const {
    return _playModule->ShouldRespin();
}

bool CoreMachine::CheckSwitchSmallGameState(CoreSpinResult& result, SmallGameMomentType moment) {
    return _playModule->CheckSwitchSmallGameState(result, moment);
}

void CoreMachine::ChangeSmallGameState(::SmallGameState state) {
    CorePlayModule* next = PlayModule(state);
    if (state == _smallGameState || !next)
        return;
    CoreDebugUtility::Log("Change SmallGameState: ", engine::NameOf(state));
    // The state changes before the event and before Exit, so listeners and the module that leaves
    // already see the new one. PlayModule() gives the old module until Exit is done.
    _smallGameState = state;
    TovrelEventManager::instance().Raise(SmallGameStateChangeEvent{state});
    _playModule->Exit();
    _playModule = next;
    _playModule->Enter();
}

void CoreMachine::ForceSwitchSymbol(bool isEnter) {
    // Enters or leaves this module beside the current one; neither the state nor _playModule
    // changes. The machine must have the SwitchSymbol game.
    CorePlayModule* module = PlayModule(::SmallGameState::SwitchSymbol);
    if (isEnter)
        module->Enter();
    else
        module->Exit();
}

bool CoreMachine::IsShouldShowSymbolWinEffect() const {
    return _playModule->IsShouldShowSymbolWinEffect();
}

void CoreMachine::ExecuteDelegate(const std::string& name) const {
    _playModule->ExecuteDelegate(name);
}

const CoreBaseChecker& CoreMachine::BaseChecker() const {
    // The constructor makes exactly one of the two checkers, so if this one is null the other is
    // there.
    if (_checker)
        return *_checker;
    return *_multiLineChecker;
}

CorePlayModule* CoreMachine::PlayModule(::SmallGameState state) const {
    const auto found = _playModules.find(state);
    return found == _playModules.end() ? nullptr : found->second.get();
}
