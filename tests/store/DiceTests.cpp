/*
 * Checks the dice that are sold after a great win: when they are offered, whether they are worth
 * their price, what they pay and how they lie on the table. TryPopDiceWindow() makes the offer on
 * which Offer(), Product() and SwitchDice() then work. Begin() lets the features add their notes
 * to a purchase, and Pay() redeems it. What was drawn travels with the purchase, so a payment may
 * come after the offer has changed or ended. Credits, VIP points and level are shared state that
 * the tests set before an offer.
 */
#include "config/DiceConfig.h"
#include "config/IAPCatalogConfig.h"
#include "core/features/AdrenergicRTPCtrlMgr.h"
#include "core/spin/CoreDefine.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/DiceEvents.h"
#include "store/games/DiceUiControler.h"
#include "store/rules/DiceHelper.h"
#include "store/rules/DiceManager.h"
#include "store/rules/StoreManager.h"
#include "tests/PopViews.h"
#include "tests/machine/TestMachine.h"
#include "ui/effects/DiceCube.h"
#include "ui/windows/UIManager.h"
#include "ui/windows/WindowManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/StringParsing.h"

#include <gtest/gtest.h>

#include <numeric>

using namespace engine;

namespace {

struct PaidDice : TestMachine {
    static constexpr std::uint64_t kWin = 2'500'000;
    static constexpr int kTopVip = 60'000; // points

    PaidDice() {
        world.content.SetReader(ReadMachine("M1"));
        dice.Init();
    }
    // A purchase as it begins: with what the features note.
    IAPData Begin(const std::string& product) {
        // Each purchase gets a key of its own. The event must be raised before the purchase is
        // paid, because its listeners write the notes that Grant() needs to pay a roll.
        IAPData purchase;
        purchase.PurchaseKey = "key" + std::to_string(++purchases);
        purchase.LocalItemId = product;
        StoreManager::Instance().NotePurchaseEvent.Raise(purchase);
        return purchase;
    }
    // Returns what was granted, after checking that the balance grew by exactly that much. The
    // product must be in the catalog, since the row found is dereferenced. isShownByItself tells
    // about the latest payment.
    std::uint64_t Pay(const IAPData& purchase) {
        const std::uint64_t before = CreditsManager::Instance().Credits();
        const IAPCatalogData& row = *IAPCatalogConfig::Instance().FindIAPItemByID(purchase.LocalItemId);
        const GrantedPurchase granted = dice.Grant(row, purchase);
        isShownByItself = granted.IsShownByItself;
        EXPECT_EQ(CreditsManager::Instance().Credits() - before, granted.Credits);
        return granted.Credits;
    }

