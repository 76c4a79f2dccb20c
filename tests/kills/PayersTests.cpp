#include "activities/cashback_machine/rules/PayMachineCashBackActivity.h"
#include "activities/rules/ActivityManager.h"
#include "config/IAPCatalogConfig.h"
#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "framework/NetworkTimeHelper.h"
#include "missions/rules/MissionManager.h"
#include "missions/rules/PassManager.h"
#include "sdk/PaymentProvider.h"
#include "store/StoreController.h"
#include "store/rules/StoreManager.h"
#include "tests/TestLogin.h"
#include "tests/TestServer.h"
#include "tests/kills/KilledGame.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDataHelper.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"

#include <gtest/gtest.h>

#include <set>

using engine::Json;

namespace {

// What players have paid for is theirs once, and nothing else: in the lobby and while the reels turn.
struct Payers : KilledGame {
    static constexpr const char* kBucket = "3"; // of credits
    static constexpr int kTopVip = 10'000'000;  // points

    Payers() {
        isKilledWhileStarting = false;
        Begin("tablet", 5, kGuest, /*isAnn=*/false);
        const auto game = Start();
        UserBasicData::Instance().SetVIPPoint(kTopVip, /*save=*/true); // or the second bucket would hold more
        const IAPCatalogData* bucket = IAPCatalogConfig::Instance().FindIAPItemByID(kBucket);
        stamp = static_cast<std::uint64_t>(IAPCatalogConfig::Instance().GetNewCredits(*bucket));
        *UserBasicData::Instance().StoreStampRewards = {{0, stamp}, {1, stamp}, {2, stamp}};
        UserBasicData::Instance().Save(); // the first purchase fills the book
        credits = IAPCatalogConfig::Instance().GetCreditsWithoutPromotion(*bucket);
        points = IAPCatalogConfig::GetVIPPoint(*bucket);
    }

    static void Buy(LivingGame& game) {
        game.AskToPay(kBucket);
        game.Pay();
    }
    int Paid() const { // payments that the store has taken
        if (!std::filesystem::exists(folder + "now/server/purchases.json"))
            return 0;
        const Json customers = ReadServerFile("purchases.json");
        return static_cast<int>(std::ranges::count_if(customers.front()["Payments"], [](const Json& payment) {
            return payment["State"] == "Paid" || payment["State"] == "Closed";
        }));
    }
    // Nothing can be written or renamed where they live. Permissions wouldn't stop every user.
    const std::string home = folder + "now/tablet", aside = folder + "now/aside";
    void Lock() const {
        std::filesystem::rename(home, aside);
        engine::ReplaceFile(home, "");
    }
    void Unlock() const {
        if (!std::filesystem::exists(aside))
            return;
        std::filesystem::remove(home);
        std::filesystem::rename(aside, home);
    }

    static void WaitForPayments(LivingGame& game) { // the game asks again after some seconds
        for (int i = 0; i < 200; ++i)
            game.Frame();
        game.Settle();
    }
    void ExpectWhatIsPaid(LivingGame& game) {
        WaitForPayments(game);
        const int paid = Paid();
        EXPECT_EQ(
            game.Credits(), kGuest + static_cast<std::uint64_t>(paid) * credits + (paid > 0 ? stamp : 0));
        EXPECT_EQ(UserBasicData::Instance().VIPPoint(), kTopVip + paid * points);
        EXPECT_EQ(UserBasicData::Instance().BuyNumber, paid);
        EXPECT_TRUE(UserDeviceLocalData::Instance().VerityIAPDic->empty());
    }

