/*
 * Plays, buys and collects while eight kinds of event run at once, and checks that the credits
 * agree with the store's payments and the player's own books. NoteRound, BookPack and Wait write
 * lines to now/books; Booked replays them into a sum, and ExpectWhatIsHis compares that sum, less
 * the prizes still held outside the credits, with what was gained. The field prizes remembers the
 * amount last seen, so whatever changes the prizes outside a round has to bring it up to date. The
 * second test carries the same holdings between two devices instead of killing the game.
 */
#include "activities/cashback/rules/CashBackActivity.h"
#include "activities/cashback_machine/rules/PayMachineCashBackActivity.h"
#include "activities/charge/rules/ChargeActivity.h"
#include "activities/rules/ActivityManager.h"
#include "activities/rules/DiscountActivity.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Json.h"
#include "machine/MachineController.h"
#include "social/rules/MailFactory.h"
#include "store/rules/DiscountManager.h"
#include "tests/kills/KilledDiarists.h"
#include "tests/missions/MissionBundle.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDataHelper.h"

#include <gtest/gtest.h>

#include <fstream>
#include <random>
#include <set>
#include <sstream>

using engine::Json;

namespace {

// A player in the middle of a fair: a store sale, a coupon, both kinds of cash back, the boost of wins, the
// win that is paid twice, the chain of packs and machines for payers, all at once and a new run every two
// hours. He buys, plays and collects, and is killed at any moment.
//
// What he has is what he began with, what the store was paid for, and what is in his books: a line for each
// round, free pack and loss, written before it is saved. The records tell which of them count.
struct KilledFairgoers : KilledDiarists {
    // A run lasts an hour and is passed in four steps.
    static constexpr std::int64_t kRun = 3600, kStep = 900; // seconds
    // Keeps the IDs of one type within its hundred: type 7 has 701 to 799, and type 8 begins at
    // 801.
    static constexpr int kRuns = 99;

    KilledFairgoers() {
        std::vector<ActivityData> rows;
        const auto add =
            [&](ActivityType type, const char* bundle, const char* value, const char* parameter) {
                for (int run = 0; run < kRuns; ++run) {
                    ActivityData& row = rows.emplace_back();
                    row.ID = 100 * static_cast<int>(type) + 1 + run;
                    row.Type = type;
                    row.BundleName = bundle;
                    row.ActivityValue = value;
                    row.Param = parameter;
                    // Runs follow each other without a gap: run 2 begins at start + 7200 and ends
                    // at start + 10800, where run 3 begins.
                    row.StartDate = start + run * kRun;
                    row.EndDate = row.StartDate + kRun;
                }
            };
        add(ActivityType::Discount, "discount1", "1.5", "Ground");
        add(ActivityType::SystemDiscount, "coupon1", "", "");
        add(ActivityType::CashBack, "cashback1", "SpecialWin", "Normal,Big,Huge,Epic,Incredible,Jackpot");
        add(ActivityType::CashbackOpenMachine, "cashbackmachine1", "", "1");
        add(ActivityType::DoubleSpecialWin, "doublespecialwin1", "", "");
        add(ActivityType::WinningBoost, "winningboost1", "1;980000000000", "");
        add(ActivityType::Charge, "charge1", "", "");
        add(ActivityType::PayMachine, "paymachine1", "", "");
        rows.push_back(OpenForever(1, ActivityType::NewMission, "new_mission1"));
        MissionBundle bundle;
        bundle.AddCounters();
        // Written before BeginAmong, which starts the game.
        bundle.Write(folder + "now/tablet");
        const auto game = BeginAmong(rows);
        // One run of each of the eight types above, and the missions that stay open.
        EXPECT_EQ(ActivityManager::Instance().OpenedActivities().size(), 9u);
    }
    static constexpr std::uint32_t kSpecialWin = 84079641; // seed of a round

    // --- what is his, but not yet among his credits

    static std::int64_t Shares() { // which end with their event
        const UserBasicData& player = UserBasicData::Instance();
        return static_cast<std::int64_t>(
            player.CashBackUnCollectPrize + player.PayMachineCashBackUnCollectPrize);
    }
    static std::int64_t Prizes() {
        const UserBasicData& player = UserBasicData::Instance();
        std::uint64_t prizes = player.GetWinningBoostBuff().rewardCredits;
        // A sample mail gives the text key by which the boost's mails are told from others. It is
        // made once and kept for later calls.
        static const std::string boost =
            MailFactory::CreateLocalMail(LocalMailType::WinningBoostActivityMail)->MailTextKey;
        // A boost's reward counts whether it is still in the buff or already in a mail; mails with
        // another key add 0.
        for (const MailInfor& mail : player.MailInforList.Get())
            prizes += mail.MailTextKey == boost ? mail.Bonus : 0;
        return Shares() + static_cast<std::int64_t>(prizes);
    }
    // Hides the base version, which divides the bets played by kBet; here the mission counter
    // gives the number.
    static std::int64_t Rounds() { return MissionBundle::Counted(MissionBundle::kRounds); }

