/*
 * Plays days of visits for three kinds of player against a test server and checks that windows and
 * ads which come by themselves keep their pauses. Before a visit the server's clock is moved to
 * its hour; the visit then spins, loses or wins, looks into the store and gathers its openings.
 * These go in order through the player's diary, which compares an opening with the earlier ones
 * and answers with the broken rule, or with an empty text. The diary and the player's folder last
 * over all visits of that player.
 */
#include "tests/LongRun.h"
#include "tests/Visit.h"
#include "utility/ListUtility.h"
#include "utility/TimeUtility.h"

#include <gtest/gtest.h>

#include <cstdio>

namespace {

struct Player {
    const char* name;
    int firstPayment, everyDays; // days, counted from 0; -1 for never, 0 for not again
    // With a first payment on day 1 and 7 days between, it is true for days 1, 8 and 15. The test
    // of everyDays also keeps the remainder from dividing by zero, and a first payment of -1
    // matches no day.
    bool Pays(int day) const {
        return day == firstPayment ||
            (everyDays > 0 && day > firstPayment && (day - firstPayment) % everyDays == 0);
    }
};
constexpr Player kPlayers[] = {{"never pays", -1, 0}, {"paid once", 1, 0}, {"pays weekly", 1, 7}};

// After how many midnights it may come again, when it has come so many times in a row.
struct Pause {
    const char* window;
    // The pause is due after each full group of openings: with 3 and 3 this rule lets the second
    // and third follow at once, while the fourth has to wait until three days after the third.
    int days, times = 1;
};
constexpr Pause kPauses[] = {
    {"DailyBonus", 1},
    {"NotificationTipView", 3},
    {"SpecialOffer", 1}, // the package of the VIP level
    {"DiceUi", 3, 3},
};
constexpr Pause kPausesAfterPayments[] = {{"SuperOfferPopWindow", 7}, {"SpecialOfferWithNoEnough", 5}};
constexpr std::string_view kOnceAVisit[] = {"RevivePopWindow", "StoreDailyBonusGuidancePopWindow"};

constexpr AdMoment kPaidVideos[] = {AdMoment::RewardGrowing, AdMoment::RewardBigWin, AdMoment::RewardAdMail};

// All that has come to a player by itself.
struct Diary {
    // Whatever pause it breaks.
    std::string Add(const Opening& opening) {
        // It is judged before it is stored, or it would be found as its own predecessor.
        const std::string fault = opening.ad ? FindFaultOfAd(opening) : FindFault(opening);
        openings.push_back(opening);
        return fault;
    }
    std::string FindFault(const Opening& now) const {
        const auto isIn = [&now](const auto& windows) {
            return std::ranges::find(windows, now.window) != std::end(windows);
        };
        const auto times = static_cast<int>(std::ranges::count(openings, now.window, &Opening::window));
        const auto found =
            std::ranges::find(openings.rbegin(), openings.rend(), now.window, &Opening::window);
        // Without an earlier opening, times is 0, which passes the remainder test below too, so
        // that rule relies on an empty Opening lying at least the pause in the past.
        const Opening last = found == openings.rend() ? Opening() : *found;
        const Pause* pause = std::ranges::find(kPauses, now.window, &Pause::window);
        if (pause != std::end(kPauses) && times % pause->times == 0 && now.Day() - last.Day() < pause->days)
            return "comes again too early";
        if (isIn(kOnceAVisit) && times > 0 && last.visit == now.visit)
            return "comes twice in a visit";
        // The reason names the window whose closing led to this one, so a match means that the
        // window brought itself back.
        if (now.reason.ends_with("closed " + now.window) && now.window != "LevelUp")
            return "comes again as soon as it is closed";
        const auto isWheelOfVisit = [&now](const Opening& before) {
            return before.visit == now.visit && before.window == "HourBonusWheel";
        };
        if (now.window == "PayRotaryTableNew" && std::ranges::none_of(openings, isWheelOfVisit))
            return "comes without the free wheel";

        const bool isOneTimeOffer = now.window == "SpecialOfferWithNoEnough";
        // The same end means the same offer shown again, which is exempt from the rules below. A
        // different end means a new offer, which may not start on the day the last one ran out.
        if (isOneTimeOffer && now.offerEnd == last.offerEnd)
            return ""; // its time is still running
        if (isOneTimeOffer && now.Day() == last.offerEnd / kDay)
            return "comes again on the day on which its time was over";
        const Pause* after = std::ranges::find(kPausesAfterPayments, now.window, &Pause::window);
        // paymentDay is 0 until a payment is seen, so those who never pay pass here; the test
        // checks separately that SuperOfferPopWindow never comes to them.
        if (after != std::end(kPausesAfterPayments) && now.Day() - paymentDay < after->days)
            return "comes too early after a payment";
        return "";
    }
    // Videos and interstitials have rules of their own.
    std::string FindFaultOfAd(const Opening& now) const {
        const ShownAd& ad = *now.ad;
        const auto since = [&](const Opening& before) { return now.time - before.time; };
        if (ad.moment > AdMoment::InterstitialType) {
            const std::int64_t age = TimeUtility::TimeLeft(
                TimeUtility::ConvertTimeStampToDate(static_cast<std::uint64_t>(now.time)), ad.registration);
            const auto isRecent = [&](const Opening& before) {
                return before.ad && since(before) < ad.strategy.InterstitialCooldownTime;
            };
            return ad.paid > 0                                     ? "comes to somebody who has paid"
                : age < ad.strategy.InterstitialIntervalForNewUser ? "comes to a newcomer"
                : std::ranges::any_of(openings, isRecent)          ? "comes too early after another ad"
                                                                   : "";
        }
        const auto pays = [](const Opening& opening) {
            return opening.ad && ListUtility::Contains(kPaidVideos, opening.ad->moment);
        };
        const std::vector<int>& pause = ad.strategy.RewardADSTimeInterval;
        // The pause grows with ad.paid up to a ceiling: if the three values were 10, 30 and 60, it
        // would be 50 for 2, and 60 instead of 80 for 5.
        const float seconds = std::min(
            static_cast<float>(pause[0]) * ad.paid + static_cast<float>(pause[1]),
            static_cast<float>(pause[2]));
        int today = 0, ofThisKind = 0;
        for (const Opening& before : openings) {
            // Videos of other days are left out of the pause as well as the limits, so one shortly
            // after midnight is not held against one shortly before.
            if (!pays(before) || before.Day() != now.Day())
                continue;
            ++today;
            ofThisKind += before.window == now.window;
            if (static_cast<float>(since(before)) <= seconds)
                return "comes too early after another video";
        }
        if (today >= ad.strategy.GetRewardADSLimit)
            return "comes after the last one of the day";
        return ad.moment != AdMoment::RewardGrowing && pays(now) && ofThisKind >= 2 ? "comes a third time"
                                                                                    : "";
    }
    // A window that never came gives the number of openings, which is greater than any place in
    // the list; the comparisons at the end of the test rest on that.
    std::ptrdiff_t First(const char* window) const {
        return std::ranges::find(openings, window, &Opening::window) - openings.begin();
    }