    std::uint64_t credits = 0, stamp = 0; // in a bucket, and for one
    int points = 0;
};

TEST_F(Payers, GetEachPurchaseOnceWheneverTheGameIsKilled) {
    for (const bool isInRound : {false, true}) {
        SCOPED_TRACE(isInRound ? "in a round" : "in the lobby");
        const auto play = [isInRound](LivingGame& game) {
            if (isInRound)
                UserBasicData::Instance().BeginRound();
            Buy(game);
        };
        KillEverywhere(play, [&] { ExpectWhatIsPaid(*Start()); });
        EXPECT_EQ(Paid(), isInRound ? 2 : 1);
    }
}

// The share of wins that comes back in one machine for a while.
TEST_F(Payers, GetTheirCashBackOnceWheneverTheGameIsKilled) {
    constexpr std::uint64_t kEarned = 5000;
    ActivityData row = OpenForever(1, ActivityType::CashbackOpenMachine, "cashbackmachine1");
    row.Param = "61";
    const ServedEvents events({row});
    StartServer(events.name);
    const auto event = [&]() -> PayMachineCashBackActivity& {
        return *ActivityManager::Opened<PayMachineCashBackActivity>();
    };
    {
        const auto game = Start();
        ASSERT_EQ(event().UnCollectPrize(), 0u);
        UserBasicData::Instance().PayMachineCashBackUnCollectPrize = kEarned;
        UserBasicData::Instance().Save();
    }
    std::set<std::pair<bool, int>> seen; // collected, bought
    const auto play = [&](LivingGame& game) {
        event().CollectPrize();
        Buy(game);
    };
    KillEverywhere(play, [&] {
        const auto game = Start();
        WaitForPayments(*game);
        const int paid = Paid();
        const std::uint64_t left = event().UnCollectPrize();
        seen.emplace(left == 0, paid);
        EXPECT_EQ(
            game->Credits() + left,
            kGuest + kEarned + static_cast<std::uint64_t>(paid) * credits + (paid > 0 ? stamp : 0));
        const auto now = static_cast<double>(NetworkTimeHelper::Instance().GetNowTimeStamp());
        EXPECT_NEAR(static_cast<double>(event().EndTime()), paid > 0 ? now + paid * 3600 : 1, 300);
    });
    EXPECT_TRUE(seen.contains({false, 0}) && seen.contains({true, 1}));
}

TEST_F(Payers, HaveTheirPassAndItsRewardsOnceWheneverTheGameIsKilled) {
    constexpr int kSeason = 2101;
    constexpr std::uint64_t kChest = 275'000, kScoreOfChest = 150; // its first level
    const auto schedule = [](int season) {
        return std::vector{
            OpenForever(1, ActivityType::NewMission, "new_mission1"),
            OpenForever(season, ActivityType::Pass, "")};
    };
    const ServedEvents events(schedule(kSeason)), nextEvents(schedule(kSeason + 1));
    StartServer(events.name);
    MissionTargetRewardData first{};
    const auto find = [&first] {
        const MissionGroup& season = *MissionManager::Instance().GetGroupByType(MissionFreshType::Pass);
        first.targetData = season.MissionTargets().front();
        return season.TotalScore();
    };
    std::uint64_t reward = 0;
    {
        const auto game = Start();
        ASSERT_TRUE(PassManager::Instance().IsPassOpen());
        const auto total = static_cast<std::uint64_t>(find());
        MissionManager::Instance().AddMissionScore(MissionFreshType::Pass, total + kScoreOfChest);
        reward = static_cast<std::uint64_t>(MissionManager::Instance().GetRewards({first}).at(0).RewardValue);
    }
    std::set<std::pair<bool, bool>> seen; // collected, bought
    const auto play = [&](LivingGame& game) {
        find();
        MissionManager::Instance().CollectTargets({first});
        EXPECT_TRUE(PassManager::Instance().StartBuyPass(1));
        game.Settle();
        game.Pay();
    };
    KillEverywhere(play, [&] {
        const auto game = Start();
        WaitForPayments(*game);
        find();
        const bool isCollected =
            MissionManager::Instance().HasMissionTargetFinish(first.targetData->ID, /*expansive=*/false);
        EXPECT_EQ(game->Credits(), kGuest + (isCollected ? reward : 0));
        EXPECT_EQ(PassManager::Instance().PassLevel(), Paid());
        EXPECT_EQ(PassManager::Instance().PassFinalReward(), Paid() * kChest);
        seen.emplace(isCollected, Paid() == 1);
    });
    EXPECT_TRUE(seen.contains({false, false}) && seen.contains({true, true}));

    StartServer(nextEvents.name);
    isKilledWhileStarting = true;
    KillEverywhere(
        [](LivingGame&) {},
        [&] {
            const auto game = Start();
            std::vector<std::uint64_t> mails;
            for (const MailInfor& mail : *UserBasicData::Instance().MailInforList) {
                if (mail.MailTextKey == "pass_final_reward")
                    mails.push_back(mail.Bonus);
            }
            EXPECT_EQ(mails, std::vector{kChest});
            EXPECT_EQ(MissionManager::Instance().GetScore(MissionFreshType::Pass), 0u);
            EXPECT_FALSE(PassManager::Instance().HasPass());
        });
}

TEST_F(Payers, GetNothingForWhatTheStoreHasNotTaken) {
    const auto game = Start();
    game->AskToPay(kBucket);
    PaymentProvider::Instance().Answer(/*isAccepted=*/false);
    ExpectWhatIsPaid(*game);

    Control(R"({"payments": "refuse"})");
    Buy(*game);
    ExpectWhatIsPaid(*game);
    EXPECT_EQ(Paid(), 0);

    Control(R"({"payments": "wait"})");
    Buy(*game);
    EXPECT_EQ(game->Credits(), kGuest);
    Control(R"({"payments": "accept"})"); // so says a parent, days later
    ExpectWhatIsPaid(*game);
    EXPECT_EQ(Paid(), 1);

    Control(R"({"routes": {"/purchase/buy": {"damaged": true, "times": 1}}})"); // the reply is lost
    Buy(*game);
    ExpectWhatIsPaid(*game);
    EXPECT_EQ(Paid(), 2);

    Control(R"({"routes": {"/purchase/buy": {"status": 500, "times": 1}}})"); // the store never hears of it
    Buy(*game);
    ExpectWhatIsPaid(*game);
    EXPECT_EQ(Paid(), 2);
}

TEST_F(Payers, AreNotAskedToPayWhileTheirDeviceCannotSaveIt) {
    const auto game = Start();
    Lock();
    game->AskToPay(kBucket);
    EXPECT_FALSE(PaymentProvider::Instance().CurrentQuestion());
    Unlock();
    Buy(*game);
    ExpectWhatIsPaid(*game);
    EXPECT_EQ(Paid(), 1);
}

// It can't be saved when they have paid, but some time later, or only in the next run.
TEST_F(Payers, GetEachPurchaseOnceAlsoIfItCannotBeSavedAtFirst) {
    const auto play = [this](LivingGame& game) {
        game.AskToPay(kBucket);
        Lock();
        game.Pay();
        Unlock();
        ExpectWhatIsPaid(game);
    };
    KillEverywhere(play, [&] {
        Unlock();
        ExpectWhatIsPaid(*Start());
    });
    EXPECT_EQ(Paid(), 1);
}

// The disk had no room, and the game was killed. What is theirs is only on the server.
struct PayersOfUnsavedPurchases : Payers {
    PayersOfUnsavedPurchases() {
        const auto game = Start();
        game->AskToPay(kBucket);
        Lock();
        game->Pay();
        EXPECT_FALSE(StoreController::Instance().IsAtLeastOneTipShow()) << "no thanks yet";
        UserDataHelper::Instance().SaveUserDataToServer(/*isForceUpload=*/false);
        game->Settle();
        Unlock();
        copy = Accounts().front()["Copy"];
        EXPECT_GT(copy["Credits"], kGuest);
    }
    Json copy;
};

TEST_F(PayersOfUnsavedPurchases, GetThemBackFromTheServer) {
    Control(R"({"routes": {"/purchase/deliver": {"status": 500}}})");
    const auto game = Start();
    EXPECT_FALSE(game->IsAsked());
    EXPECT_EQ(game->Credits(), copy["Credits"]);
    Control(R"({"routes": null})");
    ExpectWhatIsPaid(*game);
}

TEST_F(PayersOfUnsavedPurchases, AreAskedBeforeADeviceThatHasWonSomethingOverwritesThem) {
    Control(R"({"routes": {"/purchase/deliver": {"status": 500}, "/user_data/save": {"status": 500}}})");
    const auto game = Start();
    game->Save(kGuest + 1000);
    Control(R"({"routes": null})");
    Control(R"({"routes": {"/purchase/deliver": {"status": 500}}})");
    game->Save(kGuest + 1000);
    EXPECT_TRUE(game->IsAsked());
    EXPECT_EQ(Accounts().front()["Copy"]["Credits"], copy["Credits"]);
    Control(R"({"routes": null})");
    UserDataHelper::Instance().UseServerData();
    ExpectWhatIsPaid(*game);
}

// Who hasn't closed a purchase at the store when he logs in as somebody else.
TEST_F(Payers, HaveAPurchaseOnlyInTheAccountThatGotIt) {
    Begin("phone", 20, kAnn, /*isAnn=*/true);
    Control(R"({"routes": {"/purchase/close": {"status": 500}}})");
    {
        const auto game = Start();
        Buy(*game);
        EXPECT_GT(game->Credits(), kGuest);
        game->LogIn();
        EXPECT_EQ(game->Credits(), kAnn);
    }
    Control(R"({"routes": null})");
    const auto game = Start();
    EXPECT_EQ(game->Credits(), kAnn);
    TestLogin::LogOut();
    ExpectWhatIsPaid(*game);
}

// Of two answers that tell of the same payment the second comes when somebody else has logged in.
TEST_F(Payers, GetNothingForAnAnswerThatIsOutdated) {
    Begin("phone", 20, kAnn, /*isAnn=*/true);
    const auto game = Start();
    game->LogIn();
    TestLogin::LogOut();
    Control(R"({"routes": {"/purchase/buy": {"damaged": true, "times": 1},
                           "/purchase/deliver": {"delay": 1, "times": 1}}})");
    game->AskToPay(kBucket);
    const std::string key = PaymentProvider::Instance().CurrentQuestion()->Key;
    PaymentProvider::Instance().Answer(/*isAccepted=*/true);
    const UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    while (device.GetIAPState(key) == IAPData::IAPState::BeginPurchase)
        game->Frame();
    game->world.input.Pause();
    game->world.input.Resume(); // which asks the store again
    while (device.GetIAPState(key) != IAPData::IAPState::End)
        game->Frame();
    EXPECT_GT(game->Credits(), kGuest);
    game->LogIn(); // this time the game asks nothing
    EXPECT_EQ(game->Credits(), kAnn);
}

