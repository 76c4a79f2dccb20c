/*
 * Checks what the game reports about a visit to the store, from its opening to the purchase.
 * StoreController and StoreManager send reports to ReportQueue while the tests press buttons, and
 * the fixture's Take moves them into a map by name. A visit has a source and a running time that
 * its later reports carry along, so much of this is about which visit a report belongs to when
 * another window is waiting behind the store. At the end, StoreAnalysisData is filled directly to
 * check the amounts.
 */
#include "config/ConfigManager.h"
#include "events/SceneEvents.h"
#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"
#include "sdk/PaymentProvider.h"
#include "sdk/analytics/AnalysisManager.h"
#include "sdk/analytics/ReportQueue.h"
#include "store/StoreController.h"
#include "store/piggy_banks/NewPiggyBankWindow.h"
#include "store/rules/StoreManager.h"
#include "tests/WindowGame.h"

namespace {

using Columns = nlohmann::ordered_json;

// A player without purchases, in a lobby that reports what he does.
struct StoreVisits : WindowGame {
    // Reporting is set up before the store, so that nothing is missed. The products have an id of
    // the game and another one of the store, "3" and "bucket", which lets the tests see which of
    // them a report holds. Take then throws away what the start itself has reported.
    StoreVisits() {
        world.application.serverUrl = "http://localhost:1/";
        world.application.isOnline = true;
        AnalysisManager::Instance().Init();
        StoreController::Instance().Init();
        StoreManager::Instance().OnInitialized({{"3", "$9.99", "bucket"}, {"7", "$0.99", "round"}});
        Take();
    }

    // Taking empties the queue, and the map is cleared as well, so a check sees just what has
    // happened since the call before. Tests call it once more before a step to leave earlier
    // reports out.
    void Take() {
        reports.clear();
        for (const Report& report : ReportQueue::Instance().Take())
            reports.emplace(report.Name, report.Columns);
    }
    // A report sent twice gives null just like a missing one, so checks made through here also
    // fail on duplicates.
    Columns Only(const std::string& name) const { // null unless it was reported once
        return reports.count(name) == 1 ? reports.find(name)->second : Columns();
    }
    static std::string Text(const Columns& columns, const char* name) {
        return columns.is_object() ? columns.value(name, "-") : "no report";
    }

