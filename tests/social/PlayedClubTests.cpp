#include "config/BetOptionConfig.h"
#include "core/spin/CoreMachine.h"
#include "events/CreditsEvents.h"
#include "events/ProgressEvents.h"
#include "events/SocialEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "lobby/rules/HourBonusManager.h"
#include "progress/rules/UserLevelSystem.h"
#include "social/rules/ClubManager.h"
#include "tests/LongRun.h"
#include "tests/Visit.h"

#include <gtest/gtest.h>

#include <cmath>
#include <cstdio>

namespace {

constexpr int kBar = 1400; // points

// What he must have by the tables.
struct Books {
    int points = 0, spins = 0, bets = 0, firstLevel = 0; // the last three since the last award
    int rounds = 0, lostRounds = 0;                      // those while the club was closed
    std::uint64_t credits = 0;                           // for spare points

    void Award() {
        if (spins < 100)
            return;
        const auto [lowest, highest] = ClubConfig::Instance().GetBetMinAndMax(firstLevel);
        const int step = highest > lowest ? 50 / (highest - lowest) : 0;
        points += static_cast<int>(std::ceil(50 + step * (bets / 100.0F - static_cast<float>(lowest))));
        spins = bets = 0;
        firstLevel = -1;
    }
};

// Compares them after each round.
struct Keeper : engine::Object {
    explicit Keeper(Books& books) : books(books) {
        spinFollowers.bookRound.Add(this, &Keeper::OnBookRound);
        ClubManager::Instance().OnRefershClub.Add(this, &Keeper::OnRefresh);
        TovrelEventManager::instance().AddListener(this, &Keeper::OnLevelUp);
        TovrelEventManager::instance().AddListener(this, &Keeper::OnStage);
        TovrelEventManager::instance().AddListener(this, &Keeper::OnCredits);
    }
    void OnLevelUp(const LevelupEvent& event) { levels.push_back(event.NewLevel); }
    void OnBookRound(const BookedRound& round) {
        const UserLevelSystem& player = UserLevelSystem::Instance();
        const float experience = player.CurrUserLevelData().LevelPoint;
        if (levels.empty() && experienceBefore >= 0) {
            const float expected = static_cast<float>(round.bet) * ratio *
                static_cast<float>(player.CurrUserLevelConfigData().XPBetMultiplier);
            EXPECT_NEAR(experience - experienceBefore, expected, 0.01 * expected);
        }
        ++books.rounds;
        if (ClubManager::IsRightTime()) {
            for (const int level : levels)
                books.points += level % 5 == 0 ? 100 : 0;
            const auto ladder = BetOptionConfig::Instance().GetMachineBetOptions("M56");
            const int bet = static_cast<int>(std::ranges::find(ladder, round.bet) - ladder.begin());
            if (bet >= ClubConfig::Instance().GetBetMinAndMax(player.Level()).min) {
                if (books.firstLevel == -1)
                    books.firstLevel = player.Level();
                ++books.spins;
                books.bets += bet;
            }
            books.Award();
            EXPECT_EQ(ClubManager::Instance().GetCurrentValue(), books.points);
        } else {
            ++books.lostRounds;
        }
        levels.clear();
        experienceBefore = experience;
        ratio = ClubManager::Instance().GetCurrentStage() == ClubStage::OutClub ? 1 : 1.5F;
    }
    void OnRefresh() { experienceBefore = -1; } // the club may open or close while the reels turn
    void OnStage(const ClubStageChangeEvent& event) {
        OnRefresh();
        if (event.Stage == ClubStage::ClubStageOne && books.points >= 2 * kBar) {
            books.credits = ClubConfig::Instance().GetCreditsByPoints(std::exchange(books.points, kBar));
            EXPECT_EQ(ClubManager::Instance().GetDepositCredits(), books.credits);
        } else if (event.Stage == ClubStage::OutClub) {
            books.points -= kBar;
        }
    }
    void OnCredits(const CreditsChangeEvent& event) {
        if (event.Source == CreditsChangeSource::ClubPoints)
            paid += static_cast<std::uint64_t>(event.ChangeValue);
    }

