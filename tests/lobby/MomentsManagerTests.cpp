/*
 * Runs the exchange of Moments coins for rewards against a test server that keeps its state in one
 * moments.json. The fixture writes that file, logs in, redeems the order WELCOME and asks for the
 * campaigns, so a test begins with 1,000 coins and two item changes heard. Tests then bend the
 * answer of a route or rewrite the file behind the device's back, and compare the device's
 * balance, the stored balance and the events. Replies come in while frames run, so what a request
 * does can be checked after a wait.
 */
#include "lobby/rules/MomentsManager.h"

#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "engine/view/Button.h"
#include "engine/widgets/TextInput.h"
#include "events/AccountEvents.h"
#include "events/ActivityEvents.h"
#include "events/CreditsEvents.h"
#include "lobby/moments/MomentsExchangeView.h"
#include "tests/OnlineGame.h"
#include "tests/PopViews.h"
#include "tests/TestServer.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDataHelper.h"

#include <gtest/gtest.h>

using engine::Json;

namespace {

// A player with 1,000 coins, whom the development server knows, and two campaigns: a gift card for 600 and a
// trip that is sold out.
struct Moments : testing::Test, OnlineGame {
    Moments() {
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
        files["Excels/Game/GameSetting_MapSetting.tsv"] =
            "Key\tVal\nMomentsCampaigns\tCARD,A gift card,600;TRIP,A trip,10\n";
        // TRIP has 9 left in all but 0 this month, and that alone makes it sold out.
        engine::ReplaceFile(folder + "/moments.json", R"({
            "Campaigns": {
                "CARD": {"Price": 600, "RemainingCount": 9, "RemainingCountInCurrentMonth": 5, "Picture": "c.png"},
                "TRIP": {"Price": 10, "RemainingCount": 9, "RemainingCountInCurrentMonth": 0, "Picture": "t.png"}},
            "Orders": {"WELCOME": {"Coins": 1000}}})");
        server.Connect(world);
        world.preferences.Open(dataFolder / "preferences.json");
        UserDataHelper::Instance().UserSocialLogin(UserSocialState::Device);
        WaitFor([] { return !UserBasicData::Instance().UDID.Get().empty(); });
        moments.AddMomentsCoin(1000, "WELCOME");
        moments.RequestRewardInfo(MomentsManager::GetItemIdList());
        WaitFor([&] { return moments.GetMomentsCoin() == 1000 && changed.events.size() == 2; });
    }

    // Bends the answers to the given paths: silent loses the reply, body replaces it, times says
    // for how many requests.
    void Control(const Json& routes) { server.Control(Json{{"routes", routes}}.dump()); }
    void Exchange() {
        EXPECT_EQ(moments.ExchangeReward("CARD", "ann@example.com"), "");
        // No frame has run since the first call, so it is still under way and the second must be
        // refused, not sent twice.
        EXPECT_EQ(moments.ExchangeReward("CARD", "ann@example.com"), "Exchange In Progress");
        WaitFor([&] { return !moments.IsExchanging(); }, 0.02);
    }
    Json Stored() const { return Json::parse(*engine::ReadFile(folder + "/moments.json")); }
    Json StoredCoins() const { return Stored()["Players"].front()["Coins"]; }

    const std::string folder = testing::TempDir() + "moments";
    const TestServer server{folder};
    MomentsManager& moments = MomentsManager::Instance();
    Heard<CurrencyChangeEvent> currency;
    Heard<MomentsItemChangeEvent> changed;
    Heard<MomentsExchangeEvent> exchanged;
};

TEST_F(Moments, BuyARewardWhoseReplyGetsLostOnce) {
    Control({{"/moments/exchange_item", {{"silent", true}, {"times", 1}}}});
    // The server books 1000 - 600 = 400, but its reply is dropped, so the device still believes in
    // 1000.
    Exchange();
    EXPECT_EQ(StoredCoins(), 400) << "the server has taken them";
    EXPECT_EQ(moments.GetMomentsCoin(), 1000u);
    EXPECT_TRUE(exchanged.events.empty());
    EXPECT_EQ(changed.events.size(), 3u) << "it can be tried again";

    moments.RequestMomentsCoin();
    WaitFor([&] { return moments.GetMomentsCoin() == 400; });
    // 400 coins don't cover the price of 600, yet the exchange is open because the lost one has
    // been paid for.
    EXPECT_EQ(moments.CanExchangeReward("CARD"), "") << "it is paid";
    Exchange();
    EXPECT_EQ(StoredCoins(), 400);
    EXPECT_EQ(moments.GetMomentsCoin(), 400u);
    ASSERT_EQ(exchanged.events.size(), 1u);
    EXPECT_EQ(currency.events.back().Reason, "AfterExchangeItem");
    // Asked for twice but taken once: 9 - 1 = 8.
    EXPECT_EQ(Stored()["Campaigns"]["CARD"]["RemainingCount"], 8);
    WaitFor([&] { return moments.GetMomentsItem("CARD")->RemainingCount == 8; });
    EXPECT_EQ(moments.CanExchangeReward("CARD"), "Moments Exchange Coin Not Enough");
}

