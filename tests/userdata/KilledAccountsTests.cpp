/*
 * Kills the game, and sometimes the server, just before a chosen change of a file, starts it again
 * and checks that nothing a player owns is lost or doubled. The file functions defined here count
 * the changes; Visit is one run of the game, and KilledAccounts::Play forks a process for it, so
 * that the kill leaves the test alive. Short tests go through the changes in order, the long ones
 * draw them at random and keep books in plain files, which survive the kill. Afterwards the
 * player's record is compared with the books and the server's files.
 */
#include "activities/bingo/rules/NewBingoActivity.h"
#include "activities/cashback/rules/CashBackActivity.h"
#include "activities/cashback_machine/rules/PayMachineCashBackActivity.h"
#include "activities/charge/rules/ChargeActivity.h"
#include "activities/rules/ActivityManager.h"
#include "activities/snakes/rules/NewSnakeLadderActivity.h"
#include "ads/rules/ADSShowManager.h"
#include "ads/rules/RewardADSManager.h"
#include "assets/AssetManager.h"
#include "cards/rules/CardSeasonActivity.h"
#include "cards/rules/CollectCardManager.h"
#include "config/IAPCatalogConfig.h"
#include "config/NumericalInflationController.h"
#include "core/spin/CoreConfig.h"
#include "core/spin/CoreDefine.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Files.h"
#include "events/AccountEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "lobby/rules/DailyBonusManager.h"
#include "lobby/rules/HourBonusManager.h"
#include "lobby/settings/DeleteAccountPanel.h"
#include "lobby/settings/SettingController.h"
#include "machine/MachineController.h"
#include "missions/rules/MissionManager.h"
#include "missions/rules/PassManager.h"
#include "progress/rules/UserLevelSystem.h"
#include "sdk/PaymentProvider.h"
#include "sdk/ads/AdMediation.h"
#include "sdk/analytics/AnalysisDeepLink.h"
#include "social/mail/MailActions.h"
#include "social/rules/ClubManager.h"
#include "social/rules/FriendManager.h"
#include "social/rules/MailFactory.h"
#include "social/rules/MailHelper.h"
#include "social/rules/MailInfoManager.h"
#include "social/rules/MailUtility.h"
#include "social/rules/TournamentManagerNew.h"
#include "store/StoreController.h"
#include "store/games/DiceUiControler.h"
#include "store/offers/SpecialOfferHelper.h"
#include "store/rules/DiceManager.h"
#include "store/rules/DiscountManager.h"
#include "store/rules/NewPiggyBankManager.h"
#include "store/rules/PiggyBankManager.h"
#include "store/rules/StoreManager.h"
#include "store/rules/StoreStampManager.h"
#include "tables/CardWeightByBetData.h"
#include "tables/NumericalInflationRuleData.h"
#include "tables/RewardsData.h"
#include "tests/LongRun.h"
#include "tests/TestGame.h"
#include "tests/TestLogin.h"
#include "tests/TestServer.h"
#include "tests/activities/PropsEvent.h"
#include "tests/machine/BonusHands.h"
#include "tests/missions/MissionBundle.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/CommonTipsController.h"
#include "ui/windows/PopWindowManager.h"
#include "ui/windows/WindowManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDataHelper.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"
#include "utility/DeviceUtility.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>
#include <sys/prctl.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <cstdio>
#include <fstream>
#include <limits>
#include <random>
#include <sstream>
#include <thread>

namespace {

int changesLeft = 0; // of files, until this process is killed; 0: it lives on

// The count falls before the change is made, so with 1 the process dies before its first change
// and with 3 after two have been made. SIGKILL can't be caught: no destructor runs and no buffer
// is flushed, which is as near to a sudden end as a process gets. With 0 nothing is counted.
void CountChange() {
    if (changesLeft > 0 && --changesLeft == 0)
        kill(getpid(), SIGKILL);
}

} // namespace

// In place of the system's. The player's files change in no other way than by a new one that takes the name
// or, the records, by being written over. They go in no other way than this.
extern "C" int rename(const char* from, const char* to) noexcept {
    // A function of this name in the program is taken before the C library's, also by the
    // libraries that call it. It can't call rename itself, which would lead back here, so it uses
    // renameat, which does the same with the current directory as base.
    CountChange();
    return renameat(AT_FDCWD, from, AT_FDCWD, to);
}
extern "C" ssize_t pwrite(int file, const void* bytes, size_t count, off_t place) {
    CountChange();
    return syscall(SYS_pwrite64, file, bytes, count, place);
}
extern "C" int remove(const char* path) noexcept {
    CountChange();
    return unlinkat(AT_FDCWD, path, std::filesystem::is_directory(path) ? AT_REMOVEDIR : 0);
}

namespace {

using engine::Json;

// One run of the whole game, from its start to the lobby and on.
struct Visit : TestGame {
    Visit(
        const std::string& folder,
        const std::string& device,
        const std::string& server,
        void (*changeContent)()) {
        // The folders and the server's address have to be set before anything is loaded from them.
        // The steps after that build on one another: the sources are opened, then changeContent
        // may add bundles of its own, then the listener is made, and only then the first scene
        // starts the game, so that no event of the start is missed.
        world.application.contentFolder = BUILD_FOLDER "/content";
        world.application.dataFolder = folder;
        world.application.serverUrl = server;
        world.application.isOnline = true;
        world.preferences.Open(folder + "/preferences.json");
        if (DeviceUtility::GetDeviceId() != device)
            DeviceUtility::SetDeviceId(device);
        AssetManager::Instance().OpenSources();
        if (changeContent)
            changeContent();
        *UserBasicData::Instance().IsFirstSpin = false; // or it would lead into a machine
        heard.emplace();
        world.scenes.Open("StartLoading");
        // Three places end a start: the lobby, a machine, where a round that was cut off goes on,
        // and the question which data to keep. The last must end the loop as well, because the
        // game waits there for an answer that the test gives. A login that is under way asks who
        // the player is, and is told that it is Ann.
        while (!ScenesController::Instance().IsInMainMapScene() && !IsInMachine() && !IsAsked()) {
            Frame();
            if (IdentityProvider::Instance().Question())
                TestLogin::Answer("Ann");
        }
        Settle();
    }

    static bool Frame() { return PlayOnline(1 / 60.0); }
    // Until they have no more to say to each other.
    void Settle() {
        // Five quiet frames from the start are enough, or four after a busy one, because the
        // loop's own step turns the 0 into a 1. Without this wait a test would look at the game
        // while a request is still on its way.
        for (int quietFrames = 0; quietFrames < 5; ++quietFrames) {
            if (Frame())
                quietFrames = 0;
        }
    }
    static bool IsInMachine() { return MachineController::Instance().IsPlaying(); }
    bool IsAsked() const {
        return !heard->events.empty() && heard->events.back().ShowUi == UserDataServerEvent::ShowUI::Ask;
    }
    // Who is asked takes the server's data.
    void LogIn(UserSocialState service = UserSocialState::Facebook) {
        // Does what is left to do, so it can be called after a kill at any point of an earlier
        // login: a player who is logged in already skips the first part, and one who was asked and
        // killed before answering gets to the second.
        if (UserLoginStateHelper::IsDeviceLoginState()) {
            TestLogin::LogIn(service, "Ann");
            Settle();
        }
        if (IsAsked()) {
            UserDataHelper::Instance().UseServerData();
            Settle();
        }
    }
    // As the settings do it.
    void Delete() {
        SettingController::Instance()->ShowDeletePanel();
        SettingController::Instance()->GetNode().GetBelow<DeleteAccountPanel>()->DeleteAccount();
        Settle();
    }
    void Save(std::uint64_t credits) {
        // Changes the record here and then sends it on, so device and server hold the same number
        // once this returns, unless the server refuses or the player is asked first.
        CreditsManager::Instance().SetCredits(credits);
        UserDataHelper::Instance().SaveUserDataToServer(/*isForceUpload=*/false);
        Settle();
    }
    static std::uint64_t Credits() { return CreditsManager::Instance().Credits(); }
    static std::string Id() { return UserBasicData::Instance().UDID; }

    std::optional<Heard<UserDataServerEvent>> heard;
};

// Players whose game is killed before one change of a file or another. The next start has the old state or
// the new one, on the device and on the server. Here only some changes have their turn; tools/kills takes
// each, and kills the next start as well.
struct KilledAccounts : testing::Test {
    static constexpr std::uint64_t kGuest = 1'762'000, kAnn = 77'000'000; // credits
    static constexpr std::uint64_t kBonus = 500'000;                      // for the first login

    KilledAccounts() {
        // What an earlier run has left is removed first, or its accounts would be found again. The
        // folder now holds the present state: one folder for the server's files and one for each
        // device, such as tablet or phone. Because they lie together, copying it saves or restores
        // game and server at the same moment.
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder + "now/server");
        StartServer();
    }

    // The place names the folder of the device and is its id as well, so tablet and phone are two
    // devices for the server. If a test sets device, the folder stays the same and only the id
    // changes.
    std::unique_ptr<Visit> Start(const std::string& place = "tablet") {
        return std::make_unique<Visit>(
            folder + "now/" + place, device.empty() ? place : device, address, changeContent);
    }
    // Plays a short visit that leaves an account with the given level and credits, on the device
    // and at the server, and ends it before returning. The credits are set after the login, so
    // that a bonus for it doesn't change the sum.
    std::string Begin(const std::string& place, float level, std::uint64_t credits, bool isAnn) {
        const auto game = Start(place);
        UserBasicData::Instance().SetUserLevelData({level, 0}, /*save=*/true);
        if (isAnn)
            game->LogIn();
        game->Save(credits);
        return game->Id();
    }
    void Control(const std::string& settings) const { TestServer::Control(address, settings); }
    // Reads the server's file itself and doesn't ask the server, so a check sees what would
    // survive the server's death. The object is keyed by the player's id.
    Json Accounts() const { return Json::parse(*engine::ReadFile(folder + "now/server/accounts.json")); }

    // On this device and at the server.
    void ExpectOne(std::uint64_t credits) {
        const auto game = Start();
        EXPECT_EQ(game->Credits(), credits);
        EXPECT_EQ(Accounts().size(), 1u);
        EXPECT_EQ(Accounts().front()["Copy"]["Credits"], credits);
    }

    // In a process of its own. False if it was killed.
    bool Play(const std::function<void(Visit&)>& play, int change) {
        TestGame(); // ends what the last game has left, whose threads would not be in the other process
        // The child gets a copy of this process's memory, so what it changes in members or
        // variables is lost; what the test wants to know later has to go through files or the
        // server. The test server stays in the parent and serves the child from there.
        const pid_t player = fork();
        if (player == 0) {
            try {
                // A count that is set before Start includes the changes of the start itself; set
                // after it, only those of play. The 0 in the other case keeps the start alive.
                changesLeft = isKilledWhileStarting ? change : 0;
                const auto game = Start();
                if (!isKilledWhileStarting)
                    changesLeft = change;
                play(*game);
                _exit(0);
            } catch (const std::exception& error) {
                std::fprintf(stderr, "%s\n", error.what());
                _exit(1);
            }
        }
        int status = 0;
        waitpid(player, &status, 0);
        // Only this signal means the planned death. A crash ends with another signal and an
        // exception with exit code 1, and both fail the test, although the function then reports
        // that play wasn't killed.
        const bool isKilled = WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL;
        EXPECT_TRUE(isKilled || status == 0) << "status " << status;
        return !isKilled;
    }
    // Repeats play from the same state, killed at change 1, 9, 17 and so on, and checks after
    // each. When play comes to its end alive, there was no change with that number, so the last
    // check sees the complete result and the loop ends; that state stays in the folder for the
    // test. With kills at 1 or more the step is 1. With 2, the state that a kill leaves is itself
    // the start of a whole series of kills.
    void KillEverywhere(
        const std::function<void(Visit&)>& play,
        const std::function<void()>& check,
        int kills = TimesOr("KILLS_IN_A_ROW", 0)) {
        // Each depth has its own copy, named by the number of kills left: an inner series must not
        // overwrite what the outer one restores. The server keeps running while its files are
        // exchanged under it.
        const std::string before = folder + std::to_string(kills);
        const int step = kills > 0 ? 1 : 8; // tools/kills leaves none out
        const auto copy = [](const std::string& from, const std::string& to) {
            std::filesystem::remove_all(to);
            std::filesystem::copy(from, to, std::filesystem::copy_options::recursive);
        };
        copy(folder + "now", before);
        bool isOver = false;
        for (int change = 1; !isOver && !HasFailure(); change += step) {
            const testing::ScopedTrace trace(
                __FILE__, __LINE__, "killed at change " + std::to_string(change));
            copy(before, folder + "now");
            isOver = Play(play, change);
            if (!isOver && kills > 1)
                KillEverywhere(play, check, kills - 1);
            else
                check();
        }
    }

    const std::string folder = testing::TempDir() + "killed-accounts/";
    std::string device;
    void (*changeContent)() = nullptr;
    bool isKilledWhileStarting = true; // or only from there on
    std::unique_ptr<TestServer> server;
    std::string address; // of the server
    void StartServer(const std::string& content = QuietContent()) {
        // The old server has to be gone before the new one opens the same files. Assigning the new
        // one directly would build it first.
        server = nullptr;
        server = std::make_unique<TestServer>(folder + "now/server", content);
        address = server->Address();
    }
};

// While Ann's login is under way the tablet may belong to either of the two, but an id has to go
// with its own credits. If Ann's id is there and the question is still open, the guest's credits
// are right, for her copy hasn't been taken yet. The check then finishes the login and logs out
// again: Ann has 77,000,000, the guest gets back 1,762,000, and neither account at the server has
// changed.
TEST_F(KilledAccounts, TakeTheServersCopyOrLeaveIt) {
    const std::string ann = Begin("phone", 20, kAnn, /*isAnn=*/true);
    const std::string guest = Begin("tablet", 5, kGuest, /*isAnn=*/false);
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
        EXPECT_EQ(game->Credits(), isAnn && !game->IsAsked() ? kAnn : kGuest);
        game->LogIn();
        EXPECT_EQ(game->Id(), ann);
        EXPECT_EQ(game->Credits(), kAnn);
        expectServer();
        TestLogin::LogOut();
        EXPECT_EQ(game->Id(), guest);
        EXPECT_EQ(game->Credits(), kGuest);
    };
    KillEverywhere([](Visit& game) { game.LogIn(); }, check);
}

// Here the server doesn't know Ann yet, so the guest's account becomes hers and keeps its id. The
// flag tells whether the kill came before the bonus was paid: if so, the check starts with
// 1,762,000 and the login adds 500,000; if not, they are there already. With the 1,000 added in
// between the sum is 2,263,000 either way, which shows that the bonus came once.
TEST_F(KilledAccounts, GoOnWithWhatTheGuestHas) {
    const std::string guest = Begin("tablet", 5, kGuest, /*isAnn=*/false);
    const auto check = [&] {
        const auto game = Start();
        const std::uint64_t bonus = UserBasicData::Instance().IsFirstLoadingFaceBook ? 0 : kBonus;
        EXPECT_EQ(game->Credits(), kGuest + bonus);
        game->Save(kGuest + bonus + 1000);
        game->LogIn();
        EXPECT_EQ(game->Id(), guest);
        EXPECT_EQ(game->Credits(), kGuest + kBonus + 1000);
        game->Save(kGuest + 2000);
        EXPECT_EQ(Accounts()[guest]["Copy"]["Credits"], kGuest + 2000);
        EXPECT_EQ(Accounts().size(), 1u);
    };
    KillEverywhere([](Visit& game) { game.LogIn(); }, check);
}

// The file told is written as soon as TellClosed returns, so it marks the moment from which the
// player may count on the reward. Killed before it, 0 and 90,000 are both right; after it, only
// 90,000. The gain is unsigned: a loss would wrap to a huge number and fail, too.
TEST_F(KilledAccounts, HaveWhatAVideoPaysAsSoonAsItHasToldSo) {
    Begin("tablet", 5, kGuest, /*isAnn=*/false);
    isKilledWhileStarting = false;
    constexpr std::uint64_t kVideo = 90'000; // the first one of a day
    const std::string told = folder + "told";
    const auto watch = [&](Visit& game) {
        while (!ADSShowManager::Instance().HaveVideoAD(AdMoment::RewardGrowing))
            game.Frame();
        UserDeviceLocalData& device = UserDeviceLocalData::Instance(); // no longer new
        device.LastRewardAdsShowTime = DateTime();
        device.LastGetGetRewardADSVedioTime = DateTime();
        const auto video = ADSControllerFactory::CreateADSController(ADSOpenSourceType::ADSButton);
        video->CalculateAdCredits();
        RewardADSManager::Instance().WatchRewardAd(video);
        while (!AdMediation::Instance().CurrentAd())
            game.Frame();
        AdMediation::Instance().TellClosed(/*isWatched=*/true);
        std::ofstream file(told);
    };
    const auto check = [&] {
        const bool isTold = std::filesystem::remove(told);
        const std::uint64_t gain = Start()->Credits() - kGuest;
        EXPECT_TRUE(gain == kVideo || (gain == 0 && !isTold)) << gain;
    };
    KillEverywhere(watch, check);
}

