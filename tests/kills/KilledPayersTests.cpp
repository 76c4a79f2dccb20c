#include "config/IAPCatalogConfig.h"
#include "config/NumericalInflationController.h"
#include "engine/core/Json.h"
#include "sdk/PaymentProvider.h"
#include "store/games/DiceUiControler.h"
#include "store/offers/SpecialOfferHelper.h"
#include "store/rules/NewPiggyBankManager.h"
#include "store/rules/PiggyBankManager.h"
#include "store/rules/PurchaseGrants.h"
#include "store/rules/StoreManager.h"
#include "tests/LongRun.h"
#include "tests/TestLogin.h"
#include "tests/kills/KilledCustomers.h"
#include "tests/kills/MortalServer.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <random>

using engine::Json;

namespace {

constexpr const char* kNothingDelivered =
    R"({"routes": {"/purchase/deliver": {"status": 500}, "/purchase/close": {"status": 500}}})";

// A player who is killed again and again while he buys whatever is for sale: in the lobby and while reels,
// dice and wheel turn, now and then a second time while the game starts again. Meanwhile replies are lost,
// late or told twice, the server is killed, and somebody else logs in on the device. A long run:
//   tools/kills
struct KilledPayers : KilledCustomers {
    static constexpr std::uint64_t kLoss = 5'000'000; // that the revive offer gives back
    static constexpr int kShortRun = 6;

    KilledPayers() {
        const auto game = Start(); // which asks the store for its products
        std::map<ProductFeature, int> counts;
        for (const IAPCatalogData& row : IAPCatalogConfig::Instance().ListSheet()) {
            const ProductFeature feature = IAPCatalogConfig::GetFeature(row.Title);
            if (feature == ProductFeature::PassBuy || feature == ProductFeature::PassLevel ||
                feature == ProductFeature::Charge || feature == ProductFeature::BingoProp ||
                feature == ProductFeature::SnakeLadderProp)
                continue; // which wait for their events
            if (FindPurchaseGrant(row) && StoreManager::Instance().GetProductById(row.ID))
                products.emplace(counts[feature]++, Product{row.ID, feature});
        }
    }

    // What the player has done before he is offered it.
    static void Offer(const IAPCatalogData& row) {
        UserBasicData& player = UserBasicData::Instance();
        const int number = row.Title.back() - '0'; // "Dice2"
        switch (IAPCatalogConfig::GetFeature(row.Title)) {
        case ProductFeature::Dice: {
            UserDeviceLocalData& device = UserDeviceLocalData::Instance();
            *device.LastPayForDiceDate = *device.LastCloseDicePageDate = DateTime(); // long ago
            constexpr std::uint64_t kWins[] = {1'000'000, 2'000'000, 5'000'000, 20'000'000};
            const Decimal inflation =
                NumericalInflationController::Instance().InflateCredits(InflatioType::IAP, 1);
            DiceUiControler::TryShow((inflation * kWins[number - 1]).Truncate(), 30, WinType::Big);
            break;
        }
        case ProductFeature::WheelOfLuck:
            *player.WheelLevel = number;
            PopWindowManager::Instance()->PopPayRotaryTable();
            break;
        case ProductFeature::Revive:
            player.reviveCanBuyCreditCount = kLoss;
            break;
        case ProductFeature::PiggyBank:
            NewPiggyBankManager::Instance().TryAddCoins(1'000'000);
            for (int paid = 0; paid < 6 && PiggyBankManager::Instance().GetProductID() != row.ID; ++paid)
                player.TimesHasPaidInPiggy = paid;
            break;
        default:
            player.HasBoughtSpecialOffer = false;
            break;
        }
        player.Save();
    }
    // Which ends when he buys it.
    static bool IsOffered(ProductFeature feature) {
        const UserBasicData& player = UserBasicData::Instance();
        return feature == ProductFeature::Revive ? player.reviveCanBuyCreditCount == kLoss
                                                 : !player.HasBoughtSpecialOffer;
    }
    void EndRound(LivingGame& game) {
        PlayToEnd(game);
        const Json state = Json::parse(game.world.status.ToJson());
        expected.credits += state.at("win").get<std::int64_t>() - state.at("bet").get<std::int64_t>();
    }
    // On the same device, before the store could deliver or close what the guest has paid.
    void LetAnnPlay() {
        Control(kNothingDelivered);
        const auto game = Start();
        game->LogIn();
        ASSERT_EQ(game->Id(), ann);
        EXPECT_EQ(game->Credits(), static_cast<std::uint64_t>(annsCredits));
        const Gains before = Gains::OfPlayer();
        Control(kNoMisfortune);
        WaitForDeliveries(*game);
        const Gains after = Gains::OfPlayer();
        annsCredits = after.credits;
        expected.Add(before).Add(after, -1); // what she got isn't the guest's
        TestLogin::LogOut();
        game->Settle();
        EXPECT_EQ(game->Id(), guest);
    }

