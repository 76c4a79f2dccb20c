/*
 * Handles ordinary spins and picks the bonus game that follows. SpinHandler first loads the
 * collection that belongs to the bet, then lets the base class spin. The front check asks the
 * bonus games in a fixed order and adds collected symbols in between; the behind check can open
 * TapBox once the collection is full. TrySwitch changes the machine's state at once, and
 * isSwitched carries along whether a game has been chosen. The collecting methods rely on
 * _collectSpinData, which exists only for TriggerType::Collect.
 */
#include "core/features/CorePlayModuleNormal.h"

#include "core/features/JackpotManagerNew.h"
#include "core/features/SmallGames.h"
#include "core/spin/CoreUtility.h"
#include "utility/TypeUtility.h"

#include <ranges>

namespace {

constexpr std::uint64_t kFirstCollectBet = 100; // until the first spin tells the bet

// Ratios of bonus bets are per cent of the bet, of which CollectCoinPercent are collected.
constexpr std::uint64_t kBonusBetUnits = 100 * 100;

} // namespace

CorePlayModuleNormal::CorePlayModuleNormal(CoreMachine& machine, ICoreGenerator& generator)
    : CorePlayModule(
          SmallGameState::None,
          machine,
          generator,
          SmallGameMomentType(int(SmallGameMomentType::Front) | int(SmallGameMomentType::Behind))) {
    const BasicConfig& basic = _machineConfig.BasicConfig;
    if (basic.TriggerType == TriggerType::Collect) {
        _collectSpinData = std::make_shared<CoreCollectSpinData>(
            machine.Records(),
            machine.Name(),
            0,
            basic.CollectNum,
            IsCollectedPerMachine() ? 0 : kFirstCollectBet);
    }
}

// On these machines one count, kept under key 0, serves every bet.
bool CorePlayModuleNormal::IsCollectedPerMachine() const {
    const FixWildType type = _machineConfig.BasicConfig.FixWildType;
    return type == FixWildType::Christmax || type == FixWildType::DeluxeVegas;
}

std::shared_ptr<CoreSpinResult>
CorePlayModuleNormal::SpinHandler(const std::shared_ptr<CoreSpinInput>& input) {
    if (_collectSpinData)
        SetCurrentCollectParam(input->BetAmount);
    return CorePlayModule::SpinHandler(input);
}

// Has to run before the symbols of a spin are added, or they would count towards the bet used
// before. Coins are looked up by machine name alone, whatever the bet.
void CorePlayModuleNormal::SetCurrentCollectParam(std::uint64_t bet) {
    const MachineRecords& records = _coreMachine.Records();
    const std::string& name = _coreMachine.Name();
    const std::uint64_t key = IsCollectedPerMachine() ? 0 : bet;
    _collectSpinData->ChangeBetAmount(key);
    _collectSpinData->ChangelCollectNum(records.GetBetCollectNum(name, key));
    _collectSpinData->SetCollectCoins(records.GetCollectCoin(name));
}

std::uint64_t CorePlayModuleNormal::TakeCollectCoins() {
    if (!_collectSpinData->IsFinishCollect())
        return 0;
    // Read before the reset, which starts the next collection.
    const std::uint64_t coins = _collectSpinData->GetCollectCoins();
    _collectSpinData->ResetCollectNum();
    return coins;
}

bool CorePlayModuleNormal::TrySwitch(SmallGameState state, const CoreSpinResult& result) {
    if (!IsSmallGameTriggered(state, _coreMachine, result))
        return false;
    _coreMachine.ChangeSmallGameState(state);
    return true;
}

// The order of these questions is part of the game: some draw from the machine's generator, and a later
// switch replaces an earlier one.
void CorePlayModuleNormal::CheckSwitchSmallGameStateFront(CoreSpinResult& result) {
    using enum SmallGameState;
    const BasicConfig& basic = _machineConfig.BasicConfig;
    const auto tryFirst = [&](std::initializer_list<SmallGameState> states) {
        return std::ranges::any_of(states, [&](SmallGameState state) { return TrySwitch(state, result); });
    };

    bool isSwitched = false;
    if (IsSmallGameTriggered(FreeSpin, _coreMachine, result)) {
        // When both trigger, the machine enters FreeSpin, and SwitchSymbol is only noted as a
        // flag.
        if (basic.FreeSpinType != FreeSpinType::RedHotReSpin &&
            IsSmallGameTriggered(SwitchSymbol, _coreMachine, result))
            _coreMachine.ForceSwitchSymbol(true);
        _coreMachine.ChangeSmallGameState(FreeSpin);
        isSwitched = true;
    } else {
        isSwitched = TrySwitch(Rewind, result);
    }
    // The left-hand question is asked in any case, the list only if nothing has switched so far,
    // and then up to its first hit. If FreeSpin and ReSpinRatio both trigger, the machine ends up
    // in ReSpinRatio.
    isSwitched = TrySwitch(ReSpinRatio, result) || isSwitched || tryFirst({BonusRespin, BonusFewTimesRespin});
    isSwitched = TrySwitch(RandomSpin, result) || isSwitched ||
        tryFirst({NinelineReSpin, NinelineLuckyRatio, FixWild});
    if (_collectSpinData)
        isSwitched = HandleCollect(result, isSwitched);
    isSwitched = isSwitched || tryFirst({DeluxeVegas, DemonHunter});
    // Unlike ||, |= asks all three, so the last one that triggers decides the state.
    for (const SmallGameState state : {MultiFixWild, MineCar, Cornucopia})
        isSwitched |= TrySwitch(state, result);
    if (!isSwitched &&
        (basic.TriggerType == TriggerType::Payout || basic.TriggerType == TriggerType::UnorderCount))
        tryFirst({Wheel, TapBox, SwitchSymbol, DollarRoll, DoubleDices, LuckyBucks});
}

