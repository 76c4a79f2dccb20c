#include "tools/simulate/Simulation.h"

#include "core/features/CorePlayModuleNormal.h"
#include "core/features/CoreSmallGameController.h"
#include "core/features/JackpotManager.h"
#include "core/features/JackpotManagerNew.h"
#include "core/features/JackpotWinManager.h"
#include "core/features/RTPCtrlManager.h"
#include "core/spin/CoreUtility.h"
#include "utility/RandomUtility.h"

namespace {

Simulation::Game& GameOf(Simulation::Round& round, SmallGameState state) {
    const auto found = std::ranges::find(round.games, state, &Simulation::Game::state);
    return found != round.games.end() ? *found : round.games.emplace_back(state);
}

// A switched win belongs to the game that has switched it, although its spin began before; the next spin is
// an ordinary one again, as is the one after wheels.
SmallGameState GamePaying(const CoreSpinResult& result, SmallGameState stateOfSpin) {
    if (!result.SymbolListBefore.empty())
        return SmallGameState::SwitchSymbol;
    const bool isOrdinary =
        stateOfSpin == SmallGameState::SwitchSymbol || stateOfSpin == SmallGameState::Wheel;
    return isOrdinary ? SmallGameState::None : stateOfSpin;
}

} // namespace

Simulation::Simulation(const Options& options)
    : _options(options),
      _records(options.seed),
      _ownMachine(std::make_unique<CoreMachine>(options.machine, _records)),
      _machine(*_ownMachine) {
    RandomUtility::SeedAllOthers(options.seed);
    RTPCtrlManager::Instance().FixMode(options.mode);
    CoreSmallGameController::Instance().EnterMachine(_machine);
    JackpotManager::Instance().Init(/*secondsAway=*/0);
    JackpotManagerNew::Instance().Init();
}

Simulation::Totals Simulation::Run(const Watcher& watcher) {
    Totals totals;
    for (; totals.spins < _options.spins; ++totals.spins) {
        const Round round = PlayRound(watcher);
        totals.paid += round.paid;
        totals.wins += round.paid > 0;
        totals.nearHits += round.firstSpin->Type == SpinResultType::NearHit;
        ++totals.tiers[PuzzleUtility::GetWinType(static_cast<float>(round.paid))];
        for (const Game& game : round.games) {
            GameTotals& played = totals.games[game.state];
            ++played.rounds;
            played.paid += game.paid;
            played.largest = std::max(played.largest, game.paid);
        }
    }
    return totals;
}

Simulation::Round Simulation::PlayRound(const Watcher& watcher) {
    Round round;
    const std::uint32_t& seed = _machine.Records().MachineSeed(_machine.Name());
    _machine.TryStartRound();
    for (bool isRespin = false, isOver = false; !isOver; isRespin = true) {
        const SmallGameState state = _machine.SmallGameState();
        const std::uint32_t before = seed;
        const auto result = _machine.Spin(_machine.MakeSpinInput(Bet(), isRespin));
        if (watcher)
            watcher(*result, before, seed);
        if (!isRespin)
            PayBet();
        CoreSmallGameController::Instance().EndRound();

        _machine.CheckSwitchSmallGameState(*result, SmallGameMomentType::Front);
        PlaySmallGames(round);
        isOver = !_machine.ShouldRespin();
        PayJackpot(round, *result);
        round.hasWonJackpot |= result->IsJackpotWin;
        AddWin(result->WinAmount);
        round.paid += InBets(result->WinAmount);
        if (const SmallGameState game = GamePaying(*result, state); game != SmallGameState::None)
            GameOf(round, game).paid += InBets(result->WinAmount);
        if (!isRespin)
            round.firstSpin = result;

        CoreSmallGameController::Instance().ResetInterator();
        _machine.CheckSwitchSmallGameState(*result, SmallGameMomentType::Behind);
        PlaySmallGames(round);
    }
    const WinType type =
        round.hasWonJackpot ? WinType::Jackpot : PuzzleUtility::GetWinType(static_cast<float>(round.paid));
    const auto win = static_cast<std::uint64_t>(std::llround(round.paid * static_cast<double>(Bet())));
    spinFollowers.bookRound.Raise({_machine.Name(), Bet(), win, type, *_machine.SpinResult()});
    CollectCredits(round);
    return round;
}

// As soon as a player could.
void Simulation::CollectCredits(Round& round) {
    auto* normal = static_cast<CorePlayModuleNormal*>(_machine.PlayModule(SmallGameState::None));
    const std::uint64_t coins = normal->CollectSpinData() ? normal->TakeCollectCoins() : 0;
    if (coins == 0)
        return;
    AddWin(coins);
    spinFollowers.payCollected.Raise(_machine, coins);
    round.paid += InBets(coins);
    GameOf(round, SmallGameState::Collect).paid += InBets(coins);
}

void Simulation::PayJackpot(Round& round, CoreSpinResult& result) {
    if (JackpotManagerNew::Instance().GetJackpotTypeByAll(_machine.Name()) == JackpotType::None)
        return;
    const std::uint64_t lines = result.WinAmount;
    if (!JackpotManagerNew::Instance().RefreshReward(result))
        JackpotWinManager::Instance().RefreshJackpotWin(result);
    if (result.IsJackpotWin)
        GameOf(round, SmallGameState::Jackpot).paid += InBets(result.WinAmount - lines);
    _machine.CheckAddJackpotPoint(PuzzleUtility::GetWinType(static_cast<float>(InBets(result.WinAmount))));
    JackpotManagerNew::Instance().Tick(static_cast<float>(_options.secondsOfSpin));
    for (int second = 0; second < _options.secondsOfSpin; ++second)
        JackpotManager::Instance().RefreshJackpotPools();
}

void Simulation::PlaySmallGames(Round& round) {
    while (CoreSmallGameBase* core = CoreSmallGameController::Instance().TryNextSmallGameStage(_machine)) {
        Game& game = GameOf(round, core->SmallGameState);
        if (const auto played = CoreSmallGameController::Instance().PlayOut(_machine, *core)) {
            game.paid += InBets(played->WinAmount);
            game.course += played->CustomData;
            round.hasWonJackpot |= played->IsJackpotWin;
            AddWin(played->WinAmount);
            round.paid += InBets(played->WinAmount);
        }
    }
}

double Simulation::InBets(std::uint64_t credits) const {
    return static_cast<double>(credits) / static_cast<double>(Bet());
}
