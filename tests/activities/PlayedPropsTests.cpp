/*
 * Plays two events with props the way a player does, by touches alone, and checks that his credits
 * change by what windows and tips have told him. PlayTwoRuns first saves a player of level 30,
 * then starts a game from the same folder for each day, with the clocks of game and server set to
 * that day. While PropsVisit touches buttons, it sums up in said what the event shows and in
 * rounds what the spins bring. In the end both sums have to match the credit changes that were
 * heard, sorted by their source.
 */
#include "activities/bingo/rules/NewBingoActivity.h"
#include "activities/props/PropsRewardTips.h"
#include "activities/rules/ActivityManager.h"
#include "activities/snakes/rules/NewSnakeLadderActivity.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "tests/LongRun.h"
#include "tests/Visit.h"
#include "tools/simulate/PlayerTrials.h"

#include <gtest/gtest.h>

#include <cstdio>

namespace {

// A visit to one of the two events with props, by touches alone. It adds up what windows and tips of the
// event say that they pay, and what else happens to the credits.
template <class Activity>
struct PropsVisit : Visit {
    PropsVisit(const std::string& folder, const std::string& server, std::int64_t time)
        : Visit(folder, server, time) {
        // Tips come and go while other methods let frames pass, so they are looked for after a
        // frame instead of at the end.
        afterFrame.Add(&listener, [this] { ReadTips(); });
        spinFollowers.bookRound.Add(&listener, [this](const BookedRound& round) {
            // Both are cast before the subtraction, so that a lost round counts as negative: a win
            // of 4'000 on a bet of 10'000 adds -6'000.
            rounds += static_cast<std::int64_t>(round.win) - static_cast<std::int64_t>(round.bet);
        });
    }
    // The event has to be open. PlayTwoRuns asserts this before it touches anything.
    static Activity& Event() { return *ActivityManager::Opened<Activity>(); }