// A folder in the place of the new account's file stands for the disk.
TEST_F(KilledAccounts, StayGuestsAsLongAsTheDiskIsFull) {
    const std::string guest = Begin("tablet", 5, kGuest, /*isAnn=*/false);
    // A file can't be renamed onto a folder, so the login fails at this one step. The player must
    // then still be a guest, without the bonus, and go on playing with 1,763,000. When the folder
    // is gone the login succeeds and brings 500,000 more.
    const std::string file = folder + "now/tablet/FB_1001_UserMachineData.old";
    std::filesystem::create_directory(file);
    {
        const auto game = Start();
        game->LogIn();
        EXPECT_TRUE(UserLoginStateHelper::IsDeviceLoginState());
        EXPECT_EQ(game->Credits(), kGuest);
        game->Save(kGuest + 1000);
    }
    std::filesystem::remove(file);
    const auto game = Start();
    EXPECT_EQ(game->Credits(), kGuest + 1000);
    game->LogIn();
    EXPECT_FALSE(UserLoginStateHelper::IsDeviceLoginState());
    EXPECT_EQ(game->Id(), guest);
    EXPECT_EQ(game->Credits(), kGuest + 1000 + kBonus);
}

// The bonus belongs to the account of the login: after logging out the guest has his old
// 1,762,000, not 2,262,000. A start after a kill may find the login finished, half done or not
// begun, and LogIn has to bring each of them to the same end.
TEST_F(KilledAccounts, ArePaidOnceForTheFirstLoginWithApple) {
    Begin("tablet", 5, kGuest, /*isAnn=*/false);
    const auto check = [&] {
        const auto game = Start();
        game->LogIn(UserSocialState::Apple);
        EXPECT_EQ(game->Credits(), kGuest + kBonus);
        TestLogin::LogOut();
        EXPECT_EQ(game->Credits(), kGuest);
    };
    KillEverywhere([](Visit& game) { game.LogIn(UserSocialState::Apple); }, check);
}

TEST_F(KilledAccounts, ComeBackToADeviceThatHasLostThem) {
    const std::string ann = Begin("tablet", 20, kAnn, /*isAnn=*/true);
    {
        // A game that isn't started as a Visit, with just the folder set. It leaves a record with
        // no id and 7 credits, like a device that has lost its player. The 7 shows what the next
        // start does: if it turned up there or at the server, the broken record would have won
        // over the server's copy.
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
        EXPECT_EQ(Accounts()[ann]["Copy"]["Credits"], kAnn);
    };
    KillEverywhere([](Visit&) {}, check);
}

TEST_F(KilledAccounts, AreMadeOnceForEachDevice) {
    std::uint64_t credits = 0; // of a new player
    const auto check = [&] {
        if (credits == 0)
            credits = Start()->Credits();
        ExpectOne(credits);
    };
    KillEverywhere([](Visit&) {}, check);
}

TEST_F(KilledAccounts, AreFoundByANewGameOnTheSameDevice) {
    Begin("tablet", 5, kGuest, /*isAnn=*/false);
    std::filesystem::remove_all(folder + "now/tablet");
    KillEverywhere([](Visit&) {}, [&] { ExpectOne(kGuest); });
}

TEST_F(KilledAccounts, FollowTheirDeviceToItsNewId) {
    const std::string guest = Begin("tablet", 5, kGuest, /*isAnn=*/false);
    // From here on Start uses the old folder with another id. The server's account has to move to
    // that id as its sole one: if the old entry stayed beside it or a second account came up, the
    // checks of SocialIds and of the size would tell.
    device = "new";
    const auto check = [&] {
        const auto game = Start();
        EXPECT_EQ(game->Id(), guest);
        EXPECT_EQ(game->Credits(), kGuest);
        EXPECT_EQ(UserDeviceLocalData::Instance().GetCurrSocialAppID.Get(), "DeviceID_new");
        EXPECT_EQ(Accounts().size(), 1u);
        EXPECT_EQ(Accounts()[guest]["SocialIds"], Json({"DeviceID_new"}));
        EXPECT_EQ(Accounts()[guest]["Copy"]["Credits"], kGuest);
    };
    KillEverywhere([](Visit&) {}, check);
}

TEST_F(KilledAccounts, GetWhatAnOperatorGivesOnce) {
    constexpr std::uint64_t kGift = 5'000'000;
    const std::string guest = Begin("tablet", 5, kGuest, /*isAnn=*/false);
    Json accounts = Accounts();
    // Written into the server's file by hand. The amount replaces the credits, it isn't added: the
    // player has exactly 5,000,000 at the next start. Then he spends 1,000, and another start must
    // leave him at 4,999,000, so the entry has to vanish once it has been taken.
    accounts[guest]["Operator"] = {{"Credits", kGift}};
    engine::ReplaceFile(folder + "now/server/accounts.json", accounts.dump());
    const auto check = [&] {
        {
            const auto game = Start();
            EXPECT_EQ(game->Credits(), kGift);
            game->Save(kGift - 1000);
        }
        EXPECT_EQ(Start()->Credits(), kGift - 1000);
        EXPECT_FALSE(Accounts()[guest].contains("Operator"));
    };
    KillEverywhere([](Visit&) {}, check);
}

// A new player has nothing of the old one, neither in a record nor in a machine.
struct DeletedAccounts : KilledAccounts {
    // Leaves a trace in several records: level 5, one spin in a machine, a bet of 5,000 and Ann's
    // credits. A new player has level 1, no spin and no bet, so a mixture of the two can be told.
    void BeginAsAnn() {
        Begin("tablet", 5, kGuest, /*isAnn=*/true);
        const auto game = Start();
        UserMachineData::Instance().IncreaseSpinCount("M1", {});
        UserDeviceLocalData::Instance().BetNumber = 5000;
        UserDeviceLocalData::Instance().Save();
        game->Save(kAnn);
    }
    static bool IsWhole() {
        // The credits decide which player this should be, and then the rest has to agree with it.
        // A record of the old player beside one of the new fails here, whichever of them was
        // changed first.
        const bool isOld = Visit::Credits() == kAnn;
        const auto first = static_cast<std::uint64_t>(CoreConfig::Instance().MiscConfig().InitCredits);
        EXPECT_EQ(Visit::Credits(), isOld ? kAnn : first);
        EXPECT_EQ(UserBasicData::Instance().UserLevel().Level, isOld ? 5 : 1);
        EXPECT_EQ(UserMachineData::Instance().TotalSpinCount.Get(), isOld ? 1u : 0u);
        EXPECT_EQ(UserDeviceLocalData::Instance().BetNumber.Get(), isOld ? 5000u : 0u);
        return isOld;
    }
};

TEST_F(DeletedAccounts, AreWholeOrGoneWheneverTheGameIsKilled) {
    BeginAsAnn();
    const auto check = [&] {
        const auto game = Start();
        if (IsWhole()) {
            game->Save(kAnn + 1000);
            EXPECT_EQ(Accounts().front()["Copy"]["Credits"], kAnn + 1000) << "it is there again";
        }
    };
    KillEverywhere([](Visit& game) { game.Delete(); }, check);

    // Now all has been deleted, for whichever login.
    const auto game = Start();
    // The last play ran to its end, so from here the deletion is complete. Ann's login is then new
    // to the server, pays its bonus again and starts at level 1, and the server has one account,
    // not the old one beside it.
    EXPECT_FALSE(IsWhole());
    EXPECT_TRUE(UserLoginStateHelper::IsDeviceLoginState());
    const std::uint64_t credits = Visit::Credits();
    game->LogIn();
    EXPECT_EQ(Visit::Credits(), credits + kBonus);
    EXPECT_EQ(UserBasicData::Instance().UserLevel().Level, 1);
    EXPECT_EQ(Accounts().size(), 1u);
}

TEST_F(DeletedAccounts, StayIfTheServerDoesNotAnswerWell) {
    BeginAsAnn();
    // One fault is an error, the other no answer at all. Without the server's consent nothing on
    // the device may go, so in both cases the player confirms a message and still has everything.
    // The fault is lifted before the next start.
    for (const char* fault : {R"({"status": 500})", R"({"silent": true})"}) {
        const auto setFault = [&](const std::string& value) {
            Control(R"({"routes": {"/user_data/save": )" + value + "}}");
        };
        const auto game = Start();
        setFault(fault);
        SettingController::Instance()->GetNode().GetBelow<DeleteAccountPanel>()->DeleteAccount();
        WaitFor([] { return CommonTipsController::Instance().TryConfirm(); }, 1 / 60.0);
        EXPECT_FALSE(game->world.application.IsQuitting()) << fault;
        EXPECT_TRUE(IsWhole()) << fault;
        setFault("null");
    }
    const auto game = Start();
    EXPECT_TRUE(IsWhole());
    game->Save(kAnn + 1000);
    EXPECT_EQ(Accounts().front()["Copy"]["Credits"], kAnn + 1000);
}

TEST_F(KilledAccounts, GetTheFreeBonusesOnce) {
    Begin("tablet", 5, kGuest, /*isAnn=*/false);
    // Takes the bonus of the day, that of the hour and the cash back. It runs once in the killed
    // game and twice in the check, so whatever was paid before the kill must not be paid again.
    const auto collect = [](Visit&) {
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
            // The mark that the day's bonus is taken has to be saved together with its credits:
            // exactly as long as he can still have it, his credits must lie below 1,762,000 plus
            // the bonus.
            EXPECT_EQ(
                daily.CanGainDailyBonus(), game->Credits() < kGuest + static_cast<std::uint64_t>(bonus));
            collect(*game);
            if (most == 0)
                most = game->Credits();
            EXPECT_EQ(game->Credits(), most);
        }
        const auto game = Start();
        collect(*game);
        EXPECT_EQ(game->Credits(), most);
    });
    EXPECT_GT(most, kGuest);
}

// What players have paid for is theirs once, and nothing else: in the lobby and while the reels turn.
struct Payers : KilledAccounts {
    static constexpr const char* kBucket = "3";        // of credits
    static constexpr int kTopVip = 10'000'000;         // points
    static constexpr std::uint64_t kStamp = 1'000'000; // credits that each stamp is worth

    // Arranges the player so that the result of a purchase can be calculated. The VIP level is at
    // its top and stays there, and three stamps are in the book, so the first purchase is the
    // fourth and pays 1,000,000 once; a second one begins a new book. What the bucket brings is
    // asked from the catalogue while a game is running, and kept as plain numbers for the checks.
    Payers() {
        isKilledWhileStarting = false;
        Begin("tablet", 5, kGuest, /*isAnn=*/false);
        const auto game = Start();
        UserBasicData::Instance().SetVIPPoint(kTopVip, /*save=*/true); // or the second bucket would hold more
        *UserBasicData::Instance().StoreStampRewards = {{0, kStamp}, {1, kStamp}, {2, kStamp}};
        UserBasicData::Instance().Save(); // the first purchase fills the book
        const IAPCatalogData* bucket = IAPCatalogConfig::Instance().FindIAPItemByID(kBucket);
        credits = IAPCatalogConfig::Instance().GetCreditsWithoutPromotion(*bucket);
        points = IAPCatalogConfig::GetVIPPoint(*bucket);
    }

    static void Ask(Visit& game) {
        StoreManager::Instance().InitiatePurchase(kBucket);
        game.Settle();
    }
    static void Buy(Visit& game) {
        Ask(game);
        PaymentProvider::Instance().Answer(/*isAccepted=*/true);
        game.Settle();
    }
    int Paid() const { // payments that the store has taken
        // The store's own file decides what must have been granted, not what the game thinks it
        // has bought. Waiting and refused payments don't count, and before the first purchase the
        // file may not exist.
        const std::optional<std::string> file = engine::ReadFile(folder + "now/server/purchases.json");
        if (!file)
            return 0;
        const Json customers = Json::parse(*file);
        return static_cast<int>(std::ranges::count_if(customers.front()["Payments"], [](const Json& payment) {
            return payment["State"] == "Paid" || payment["State"] == "Closed";
        }));
    }
    // Nothing can be written or renamed where they live. Permissions wouldn't stop every user.
    const std::string home = folder + "now/tablet", aside = folder + "now/aside";
    void Lock() const {
        // With a plain file in the place of the folder, paths below it can't be opened at all. The
        // game's files wait unharmed beside it.
        std::filesystem::rename(home, aside);
        engine::ReplaceFile(home, "");
    }
    void Unlock() const {
        // A play can be killed before Lock, after it or halfway through. The folder aside tells
        // whether there is something to bring back; then the file in its place is removed, if
        // there is one, and the folder gets its name again.
        if (!std::filesystem::exists(aside))
            return;
        std::filesystem::remove(home);
        std::filesystem::rename(aside, home);
    }

    static void WaitForPayments(Visit& game) { // the game asks again after some seconds
        for (int i = 0; i < 200; ++i)
            game.Frame();
        game.Settle();
    }
    void ExpectWhatIsPaid(Visit& game) {
        // The wait comes first, then the count, because a payment may still be accepted in the
        // meantime. With two payments the player has 1,762,000, twice the bucket and 1,000,000 for
        // the full book, which counts once. In the end no purchase may be left in the list of
        // those that are still open.
        WaitForPayments(game);
        const int paid = Paid();
        EXPECT_EQ(
            game.Credits(), kGuest + static_cast<std::uint64_t>(paid) * credits + (paid > 0 ? kStamp : 0));
        EXPECT_EQ(UserBasicData::Instance().VIPPoint(), kTopVip + paid * points);
        EXPECT_EQ(UserBasicData::Instance().BuyNumber, paid);
        EXPECT_TRUE(UserDeviceLocalData::Instance().VerityIAPDic->empty());
    }

    std::uint64_t credits = 0;
    int points = 0;
};

