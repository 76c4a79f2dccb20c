/*
 * Checks that the player's saved values outlive restarts, kills, damaged files and a full disk.
 * The fixture gives a test an empty folder; the test changes values through the singletons and
 * calls Start, whose new TestGame reads the same folder again, so what is found then has come from
 * the files. UserBasicData, with the credits, and UserMachineData, with the seeds, are saved as a
 * pair, and several tests give both matching numbers to notice a mixture of two saves.
 * UserDeviceLocalData is apart from them: saving the credits does not write it.
 */
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "tests/LongRun.h"
#include "tests/RecordCopies.h"
#include "tests/TestGame.h"
#include "userdata/CreditsManager.h"
#include "userdata/FavoriteBetHelper.h"
#include "userdata/FavouriteMachineManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/SavedValues.h"
#include "userdata/TournamentLastRewardInfor.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"

#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>
#include <zlib.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <map>
#include <optional>
#include <random>

namespace {

// The folder is emptied before a test and not after it, so the files of the last test stay to be
// looked at. Its name is the same for all tests, so two runs at once under one TempDir would
// disturb each other.
struct Records : testing::Test {
    Records() {
        std::filesystem::remove_all(folder);
        engine::SetLogSink([](engine::LogLevel, const std::string&) {});
        Start();
    }
    ~Records() override { engine::SetLogSink({}); }

    void Start() { // the game, again
        game.reset();
        game.emplace();
        game->world.application.dataFolder = folder;
    }

    // Loads both records, because going back to an earlier save concerns the two together; one
    // alone would leave values of different saves in memory.
    static void Reload() {
        UserBasicData::Instance().Load();
        UserMachineData::Instance().Load();
    }