TEST_F(Moments, AreNotTakenForWhatTheServerRefuses) {
    EXPECT_EQ(moments.CanExchangeReward("HOUSE"), "No Such Moments Item");
    EXPECT_EQ(moments.CanExchangeReward("TRIP"), "Ramaining Count Not Enough");

    // The price has risen, and the device doesn't know.
    Json stored = Stored();
    // One more than the player has. The device still reckons with 600 and sends the request, so
    // the refusal must come from the server.
    stored["Campaigns"]["CARD"]["Price"] = 1001;
    engine::ReplaceFile(folder + "/moments.json", stored.dump());
    Exchange();
    EXPECT_EQ(StoredCoins(), 1000);
    EXPECT_TRUE(exchanged.events.empty());
    EXPECT_EQ(moments.CanExchangeReward("CARD"), "");

    // Somebody else has got the last one.
    Play(0.1);
    // Requests that follow the refusal must be over before the file is replaced under the server.
    WaitFor([&] { return !world.web.IsBusy(); });
    stored["Campaigns"]["CARD"]["RemainingCount"] = 0;
    engine::ReplaceFile(folder + "/moments.json", stored.dump());
    Exchange();
    // Nothing here asks for the counts, so the failed exchange itself has to lead the device to
    // the new 0.
    WaitFor([&] { return moments.CanExchangeReward("CARD") == "Ramaining Count Not Enough"; });
}

TEST_F(Moments, HaveRewardsAsTheirServiceTells) {
    struct Case {
        const char* reply;
        int left, leftThisMonth;
        std::string picture;
    };
    // Halves go to the even neighbour, 2.5 to 2 and 3.5 to 4. What is missing, null or unreadable
    // becomes 0 or an empty address and doesn't keep the value of the row before.
    const Case cases[] = {
        {R"({"remainingRewardCount": 2.5, "remainingRewardCountInCurrentMonth": 3.5,
             "rewardImageUrl": {"EnUS": "https://example.com/c.png", "DeDE": "d"}})",
         2,
         4,
         "https://example.com/c.png"},
        {R"({"remainingRewardCount": 7, "rewardImageUrl": null})", 7, 0, ""},
        {R"({"remainingRewardCount": "many", "rewardImageUrl": "c.png"})", 0, 0, ""},
        {"<html>", 0, 0, ""},
    };
    for (const Case& c : cases) {
        Control({{"/rewards/GetRewardInfo", {{"body", c.reply}}}});
        const std::size_t before = changed.events.size();
        moments.RequestRewardInfo({"CARD"});
        WaitFor([&] { return changed.events.size() > before; });
        const MomentsItem& item = *moments.GetMomentsItem("CARD");
        EXPECT_EQ(item.RemainingCount, c.left) << c.reply;
        EXPECT_EQ(item.RemainingCountInCurrentMonth, c.leftThisMonth) << c.reply;
        EXPECT_EQ(item.ImageUrl, c.picture) << c.reply;
        EXPECT_EQ(item.Price, 600u);
    }
}

TEST_F(Moments, GoOnlyToAnAddress) {
    BringPopViews(world);
    MomentsExchangeView::Open("CARD");
    Play(0.1);
    engine::Node& view = PopWindowManager::Instance()->GetNode().GetBelow<MomentsExchangeView>()->GetNode();
    const engine::Button& exchange = *view.Find("Frame/Exchange")->Get<engine::Button>();
    // The map sorts its keys, so the button has to change from unusable to usable at the last
    // address, without a frame in between.
    for (const auto& [email, isUsable] :
         std::map<std::string, bool>{{"", false}, {"ann@", false}, {"ann@example.com", true}}) {
        view.GetBelow<engine::TextInput>()->SetValue(email);
        EXPECT_EQ(exchange.interactable, isUsable) << email;
    }
}

TEST_F(Moments, ComeOnceForEachOrderThatTheServerKnows) {
    moments.AddMomentsCoin(1000, "WELCOME");
    WaitFor([&] { return currency.events.size() == 2; });
    EXPECT_EQ(currency.events.back().ChangeValue, 0);
    moments.AddMomentsCoin(1'000'000, "MADE UP");
    *UserBasicData::Instance().UDID = "100002"; // somebody else's
    moments.RequestMomentsCoin();
    // Gives the requests time to start; otherwise the wait could end before they are under way.
    Play(0.1);
    WaitFor([&] { return !world.web.IsBusy(); });
    EXPECT_EQ(currency.events.size(), 2u);
    EXPECT_EQ(StoredCoins(), 1000);
}

TEST_F(Moments, AreNoneAtFirst) {
    // Takes away the orders and the players alike, so WELCOME is now as unknown as a made-up
    // order.
    std::filesystem::remove(folder + "/moments.json");
    moments.AddMomentsCoin(1000, "WELCOME");
    Play(0.1);
    WaitFor([&] { return !world.web.IsBusy(); });
    EXPECT_EQ(moments.GetMomentsCoin(), 1000u) << "the order is unknown";
    moments.RequestMomentsCoin();
    WaitFor([&] { return moments.GetMomentsCoin() == 0; });
}

} // namespace
