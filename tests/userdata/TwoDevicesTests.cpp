#include "activities/bingo/rules/NewBingoActivity.h"
#include "activities/props/PropsEntrance.h"
#include "activities/rules/ActivityManager.h"
#include "cards/rules/CardSeasonActivity.h"
#include "engine/core/Files.h"
#include "framework/UIUtility.h"
#include "machine/MachineController.h"
#include "missions/rules/PassManager.h"
#include "progress/rules/RewardsManager.h"
#include "shell/account/UserDataAsk.h"
#include "social/rules/MailFactory.h"
#include "social/rules/MailHelper.h"
#include "social/rules/MailInfoManager.h"
#include "store/deals/DealManager.h"
#include "tests/ReadTexts.h"
#include "tests/TestLogin.h"
#include "tests/kills/KilledCustomers.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/WindowManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDataHelper.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

using engine::Json;

namespace {

constexpr std::uint64_t kGift = 5'000'000;
constexpr const char* kSilent = R"({"routes": {"/user_data/save": {"status": 500}}})";
constexpr const char* kDeaf = R"({"routes": {"/user_data/save": {"damaged": true}}})"; // replies are lost
constexpr const char* kWell = R"({"routes": null})";

// Ann plays on her phone and on her tablet, which both know her account. A game that isn't left is killed.
struct TwoDevices : KilledCustomers {
    TwoDevices() {
        Start("tablet")->LogIn();
        credits = Start("phone")->Credits();
    }

