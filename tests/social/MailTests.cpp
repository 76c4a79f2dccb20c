#include "engine/core/Node.h"
#include "engine/widgets/ListView.h"
#include "net/FeatureRequests.h"
#include "social/mail/MailActions.h"
#include "social/mail/NewMailUIView.h"
#include "social/mail/RegisterMail.h"
#include "social/rules/MailFactory.h"
#include "social/rules/MailHelper.h"
#include "social/rules/MailInfoManager.h"
#include "social/rules/MailUtility.h"
#include "tests/KnownPlayer.h"
#include "tests/TestContent.h"
#include "tests/TestLogin.h"
#include "ui/windows/UIManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/Discount.h"
#include "userdata/LevelData.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"

using engine::Json;

namespace {

struct Mailbox : testing::Test, KnownPlayer {
    Mailbox() { mails.Init(); }

    void Fetch(MailServerFunction function) {
        MailHelper::Instance().GetMail(function);
        while (PlayOnline(1 / 60.0)) {
        }
    }
    std::uint64_t Take(const std::string& key) { // answers with the credits that it pays
        const std::uint64_t before = CreditsManager::Instance().Credits();
        MailActions::HandleClickMail(MailInfor(*mails.GetMailInfo(key)), [] {});
        return CreditsManager::Instance().Credits() - before;
    }
    Json& Account() { return accounts.front(); }

    MailInfoManager& mails = MailInfoManager::Instance();
    Json accounts = ReadServerFile("accounts.json");
};

TEST_F(Mailbox, PaysWhatTheServerSendsOnce) {
    Account()["Bonus"] = {
        {{"ID", "gift"},
         {"Desc", "A gift"},
         {"Items", {{{"Type", "Credits"}, {"Number", 300}}, {{"Type", "Credits"}, {"Number", 200}}}}}};
    WriteServerFile("accounts.json", accounts);
    server.Control(R"({"routes": {"/mail/remove": {"status": 500}, "/bonus/remove": {"status": 500}}})");
    using enum MailServerFunction;
    for (const int visit : {1, 2}) { // the server hasn't heard that they have arrived, and sends them again
        Fetch(GetMail);
        Fetch(GetReward);
        if (visit == 1) {
            EXPECT_EQ(Take("mail_1"), 200'000u);
            EXPECT_EQ(Take("gift"), 500u);
            server.Control(R"({"routes": {"/mail/get": {"body": "{\"error\": 0}", "times": 1}}})");
            Fetch(GetMail); // which tells nothing about them
        }
        EXPECT_FALSE(mails.GetMailInfo("mail_1"));
        EXPECT_FALSE(mails.GetMailInfo("gift"));
    }
    server.Control(R"({"routes": null})");
    Fetch(GetMail);
    Fetch(GetReward);
    EXPECT_EQ(ReadServerFile("accounts.json").front()["Mail"], Json::object());
    EXPECT_TRUE(UserBasicData::Instance().SettledMails->empty());
}