// The server's older copy takes the place of the account before the store has closed the purchase.
TEST_F(Payers, GetAPurchaseAgainThatTheirAccountHasLost) {
    std::filesystem::copy(folder + "now/tablet", folder + "older");
    Control(R"({"routes": {"/purchase/close": {"status": 500}, "/user_data/save": {"status": 500}}})");
    Buy(*Start());
    for (const auto& file : std::filesystem::directory_iterator(folder + "older")) {
        const std::string name = file.path().filename();
        if (name.starts_with("UserBasicData") || name.starts_with("UserMachineData"))
            std::filesystem::copy_file(
                file, folder + "now/tablet/" + name, std::filesystem::copy_options::overwrite_existing);
    }
    Control(R"({"routes": {"/purchase/close": null}})");
    ExpectWhatIsPaid(*Start());
    EXPECT_EQ(Paid(), 1);
}

// They have played on with another device, which knows nothing of the purchase.
TEST_F(Payers, AreAskedBeforeOtherDataTakesThePlaceOfAPurchase) {
    const std::string ann = Begin("phone", 20, kAnn, /*isAnn=*/true);
    Start()->LogIn();
    const auto game = Start();
    Json accounts = Accounts();
    accounts[ann]["Copy"]["UserLevel"] = 25;
    accounts[ann]["Copy"]["Md5"] = "of the phone";
    WriteServerFile("accounts.json", accounts);
    Buy(*game);
    EXPECT_TRUE(game->IsAsked());
    EXPECT_GT(game->Credits(), kAnn);
    UserDataHelper::Instance().UseLocal();
    game->Settle();
    EXPECT_EQ(Accounts()[ann]["Copy"]["Credits"], game->Credits());
}

