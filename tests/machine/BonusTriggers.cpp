#include "tests/machine/BonusTriggers.h"

#include "core/features/CoreCornucopia.h"
#include "core/features/CoreDeluxeVagas.h"
#include "core/features/CoreDemonHunter.h"
#include "core/features/CoreFixedBonusRespin.h"
#include "core/features/CoreMineCar.h"
#include "core/features/CoreNinelineReSpin.h"
#include "core/features/CoreSmallGameController.h"
#include "core/features/JackpotManager.h"
#include "core/features/JackpotManagerNew.h"
#include "core/features/RTPCtrlManager.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "machine/GameData.h"
#include "machine/PuzzleMachine.h"
#include "machine/bonus_views/BonusView.h"
#include "machine/reels/PuzzleReel.h"
#include "tests/machine/TestMachine.h"
#include "tools/simulate/Simulation.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"
#include "utility/RandomUtility.h"

using namespace engine;

namespace {

constexpr std::uint32_t kSeed = 7;
constexpr int kMostRounds = 5'000'000; // no game is as rare

// Raised by a view when it ends, and set back to zero by BringBonusViews and by each count.
int played = 0;

MachineController& Controller() {
    return MachineController::Instance();
}

class TestBonusView : public BonusView {
    COMPONENT(TestBonusView, BonusView)
public:
    Step Play(CoreSmallGameBase* core, std::uint64_t bet, Ref<PuzzleMachine> machine) override;

private:
    static bool IsPaidByStage(const CoreSmallGameBase& core);
    static std::vector<std::shared_ptr<CoreSpinResult>> GetSpins(const CoreSmallGameBase& core);
};
COMPONENT_TYPE(TestBonusView)

Step TestBonusView::Play(CoreSmallGameBase* core, std::uint64_t, Ref<PuzzleMachine> machine) {
    GetNode().SetActive(true);
    co_await Seconds(0.5);
    CoreMachine& coreMachine = *Controller().CoreMachine();
    // The spin that started the game is kept, because the simulated play may leave another result
    // in the core machine. It is put back before the prize is added.
    const std::shared_ptr<CoreSpinResult> trigger = coreMachine.SpinResult();
    if (core->SmallGameState == SmallGameState::ReSpinRatio) {
        machine->CheckAddWinAmount();
    } else if (!IsPaidByStage(*core)) {
        // A game without a prize gives nothing here, and no win is added.
        const auto prize = core->SimulateUserPlay(coreMachine, trigger->NormalizedBetAmount());
        coreMachine.SetSpinResult(trigger);
        if (prize)
            Controller().AddWinAmountForIndieGame(prize->WinAmount, core->PrizeMoment(), true);
    }
    if (const auto* respins = dynamic_cast<const CoreNinelineReSpin*>(core)) {
        for (const NinelineSpinResult& respin : respins->GameResult()) {
            // The reels get a copy of their own, shared with them, as the loop's variable only
            // refers to the core's list.
            const auto view = std::make_shared<NinelineSpinResult>(respin);
            machine->SpinManager().StartNinelineReSpinReels(
                respins->Roll(coreMachine, respin), view, respin.LastSpinTimes);
            // Each respin waits for the reels to stop, so that two of them never turn the reels at
            // once.
            co_await Until([machine] { return machine->AreReelsStopped(); });
        }
    }
    for (const auto& spin : GetSpins(*core)) {
        // The controller gets the result before the reels start, so both speak of the same spin.
        Controller().SetCoreSpinResult(spin);
        machine->SpinManager().StartSpinReels(spin);
        co_await Until([machine] { return machine->AreReelsStopped(); });
    }
    GetNode().SetActive(false);
    // Counted only at the end: a view that is dropped while it waits does not count as played.
    ++played;
}

// True where the view must not simulate and add a prize itself, or it would be paid twice. Two
// boards are left out whatever their game is, the other cases depend on the state of the game.
bool TestBonusView::IsPaidByStage(const CoreSmallGameBase& core) {
    const TapBoxPuzzleType board = Controller().BasicConfig().TapBoxPuzzleType;
    return board == TapBoxPuzzleType::PuzzleLuckyDucky || board == TapBoxPuzzleType::PuzzleMoneyBags ||
        core.SmallGameState == SmallGameState::NinelineReSpin ||
        core.SmallGameState == SmallGameState::NinelineLuckyRatio ||
        core.SmallGameState == SmallGameState::BonusRespin ||
        core.SmallGameState == SmallGameState::BonusFewTimesRespin;
}

// What the machine's own reels show of the game.
std::vector<std::shared_ptr<CoreSpinResult>> TestBonusView::GetSpins(const CoreSmallGameBase& core) {
    std::vector<std::shared_ptr<CoreSpinResult>> spins;
    if (const auto* held = dynamic_cast<const CoreHoldAndRespin*>(&core)) {
        for (const RepidHitPuzzleSpinResult& spin : held->SpinResultList())
            spins.push_back(spin.Result);
    } else if (const auto* grand = dynamic_cast<const CoreDeluxeVagas*>(&core)) {
        // The rounds are asked for by index until the core has none left, which a null pointer
        // tells. Other kinds of spin are passed over, but do not end the loop.
        for (int i = 0; const DeluxeVagasRoundResult* round = grand->GetDeluxeVagasRoundResult(i); ++i) {
            if (round->SpinType == DeluxeVagasSpinType::FreeSpin)
                spins.push_back(round->SpinResult);
        }
    } else if (const auto* hunter = dynamic_cast<const CoreDemonHunter*>(&core)) {
        for (const DemonHunterRoundResult& round : hunter->DemonHunterFreeSpinResults())
            spins.push_back(round.SpinResult);
    } else if (const auto* cars = dynamic_cast<const CoreMineCar*>(&core)) {
        for (const MineCarRoundResult& round : cars->FreeSpins())
            spins.push_back(round.SpinResult);
    } else if (const auto* horn = dynamic_cast<const CoreCornucopia*>(&core)) {
        // Only the last entry of the dictionary is shown. The check comes first, since an empty
        // one has no last entry to read.
        if (!horn->FreeSpinResultsDic().empty()) {
            for (const CornucopiaRoundResult& round : horn->FreeSpinResultsDic().rbegin()->second)
                spins.push_back(round.SpinResult);
        }
    }
    return spins;
}

// Plays on the machine that the test gives it.
struct Player : Simulation {
    // The controller of bonus games is shared, so making a player takes it over for that player's
    // machine. Whoever goes on with an earlier player must enter its machine again.
    explicit Player(CoreMachine& machine) : Simulation(machine) {
        CoreSmallGameController::Instance().EnterMachine(machine);
    }
    std::uint64_t Bet() const override { return BonusTrigger::kBet; }
};

// Looks at the first game of the wanted state in the round. Its course must contain one text and
// must not contain the other: with "Jackpot : " and "Jackpot : 0;", a course of "Jackpot : 3;"
// fits and "Jackpot : 0;" does not. An empty course fits any text, but an empty notCourse would
// refuse every round, as it is found everywhere. The game before needs only to be in the same
// round; its place is not checked.
bool IsIt(const Simulation::Round& round, const BonusTrigger& wanted) {
    const auto find = [&](SmallGameState state) {
        return std::ranges::find(round.games, state, &Simulation::Game::state);
    };
    const auto game = find(wanted.game);
    return game != round.games.end() && game->course.find(wanted.course) != game->course.npos &&
        game->course.find(wanted.notCourse) == game->course.npos &&
        (wanted.before == SmallGameState::None || find(wanted.before) != round.games.end());
}

// The simulation counts in bets, so 2.5 becomes 250,000 credits. Rounding keeps a product that
// falls just below a whole number from losing a credit.
std::uint64_t InCredits(const Simulation::Round& round) {
    return static_cast<std::uint64_t>(std::llround(round.paid * BonusTrigger::kBet));
}

} // namespace

