#include "social/rules/FriendManager.h"
#include "tests/KnownPlayer.h"
#include "tests/TestContent.h"
#include "tests/TestLogin.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"

using engine::Json;

namespace {

struct Friends : testing::Test, KnownPlayer {
    Friends() {
        game.world.content.SetReader(
            engine::Content::From(engine::Bundle::Open(BUILD_FOLDER "/content/resources.bundle")));
        FacebookHelper::Instance().InitSDK();
    }
    static void Settle() {
        for (int quietFrames = 0; quietFrames < 5; ++quietFrames) {
            if (PlayOnline(0.001))
                quietFrames = 0;
        }
    }
    void LogIn(const std::string& name) {
        TestLogin::LogOut();
        TestLogin::LogIn(UserSocialState::Facebook, name);
        Settle();
        manager.Init();
        Settle();
    }
    std::size_t Send(const std::vector<std::string>& ids) { // answers with how many have got one today
        manager.SendGift(ids, [] {});
        Settle();
        return std::ranges::count_if(
            manager.SendList(), [](const auto& data) { return FriendManager::IsSentToday(*data); });
    }
    std::vector<std::string> Gifts() const {
        std::vector<std::string> ids;
        for (const auto& data : manager.CollectList())
            ids.push_back(data->RequestID);
        return ids;
    }
    std::uint64_t Collect(const std::vector<std::string>& gifts) {
        const std::uint64_t before = CreditsManager::Instance().Credits(), paid = manager.CollectGifts(gifts);
        EXPECT_EQ(CreditsManager::Instance().Credits() - before, paid);
        Settle();
        return paid;
    }
    bool Shows(const char* key, const char* value) const { return game.world.status.Is(key, value); }

    FriendManager& manager = FriendManager::Instance();
};

TEST_F(Friends, SendEachOtherGifts) {
    LogIn("Ann");
    UserBasicData::Instance().SetUserLevelData({12, 0}, /*save=*/true);
    UserDataHelper::Instance().SaveUserDataToServer(/*isForceUpload=*/true);
    Settle();
    LogIn("Bob");
    EXPECT_TRUE(Shows("friends", "Ann:12"));
    EXPECT_TRUE(Shows("friends", "Granny Edith:212"));
    EXPECT_EQ(Send({"1001", "of a stranger"}), 1u);
    EXPECT_EQ(Send({"1001"}), 1u);
    EXPECT_EQ(FriendManager::SendLeft(), 29);
    EXPECT_TRUE(Shows("friends", "Ann:12:sent"));
    LogIn("Ann");
    EXPECT_EQ(manager.CollectList().size(), 41u);
    EXPECT_TRUE(Shows("gifts", "Bob:20000"));
    EXPECT_EQ(Collect({Gifts().back()}), 20'000u);
    EXPECT_FALSE(Shows("gifts", "Bob:20000"));
}

// Facebook doesn't hear that the gift can go, and sends it again.
TEST_F(Friends, ArePaidOnceForEachGift) {
    LogIn("Ann");
    const std::string gift = Gifts().front();
    server.Control(R"({"routes": {"/graph": {"status": 500}}})");
    EXPECT_EQ(Collect({gift, gift}), 20'000u);
    server.Control(R"({"routes": null})");
    for (const std::size_t left : {1u, 0u}) {
        LogIn("Ann");
        EXPECT_EQ(Collect({gift}), 0u);
        EXPECT_EQ(UserBasicData::Instance().SettledGifts->size(), left);
    }
    EXPECT_EQ(manager.CollectList().size(), 39u);
}

TEST_F(Friends, BringNoMoreThanAGiftDoes) {
    LogIn("Ann");
    Json people = ReadServerFile("identities.json");
    Json& requests = people["FB_1001"]["Requests"];
    const std::pair<const char*, std::uint64_t> cases[] = {
        {R"({"Credit": 99999999999, "Diamond": 3})", 20'000},
        {R"({"Credit": -5})", 0},
        {R"({"Credit": 500, "Kisses": 3})", 500},
        {R"({"Credit": "500"})", 0},
        {"500", 0}};
    for (std::size_t i = 0; i < std::size(cases); ++i)
        requests[i]["data"] = cases[i].first;
    requests[std::size(cases)].erase("data");
    WriteServerFile("identities.json", people);
    LogIn("Ann");
    const std::vector<std::string> gifts = Gifts();
    EXPECT_EQ(gifts.size(), 39u) << "an invitation is none";
    for (std::size_t i = 0; i < std::size(cases); ++i)
        EXPECT_EQ(Collect({gifts[i]}), cases[i].second) << cases[i].first;
}

// Each of the 40 sends the next gift three days after the last one was collected.
TEST_F(Friends, KeepTheLimitsOfEachDay) {
    constexpr int kDay = 25 * 3600; // or a gift would be a moment late
    LogIn("Ann");
    int day = 0;
    for (const std::uint64_t gifts : {20, 20, 0, 20, 20, 0, 20}) {
        std::vector<std::string> all;
        for (const auto& data : manager.SendList())
            all.push_back(data->ID);
        EXPECT_EQ(Send(all), 30u) << day;
        EXPECT_EQ(Collect(Gifts()), gifts * 20'000) << day;
        ++day;
        game.world.clock.SetUtc(game.world.clock.Utc() + kDay * 1000);
        server.Control("{\"clock\": " + std::to_string(day * kDay) + "}");
        UserDataHelper::Instance().InitUserData();
        LogIn("Ann");
    }
}

TEST_F(Friends, AreAskedForUntilTheyAreKnown) {
    TestLogin::LogIn(UserSocialState::Facebook, "Ann");
    Settle();
    server.Control(R"({"routes": {"/graph": {"body": "{\"error\": 0, \"Result\": {\"friends\": 5}}"}}})");
    manager.Init();
    Settle();
    EXPECT_TRUE(manager.HasAllFriends());
    EXPECT_TRUE(manager.SendList().empty());
    server.Control(R"({"routes": null})");
    WaitFor([this] { return !manager.SendList().empty(); }, 1 / 60.0);
    TestLogin::LogOut();
    EXPECT_TRUE(manager.SendList().empty());
}

} // namespace