void CorePlayModuleNormal::CheckSwitchSmallGameStateBehind(CoreSpinResult&) {
    if (!_collectSpinData || !_collectSpinData->IsFinishCollect() ||
        !_machineConfig.BasicConfig.HasSmallGame(SmallGameState::TapBox))
        return;
    // The full collection is used up by entering TapBox, so the next one starts anew.
    _collectSpinData->ResetCollectNum();
    _coreMachine.ChangeSmallGameState(SmallGameState::TapBox);
}

// Whether the spin counts as one that has started a bonus game.
bool CorePlayModuleNormal::HandleCollect(CoreSpinResult& result, bool isSwitched) {
    // Christmax collects even on a spin that has started a game; the other types collect only if
    // none has started.
    switch (_machineConfig.BasicConfig.FixWildType) {
    case FixWildType::Christmax:
        CollectCoins(result);
        return isSwitched;
    case FixWildType::DeluxeVegas:
        if (isSwitched || _collectSpinData->IsFinishCollect())
            return isSwitched;
        CollectBonusBets(result);
        return false;
    default:
        return isSwitched || CollectOrFreeSpin(result);
    }
}

void CorePlayModuleNormal::CollectCoins(CoreSpinResult& result) {
    if (_collectSpinData->IsFinishCollect())
        return;
    const std::size_t count = result.GetPayLineCollectList().size();
    _collectSpinData->AddCollectNum(static_cast<int>(count));
    // With a bet of 200, 3 symbols and 50 per cent this adds 200 * 3 * 50 / 100 = 300 coins.
    _collectSpinData->AddCollectCoins(
        result.BetAmount * count * _machineConfig.BasicConfig.CollectCoinPercent / 100);
    result.CanCollect = true;
}

bool CorePlayModuleNormal::CollectOrFreeSpin(CoreSpinResult& result) {
    _collectSpinData->AddCollectNum(static_cast<int>(result.GetPayLineCollectList().size()));
    result.CanCollect = true;
    // A full count starts free spins only where the machine has them; elsewhere it isn't reset
    // here.
    if (!_collectSpinData->IsFinishCollect() ||
        !_machineConfig.BasicConfig.HasSmallGame(SmallGameState::FreeSpin))
        return false;
    _collectSpinData->ResetCollectNum();
    _coreMachine.ChangeSmallGameState(SmallGameState::FreeSpin);
    return true;
}

void CorePlayModuleNormal::CollectBonusBets(CoreSpinResult& result) {
    const int percent = _machineConfig.BasicConfig.CollectCoinPercent;
    int count = 0;
    std::uint64_t ratio = 0, jackpots = 0;
    for (const CoreSymbol& symbol : std::views::join(result.ReelSymbolList)) {
        if (!CoreUtility::IsSymbolMatch(symbol, SymbolType::BonusBet))
            continue;
        ++count;
        // Ratios are summed and divided once at the end. For the other symbols BetRatio holds the
        // number of a jackpot pool, and the percentage is taken from that pool's reward.
        if (symbol.BetType == BonusBetType::Ratio)
            ratio += static_cast<std::uint64_t>(symbol.BetRatio);
        else
            jackpots += percent *
                JackpotManagerNew::Instance().GetReward(
                    _coreMachine.Name(),
                    TypeUtility::GetEnumFromInt<JackpotPoolType>(static_cast<int>(symbol.BetRatio)),
                    result.BetAmount) /
                100;
    }
    // Symbols worth nothing don't raise the count either.
    if (ratio == 0 && jackpots == 0)
        return;
    _collectSpinData->AddCollectNum(count);
    // With a bet of 1000, ratios of 150 and 50, and 20 per cent, the ratio part is 1000 * 200 * 20
    // / 10000 = 400 coins.
    _collectSpinData->AddCollectCoins(jackpots + result.BetAmount * ratio * percent / kBonusBetUnits);
    result.CanCollect = true;
}