TEST_F(Payers, GetWhatTheirDeviceHasPaidUnderItsOldId) {
    Control(R"({"payments": "wait"})");
    Buy(*Start());
    device = "new";
    Control(R"({"payments": "accept"})");
    ExpectWhatIsPaid(*Start());
    EXPECT_EQ(Paid(), 1);
}

// Until its end the server's copy may still take the place of the account.
TEST_F(Payers, GetWhatTheyBuyDuringALoginAfterIt) {
    const auto game = Start();
    UserLoginStateHelper::SetLoginWorkflowState(UserLoginWorkflowState::Pending);
    Buy(*game);
    EXPECT_EQ(game->Credits(), kGuest);
    EXPECT_FALSE(StoreController::Instance().IsAtLeastOneTipShow()) << "nobody waits for it";
    UserLoginStateHelper::SetLoginWorkflowState(UserLoginWorkflowState::OK);
    ExpectWhatIsPaid(*game);
    EXPECT_EQ(Paid(), 1);
}

// So it may until the guest has what the account has. Before, he got the purchase with his older data, and
// was asked which of the two to keep.
TEST_F(Payers, GetWhatTheyBuyDuringALogoutAfterIt) {
    const auto game = Start();
    game->LogIn();
    Control(R"({"payments": "wait"})");
    Buy(*game);
    Control(R"({"payments": "accept", "routes": {"/user_data/fetch": {"delay": 1}}})");
    UserDataHelper::Instance().LeaveSocialApp();
    game->PlayUntil([] { return UserLoginStateHelper::IsDeviceLoginState(); });
    game->world.input.Pause();
    game->world.input.Resume(); // which asks the store
    game->PlayUntil([] { return UserDeviceLocalData::Instance().VerityIAPDic->empty(); });
    game->Settle();
    EXPECT_FALSE(game->IsAsked());
    EXPECT_EQ(game->Credits(), kGuest + kBonus + credits + stamp);
    EXPECT_EQ(Paid(), 1);
}