    static void Collect(std::uint64_t amount = kGift) {
        CreditsManager::Instance().AddCredits(amount, CreditsChangeSource::ReadMailBoxBonus);
    }
    static void GetVipPoints(int points) {
        RewardNode reward;
        reward.RewardType = RewardType::VipExp;
        reward.RewardValue = points;
        RewardsManager::Instance().AddReward({reward}, /*merge=*/false);
    }
    static void Wait(LivingGame& game, double seconds) {
        for (const double end = game.world.clock.Time() + seconds; game.world.clock.Time() < end;)
            game.Frame();
        game.Settle();
    }
    static void Leave(LivingGame& game) {
        game.world.application.onQuit.Raise();
        while (!UserDataHelper::Instance().SendRest())
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    static void ComeFurther(float levels) {
        LevelData level = UserBasicData::Instance().UserLevel();
        level.Level += levels;
        UserBasicData::Instance().SetUserLevelData(level, /*save=*/true);
    }
    static std::vector<std::string> Mails() { // of the server
        std::vector<std::string> keys;
        for (const MailInfor& mail : MailInfoManager::Instance().MailInfoList()) {
            if (mail.MailTextKey.empty())
                keys.push_back(mail.MajorKey);
        }
        return keys;
    }
    void ChangeAccount(const std::function<void(Json& account)>& change) const {
        Json accounts = Accounts();
        change(accounts[ann]);
        engine::ReplaceFile(folder + "now/server/accounts.json", accounts.dump());
    }
    Json Copy() const { return Accounts()[ann]["Copy"]; }
    std::size_t Uploads() const { return Copy()["FormerMd5s"].size(); }

    std::uint64_t credits = 0; // when both have the same
};

// Collected in the lobby, without a round, a moment before the game ends.
TEST_F(TwoDevices, ShareWhatOneHasCollected) {
    {
        const auto phone = Start("phone");
        Collect();
        Wait(*phone, 2.1);
    }
    int vipPoints = 0;
    {
        const auto tablet = Start("tablet");
        EXPECT_FALSE(tablet->IsAsked());
        EXPECT_EQ(tablet->Credits(), credits + kGift);
        vipPoints = UserBasicData::Instance().VIPPoint();
        GetVipPoints(7);
        Leave(*tablet);
    }
    const auto phone = Start("phone");
    EXPECT_FALSE(phone->IsAsked());
    EXPECT_EQ(UserBasicData::Instance().VIPPoint(), vipPoints + 7);
    Collect();
    phone->world.input.Pause();
    phone->Frame();
    while (phone->world.web.IsBusy())
        phone->world.Rest(0.001);
    EXPECT_EQ(Copy()["Credits"], credits + 2 * kGift);
}

// Both play, and neither hears of the other before the tablet comes back.
TEST_F(TwoDevices, AskWhereSomethingWonWouldGetLost) {
    const struct {
        bool phoneWins, tabletWins;
        float phoneLevels, tabletLevels;
        bool isAsked;
        bool isTabletKept = false; // without a question
    } cases[] = {
        {false, false, 0, 0, false, true},
        {true, false, 0, 0, false, false},
        {false, true, 0, 0, false, true},
        {true, true, 0, 0, true},
        {false, false, 1, 2, false, true},
        {true, false, 1, 2, true},
        {false, true, 1, 2, false, true},
        {false, false, 2, 1, false, false},
        {false, true, 2, 1, true},
        {true, false, 2, 1, false, false},
    };
    int number = 0;
    for (const auto& [phoneWins, tabletWins, phoneLevels, tabletLevels, isAsked, isTabletKept] : cases) {
        const testing::ScopedTrace trace(__FILE__, __LINE__, "case " + std::to_string(++number));
        const auto play = [&](const char* device, bool wins, float levels) {
            const auto game = Start(device);
            Control(device == std::string("phone") ? kWell : kSilent);
            if (wins)
                GetVipPoints(1);
            ComeFurther(levels);
            const float level = UserBasicData::Instance().UserLevel().Level;
            Leave(*game);
            Control(kWell);
            return level;
        };
        Start("phone");
        const float tabletLevel = play("tablet", tabletWins, tabletLevels);
        const float phoneLevel = play("phone", phoneWins, phoneLevels);
        const auto tablet = Start("tablet");
        EXPECT_EQ(tablet->IsAsked(), isAsked);
        if (tablet->IsAsked())
            UserDataHelper::Instance().UseServerData();
        else
            EXPECT_EQ(UserBasicData::Instance().UserLevel().Level, isTabletKept ? tabletLevel : phoneLevel);
        tablet->Settle();
    }
}

// The question is still open on the tablet when the phone wins more.
TEST_F(TwoDevices, TellWhatThereIsToChooseFromByNow) {
    for (const auto& [device, fault] : {std::pair("tablet", kSilent), {"phone", kWell}}) {
        const auto game = Start(device);
        Control(fault);
        GetVipPoints(1);
        Leave(*game);
        Control(kWell);
    }
    const auto tablet = Start("tablet");
    ASSERT_TRUE(tablet->IsAsked());
    const auto winMore = [&](std::uint64_t amount) { // at a lower level
        ChangeAccount([&](Json& account) {
            Json& copy = account["Copy"];
            copy["FormerMd5s"].push_back(std::exchange(copy["Md5"], "with " + std::to_string(amount)));
            copy["Credits"] = amount;
            copy["UserLevel"] = 50;
        });
        tablet->LeaveAndComeBack();
        tablet->Settle();
    };
    winMore(987'654'000);
    const engine::Node& question = *UIUtility::FindObj("Ask");
    EXPECT_NE(ReadTexts(question).find("987,654,000"), std::string::npos);

    const auto isAskedOnceMore = [&] {
        return std::ranges::count(tablet->world.Roots(), "UserDataChooseWarningUI", [](auto* root) {
                   return root->Name();
               }) > 0;
    };
    question.Get<UserDataAsk>()->SendUseServerMessage();
    ASSERT_TRUE(isAskedOnceMore());
    winMore(987'655'000);
    EXPECT_FALSE(isAskedOnceMore()) << "about what he saw before";
    EXPECT_TRUE(tablet->IsAsked());
}

// His account is that of the first name with which he logs in, and has all that he has won.
TEST_F(TwoDevices, LetAGuestLogInAtAMachineAndOutAgainWithoutAQuestion) {
    const auto laptop = Start("laptop");
    Enter(*laptop);
    laptop->PlayUntil([] { return !ScenesController::Instance().IsAsyncLoading(); });
    CreditsManager::Instance().AddCredits(kGift, CreditsChangeSource::Win);
    TestLogin::LogIn(UserSocialState::Facebook, "Bob");
    Wait(*laptop, 2.1); // with the present for the first login
    EXPECT_TRUE(UserLoginStateHelper::IsFacebookLoginState());
    const std::uint64_t before = laptop->Credits();

    UserDataHelper::Instance().LeaveSocialApp();
    laptop->Settle();
    EXPECT_TRUE(UserLoginStateHelper::IsDeviceLoginState());
    EXPECT_FALSE(laptop->IsAsked());
    EXPECT_EQ(laptop->Credits(), before);
    CreditsManager::Instance().AddCredits(kGift, CreditsChangeSource::Win);
    ScenesController::Instance().EnterMainMapScene();
    laptop->PlayUntil([] { return ScenesController::Instance().IsInMainMapScene(); });
    laptop->Settle();
    EXPECT_FALSE(laptop->IsAsked());
    EXPECT_EQ(laptop->Credits(), before + kGift);
}

// Or he would lose that round, or all that the account has won.
TEST_F(TwoDevices, LetAGuestPlayOnceHeHasWhatHisAccountHas) {
    const auto laptop = Start("laptop");
    const auto isLeaving = [&] {
        return laptop->heard->events.back().ShowUi == UserDataServerEvent::ShowUI::Leaving;
    };
    Collect(); // too short before the login to be sent by itself
    TestLogin::LogIn(UserSocialState::Facebook, "Bob");
    Wait(*laptop, 2.1);
    Collect();
    Wait(*laptop, 2.1);
    const std::uint64_t before = laptop->Credits();
    Enter(*laptop);
    laptop->PlayUntil([] { return !ScenesController::Instance().IsAsyncLoading(); });
    WindowManager::Instance().ClearAllWindows();
    UserDataHelper::Instance().LeaveSocialApp();
    laptop->PlayUntil([&] {
        if (isLeaving())
            MachineController::Instance().SpinButtonDown();
        return !isLeaving();
    });
    EXPECT_TRUE(UserLoginStateHelper::IsDeviceLoginState());
    EXPECT_FALSE(laptop->IsAsked());
    EXPECT_EQ(laptop->Credits(), before);

    TestLogin::LogIn(UserSocialState::Facebook, "Bob");
    laptop->Settle();
    Control(R"({"routes": {"/user_data/fetch": {"silent": true}}})");
    UserDataHelper::Instance().LeaveSocialApp();
    laptop->PlayUntil([] { return UserLoginStateHelper::IsDeviceLoginState(); });
    const double start = laptop->world.clock.Time();
    while (isLeaving())
        laptop->world.Frame(1 / 60.0);
    EXPECT_NEAR(laptop->world.clock.Time() - start, 3, 0.1) << "a silent server keeps nobody from playing";
}

// What he has won is sent first, but the login doesn't depend on it.
TEST_F(TwoDevices, LetAGuestLogInAtAMachineWhateverTheServerTakes) {
    const auto laptop = Start("laptop");
    Enter(*laptop);
    CreditsManager::Instance().AddCredits(kGift, CreditsChangeSource::Win);
    Control(kSilent);
    TestLogin::LogIn(UserSocialState::Facebook, "Bob");
    laptop->Settle();
    EXPECT_TRUE(UserLoginStateHelper::IsFacebookLoginState());
    EXPECT_FALSE(UserLoginStateHelper::IsLoginWorkflowStatePending());
}

// Both have come as far, but on one he has only lost.
TEST_F(TwoDevices, PreferWhatWasWonToWhatWasSpent) {
    {
        const auto tablet = Start("tablet");
        Control(kSilent);
        CreditsManager::Instance().SubtractCredits(1000, CreditsChangeSource::Spin);
        Leave(*tablet);
    }
    Control(kWell);
    {
        const auto phone = Start("phone");
        Collect();
        Leave(*phone);
    }
    const auto tablet = Start("tablet");
    EXPECT_FALSE(tablet->IsAsked());
    EXPECT_EQ(tablet->Credits(), credits + kGift);
}

// Neither device hears what the other has done before it starts again.
TEST_F(TwoDevices, KeepMailThatOnlyOneHasReceived) {
    const auto send = [this](const std::string& id) {
        ChangeAccount([&](Json& account) {
            account["Mail"][id] = {{"Type", 0}, {"Msg", "{0}"}, {"Bonus", kGift}};
        });
    };
    const auto receive = [this](const char* device, const char* fault) {
        const auto game = Start(device);
        Control(fault);
        MailHelper::Instance().GetAllMail();
        Wait(*game, 2.1);
        Control(kWell);
    };
    const std::vector<std::string> others = [&] {
        const auto phone = Start("phone");
        return Mails();
    }();
    const auto withOthers = [&](std::vector<std::string> keys) {
        keys.insert(keys.end(), others.begin(), others.end());
        std::ranges::sort(keys);
        return keys;
    };
    const auto sorted = [] {
        std::vector<std::string> keys = Mails();
        std::ranges::sort(keys);
        return keys;
    };
    send("first");
    receive("phone", kWell);
    EXPECT_FALSE(Accounts()[ann]["Mail"].contains("first")) << "only the phone has it";
    send("second");
    receive("tablet", kSilent); // which has taken over the first
    {
        const auto phone = Start("phone");
        MailInfoManager::Instance().GetReward(*MailInfoManager::Instance().GetMailInfo("first"));
        Leave(*phone);
    }
    {
        const auto tablet = Start("tablet");
        EXPECT_FALSE(tablet->IsAsked());
        EXPECT_EQ(tablet->Credits(), credits + kGift);
        EXPECT_EQ(sorted(), withOthers({"second"})) << "the phone has collected the first";
        Leave(*tablet);
    }
    // The data of the tablet stay, and those of the phone have mail that nobody else has received.
    {
        const auto tablet = Start("tablet");
        Control(kSilent);
        ComeFurther(1);
    }
    Control(kWell);
    send("third");
    receive("phone", kWell);
    const auto tablet = Start("tablet");
    EXPECT_FALSE(tablet->IsAsked());
    EXPECT_EQ(sorted(), withOthers({"second", "third"}));
}

// Both have fetched it before either could tell the server so.
TEST_F(TwoDevices, CollectAMailOnceThatBothHaveReceived) {
    const std::string id = "3"; // also the number of its kind
    const Json gift{{"ID", id}, {"Desc", "For you!"}, {"Items", {{{"Type", "Credits"}, {"Number", kGift}}}}};
    for (const char* device : {"tablet", "phone"}) {
        ChangeAccount([&](Json& account) { account["Bonus"] = Json::array({gift}); });
        Control(device == std::string("tablet") ? kSilent : kWell);
        const auto game = Start(device);
        MailHelper::Instance().GetAllMail();
        game->Settle();
        if (device == std::string("phone")) {
            MailInfoManager::Instance().GetReward(*MailInfoManager::Instance().GetMailInfo(id));
            MailHelper::Instance().GetAllMail(); // now the server and the phone forget it
            game->Settle();
            Leave(*game);
        }
        Control(kWell);
    }
    const auto tablet = Start("tablet");
    EXPECT_FALSE(tablet->IsAsked());
    EXPECT_EQ(tablet->Credits(), credits + kGift);
    EXPECT_FALSE(MailInfoManager::Instance().GetMailInfo(id));
}

TEST_F(TwoDevices, SendOneCopyForSeveralGiftsAndNoneForRounds) {
    const auto phone = Start("phone");
    Wait(*phone, 2.1);
    const std::size_t before = Uploads();
    for (int i = 0; i < 5; ++i) {
        Collect(1);
        Wait(*phone, 0.3);
    }
    Wait(*phone, 2);
    EXPECT_EQ(Uploads(), before + 1);
    EXPECT_EQ(Copy()["Credits"], credits + 5);

    Enter(*phone);
    Wait(*phone, 2.1);
    const std::size_t atMachine = Uploads();
    for (int round = 0; round < 3; ++round) {
        Spin(*phone);
        PlayToEnd(*phone);
    }
    Wait(*phone, 2.1);
    EXPECT_EQ(Uploads(), atMachine);
}

// The tablet goes on from what the phone has sent last, though the phone never heard that it had arrived.
TEST_F(TwoDevices, DontAskAboutWhatTheOtherHasAlready) {
    {
        const auto phone = Start("phone");
        Control(kDeaf);
        Collect();
        Wait(*phone, 2.1);
        Control(kWell);
    }
    for (int visit = 0; visit < 2; ++visit) {
        const auto tablet = Start("tablet");
        EXPECT_EQ(tablet->Credits(), credits + kGift * (1 + visit));
        Collect();
        Leave(*tablet);
    }
    const auto phone = Start("phone");
    EXPECT_FALSE(phone->IsAsked());
    EXPECT_EQ(phone->Credits(), credits + 3 * kGift);
}

// Which have noted nothing of all this.
TEST_F(TwoDevices, UnderstandDataOfOlderVersions) {
    {
        const auto tablet = Start("tablet");
        UserBasicData& player = UserBasicData::Instance();
        player.LastArchives = {};
        player.GiftCount = 0;
        player.Save();
    }
    {
        const auto phone = Start("phone");
        Collect();
        Leave(*phone);
    }
    ChangeAccount([](Json& account) {
        Json& copy = account["Copy"];
        Json misc = Json::parse(copy["Misc"].get<std::string>());
        for (const char* member : {"GiftCount", "MailInforList", "TakenMails"})
            misc.erase(member);
        copy["Misc"] = misc.dump();
        copy.erase("FormerMd5s");
    });
    {
        const auto tablet = Start("tablet");
        EXPECT_FALSE(tablet->IsAsked());
        EXPECT_EQ(tablet->Credits(), credits + kGift);
        Collect();
        Leave(*tablet);
    }
    const auto phone = Start("phone");
    EXPECT_FALSE(phone->IsAsked());
    EXPECT_EQ(phone->Credits(), credits + 2 * kGift);
}

// He hears of it in the lobby, where no round can begin behind the question.
TEST_F(TwoDevices, AskNobodyWhoPlays) {
    {
        const auto tablet = Start("tablet");
        Control(kSilent);
        Collect(1);
    }
    Control(kWell);
    {
        const auto phone = Start("phone");
        Collect();
        Leave(*phone);
    }
    Control(kSilent); // so that the tablet comes to its machine
    const auto tablet = Start("tablet");
    Enter(*tablet);
    Control(kWell);
    Collect(1);
    Wait(*tablet, 2.1);
    EXPECT_FALSE(tablet->IsAsked());
    EXPECT_EQ(tablet->Credits(), credits + 2);
    ScenesController::Instance().EnterMainMapScene();
    tablet->PlayUntil([&] { return tablet->IsAsked(); });
    UserDataHelper::Instance().UseLocal();
    tablet->Settle();
    EXPECT_EQ(Copy()["Credits"], credits + 2);
}

// What the next start finds: the round that is under way begins anew.
TEST_F(TwoDevices, GetWhatWasPlayedUntilTheLastRound) {
    std::uint64_t before = 0;
    {
        const auto phone = Start("phone");
        Enter(*phone);
        Spin(*phone);
        PlayToEnd(*phone);
        before = phone->Credits();
        Spin(*phone);
        EXPECT_TRUE(UserBasicData::Instance().IsInRound);
        Leave(*phone);
    }
    EXPECT_EQ(Copy()["Credits"], before);
    EXPECT_EQ(Start("tablet")->Credits(), before);
}

// A guest logs in, and stays with what he has.
TEST_F(TwoDevices, LeaveAGuestHisCoupons) {
    const auto laptop = Start("laptop");
    const auto coupons = [] {
        return std::ranges::count(
            MailInfoManager::Instance().MailInfoList(), MailFactory::kDiscountType, &MailInfor::Type);
    };
    const auto deals = [] { return DealManager::Instance().GetDealItemDatas().size(); };
    const auto couponsBefore = coupons();
    const auto dealsBefore = deals();
    ASSERT_GT(couponsBefore, 0);
    TestLogin::LogIn(UserSocialState::Facebook, "Ann");
    laptop->Settle();
    ASSERT_TRUE(laptop->IsAsked());
    UserDataHelper::Instance().UseLocal();
    laptop->Settle();
    EXPECT_EQ(coupons(), couponsBefore);
    EXPECT_EQ(deals(), dealsBefore);
}

// With events that never end. Each device opens them by itself.
struct TwoDevicesAtTheFair : TwoDevices {
    TwoDevicesAtTheFair() { StartServer(events.name); }