    // --- his books

    bool IsReady() const override {
        const auto* sale = ActivityManager::Opened<DiscountActivity>();
        // Integer division finds the start of the current run: passed 4500 gives 4500 / 3600 *
        // 3600 = 3600. Until the sale of that run is open, the events of the last run may still be
        // there.
        return sale && sale->ActivityData.StartDate == start + passed / kRun * kRun;
    }
    void Follow(LivingGame& game) override {
        KilledDiarists::Follow(game);
        // Sets the starting point for the next round's difference, so that prizes from before this
        // start are not booked as newly earned.
        prizes = Prizes();
    }
    void NoteRound(const BookedRound& round) override {
        const auto buff = UserBasicData::Instance().GetDoubleSpecialWinBuff();
        // What this round added to the prizes: with 500 seen before and 800 now, earned is 300 and
        // prizes becomes 800.
        const std::int64_t now = Prizes(), earned = now - std::exchange(prizes, now);
        std::ostringstream line;
        // The last field is the end time of the double win once it has been used up, and 0 while
        // it is unused or there is none.
        line << "round " << Rounds() << ' ' << round.win << ' ' << round.bet << ' ' << earned << ' '
             << (buff && !buff->Valid ? buff->EndTime : 0);
        Write(line.str());
    }
    // Credits by all that has happened so far.
    std::int64_t Booked() {
        struct Round {
            std::int64_t win = 0, bet = 0, earned = 0, doubled = 0;
        };
        std::map<std::int64_t, Round> rounds; // one that was cut off is played again
        std::set<std::int64_t> doubled;       // days
        std::int64_t credits = 0;
        std::ifstream lines(folder + "now/books");
        std::string kind;
        // The number after the kind is the round's number in a round line, but an amount of
        // credits in the others, where a loss is negative.
        for (std::int64_t number = 0; lines >> kind >> number;) {
            if (kind == "round") {
                // A round with the same number overwrites the earlier line, so a replayed round
                // counts once, with its last result.
                Round& round = rounds[number];
                lines >> round.win >> round.bet >> round.earned >> round.doubled;
            } else {
                credits += number;
            }
        }
        // The highest number in the books must be the last round that was saved, or a line is
        // missing or too many.
        EXPECT_EQ(rounds.empty() ? 0 : rounds.rbegin()->first, Rounds());
        for (const auto& [number, round] : rounds) {
            // Rounds after the doubled one carry the same end time, so the set lets just the first
            // of them count twice. A win of 300 at a bet of 100 with 50 earned gives 600 - 100 +
            // 50 = 550 in that round, and 250 in a later one.
            const bool isDoubled = round.doubled != 0 && doubled.insert(round.doubled).second;
            credits += round.win * (isDoubled ? 2 : 1) - round.bet + round.earned;
        }
        counts = {rounds.size(), doubled.size()};
        return credits;
    }

    // --- what he does

    void Collect() {
        CashBackActivity::Collect();
        ActivityManager::Opened<PayMachineCashBackActivity>()->CollectPrize();
        // Collecting moves prizes into the credits. Without this the next round would book the
        // drop as negative earnings.
        prizes = Prizes();
    }
    void TakePack(LivingGame& game) {
        auto& chain = *ActivityManager::Opened<ChargeActivity>();
        const int pack = ChargeActivity::CurCount();
        if (!ChargeActivity::CanBuy())
            return;
        // A pack with a price goes through the store and is covered by Paid, so it is not written
        // into the books.
        if (!chain.IsFree(pack)) {
            game.Buy(chain.GetProductId(pack));
            return;
        }
        // Noted before the pack is taken. If the game is killed in between, BookPack can still
        // decide after the next start whether it was granted.
        std::ofstream(folder + "now/pack") << pack << ' ' << chain.GetCredits(pack);
        chain.StartPurchase(pack);
        BookPack();
    }
    // A free one, if it was saved.
    void BookPack() {
        int pack = 0;
        std::int64_t credits = 0;
        // The pack counts if the chain has moved past it. With an empty note the reading fails and
        // nothing is booked.
        if (std::ifstream(folder + "now/pack") >> pack >> credits && ChargeActivity::CurCount() > pack)
            Write("pack " + std::to_string(credits));
        // Opening the file for writing empties it, so that the same pack is not booked again by
        // the next call.
        std::ofstream(folder + "now/pack").flush();
    }
    // A quarter of an hour. With the run goes what he has not collected.
    void Wait(LivingGame& game) {
        // True when the step crosses into another run: from 2700 to 3600 the quotient goes from 0
        // to 1.
        if ((passed + kStep) / kRun != passed / kRun) {
            // The shares were booked as earned in their rounds, so their loss is a negative amount
            // that takes them out again.
            Write("lost " + std::to_string(-Shares()));
            // Otherwise a round booked before Follow looks again would count the loss a second
            // time.
            prizes -= Shares();
        }
        PassTime(game, kStep);
    }