TEST_F(Payers, HearNothingOfAPaymentSheetThatTheyHaveLeft) {
    Start()->AskToPay(kBucket);
    const auto game = Start();
    ExpectWhatIsPaid(*game);
    EXPECT_FALSE(StoreController::Instance().IsAtLeastOneTipShow());
}

TEST_F(Payers, AreSuperVipsWithEachAccount) {
    Begin("phone", 5, kAnn, /*isAnn=*/true);
    const auto game = Start();
    game->AskToPay(StoreManager::SuperVipCardProductID);
    game->Pay();
    game->LogIn();
    EXPECT_EQ(game->Credits(), kAnn);
    EXPECT_TRUE(UserBasicData::Instance().IsSuperVIP);
}

// Super VIPs are so for 30 days and 30 more, also after a new installation, until they cancel it.
TEST_F(Payers, AreSuperVipsAsLongAsTheySubscribe) {
    {
        const auto game = Start();
        game->AskToPay(StoreManager::SuperVipCardProductID);
        game->Pay();
        EXPECT_TRUE(UserBasicData::Instance().IsSuperVIP);
        EXPECT_GT(game->Credits(), kGuest);

        const DateTime end = UserBasicData::Instance().SuperVIPExpireDate();
        int passed = 0;
        const auto wait = [&](int seconds, const char* routes) {
            passed += seconds;
            Control(R"({"clock": )" + std::to_string(passed) + R"(, "routes": )" + routes + "}");
            game->world.clock.SetUtc(game->world.clock.Utc() + std::int64_t{1000} * seconds);
            game->Settle();
        };
        wait(31 * 86400, R"({"/purchase/products": {"status": 500}})");
        EXPECT_EQ(UserBasicData::Instance().SuperVIPExpireDate(), end) << "the store doesn't tell";
        wait(120, "null");
        EXPECT_GT(UserBasicData::Instance().SuperVIPExpireDate(), end) << "it is renewed while he plays";
    }
    const auto expectOnDay = [&](int day, bool isSuperVip) {
        Control(R"({"clock": )" + std::to_string(day * 86400) + "}");
        const auto game = Start();
        EXPECT_EQ(UserBasicData::Instance().IsSuperVIP, isSuperVip) << "on day " << day;
        return game->Credits();
    };
    const std::uint64_t credits = expectOnDay(20, true);
    EXPECT_EQ(expectOnDay(45, true), credits) << "its credits came once";
    std::filesystem::remove_all(folder + "now/tablet");
    EXPECT_EQ(expectOnDay(50, true), credits);

    Json customers = ReadServerFile("purchases.json");
    for (Json& subscription : customers.front()["Subscriptions"])
        subscription["IsCancelled"] = true;
    WriteServerFile("purchases.json", customers);
    expectOnDay(58, true);
    std::filesystem::remove_all(folder + "now/tablet"); // the server's copy says that he is one
    expectOnDay(61, false);
}

} // namespace