    const ServedEvents events{
        {OpenForever(1, ActivityType::NewMission, "new_mission1"),
         OpenForever(2101, ActivityType::Pass, ""),
         OpenForever(3, ActivityType::CardSeason, "cardseason1"),
         OpenForever(4, ActivityType::NewBingo, "bingo1")}};
};

TEST_F(TwoDevicesAtTheFair, DontAskAboutTheFirstCardsOfBingo) {
    {
        const auto phone = Start("phone");
        ASSERT_TRUE(ActivityManager::Opened<NewBingoActivity>());
        Collect();
        Leave(*phone);
    }
    const auto tablet = Start("tablet");
    EXPECT_FALSE(tablet->IsAsked());
    EXPECT_EQ(tablet->Credits(), credits + kGift);
    engine::Node& bar = *UIUtility::FindObj("BottomBarActivity");
    EXPECT_TRUE(bar.GetBelow<PropsEntrance>()) << "the lobby was there before the phone's data";
    EXPECT_FALSE(bar.Find("Default")->IsActive());
}

TEST_F(TwoDevicesAtTheFair, ShareWhatBringsNoCredits) {
    const auto season = [] { return ActivityManager::Opened<CardSeasonActivity>(); };
    const auto bingo = [] { return ActivityManager::Opened<NewBingoActivity>(); };
    int card = 0;
    {
        const auto phone = Start("phone");
        while (season()->IsCardCollected(++card))
            ;
        season()->AddWildCard(ZvsCardRarity::Normal, 24 * 3600);
        NewBingoUserData data = bingo()->UserData();
        data.MapTreasures.clear(); // which pay credits
        data.DiceNum = 1;
        bingo()->ReplaceUserData(data);
        Collect();
        Leave(*phone);
    }
    Leave(*Start("tablet"));
    const struct {
        const char* what;
        std::function<void(LivingGame&)> get;
        std::function<bool()> isThere;
    } cases[] = {
        {"the season's pass",
         [](LivingGame& game) {
             EXPECT_TRUE(PassManager::Instance().StartBuyPass(1));
             game.Settle();
             game.Pay();
         },
         [] { return PassManager::Instance().HasPass(); }},
        {"a card for a wild card",
         [&](LivingGame&) { season()->UseWildCard(ZvsCardRarity::Normal, card); },
         [&] { return season()->IsCardCollected(card); }},
        {"a ball",
         [&](LivingGame&) { bingo()->RollBalls(); },
         [&] { return bingo()->UserData().DiceNum == 0; }},
    };
    const char *one = "phone", *other = "tablet";
    for (const auto& [what, get, isThere] : cases) {
        {
            const auto game = Start(one);
            ASSERT_FALSE(isThere()) << what;
            get(*game);
            Leave(*game);
        }
        const auto game = Start(other);
        EXPECT_FALSE(game->IsAsked()) << what;
        EXPECT_TRUE(isThere()) << what;
        EXPECT_EQ(game->Credits(), credits + kGift);
        Leave(*game);
        std::swap(one, other);
    }
}

} // namespace
