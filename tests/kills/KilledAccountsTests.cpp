/*
 * Kills the game in the middle of logins, logouts, rewards and starts, then starts it again and
 * checks that credits are neither lost nor paid twice. A test first prepares devices and server
 * accounts with Begin, or leaves them out for a new player. It then hands KillEverywhere an action
 * and a check, and the check has to hold wherever the action was cut off. That is why checks allow
 * several outcomes at first and then bring the game to one fixed state. Server accounts are read
 * directly, next to what the game itself shows.
 */
#include "activities/cashback/rules/CashBackActivity.h"
#include "ads/rules/ADSShowManager.h"
#include "ads/rules/RewardADSManager.h"
#include "engine/core/Json.h"
#include "lobby/rules/DailyBonusManager.h"
#include "lobby/rules/HourBonusManager.h"
#include "sdk/ads/AdMediation.h"
#include "tests/TestLogin.h"
#include "tests/kills/KilledGame.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDataHelper.h"
#include "userdata/UserDeviceLocalData.h"

#include <gtest/gtest.h>

#include <fstream>

using engine::Json;

namespace {

struct KilledAccounts : KilledGame {
    // On this device and at the server.
    void ExpectOne(std::uint64_t credits) {
        // The server is read while the game is still alive, after the start has made or found the
        // account.
        const auto game = Start();
        EXPECT_EQ(game->Credits(), credits);
        EXPECT_EQ(Accounts().size(), 1u);
        EXPECT_EQ(Accounts().front()["Copy"]["Credits"], credits);
    }
};

TEST_F(KilledAccounts, TakeTheServersCopyOrLeaveIt) {
    const std::string ann = Begin("phone", 20, kAnn, /*isAnn=*/true);
    const std::string guest = Begin("tablet", 5, kGuest, /*isAnn=*/false);
    // Neither a kill nor the login and logout afterwards may change the server's copies or add a
    // third account.
    const auto expectServer = [&] {
        EXPECT_EQ(Accounts()[ann]["Copy"]["Credits"], kAnn);
        EXPECT_EQ(Accounts()[guest]["Copy"]["Credits"], kGuest);
        EXPECT_EQ(Accounts().size(), 2u);
    };
    const auto check = [&] {
        expectServer();
        const auto game = Start();
        const bool isAnn = game->Id() == ann;
        EXPECT_TRUE(isAnn || game->Id() == guest) << game->Id();
        // After a kill the device belongs to either account. Under Ann's id the credits are hers
        // only if the game has no question open; until then they are still the guest's.
        EXPECT_EQ(game->Credits(), isAnn && !game->IsAsked() ? kAnn : kGuest);
        game->LogIn();
        EXPECT_EQ(game->Id(), ann);
        EXPECT_EQ(game->Credits(), kAnn);
        expectServer();
        // Logging out has to bring back the guest with the old amount, not a copy of Ann's.
        TestLogin::LogOut();
        EXPECT_EQ(game->Id(), guest);
        EXPECT_EQ(game->Credits(), kGuest);
    };
    KillEverywhere([](LivingGame& game) { game.LogIn(); }, check);
}

TEST_F(KilledAccounts, GoOnWithWhatTheGuestHas) {
    const std::string guest = Begin("tablet", 5, kGuest, /*isAnn=*/false);
    const auto check = [&] {
        const auto game = Start();
        // The flag tells whether the bonus is still to be paid. If the kill came before the
        // payment, the login below adds it; if it came after, the credits hold it already. Both
        // ways end at kGuest + kBonus + 1000.
        const std::uint64_t bonus = UserBasicData::Instance().IsFirstLoadingFaceBook ? 0 : kBonus;
        EXPECT_EQ(game->Credits(), kGuest + bonus);
        game->Save(kGuest + bonus + 1000);
        game->LogIn();
        // The server knows no account for this login, so the guest's own one is carried on under
        // the same id.
        EXPECT_EQ(game->Id(), guest);
        EXPECT_EQ(game->Credits(), kGuest + kBonus + 1000);
        game->Save(kGuest + 2000);
        EXPECT_EQ(Accounts()[guest]["Copy"]["Credits"], kGuest + 2000);
        EXPECT_EQ(Accounts().size(), 1u);
    };
    KillEverywhere([](LivingGame& game) { game.LogIn(); }, check);
}

// The account is the guest's own. What was won a moment before is only on the device.
TEST_F(KilledAccounts, KeepAllThatTheyHaveWonWhenThePlayerLogsOut) {
    Begin("tablet", 5, kGuest, /*isAnn=*/true);
    // Only the logout is of interest here, so kills during the start are left out.
    isKilledWhileStarting = false;
    const auto leave = [](LivingGame& game) {
        // The win comes directly before the logout, with no save of its own in between.
        CreditsManager::Instance().AddCredits(1000, CreditsChangeSource::ReadMailBoxBonus);
        UserDataHelper::Instance().LeaveSocialApp();
        game.Settle();
    };
    const auto check = [&] {
        const auto game = Start();
        EXPECT_FALSE(game->IsAsked());
        // The 1000 may be missing if the kill came early, but no other amount is allowed.
        EXPECT_TRUE(game->Credits() == kGuest || game->Credits() == kGuest + 1000) << game->Credits();
        const std::uint64_t before = game->Credits();
        game->LogIn();
        EXPECT_FALSE(game->IsAsked());
        // Logging in again must neither take the server's older copy nor ask which one to keep.
        EXPECT_EQ(game->Credits(), before);
    };
    KillEverywhere(leave, check);
}

TEST_F(KilledAccounts, HaveWhatAVideoPaysAsSoonAsItHasToldSo) {
    Begin("tablet", 5, kGuest, /*isAnn=*/false);
    isKilledWhileStarting = false;
    constexpr std::uint64_t kVideo = 90'000; // the first one of a day
    const std::string told = folder + "told";
    const auto watch = [&](LivingGame& game) {
        // Videos are loaded over some frames, so the game runs until one is ready.
        while (!ADSShowManager::Instance().HaveVideoAD(AdMoment::RewardGrowing))
            game.Frame();
        UserDeviceLocalData& device = UserDeviceLocalData::Instance(); // no longer new
        device.LastRewardAdsShowTime = DateTime();
        device.LastGetGetRewardADSVedioTime = DateTime();
        const auto video = ADSControllerFactory::CreateADSController(ADSOpenSourceType::ADSButton);
        // The amount is worked out before the video is shown, and the same controller is then
        // handed over to be paid.
        video->CalculateAdCredits();
        RewardADSManager::Instance().WatchRewardAd(video);
        while (!AdMediation::Instance().CurrentAd())
            game.Frame();
        AdMediation::Instance().TellClosed(/*isWatched=*/true);
        // The file is written after the game was told of the watched video. If it exists, the kill
        // came later and the credits must be there.
        std::ofstream file(told);
    };
    const auto check = [&] {
        // Removing it answers whether it was there and also clears it for the next kill.
        const bool isTold = std::filesystem::remove(told);
        // These numbers have no sign: credits below kGuest would wrap round to a huge gain and
        // fail the check as well.
        const std::uint64_t gain = Start()->Credits() - kGuest;
        EXPECT_TRUE(gain == kVideo || (gain == 0 && !isTold)) << gain;
    };
    KillEverywhere(watch, check);
}

// A folder in the place of the new account's file stands for the disk.
TEST_F(KilledAccounts, StayGuestsAsLongAsTheDiskIsFull) {
    const std::string guest = Begin("tablet", 5, kGuest, /*isAnn=*/false);
    const std::string file = folder + "now/tablet/FB_1001_UserMachineData.old";
    std::filesystem::create_directory(file);
    {
        const auto game = Start();
        game->LogIn();
        // The login cannot write its data, so the player stays a guest and goes on playing and
        // saving as one.
        EXPECT_TRUE(UserLoginStateHelper::IsDeviceLoginState());
        EXPECT_EQ(game->Credits(), kGuest);
        game->Save(kGuest + 1000);
    }
    std::filesystem::remove(file);
    const auto game = Start();
    EXPECT_EQ(game->Credits(), kGuest + 1000);
    // With the folder gone the same login succeeds, keeps the 1000 won meanwhile and pays the
    // bonus.
    game->LogIn();
    EXPECT_FALSE(UserLoginStateHelper::IsDeviceLoginState());
    EXPECT_EQ(game->Id(), guest);
    EXPECT_EQ(game->Credits(), kGuest + 1000 + kBonus);
}

TEST_F(KilledAccounts, ArePaidOnceForTheFirstLoginWithApple) {
    Begin("tablet", 5, kGuest, /*isAnn=*/false);
    const auto check = [&] {
        const auto game = Start();
        game->LogIn(UserSocialState::Apple);
        // A login cut off before or after its payment ends with one bonus once it is repeated.
        EXPECT_EQ(game->Credits(), kGuest + kBonus);
        TestLogin::LogOut();
        // The bonus belongs to the account that logged in; the guest still has the old amount.
        EXPECT_EQ(game->Credits(), kGuest);
    };
    KillEverywhere([](LivingGame& game) { game.LogIn(UserSocialState::Apple); }, check);
}

TEST_F(KilledAccounts, ComeBackToADeviceThatHasLostThem) {
    const std::string ann = Begin("tablet", 20, kAnn, /*isAnn=*/true);
    {
        // A second game works on the tablet's folder and leaves it as if the account had been
        // lost: no id and 7 credits. It ends with this block, before the checks start games of
        // their own.
        TestGame older;
        older.world.application.dataFolder = folder + "now/tablet";
        UserDeviceLocalData::Instance().VersionName = "1.12"; // which could lose them
        *UserBasicData::Instance().UDID = "";
        CreditsManager::Instance().SetCredits(7);
    }
    const auto check = [&] {
        const auto game = Start();
        EXPECT_EQ(game->Id(), ann);
        EXPECT_EQ(game->Credits(), kAnn);
        // The 7 credits must not have been sent to the server over the real amount.
        EXPECT_EQ(Accounts()[ann]["Copy"]["Credits"], kAnn);
    };
    KillEverywhere([](LivingGame&) {}, check);
}

TEST_F(KilledAccounts, AreMadeOnceForEachDevice) {
    std::uint64_t credits = 0; // of a new player
    const auto check = [&] {
        // Nothing was prepared, so the first check learns what a new player gets and the later
        // ones compare with it.
        if (credits == 0)
            credits = Start()->Credits();
        ExpectOne(credits);
    };
    KillEverywhere([](LivingGame&) {}, check);
}

TEST_F(KilledAccounts, AreFoundByANewGameOnTheSameDevice) {
    Begin("tablet", 5, kGuest, /*isAnn=*/false);
    // The server keeps its account while the device loses all its files, so the game can only find
    // it by the device.
    std::filesystem::remove_all(folder + "now/tablet");
    KillEverywhere([](LivingGame&) {}, [&] { ExpectOne(kGuest); });
}

TEST_F(KilledAccounts, FollowTheirDeviceToItsNewId) {
    const std::string guest = Begin("tablet", 5, kGuest, /*isAnn=*/false);
    // The files stay as they are; only the id that the device reports has changed.
    device = "new";
    const auto check = [&] {
        const auto game = Start();
        EXPECT_EQ(game->Id(), guest);
        EXPECT_EQ(game->Credits(), kGuest);
        EXPECT_EQ(UserDeviceLocalData::Instance().GetCurrSocialAppID.Get(), "DeviceID_new");
        EXPECT_EQ(Accounts().size(), 1u);
        // The new id takes the place of the old one and is not added beside it.
        EXPECT_EQ(Accounts()[guest]["SocialIds"], Json({"DeviceID_new"}));
        EXPECT_EQ(Accounts()[guest]["Copy"]["Credits"], kGuest);
    };
    KillEverywhere([](LivingGame&) {}, check);
}

TEST_F(KilledAccounts, GetWhatAnOperatorGivesOnce) {
    constexpr std::uint64_t kGift = 5'000'000;
    const std::string guest = Begin("tablet", 5, kGuest, /*isAnn=*/false);
    Json accounts = Accounts();
    accounts[guest]["Operator"] = {{"Credits", kGift}};
    // The gift is put into the server's file before any game starts, so the next start is the one
    // that brings it.
    WriteServerFile("accounts.json", accounts);
    const auto check = [&] {
        {
            const auto game = Start();
            // The gift is the new total and is not added to what the guest had.
            EXPECT_EQ(game->Credits(), kGift);
            game->Save(kGift - 1000);
        }
        // After 1000 were spent, another start must not set the credits back to the gift.
        EXPECT_EQ(Start()->Credits(), kGift - 1000);
        EXPECT_FALSE(Accounts()[guest].contains("Operator"));
    };
    KillEverywhere([](LivingGame&) {}, check);
}

TEST_F(KilledAccounts, GetTheFreeBonusesOnce) {
    Begin("tablet", 5, kGuest, /*isAnn=*/false);
    const auto collect = [](LivingGame&) {
        // The daily bonus is taken first. The check relies on it: credits that are higher by at
        // least this bonus mean that it was collected.
        DailyBonusManager::Instance().RefreshDayBonus();
        DailyBonusManager::Instance().GetDayBonus();
        if (HourBonusManager::Instance().CanGetHourBonus())
            HourBonusManager::Instance().GetReward();
        CashBackActivity::Collect();
    };
    {
        const auto game = Start();
        *UserBasicData::Instance().CashBackUnCollectPrize = 1000;
        game->Save(kGuest);
    }
    std::uint64_t most = 0; // what both leave the player with
    KillEverywhere(collect, [&] {
        {
            const auto game = Start();
            DailyBonusManager& daily = DailyBonusManager::Instance();
            daily.RefreshDayBonus();
            const std::int64_t bonus = daily.Rewards().at(0).RewardValue;
            // Either the bonus can still be had or it is in the credits, never both and never
            // neither.
            EXPECT_EQ(
                daily.CanGainDailyBonus(), game->Credits() < kGuest + static_cast<std::uint64_t>(bonus));
            collect(*game);
            // The first check sets the final amount. Each later kill has to reach the same one
            // after collecting what was left.
            if (most == 0)
                most = game->Credits();
            EXPECT_EQ(game->Credits(), most);
        }
        const auto game = Start();
        // Nothing is left by now, so collecting once more in a new game must not add anything.
        collect(*game);
        EXPECT_EQ(game->Credits(), most);
    });
    // Without this the test would also pass if no bonus had ever been paid.
    EXPECT_GT(most, kGuest);
}

} // namespace