void BringBonusViews(World& world) {
    played = 0;
    // The reader that was set before is held by the new one and still answers for all other paths.
    world.content.SetReader([read = world.content.GetReader()](const std::string& path) {
        if (path.ends_with("TestBonusView.json"))
            return std::optional<std::string>(
                R"({ "name": "TestBonusView", "components": { "TestBonusView": {} } })");
        auto file = read(path);
        // The rows go right behind the first line, ahead of the table's own rows. A file that is
        // missing stays missing.
        if (file && path.starts_with("Excels/Machine/") && path.ends_with("_Basic.tsv"))
            file->insert(
                file->find('\n') + 1,
                "SmallGamePrefab\tTestBonusView\n"
                "SmallGamePrefabs\tTestBonusView\n"
                "LuckyRatioPrefab\tTestBonusView\n"
                "WheelPrefabNameDict\t1,TestBonusView,2,TestBonusView,3,TestBonusView\n");
        return file;
    });
}

int CountPlayedBonusViews() {
    return std::exchange(played, 0);
}

std::ostream& operator<<(std::ostream& text, const BonusTrigger& round) {
    return text << round.machine << ' ' << NameOf(round.game) << ' ' << round.course;
}

// The test framework needs names that are unique and have no spaces or signs. The two wheel rows
// of M10 differ by the course "18" at the end. As notCourse is not part of the name, two rows that
// differ in nothing else would clash.
std::string GetTestName(const BonusTrigger& round) {
    std::string name = std::string(round.machine) + std::string(NameOf(round.game)) + round.course;
    if (round.before != SmallGameState::None)
        name += "After" + std::string(NameOf(round.before));
    std::erase_if(name, [](char c) { return !std::isalnum(static_cast<unsigned char>(c)); });
    return name;
}