    Books& books;
    std::vector<int> levels;
    float experienceBefore = -1, ratio = 1;
    std::uint64_t paid = 0;
};

struct PlayedClub : testing::TestWithParam<bool> {
    PlayedClub() {
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder + "server");
        server.emplace(folder + "server", QuietContent());
    }
    // The game's time flies. Whenever the server is asked it has to follow.
    void SetServerTime(std::int64_t time) const {
        server->Control(R"({"clock": )" + std::to_string(time - std::time(nullptr)) + "}");
    }
    static std::int64_t Now() { return engine::World::Current().clock.Utc() / 1000; }
    void GoTo(Visit& game, std::uint64_t time) const {
        game.world.clock.SetUtc(static_cast<std::int64_t>(time) * 1000);
        SetServerTime(Now());
    }
    // He is away for two minutes. Then the server says nothing at first, and he plays on.
    void LeaveAndComeBack(Visit& game) const {
        const ClubStage before = ClubManager::Instance().GetCurrentStage();
        game.world.input.Pause();
        game.PlayFrame();
        GoTo(game, static_cast<std::uint64_t>(Now()) + 120);
        server->Control(R"({"routes": {"/time": {"status": 500}}})");
        game.world.input.Resume();
        game.PlayFrame();
        EXPECT_EQ(ClubManager::Instance().GetCurrentStage(), ClubStage::OutClub);
        game.Spin();
        SetServerTime(Now());
        server->Control(R"({"routes": null})");
        while (!ClubManager::IsRightTime())
            game.PlayFrame();
        EXPECT_EQ(ClubManager::Instance().GetCurrentStage(), before);
    }
    void PlayUntil(Visit& game, const std::function<bool()>& isThere) const {
        for (int round = 1; !isThere() && !HasFailure(); ++round) {
            CreditsManager::Instance().SetCredits(1'000'000'000'000);
            std::uint64_t lowest = 0;
            ClubManager::Instance().CanCumulative(0, lowest);
            MachineController::Instance().GameData().SetBetNumber(std::max<std::uint64_t>(lowest, 10'000));
            game.Spin();
            if (GetParam() && round % 30 == 0)
                LeaveAndComeBack(game);
        }
    }

    const std::string folder = testing::TempDir() + "club/";
    std::optional<TestServer> server;
};

// A new player spins until he has filled both bars, and stays until the club has closed behind him. The short
// run gives him most of the points. A whole one:
//   tools/club
TEST_P(PlayedClub, IsWhatItsTablesSay) {
    const bool isWhole = TimesOr("WHOLE_CLUB", 0) != 0;
    const std::int64_t now = std::time(nullptr);
    const std::int64_t begin = now - now % (7 * kDay) + 11 * kDay + 9 * 3600; // a Monday
    Books books;
    std::uint64_t end = 0;
    {
        SetServerTime(begin);
        Visit game(folder + "player", server->Address(), begin);
        Keeper keeper(books);
        ClubManager& club = ClubManager::Instance();
        const HourBonusManager& bonus = HourBonusManager::Instance();
        const auto give = [&](int points) {
            if (isWhole)
                return;
            books.points += points;
            club.AddClubPoints(points, "Test");
        };
        const auto isIn = [&](ClubStage stage) {
            return [&, stage] { return club.GetCurrentStage() == stage; };
        };
        EXPECT_EQ(club.GetCurrentStage(), ClubStage::OutClub);
        EXPECT_FALSE(club.TryCheckIn());
        game.EnterMachine();
        give(kBar - 60);
        PlayUntil(game, isIn(ClubStage::ClubStageOne));
        const std::uint64_t stageOne = club.GetStageCountDown(ClubStage::ClubStageOne);
        EXPECT_NEAR(static_cast<double>(stageOne), kDay, 200); // the round has ended, and he may have left
        EXPECT_EQ(bonus.HourBonusInterval(), 1800);
        EXPECT_TRUE(club.TryCheckIn());
        EXPECT_FALSE(club.TryCheckIn());
        end = static_cast<std::uint64_t>(Now()) + stageOne;

        give(2 * kBar - 60 - books.points);
        PlayUntil(game, isIn(ClubStage::ClubStageTwo));
        EXPECT_NEAR(static_cast<double>(Now() + club.GetStageCountDown(ClubStage::ClubStageTwo)), end, 2);
        PlayUntil(game, [&] { return books.points > 2 * kBar + 50; });
        GoTo(game, end - 20);
        PlayUntil(game, isIn(ClubStage::ClubStageOne));
        EXPECT_GT(books.credits, 0u);
        game.Note("was told about the credits");
        club.GetClubRewards(); // unless a window has paid them
        EXPECT_EQ(keeper.paid, books.credits);
        EXPECT_TRUE(club.TryCheckIn());
        game.GoToLobby();
        EXPECT_EQ(books.points, club.GetCurrentValue());
        end = static_cast<std::uint64_t>(Now()) + club.GetStageCountDown(ClubStage::ClubStageOne);
    }
    SetServerTime(static_cast<std::int64_t>(end) + 60);
    const Visit game(folder + "player", server->Address(), static_cast<std::int64_t>(end) + 60);
    const ClubManager& club = ClubManager::Instance();
    EXPECT_EQ(club.GetCurrentStage(), ClubStage::OutClub);
    EXPECT_EQ(club.GetCurrentValue(), books.points - kBar);
    EXPECT_EQ(club.GetCurrentCheckInDays(), 2);
    EXPECT_EQ(HourBonusManager::Instance().HourBonusInterval(), 3600);
    if (isWhole)
        std::printf(
            "level %d, %d rounds, %d of them while the club was closed, %llu credits for spare points\n",
            UserLevelSystem::Instance().Level(),
            books.rounds,
            books.lostRounds,
            static_cast<unsigned long long>(books.credits));
}

INSTANTIATE_TEST_SUITE_P(WithAndWithoutPauses, PlayedClub, testing::Bool());

} // namespace