TEST_F(Payers, GetEachPurchaseOnceWheneverTheGameIsKilled) {
    // The second pass goes on from the state that the first has left, where one purchase is
    // complete. So the store ends with 1 and then 2 payments, however many kills there were, since
    // each kill started from the saved state again.
    for (const bool isInRound : {false, true}) {
        const testing::ScopedTrace trace(__FILE__, __LINE__, isInRound ? "in a round" : "in the lobby");
        const auto play = [isInRound](Visit& game) {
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
    ActivityData row;
    row.ID = 1;
    row.Type = ActivityType::CashbackOpenMachine;
    row.BundleName = "cashbackmachine1";
    row.Param = "61";
    row.StartDate = 1;
    row.EndDate = 2'000'000'000;
    // The server is started anew on the same files, this time with content that holds the event.
    // event() looks it up afresh at each call, because it belongs to the game that is running.
    const ServedEvents events({row});
    StartServer(events.name);
    const auto event = [&]() -> PayMachineCashBackActivity& {
        return *ActivityManager::Instance().GetOpenedActivity<PayMachineCashBackActivity>(row.Type);
    };
    {
        const auto game = Start();
        ASSERT_EQ(event().UnCollectPrize(), 0u);
        UserBasicData::Instance().PayMachineCashBackUnCollectPrize = kEarned;
        UserBasicData::Instance().Save();
    }
    // Gathers the combinations that the kills have produced. Unless both ends occur, nothing
    // collected and nothing bought as well as both, the kills have missed the part between them
    // and the test would prove little.
    std::set<std::pair<bool, int>> seen; // collected, bought
    const auto play = [&](Visit& game) {
        event().CollectPrize();
        Buy(game);
    };
    KillEverywhere(play, [&] {
        const auto game = Start();
        WaitForPayments(*game);
        const int paid = Paid();
        const std::uint64_t left = event().UnCollectPrize();
        seen.emplace(left == 0, paid);
        // Collecting moves 5,000 from one side of the sum to the other, so the sum is the same
        // whether it happened or not. If the prize were gone but not credited, or credited but
        // kept, it would be off by 5,000. A payment also puts the end of the event an hour ahead.
        EXPECT_EQ(
            game->Credits() + left,
            kGuest + kEarned + static_cast<std::uint64_t>(paid) * credits + (paid > 0 ? kStamp : 0));
        const auto now = static_cast<double>(NetworkTimeHelper::Instance().GetNowTimeStamp());
        EXPECT_NEAR(static_cast<double>(event().EndTime()), paid > 0 ? now + paid * 3600 : 1, 300);
    });
    EXPECT_TRUE(seen.contains({false, 0}) && seen.contains({true, 1}));
}

TEST_F(Payers, HaveTheirPassAndItsRewardsOnceWheneverTheGameIsKilled) {
    constexpr int kSeason = 2101;
    constexpr std::uint64_t kChest = 275'000, kScoreOfChest = 150; // its first level
    const auto schedule = [](int season) {
        std::vector<ActivityData> rows(2);
        rows[0].ID = 1;
        rows[0].Type = ActivityType::NewMission;
        rows[0].BundleName = "new_mission1";
        rows[1].ID = season;
        rows[1].Type = ActivityType::Pass;
        for (ActivityData& row : rows) {
            row.StartDate = 1;
            row.EndDate = 2'000'000'000;
        }
        return rows;
    };
    const ServedEvents events(schedule(kSeason)), nextEvents(schedule(kSeason + 1));
    StartServer(events.name);
    MissionTargetRewardData first{};
    // The target belongs to the tables of the running game, so its address must not be used in the
    // next one. Each visit has to call this before it uses first.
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
    const auto play = [&](Visit& game) {
        find();
        MissionManager::Instance().CollectTargets({first});
        EXPECT_TRUE(PassManager::Instance().StartBuyPass(1));
        game.Settle();
        PaymentProvider::Instance().Answer(/*isAccepted=*/true);
        game.Settle();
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

    // After the loop the season stands collected and bought. Now the next one begins, and the
    // start itself is what gets killed: it has to close the old season, send the chest by mail and
    // clear score and pass. One mail of 275,000 must come out of it, not two and not none.
    StartServer(nextEvents.name);
    isKilledWhileStarting = true;
    KillEverywhere(
        [](Visit&) {},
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
    // Goes through the answers a payment can get, with the count after each: declined by the
    // player 0, refused by the store 0, accepted late 1. If the reply is damaged the money has
    // been taken, so the count is 2 and the goods must come; if the request fails it stays 2 and
    // nothing may come.
    const auto game = Start();
    Ask(*game);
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
    // The purchase has to be on the device before the player is asked for money: without that note
    // a kill after the payment would leave the game with nothing to ask the store about.
    Lock();
    Ask(*game);
    EXPECT_FALSE(PaymentProvider::Instance().CurrentQuestion());
    Unlock();
    Buy(*game);
    ExpectWhatIsPaid(*game);
    EXPECT_EQ(Paid(), 1);
}

// It can't be saved when they have paid, but some time later, or only in the next run.
TEST_F(Payers, GetEachPurchaseOnceAlsoIfItCannotBeSavedAtFirst) {
    const auto play = [this](Visit& game) {
        Ask(game);
        // The question is open, so the purchase is already noted; from here on nothing can be
        // written until Unlock. The game has to hold on to the payment meanwhile or get it from
        // the store again.
        Lock();
        PaymentProvider::Instance().Answer(/*isAccepted=*/true);
        game.Settle();
        Unlock();
        ExpectWhatIsPaid(game);
    };
    KillEverywhere(play, [&] {
        Unlock();
        ExpectWhatIsPaid(*Start());
    });
    EXPECT_EQ(Paid(), 1);
}

// They had played on and were killed. What is theirs is only on the server.
TEST_F(Payers, AreAskedBeforeTheirDeviceOverwritesAPurchaseThatItHasNotSaved) {
    {
        const auto game = Start();
        Ask(*game);
        Lock();
        PaymentProvider::Instance().Answer(/*isAccepted=*/true);
        game->Settle();
        EXPECT_FALSE(StoreController::Instance().IsAtLeastOneTipShow()) << "no thanks yet";
        UserDataHelper::Instance().SaveUserDataToServer(/*isForceUpload=*/false);
        game->Settle();
    }
    Unlock();
    const Json copy = Accounts().front()["Copy"];
    EXPECT_GT(copy["Credits"], kGuest);
    // The store can't deliver now, so the server's copy is the one place from which the purchase
    // can come. Saving 1,763,000 over it would lose it. The game has to ask instead, and the copy
    // must be unchanged after that.
    Control(R"({"routes": {"/purchase/deliver": {"status": 500}}})");
    const auto game = Start();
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
    // The store can't note that the guest's purchase is finished and so will tell of it again. Ann
    // is logged in by then, both in the same run and at the next start, and must not gain from it.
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
    // The reply to the payment is lost, so the game has to ask for deliveries, and the first such
    // answer takes a second. Pausing and resuming makes it ask again, and that answer comes at
    // once and ends the purchase. The slow one arrives after Ann's login and speaks of something
    // that is over.
    Control(R"({"routes": {"/purchase/buy": {"damaged": true, "times": 1},
                           "/purchase/deliver": {"delay": 1, "times": 1}}})");
    Ask(*game);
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
    // Puts the player's and the machines' records back to the time before the purchase, while the
    // device's own record still knows of it. The game has to notice that the account lacks what it
    // was once given, and grant it again, one time.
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
    // Level 25 and another checksum make the server's copy look like one that another device has
    // saved since. The purchase then can't be sent over it without asking. The player keeps what
    // the device has, and this must arrive at the server with the purchase in it.
    accounts[ann]["Copy"]["UserLevel"] = 25;
    accounts[ann]["Copy"]["Md5"] = "of the phone";
    engine::ReplaceFile(folder + "now/server/accounts.json", accounts.dump());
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

TEST_F(Payers, HearNothingOfAPaymentSheetThatTheyHaveLeft) {
    // The first visit ends with the question unanswered. The temporary lives until the end of the
    // line, so the second start comes after it, finds a purchase without a payment, and has to
    // drop it without a word to the player.
    Ask(*Start());
    const auto game = Start();
    ExpectWhatIsPaid(*game);
    EXPECT_FALSE(StoreController::Instance().IsAtLeastOneTipShow());
}

// Super VIPs are so for 30 days and 30 more, also after a new installation, until they cancel it.
TEST_F(Payers, AreSuperVipsAsLongAsTheySubscribe) {
    {
        const auto game = Start();
        StoreManager::Instance().InitiatePurchase(StoreManager::SuperVipCardProductID);
        game->Settle();
        PaymentProvider::Instance().Answer(/*isAccepted=*/true);
        game->Settle();
        EXPECT_TRUE(UserBasicData::Instance().IsSuperVIP);
        EXPECT_GT(game->Credits(), kGuest);

        const DateTime end = UserBasicData::Instance().SuperVIPExpireDate();
        int passed = 0;
        // Moves the server's clock and the game's by the same amount, the first as a total in
        // seconds, the second as a step in milliseconds. While the list of products fails on day
        // 31 the old date has to stay; two minutes later the answer comes and the date moves on.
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
        // Each call sets the clock to its own day, so the days may go backwards after the first
        // part. 20 and 45 lie in the first and the second 30 days and must show the same credits:
        // a renewal brings none.
        Control(R"({"clock": )" + std::to_string(day * 86400) + "}");
        const auto game = Start();
        EXPECT_EQ(UserBasicData::Instance().IsSuperVIP, isSuperVip) << "on day " << day;
        return game->Credits();
    };
    const std::uint64_t credits = expectOnDay(20, true);
    EXPECT_EQ(expectOnDay(45, true), credits) << "its credits came once";
    std::filesystem::remove_all(folder + "now/tablet");
    EXPECT_EQ(expectOnDay(50, true), credits);

    const std::string path = folder + "now/server/purchases.json";
    Json customers = Json::parse(*engine::ReadFile(path));
    // Cancelling doesn't end what is paid for: day 58 still belongs to the second 30 days, day 61
    // doesn't, even if the server's copy was saved while he was a super VIP.
    for (Json& subscription : customers.front()["Subscriptions"])
        subscription["IsCancelled"] = true;
    engine::ReplaceFile(path, customers.dump());
    expectOnDay(58, true);
    std::filesystem::remove_all(folder + "now/tablet"); // the server's copy says that he is one
    expectOnDay(61, false);
}

// What purchases bring an account.
struct Gains {
    std::int64_t credits = 0, vipPoints = 0, payments = 0;
    std::int64_t stamps = 0; // worth of those in the book; the fourth turns them into a quarter in credits
    double dollars = 0;

    // Stamps are kept apart because their worth reaches the credits late: with three of 1,000,000
    // in the book the credits have nothing of them, with the fourth they have 1,000,000 and the
    // book is empty. Four times the credits plus the book is 3,000,000 and then 4,000,000, which
    // is the worth of the stamps so far. The checks below use this sum, as it doesn't jump when a
    // book is full.
    static Gains OfPlayer() {
        const UserBasicData& player = UserBasicData::Instance();
        std::int64_t stamps = 0;
        for (const auto& [slot, worth] : player.StoreStampRewards.Get())
            stamps += static_cast<std::int64_t>(worth);
        return {
            static_cast<std::int64_t>(player.Credits()),
            player.VIPPoint(),
            player.BuyNumber,
            stamps,
            player.TotalPayAmount};
    }
    Gains& Add(const Gains& other, int sign = 1) {
        credits += sign * other.credits;
        vipPoints += sign * other.vipPoints;
        payments += sign * other.payments;
        stamps += sign * other.stamps;
        dollars += sign * other.dollars;
        return *this;
    }
};

// What may go wrong beside the game's death, as the server's settings.
constexpr const char* kMisfortunes[] = {
    "{}",
    R"({"payments": "refuse"})",
    R"({"payments": "wait"})",
    R"({"routes": {"/purchase/buy": {"status": 500, "times": 1}}})", // the store never hears of it
    R"({"routes": {"/purchase/buy": {"damaged": true, "times": 1}}})",
    R"({"routes": {"/purchase/buy": {"delay": 0.05, "times": 1}}})",
    R"({"routes": {"/purchase/deliver": {"damaged": true, "times": 1}}})",
    R"({"routes": {"/purchase/close": {"status": 500, "times": 1}}})",
    R"({"routes": {"/purchase/close": {"damaged": true, "times": 1}}})",
};
constexpr const char* kNoMisfortune = R"({"routes": null, "payments": "accept"})";
constexpr const char* kNothingDelivered =
    R"({"routes": {"/purchase/deliver": {"status": 500}, "/purchase/close": {"status": 500}}})";

// A player who is killed again and again while he buys whatever is for sale: in the lobby and while reels,
// dice and wheel turn, now and then a second time while the game starts again. Meanwhile replies are lost,
// late or told twice, the server is killed, and somebody else logs in on the device. A long run:
//   tools/kills
struct KilledPayers : KilledAccounts {
    static constexpr std::uint64_t kLoss = 5'000'000; // that the revive offer gives back
    static constexpr int kShortRun = 6;

    KilledPayers() {
        isKilledWhileStarting = false;
        ann = Begin("phone", 100, kAnn, /*isAnn=*/true);
        guest = Begin("tablet", 100, kGuest, /*isAnn=*/false);
        const auto game = Start();
        UserBasicData::Instance().SetVIPPoint(10'000'000, /*save=*/true); // the highest level, for good
        UserDeviceLocalData::Instance().FirstPlayMacthineDic->emplace(
            machineName, machineName); // knows its rules
        UserDeviceLocalData::Instance().Save();
        // What the guest owns before the first purchase. From then on the tests add what comes
        // from elsewhere, such as won rounds, so that the player's sums less expected are what
        // purchases have brought.
        expected = Gains::OfPlayer();

        // The key counts the products of one kind, so the map begins with the first of each kind,
        // then the second of each, and so on. If kind A had three and kind B one, the order would
        // be A, B, A, A. A short run thus meets as many kinds as it can. Rows that have no grant
        // or that the store doesn't sell are left out.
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
        // Brings the player into the state in which the game would offer him this product: a win
        // large enough for the dice, a wheel of the right level, lost credits or a full piggy
        // bank. The number at the end of the title picks the size, such as kWins[1], 2,000,000,
        // for Dice2. The save at the end makes the offer part of the record that a kill leaves.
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
            // Which piggy bank is sold depends on how often he has paid for one, so the count is
            // raised until it is the one wanted, with 5 as the highest value tried.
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
    // The credits that the player is shown, for the sums.
    void Note(const IAPData& purchase) const {
        // What a purchase is worth depends on what the player was shown, such as a roll of the
        // dice, and can't be calculated afterwards. So it is written down under the purchase's
        // key, in a file that outlives the kill. The loop takes the number of the last token that
        // is present; a roll of dice counts in its place, with the extra credits of the row.
        std::uint64_t credits = 0;
        const IAPCatalogData& row = *IAPCatalogConfig::Instance().FindIAPItemByID(purchase.LocalItemId);
        for (const char* token :
             {"Credits", "PiggyBankCoins", "ReviveCredits", "WheelCredits", "ChargeCredits", "PropCredits"})
            credits = FindNumber(purchase, token).value_or(credits);
        if (const auto roll = DiceManager::ResultOf(purchase))
            credits = roll->Credits + DiceManager::ExtraCredits(row);
        std::ofstream(folder + "now/shown", std::ios::app) << purchase.PurchaseKey << ' ' << credits << '\n';
    }
    static void PlayUntil(Visit& game, const std::function<bool()>& isThere) {
        // Counts only frames in which Frame returns false, so waiting for a slow answer doesn't
        // use up the limit. After 100,000 of them it throws with the game's status, which Play
        // turns into a failure, instead of hanging for good.
        for (int frame = 0; !isThere(); frame += !game.Frame()) {
            if (frame > 100'000)
                throw std::runtime_error("stuck: " + game.world.status.ToJson());
        }
    }
    void Enter(Visit& game) const {
        MachineController& machine = MachineController::Instance();
        machine.SetMachineName(machineName);
        ScenesController::Instance().EnterGameScene();
        PlayUntil(game, [&] { return machine.IsPlaying(); });
    }
    void Spin(Visit& game) const {
        MachineController& machine = MachineController::Instance();
        if (!machine.IsPlaying())
            Enter(game);
        PlayUntil(game, [&] {
            const Json state = Json::parse(game.world.status.ToJson());
            if (state.value("window", "") != "") // what thanks him, or asks how he likes the game
                game.world.input.Back();
            machine.SpinButtonDown(); // once windows let him
            return machine.State == MachineState::Spinning;
        });
    }
    // Until the round that was cut off has ended.
    void PlayToEnd(Visit& game) const {
        if (!MachineController::Instance().IsPlaying()) // it was killed there twice
            Enter(game);
        BonusHands hands;
        // Back is pressed for tips and for the club's windows only, as it could hit a bonus game
        // that has to be played. The round counts as over when it has left the list of open rounds
        // and the machine is idle.
        PlayUntil(game, [&] {
            const Json state = Json::parse(game.world.status.ToJson());
            if ((state.contains("tips") && !state["tips"].empty()) ||
                state.value("window", "").starts_with("Club"))
                game.world.input.Back(); // what thanks for the purchase covers a bonus game
            hands.Play(game.world);
            return UserMachineData::Instance().OpenRounds->empty() &&
                MachineController::Instance().State == MachineState::Idle;
        });
    }
    void EndRound(Visit& game) {
        // The status has to be read right after the round, while it still shows its win and bet.
        // The difference isn't from a purchase and therefore goes into expected: a win of 30,000
        // for a bet of 10,000 adds 20,000.
        PlayToEnd(game);
        const Json state = Json::parse(game.world.status.ToJson());
        expected.credits += state.at("win").get<std::int64_t>() - state.at("bet").get<std::int64_t>();
    }
    static void LeaveAndComeBack(Visit& game) {
        game.world.input.Pause();
        game.Frame();
        game.world.input.Resume();
        game.Frame();
    }
    static void WaitForDeliveries(Visit& game) {
        for (int i = 0; i < 10 && !UserDeviceLocalData::Instance().VerityIAPDic->empty(); ++i) {
            LeaveAndComeBack(game);
            game.Settle();
        }
        EXPECT_TRUE(UserDeviceLocalData::Instance().VerityIAPDic->empty());
    }
    // In a process of its own, which is killed before one of its changes of a file.
    pid_t StartMortalServer(int change) {
        const std::string file = folder + "address";
        std::filesystem::remove(file);
        // The test's own server has to go before the fork, as both would use the same files. In
        // the child the count is set after the server has started, so its start is complete. The
        // parent polls for the address, and the slash at its end shows that the file has been
        // written to the last character. The child stays in pause until it dies; the caller has to
        // kill it and collect it with waitpid.
        server.reset();
        const pid_t process = fork();
        if (process == 0) {
            StartServer();
            changesLeft = change;
            std::ofstream(file) << address << std::flush;
            while (true)
                pause();
        }
        do {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            address = engine::ReadFile(file).value_or("");
        } while (!address.ends_with('/'));
        return process;
    }
    // On the same device, before the store could deliver or close what the guest has paid.
    void LetAnnPlay() {
        // Keeps the guest's purchases open during the login, then lets deliveries through while
        // Ann is the player. What she gains then is missing from the guest, but it is in the sum
        // of the payments. Lowering expected by the same amount evens it out: if she gets 500, the
        // guest's credits are 500 less and expected, too. annsCredits carries her sum to the next
        // time.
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

    // row refers to the catalogue of the game that is running, so a list of these must be used up
    // before that game ends.
    struct PaidProduct {
        std::string key;
        const IAPCatalogData& row;
        bool isClosed; // the game has said that it was granted
    };
    // What the store has taken money for.
    std::vector<PaidProduct> Payments() const {
        std::vector<PaidProduct> payments;
        const Json customers = Json::parse(*engine::ReadFile(folder + "now/server/purchases.json"));
        for (const auto& [key, payment] : customers.at("tablet").at("Payments").items()) {
            if (payment["State"] != "Paid" && payment["State"] != "Closed")
                continue;
            const auto& catalogue = IAPCatalogConfig::Instance().ListSheet();
            const auto row = std::ranges::find(
                catalogue, payment["Product"].get<std::string>(), &IAPCatalogData::GPStoreID);
            payments.push_back({key, *row, payment["State"] == "Closed"});
        }
        return payments;
    }
    // What that brings, with what was shown before.
    Gains Paid(bool isWaitingToo = true) const {
        // Joins the store's payments with the lines of Note, the last one for a key if there are
        // several. at() throws for a payment that was never shown, which ends the test. A product
        // without a stamp adds 0. Without isWaitingToo, payments that aren't closed are left out,
        // for tests in which some have to wait.
        std::map<std::string, std::int64_t> shown;
        std::ifstream lines(folder + "now/shown");
        std::string key;
        for (std::int64_t credits = 0; lines >> key >> credits;)
            shown[key] = credits;
        const auto stamps = AssetManager::Instance().LoadExcelAsset<StoreStampProductSheet>(
            GameConfig::SubDir, GameConfig::ExcelName, StoreStampManager::Name);
        Gains gains;
        for (const auto& [key, row, isClosed] : Payments()) {
            if (!isClosed && !isWaitingToo)
                continue;
            const auto stamp =
                std::ranges::find(stamps->DataArray, std::stoi(row.ID), &StoreStampProductData::ProductId);
            gains.Add(
                {shown.at(key),
                 IAPCatalogConfig::GetVIPPoint(row),
                 1,
                 stamp == stamps->DataArray.end() ? 0 : static_cast<std::int64_t>(stamp->Rewards),
                 row.Price});
        }
        return gains;
    }

    std::string ann, guest, machineName = "M56";
    std::int64_t annsCredits = kAnn;
    Gains expected; // of the guest, without what the store was paid for
    struct Product {
        std::string id;
        ProductFeature feature;
    };
    std::multimap<int, Product> products; // of each kind one, then those that are left
};

TEST_F(KilledPayers, GetWhatTheyPayForWhateverHappens) {
    // The seed makes a series of kills repeatable. Chance is drawn here, in the parent and before
    // Play, since draws in the child would be lost with it and the next kill would repeat them.
    std::mt19937 chance(static_cast<std::uint32_t>(TimesOr("SEED", 7)));
    const auto oneIn = [&](unsigned count) { return chance() % count == 0; };
    const int wanted = TimesOr("KILLS", kShortRun);
    int kills = 0, serverKills = 0, logins = 0, bought = 0;
    for (auto product = products.begin(); kills < wanted && !HasFailure(); ++product) {
        if (product == products.end())
            product = products.begin();
        const ProductFeature feature = product->second.feature;
        const bool isSpinning = oneIn(3), isImpatient = oneIn(3), isServerKilled = oneIn(6);
        const char* misfortune = kMisfortunes[chance() % std::size(kMisfortunes)];
        const int change = 1 + static_cast<int>(chance() % 12), later = static_cast<int>(chance() % 120);
        const auto buy = [&](Visit& game) {
            // The count is put aside while the scene is set, or kills would hit the spin or the
            // offer instead of the purchase. It is given back just before the purchase begins.
            const int changes = std::exchange(changesLeft, 0);
            if (isSpinning)
                Spin(game);
            const IAPCatalogData& row = *IAPCatalogConfig::Instance().FindIAPItemByID(product->second.id);
            Offer(row);
            StoreManager& store = StoreManager::Instance();
            store.NotePurchaseEvent.Add(&*game.heard, [this](IAPData& purchase) { Note(purchase); });
            changesLeft = changes;
            store.InitiatePurchase(row.ID);
            game.Settle();
            if (PaymentProvider::Instance().CurrentQuestion())
                PaymentProvider::Instance().Answer(/*isAccepted=*/true);
            for (int i = 0; i < 3 && isImpatient; ++i)
                LeaveAndComeBack(game); // and is told everything once more
            game.Settle();
            for (int i = 0; i < later && !isSpinning; ++i)
                game.Frame(); // dice and wheel turn
            // The kill is meant to fall into a round. If that is over already, the purchase took
            // place outside it and something else would be checked, so the run stops here.
            if (isSpinning && UserMachineData::Instance().OpenRounds->empty())
                throw std::runtime_error("the round has ended before its time");
        };
        const testing::ScopedTrace trace(
            __FILE__,
            __LINE__,
            "kill " + std::to_string(kills) + " at change " + std::to_string(change) + " by product " +
                product->second.id + (isSpinning ? " in a round, " : ", ") +
                (isServerKilled ? "with the server" : misfortune));
        if (isServerKilled) {
            // The server's death has a change number of its own, so either may die first or both.
            // Afterwards it is killed in any case and collected, before a new server opens its
            // files.
            const pid_t mortal = StartMortalServer(1 + static_cast<int>(chance() % 12));
            Play(buy, change);
            kill(mortal, SIGKILL);
            waitpid(mortal, nullptr, 0);
            StartServer();
            ++serverKills;
        } else {
            Control(misfortune);
            Play(buy, change);
        }
        ++kills;
        // About a third of the kills is followed by one more, for which the count starts before
        // the game does. A start that survives isn't counted, since Play then returns true.
        if (oneIn(3)) { // once more, while the game starts or right after it
            isKilledWhileStarting = true;
            kills += !Play([](Visit& game) { WaitForDeliveries(game); }, 1 + static_cast<int>(chance() % 20));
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
        Gains gained = Gains::OfPlayer();
        // Leaves what purchases have brought, to be compared with what the store was paid for.
        // Stamps come in as four times the credits plus the book.
        gained.Add(expected, -1);
        EXPECT_EQ(gained.vipPoints, paid.vipPoints);
        EXPECT_EQ(gained.payments, paid.payments);
        EXPECT_NEAR(gained.dollars, paid.dollars, 0.1);
        if (feature == ProductFeature::Revive || product->second.id == SpecialOfferHelper::Product()->ID) {
            EXPECT_EQ(IsOffered(feature), UserBasicData::Instance().BuyNumber == bought);
        }
        bought = UserBasicData::Instance().BuyNumber;
        EXPECT_EQ(4 * (gained.credits - paid.credits) + gained.stamps, paid.stamps);
        // Sets the player back to 1,762,000 without disturbing the sums: if he has 5,000,000,
        // expected falls by 3,238,000, just like the credits in the next line.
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

// Those whose time goes on while they play. They write into their books what is about to be saved.
struct KilledDiarists : KilledPayers {
    static constexpr std::uint64_t kCredits = 1'000'000'000'000;
    static constexpr std::int64_t kBet = 10'000, kWeek = 7 * 86'400; // credits, seconds

    static ActivityData OpenForever(int id, ActivityType type, const char* bundle) {
        ActivityData row;
        row.ID = id;
        row.Type = type;
        row.BundleName = bundle;
        row.StartDate = 1;
        row.EndDate = 4'000'000'000;
        return row;
    }
    // The first start among these events, with a machine whose rules he knows.
    std::unique_ptr<Visit> BeginAmong(const std::vector<ActivityData>& rows) {
        // The events have to be served and the clock set before the first start, which depends on
        // both. expected is taken after the save of a trillion credits, enough to go on betting
        // for a long run. Listeners and books come later, in Follow.
        events.emplace(rows);
        StartServer(events->name);
        Control(Clock());
        auto game = Start();
        machineName = "M1";
        UserDeviceLocalData::Instance().FirstPlayMacthineDic->emplace(machineName, machineName);
        UserDeviceLocalData::Instance().BetNumber = kBet;
        UserDeviceLocalData::Instance().Save();
        game->Save(kCredits);
        expected = Gains::OfPlayer();
        return game;
    }
    // Notes what he must have by what happens from now on.
    virtual void Follow(Visit& game) = 0;
    // At the machine, where he does this again and again, and ends each round.
    void PlayUntilKilled(int change, const std::function<void(Visit&)>& act) {
        // The loop has no end of its own: the kill ends it, or an exception, which fails the test.
        // Follow and Enter run with the count put aside, so the count covers the play itself. Each
        // turn ends the round before the next begins, so at most one round is open when the kill
        // comes.
        const auto play = [&](Visit& game) {
            const int changes = std::exchange(changesLeft, 0);
            Follow(game);
            Enter(game);
            changesLeft = changes;
            while (true) {
                act(game);
                PlayToEnd(game);
            }
        };
        Play(play, change);
    }
    // The next start, after the end of the round that was cut off.
    std::unique_ptr<Visit> ComeBack() {
        // The child's passed died with it, so the time is read back from its file; without a file
        // the old value stays. Listeners belong to a visit, so Follow is called again, and before
        // the open round is played, for that round has to get into the books.
        std::ifstream(folder + "now/passed") >> passed;
        auto game = Start();
        Follow(*game);
        if (!UserMachineData::Instance().OpenRounds->empty())
            PlayToEnd(*game);
        return game;
    }

    void SpinPastWindows(Visit& game) const { // whatever opens
        const MachineController& machine = MachineController::Instance();
        PlayUntil(game, [] { return !ScenesController::Instance().IsAsyncLoading(); });
        if (!machine.IsPlaying()) // the back key has led to the lobby
            Enter(game);
        PlayUntil(game, [&machine] {
            if (WindowManager::Instance().IsThereOpeningWindow())
                WindowManager::Instance().ClearAllWindows();
            MachineController::Instance().SpinButtonDown();
            return machine.State == MachineState::Spinning;
        });
    }

    static std::int64_t Rounds() {
        return static_cast<std::int64_t>(UserBasicData::Instance().BetsPlayed.Get()) / kBet;
    }
    // The next round brings a new level.
    static void NearLevel() {
        const UserLevelSystem& levels = UserLevelSystem::Instance();
        // Sets the experience to what the next level requires, so that one more round carries him
        // over.
        const auto need = static_cast<float>(levels.NextUserLevelConfigData().RequiredXP);
        UserBasicData::Instance().SetUserLevelData({static_cast<float>(levels.Level()), need}, /*save=*/true);
    }
    std::string Clock() const {
        // The server takes its clock as seconds ahead of the real time. The real time is
        // subtracted anew at each call, so the server stands at start + passed + 60 however long
        // the test has taken. Weeks counted from 1970 begin on a Thursday, which is why start adds
        // four days to reach a Monday.
        return R"({"clock": )" + std::to_string(start + passed + 60 - std::time(nullptr)) + "}";
    }
    // The next start is as late, and finds in the books what this line tells.
    void PassTime(Visit& game, std::int64_t seconds) {
        // The file comes before the clocks: if the kill hits while the game settles into the new
        // time, the next start already knows it.
        passed += seconds;
        std::ofstream(folder + "now/passed") << passed;
        Control(Clock());
        game.world.clock.SetUtc(game.world.clock.Utc() + 1000 * seconds);
        game.Settle();
    }
    void Write(const std::string& line) const {
        // The stream is a temporary, so the line has left the process by the end of the statement,
        // and a kill after that can't take it back. A line can thus be in the books although its
        // round was not saved; the readers have to allow for that.
        std::ofstream(folder + "now/books", std::ios::app) << line << '\n';
    }
    static void Pay(Visit& game, const std::string& product) {
        StoreManager::Instance().InitiatePurchase(product);
        game.Settle();
        if (PaymentProvider::Instance().CurrentQuestion())
            PaymentProvider::Instance().Answer(/*isAccepted=*/true);
        game.Settle();
    }

    std::optional<ServedEvents> events;
    // Seconds, from a Monday on, since missions last a week.
    std::int64_t start = (std::time(nullptr) / kWeek + 1) * kWeek + 4 * 86'400 + 3600, passed = 0;
};

// A player in the middle of a fair: a store sale, a coupon, both kinds of cash back, the boost of wins, the
// win that is paid twice, the chain of packs and machines for payers, all at once and a new run every two
// hours. He buys, plays and collects, and is killed at any moment.
//
// What he has is what he began with, what the store was paid for, and what is in his books: a line for each
// round, free pack and loss, written before it is saved. The records tell which of them count.
struct KilledFairgoers : KilledDiarists {
    static constexpr std::int64_t kRun = 3600, kStep = 900; // seconds
    static constexpr int kRuns = 99, kSpins = 1;            // a mission that never ends counts the rounds

    KilledFairgoers() {
        std::vector<ActivityData> rows;
        // Gives each kind of event 99 runs of an hour, one right after the other, from start on.
        // Ids are 100 times the type plus 1 to 99, so no two runs share one. The mission that
        // counts rounds is written into the tablet's folder before the first start. In the end all
        // eight kinds and the missions are open: nine events.
        const auto add =
            [&](ActivityType type, const char* bundle, const char* value, const char* parameter) {
                for (int run = 0; run < kRuns; ++run) {
                    ActivityData& row = rows.emplace_back();
                    row.ID = 100 * static_cast<int>(type) + 1 + run;
                    row.Type = type;
                    row.BundleName = bundle;
                    row.ActivityValue = value;
                    row.Param = parameter;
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
        bundle.Add(kSpins, MissionType::Spin, 1'000'000'000'000, 2, 11);
        bundle.Write(folder + "now/tablet");
        const auto game = BeginAmong(rows);
        EXPECT_EQ(ActivityManager::Instance().OpenedActivities().size(), 9u);
    }
    static constexpr std::uint32_t kSpecialWin = 84079641; // seed of a round

    template <class Activity>
    static Activity* Find(ActivityType type) {
        return ActivityManager::Instance().GetOpenedActivity<Activity>(type);
    }

    // --- what is his, but not yet among his credits

    static std::int64_t Shares() { // which end with their event
        const UserBasicData& player = UserBasicData::Instance();
        return static_cast<std::int64_t>(
            player.CashBackUnCollectPrize + player.PayMachineCashBackUnCollectPrize);
    }
    static std::int64_t Prizes() {
        const UserBasicData& player = UserBasicData::Instance();
        // A boost's reward may sit in the buff or in a mail, so both are counted, or it would seem
        // lost when it moves. The mail is known by its text key, which is asked once from a mail
        // made for the purpose.
        std::uint64_t prizes = player.GetWinningBoostBuff().rewardCredits;
        static const std::string boost =
            MailFactory::CreateLocalMail(LocalMailType::WinningBoostActivityMail)->MailTextKey;
        for (const MailInfor& mail : player.MailInforList.Get())
            prizes += mail.MailTextKey == boost ? mail.Bonus : 0;
        return Shares() + static_cast<std::int64_t>(prizes);
    }
    static std::int64_t Rounds() {
        // Hides the base's count, which divides the bets by their size: here the progress of the
        // mission that counts spins is the number, and 0 if it hasn't begun.
        for (const std::uint64_t value : *UserBasicData::Instance().MissionDatas) {
            if (Mission::GetMissionId(value) == kSpins)
                return static_cast<std::int64_t>(Mission::GetMissionProgress(value));
        }
        return 0;
    }

    // --- his books

    // Again whenever events have opened: they have to hear of each round and purchase first.
    void Follow(Visit& game) override {
        // Removing and adding again moves the listeners behind those of events that have opened
        // since. Order matters: an event has to change the purchase or the player's prizes first,
        // or Note and the book would see the values before it. prizes starts from the present, so
        // that earlier gains aren't booked for the next round.
        prizes = Prizes();
        auto& note = StoreManager::Instance().NotePurchaseEvent;
        note.RemoveAll(&*game.heard);
        note.Add(&*game.heard, [this](IAPData& purchase) { Note(purchase); });
        spinFollowers.bookRound.RemoveAll(&*game.heard);
        spinFollowers.bookRound.Add(&*game.heard, [this](const BookedRound& round) {
            const auto buff = UserBasicData::Instance().GetDoubleSpecialWinBuff();
            // The difference to the last look is what this round has added to the prizes; exchange
            // keeps the new value for the next one. The end time of the double win is written when
            // it has been used up, and 0 otherwise, so that it names the buff by which a win was
            // doubled.
            const std::int64_t now = Prizes(), earned = now - std::exchange(prizes, now);
            std::ostringstream line;
            line << "round " << Rounds() << ' ' << round.win << ' ' << round.bet << ' ' << earned << ' '
                 << (buff && !buff->Valid ? buff->EndTime : 0);
            Write(line.str());
        });
    }
    // Credits by all that has happened so far.
    std::int64_t Booked() {
        struct Round {
            std::int64_t win = 0, bet = 0, earned = 0, doubled = 0;
        };
        // A round may have several lines, and the last one counts, as its number is the key. A
        // buff doubles one win: the first round that names its end time gets the double. A win of
        // 30,000 for 10,000, doubled and with 500 added to the prizes, gives 60,000 - 10,000 + 500
        // = 50,500. Packs add their credits, and losses come as negative numbers.
        std::map<std::int64_t, Round> rounds; // one that was cut off is played again
        std::set<std::int64_t> doubled;       // days
        std::int64_t credits = 0;
        std::ifstream lines(folder + "now/books");
        std::string kind;
        for (std::int64_t number = 0; lines >> kind >> number;) {
            if (kind == "round") {
                Round& round = rounds[number];
                lines >> round.win >> round.bet >> round.earned >> round.doubled;
            } else {
                credits += number;
            }
        }
        EXPECT_EQ(rounds.empty() ? 0 : rounds.rbegin()->first, Rounds());
        for (const auto& [number, round] : rounds) {
            const bool isDoubled = round.doubled != 0 && doubled.insert(round.doubled).second;
            credits += round.win * (isDoubled ? 2 : 1) - round.bet + round.earned;
        }
        counts = {static_cast<int>(rounds.size()), static_cast<int>(doubled.size())};
        return credits;
    }

    // --- what he does

    void Collect() {
        // Moves both cash backs to the credits. The new sum of prizes must be read at once:
        // otherwise the next round would book the collected amount as a loss.
        CashBackActivity::Collect();
        Find<PayMachineCashBackActivity>(ActivityType::CashbackOpenMachine)->CollectPrize();
        prizes = Prizes();
    }
    void TakePack(Visit& game) {
        auto& chain = *Find<ChargeActivity>(ActivityType::Charge);
        const int pack = ChargeActivity::CurCount();
        // A pack that costs money goes through the store and Note. A free one has no payment that
        // would tell of it, so its number and credits are written down first and booked
        // afterwards, by BookPack.
        if (!ChargeActivity::CanBuy())
            return;
        if (!chain.IsFree(pack)) {
            Pay(game, chain.GetProductId(pack));
            return;
        }
        std::ofstream(folder + "now/pack") << pack << ' ' << chain.GetCredits(pack);
        chain.StartPurchase(pack);
        BookPack();
    }
    // A free one, if it was saved.
    void BookPack() {
        int pack = 0;
        std::int64_t credits = 0;
        // The count of packs in the record has gone beyond the noted one if the pack was saved;
        // just then it gets into the books. Opening the file again empties it, so a second call
        // finds nothing. It runs right after the pack and, in case the kill came in between, after
        // the next start.
        if (std::ifstream(folder + "now/pack") >> pack >> credits && ChargeActivity::CurCount() > pack)
            Write("pack " + std::to_string(credits));
        std::ofstream(folder + "now/pack").flush();
    }
    // A quarter of an hour. With the run goes what he has not collected.
    void Wait(Visit& game) {
        // 900 seconds are a quarter of a run, so one wait in four crosses into the next, where the
        // divisions differ, such as 2700 / 3600 = 0 and 3600 / 3600 = 1. Cash back that wasn't
        // collected ends with its run, so the loss is booked before the time moves.
        if ((passed + kStep) / kRun != passed / kRun) {
            Write("lost " + std::to_string(-Shares()));
            prizes -= Shares();
        }
        PassTime(game, kStep);
        // The sale of the present run has to be there before Follow puts its listeners behind
        // those of the new events.
        PlayUntil(game, [&] {
            const auto* sale = Find<ActivityBase>(ActivityType::Discount);
            return sale && sale->ActivityData.StartDate == start + passed / kRun * kRun;
        });
        Follow(game);
    }

    std::int64_t prizes = 0; // when he last looked
    struct {
        int rounds = 0, doubled = 0;
    } counts;
};

TEST_F(KilledFairgoers, HaveWhatTheirBooksSay) {
    std::mt19937 chance(static_cast<std::uint32_t>(TimesOr("SEED", 7)));
    const int wanted = TimesOr("KILLS_AT_THE_FAIR", 2);
    for (int kills = 0; kills < wanted && !HasFailure();) {
        // Up to 150 changes let him play some rounds before he dies. mood has its own seed, drawn
        // from chance: the child draws from its own copy, and the parent's series goes on the same
        // however far the child got.
        const int change = 1 + static_cast<int>(chance() % 150);
        std::mt19937 mood(chance());
        const auto act = [&](Visit& game) {
            const bool isSpinning = mood() % 3 != 0;
            if (mood() % 4 == 0)
                MachineController::Instance().CoreMachine()->SetSeed(kSpecialWin);
            if (isSpinning)
                Spin(game);
            switch (mood() % 8) {
            case 0:
                Collect();
                break;
            case 1:
                TakePack(game);
                break;
            case 2:
                if (DiscountManager& coupons = DiscountManager::Instance(); mood() % 2 == 0)
                    coupons.EnterBigStore(coupons.GetEventDiscountId());
                Pay(game, std::to_string(1 + mood() % 6));
                break;
            case 3:
                Pay(game, Find<CashBackActivity>(ActivityType::CashBack)->ProductId());
                break;
            case 4:
                Wait(game);
                break;
            default: // he only plays
                break;
            }
        };
        const testing::ScopedTrace trace(
            __FILE__, __LINE__, "kill " + std::to_string(kills) + " at change " + std::to_string(change));
        PlayUntilKilled(change, act);
        ++kills;
        const auto game = ComeBack();
        // ComeBack has finished the round; now a free pack that was saved just before the kill is
        // booked, and open purchases are delivered. Only then do the sums hold: credits and prizes
        // together, less the books, are what was paid for.
        BookPack();
        WaitForDeliveries(*game);
        const Gains paid = Paid();
        Gains gained = Gains::OfPlayer();
        gained.Add(expected, -1);
        gained.credits += Prizes() - Booked();
        EXPECT_EQ(gained.payments, paid.payments);
        EXPECT_EQ(4 * (gained.credits - paid.credits) + gained.stamps, paid.stamps);
        if (HasFailure() || (kills >= wanted && wanted > 2))
            std::printf(
                "%d kills, %d rounds, %d wins paid twice, %lld payments, %lld runs of each event\n",
                kills,
                counts.rounds,
                counts.doubled,
                static_cast<long long>(paid.payments),
                static_cast<long long>(passed / kRun + 1));
    }
}

// What events hold for him comes along, and is collected once.
TEST_F(KilledFairgoers, GoOnWithASecondDeviceInTheMiddle) {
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
    const auto play = [&](Visit& game) {
        UserDeviceLocalData::Instance().FirstPlayMacthineDic->emplace(machineName, machineName);
        Enter(game);
        MachineController::Instance().CoreMachine()->SetSeed(kSpecialWin);
        Spin(game);
        PlayToEnd(game);
        UserDataHelper::Instance().SaveUserDataToServer(/*isForceUpload=*/false);
        game.Settle();
    };
    Json before;
    {
        const auto game = Start("phone");
        Pay(*game, "4");
        Pay(*game, Find<CashBackActivity>(ActivityType::CashBack)->ProductId());
        TakePack(*game);
        play(*game);
        EXPECT_GT(Shares(), 0);
        before = held();
    }
    {
        const auto game = Start();
        game->LogIn();
        EXPECT_EQ(game->Id(), ann);
        EXPECT_EQ(held(), before);
        // Collecting on the second device must add the shares exactly once. The pack taken here
        // gives a count of 2, because the first was taken on the phone; a count of 1 would mean
        // that it could be had again.
        const std::uint64_t credits = game->Credits() + static_cast<std::uint64_t>(Shares());
        Collect();
        EXPECT_EQ(game->Credits(), credits);
        TakePack(*game);
        EXPECT_EQ(ChargeActivity::CurCount(), 2);
        play(*game);
        before = held();
    }
    const auto game = Start("phone");
    EXPECT_EQ(held(), before);
}

// A player who plays missions from week to week and from season to season. He collects what is done, and buys
// the pass and its levels at any time: also between two seasons, or when he has the pass. He is killed at any
// moment, at midnight and at the end of a season, too.
//
// Each round counts once, each mission and each reward is paid once, and each payment brings what it is for.
struct KilledCollectors : KilledDiarists {
    static constexpr std::int64_t kStep = 6 * 3600;                // seconds
    static constexpr int kSeasons = 200, kSeason = 7, kPause = 2;  // steps; it begins with the pause
    static constexpr int kTargets = 10, kChest = 20, kScore = 100; // for each level
    static constexpr int kMissions = 99;                           // of a chain
    static constexpr std::int64_t kReward = 7, kChestLevel = 1000; // credits
    static constexpr int kCounters[] = {6001, 6002, 6003};         // missions that never end

    KilledCollectors() {
        // start was a Monday at one o'clock; 2 * 6 - 3 = 9 hours less make it Sunday at four in
        // the afternoon, and the first season opens 12 hours later.
        start -= kPause * kStep - kStep / 2; // the Sunday before
        std::vector<ActivityData> rows = {OpenForever(1, ActivityType::NewMission, "new_mission1")};
        MissionBundle bundle;
        bundle.stage.CostReturnRatio = 0.1f;
        // A season takes seven steps of six hours, two of pause and five open. Season 0 runs from
        // hour 12 to one second before hour 42, so no two seasons overlap. Its ten targets lie 100
        // points apart, and their ids come from the season's: event 100 has targets 10001 to
        // 10010.
        for (int season = 0; season < kSeasons; ++season) {
            ActivityData& row = rows.emplace_back();
            row.ID = 100 + season;
            row.Type = ActivityType::Pass;
            row.StartDate = start + (season * kSeason + kPause) * kStep;
            row.EndDate = start + (season + 1) * kSeason * kStep - 1;
            NewMissionGroupData& group = bundle.groups.emplace_back();
            group.Group = row.ID;
            group.FreshType = MissionFreshType::Pass;
            group.FreshParam = std::to_string(row.ID);
            for (int place = 1; place <= kTargets; ++place) {
                NewMissionTargetData& target = bundle.targets.emplace_back();
                target.ID = 100 * row.ID + place;
                target.Group = row.ID;
                target.Score = kScore * place;
                target.Distance = place;
                target.Reward = target.ExpensiveReward = 101;
                target.ExpansiveLevel = 1;
            }
        }
        bundle.chest.resize(kChest + 1);
        for (int level = 0; level <= kChest; ++level) {
            bundle.chest[level].Level = level;
            bundle.chest[level].Score = kScore * level;
            bundle.chest[level].Credits = kChestLevel * level;
        }
        // Each mission gives one point of score and 100 for the pass, which is one level. So
        // scores count missions, and levels count missions and bought levels; the checks rest on
        // that.
        const auto add = [&](int id, MissionType type, std::int64_t target, int group, int chain) {
            NewMissionData& mission = bundle.Add(id, type, target, group, chain);
            mission.Credits = kReward;
            mission.MissionScore = 1;
            mission.PassScore = kScore;
        };
        // A week has five of the ten weekly chains, and the next week the others.
        for (int chain = 1; chain <= 14; ++chain) {
            // Chains 1 to 7 ask for one spin a day, 8 to 14 for two in a week. With 99 missions a
            // chain lasts for many rounds, and ids of 100 * chain + place don't collide, since
            // place stays below 100.
            const bool isDaily = chain <= 7;
            for (int place = 0; place < kMissions; ++place)
                add(100 * chain + place, MissionType::Spin, isDaily ? 1 : 2, isDaily ? 1 : 2, chain);
        }
        constexpr std::int64_t kNever = 1'000'000'000'000;
        add(kCounters[0], MissionType::Spin, kNever, 2, 15);
        add(kCounters[1], MissionType::CostBet, kNever, 2, 16);
        add(kCounters[2], MissionType::WinAmount, kNever, 2, 17);
        for (const char* place : {"tablet", "phone"})
            bundle.Write(folder + "now/" + place);
        const auto game = BeginAmong(rows);
        EXPECT_TRUE(MissionManager::Instance().Inited());
    }

    bool IsSeasonOpen(std::int64_t time) const { return time / kStep % kSeason >= kPause; }
    // Day 3 after the first of January 1970 was a Sunday, and 3 + 4 = 7 starts a new week in the
    // division.
    std::int64_t Week(std::int64_t time) const { return (start + time + 4 * 86'400) / kWeek; } // from Sunday

    // What the player's record tells only until the next week or season begins.
    struct Results {
        std::int64_t daily = 0, weekly = 0; // missions
        std::int64_t levels = 0, passes = 0, rewards = 0, chest = 0;

        static Results OfWeek() {
            const MissionManager& missions = MissionManager::Instance();
            return {
                static_cast<std::int64_t>(missions.GetScore(MissionFreshType::Daily)),
                static_cast<std::int64_t>(missions.GetScore(MissionFreshType::Weekly))};
        }
        static Results OfSeason() {
            const UserBasicData& player = UserBasicData::Instance();
            Results results;
            // With 13 levels and the pass, 3 lie beyond the ten targets and the chest holds 3,000;
            // it stops at 20 levels, so 35 levels give 20,000. Without the pass passes is 0 and so
            // is the chest. Rewards are counted in both lists, the plain one and the one that
            // needs the pass.
            results.levels =
                static_cast<std::int64_t>(MissionManager::Instance().GetScore(MissionFreshType::Pass)) /
                kScore;
            results.passes = player.PassLevel;
            results.rewards =
                std::ssize(player.MissionTargets.Get()) + std::ssize(player.ExpansiveMissionTargets.Get());
            results.chest =
                results.passes * kChestLevel * std::clamp<std::int64_t>(results.levels - kTargets, 0, kChest);
            return results;
        }
        Results& Add(const Results& other) {
            daily += other.daily;
            weekly += other.weekly;
            levels += other.levels;
            passes += other.passes;
            rewards += other.rewards;
            chest += other.chest;
            return *this;
        }
    };
    // Into the books, before the record forgets them.
    void Keep(const Results& results) const {
        std::ostringstream line;
        line << "over " << results.daily << ' ' << results.weekly << ' ' << results.levels << ' '
             << results.passes << ' ' << results.rewards << ' ' << results.chest;
        Write(line.str());
    }

    // --- what he does

    void Follow(Visit& game) override {
        // The game learns of a season's begin or end some frames after the clock has moved, so it
        // waits until both agree. The sum of all bets names the round in the books, and the week
        // stands beside it, because the missions that count this week are compared with this
        // week's rounds only.
        PlayUntil(game, [this] { return PassManager::Instance().IsPassOpen() == IsSeasonOpen(passed); });
        StoreManager::Instance().NotePurchaseEvent.Add(
            &*game.heard, [this](IAPData& purchase) { Note(purchase); });
        spinFollowers.bookRound.Add(&*game.heard, [this](const BookedRound& round) {
            std::ostringstream line;
            line << "round " << UserBasicData::Instance().BetsPlayed << ' ' << Week(passed) << ' '
                 << round.win;
            Write(line.str());
        });
    }
    void Wait(Visit& game) {
        const std::int64_t next = passed + kStep;
        // What the next step will wipe out of the record is booked first. The weekly scores go
        // when a new week begins, the season's results when the next season opens, not when the
        // old one ends: during the pause they are still there and count through the record.
        if (Week(next) != Week(passed))
            Keep(Results::OfWeek());
        if (IsSeasonOpen(next) && !IsSeasonOpen(passed))
            Keep(Results::OfSeason());
        PassTime(game, kStep);
        PlayUntil(game, [this] { return PassManager::Instance().IsPassOpen() == IsSeasonOpen(passed); });
    }
    // All that is done. Between seasons he waits for the next one, which has its score.
    static void CollectMissions() {
        // Asks for the season again before each mission, since without one the mission's 100
        // points would have no pass to go to, and levels would no longer equal missions plus
        // bought levels. Missions that aren't done are tried as well and must bring nothing.
        MissionManager& missions = MissionManager::Instance();
        for (const MissionFreshType type : {MissionFreshType::Daily, MissionFreshType::Weekly}) {
            for (const Mission* mission : missions.GetMissionListByType(type)) {
                if (PassManager::Instance().IsPassOpen())
                    missions.TryCollectMissionReward(mission->GetId());
            }
        }
    }
    static void CollectRewards() {
        const MissionGroup* season = MissionManager::Instance().GetGroupByType(MissionFreshType::Pass);
        // Tries both rewards of each target, the free one and the one for owners of the pass,
        // whether they are reached or not; those that can't be had or are taken already must bring
        // nothing. Without a season the list stays empty.
        std::vector<MissionTargetRewardData> all;
        for (const NewMissionTargetData* target :
             season ? season->MissionTargets() : std::vector<const NewMissionTargetData*>()) {
            all.push_back({target, false});
            all.push_back({target, true});
        }
        MissionManager::Instance().CollectTargets(all);
    }

    // --- what he must have

    // What nobody can grant him now waits for the next season.
    static bool MustWait(const IAPCatalogData& row) {
        // A second pass in one season, or a level when no further target is left, can't be granted
        // now, and in the pause neither can. The store has been paid, so such a purchase stays
        // open until it can be granted.
        const PassManager& pass = PassManager::Instance();
        return !pass.IsPassOpen() ||
            (row.Title.starts_with("PassBuy") ? pass.HasPass() : pass.GetNextExtraTargetLevel() < 0);
    }
    struct Books {
        struct Round {
            std::int64_t week = 0, win = 0;
        };
        std::map<std::uint64_t, Round> rounds; // by all bets so far: one that was cut off is played again
        // Begins with what the record tells now; ReadBooks adds the lines of ended weeks and
        // seasons, so together they cover the time from the start.
        Results results = Results::OfWeek().Add(Results::OfSeason());
    };
    Books ReadBooks() const {
        Books books;
        std::ifstream lines(folder + "now/books");
        std::string kind;
        while (lines >> kind) {
            if (kind == "round") {
                std::uint64_t bets = 0;
                lines >> bets;
                lines >> books.rounds[bets].week >> books.rounds[bets].win;
            } else {
                Results over;
                lines >> over.daily >> over.weekly >> over.levels >> over.passes >> over.rewards >>
                    over.chest;
                books.results.Add(over);
            }
        }
        return books;
    }
    static std::int64_t CreditsOf(const Results& results) {
        const MissionManager& missions = MissionManager::Instance();
        // A daily mission pays 7 and a tenth of its cost: one spin for 10,000, so 1,007. A weekly
        // one pays 7. The targets have the same reward, so the first one of the first season gives
        // the price for each.
        const NewMissionTargetData& target = *missions.GetGroupOfEvent(100)->MissionTargets().front();
        const std::int64_t reward = missions.GetRewardByTarget(target, false, false).front().RewardValue;
        constexpr std::int64_t kShare = kBet / 10; // comes back with each daily mission, which is one round
        return results.daily * (kReward + kShare) + results.weekly * kReward + results.rewards * reward;
    }
    void ExpectWhatIsHis(Visit& game) {
        for (int i = 0; i < 2; ++i) { // which grants what was paid, and closes what was granted
            LeaveAndComeBack(game);
            game.Settle();
        }
        const auto& [rounds, results] = ReadBooks();
        const UserBasicData& player = UserBasicData::Instance();
        EXPECT_EQ(rounds.size() * kBet, player.BetsPlayed);
        std::int64_t earned = CreditsOf(results);
        std::uint64_t counted[3] = {}; // this week
        // Each round costs 10,000 and brings its win. Those of the present week are also counted
        // by number, bets and wins, to be compared with the three missions that never end. These
        // are weekly as well, so one may not be among the present missions and is then left out.
        for (const auto& [bets, round] : rounds) {
            earned += round.win - kBet;
            if (round.week == Week(passed)) {
                counted[0] += 1;
                counted[1] += kBet;
                counted[2] += static_cast<std::uint64_t>(round.win);
            }
        }
        for (int i = 0; i < 3; ++i) {
            if (const Mission* counter = MissionManager::Instance().GetMissionById(kCounters[i])) {
                EXPECT_EQ(counter->GetProgress(), counted[i]) << kCounters[i];
            }
        }

        std::int64_t levels = 0, passes = 0;
        // An open payment is right only if it has to wait. Closed ones must have had their effect
        // exactly once: one level for each level bought, one pass for each pass.
        for (const PaidProduct& payment : Payments()) {
            EXPECT_TRUE(payment.isClosed || MustWait(payment.row)) << payment.row.Title;
            levels += payment.isClosed && payment.row.Title == "PassLevel1";
            passes += payment.isClosed && payment.row.Title == "PassBuy1";
        }
        // Each level comes from one mission or one purchase, over all seasons. A mission whose
        // points were lost, or a purchase that counted twice, shows as a difference of one.
        EXPECT_EQ(results.levels, results.daily + results.weekly + levels);
        EXPECT_EQ(results.passes, passes);
        std::int64_t mailed = 0;
        for (const MailInfor& mail : player.MailInforList.Get())
            mailed += mail.MailTextKey == "pass_final_reward" ? static_cast<std::int64_t>(mail.Bonus) : 0;
        // The chest goes out by mail when its season is settled. Until then the results contain a
        // chest that can't be in the mails yet, so it is subtracted.
        const bool isSettled = player.PassActivityId == 0; // else the chest of this season is still to come
        EXPECT_EQ(mailed, results.chest - (isSettled ? 0 : Results::OfSeason().chest));

        const Gains paid = Paid(/*isWaitingToo=*/false);
        Gains gained = Gains::OfPlayer();
        gained.Add(expected, -1);
        EXPECT_EQ(gained.payments, paid.payments);
        EXPECT_EQ(gained.vipPoints, paid.vipPoints);
        EXPECT_EQ(4 * (gained.credits - earned - paid.credits) + gained.stamps, paid.stamps);
        counts = {std::ssize(rounds), results};
    }

    struct {
        std::int64_t rounds = 0;
        Results results;
    } counts;
};

// In the end nothing waits any more.
TEST_F(KilledCollectors, HaveWhatTheyHaveEarnedAndPaidFor) {
    std::mt19937 chance(static_cast<std::uint32_t>(TimesOr("SEED", 7)));
    const int wanted = TimesOr("KILLS_IN_SEASONS", 3);
    for (int kills = 0; kills < wanted && !HasFailure(); ++kills) {
        const int change = 1 + static_cast<int>(chance() % 150);
        const char* misfortune = kMisfortunes[chance() % std::size(kMisfortunes)];
        std::mt19937 mood(chance());
        const auto act = [&](Visit& game) {
            if (mood() % 4 != 0)
                Spin(game);
            switch (mood() % 8) {
            case 0:
            case 1:
                CollectMissions();
                break;
            case 2:
                CollectRewards();
                break;
            case 3:
                Pay(game, "50"); // a pass
                break;
            case 4:
                Pay(game, "55"); // a level
                break;
            case 5:
                Wait(game);
                break;
            default: // he only plays
                break;
            }
        };
        const testing::ScopedTrace trace(
            __FILE__,
            __LINE__,
            "kill " + std::to_string(kills) + " at change " + std::to_string(change) + " with " + misfortune);
        Control(misfortune);
        PlayUntilKilled(change, act);
        Control(kNoMisfortune);
        const auto game = ComeBack();
        ExpectWhatIsHis(*game);
    }
    const auto game = Start();
    Follow(*game);
    // A pass that was bought too often needs a season of its own, so open payments may be granted
    // one season after another. The game is no longer killed; up to 20 seasons of seven steps are
    // played, with the full check after each step.
    const auto isWaiting = [this] {
        return std::ranges::any_of(Payments(), std::not_fn(&PaidProduct::isClosed));
    };
    for (int i = 0; i < 20 * kSeason && isWaiting() && !HasFailure(); ++i) {
        Wait(*game);
        ExpectWhatIsHis(*game);
    }
    EXPECT_FALSE(isWaiting());
    if (HasFailure() || wanted > 3) {
        const Results& all = counts.results;
        std::printf(
            "%d kills, %lld rounds, %lld daily and %lld weekly missions, %lld rewards of seasons, %lld passes\n",
            wanted,
            static_cast<long long>(counts.rounds),
            static_cast<long long>(all.daily),
            static_cast<long long>(all.weekly),
            static_cast<long long>(all.rewards),
            static_cast<long long>(all.passes));
    }
}

// The week's missions, the scores, the season and its pass come along, and nothing is paid twice.
TEST_F(KilledCollectors, GoOnWithASecondDeviceInTheMiddle) {
    const auto held = [](const Visit& game) {
        const Json state = Json::parse(game.world.status.ToJson());
        Json held;
        for (const char* key :
             {"credits", "missions", "dailyScore", "weeklyScore", "season", "passScore", "passLevel"})
            held[key] = state.at(key);
        held["rewards"] = Results::OfSeason().rewards;
        return held;
    };
    const auto play = [&](Visit& game) {
        UserDeviceLocalData::Instance().FirstPlayMacthineDic->emplace(machineName, machineName);
        for (int round = 0; round < 3; ++round) {
            Spin(game);
            PlayToEnd(game);
            CollectMissions();
        }
        CollectRewards();
        // The second collection right after the first has to change nothing, neither credits nor
        // scores. What is returned is the state that the other device must show after it has got
        // the server's copy.
        const Json before = held(game);
        CollectMissions();
        CollectRewards();
        EXPECT_EQ(held(game), before);
        UserDataHelper::Instance().SaveUserDataToServer(/*isForceUpload=*/false);
        game.Settle();
        return before;
    };
    passed = kPause * kStep;
    Control(Clock());
    Json before;
    {
        const auto game = Start("phone");
        Follow(*game);
        Pay(*game, "50");
        EXPECT_TRUE(PassManager::Instance().HasPass());
        before = play(*game);
        EXPECT_GT(Results::OfSeason().rewards, 0);
    }
    {
        const auto game = Start();
        game->LogIn();
        EXPECT_EQ(game->Id(), ann);
        Follow(*game);
        EXPECT_EQ(held(*game), before);
        EXPECT_FALSE(PassManager::Instance().StartBuyPass(1));
        before = play(*game);
    }
    const auto game = Start("phone");
    Follow(*game);
    EXPECT_EQ(held(*game), before);
}

// A player with two albums of cards. He spins, also into new levels, buys, reveals, and spends what the
// season has brought him at the claw machine, at the wheel and on wild cards. He is killed at any moment.
//
// Each package has a card and a golden card, of one star each, and so brings a turn of the wheel; the wheel's
// own have one card. Rounds, levels and purchases tell how many packages there must be, and credits how often
// he was at the claw machine, which adds one. The cards beyond those came from the wheel, whose turns must
// agree.
struct KilledCardPlayers : KilledDiarists {
    static constexpr std::int64_t kClaw = 13, kOlderCard = 1000; // credits
    static constexpr int kGroups = 3, kCards = 3 * kGroups, kStars = 3, kWildCards = 500, kChallenge = 7;
    static constexpr int kLevel = 300; // rewards grow no more
    static constexpr const char* kProduct = "4";
    static constexpr int kSpins = 1, kWins = 2; // missions that never end

    KilledCardPlayers() {
        MissionBundle missions;
        missions.Add(kSpins, MissionType::Spin, 1'000'000'000'000, 2, 11);
        missions.Add(kWins, MissionType::WinAmount, 1'000'000'000'000, 2, 12);
        missions.Write(folder + "now/tablet");
        WriteSeason();
        // changeContent is a plain function pointer, so this lambda captures nothing and builds
        // its tables from constants. It is called at each start, also in the child. The weights
        // give the older album its card for each round, and the four rewards are packages 1 to 4
        // of the season.
        changeContent = [] {
            std::vector<RewardsData> packages(4);
            for (int i = 0; i < 4; ++i) {
                packages[i].Id = packages[i].RewardValue = i + 1;
                packages[i].RewardType = RewardType::CollectCardPackage;
                packages[i].RewardParam = std::to_string(i + 1);
            }
            // Every round brings a card with one star for the older album.
            const std::string weights = TableOf<CardWeightByBetData>({{0, "0,1", "0,1", "0,1", "0,1"}});
            AssetManager::Instance().AddBundle(engine::Bundle::Open(
                "cards",
                engine::Bundle::Pack(
                    {{"Excels/Game/GameSetting_Rewards.tsv", TableOf(packages)},
                     {"Excels/Game/GameSetting_CardWeightByBet.tsv", weights}})));
        };
        const auto game = BeginAmong(
            {OpenForever(1, ActivityType::NewMission, "new_mission1"),
             OpenForever(2, ActivityType::CardSeason, "season")});
        UserBasicData& player = UserBasicData::Instance();
        CardSysSeasonUserData cards;
        // Given at once, so that he can use one whenever he likes; the number left then tells how
        // many he has used.
        cards.normalWildCards.assign(kWildCards, 4'000'000'000);
        player.CardSysSeasonDataBytes = CardSysSeasonUserDataManager::Encode(cards);
        player.SetUserLevelData({kLevel, 0}, /*save=*/true);
    }
    void WriteSeason() const {
        std::vector<ZvsCardData> cards(kCards);
        // Nine cards in three groups; the third of each group, with i % 3 == 2, is golden, the
        // others normal. All have one star, so a card that he has already is worth one star.
        for (int i = 0; i < kCards; ++i) {
            cards[i].Id = i + 1;
            cards[i].Group = i / 3 + 1;
            cards[i].Rarity = cards[i].SpinValue = cards[i].PackageIndex = i % 3 == 2;
            cards[i].StarValue = cards[i].Weight = cards[i].Level = 1;
        }
        std::vector<ZvsCardGroupData> groups(kGroups);
        for (int i = 0; i < kGroups; ++i) {
            groups[i].Id = i + 1;
            groups[i].FinishRewards = 100 * groups[i].Id;
        }
        // Three stars buy a turn at the claw machine, which pays 13 credits and one of the rewards
        // 1 and 2, both packages with a normal and a golden card. The wheel gives reward 3 or 4,
        // packages with one normal card. These fixed sizes let the check count packages and cards
        // backwards.
        std::vector<InfinityMachineData> claw(1);
        claw[0].StarCost = kStars;
        claw[0].Rewards = kClaw;
        claw[0].ExtraId = {1, 2};
        std::vector<FranticSpinData> wheel(1);
        wheel[0].Id = wheel[0].Weight = 1;
        wheel[0].RewardIds = "3;4";
        const std::string sheet = "Excels/Activities/ActivitiesSetting_";
        engine::ReplaceFile(
            folder + "now/tablet/ActivityAsset/season",
            engine::Bundle::Pack(
                {{sheet + "ZvsCard.tsv", TableOf(cards)},
                 {sheet + "ZvsCardGroup.tsv", TableOf(groups)},
                 {sheet + "InfinityMachine.tsv", TableOf(claw)},
                 {sheet + "FranticSpin.tsv", TableOf(wheel)},
                 {"CardPackageConfig.txt", R"({
                     "card_package_config": [
                         {"id": 1, "value": 1, "level": 5, "ignore": 1, "card_weights": [[1], [0, 1]]},
                         {"id": 2, "value": 20000, "level": 1, "card_weights": [[1], [0, 1]]},
                         {"id": 3, "value": 1, "level": 3, "ignore": 1, "card_weights": [[1]]},
                         {"id": 4, "value": 1, "level": 4, "ignore": 1, "card_weights": [[1]]}],
                     "frenzy_challenge_rewards": [{"collect_count": 2, "freespin_times": 7}],
                     "rewards": 5000, "factors": [1], "least_spin_times": 1, "get_package_possibility": 100,
                     "extra_reward_infos": [{"id": 1, "reward_id": 1, "weight": 1},
                                            {"id": 2, "reward_id": 2, "weight": 1}],
                     "store_reward_infos": [{"iap_id": 4, "package_id": 1}],
                     "level_up_reward_infos": [{"priority": 1, "level_target": 1, "package_id": 2}]})"}}));
    }

    // --- what he does

    void Follow(Visit& game) override {
        PlayUntil(game, [] { return CardSeasonActivity::Opened() != nullptr; });
        StoreManager::Instance().NotePurchaseEvent.Add(
            &*game.heard, [this](IAPData& purchase) { Note(purchase); });
    }
    static void UseWildCard(unsigned chance) {
        // Card 3 * group + 1 is the first of its group and a normal one: 1, 4 or 7.
        const int group = static_cast<int>(chance % kGroups);
        CardSeasonActivity::Opened()->UseWildCard(ZvsCardRarity::Normal, 3 * group + 1);
    }

    // --- what he must have

    void ExpectWhatIsHis() {
        const UserBasicData& player = UserBasicData::Instance();
        const CardSysSeasonUserData& season = CardSeasonActivity::Opened()->SeasonUserData();
        const CollectCardManager& album = CollectCardManager::Instance();
        const CardSysConfig& config = CardSysConfig::Instance();
        std::int64_t rounds = 0, wins = 0;
        for (const std::uint64_t mission : player.MissionDatas.Get())
            (Mission::GetMissionId(mission) == kSpins ? rounds : wins) =
                static_cast<std::int64_t>(Mission::GetMissionProgress(mission));
        EXPECT_EQ(rounds * kBet, player.BetsPlayed);

        const Gains paid = Paid();
        Gains gained = Gains::OfPlayer();
        gained.Add(expected, -1);
        EXPECT_EQ(gained.payments, paid.payments);
        const UserLevelSystem& levels = UserLevelSystem::Instance();
        // Adds up the sources of credits that can be counted, so that the claw machine remains.
        // The older album pays 1,000 for a card that he has already: of 10 rounds with 2 cards
        // still hidden and 5 in the album, 3 were such cards. Finished albums and groups pay their
        // prizes, groups once in each album.
        std::int64_t earned = wins - rounds * kBet;
        for (const LevelConfigData& level : levels.GetConfigsByLevelRange(kLevel, levels.Level()))
            earned += level.LevelUpBonusCredits;
        earned += kOlderCard * (rounds - album.GetNeedRevealCardNumber() - album.GetTotalCollectCount());
        earned += season.cycle * static_cast<std::int64_t>(config.GetFinalPrize());
        for (int group = 1; group <= kGroups; ++group)
            earned += (season.cycle + CardSeasonActivity::Opened()->IsGroupComplete(group)) *
                static_cast<std::int64_t>(config.GetCardGroupRewardsById(group));
        // What is left must come from the claw machine, 13 credits at a time, multiplied by 4
        // because of the stamps. So rest has to be a multiple of 52, and 156 means three turns. A
        // sum lost or paid twice elsewhere leaves a remainder unless it is a multiple of 13
        // itself.
        const std::int64_t rest = 4 * (gained.credits - earned - paid.credits) + gained.stamps - paid.stamps;
        const std::int64_t claw = rest / (4 * kClaw);
        EXPECT_EQ(rest, claw * 4 * kClaw);
        // The numbers in counts may only grow from one check to the next: a start that fell back
        // to an older state would show fewer.
        EXPECT_GE(claw, counts.claw);

        // Packages come from bets, one for each 20,000, from levels, purchases and the claw
        // machine. Of 5 rounds, 50,000 in bets with 10,000 still waiting in betAmountValue make 2.
        const std::int64_t packages =
            (rounds * kBet - static_cast<std::int64_t>(season.betAmountValue)) / 20'000 + levels.Level() -
            kLevel + paid.payments + claw;
        const std::int64_t wild = kWildCards - std::ssize(season.normalWildCards);
        // A card he got is either in the album, in an album that was finished, or turned into a
        // star that is still there or was spent, three at a time. Wild cards fill the album
        // without having come from a package and are subtracted. Two cards belong to each package;
        // those beyond came from the wheel, one for each turn.
        const std::int64_t cards = std::ssize(season.collectedCards) + season.cycle * kCards +
            season.starCount + claw * kStars - wild;
        const std::int64_t turns = cards - 2 * packages;
        EXPECT_GE(turns, counts.turns);
        const auto golden = CardSeasonActivity::Opened()->GetCollectedCardIds(false, true).size();
        // The wheel's turns must agree from the other side: one for each package and 7 for each
        // challenge, less those used. A challenge is met with two golden cards, once in each
        // album, and doesn't count while its reward hasn't been collected.
        const std::int64_t challenges =
            season.cycle + (golden >= 2) - std::ssize(season.preCollectedFrenzyChallenges);
        EXPECT_EQ(season.franticSpin, packages + challenges * kChallenge - turns);
        counts = {rounds, claw, turns, wild, season.cycle};
    }

    struct {
        std::int64_t rounds = 0, claw = 0, turns = 0, wild = 0, albums = 0;
    } counts;
};

TEST_F(KilledCardPlayers, HaveEachCardStarAndTurnOnce) {
    std::mt19937 chance(static_cast<std::uint32_t>(TimesOr("SEED", 7)));
    const int wanted = TimesOr("KILLS_AMONG_CARDS", 3);
    for (int kills = 0; kills < wanted && !HasFailure();) {
        const int change = 1 + static_cast<int>(chance() % 150);
        std::mt19937 mood(chance());
        const auto act = [&](Visit& game) {
            CardSeasonActivity& season = *CardSeasonActivity::Opened();
            if (mood() % 4 == 0)
                NearLevel();
            if (mood() % 3 != 0)
                SpinPastWindows(game);
            switch (mood() % 8) {
            case 0:
                CollectCardManager::Instance().RevelCard();
                break;
            case 1:
                season.TestRefreshClawMachine();
                season.ConsumeStar(0);
                break;
            case 2:
                season.GetFranticSpinResult();
                break;
            case 3:
                season.GetAllFranticSpinResults();
                break;
            case 4:
                UseWildCard(mood());
                break;
            case 5:
                season.CollectFrenzyChallenges();
                break;
            case 6:
                Pay(game, kProduct);
                break;
            default: // he only plays
                break;
            }
        };
        const testing::ScopedTrace trace(
            __FILE__, __LINE__, "kill " + std::to_string(kills) + " at change " + std::to_string(change));
        PlayUntilKilled(change, act);
        ++kills;
        const auto game = ComeBack();
        WaitForDeliveries(*game);
        ExpectWhatIsHis();
        if (HasFailure() || (kills >= wanted && wanted > 3))
            std::printf(
                "%d kills, %lld rounds, %lld times at the claw machine, %lld turns, %lld wild cards, %lld albums\n",
                kills,
                static_cast<long long>(counts.rounds),
                static_cast<long long>(counts.claw),
                static_cast<long long>(counts.turns),
                static_cast<long long>(counts.wild),
                static_cast<long long>(counts.albums));
    }
}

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
            // Both ends lie 60 seconds early, while the clock stands 60 seconds after start +
            // passed. So at a full step the change is two minutes old, and there is no doubt on
            // which side of it he is.
            row.StartDate = start + (run * kRun + kPause) * kStep - 60;
            row.EndDate = start + (run + 1) * kRun * kStep - 60;
        }
        BeginAmong(rows);
    }
    static Activity& Event() { return *Activity::Opened(); }
    bool IsOpen() const { return passed / kStep % kRun >= kPause; }
    // With ten steps in a run and one of pause: at step 0 it is 9 / 10 = 0, at step 1 it is 10 /
    // 10 = 1, at step 10 still 1 and at step 11 it is 2.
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
    void Follow(Visit& game) override {
        PlayUntil(game, [this] { return (Activity::Opened() != nullptr) == IsOpen(); });
        // What the killed game had noted is booked before he does anything else, since BookAct
        // compares the note with the record as it was saved.
        BookAct();
        auto& note = StoreManager::Instance().NotePurchaseEvent;
        note.RemoveAll(&*game.heard); // the event has to be asked first, also a new one
        note.Add(&*game.heard, [this](IAPData& purchase) {
            Note(purchase);
            std::ofstream(folder + "now/props", std::ios::app)
                << purchase.PurchaseKey << " 0 " << purchase.tokens.at("PropDice") << ' '
                << purchase.tokens.at("PropReward") << '\n';
        });
        spinFollowers.bookRound.RemoveAll(&*game.heard);
        spinFollowers.bookRound.Add(&*game.heard, [this](const BookedRound& round) {
            // The dice that the round brought are reported before the round is booked; they wait
            // in dice and go into the same line, so that a round that is played again replaces
            // both. Then dice starts from 0.
            Write(Line("round", Rounds(), {static_cast<std::int64_t>(round.win) - kBet, dice}));
            dice = 0;
        });
        // Purchases and rounds count in the pause, too, so their listeners come before this; what
        // follows needs the event.
        if (!Activity::Opened())
            return;
        Event().SetAtBoard(true);
        Event().onAddDiceRewardProgress.Add(&*game.heard, [this](const DiceProgress& progress) {
            dice = progress.curDiceNum - progress.oldDiceNum;
        });
    }
    static std::string Line(const char* kind, std::int64_t number, const Change& change) {
        std::ostringstream line;
        line << kind << ' ' << number << ' ' << change;
        return line.str();
    }
    template <class DoIt>
    void Act(const DoIt& act) {
        // Writes down during the change what it brings and how the record will look, then lets
        // BookAct compare. If the save took place, the record has exactly these bytes; if the kill
        // came first, it has the old ones and the note is dropped.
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
        // An empty or missing file means that there is nothing to book. The bytes are read as
        // numbers, the way they were written. Emptying the file in the end keeps the same act from
        // being booked twice, as Follow and Act both call this.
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
        counts = {};
        std::ifstream lines(folder + "now/books");
        std::string kind;
        std::int64_t number = 0;
        for (Change change; lines >> kind >> number >> change;) {
            if (kind == "round") {
                rounds[number] = change;
            } else {
                all.Add(change);
                ++counts.acts;
            }
        }
        // A round that was played again has replaced its line, so the number of keys has to equal
        // the rounds in the record. Acts are booked after their save and could be added as they
        // came.
        EXPECT_EQ(std::ssize(rounds), Rounds());
        for (const auto& [round, change] : rounds)
            all.Add(change);
        return all;
    }
    Change Bought() { // beside the credits
        // Lines of the props that he was shown, by the purchase's key. Their credits are written
        // as 0, because Paid counts those; only payments that the store has taken are picked out.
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
        // Tries the reward of the tutorial, then a super die, and moves the piece only if neither
        // was possible, so one call is one kind of act, as Act needs it.
        if (!event.TryGetTutorialReward() && !event.TryUseSuperDice())
            event.MoveChess();
    }
    void RollAll() {
        for (int i = 0; i < 10; ++i)
            Act([](Activity& event) { Roll(event); });
    }
    void BuyProp(Visit& game, unsigned chance) {
        const auto offer = Event().GetCurrentPropData(static_cast<PropType>(chance % 3));
        Pay(game, offer->iap->ID);
    }
    void Wait(Visit& game) {
        PassTime(game, kStep);
        Follow(game);
    }

    // --- what he must have

    void ExpectWhatIsHis() {
        const Gains paid = Paid();
        Gains gained = Gains::OfPlayer();
        gained.Add(expected, -1);
        EXPECT_EQ(gained.payments, paid.payments);
        const Change booked = Booked();
        EXPECT_EQ(4 * (gained.credits - booked.credits - paid.credits) + gained.stamps, paid.stamps);
        // What he has left is what rounds and his own acts added or used, plus what he bought,
        // plus two balls for each run of bingo that has begun. The sums go over all runs, since
        // what is left in one goes on into the next.
        if (Activity::Opened()) { // in bingo each run begins with balls
            const Change bought = Bought(), left = Change::OfPlayer();
            EXPECT_EQ(left.dice, booked.dice + bought.dice + (kIsBingo ? 2 * Runs() : 0));
            EXPECT_EQ(left.superDice, booked.superDice + bought.superDice);
        }
        counts.rounds = Rounds();
        counts.payments = paid.payments;
    }
    void PlayThroughKills() {
        std::mt19937 chance(static_cast<std::uint32_t>(TimesOr("SEED", 7)));
        const int wanted = TimesOr("KILLS_OF_PROPS", 3);
        for (int kills = 0; kills < wanted && !HasFailure(); ++kills) {
            const int change = 1 + static_cast<int>(chance() % 150);
            const char* misfortune = kMisfortunes[chance() % std::size(kMisfortunes)];
            std::mt19937 mood(chance());
            const auto act = [&](Visit& game) {
                if (mood() % 3 != 0)
                    SpinPastWindows(game);
                // 0 waits, 1 buys, 2 takes the mission's reward, 3 to 5 roll, and the other two do
                // nothing more. In the pause there is no event, so the turn ends unless he waits.
                const unsigned wish = mood() % 8;
                if (wish == 0)
                    Wait(game);
                else if (!Activity::Opened())
                    return;
                else if (wish == 1)
                    BuyProp(game, mood());
                else if (wish == 2)
                    Act([](Activity& event) { event.GetMissionReward(); });
                else if (wish < 6)
                    RollAll();
            };
            const testing::ScopedTrace trace(
                __FILE__,
                __LINE__,
                "kill " + std::to_string(kills) + " at change " + std::to_string(change) + " with " +
                    misfortune);
            Control(misfortune);
            PlayUntilKilled(change, act);
            Control(kNoMisfortune);
            const auto game = ComeBack();
            WaitForDeliveries(*game);
            ExpectWhatIsHis();
        }
        if (HasFailure() || wanted > 3)
            std::printf(
                "%d kills, %lld rounds, %lld rolls and missions, %lld payments, %lld runs\n",
                wanted,
                static_cast<long long>(counts.rounds),
                static_cast<long long>(counts.acts),
                static_cast<long long>(counts.payments),
                static_cast<long long>(Runs()));
    }

    std::int64_t dice = 0; // that the round has brought which is ending
    struct {
        std::int64_t rounds = 0, acts = 0, payments = 0;
    } counts;
};

struct KilledBingoPlayers : KilledPropsPlayers<NewBingoActivity> {};
TEST_F(KilledBingoPlayers, DrawEachBallAndArePaidOnce) {
    PlayThroughKills();
}

struct KilledDicePlayers : KilledPropsPlayers<NewSnakeLadderActivity> {};
TEST_F(KilledDicePlayers, RollEachDieAndArePaidOnce) {
    PlayThroughKills();
}

// A player for whom the server has three prizes of tournaments in each round. They are worth 1, 10 and 100,
// so that the digits of what he has gained tell how often each was paid. He looks for them and takes them
// while replies get lost, and is killed at any moment.
struct KilledPrizeWinners : KilledAccounts {
    KilledPrizeWinners() {
        guest = Begin("tablet", 5, kGuest, /*isAnn=*/false);
        credits = kGuest;
    }
    void SendPrizes(int round) const {
        Json tournaments;
        for (const int coins : {1, 10, 100})
            tournaments["Prizes"][guest].push_back(
                {{"id", std::to_string(round) + "/" + std::to_string(coins)},
                 {"bet", 10'000},
                 {"rank", 11},
                 {"coins", coins}});
        engine::ReplaceFile(folder + "now/server/tournaments.json", tournaments.dump());
    }
    bool HasPrizes() const {
        const Json tournaments = Json::parse(*engine::ReadFile(folder + "now/server/tournaments.json"));
        return !tournaments["Prizes"][guest].empty();
    }

    std::string guest;
    std::uint64_t credits = 0; // when the round began
};

TEST_F(KilledPrizeWinners, HaveEachPrizeOnce) {
    std::mt19937 chance(static_cast<std::uint32_t>(TimesOr("SEED", 7)));
    const int wanted = TimesOr("KILLS_OF_WINNERS", 4);
    int kills = 0, round = 0;
    while (kills < wanted && !HasFailure()) {
        SendPrizes(++round);
        Json faults;
        // About one time in three a route fails for one request: with an error, or with a damaged
        // reply, when the server may have paid already. The second is the harder case, for asking
        // again mustn't pay again.
        for (const char* route : {"/rank/check_reward", "/rank/get_reward"}) {
            if (chance() % 3 == 0)
                faults["routes"][route] = chance() % 2 == 0 ? Json{{"status", 500}, {"times", 1}}
                                                            : Json{{"damaged", true}, {"times", 1}};
        }
        Control(faults.is_null() ? "{}" : faults.dump());
        isKilledWhileStarting = chance() % 4 == 0;
        const int change = 1 + static_cast<int>(chance() % 12);
        std::mt19937 mood(chance());
        const auto act = [&](Visit& game) {
            for (int i = 0; i < 40; ++i) {
                if (mood() % 2 == 0)
                    TournamentManagerNew::Instance().CheckReward();
                else
                    TournamentManagerNew::Instance().Reward();
                for (unsigned frames = mood() % 10; frames > 0; --frames)
                    game.Frame();
            }
        };
        const testing::ScopedTrace trace(
            __FILE__, __LINE__, "round " + std::to_string(round) + ", change " + std::to_string(change));
        kills += !Play(act, change);
        Control(R"({"routes": null})");
        const auto game = Start();
        for (int i = 0; i < 4 && HasPrizes(); ++i) { // the last time only tells the server what he has
            TournamentManagerNew::Instance().CheckReward();
            game->Settle();
            TournamentManagerNew::Instance().Reward();
            game->Settle();
        }
        EXPECT_FALSE(HasPrizes());
        // 1 + 10 + 100. If the prize of 10 came twice it would be 121, and 101 if it was lost.
        // exchange stores the present credits as the base of the next round.
        EXPECT_EQ(game->Credits() - std::exchange(credits, game->Credits()), 111u);
    }
    if (HasFailure() || wanted > 4)
        std::printf("%d kills in %d rounds of prizes\n", kills, round);
}

// A member of the club, whose stages last four of his pauses. He spins, also into new levels, buys, checks in
// and collects, and is killed at any moment, also when a stage has ended.
//
// Rounds, levels, payments and check-ins tell how many points he has ever had. Those that are neither on the
// bar nor paid for were taken bar by bar when stages ended. No other gain or loss makes up a whole bar.
struct KilledClubMembers : KilledDiarists {
    // Chosen so that a sum can be taken apart again: a bar of 307 points, 13 credits for a point,
    // and other small numbers for the sources. A single lost or doubled gain then leaves a
    // remainder in the divisions below.
    static constexpr int kBar = 307, kSpinPoints = 7, kLevelPoints = 3, kPoints = 130, kCheckInPoints = 11;
    static constexpr std::int64_t kRate = 13; // credits for a point
    static constexpr int kLevel = 300;
    static constexpr const char* kProduct = "3";

    KilledClubMembers() {
        // changeContent is a plain function pointer and can't carry this, so the static member
        // leads it to the fixture. It has to be set before BeginAmong, which starts the first
        // game.
        member = this;
        changeContent = [] {
            // Runs at each start, before the first scene, so the device's clock agrees with the
            // server's when the club looks at the time.
            member->SetDeviceTime();
            std::string days;
            for (int day = 1; day < 1000; ++day)
                days += std::to_string(day) + "," + std::to_string(kCheckInPoints) + ";";
            const std::vector<ClubConfigData> club = {
                {"ClubBarLength", std::to_string(kBar)},
                {"SpinCount", "1"},
                {"SpinMin", std::to_string(kSpinPoints)},
                {"SpinMax", std::to_string(kSpinPoints)},
                {"MinBetLevel", "0,0"},
                {"LevelSpan", "1"},
                {"EverySpanLevelMin", std::to_string(kLevelPoints)},
                {"PointByIPAIdstr", std::string(kProduct) + "," + std::to_string(kPoints)},
                {"ExchangeRate", std::to_string(kRate)},
                {"DailyCheckIn", days}};
            const std::string system = "Excels/System/SystemSetting_";
            AssetManager::Instance().AddBundle(engine::Bundle::Open(
                "club",
                engine::Bundle::Pack(
                    {{system + "ClubConfig.tsv", TableOf(club)},
                     {system + "NumericalInflationRule.tsv",
                      TableOf(std::vector<NumericalInflationRuleData>())}})));
        };
        const auto game = BeginAmong({});
        UserBasicData::Instance().SetUserLevelData({kLevel, 0}, /*save=*/true);
    }
    void SetDeviceTime() const { engine::World::Current().clock.SetUtc((start + passed + 60) * 1000); }
    void SetServerTime() { // which has gone on while the game stood still
        // The offset that Clock gives contains the real time, so sending it again brings the
        // server back to start + passed + 60, whatever time the last kill and start have used.
        std::ifstream(folder + "now/passed") >> passed;
        Control(Clock());
    }

    void Follow(Visit& game) override {
        PlayUntil(game, ClubManager::IsRightTime);
        StoreManager::Instance().NotePurchaseEvent.Add(
            &*game.heard, [this](IAPData& purchase) { Note(purchase); });
        spinFollowers.bookRound.Add(&*game.heard, [this](const BookedRound& round) {
            Write(std::to_string(Rounds()) + " " + std::to_string(round.win));
        });
    }

    void ExpectWhatIsHis() {
        const UserBasicData& player = UserBasicData::Instance();
        const ClubUserData& club = player.ClubData;
        std::map<std::int64_t, std::int64_t> wins; // a round that was cut off is played again
        std::ifstream lines(folder + "now/books");
        for (std::int64_t round = 0; lines >> round;)
            lines >> wins[round];
        const std::int64_t rounds = Rounds();
        EXPECT_GE(std::ssize(wins), rounds);
        wins.erase(wins.upper_bound(rounds), wins.end()); // not played again: the server's copy was newer
        const Gains paid = Paid();
        Gains gained = Gains::OfPlayer();
        gained.Add(expected, -1);
        EXPECT_EQ(gained.payments, paid.payments);
        const UserLevelSystem& levels = UserLevelSystem::Instance();
        // Bets, wins and level bonuses are known, and stamps are treated as in the other checks.
        // The deposit is his but not paid out yet, so it is added. What remains must come from
        // points changed into credits at 13 each, so it is divisible by 4 * 13 = 52, and the
        // quotient is the number of those points.
        std::int64_t earned = -rounds * kBet;
        for (const auto& [round, win] : wins)
            earned += win;
        for (const LevelConfigData& level : levels.GetConfigsByLevelRange(kLevel, levels.Level()))
            earned += level.LevelUpBonusCredits;
        const std::int64_t credits = 4 * (gained.credits - earned - paid.credits) + gained.stamps -
            paid.stamps + 4 * static_cast<std::int64_t>(club.DepositCredits);
        EXPECT_EQ(credits % (4 * kRate), 0);
        const std::int64_t spare = credits / (4 * kRate);
        // The points he has ever had, from their sources. Take away those changed into credits, on
        // the bar or in the deposit, and whole bars must be left. 100 rounds give 700 points; with
        // 86 on the bar, 614 are taken, which are two bars of 307.
        const std::int64_t points = rounds * kSpinPoints + (levels.Level() - kLevel) * kLevelPoints +
            paid.payments * kPoints + std::ssize(club.CollectedIndexs) * kCheckInPoints;
        const std::int64_t taken = points - spare - club.BarPoints - club.DepositClubPoints;
        EXPECT_EQ(taken % kBar, 0) << points << " less " << spare << " and " << club.BarPoints;
        EXPECT_GE(taken / kBar, counts.bars);
        EXPECT_GE(spare, counts.spare);
        EXPECT_LE(std::ssize(club.CollectedIndexs), club.CheckInDays);
        counts = {rounds, taken / kBar, spare, club.CheckInDays};
    }

    static inline const KilledClubMembers* member = nullptr;
    struct {
        std::int64_t rounds = 0, bars = 0, spare = 0, days = 0;
    } counts;
};

TEST_F(KilledClubMembers, HaveEachPointOnce) {
    std::mt19937 chance(static_cast<std::uint32_t>(TimesOr("SEED", 7)));
    const int wanted = TimesOr("KILLS_IN_THE_CLUB", 3);
    for (int kills = 0; kills < wanted && !HasFailure(); ++kills) {
        const int change = 1 + static_cast<int>(chance() % 150);
        std::mt19937 mood(chance());
        const auto act = [&](Visit& game) {
            ClubManager& club = ClubManager::Instance();
            if (mood() % 4 == 0)
                NearLevel();
            if (mood() % 3 != 0)
                SpinPastWindows(game);
            switch (mood() % 6) {
            case 0:
                Pay(game, kProduct);
                break;
            case 1:
                PassTime(game, 6 * 3600);
                break;
            case 2:
                club.TryCheckIn();
                break;
            case 3:
                club.TryCollectDailyBonus();
                break;
            case 4:
                club.GetClubRewards();
                break;
            default: // he only plays
                break;
            }
        };
        const testing::ScopedTrace trace(
            __FILE__, __LINE__, "kill " + std::to_string(kills) + " at change " + std::to_string(change));
        SetServerTime();
        PlayUntilKilled(change, act);
        SetServerTime();
        const auto game = ComeBack();
        WaitForDeliveries(*game);
        ExpectWhatIsHis();
    }
    if (HasFailure() || wanted > 3)
        std::printf(
            "%d kills, %lld rounds, %lld bars, %lld points to spare, %lld days of checking in\n",
            wanted,
            static_cast<long long>(counts.rounds),
            static_cast<long long>(counts.bars),
            static_cast<long long>(counts.spare),
            static_cast<long long>(counts.days));
}

// A server that is killed before one change of its files or another, again and again. The next one has its
// files and its address.
class MortalServer {
public:
    // The thread starts in the list of initialisers. That works because _keeper is the last
    // member: the values it reads have been set by then.
    MortalServer(const server::State& state, int port, std::uint32_t seed)
        : _keeper(&MortalServer::Keep, this, state, port, seed) {}
    ~MortalServer() {
        // The keeper may be about to start another server when _isOver is set, so one kill may not
        // be enough. The loop kills whatever process is noted until the keeper writes -1 at its
        // end; 0 means that the first one hasn't been noted yet. The join comes after that, so the
        // keeper has collected its last server.
        for (_isOver = true; _server != kNone;) {
            if (_server > 0)
                kill(_server, SIGKILL);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        _keeper.join();
    }
    int Deaths() const { return _deaths; }

private:
    static constexpr pid_t kNone = -1;

    void Keep(const server::State& state, int port, std::uint32_t seed) {
        std::mt19937 chance(seed);
        // If fork fails it returns -1, which is kNone and ends the loop as well. The child asks
        // the kernel to be killed if its parent goes first, counts the changes from before the
        // server's start, and takes the same port, so the game finds the new server at the old
        // address.
        for (; !_isOver && _server != kNone; ++_deaths) {
            const int change = 1 + static_cast<int>(chance() % 12);
            const pid_t server = fork();
            if (server == 0) {
                prctl(PR_SET_PDEATHSIG, SIGKILL);
                changesLeft = change;
                const server::DevelopmentServer living(state, port);
                for (;;)
                    pause();
            }
            _server = server;
            if (server > 0)
                waitpid(server, nullptr, 0);
        }
        _server = kNone;
    }

    std::atomic<bool> _isOver = false;
    std::atomic<pid_t> _server = 0; // 0: not yet
    std::atomic<int> _deaths = 0;
    std::thread _keeper;
};

// A player with a full mailbox. In each round the server has ten gifts for her: of friends, mails, bundles,
// notices and codes. Each is worth another power of ten, so that the digits of what she has gained tell how
// often it was paid. She fetches, takes and deletes them while replies get lost, and game and server are
// killed at any moment.
struct KilledMailReaders : KilledAccounts {
    static constexpr std::uint64_t kEnd = 10'000'000'000;

    KilledMailReaders() {
        ann = Begin("tablet", 5, kAnn, /*isAnn=*/true);
        SendGifts(0); // in place of those that everybody gets
        const auto game = Start();
        TakeAll(*game); // the welcome, too
        credits = game->Credits();
    }
    void SendGifts(int round) const {
        const std::string server = folder + "now/server/", id = std::to_string(round);
        std::uint64_t worth = 1;
        // Gives 1, 10, 100 and so on. Friends' gifts take 1 and 10; then each half takes a mail, a
        // bundle, a notice and a code, 100 to 100,000 and 1,000,000 to 1,000,000,000. That makes
        // ten digits, all below kEnd. Ids carry the round, so those of an earlier one can't stand
        // in the way.
        const auto next = [&worth] { return std::exchange(worth, 10 * worth); };
        Json people = Json::parse(*engine::ReadFile(server + "identities.json"));
        Json& person = people["FB_1001"];
        person["Requests"] = Json::array();
        // These gifts get the latest possible date, so that none comes due and adds to the sum.
        for (int regular = 1; regular <= 40; ++regular)
            person["NextGifts"][std::to_string(regular)] = std::numeric_limits<std::int64_t>::max();
        for (const char* half : {"1", "2"})
            person["Requests"].push_back(
                {{"id", id + half + "_1001"},
                 {"from", {{"name", "Bob"}, {"id", "1002"}}},
                 {"data", "{\"Credit\": " + std::to_string(next()) + "}"}});
        Json accounts = Accounts(), notices, codes;
        for (const char* half : {"1", "2"}) {
            const auto items = [&next] { return Json::array({{{"Type", "Credits"}, {"Number", next()}}}); };
            accounts[ann]["Mail"][id + half] = {{"Type", 0}, {"Msg", "{0}"}, {"Bonus", next()}};
            accounts[ann]["Bonus"].push_back({{"ID", id + half}, {"Desc", ""}, {"Items", items()}});
            notices["NoticeArray"].push_back(
                {{"NoticeId", id + half}, {"Content", ""}, {"BonusItems", items()}});
            codes[id + "_" + half] = {{"Desc", ""}, {"Items", items()}};
        }
        engine::ReplaceFile(server + "identities.json", people.dump());
        engine::ReplaceFile(server + "accounts.json", accounts.dump());
        engine::ReplaceFile(server + "notices.json", notices.dump());
        engine::ReplaceFile(server + "gifts.json", codes.dump());
    }

    // --- what she does

    static void Redeem(Visit& game, const std::string& code) {
        AnalysisDeepLink::Instance().DeepLink("zelvoraslots://gift?type=gift&code=" + code);
        for (int frame = 0; frame < 200; frame += !game.Frame()) { // one code after the other
        }
    }
    static std::vector<MailInfor> Gifts() {
        std::vector<MailInfor> mails = MailInfoManager::Instance().MailInfoList();
        std::erase_if(mails, [](const MailInfor& mail) { return !mail.MailTextKey.empty(); });
        return mails;
    }
    static void TakeAll(Visit& game) {
        MailHelper::Instance().GetAllMail();
        game.Settle();
        // Gifts returns a copy, so the mailbox may change while its mails are clicked. The number
        // of friends' gifts that she has collected is set to 0, so that a limit for the day
        // doesn't hold back the rest. Each pass asks for the last gift of the list as it is now,
        // until there is none.
        for (const MailInfor& mail : Gifts())
            MailActions::HandleClickMail(mail, [] {});
        UserDeviceLocalData::Instance().FriendCollectGiftNum = 0; // it is another day
        while (const std::string* gift = GiftOfAFriend())
            FriendManager::Instance().CollectGifts({*gift});
        game.Settle();
    }
    static const std::string* GiftOfAFriend() { // null if there is none
        const FriendManager::List& gifts = FriendManager::Instance().CollectList();
        return gifts.empty() ? nullptr : &gifts.back()->RequestID;
    }
    void Delete(const MailInfor& mail) const {
        // Written before the deletion: if the kill comes in between, the gift may still be paid,
        // and both results have to be accepted. The worth may stand in the mail itself or in its
        // message, so both are added.
        const std::uint64_t worth = mail.Bonus + MailUtility::String2MailInforExtension(mail.Message).Credits;
        std::ofstream(folder + "now/deleted", std::ios::app) << worth << '\n';
        MailActions::HandleDeleteMail(mail);
    }

    void ExpectEachOnce() {
        std::set<std::uint64_t> deleted;
        std::ifstream file(folder + "now/deleted");
        for (std::uint64_t worth = 0; file >> worth;)
            deleted.insert(worth);
        // Each decimal digit of the gain belongs to one gift: 1 is right, 0 only if she has
        // deleted the gift, and 2 would be a double payment. 1,111,111,101 means that the gift of
        // 10 is missing. Ten gifts paid once stay below kEnd, and a loss would wrap around to a
        // number far above it.
        const std::uint64_t gain = Visit::Credits() - credits;
        EXPECT_LT(gain, kEnd);
        for (std::uint64_t worth = 1; worth < kEnd; worth *= 10) {
            const std::uint64_t times = gain / worth % 10;
            EXPECT_TRUE(times == 1 || (times == 0 && deleted.contains(worth))) << worth << " in " << gain;
            deletions += times == 0;
        }
        std::filesystem::remove(folder + "now/deleted");
        credits = Visit::Credits();
    }

    std::string ann;
    std::uint64_t credits = 0; // when the round began
    int deletions = 0;
};

TEST_F(KilledMailReaders, HaveEachGiftOnce) {
    constexpr const char* kRoutes[] = {
        "/mail/get", "/mail/remove", "/bonus/get", "/bonus/remove", "/notice/get", "/gift/get", "/graph"};
    std::mt19937 chance(static_cast<std::uint32_t>(TimesOr("SEED", 7)));
    const int wanted = TimesOr("KILLS_AT_THE_MAILBOX", 4);
    int kills = 0, serverKills = 0, round = 0;
    while (kills < wanted && !HasFailure()) {
        SendGifts(++round);
        Json faults;
        for (const char* route : kRoutes) {
            if (chance() % 3 == 0)
                faults["routes"][route] = chance() % 2 == 0 ? Json{{"status", 500}, {"times", 1}}
                                                            : Json{{"damaged", true}, {"times", 1}};
        }
        isKilledWhileStarting = chance() % 3 == 0;
        const int change = 1 + static_cast<int>(chance() % 40);
        std::mt19937 mood(chance());
        const auto act = [&](Visit& game) {
            for (int i = 0; i < 40; ++i) {
                // 0 and 8 fetch, 9 takes a friend's gift, 1 enters a code, 2 deletes a mail, and
                // the other five open one. A wish that can't be met, such as 9 without a gift,
                // falls through to opening a mail if there is one.
                const std::vector<MailInfor> gifts = Gifts();
                const unsigned wish = mood() % 10;
                if (wish == 0)
                    MailHelper::Instance().GetAllMail();
                else if (wish == 8)
                    FriendManager::Instance().Init();
                else if (const std::string* gift = GiftOfAFriend(); wish == 9 && gift)
                    FriendManager::Instance().CollectGifts({*gift});
                else if (wish == 1)
                    Redeem(game, std::to_string(round) + (mood() % 2 == 0 ? "_1" : "_2"));
                else if (wish == 2 && !gifts.empty())
                    Delete(gifts[mood() % gifts.size()]);
                else if (!gifts.empty())
                    MailActions::HandleClickMail(gifts[mood() % gifts.size()], [] {});
                for (unsigned frames = mood() % 10; frames > 0; --frames)
                    game.Frame();
            }
        };
        const testing::ScopedTrace trace(
            __FILE__, __LINE__, "round " + std::to_string(round) + ", change " + std::to_string(change));
        server::State state{
            .settings = {}, .dataFolder = folder + "now/server", .contentFolder = QuietContent()};
        // The faults go into the state and not through Control, because each server that follows a
        // killed one begins with a copy of it and so has them again.
        state.settings.Change(faults.is_null() ? "{}" : faults.dump());
        server = nullptr;
        {
            // The port is taken from the end of the address, where stoi stops at the slash, since
            // the game has to reach the servers of this round in the same place. The inner block
            // ends the mortal server before StartServer opens the same files.
            const int port = std::stoi(address.substr(address.rfind(':') + 1));
            const MortalServer mortal(state, port, static_cast<std::uint32_t>(chance()));
            kills += !Play(act, change);
            serverKills += mortal.Deaths();
        }
        StartServer();
        const auto game = Start();
        for (const char* half : {"_1", "_2"})
            Redeem(*game, std::to_string(round) + half);
        TakeAll(*game);
        ExpectEachOnce();
    }
    if (HasFailure() || wanted > 4)
        std::printf(
            "%d kills of the game and %d of the server in %d rounds, %d gifts deleted\n",
            kills,
            serverKills,
            round,
            deletions);
}

} // namespace
