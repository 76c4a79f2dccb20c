/*
 * Ends the game in the middle of rounds and checks that the next start plays the same round to the
 * same result. The tests write a player into one folder, copy it to a second, play there
 * undisturbed and keep the records as the expected ones, then copy the folder again and play with
 * interruptions. Each GameRun is one start of the game: leaving its scope without Close stands for
 * a kill. The files are compared tag by tag, or only the credits where hands play a bonus game.
 * Every copy must begin from the same seeds, or the comparison would mean nothing.
 */
#include "assets/AssetManager.h"
#include "core/features/RTPCtrlManager.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Files.h"
#include "machine/GameData.h"
#include "tests/GameRun.h"
#include "tests/LongRun.h"
#include "tests/RecordCopies.h"
#include "tests/TestContent.h"
#include "tests/machine/BonusTriggers.h"
#include "tools/simulate/Simulation.h"
#include "ui/windows/WindowManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <random>
#include <set>
#include <sstream>

using engine::ReadFile;

namespace {

// The tests expect this bet of the player whom SaveRichPlayer writes. Killed bonus games use the
// larger BonusTrigger::kBet instead.
constexpr std::uint64_t kBet = 10'000;

// A rich player, who knows the machine and has downloaded it, in a folder. The next spins are those of the
// seed.
void MakePlayer(const std::string& folder, const std::string& machine, std::uint32_t seed) {
    // Nothing of an earlier run may stay. Links in the folder are removed without touching what
    // they lead to.
    std::filesystem::remove_all(folder);
    const std::filesystem::path versions = BUILD_FOLDER "/content/server/machines/Android/" + machine;
    // A machine that has no folder there gets no download entry.
    if (std::filesystem::exists(versions)) {
        std::filesystem::path newest;
        for (const auto& version : std::filesystem::directory_iterator(versions))
            newest = std::max(newest, version.path());
        std::filesystem::create_directories(folder + "/MachineAsset");
        // A link is enough, and a test can rename it to take the download away without changing
        // the shared content.
        std::filesystem::create_directory_symlink(newest, folder + "/MachineAsset/" + machine);
        engine::ReplaceFile(folder + "/MachineAsset/DownloadedMachines", machine);
    }
    SaveRichPlayer(folder, machine, seed);
}

// All that the files hold, by tag, but for what every start changes and what is counted after the win has
// been shown.
using Records = std::map<std::string, std::string>;

// Puts the tags of three files into one map. A tag that is in two of them keeps the text of the
// later file.
Records ReadRecords(const std::string& folder) {
    static const std::set<std::string> kOfNoRound{
        "AnalysisDataTag",
        "ApplicationQuitTimeStamp",
        "CurrSocialAPPID",
        "FavoriteBetDict",
        "LastArchives",
        "LastBetIdTag",
        "LastNotificationTipTimeTag",
        "LastPopFaceBookLogin",
        "LoginTimes",
        "LoginWorkflowState",
        "MachineUnlock",
        "MailInforList",
        "ReviveLastTimeBalanceCount",
        "ReviveLastTimeStamp",
        "_OneTimeOfferUserData",
        "firstEnterGameTime",
        "lastExitTime",
        "lastLoginTime",
        "lastSpinDateTag"};
    Records records;
    for (const char* name : {"UserBasicData", "UserMachineData", "UserDeviceLocalData"}) {
        // A missing file throws here, so that it can't pass for a player without records.
        std::istringstream lines(ReadFile(CopiesOf(folder + "/" + name).front()).value());
        std::string line, tag;
        std::getline(lines, line); // the number of the save
        // The tag is the first word and the text is the rest of the line with the space before it.
        // A line "Level 5" gives "Level" and " 5", which is why Differences adds no space of its
        // own.
        while (lines >> tag && std::getline(lines, line)) {
            if (!kOfNoRound.contains(tag))
                records[tag] = line;
        }
    }
    return records;
}

// Empty if every expected tag has the expected text. A tag that is missing from the records
// throws, while one that only they have is not reported.
std::string Differences(const Records& records, const Records& expected) {
    std::string differences;
    for (const auto& [tag, text] : expected) {
        if (records.at(tag) != text)
            differences += tag + " is" + records.at(tag) + " instead of" + text + "\n";
    }
    return differences;
}

struct OpenRounds : testing::Test {
    // The second folder lies beside the first, not in it, so replacing one leaves the other alone.
    const std::string folder = testing::TempDir() + "cutoff", before = folder + "before";
};

TEST_F(OpenRounds, BeginAnewAtTheirBetBeforeThePlayerCanDoAnythingElse) {
    const std::string machine = "M56";
    // The three modes differ in how the round begins and in what has to be restored, so each gets
    // its own player and its own expected records.
    for (const SpecialMode mode : {SpecialMode::Normal, SpecialMode::DoubleWin, SpecialMode::FreeMaxBet}) {
        SCOPED_TRACE(engine::NameOf(mode));
        const auto begin = [&](GameRun& run) {
            run.Enter(machine);
            Machine().EnterSpecialMode(mode);
            if (mode != SpecialMode::FreeMaxBet) // which begins by itself
                Machine().SpinButtonDown();
        };
        MakePlayer(before, machine, 1);
        CopyFolder(before, folder);
        {
            GameRun run(folder);
            begin(run);
            run.EndRound();
            // Without a win, a round that was lost and one that was paid would be harder to tell
            // apart.
            ASSERT_GT(Machine().GameData().WinAmount(), 0u);
        }
        // The run has left its scope by now, so the files are read after the game has ended.
        const Records expected = ReadRecords(folder);
        CopyFolder(before, folder);
        {
            GameRun run(folder);
            begin(run);
            run.PlayFrames(10);
            ASSERT_EQ(Machine().State, MachineState::Spinning);
            UserDeviceLocalData& device = UserDeviceLocalData::Instance();
            device.BetNumber = 500; // as if somebody had played with it elsewhere
            // With the machine no longer known as played, the rules open at the next start and
            // hold the round back, which gives the test time to press buttons.
            device.FirstPlayMacthineDic->clear();
            run.Close();
        }
        {
            GameRun run(folder);
            // Nobody enters the machine here: the start itself must lead back to it.
            EXPECT_TRUE(ScenesController::Instance().IsInGameScene());
            EXPECT_EQ(Machine().Name(), machine);
            run.PlayFrames(60);
            // Neither button may start a spin or change the bet while the round waits behind the
            // rules. The state is still PreSpin afterwards.
            Machine().SpinButtonDown();
            Machine().AddBetButtonDown();
            EXPECT_TRUE(WindowManager::Instance().IsThereOpeningWindow()); // the rules
            EXPECT_EQ(Machine().State, MachineState::PreSpin);
            WindowManager::Instance().ClearAllWindows();
            // Nor may the back key leave the machine before the round has ended.
            run.PressBackKey();
            run.EndRound();
            EXPECT_EQ(Machine().GameData().BetAmount(), kBet); // the player's own, also after a free round
        }
        EXPECT_EQ(Differences(ReadRecords(folder), expected), "");
        // Once the round is over, another start must lead to the map as usual.
        const GameRun run(folder);
        EXPECT_TRUE(ScenesController::Instance().IsInMainMapScene());
    }
}

// Whatever ends the game there, the player isn't locked out. Another round begins anew as any other does.
TEST_F(OpenRounds, WaitForAVisitOnceTheyHaveEndedTheGameTwice) {
    const std::string machine = "M56";
    MakePlayer(folder, machine, 4711);
    // Starts the game and ends it at once. The open round must still be there each time, whether
    // or not the start led into it.
    const auto endIn = [&](bool isInRound) {
        const GameRun run(folder);
        EXPECT_EQ(ScenesController::Instance().IsInGameScene(), isInRound);
        EXPECT_EQ(UserMachineData::Instance().OpenRounds->size(), 1u);
    };
    // The second pass shows that a round that was ended at last does not count against a later
    // one.
    for (int round = 0; round < 2; ++round) {
        {
            GameRun run(folder);
            run.Enter(machine);
            Machine().SpinButtonDown();
            UserBasicData::Instance().IsFirstSpin = true; // as if the press had not come to its end
        }
        endIn(true);
        // The first start went into the round and was ended there. Together with the end of the
        // original run that makes two, so from now on the game opens on the map.
        endIn(false);
        endIn(false);
        {
            // Entering the machine by hand begins the waiting round without a press. It is cut off
            // once more and must go on waiting.
            GameRun run(folder);
            run.Enter(machine);
            run.PlayFrames(60);
            EXPECT_EQ(Machine().State, MachineState::Spinning);
        }
        endIn(false);
        GameRun run(folder);
        run.Enter(machine);
        run.EndRound();
        // The flag is taken back, or the next pass would begin from the state that was only forced
        // for this one.
        UserBasicData::Instance().IsFirstSpin = false;
    }
}

// Meanwhile the player plays elsewhere.
TEST_F(OpenRounds, WaitWhereTheMachineMustBeDownloadedAgain) {
    const std::string machine = "M2", download = folder + "/MachineAsset/" + machine;
    MakePlayer(before, machine, 4711);
    CopyFolder(before, folder);
    {
        GameRun run(folder);
        run.Enter(machine);
        Machine().SpinButtonDown();
        run.PlayFrame();
    }
    // Only the link gets another name, so to the game the machine is no longer downloaded.
    std::filesystem::rename(download, download + "aside");
    std::uint64_t credits = 0;
    {
        GameRun run(folder);
        ASSERT_TRUE(ScenesController::Instance().IsInMainMapScene());
        run.Enter("M56");
        WindowManager::Instance().ClearAllWindows(); // the rules
        Machine().SetBet(0);
        run.PlayRound();
        credits = UserBasicData::Instance().Credits();
    }
    {
        GameRun run(folder);
        ASSERT_TRUE(ScenesController::Instance().IsInMainMapScene());
        // The download comes back while the game is running. Entering is then enough to begin the
        // waiting round.
        std::filesystem::rename(download + "aside", download);
        run.Enter(machine);
        run.EndRound();
        EXPECT_EQ(Machine().GameData().BetAmount(), kBet);
        // The bet is taken now, from what the play elsewhere has left: 1,000,000 credits, a bet of
        // 10,000 and a win of 25,000 make 1,015,000.
        EXPECT_EQ(UserBasicData::Instance().Credits(), credits - kBet + Machine().GameData().WinAmount());
    }
}

// A purchase is in the file at once, without the round around it and the level that this has reached.
TEST_F(OpenRounds, KeepWhatWasBoughtMeanwhile) {
    constexpr std::uint64_t kBought = 1'000'000;
    MakePlayer(before, "M56", 4711);
    {
        GameRun run(before);
        // So close to the next level that the following round reaches it, as the check for level 5
        // confirms in both runs.
        UserBasicData::Instance().SetUserLevelData({4, 199'999}, /*save=*/true);
    }
    CopyFolder(before, folder);
    std::uint64_t credits = 0;
    {
        GameRun run(folder);
        run.Enter("M56");
        run.PlayRound();
        ASSERT_EQ(UserBasicData::Instance().UserLevel().Level, 5);
        credits = UserBasicData::Instance().Credits();
        // Here the purchase comes after the round, and in the second run in the midst of it. Both
        // orders must leave the same records.
        CreditsManager::Instance().AddCredits(kBought, CreditsChangeSource::Pay);
    }
    const Records expected = ReadRecords(folder);
    CopyFolder(before, folder);
    {
        GameRun run(folder);
        run.Enter("M56");
        Machine().SpinButtonDown();
        run.PlayFrame();
        // The level has already risen in memory while the round is open. If the purchase saved it
        // too, the round played again would count on top of it.
        ASSERT_EQ(UserBasicData::Instance().UserLevel().Level, 5);
        CreditsManager::Instance().AddCredits(kBought, CreditsChangeSource::Pay);
    }
    GameRun run(folder);
    run.EndRound();
    EXPECT_EQ(UserBasicData::Instance().Credits(), credits + kBought);
    // The game is still running, so the files must be complete when the round ends and not only
    // after a close.
    EXPECT_EQ(Differences(ReadRecords(folder), expected), "");
}

// A bonus game, and the states of the machine's generator with which its round and the one before it begin.
struct BonusRound {
    // None stands for a round without a bonus game, which is tested like the others.
    SmallGameState game = SmallGameState::None;
    std::uint32_t seed = 0, seedBefore = 0;
};

// So many rounds with each game of the machine, and as many without any.
std::vector<BonusRound> FindRounds(const std::string& machine, int count) {
    TestGame game;
    game.world.application.contentFolder = BUILD_FOLDER "/content";
    AssetManager::Instance().OpenSources();
    Simulation simulation({.machine = machine, .seed = 4711, .bet = kBet});
    std::vector<BonusRound> rounds;
    std::map<SmallGameState, int> found;
    std::uint32_t seedBefore = 4711;
    for (int i = 0; i < 5000 * count; ++i) {
        std::optional<std::uint32_t> seed;
        const auto played =
            simulation.PlayRound([&seed](const CoreSpinResult&, std::uint32_t before, std::uint32_t) {
                // The callback may come several times in a round, for respins as well. Only the
                // state before the first spin can begin the whole round again.
                seed = seed.value_or(before);
            });
        // A round with several games is filed under its first.
        const SmallGameState state = played.games.empty() ? SmallGameState::None : played.games.front().state;
        if (found[state]++ < count)
            rounds.push_back({state, *seed, seedBefore});
        // This must come after the round is stored, since it becomes the one before for the next.
        seedBefore = *seed;
    }
    return rounds;
}

using Frames = std::map<MachineState, std::vector<int>>; // of a round, by its phases

// Draws the phase first and then a frame of it, so short phases are hit as often as long ones. If
// one phase has 3 frames and another 600, each is still picked half the time. The frames must not
// be empty, as the remainder by zero is undefined.
int PickMoment(const Frames& frames, std::mt19937& random) {
    const auto& [phase, moments] =
        *std::next(frames.begin(), static_cast<std::ptrdiff_t>(random() % frames.size()));
    return moments[random() % moments.size()];
}

// False if the round was over. Cut off twice, it waits for a visit.
bool Continue(GameRun& run, const std::string& machine) {
    // An open round either has already led the start into its machine, or waits on the map until
    // the machine is entered. Both ways it runs on without a press.
    if (UserMachineData::Instance().OpenRounds->empty())
        return false;
    if (ScenesController::Instance().IsInMainMapScene())
        run.Enter(machine);
    return true;
}

struct CutOffRounds : testing::TestWithParam<std::string> {
    // The machines may be played at once.
    const std::string folder = testing::TempDir() + "cutoff" + GetParam(), before = folder + "before";
};

// Killed or closed at any moment, once or several times, the next start plays the same round. For long runs
// there is tools/simulate/cutoff.
TEST_P(CutOffRounds, EndAsIfNobodyHadDisturbedThem) {
    const std::string machine = GetParam();
    std::mt19937 random(7);
    for (const BonusRound& round : FindRounds(machine, TimesOr("SEEDS", 1))) {
        // Half of the rounds are cut off as the second of a visit. The player then begins one
        // round earlier, and enter plays that round first.
        const bool isSecond = random() % 2; // of the visit
        MakePlayer(before, machine, isSecond ? round.seedBefore : round.seed);
        {
            GameRun run(before);
            run.Enter(machine); // which draws the seeds of some bonus games
            UserMachineData& records = UserMachineData::Instance();
            for (const auto& [name, info] : records.MachineInfoDict.Get())
                records.MachineSeed(name); // as an upload would
            records.Save();
        }
        const auto enter = [&](GameRun& run) {
            run.Enter(machine);
            if (isSecond)
                run.PlayRound();
        };
        CopyFolder(before, folder);
        Frames frames;
        bool isHolding = false; // wilds, from the round before
        {
            GameRun run(folder);
            enter(run);
            // Asked after the round before and ahead of the press, so it tells what that round has
            // left behind.
            isHolding = Machine().CoreMachine()->SmallGameState() != SmallGameState::None;
            Machine().SpinButtonDown();
            for (int frame = 0; Machine().State != MachineState::Idle; ++frame) {
                // Frame 0 is the moment right after the press. Each state collects the frames at
                // which it was seen, and PickMoment chooses from these.
                frames[Machine().State].push_back(frame);
                run.PlayFrame();
            }
        }
        const Records expected = ReadRecords(folder);
        Records withoutWilds = expected;
        // A restart is a new visit, so the held wilds may be gone. A second set of expected
        // records is made by ending the game after the first round and playing the second in a new
        // visit.
        if (isHolding) { // they end with the visit
            CopyFolder(before, folder);
            {
                GameRun run(folder);
                enter(run);
            }
            GameRun run(folder);
            run.Enter(machine);
            run.PlayRound();
            withoutWilds = ReadRecords(folder);
        }
        for (int trial = 0; trial < TimesOr("TRIALS", 1); ++trial) {
            std::ostringstream course;
            course << engine::NameOf(round.game) << " from " << round.seed << ", ended at frame";
            CopyFolder(before, folder);
            // Each pass is one start. The loop ends when no round is open any more, or when a
            // later start is chosen, by an even chance, to play to the end.
            for (int start = 0;; ++start) {
                GameRun run(folder);
                if (start == 0) {
                    enter(run);
                    Machine().SpinButtonDown();
                } else if (!Continue(run, machine)) {
                    break;
                }
                ASSERT_EQ(Machine().Name(), machine);
                if (start > 0 && random() % 2) {
                    run.EndRound();
                    break;
                }
                const int moment = PickMoment(frames, random);
                // The moments were measured in an undisturbed round, so after a restart the same
                // number of frames may fall into another phase or behind the end of the round.
                run.PlayFrames(moment);
                const bool isClosed = random() % 2;
                if (isClosed)
                    run.Close();
                course << ' ' << moment << (isClosed ? " (closed)" : "");
            }
            const Records records = ReadRecords(folder);
            // Either outcome is right, with the wilds or without. If nothing was held both sets
            // are the same, and the message always compares with the undisturbed round.
            if (!Differences(records, withoutWilds).empty()) {
                EXPECT_EQ(Differences(records, expected), "") << course.str();
            }
        }
    }
}

// With hands that play.
struct KilledBonusGames : testing::TestWithParam<BonusTrigger> {
    static void FixLuck(engine::World&) {
        // Static, because the handlers keep its address after this function has returned.
        static engine::Object luck;
        Machine().EnterMachineEventHandle.Add(&luck, [](const std::string&, CoreMachine&) {
            // The mode is fixed anew before each spin, since entering a machine may set the luck
            // again. Normal is also the mode in which FindRounds looked for the round.
            Machine().PreSpinEventHandler.Add(&luck, [] {
                RTPCtrlManager::Instance().ExitMachine(); // which leaves the luck to the test
                RTPCtrlManager::Instance().FixMode(CoreLuckyMode::Normal);
            });
        });
    }
};

// Killed once or twice, and started again, the game pays what it would have paid.
TEST_P(KilledBonusGames, PayOnce) {
    const BonusTrigger& game = GetParam();
    const std::string folder = testing::TempDir() + "killed" + GetTestName(game), before = folder + "before";
    std::optional<FoundRound> expected;
    {
        // The simulation has a game of its own, which must be gone before the first GameRun
        // begins.
        TestGame trial;
        trial.world.application.contentFolder = BUILD_FOLDER "/content";
        AssetManager::Instance().OpenSources();
        expected = FindRounds(game, 1).front();
    }
    MakePlayer(before, game.machine, expected->records.seed);
    std::uint64_t credits = 0;
    {
        GameRun run(before);
        run.Enter(game.machine); // which draws the seeds of some bonus games
        // The records are set after entering, so that they replace whatever was drawn there, and
        // are saved for the copies to start with.
        SetRecords(game.machine, expected->records);
        UserMachineData::Instance().Save();
        UserDeviceLocalData::Instance().BetNumber = BonusTrigger::kBet;
        UserDeviceLocalData::Instance().Save();
        // Read before the bet is taken, so the bet is subtracted in the check below.
        credits = UserBasicData::Instance().Credits();
    }
    std::mt19937 random(7);
    Frames frames;
    // Trial 0 is never killed. It has to come first, as it fills the frames from which the later
    // trials pick their moments.
    for (int trial = 0; trial <= TimesOr("TRIALS", 1); ++trial) {
        CopyFolder(before, folder);
        // One or two kills, and one more start than kills, so the last start can play to the end.
        const int kills = trial == 0 ? 0 : 1 + static_cast<int>(random() % 2);
        for (int start = 0; start <= kills; ++start) {
            GameRun run(folder, FixLuck);
            if (start == 0) {
                run.Enter(game.machine);
                Machine().SpinButtonDown();
            } else if (!Continue(run, game.machine)) {
                break;
            }
            if (start < kills) {
                run.PlayFrames(PickMoment(frames, random));
                // Leaving the pass destroys the run in the midst of the round, which is the kill.
                continue;
            }
            for (int frame = 0; Machine().State != MachineState::Idle; ++frame) {
                // Later trials add their last start to the same frames, so moments of continued
                // rounds can be picked as well.
                frames[Machine().State].push_back(frame);
                run.PlayFrame();
            }
        }
        // Another start reads the credits, so what counts is what the files hold.
        const GameRun run(folder);
        const std::uint64_t after = UserBasicData::Instance().Credits();
        // The hands take the first offer of a dollar roll, and simulations the best.
        if (trial == 0 && game.game == SmallGameState::DollarRoll)
            expected->paid = after + BonusTrigger::kBet - credits;
        EXPECT_EQ(after, credits - BonusTrigger::kBet + expected->paid) << "trial " << trial;
    }
}

INSTANTIATE_TEST_SUITE_P(Games, KilledBonusGames, testing::ValuesIn(kBonusTriggers), [](const auto& game) {
    return GetTestName(game.param);
});

INSTANTIATE_TEST_SUITE_P(Machines, CutOffRounds, testing::ValuesIn(AllMachines()), [](const auto& machine) {
    return machine.param;
});

} // namespace