    std::int64_t annsCredits = kAnn;
    struct Product {
        std::string id;
        ProductFeature feature;
    };
    std::multimap<int, Product> products; // of each kind one, then those that are left
};

TEST_F(KilledPayers, GetWhatTheyPayForWhateverHappens) {
    std::mt19937 chance(static_cast<std::uint32_t>(TimesOr("SEED", 7)));
    const auto oneIn = [&](unsigned count) { return chance() % count == 0; };
    const int wanted = TimesOr("MANY_KILLS", kShortRun);
    int kills = 0, serverKills = 0, logins = 0, bought = 0;
    for (auto product = products.begin(); kills < wanted && !HasFailure(); ++product) {
        if (product == products.end())
            product = products.begin();
        const ProductFeature feature = product->second.feature;
        const bool isSpinning = oneIn(3), isImpatient = oneIn(3), isServerKilled = oneIn(6);
        const char* misfortune = kMisfortunes[chance() % std::size(kMisfortunes)];
        const int change = 1 + static_cast<int>(chance() % 12), later = static_cast<int>(chance() % 120);
        const auto prepare = [&](LivingGame& game) {
            if (isSpinning)
                Spin(game);
            Offer(*IAPCatalogConfig::Instance().FindIAPItemByID(product->second.id));
            NotePurchases(game);
        };
        const auto buy = [&](LivingGame& game) {
            game.AskToPay(product->second.id);
            if (PaymentProvider::Instance().CurrentQuestion())
                PaymentProvider::Instance().Answer(/*isAccepted=*/true);
            for (int i = 0; i < 3 && isImpatient; ++i)
                game.LeaveAndComeBack(); // and is told everything once more
            game.Settle();
            for (int i = 0; i < later && !isSpinning; ++i)
                game.Frame(); // dice and wheel turn
            if (isSpinning && UserMachineData::Instance().OpenRounds->empty())
                throw std::runtime_error("the round has ended before its time");
        };
        SCOPED_TRACE(
            "kill " + std::to_string(kills) + " at change " + std::to_string(change) + " by product " +
            product->second.id + (isSpinning ? " in a round, " : ", ") +
            (isServerKilled ? "with the server" : misfortune));
        if (isServerKilled) {
            const MortalServer mortal(*this, static_cast<std::uint32_t>(chance()), "{}", /*lives=*/1);
            Play(buy, change, prepare);
            serverKills += mortal.Deaths();
        } else {
            Control(misfortune);
            Play(buy, change, prepare);
        }
        ++kills;
        if (oneIn(3)) { // once more, while the game starts or right after it
            isKilledWhileStarting = true;
            kills +=
                !Play([](LivingGame& game) { WaitForDeliveries(game); }, 1 + static_cast<int>(chance() % 20));
            isKilledWhileStarting = false;
        }
        // Her piggy bank may hold more than the one that the guest was shown, and then pays more.
        if (!isSpinning && feature != ProductFeature::PiggyBank && oneIn(4)) {
            LetAnnPlay();
            ++logins;
        }
        Control(kNoMisfortune);
        const auto game = Start();
        if (isSpinning)
            EndRound(*game);
        WaitForDeliveries(*game);
        const Gains paid = Paid();
        EXPECT_EQ(Gained().vipPoints, paid.vipPoints);
        EXPECT_EQ(CompareWith(paid), 0);
        if (feature == ProductFeature::Revive || product->second.id == SpecialOfferHelper::Product()->ID) {
            EXPECT_EQ(IsOffered(feature), UserBasicData::Instance().BuyNumber == bought);
        }
        bought = UserBasicData::Instance().BuyNumber;
        expected.credits += static_cast<std::int64_t>(kGuest) - static_cast<std::int64_t>(game->Credits());
        game->Save(kGuest); // all else is spent
    }
    if (wanted > kShortRun) {
        const auto game = Start(); // with its tables
        const Gains paid = Paid();
        std::printf(
            "%d kills of the game, %d of the server, %d other players; %lld payments of $%.2f for %lld credits\n",
            kills,
            serverKills,
            logins,
            static_cast<long long>(paid.payments),
            paid.dollars,
            static_cast<long long>(paid.credits));
    }
}

} // namespace