    // Touches the first of these that can be touched, frame after frame. Windows of others he closes.
    template <class Condition>
    void PressUntil(const Condition& isDone, std::initializer_list<const char*> buttons) {
        // The condition is asked before the first touch, so nothing is pressed if it already
        // holds.
        for (int frame = 0; !isDone(); ++frame) {
            // A button that doesn't come would keep the loop running forever. The exception ends
            // it and shows the last state.
            if (frame > 20'000)
                throw std::runtime_error("stuck: " + world.status.ToJson());
            const std::string window = nlohmann::json::parse(world.status.ToJson()).value("window", "");
            // It stops at the first button that takes the touch, so the order of the list is a
            // ranking, and a frame has one touch of them at most.
            const bool hasPressed =
                std::ranges::any_of(buttons, [this](const char* button) { return Press(button); });
            // Windows whose names begin with "Active_" stay open even if no button fits yet, as
            // they belong to what is being played. Others would cover the buttons, so they are
            // closed.
            if (!hasPressed && window != "" && !window.starts_with("Active_"))
                Close();
            PlayFrame();
        }
    }
    // Draws or rolls all that he has. What a level pays is told on the way.
    void PlayAll() {
        // The condition reads the counts through this reference frame after frame. In the list
        // below, a reward is collected before anything new is rolled, super ones go before normal
        // ones, and the entrance comes last, for when nothing else can be touched.
        const PropsUserData& data = Event().UserData();
        PressUntil(
            [&data] { return data.DiceNum == 0 && data.PropBValue == 0; },
            {"Active_RewardTips/Frame/Collect",
             "NoDice/Spin",
             "Active_PropStore/Frame/Close",
             "Machine/Play",
             "RollSuper",
             "Frame/Roll",
             "Doing/Play",
             "Active_EntranceLobby"});
        Note("played all");
    }
    void BuyProp(const char* prop) {
        const std::string button = std::string(prop) + "/Buy";
        // The store can be some windows away, so this goes through the tags or the entrance until
        // the offer itself can be bought.
        PressUntil([&] { return CanPress(button); }, {"Props", "PropTag", "Active_EntranceLobby"});
        // The promise stands beside the button, under the same parent. It is read before the
        // touch, as a purchase can change the offer.
        said += Number(*FindPressSpot(button, PressKind::Tap).node->Parent()->Find("Credits/Text"));
        Press(button.c_str());
        // Without buttons this only waits for the question of the payment, and closes windows of
        // others that are in the way.
        PressUntil([] { return PaymentProvider::Instance().CurrentQuestion() != nullptr; }, {});
        PaymentProvider::Instance().Answer(/*isAccepted=*/true);
        Note("paid");
    }
    void CollectMission() {
        const PropsUserData& data = Event().UserData();
        PressUntil(
            [this] { return CanPress("Active_Mission/Frame/Go"); },
            {"Active_PropStore/Frame/Close", "Mission", "MissionTag", "Active_EntranceLobby"});
        // Only a complete mission pays. In other states the button leads elsewhere, so it isn't
        // touched and nothing is added.
        if (data.MissionState == static_cast<int>(SprintState::Complete)) {
            said += static_cast<std::int64_t>(Event().GetTodayMissionCredits()); // which it shortens
            Press("Active_Mission/Frame/Go");
        }
        Note("looked at the mission");
    }
    // A button that isn't there is an ordinary answer while windows change, so the exception
    // becomes false and PressUntil can go on asking.
    static bool CanPress(const std::string& button) {
        try {
            return FindPressSpot(button, PressKind::Tap).node != nullptr;
        } catch (const std::runtime_error&) {
            return false;
        }
    }

    // Keeps only the digits: "1,234,500" gives 1234500. A short form such as "1.5M" would give 15,
    // so the text has to show the full number. Hidden nodes and texts without digits count as 0.
    static std::int64_t Number(const engine::Node& node) {
        std::string digits = node.Get<engine::Text>()->text;
        std::erase_if(digits, [](char letter) { return letter < '0' || letter > '9'; });
        return node.IsActive() && !digits.empty() ? std::stoll(digits) : 0;
    }
    void ReadTips() {
        std::vector<PropsRewardTips*> tips;
        for (const engine::Node* root : world.Roots())
            root->GetAllBelow(tips);
        for (PropsRewardTips* tip : tips) {
            // Tips are told apart by their address, not by their text, since two of them may well
            // pay the same.
            const auto isThis = [tip](const engine::Ref<PropsRewardTips>& other) { return &*other == tip; };
            if (std::ranges::any_of(_read, isThis))
                continue;
            // A tip that stays for 50 frames is counted in the first one only. Its text has to be
            // complete by then, and another reward needs another tip object to be counted.
            _read.emplace_back(tip);
            said += Number(*tip->GetNode().FindDeep("Credits/Text"));
        }
    }

    // The same credit changes in three sums, of which the first two can be checked against rounds
    // and said.
    struct Changes {
        std::int64_t spins = 0, event = 0, others = 0;
    };
    Changes Credits() const {
        using enum CreditsChangeSource;
        Changes changes;
        for (const CreditsChangeEvent& change : _heard.events) {
            const bool isSpin = change.Source == Spin || change.Source == Win;
            // This takes the sources of both events for one unbroken range of the enum. A new
            // source of theirs has to stand between these two, or it would count among the others.
            const bool isEvent = change.Source >= NewSnakeLadderActivity_MissionPass &&
                change.Source <= NewBingoActivity_Store;
            (isSpin ? changes.spins : isEvent ? changes.event : changes.others) += change.ChangeValue;
        }
        return changes;
    }

    // Both subscriptions of the constructor are made in its name.
    engine::Object listener;
    std::int64_t said = 0;   // by what the event shows
    std::int64_t rounds = 0; // wins less bets

private:
    // Members are made after the base class, so changes during the constructor of Visit aren't in
    // this list.
    const Heard<CreditsChangeEvent> _heard;
    std::vector<engine::Ref<PropsRewardTips>> _read;
};

std::vector<ActivityData> Schedule(ActivityType type, const char* bundle, std::int64_t begin) {
    std::vector<ActivityData> rows(3);
    rows[0].ID = 1; // so that cards come, too
    rows[0].Type = ActivityType::CardSeason;
    rows[0].BundleName = "cardseason1";
    rows[0].StartDate = begin - kDay;
    rows[0].EndDate = begin + 100 * kDay;
    // The runs last 7 days and begin 16 days apart: the first covers days 0 to 7, the second days
    // 16 to 23, with the IDs 2 and 3. PlayTwoRuns counts on this distance.
    for (int run = 0; run < 2; ++run) {
        ActivityData& row = rows[run + 1];
        row.ID = 2 + run;
        row.Type = type;
        row.BundleName = bundle;
        row.ActivityValue = "10";
        row.LevelLimit = 10;
        row.StartDate = begin + run * 16 * kDay;
        row.EndDate = row.StartDate + 7 * kDay;
    }
    return rows;
}

// So many days of the first run, and the first day of the next. The player buys each prop on the first day.
template <class Activity>
void PlayTwoRuns(ActivityType type, const char* bundle) {
    constexpr int kLevel = 30;
    const int days = TimesOr("DAYS", 1), spins = TimesOr("SPINS", 30);
    const std::string folder = testing::TempDir() + bundle + "/";
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder + "server");
    {
        // The block ends this game before the first visit starts from the same folder.
        TestGame game;
        game.world.application.dataFolder = folder + "player";
        UserBasicData::Instance().SetUserLevelData({kLevel, 0}, /*save=*/true);
        CreditsManager::Instance().SetCredits(1'000'000'000'000);
    }
    // A midnight in UTC, at least one full day ahead. With days of 86'400 seconds, a time of
    // 1'000'000 is cut to 950'400, and two days more make 1'123'200.
    const std::int64_t now = std::time(nullptr), first = now - now % kDay + 2 * kDay;
    const ServedEvents events(Schedule(type, bundle, first));
    const TestServer server(folder + "server", events.name);
    int missions = 0;
    // With DAYS at 1 there are two visits: day 0 is the first and also the last of its run, and
    // day 1 stands for the next run.
    for (int day = 0; day <= days; ++day) {
        const testing::ScopedTrace trace(__FILE__, __LINE__, "day " + std::to_string(day));
        const bool isNextRun = day == days;
        const std::int64_t time = first + (isNextRun ? 16 : day) * kDay + 9 * 3600;
        // The server takes a distance from the real time, so that its clock shows the same hour as
        // the game, nine in the morning.
        server.Control(R"({"clock": )" + std::to_string(time - std::time(nullptr)) + "}");
        PropsVisit<Activity> game(folder + "player", server.Address(), time);
        ASSERT_TRUE(ActivityManager::Opened<Activity>());
        const PropsUserData& data = game.Event().UserData();
        const std::uint64_t before = CreditsManager::Instance().Credits();
        // Levels begin again with a run, but a booster that was paid for and not yet begun is
        // carried over.
        if (isNextRun) {
            EXPECT_EQ(data.Level, 0);
            EXPECT_EQ(data.UnUsedPropAs.size(), 1u) << "it was bought in the lobby";
        }
        const std::uint32_t left = data.DiceNum;
        // After 60 spins he goes to the lobby and plays what he has won. With SPINS at 130 that
        // happens after 60, 120 and 130.
        for (int spin = 0; spin < spins;) { // he plays before spins bring no more
            game.EnterMachine();
            MachineController::Instance().GameData().SetBetNumber(PlayerTrials::BetOf(kLevel));
            do {
                // Both checks pass at once for other spins. At the twelfth, the count has to be
                // unchanged before and higher after.
                const bool isTwelfth = ++spin == 12 && day == 0; // which brings the first ones
                EXPECT_TRUE(!isTwelfth || data.DiceNum == left);
                game.Spin();
                EXPECT_TRUE(!isTwelfth || data.DiceNum > left);
            } while (spin < spins && spin % 60 != 0);
            game.GoToLobby();
            game.PlayAll();
        }
        if (day == 0) {
            for (const char* prop : {"SuperDice", "BoardProp"})
                game.BuyProp(prop);
            game.PlayAll(); // also with the super ones
            EXPECT_GT(data.PropCValue, 0u) << "it didn't begin at the board";
        }
        if (isNextRun) {
            EXPECT_GT(data.PropAValue, 0u) << "it didn't begin in the machine";
        }
        // Bought last, so that no spin of this run begins it and the next run finds it unused.
        if (day == days - 1)
            game.BuyProp("Booster");
        game.CollectMission();
        missions += data.MissionState == static_cast<int>(SprintState::Collected);
        const auto changes = game.Credits();
        EXPECT_EQ(changes.event, game.said);
        EXPECT_EQ(changes.spins, game.rounds);
        // The difference is taken without a sign and then cast, so a day that costs more than it
        // brings comes out negative.
        EXPECT_EQ(
            static_cast<std::int64_t>(CreditsManager::Instance().Credits() - before),
            game.rounds + game.said + changes.others);
        if (days > 1)
            std::printf(
                "%s, day %d: level %d, %d missions, tips said %lld credits\n",
                bundle,
                day + 1,
                data.Level,
                missions,
                static_cast<long long>(game.said));
    }
}

// A longer run plays a whole week, and tells how far he comes:
//   tools/props
TEST(PlayedProps, BringInBingoWhatItsTipsSay) {
    PlayTwoRuns<NewBingoActivity>(ActivityType::NewBingo, "bingo1");
}
TEST(PlayedProps, BringOnTheBoardsWhatTheirTipsSay) {
    PlayTwoRuns<NewSnakeLadderActivity>(ActivityType::NewSnakeLadder, "snakes1");
}

} // namespace
