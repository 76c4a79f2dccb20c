#include "activities/bingo/rules/NewBingoActivity.h"
#include "activities/rules/ActivityManager.h"
#include "activities/snakes/rules/NewSnakeLadderActivity.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "store/rules/StoreManager.h"
#include "tests/activities/PropsEvent.h"
#include "tests/kills/KilledDiarists.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"

#include <gtest/gtest.h>

#include <fstream>
#include <iterator>
#include <random>
#include <sstream>

using engine::Json;

namespace {

// A player of bingo or of the boards with snakes, in one run after another. He spins, rolls all that he has,
// collects the day's mission and buys props. He is killed at any moment, also when a run begins. Whatever
// else gives cards gives two balls or dice here.
//
// What he does at the card or board is one save each. He notes before it what will have changed, and the
// record tells whether it counts.
template <class Activity>
struct KilledPropsPlayers : KilledDiarists {
    static constexpr bool kIsBingo = std::is_same_v<Activity, NewBingoActivity>;
    static constexpr std::int64_t kStep = 8 * 3600;          // seconds
    static constexpr int kRuns = 200, kRun = 10, kPause = 1; // steps; it begins with the pause

    KilledPropsPlayers() {
        const char* bundle = kIsBingo ? "bingo1" : "snakes1";
        engine::ReplaceFile(
            folder + "now/tablet/ActivityAsset/" + bundle, ChangeConfig(bundle, Json::parse(R"({
            "inflation_config": [{"level": 1, "minbet": 1000000000, "multi": 1}],
            "final_prize_coefficient": [0.1],
            "add_progress_cardinal": 50000,
            "level_card_rewards": [[1, 0]],
            "ultimate_card_rewards": [1, 0],
            "missions": [{"type": 1, "target": 5, "end_day": 1, "rewards": [1], "proportion_to_fp": 0.1},
                         {"type": 3, "target": 1, "start_day": 1, "end_day": 2, "proportion_to_fp": 0.2},
                         {"type": 1, "target": 9, "start_day": 2, "end_day": 7, "proportion_to_fp": 0.3}]})")));
        changeContent = MakeDiceTheOnlyReward;
        std::vector<ActivityData> rows;
        for (int run = 0; run < kRuns; ++run) {
            ActivityData& row = rows.emplace_back();
            row.ID = 100 + run;
            row.Type = kIsBingo ? ActivityType::NewBingo : ActivityType::NewSnakeLadder;
            row.BundleName = bundle;
            row.StartDate = start + (run * kRun + kPause) * kStep - 60;
            row.EndDate = start + (run + 1) * kRun * kStep - 60;
        }
        BeginAmong(rows);
    }
    static Activity& Event() { return *ActivityManager::Opened<Activity>(); }
    bool IsOpen() const { return passed / kStep % kRun >= kPause; }
    std::int64_t Runs() const { return (passed / kStep + kRun - kPause) / kRun; } // that have begun
    static const std::vector<std::uint8_t>& Record() {
        const UserBasicData& player = UserBasicData::Instance();
        return kIsBingo ? player.NewBingoDataBytes : player.NewSnakeLadderDataBytes;
    }

    // --- his books

    // What purchases, rounds or he himself have brought, or used.
    struct Change {
        std::int64_t credits = 0, dice = 0, superDice = 0;

        static Change OfPlayer() {
            const PropsUserData& data = Event().UserData();
            return {
                static_cast<std::int64_t>(CreditsManager::Instance().Credits()),
                data.DiceNum,
                static_cast<std::int64_t>(data.PropBValue)};
        }
        Change& Add(const Change& other, int sign = 1) {
            credits += sign * other.credits;
            dice += sign * other.dice;
            superDice += sign * other.superDice;
            return *this;
        }
        friend std::istream& operator>>(std::istream& in, Change& change) {
            return in >> change.credits >> change.dice >> change.superDice;
        }
        friend std::ostream& operator<<(std::ostream& out, const Change& change) {
            return out << change.credits << ' ' << change.dice << ' ' << change.superDice;
        }
    };
    bool IsReady() const override { return (ActivityManager::Opened<Activity>() != nullptr) == IsOpen(); }
    void Follow(LivingGame& game) override {
        KilledDiarists::Follow(game);
        BookAct();
        StoreManager::Instance().NotePurchaseEvent.Add(&*game.heard, [this](IAPData& purchase) {
            std::ofstream(folder + "now/props", std::ios::app)
                << purchase.PurchaseKey << " 0 " << purchase.tokens.at("PropDice") << ' '
                << purchase.tokens.at("PropReward") << '\n';
        });
        if (!ActivityManager::Opened<Activity>())
            return;
        Event().SetAtBoard(true);
        Event().onAddDiceRewardProgress.Add(&*game.heard, [this](const DiceProgress& progress) {
            dice = progress.curDiceNum - progress.oldDiceNum;
        });
    }
    void NoteRound(const BookedRound& round) override {
        Write(Line("round", Rounds(), {static_cast<std::int64_t>(round.win) - kBet, dice}));
        dice = 0;
    }
    static std::string Line(const char* kind, std::int64_t number, const Change& change) {
        std::ostringstream line;
        line << kind << ' ' << number << ' ' << change;
        return line.str();
    }
    template <class DoIt>
    void Act(const DoIt& act) {
        const Change before = Change::OfPlayer();
        engine::Object listener;
        Event().onActivityUserDataChange.Add(&listener, [&] {
            std::ofstream note(folder + "now/act");
            note << Change::OfPlayer().Add(before, -1);
            for (const int byte : Record())
                note << ' ' << byte;
        });
        act(Event());
        BookAct();
    }
    void BookAct() { // if it was saved
        std::ifstream note(folder + "now/act");
        Change change;
        if (!(note >> change))
            return;
        const std::vector<int> bytes{std::istream_iterator<int>(note), {}};
        if (std::ranges::equal(bytes, Record()))
            Write(Line("act", 0, change));
        std::ofstream(folder + "now/act").flush();
    }
    Change Booked() {
        std::map<std::int64_t, Change> rounds; // one that was cut off is played again
        Change all;
        acts = 0;
        std::ifstream lines(folder + "now/books");
        std::string kind;
        std::int64_t number = 0;
        for (Change change; lines >> kind >> number >> change;) {
            if (kind == "round") {
                rounds[number] = change;
            } else {
                all.Add(change);
                ++acts;
            }
        }
        EXPECT_EQ(std::ssize(rounds), Rounds());
        for (const auto& [round, change] : rounds)
            all.Add(change);
        return all;
    }
    Change Bought() { // beside the credits
        std::map<std::string, Change> shown;
        std::ifstream lines(folder + "now/props");
        std::string key;
        for (Change change; lines >> key >> change;)
            shown[key] = change;
        Change all;
        for (const PaidProduct& payment : Payments()) {
            Change& change = shown.at(payment.key);
            if (payment.row.Title.find("PropB") == std::string::npos)
                change.superDice = 0; // seconds of another prop
            all.Add(change);
        }
        return all;
    }

    // --- what he does

    static void Roll(NewBingoActivity& event) { event.RollBalls(); }
    static void Roll(NewSnakeLadderActivity& event) {
        if (!event.TryGetTutorialReward() && !event.TryUseSuperDice())
            event.MoveChess();
    }
    void RollAll() {
        for (int i = 0; i < 10; ++i)
            Act([](Activity& event) { Roll(event); });
    }
    void BuyProp(LivingGame& game, unsigned chance) {
        const auto offer = Event().GetCurrentPropData(static_cast<PropType>(chance % 3));
        game.Buy(offer->iap->ID);
    }
    void RollThroughKills() {
        PlayThroughKills([this](LivingGame& game, std::mt19937& mood) {
            if (mood() % 3 != 0)
                Spin(game);
            const unsigned wish = mood() % 8;
            if (wish == 0)
                PassTime(game, kStep);
            else if (!ActivityManager::Opened<Activity>())
                return;
            else if (wish == 1)
                BuyProp(game, mood());
            else if (wish == 2)
                Act([](Activity& event) { event.GetMissionReward(); });
            else if (wish < 6)
                RollAll();
        });
    }

    // --- what he must have

    void ExpectWhatIsHis(LivingGame& game) override {
        WaitForDeliveries(game);
        const Change booked = Booked();
        EXPECT_EQ(CompareWith(Paid(), booked.credits), 0);
        if (ActivityManager::Opened<Activity>()) { // in bingo each run begins with balls
            const Change bought = Bought(), left = Change::OfPlayer();
            EXPECT_EQ(left.dice, booked.dice + bought.dice + (kIsBingo ? 2 * Runs() : 0));
            EXPECT_EQ(left.superDice, booked.superDice + bought.superDice);
        }
    }
    std::string Sums() const override {
        return std::to_string(Rounds()) + " rounds, " + std::to_string(acts) + " rolls and missions, " +
            std::to_string(Runs()) + " runs";
    }

    std::int64_t dice = 0; // that the round has brought which is ending
    int acts = 0;          // in his books
};

struct KilledBingoPlayers : KilledPropsPlayers<NewBingoActivity> {};
TEST_F(KilledBingoPlayers, DrawEachBallAndArePaidOnce) {
    RollThroughKills();
}

struct KilledDicePlayers : KilledPropsPlayers<NewSnakeLadderActivity> {};
TEST_F(KilledDicePlayers, RollEachDieAndArePaidOnce) {
    RollThroughKills();
}

} // namespace