TEST_F(Mailbox, HasTheMailOfAnotherAccountAsSoonAsItLogsIn) {
    MailHelper::Instance().Init();
    FacebookHelper::Instance().InitSDK();
    const auto settle = [] {
        for (int quietFrames = 0; quietFrames < 5; ++quietFrames) {
            if (PlayOnline(0.001))
                quietFrames = 0;
        }
    };
    const auto logIn = [&](const char* name) {
        TestLogin::LogIn(UserSocialState::Facebook, name);
        settle();
    };
    logIn("Ann"); // with the guest's account
    Fetch(MailServerFunction::GetMail);
    EXPECT_EQ(Take("mail_1"), 200'000u);
    TestLogin::LogOut();
    logIn("Bob");
    EXPECT_TRUE(mails.GetMailInfo("mail_1"));

    TestLogin::LogOut();
    UserDeviceLocalData::Instance().IsNewGame = false;
    accounts = ReadServerFile("accounts.json");
    Account()["Copy"]["Md5"] = "of another device"; // so that she has to choose
    Account()["Mail"]["mail_2"] = {{"Type", 0}, {"Msg", "Here are {0} credits."}, {"Bonus", 1000}};
    WriteServerFile("accounts.json", accounts);
    logIn("Ann");
    UserDataHelper::Instance().UseServerData();
    settle();
    EXPECT_TRUE(mails.GetMailInfo("mail_2"));
}

TEST_F(Mailbox, TellsApartWhatHasTheSameId) {
    const std::string id = MailFactory::kBindEmail;
    MailInfor own;
    own.Type = own.MajorKey = id;
    own.MailTextKey = "registerMail";
    mails.AddMailInfo(own);
    const auto items = [](int credits) { return Json{{{"Type", "Credits"}, {"Number", credits}}}; };
    Account()["Mail"] = {{id, {{"Type", 0}, {"Msg", "Hello"}, {"Bonus", 1}}}};
    Account()["Bonus"] = {{{"ID", id}, {"Desc", "A gift"}, {"Items", items(20)}}};
    WriteServerFile("accounts.json", accounts);
    WriteServerFile(
        "notices.json",
        {{"NoticeArray", {{{"NoticeId", id}, {"Content", "News"}, {"BonusItems", items(300)}}}}});
    const std::uint64_t before = CreditsManager::Instance().Credits();
    using enum MailServerFunction;
    for (const auto function : {GetBillBoard, GetReward, GetMail}) {
        Fetch(function);
        for (const MailInfor& mail : std::vector(mails.MailInfoList())) {
            if (mail.MajorKey == id && mail.MailTextKey.empty())
                MailActions::HandleClickMail(mail, [] {});
        }
    }
    EXPECT_EQ(CreditsManager::Instance().Credits() - before, 321u);
    EXPECT_TRUE(mails.HasMailOfType(id));
}

TEST_F(Mailbox, PaysNothingForANumberThatCannotBe) {
    for (const Json& bonus : {Json(1.5e19), Json(-5), Json("5")}) {
        Account()["Mail"] = {{"odd", {{"Type", 0}, {"Msg", "{0}"}, {"Bonus", bonus}}}};
        WriteServerFile("accounts.json", accounts);
        Fetch(MailServerFunction::GetMail);
        EXPECT_EQ(Take("odd"), 0u) << bonus;
    }
}

TEST_F(Mailbox, TellsNoDeviceTwiceOfANotice) {
    WriteServerFile(
        "notices.json",
        {{"NoticeArray",
          {{{"NoticeId", "4"},
            {"Content", "News"},
            {"BonusItems", {{{"Type", "Credits"}, {"Number", 7}}}}}}}});
    Fetch(MailServerFunction::GetBillBoard);
    EXPECT_EQ(Take("4"), 7u);
    Fetch(MailServerFunction::GetBillBoard);      // the server hears what has arrived
    UserBasicData::Instance().LastNoticeID = "0"; // as on another device
    Fetch(MailServerFunction::GetBillBoard);
    EXPECT_FALSE(mails.GetMailInfo("4"));
}

// The codes of the errors tell the player why.
TEST_F(Mailbox, TakesEachGiftCodeOnce) {
    const Json gift{
        {"Desc", "Spring is here!"}, {"Items", {{{"Type", "Credits"}, {"Number", 50}}}}, {"Left", 1}};
    Json gone = gift, foreign = gift;
    gone["Left"] = 0;
    foreign["Channel"] = "elsewhere";
    WriteServerFile("gifts.json", {{"SPRING", gift}, {"GONE", gone}, {"FOREIGN", foreign}});
    engine::StepHost steps;
    for (const auto& [code, expected] : std::initializer_list<std::pair<const char*, int>>{
             {"SPRING", 0}, {"SPRING", 18}, {"GONE", 17}, {"FOREIGN", 19}, {"NONE", 16}}) {
        int error = -1;
        const Json request{
            {"UDID", UserBasicData::Instance().UDID.Get()},
            {"Token", UserBasicData::Instance().ServerToken()},
            {"Channel", "android"},
            {"Code", code}};
        steps.Start(NetWorkHelper::UniversalNetCall(
            10,
            "gift/get",
            request,
            [&error](const Json&) { error = 0; },
            [&error](const Json* reply) { error = (*reply)["error"]; }));
        while (PlayOnline(1 / 60.0)) {
        }
        EXPECT_EQ(error, expected) << code;
    }
    Fetch(MailServerFunction::GetReward);
    EXPECT_EQ(Take("code_SPRING"), 50u);
}

// Requests and offers come first in it, and it shows four rows.
TEST(MailWindow, BeginsWhereTheGiftIs) {
    KnownPlayer player;
    player.game.world.content.SetReader(
        engine::Content::From(engine::Bundle::Open(BUILD_FOLDER "/content/resources.bundle")));
    MailInfoManager& mails = MailInfoManager::Instance();
    mails.Init();
    for (Discount coupon; coupon.Id < 4; ++coupon.Id)
        mails.AddMailInfo(MailFactory::CreateDiscountMail(coupon));
    const auto add = [&](const char* type, const std::string& key) {
        MailInfor gift;
        gift.Type = type;
        gift.MajorKey = key;
        gift.Bonus = 5;
        mails.AddMailInfo(gift);
    };
    add(MailFactory::kSystem, "old");
    auto* window = UIManager::Instance().ShowPopup<NewMailUIView>("Map/Mail/MailUI");
    ASSERT_TRUE(window);
    player.game.Play(0.5);
    const engine::ListView& list = *window->GetNode().GetBelow<engine::ListView>();
    const auto shows = [&](const std::string& key) {
        const std::vector<MailInfor>& all = mails.MailInfoList();
        const auto mail = std::ranges::find(all, key, &MailInfor::MajorKey);
        return mail != all.end() && list.FindCell(static_cast<int>(mail - all.begin()));
    };
    EXPECT_TRUE(shows("old"));

    for (int i = 0; i < 9; ++i)
        add(MailFactory::kReward, std::to_string(i));
    add(MailFactory::kReward, "of a code");
    window->BeginAtNewGift();
    player.game.Play(0.1);
    EXPECT_TRUE(shows("of a code"));
    EXPECT_FALSE(shows("0"));

    mails.RemoveMails([](const MailInfor&) { return true; });
    EXPECT_FALSE(list.FindCell(0)) << "it is open, and shows nothing that has gone";
}

MailInfor Make(const std::string& type, const std::string& message, std::uint64_t bonus = 0) {
    MailInfor mail;
    mail.Type = type;
    mail.Title = "A gift:{0}";
    mail.Message = message;
    mail.Bonus = bonus;
    return mail;
}

TEST(Mails, SayWhatTheyBring) {
    const TestGame game;
    const std::pair<MailInfor, const char*> cases[] = {
        {Make("0", "Take {0}!", 1'234'567), "Take 1,234,567!"},
        {Make("0", "* place: {0}, {sic}", 5), "* place: 5, {sic}"},
        {Make("1", "* place: {0},22", 5), "22nd place: 5"},
        {Make("1", "* place,111"), "111th place"},
        {Make("3", R"({"sys_type": 5, "credits": 9000})"), "A gift: 9,000"},
        {Make("4", R"({"sys_type": 6, "ltlucky": 5})"), "A gift: "},
        {Make("6", "We pay {0}.", 5000), "We pay 5,000."},
        {Make("2", R"({"sys_type": 2, "credits": 9000, "sys_msg": "Sorry: {0}"})"),
         "Sorry: <color=#f5da24>9,000</color>"},
    };
    for (const auto& [mail, text] : cases)
        EXPECT_EQ(MailUtility::MailInfor2Message(mail), text);
}

TEST(Mails, PayByTheirKind) {
    const TestGame game;
    const std::uint64_t before = CreditsManager::Instance().Credits();
    const std::int64_t luck = UserBasicData::Instance().LuckyCount;
    MailUtility::GetMailReward(Make("2", R"({"sys_type": 3, "credits": 1000, "ltlucky": 40})"));
    EXPECT_EQ(CreditsManager::Instance().Credits() - before, 1500u);
    EXPECT_EQ(UserBasicData::Instance().LuckyCount - luck, 40);
    MailUtility::GetMailReward(Make("2", R"({"sys_type": 1, "credits": 1, "lv": 7, "exp": 30})"));
    EXPECT_EQ(UserBasicData::Instance().UserLevel(), (LevelData{7, 30}));
    MailUtility::GetMailReward(Make("2", R"({"sys_type": 1, "credits": 1, "lv": 3})"));
    EXPECT_EQ(UserBasicData::Instance().UserLevel().Level, 7);
}

TEST(Mails, KnowAnAddressWhenTheySeeOne) {
    for (const char* address : {"ann@fair.example", "@a.b"})
        EXPECT_TRUE(RegisterMail::IsCorrectMail(address)) << address;
    for (const char* text : {"", "ann", "ann.fair@example", "ann@bob@fair.example"})
        EXPECT_FALSE(RegisterMail::IsCorrectMail(text)) << text;
}

} // namespace