    // --- what he must have

    void ExpectWhatIsHis(LivingGame& game) override {
        // The kill may have come after a free pack was saved but before it was booked, so this
        // goes before the books are summed.
        BookPack();
        WaitForDeliveries(game);
        // What is still held as a prize was booked as earned but is not among the credits yet, so
        // it is taken off.
        EXPECT_EQ(CompareWith(Paid(), Booked() - Prizes()), 0);
    }
    std::string Sums() const override {
        // The counts come from the last call of Booked, so ExpectWhatIsHis has to run first. For
        // the runs, passed 8100 gives 8100 / 3600 + 1 = 3.
        return std::to_string(counts.rounds) + " rounds, " + std::to_string(counts.doubled) +
            " wins paid twice, " + std::to_string(passed / kRun + 1) + " runs of each event";
    }

    std::int64_t prizes = 0; // when he last looked
    struct {
        std::size_t rounds = 0, doubled = 0;
    } counts;
};

TEST_F(KilledFairgoers, HaveWhatTheirBooksSay) {
    PlayThroughKills([this](LivingGame& game, std::mt19937& mood) {
        const bool isSpinning = mood() % 3 != 0;
        // The seed is set before the spin, so that a round in progress can bring the special win.
        if (mood() % 4 == 0)
            MachineController::Instance().CoreMachine()->SetSeed(kSpecialWin);
        // Spin returns while the round is still going, so the action below falls into the middle
        // of it; PlayThroughKills then plays it to its end.
        if (isSpinning)
            Spin(game);
        // Five of the eight cases act; 5, 6 and 7 leave him just playing.
        switch (mood() % 8) {
        case 0:
            Collect();
            break;
        case 1:
            TakePack(game);
            break;
        case 2:
            // About half of these purchases are made after entering the store with the event's
            // coupon.
            if (DiscountManager& coupons = DiscountManager::Instance(); mood() % 2 == 0)
                coupons.EnterBigStore(coupons.GetEventDiscountId());
            game.Buy(std::to_string(1 + mood() % 6));
            break;
        case 3:
            game.Buy(ActivityManager::Opened<CashBackActivity>()->ProductId());
            break;
        case 4:
            Wait(game);
            break;
        default: // he only plays
            break;
        }
    });
}

// What events hold for him comes along, and is collected once.
TEST_F(KilledFairgoers, GoOnWithASecondDeviceInTheMiddle) {
    // Takes all that has to be the same on both devices into one value, so that a failed
    // comparison prints the whole of both states.
    const auto held = [] {
        const UserBasicData& player = UserBasicData::Instance();
        const WinningBoostBuff boost = player.GetWinningBoostBuff();
        return Json{
            {"credits", player.Credits()},
            {"cash back", player.CashBackUnCollectPrize.Get()},
            {"its wins", player.CashBackLevel.Get()},
            {"its ticket", player.CashBackIsPayed.Get()},
            {"machine cash back", player.PayMachineCashBackUnCollectPrize.Get()},
            {"its buffs", player.PayMachineCashBackBuff.Get()},
            {"boost", {boost.returnRatio, boost.endTimeStamp, boost.rewardCredits}},
            {"double win", {player.DoubleSpecialWinBuff.Get(), player.DoubleSpecialWinBuffValid.Get()}},
            {"packs", player.ChargeActivityCurCount.Get()},
            {"machines", player.PayMachineLockStateDic.Get()}};
    };
    const auto play = [&](LivingGame& game) {
        LearnRules();
        Enter(game);
        MachineController::Instance().CoreMachine()->SetSeed(kSpecialWin);
        Spin(game);
        PlayToEnd(game);
        // The round has ended by now, so its results are part of what is uploaded; Settle follows
        // before the game is left.
        UserDataHelper::Instance().SaveUserDataToServer(/*isForceUpload=*/false);
        game.Settle();
    };
    Json before;
    {
        const auto game = Start("phone");
        game->Buy("4");
        game->Buy(ActivityManager::Opened<CashBackActivity>()->ProductId());
        TakePack(*game);
        play(*game);
        // Without shares from the special win, the check that they come along would prove nothing.
        EXPECT_GT(Shares(), 0);
        before = held();
    }
    {
        const auto game = Start();
        game->LogIn();
        EXPECT_EQ(game->Id(), ann);
        EXPECT_EQ(held(), before);
        // Worked out before collecting, since that empties the shares.
        const std::uint64_t credits = game->Credits() + static_cast<std::uint64_t>(Shares());
        Collect();
        EXPECT_EQ(game->Credits(), credits);
        TakePack(*game);
        // One pack was taken on the phone and one here, so the count shows that the chain went on
        // and did not begin again.
        EXPECT_EQ(ChargeActivity::CurCount(), 2);
        play(*game);
        before = held();
    }
    const auto game = Start("phone");
    // The phone last held the older state, with the cash back uncollected; it has to show the
    // later one and not bring those shares back.
    EXPECT_EQ(held(), before);
}

} // namespace