using enum SmallGameState;
// Each row is one test for the stages and one for killed games. What a row leaves out has its
// default, so the first ones expect no view to be played.
const std::vector<BonusTrigger> kBonusTriggers = {
    {"M2", FreeSpin},
    {"M22", Rewind},
    {"M13", FixWild},
    {"M76", FixWild},
    {"M26", MultiFixWild},
    {"M19", SwitchSymbol},
    {"M5", Slide},
    {"M8", Collect},
    {"M59", RandomSpin},
    {"M66", ReSpinRatio, -1},          // at each spin, and before each respin
    {"M10", Wheel, 1, None, "", "18"}, // two wheels
    {"M10", Wheel, 1, None, "18"},     // rings
    {"M20", TapBox, 1},
    {"M40", TapBox, 1},
    {"M72", TapBox, 1},
    {"M73", TapBox, 1},
    {"M53", TapScroll, 1},
    {"M56", DollarRoll, 1},
    {"M67", DoubleDices, 1},
    {"M65", LuckyBucks, 1},
    {"M68", NinelineReSpin, 1},
    {"M68", NinelineReSpin, 1, None, "Jackpot : ", "Jackpot : 0;"}, // the whole board is full
    {"M75", NinelineLuckyRatio, 2, NinelineReSpin},
    {"M70", BonusRespin, 1},
    {"M70", BonusFewTimesRespin, 2, BonusRespin},
    {"M81", DeluxeVegas, 1, None, "FreeSpin:"},
    {"M81", DeluxeVegas, 1, None, "ReSpin:"},
    {"M87", DemonHunter, 1, None, "FreeSpin:"},
    {"M87", DemonHunter, 1, None, "ExtraReel:"},
    {"M91", MineCar, 1},
    {"M91", MineCar, 1, None, "FreeGame8"},
    {"M92", Cornucopia, 1, None, "FreeSpins : "},
    {"M92", Cornucopia, 1, None, "Mini"},
};

// The seed comes before both calls of Init, so that whatever they draw is the same each time.
void FillJackpots() {
    RandomUtility::SeedAllOthers(kSeed);
    JackpotManager::Instance().Init(/*secondsAway=*/0);
    JackpotManagerNew::Instance().Init();
}

std::vector<FoundRound> FindRounds(const BonusTrigger& wanted, int count) {
    RTPCtrlManager::Instance().FixMode(CoreLuckyMode::Normal);
    TrialRecords records(kSeed);
    CoreMachine machine(wanted.machine, records);
    Player player(machine);
    std::vector<FoundRound> found;
    for (int rounds = 0; std::ssize(found) < count; ++rounds) {
        if (rounds == kMostRounds)
            throw std::runtime_error("no round has " + GetTestName(wanted));
        // Playing moves the records on, so they are copied before it is known whether the round
        // will fit.
        const TrialRecords before = records;
        FillJackpots();
        if (!IsIt(player.PlayRound(), wanted))
            continue;
        // The same again in a machine that was just opened.
        TrialRecords own = before;
        // The long simulation may carry something over from earlier rounds that a player who just
        // enters does not have. The round is therefore played once more from the copied records,
        // and kept only if it still has the wanted game.
        CoreMachine opened(wanted.machine, own);
        Player visitor(opened);
        FillJackpots();
        const Simulation::Round round = visitor.PlayRound();
        FillJackpots(); // which have grown meanwhile
        // The next round is played right here, after the jackpots were filled again, just as the
        // stage test fills them before its second round.
        if (IsIt(round, wanted))
            found.push_back({before, InCredits(round), InCredits(visitor.PlayRound())});
        // The visitor has taken over the shared controller, and the search goes on with the first
        // machine.
        CoreSmallGameController::Instance().EnterMachine(machine);
    }
    return found;
}

void SetRecords(const std::string& machine, TrialRecords records) {
    UserMachineData& data = UserMachineData::Instance();
    data.MachineSeed(machine) = records.seed;
    for (const auto& [name, seed] : records.extraSeeds)
        data.MachineExtraSeed(name) = seed;
    for (const auto& [bet, count] : records.collected)
        data.SetBetCollectNum(machine, bet, count);
}

void EnterBefore(const FoundRound& round, const std::string& machine, TestMachine& test) {
    UserBasicData::Instance().SetUserLevelData({100, 0}, false);
    // Enough for a hundred bets, 10,000,000 credits, so no round fails for want of money.
    CreditsManager::Instance().SetCredits(100 * BonusTrigger::kBet);
    // The records are set before the machine is entered, so that it opens with them.
    SetRecords(machine, round.records);
    test.Enter(machine);
    RTPCtrlManager::Instance().ExitMachine(); // which leaves the luck to the test
    ASSERT_TRUE(test.machine.GameData().SetBetNumber(BonusTrigger::kBet));
}