    DiceManager& dice = DiceManager::Instance();
    int purchases = 0;
    bool isShownByItself = false;
};

TEST_F(PaidDice, ComeForGreatWinsToPlayersWhoHaveNotRefusedThemOften) {
    // The win must be a large enough share of the balance, and a higher ratio lowers that share.
    // At 30 the limit is 15 percent, so 1'500'000 of 10'000'000 passes and 1'490'000 does not; at
    // 99 it is 5 percent, which 600'000 of 12'100'000 just misses. A ratio of 9 is too low, and
    // jackpots and normal wins bring no dice.
    const struct {
        std::uint64_t win, credits;
        float ratio;
        WinType type;
        bool isOffered;
    } cases[] = {
        {1'500'000, 10'000'000, 30, WinType::Big, true},
        {1'490'000, 10'000'000, 30, WinType::Huge, false},
        {600'000, 12'000'000, 99, WinType::Epic, true},
        {600'000, 12'100'000, 99, WinType::Incredible, false},
        {1'500'000, 10'000'000, 9, WinType::Big, false},
        {480'000, 480'000, 400, WinType::Incredible, false}, // no roll of it is worth its price
        {5'000'000, 5'000'000, 400, WinType::Jackpot, false},
        {5'000'000, 5'000'000, 30, WinType::Normal, false},
    };
    for (const auto& c : cases) {
        CreditsManager::Instance().SetCredits(c.credits);
        EXPECT_EQ(dice.TryPopDiceWindow(c.win, c.ratio, c.type), c.isOffered) << c.win << " " << c.ratio;
    }

    // Relies on the balance of 5'000'000 that the last case has left, which makes this win all of
    // it.
    const auto isOffered = [&] { return dice.TryPopDiceWindow(5'000'000, 30, WinType::Big); };
    const auto wait = [&](double days) {
        // The clock counts milliseconds, 86'400'000 to a day.
        world.clock.SetUtc(world.clock.Utc() + static_cast<std::int64_t>(days * 86'400'000));
    };
    // Two refusals change nothing, while the third starts a pause of about three days: no offer
    // after 2.9 days, one again after 3.1.
    for (int refusal = 0; refusal < 3; ++refusal) {
        EXPECT_TRUE(isOffered()) << refusal;
        dice.NoteRefusal();
    }
    wait(2.9);
    EXPECT_FALSE(isOffered());
    wait(0.2);
    EXPECT_TRUE(isOffered());
    // A purchase starts a pause as well, but of about one day.
    Pay(Begin("25"));
    wait(0.9);
    EXPECT_FALSE(isOffered());
    wait(0.2);
    EXPECT_TRUE(isOffered());
}

TEST_F(PaidDice, AreWorthTheirPriceHoweverManyThePlayerTakes) {
    const auto expectWorth = [&](std::uint64_t win) {
        const DiceData& row = dice.Offer().DiceData;
        const std::vector<std::string> chances = StringUtility::Split(row.Probability);
        double pips = 0;
        // Adds up the average number of pips; the chance at i belongs to the result at i. Six
        // equal chances would give 3.5 pips, so a win of 2'500'000 would be worth 8'750'000
        // credits. That must not be less than what the store sells for the same price.
        for (std::size_t i = 0; i < chances.size(); ++i)
            pips += row.GameResult[i] * std::stod(chances[i]);
        const float price = dice.Product()->Price;
        EXPECT_GE(pips * static_cast<double>(win), static_cast<double>(CreditsSoldFor(price)))
            << row.DiceNum << " dice for " << price << " after " << win;
        return price;
    };
    UserBasicData::Instance().SetVIPPoint(kTopVip, /*save=*/false); // to whom the store sells most
    for (const float level : {1, 8, 50}) {                          // and more and more
        UserBasicData::Instance().SetUserLevelData({level, 0}, /*save=*/false);
        std::set<float> prices;
        // Grows by 5 percent a step, which is fine enough to meet the different prices without
        // trying each amount.
        for (std::uint64_t win = 100'000; win < 100'000'000'000; win += win / 20) {
            // With a balance equal to the win, the share of the win never stands in the way of an
            // offer.
            CreditsManager::Instance().SetCredits(win);
            if (!dice.TryPopDiceWindow(win, 30, WinType::Big))
                continue;
            const float price = expectWorth(win);
            if (!dice.OtherDice())
                continue;
            dice.SwitchDice();
            EXPECT_EQ(dice.Offer().DiceData.DiceNum, 2);
            EXPECT_GT(expectWorth(win), price) << "who would take one die?";
            prices.insert(dice.Product()->Price);
        }
        // The larger pair of dice must have come at three different prices for each level, or some
        // sizes of win were not reached.
        EXPECT_EQ(prices.size(), 3u) << "by the size of the win";
    }
}

TEST_F(PaidDice, PayWhatWasDrawnWheneverThePaymentComes) {
    CreditsManager::Instance().SetCredits(kWin);
    ASSERT_TRUE(dice.TryPopDiceWindow(kWin, 30, WinType::Big));
    const IAPCatalogData& product = *dice.Product();
    EXPECT_EQ(product.ID, "25");
    // These credits come on top of the roll and do not depend on it, so they are taken off before
    // the roll is judged.
    const std::uint64_t extra = DiceManager::ExtraCredits(product);
    EXPECT_EQ(extra, 1'600'000u);
    const std::uint64_t first = Pay(Begin(product.ID));
    EXPECT_EQ(AdrenergicRTPCtrlMgr::Instance().LastPayCredit, first - extra) << "only the roll brings luck";
    std::map<std::uint64_t, int> drawn;
    for (int i = 0; i < 1000; ++i) {
        const std::uint64_t credits = Pay(Begin(product.ID));
        EXPECT_TRUE(isShownByItself);
        // What remains is the win times the pips: a 4 pays 4 * 2'500'000 + 1'600'000 = 11'600'000.
        EXPECT_EQ((credits - extra) % kWin, 0u);
        ++drawn[(credits - extra) / kWin];
    }
    EXPECT_EQ(drawn.size(), 6u);
    // A sixth of 1000 draws is about 167. The standard deviation is about 12, so a fair die stays
    // within 50 in nearly every run.
    EXPECT_NEAR(drawn[1], 167, 50);

    // Begun for one die and paid after the change to two. It must still pay its own roll, but the
    // window cannot show it, as other dice lie there.
    const IAPData late = Begin(product.ID);
    dice.SwitchDice();
    EXPECT_EQ(dice.Offer().DiceData.DiceNum, 2);
    Pay(late);
    EXPECT_FALSE(isShownByItself) << "the dice on the table are others";
    dice.SwitchDice();
    EXPECT_EQ(dice.Product()->ID, product.ID);
    dice.EndOffer();
    // Even with no offer left, the notes in the purchase are enough to pay a roll.
    EXPECT_EQ((Pay(late) - extra) % kWin, 0u);

    IAPData lost = late;
    // Without its notes the roll is unknown, so the player gets a fixed amount instead of nothing.
    lost.tokens.clear();
    EXPECT_EQ(Pay(lost), 4'000'000u) << "as many as the store sells for the same price";
}

TEST_F(PaidDice, ShowFacesThatMakeTheirSum) {
    for (int diceCount = 1; diceCount <= 2; ++diceCount) {
        for (int total = diceCount; total <= 6 * diceCount; ++total) {
            // Several pairs can make one sum, such as 1 + 6 or 3 + 4 for 7, so each sum is tried
            // repeatedly.
            for (int i = 0; i < 30; ++i) {
                const std::vector<int> faces = DiceHelper::CalculateResultByDiceCount(diceCount, total);
                EXPECT_EQ(std::accumulate(faces.begin(), faces.end(), 0), total);
                EXPECT_TRUE(std::ranges::all_of(faces, [](int face) { return 1 <= face && face <= 6; }));
            }
        }
    }
}

TEST_F(PaidDice, LieOnTheTableAsTheyWereDrawn) {
    BringPopViews(world);
    Enter("M1");
    CreditsManager::Instance().SetCredits(kWin);
    Heard<DiceCloseEvent> closed;
    ASSERT_TRUE(DiceUiControler::TryShow(kWin, 30, WinType::Big));
    Play(1);
    ASSERT_TRUE(world.status.Is("window", "DiceUi"));
    Node* window = UIManager::Instance().LoadPopupAtPath("Game/Ui/DiceUi/DiceUi");
    // The close button only asks whether to leave. Going back then answers the question and must
    // not close the window behind it.
    window->Get<DiceUiControler>()->OnCloseButtonClick();
    const Node& question = *window->Find("Leave");
    EXPECT_TRUE(question.IsActive());
    WindowManager::Instance().BackWindow();
    EXPECT_FALSE(question.IsActive()) << "he stays";
    ASSERT_TRUE(world.status.Is("window", "DiceUi"));
    // The event below brings two dice, so the table must hold two before it comes.
    dice.SwitchDice();
    // Nine pips of this win would be 22'500'000. The event says 18'000'000, so the text checked
    // below must come from the event and not from a new calculation.
    TovrelEventManager::instance().Raise(DiceGameStartEvent{9, 2, 18'000'000});
    Play(1);
    // Going back one second into the roll must not take the window away; the dice still have to
    // come to rest on the drawn sum.
    WindowManager::Instance().BackWindow();
    Play(8);
    int pips = 0;
    for (const char* name : {"Dice/1", "Dice/2"})
        pips += window->FindDeep(name)->GetBelow<DiceCube>()->Top();
    EXPECT_EQ(pips, 9);
    EXPECT_EQ(window->FindDeep("Payment/Panel/Credits")->Get<Text>()->text, "18,000,000");
    // Closing announces itself once and ends the offer, which leaves no win to roll for.
    window->Get<DiceUiControler>()->Close();
    EXPECT_EQ(closed.events.size(), 1u);
    EXPECT_EQ(dice.Offer().WinCredits, 0u);
}

} // namespace