    std::multimap<std::string, Columns> reports; // since the last Take
};

TEST_F(StoreVisits, TellHowLongPlayersLookWithoutBuying) {
    const struct {
        double seconds;
        const char *shortStay, *milestones;
    } cases[] = {
        {3, "3", ""},
        {10, "no report", ""},
        {20, "no report", "T0C3 T_PPA "},
        {50, "no report", "T0C3 T0C4 T0C5 T_PPB "}};
    // A stay of 3 seconds counts as short and is reported with its length. At 10 seconds it is no
    // longer short but has reached no milestone. The longer stays show that T0C3 to T0C5 add up,
    // while T_PPB comes in place of T_PPA.
    for (const auto& c : cases) {
        Press("Top/Credits");
        Take();
        Play(c.seconds - 0.4); // it takes some time to press
        Press("BigStore/Close");
        Take();
        EXPECT_EQ(Text(Only("T0C1"), "T"), c.shortStay) << c.seconds;
        std::string milestones;
        for (const char* name : {"T0C3", "T0C4", "T0C5", "T_PPA", "T_PPB"})
            milestones += reports.contains(name) ? std::string(name) + ' ' : "";
        EXPECT_EQ(milestones, c.milestones) << c.seconds;
        // Closing the store can bring up an offer, which would cover the button that the next
        // round has to press.
        WindowManager::Instance().ClearAllWindows(); // offers
    }
}

TEST_F(StoreVisits, AreNamedByTheReportsOfTheirPurchases) {
    Press("Top/Credits");
    Take();
    const Columns opened = Only("Qandor_OpenShop");
    EXPECT_EQ(Text(opened, "str0"), "Start");
    EXPECT_EQ(Text(opened, "str1"), "GameBelow");
    // The column is absent, as no product has been chosen when the store opens.
    EXPECT_EQ(Text(opened, "str2"), "-");
    Press("BigStore/Close");
    WindowManager::Instance().ClearAllWindows();

    Press("Top/Buy");
    Press("Packages/3/Buy");
    Take();
    EXPECT_FALSE(reports.contains("Qandor_OpenShop")) << "once in a scene";
    const Columns begun = Only("Qandor_StartPurchase");
    EXPECT_EQ(Text(begun, "str1"), "GameBelow") << "as the first time";
    EXPECT_EQ(Text(begun, "str2"), "3");
    EXPECT_EQ(Text(begun, "str3"), "bucket");
    // Part of this text is the date of the simulated clock. The failure report below must carry
    // the same text, which is how the reports of one purchase can be matched.
    EXPECT_NE(Text(begun, "str8").find("_2027-01-15 "), std::string::npos);
    EXPECT_EQ(begun.value("double0", 0.0), 9.99);
    EXPECT_GT(begun.value("integer2", 0), 0);

    PaymentProvider::Instance().Answer(/*isAccepted=*/false);
    Take();
    const Columns failed = Only("Qandor_ChannelFailPurchase");
    EXPECT_EQ(Text(failed, "str5"), "UserCancelled");
    EXPECT_EQ(Text(failed, "str8"), Text(begun, "str8"));
    // The message about the failed purchase lies over the store and has to go before the close
    // button can be pressed.
    StoreController::Instance().CloseBuyTips();
    Press("BigStore/Close");
    Take();
    EXPECT_FALSE(reports.contains("T0C1")) << "he has tried to buy something";
}

TEST_F(StoreVisits, BeginWhenTheWindowOpens) {
    Press("Top/Buy");
    Take();
    // The second store is asked for while the first is open. Had its visit begun with the request,
    // the closing report of the first would carry the wrong source instead of "Lobby".
    StoreController::TryShowOOCStore();
    Take();
    EXPECT_FALSE(reports.contains("Qandor_OpenShop")) << "it waits";
    Press("BigStore/Close");
    Take();
    EXPECT_EQ(Text(Only("T0C1"), "S"), "Lobby");
    EXPECT_EQ(Text(Only("Qandor_OpenShop"), "str0"), "SmallBuy");
}

// The store for players without credits closes once they have some, and the next window is a store as well.
TEST_F(StoreVisits, AreOverForTheReportsOnceThePurchaseIsReported) {
    TovrelEventManager::instance().Raise(LoadSceneFinishedEvent{"StartLoading", "MainMapNew"});
    StoreController::TryShowOOCStore();
    // This window waits behind the store and opens during the payment, beginning a visit of its
    // own. The report for the grant comes after that and must still name the visit in which the
    // purchase was made.
    NewPiggyBankUIController::TryShowNewPiggyBankWindow(/*forceToOpen=*/false);
    Press("Left/Buy");
    // A copy, because the question is over once the payment comes through, and its key and product
    // are needed until the end of the test.
    const PaymentProvider::Question question = *PaymentProvider::Instance().CurrentQuestion();
    Take();
    PaymentProvider::Instance().onPaid.Raise({question.Key, question.Product.storeSpecificId, "transaction"});
    EXPECT_TRUE(IsOpen("NewPiggyBankWindow"));
    Take();
    const auto [first, last] = reports.equal_range("T0E"); // as it is paid, and as it is granted
    EXPECT_EQ(std::distance(first, last), 3) << "the second goes to two services";
    for (const auto& [name, report] : std::ranges::subrange(first, last)) {
        EXPECT_EQ(Text(report, "I"), question.Product.id);
        EXPECT_EQ(Text(report, "S"), "Auto");
    }
}

TEST_F(StoreVisits, TellWhatThePurchasePays) {
    // Each call starts with empty columns, so none are carried over from the case before.
    const auto fill = [](const StoreAnalysisData& visit) {
        Columns columns;
        visit.FillData(columns);
        return columns;
    };
    EXPECT_EQ(fill({}).size(), 4u) << "str0, str1, integer0 and double0";
    StoreAnalysisData visit;
    visit.Purchase.LocalItemId = "24";
    visit.Purchase.tokens = {{"DiceRatio", "7"}, {"DiceInitCredits", "3000000000"}};
    // The dice multiply: 7 × 3,000,000,000 = 21,000,000,000, which doesn't fit into 32 bits.
    EXPECT_EQ(fill(visit).at("integer2"), 21'000'000'000);
    visit.Purchase.LocalItemId = "23";
    visit.Purchase.tokens = {{"WheelCell", "2"}, {"WheelCredits", "500"}};
    // The number of the wheel's cell is no factor: the amount is 500 and not 1000.
    EXPECT_EQ(fill(visit).at("integer2"), 500);
    visit.Purchase.LocalItemId = "28";
    visit.Purchase.tokens = {{"ReviveCredits", "4500000"}};
    EXPECT_EQ(fill(visit).at("integer2"), 4'500'000);
    visit.Purchase.LocalItemId = "17";
    // The tokens of the case before are still set, but for this product they don't decide the
    // amount.
    EXPECT_EQ(fill(visit).at("integer2"), fill(visit).at("integer0")) << "what is in the piggy banks";
}

} // namespace
