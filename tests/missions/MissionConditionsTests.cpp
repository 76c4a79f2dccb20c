/*
 * Checks the two kinds of conditions that mission rows carry as text: those that decide whether a
 * round counts, and those that open a mission. Both tests feed tables of kinds and parameters to
 * MissionFactory and ask the resulting handler about fixed situations. Kinds are separated by
 * semicolons and pair up by position with the parameters, which may themselves be lists with
 * commas.
 */
#include "assets/AssetManager.h"
#include "config/MachineUnlockSettingConfig.h"
#include "core/spin/CoreDefine.h"
#include "framework/NetworkTimeHelper.h"
#include "missions/rules/MissionFactory.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

namespace {

using MissionFactory::CreateCountHandler;
using MissionFactory::CreateUnlockHandler;

TEST(MissionConditions, CountWhatAllOfThemAccept) {
    TestGame game;
    game.world.application.contentFolder = BUILD_FOLDER "/content";
    AssetManager::Instance().OpenSources();
    // The cases name machines by id, a played moment by name; taking the name of id 1 from the
    // config makes the two meet.
    const std::string first = MachineUnlockSettingConfig::Instance().GetMachineNameById(1);
    const PlayedMoment big{.machine = first, .bet = 100'000, .winType = WinType::Big};
    const PlayedMoment small{.machine = first, .bet = 50'000, .winType = WinType::Normal};
    // Bounds are inclusive: a bet of 100,000 satisfies MoreBet with 100000 but not with 100001,
    // and 50,000 satisfies LessBet with 50000. A kind may also be given as its number, as in the
    // case with 3, which takes names of wins. The last case shows kinds that refuse none of the
    // three moments.
    const struct {
        const char *kinds, *parameters;
        bool countsBig, countsSmall, countsLobby;
    } cases[] = {
        {"MoreBet;SpecialWin", "100000;Big,Epic", true, false, false},
        {"MoreBet;SpecialWin", "100001;Big,Epic", false, false, false},
        {"LessBet", "50000", false, true, false},
        {"MoreBet;LessBet", "100000", true, false, false}, // the shorter list decides
        {"3", "None,Normal", false, true, false},
        {"AppointMachine", "7, 1 ,x,2", true, true, false},
        {"AppointMachine", "7,x,1", false, false, false}, // what comes after the mistake is lost
        {"Machine", "1", true, true, false},              // an unknown kind names machines
        {"SmallGame;LimitedSpin;TournamentRank", "1;5;10", true, true, true},
    };
    for (const auto& [kinds, parameters, countsBig, countsSmall, countsLobby] : cases) {
        const auto conditions = CreateCountHandler(kinds, parameters);
        EXPECT_EQ(conditions->ShouldCountMission(big), countsBig) << kinds << " " << parameters;
        EXPECT_EQ(conditions->ShouldCountMission(small), countsSmall) << kinds << " " << parameters;
        // A moment with default values has no machine, bet or win, and stands for something that
        // happens in the lobby.
        EXPECT_EQ(conditions->ShouldCountMission({}), countsLobby) << kinds << " " << parameters;
    }
    // Without a kind there is no handler at all, even if a parameter is given, so callers must
    // expect null.
    EXPECT_EQ(CreateCountHandler("", "1"), nullptr);
    // A parameter that is not a number throws for these kinds, while the lists of AppointMachine
    // above merely stop at the mistake.
    for (const char* kind : {"MoreBet", "LessBet", "TournamentRank", "LimitedSpin"})
        EXPECT_THROW(CreateCountHandler(kind, "many"), std::runtime_error) << kind;

    // The smaller rank is the better one: a limit of 10 accepts 10 and 1 but not 11. A rank that
    // is not a number is refused without an exception.
    const TournamentRankCountHandler rank("10");
    EXPECT_TRUE(rank.TournamentRankBigThan("10") && rank.TournamentRankBigThan("1"));
    EXPECT_FALSE(rank.TournamentRankBigThan("11") || rank.TournamentRankBigThan("first"));
}

TEST(MissionConditions, UnlockWhenAllOfThemHold) {
    TestGame game;
    const auto isFinish = [](int mission) { return mission == 3 || mission == 4; };
    const std::uint64_t now = NetworkTimeHelper::Instance().GetNowTimeStamp();
    // A negative offset wraps around in the cast, and the unsigned addition wraps back, so at(-9)
    // is nine seconds before now.
    const auto at = [now](int seconds) { return std::to_string(now + static_cast<std::uint64_t>(seconds)); };
    // One time is a beginning, two are a beginning and an end, and both ends belong to the span:
    // it holds from now on and until now, but not if it ended a second ago. An empty PreMission
    // list holds, since nothing in it is unfinished.
    const struct {
        std::string kinds, parameters;
        bool holds;
    } cases[] = {
        {"PreMission", "3,4", true},
        {"PreMission", "3,5", false},
        {"PreMission", "3,x,5", true}, // only 3 counts
        {"PreMission", "", true},
        {"PreMissionNotComplete", "5,6", true},
        {"PreMissionNotComplete", "5,4", false},
        {"Time", at(0), true},
        {"Time", at(1), false},
        {"Time", at(-9) + "," + at(0), true},
        {"Time", at(-9) + "," + at(-1), false},
        {"VipLevel", "0", true},
        {"VipLevel", "9", false},
        {"MissionScore;VipLevel", "99;9", false},
    };
    for (const auto& [kinds, parameters, holds] : cases)
        EXPECT_EQ(CreateUnlockHandler(kinds, parameters)->ShouldUnlockMission(isFinish), holds)
            << kinds << " " << parameters;
    // Kinds can be mixed as numbers and names; 2 is the number of Time.
    const auto conditions = CreateUnlockHandler("2;MissionScore", "0;0");
    EXPECT_TRUE(conditions->HasUnlockType(MissionUnlockType::Time));
    EXPECT_FALSE(conditions->HasUnlockType(MissionUnlockType::PreMission));
    EXPECT_EQ(CreateUnlockHandler("", ""), nullptr);
}

} // namespace