    std::vector<Opening> openings;
    std::int64_t paymentDay = 0; // the last one
};

// A longer run tells what has come:
//   tools/offers
TEST(Offers, KeepTheirPauses) {
    const int days = TimesOr("DAYS", 2);
    const std::string folder = testing::TempDir() + "offers/";
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder + "server");
    const TestServer server(folder + "server", QuietContent());
    // Nine o'clock UTC on the day after today: a run on Tuesday at 13:00 begins on Wednesday at
    // 09:00, and the visits then alternate between 09:00 and 21:00.
    const std::int64_t now = std::time(nullptr), morning = now - now % kDay + kDay + 9 * 3600;
    for (const Player& player : kPlayers) {
        Diary diary;
        for (int visit = 0; visit < 2 * days; ++visit) { // in the morning and in the evening
            const std::int64_t time = morning + visit * kDay / 2;
            // The server takes its clock as an offset from the real time, worked out anew for each
            // visit because the run itself takes time.
            server.Control(R"({"clock": )" + std::to_string(time - std::time(nullptr)) + "}");
            Visit game(folder + player.name, server.Address(), time, ~std::uint64_t{0}, /*secondsForAds=*/12);
            const bool isMorning = visit % 2 == 0;
            if (isMorning && player.Pays(visit / 2))
                game.Buy();
            game.ReadAdMail();
            game.EnterMachine();
            if (isMorning) {
                for (int round = 0; round < 10; ++round)
                    game.Spin();
                game.WinBig();
            } else {
                game.LoseAll();
            }
            game.GoToLobby();
            game.LookIntoStore();
            const auto tell = [&](const std::string& text) {
                if (days > 2)
                    std::printf(
                        "%-12s day %2d, %s: %s\n",
                        player.name,
                        visit / 2 + 1,
                        isMorning ? "morning" : "evening",
                        text.c_str());
            };
            for (Opening& opening : game.openings) {
                opening.visit = visit;
                // The payment day moves before the opening is judged, so what came after the
                // payment has to keep the new pause, and what came before it the old one.
                if (opening.time >= game.paymentTime)
                    diary.paymentDay = opening.Day();
                tell(opening.window + ", as he " + opening.reason);
                EXPECT_EQ(diary.Add(opening), "")
                    << player.name << ": " << opening.window << " on day " << visit / 2 + 1;
            }
            std::ranges::for_each(game.missingAds, tell);
        }
        EXPECT_TRUE(
            player.firstPayment >= 0 || diary.First("SuperOfferPopWindow") == std::ssize(diary.openings))
            << "it is for those who have paid before";
        EXPECT_LT(diary.First("OOCStore"), diary.First("NewPiggyBankWindow")) << player.name;
        EXPECT_LT(diary.First("NewPiggyBankWindow"), std::ssize(diary.openings)) << player.name;
    }
}

} // namespace