    const std::string folder = testing::TempDir() + "records";
    std::optional<TestGame> game;
};

TEST_F(Records, AreInTheirFilesWhenASetterReturns) {
    EXPECT_FALSE(UserDeviceLocalData::Instance().HasDataFile);
    UserDeviceLocalData::Instance().IsSoundOn = false;
    UserDeviceLocalData::Instance().BetNumber = 500; // waits for the next save
    CreditsManager::Instance().SetCredits(1234);
    // Leaves 1235 in memory only, so 1234 after the restart shows that the addition did not reach
    // the file.
    CreditsManager::Instance().AddCredits(1, CreditsChangeSource::Win, /*save=*/false);
    Start();
    EXPECT_TRUE(UserDeviceLocalData::Instance().HasDataFile);
    EXPECT_FALSE(UserDeviceLocalData::Instance().IsSoundOn);
    EXPECT_TRUE(UserDeviceLocalData::Instance().IsMusicOn) << "the default";
    EXPECT_EQ(UserDeviceLocalData::Instance().BetNumber, 0u);
    EXPECT_EQ(CreditsManager::Instance().Credits(), 1234u);
}

// Such a value can change in the middle of a round, which is saved when it is decided.
TEST_F(Records, SaveAValueAtOnceWithoutTheOthers) {
    CreditsManager::Instance().SetCredits(1000);
    CreditsManager::Instance().SubtractCredits(100, CreditsChangeSource::Spin, /*save=*/false);
    // In memory the credits are 900 by now. Writing this value must leave the saved 1000 in the
    // file, or half a round would be kept.
    UserBasicData::Instance().IsFirstSpin = false;
    Start();
    EXPECT_FALSE(UserBasicData::Instance().IsFirstSpin);
    EXPECT_EQ(CreditsManager::Instance().Credits(), 1000u);
}

TEST_F(Records, SaveWhatBelongsTogetherOnce) {
    CreditsManager::Instance().SetCredits(1000);
    // Reads the file past the singleton, whose values in memory already show the change. Load
    // stands in the constructor's body, where both members have been constructed.
    const auto inFile = [] { // credits and payment state
        struct Reader : UserDataBase {
            Reader() : UserDataBase(UserBasicData::Name) { Load(); }
            Saved<std::uint64_t> Credits{*this, "Credits"};
            Saved<UserPayState> PayState{*this, "PlayerPayState"};
        };
        const Reader file;
        return std::pair(file.Credits.Get(), file.PayState.Get());
    };
    {
        const SaveOnce once;
        UserBasicData::Instance().PlayerPayState = UserPayState::PayUser;
        {
            // With nested guards only the end of the outermost one saves: after this one the file
            // still has 1000 and FreeUser, then 1500 and PayUser arrive together.
            const SaveOnce inner;
            CreditsManager::Instance().AddCredits(500, CreditsChangeSource::Pay);
        }
        EXPECT_EQ(inFile(), std::pair(std::uint64_t{1000}, UserPayState::FreeUser));
    }
    EXPECT_EQ(inFile(), std::pair(std::uint64_t{1500}, UserPayState::PayUser));
}

TEST_F(Records, KeepTagsOfOtherVersions) {
    UserDeviceLocalData::Instance().Save();
    struct Newer : UserDataBase {
        Newer() : UserDataBase("UserDeviceLocalData") { Open(); }
        SavedAtOnce<int> Stars{*this, "StarsTag"};
    };
    Newer().Stars = 3;
    // The singleton takes in the file with the additional tag, and its next save has to write
    // StarsTag back as it was found.
    UserDeviceLocalData::Instance().Load();
    UserDeviceLocalData::Instance().IsSoundOn = false;
    EXPECT_EQ(Newer().Stars, 3);
}

// A kill can come between the two files of a save, or leave one of them damaged.
TEST_F(Records, OfAnAccountAndItsMachinesStayTogether) {
    // The seed is only assigned in memory. SetCredits does the saving, of both records, so it has
    // to come last.
    const auto play = [](std::uint64_t credits, std::uint32_t seed) {
        UserMachineData::Instance().MachineSeed("M1") = seed;
        CreditsManager::Instance().SetCredits(credits);
    };
    const auto expect = [](std::uint64_t credits, std::uint32_t seed) {
        EXPECT_EQ(CreditsManager::Instance().Credits(), credits);
        EXPECT_EQ(UserMachineData::Instance().MachineSeed("M1"), seed);
    };
    play(100, 1);
    play(200, 2);
    play(300, 3);
    // The first copy is the newest. The account's 300 is still intact, but the machines' half of
    // that save is gone, so both records go back to 200 and 2.
    std::filesystem::remove(CopiesOf(folder + "/UserMachineData").front()); // as if it had never been written
    Start();
    expect(200, 2);

    play(400, 4);
    play(500, 5);
    // Now the account's file is the bad one, and seed 5 has to be given up although its own file
    // is whole.
    engine::ReplaceFile(CopiesOf(folder + "/UserBasicData").front(), "half a fi");
    Start();
    expect(400, 4);
    play(600, 6);
    Start();
    expect(600, 6);
}

// Which had two copies, and in each start wrote the last save once more.
TEST_F(Records, OfOlderVersionsGoOn) {
    // Writes the format of those versions: the CRC-32 of all that follows as a decimal number, a
    // space, the number of the save, and then a line with a tag and its value.
    const auto write = [&](const std::string& file, int save, int credits) {
        const std::string text = " " + std::to_string(save) + "\nCredits " + std::to_string(credits) + "\n";
        const auto checksum = crc32(0, reinterpret_cast<const Bytef*>(text.data()), text.size());
        std::ofstream(folder + "/" + file) << checksum << text;
    };
    game.reset();
    // With 7 the .old copy is one save behind. With 8 both copies have the same number, and the
    // one without .old must be taken: 200 credits, not 100.
    for (const int older : {7, 8}) {
        std::filesystem::remove_all(folder);
        std::filesystem::create_directory(folder);
        for (const std::string record : {UserBasicData::Name, UserMachineData::Name}) {
            write(record + ".old", older, 100);
            write(record, 8, 200);
        }
        for (int start = 0; start < 3; ++start) {
            Start();
            // The first start reads the old format and the next two read what was saved since:
            // 200, 201, 202.
            EXPECT_EQ(CreditsManager::Instance().Credits(), 200u + start);
            CreditsManager::Instance().SetCredits(201 + start);
        }
    }
}

// Or who deletes the account would take along that of another player who has had this file.
TEST_F(Records, KeepNoCopyForLong) {
    UserBasicData::Instance().UDID = "Ann";
    for (int i = 0; i < 100; ++i)
        CreditsManager::Instance().SetCredits(i);
    for (int start = 0; start < 4; ++start) {
        Start();
        UserBasicData::Instance().UDID = "Bob";
    }
    for (const auto& copy : CopiesOf(folder + "/UserBasicData"))
        EXPECT_EQ(engine::ReadFile(copy)->find("\"Ann\""), std::string::npos) << copy;
}

// Between the files of one save. Here a limit on their size stands for the disk.
TEST_F(Records, StayTogetherOnADiskThatFillsUp) {
    UserMachineData& machines = UserMachineData::Instance();
    // So many seeds push the machines' file over the limit set below, so that one file of the pair
    // can be written and the other cannot.
    for (int i = 0; i < 3000; ++i)
        machines.MachineSeed("M" + std::to_string(i)) = 1;
    CreditsManager::Instance().SetCredits(100);
    // Only the soft limit is lowered, since a process without privileges could not raise the hard
    // one again.
    const rlimit size{.rlim_cur = 20'000, .rlim_max = RLIM_INFINITY}; // the account's file is smaller
    const rlimit any{.rlim_cur = RLIM_INFINITY, .rlim_max = RLIM_INFINITY};
    // Going over the limit raises SIGXFSZ, which ends the process by default. When it is ignored,
    // the write fails with an error instead, much as on a full disk.
    const auto ignore = std::signal(SIGXFSZ, SIG_IGN);
    ASSERT_EQ(setrlimit(RLIMIT_FSIZE, &size), 0);
    machines.MachineSeed("M1") = 2;
    CreditsManager::Instance().SetCredits(200);
    ASSERT_EQ(setrlimit(RLIMIT_FSIZE, &any), 0);
    std::signal(SIGXFSZ, ignore);
    EXPECT_FALSE(UserBasicData::Instance().IsWritten());
    UserBasicData::Instance().IsFirstSpin = false; // which would take the new credits along
    // There is room again by now, but the machines on the disk still have seed 1. The account must
    // not be written with 200 credits beside it, so the restart finds 100 and 1.
    EXPECT_FALSE(UserBasicData::Instance().IsWritten());
    Start();
    EXPECT_EQ(CreditsManager::Instance().Credits(), 100u);
    EXPECT_EQ(UserMachineData::Instance().MachineSeed("M1"), 1u);
}

// Whenever the game is killed, what the last finished save wrote is there, or what the next one was writing.
TEST_F(Records, SurviveEveryKill) {
    std::mt19937 random(11);
    std::uint64_t saved = 0;
    UserMachineData::Instance().MachineSeed("M1") = 0;
    CreditsManager::Instance().SetCredits(saved);
    for (int kill = 0; kill < 50; ++kill) {
        int done[2];
        ASSERT_EQ(pipe(done), 0);
        Singletons::Reset(); // each process loads the records for itself
        const pid_t player = fork();
        // The child saves rising numbers until it is killed and reports each one only after
        // SetCredits has returned. A number in the pipe is therefore a finished save, and the
        // files can be ahead of the last report by one at most.
        if (player == 0) {
            for (std::uint64_t credits = saved + 1;; ++credits) {
                UserMachineData::Instance().MachineSeed("M1") = static_cast<std::uint32_t>(credits);
                CreditsManager::Instance().SetCredits(credits);
                if (write(done[1], &credits, sizeof credits) < 0)
                    _exit(1);
            }
        }
        // Waits for one finished save, so that the kill meets a child that is already writing.
        ASSERT_EQ(read(done[0], &saved, sizeof saved), static_cast<ssize_t>(sizeof saved));
        usleep(random() % 1000);
        ::kill(player, SIGKILL);
        waitpid(player, nullptr, 0);
        // The parent's own writing end has to be closed, or the loop below would wait for ever
        // once the pipe is empty. The loop reads up to the end and leaves the last reported number
        // in saved.
        close(done[1]);
        while (read(done[0], &saved, sizeof saved) > 0) {
        }
        close(done[0]);

        const std::uint64_t credits = CreditsManager::Instance().Credits();
        ASSERT_TRUE(credits == saved || credits == saved + 1) << credits << " instead of " << saved;
        ASSERT_EQ(UserMachineData::Instance().MachineSeed("M1"), credits);
        // If 7 was reported but save 8 was found, the next child has to begin with 9.
        saved = credits;
    }
}

// A long run of all tests with damaged files and replies, best with the sanitizers:
//   DAMAGED=50000 build/debug/tests --gtest_filter='*Damage*'
TEST_F(Records, SurviveAnyDamageToTheNewestFile) {
    for (const std::uint64_t credits : {1000, 2000}) {
        UserMachineData::Instance().MachineSeed("M1") = static_cast<std::uint32_t>(credits);
        CreditsManager::Instance().SetCredits(credits);
    }
    std::map<std::string, std::string> files;
    for (const auto& file : std::filesystem::directory_iterator(folder))
        files[file.path()] = *engine::ReadFile(file.path());
    const std::array<std::string, 2> newest{
        CopiesOf(folder + "/UserBasicData").front(), CopiesOf(folder + "/UserMachineData").front()};

    std::mt19937 random(12);
    for (int i = 0; i < TimesOr("DAMAGED", 300); ++i) {
        // Puts back the damage of the round before, so that just one file is broken at a time.
        for (const auto& [path, content] : files)
            engine::ReplaceFile(path, content);
        const std::string& path = newest.at(i % 2);
        std::string damaged = files.at(path);
        const std::size_t place = random() % damaged.find_last_not_of('\n'); // the rest means nothing
        // Each kind is sure to change the text: a cut loses more than line ends, the XOR value
        // lies between 1 and 255 and so is not zero, and the insertion repeats up to 100
        // characters from the beginning.
        switch (random() % 3) {
        case 0:
            damaged.resize(place);
            break;
        case 1:
            damaged[place] ^= static_cast<char>(1 + random() % 255);
            break;
        case 2:
            damaged.insert(place, damaged, 0, random() % 100 + 1);
            break;
        }
        engine::ReplaceFile(path, damaged);
        Reload();
        ASSERT_EQ(CreditsManager::Instance().Credits(), 1000u);
        ASSERT_EQ(UserMachineData::Instance().MachineSeed("M1"), 1000u);
    }
}

// A machine that is open while the player changes the account goes on writing to its seed.
TEST_F(Records, KeepSeedsInTheirPlace) {
    UserMachineData& machines = UserMachineData::Instance();
    // The reference points into the record itself, so Load and DeleteFile must keep the stored
    // number where it is. The unsaved 6 becomes 5 again through it.
    std::uint32_t& seed = machines.MachineSeed("M1");
    seed = 5;
    machines.Save();
    seed = 6;
    machines.Load();
    EXPECT_EQ(seed, 5u);
    machines.DeleteFile();
    machines.Load();
    EXPECT_EQ(&machines.MachineSeed("M1"), &seed);
}

TEST_F(Records, SettleWhatANewPlayerBeginsWith) {
    EXPECT_TRUE(UserBasicData::Instance().IsNewPlayer);
    const DateTime registration = UserBasicData::Instance().RegistrationTime;
    const DateTime bigWin = UserDeviceLocalData::Instance().LastBigWinDay;
    EXPECT_EQ(registration - bigWin, std::chrono::days(3));
    Start();
    // The clock goes to the year 2030 before a record is asked for, so a registration settled anew
    // from the time would show as another date.
    game->world.clock.SetUtc(1'900'000'000'000);
    EXPECT_FALSE(UserBasicData::Instance().IsNewPlayer);
    EXPECT_EQ(UserBasicData::Instance().RegistrationTime, registration);
    EXPECT_EQ(UserDeviceLocalData::Instance().LastBigWinDay, bigWin);
}

TEST_F(Records, CountPaymentsByDay) {
    UserBasicData& user = UserBasicData::Instance();
    user.RecordPayAmount(5, /*save=*/true);
    user.RecordPayAmount(2, /*save=*/true); // in the same moment
    EXPECT_EQ(user.PayCountPerDay(), 2);
    EXPECT_EQ(user.HistoryMaxPaid, 5);
    Start();
    game->world.clock.SetUtc(1'800'100'000'000); // the next day
    UserBasicData& later = UserBasicData::Instance();
    EXPECT_EQ(later.PayCountPerDay(), 0);
    EXPECT_EQ(later.TotalPayAmount, 7);
    later.RecordPayAmount(1, /*save=*/true);
    EXPECT_EQ(later.PayCountPerDay(), 1);
    EXPECT_EQ(later.PayRecords->size(), 2u);
}

TEST_F(Records, KnowWhichBuffsCount) {
    UserBasicData& user = UserBasicData::Instance();
    constexpr std::uint64_t kNow = 1'800'000'000; // a Friday
    // The first number is the day of the week, 4 for Thursday. The end still lies 100 seconds
    // ahead, so the day alone rules this buff out.
    user.SetDoubleSpecialWinBuff(DoubleSpecialWinBuffState{4, true, kNow + 100});
    EXPECT_FALSE(user.GetDoubleSpecialWinBuff()) << "Thursday's";
    user.SetDoubleSpecialWinBuff(std::nullopt);
    EXPECT_TRUE(user.DoubleSpecialWinBuffValid) << "there was none today";
    user.SetDoubleSpecialWinBuff(DoubleSpecialWinBuffState{5, true, kNow + 100});
    EXPECT_EQ(user.GetDoubleSpecialWinBuff().value().EndTime, kNow + 100);
    game->world.clock.Advance(100);
    EXPECT_FALSE(user.GetDoubleSpecialWinBuff()) << "it is over";

    user.SetWinningBoostBuff({0.5f, 900, 7});
    EXPECT_EQ(user.GetWinningBoostBuff().endTimeStamp, 900u) << "the event has no end";
    user.WinningBoostEndTimeStamp = 800;
    user.SetWinningBoostBuff({0.5f, 900, 7});
    // With an end of the event set, the boost stops one before it: 800 - 1 is less than 900.
    EXPECT_EQ(user.GetWinningBoostBuff().endTimeStamp, 799u);
    user.SetWinningBoostBuff({});
    EXPECT_FALSE(user.GetWinningBoostBuff().IsValid());
}

TEST_F(Records, KeepPurchasesAndFriendsOfTheDevice) {
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    using enum IAPData::IAPState;
    device.SetIAPState("key", Granted);
    EXPECT_EQ(device.GetIAPState("key"), End) << "there is no such purchase";
    IAPData purchase;
    purchase.PurchaseKey = "key";
    device.SetIAPData(purchase);
    device.SetIAPState("key", Failed);
    FriendData met;
    met.ICON = "a?access_token=secret&b=1";
    met.LastSendTime = MakeDateTime(2026, 1, 2);
    device.SetFriendDataList({{"5", met}});
    FriendData again;
    again.Level = 9;
    // This entry has only a level. The time and the icon of the first list must stay, and its
    // empty fields must not wipe them.
    device.SetFriendDataList({{"5", again}});
    Start();
    EXPECT_EQ(UserDeviceLocalData::Instance().GetIAPState("key"), Failed);
    const FriendData* known = UserDeviceLocalData::Instance().GetFriendData("5");
    ASSERT_TRUE(known);
    EXPECT_EQ(known->Level, 9);
    EXPECT_EQ(known->LastSendTime, MakeDateTime(2026, 1, 2));
    // The access token is taken out of the query before the icon is kept, and the other parameter
    // stays.
    EXPECT_EQ(known->ICON, "a?b=1");
}

TEST(TournamentLastRewardInfor, ComesBackAsItWasSaved) {
    // The last number needs more than 32 bits and the date has an hour, so a field read too narrow
    // or a time cut to its day would show.
    const TournamentLastRewardInfor last{MakeDateTime(2026, 1, 2, 3), false, {1000, 2, 5'000'000'000}};
    EXPECT_EQ(engine::Json::parse(ToText(last)).get<TournamentLastRewardInfor>(), last);
}

TEST_F(Records, KnowTheFavouriteBetAndMachines) {
    using Counts = std::vector<std::pair<int, int>>;
    struct Case {
        Counts counts;
        int last, favourite;
    };
    // On equal counts the first bet wins unless it is the last one played: 3 and 5 both have 10,
    // which gives 5 after a bet of 3, but 3 after a bet of 7. A higher count wins even for the
    // last bet, and without counts the last bet is the answer.
    const Case cases[] = {
        {{{3, 10}, {5, 10}}, 3, 5},
        {{{3, 10}, {5, 10}}, 7, 3},
        {{{3, 10}, {5, 11}}, 5, 5},
        {{}, 4, 4},
    };
    UserBasicData& user = UserBasicData::Instance();
    for (const Case& c : cases) {
        user.FavoriteBetDict = c.counts;
        user.LastBetId = c.last;
        EXPECT_EQ(FavoriteBetHelper::GetFavoriteBetId(), c.favourite);
    }
    FavoriteBetHelper::AddBetCount(2);
    EXPECT_EQ(FavoriteBetHelper::GetFavoriteBetId(), 2);

    FavouriteMachineManager& machines = FavouriteMachineManager::Instance();
    EXPECT_TRUE(machines.TryAddFavouriteMachine("M12"));
    EXPECT_TRUE(machines.TryAddFavouriteMachine("M5"));
    EXPECT_FALSE(machines.TryAddFavouriteMachine("M12"));
    EXPECT_EQ(machines.GetFavouriteMachineIndex("M5"), 1);
    EXPECT_TRUE(machines.TryRemoveFavouriteMachine("M12"));
    EXPECT_FALSE(machines.TryRemoveFavouriteMachine("M12"));
    Start();
    // M5 moved up from 1 to 0 when M12 was removed, and the removal was saved without a further
    // call.
    EXPECT_EQ(FavouriteMachineManager::Instance().GetFavouriteMachineIndex("M5"), 0);
}

TEST_F(Records, StayDeletedInThisRun) {
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    device.IsSoundOn = false;
    device.DeleteFile();
    // Such an assignment is otherwise written at once; after DeleteFile it must not bring the file
    // back.
    device.IsMusicOn = false;
    EXPECT_FALSE(std::filesystem::exists(folder + "/UserDeviceLocalData"));
    EXPECT_FALSE(device.Load());
    EXPECT_TRUE(device.IsSoundOn) << "the default again";
}

} // namespace
