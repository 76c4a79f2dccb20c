/*
 * Plays two known players who log in by turns on a test server that stands in for Facebook, and
 * checks how gifts are sent, collected and limited. LogIn starts a fresh session and loads friends
 * and gifts, and Settle lets the requests finish before results are read. The first tests call the
 * manager directly; those of FriendsWindow do the same through taps in the real window. Failures,
 * repeated gifts, odd data and late answers are provoked by changing the server's routes or its
 * stored file.
 */
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "framework/UIUtility.h"
#include "social/friends/FriendUIBehaviour.h"
#include "social/rules/FriendManager.h"
#include "tests/KnownPlayer.h"
#include "tests/TestContent.h"
#include "tests/TestLogin.h"
#include "ui/windows/UIManager.h"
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
    // Plays until nothing has happened for several frames in a row, because an answer may lead to
    // another request a frame later. A busy frame starts the count again.
    static void Settle() {
        for (int quietFrames = 0; quietFrames < 5; ++quietFrames) {
            if (PlayOnline(0.001))
                quietFrames = 0;
        }
    }
    void LogIn(const std::string& name) {
        // Logging out first lets a test log the same player in again, to load what the server has
        // by now.
        TestLogin::LogOut();
        TestLogin::LogIn(UserSocialState::Facebook, name);
        Settle();
        manager.Init();
        Settle();
    }
    std::size_t Send(const std::vector<std::string>& ids) { // answers with how many have got one today
        manager.SendGift(ids, [] {});
        Settle();
        // Counts over the whole list and not for this call, so sending again to the same friend
        // still answers 1.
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
        // The two are initialized in this order, so the balance is read before the gifts are paid.
        // The check comes before Settle: credits must arrive without waiting for Facebook.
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
    // Has to reach the server before Bob logs in, as he reads the level of Ann from there.
    UserBasicData::Instance().SetUserLevelData({12, 0}, /*save=*/true);
    UserDataHelper::Instance().SaveUserDataToServer(/*isForceUpload=*/true);
    Settle();
    LogIn("Bob");
    EXPECT_TRUE(Shows("friends", "Ann:12"));
    EXPECT_TRUE(Shows("friends", "Granny Edith:212"));
    // The unknown id is passed over and uses up none of the 30 gifts a day; nor does the
    // repetition below, so 29 are left.
    EXPECT_EQ(Send({"1001", "of a stranger"}), 1u);
    EXPECT_EQ(Send({"1001"}), 1u);
    EXPECT_EQ(FriendManager::SendLeft(), 29);
    EXPECT_TRUE(Shows("friends", "Ann:12:sent"));
    LogIn("Ann");
    // 40 gifts were waiting already, and the one from Bob is added at the end.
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
    // The same gift twice in one call is paid once, even though Facebook answers with an error.
    EXPECT_EQ(Collect({gift, gift}), 20'000u);
    server.Control(R"({"routes": null})");
    // At the first login the gift is there again, pays nothing and can now be removed, while its
    // id is still remembered. At the second it no longer comes, so the id is dropped and the list
    // does not grow for good.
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
    // The credits are capped at 20,000. Negative numbers, text and data that is no object are
    // worth nothing, and unknown keys don't spoil the rest.
    const std::pair<const char*, std::uint64_t> cases[] = {
        {R"({"Credit": 99999999999, "Diamond": 3})", 20'000},
        {R"({"Credit": -5})", 0},
        {R"({"Credit": 500, "Kisses": 3})", 500},
        {R"({"Credit": "500"})", 0},
        {"500", 0}};
    for (std::size_t i = 0; i < std::size(cases); ++i)
        requests[i]["data"] = cases[i].first;
    // The request after the five cases loses its data and so is no gift, which leaves 39 of 40.
    // The worthless ones still count as gifts.
    requests[std::size(cases)].erase("data");
    WriteServerFile("identities.json", people);
    // Gifts are read at login, so the changed file takes effect here.
    LogIn("Ann");
    const std::vector<std::string> gifts = Gifts();
    EXPECT_EQ(gifts.size(), 39u) << "an invitation is none";
    for (std::size_t i = 0; i < std::size(cases); ++i)
        EXPECT_EQ(Collect({gifts[i]}), cases[i].second) << cases[i].first;
}

// Each of the 40 sends the next gift three days after the last one was collected.
TEST_F(Friends, KeepTheLimitsOfEachDay) {
    constexpr int kDay = 25 * 3600; // or a gift would be a moment late
    const std::int64_t start = game.world.clock.Utc();
    // Moves the clock of the device and that of the server together, or the two would disagree
    // about the day.
    const auto begin = [&](int day) {
        game.world.clock.SetUtc(start + std::int64_t{day} * kDay * 1000);
        server.Control("{\"clock\": " + std::to_string(day * kDay) + "}");
        LogIn("Ann");
    };
    int day = 0;
    // 20 a day may be collected, so the 40 gifts last for days 0 and 1 and day 2 has none. Those
    // of day 0 are replaced on day 3, after 75 hours, and those of day 1 on day 4. Day 5 is empty
    // again.
    for (const std::uint64_t gifts : {20, 20, 0, 20, 20, 0, 20}) {
        begin(day);
        std::vector<std::string> all;
        for (const auto& data : manager.SendList())
            all.push_back(data->ID);
        // 40 friends are asked for, but the limit is 30 a day.
        EXPECT_EQ(Send(all), 30u) << day;
        EXPECT_EQ(Collect(Gifts()), gifts * 20'000) << day;
        ++day;
    }
    // day is 7 after the loop, so this sets the clock back from day 6 to day 5. The limit used up
    // on day 6 must stay used up.
    begin(day - 2);
    EXPECT_EQ(FriendManager::SendLeft(), 0) << "a day that comes again is no new one";
}

TEST_F(Friends, AreAskedForUntilTheyAreKnown) {
    TestLogin::LogIn(UserSocialState::Facebook, "Ann");
    Settle();
    // The answer is well-formed JSON, but its friends are a number instead of a list.
    server.Control(R"({"routes": {"/graph": {"body": "{\"error\": 0, \"Result\": {\"friends\": 5}}"}}})");
    manager.Init();
    Settle();
    EXPECT_TRUE(manager.HasAllFriends());
    EXPECT_TRUE(manager.SendList().empty());
    server.Control(R"({"routes": null})");
    // Init is not called again: the manager has to repeat its question until a usable answer
    // comes.
    WaitFor([this] { return !manager.SendList().empty(); }, 1 / 60.0);
    TestLogin::LogOut();
    EXPECT_TRUE(manager.SendList().empty());
}

TEST_F(Friends, LearnNoMoreThanNameAndPicture) {
    LogIn("Ann");
    LogIn("Bob");
    Json answer;
    // Asks for more than the game should learn; the mail address and the lists must be missing
    // from the answer.
    FacebookSDK::Instance().API(
        "/1001?fields=name,email,friends,apprequests", "GET", [&answer](const FacebookResult& result) {
            answer = result.ResultDictionary;
        });
    Settle();
    EXPECT_EQ(answer, Json({{"id", "1001"}, {"name", "Ann"}}));
}

struct FriendsWindow : Friends {
    // Runs until the game's clock has moved on by this much, with requests being served meanwhile.
    void Play(double seconds) {
        for (const double end = game.world.clock.Time() + seconds; game.world.clock.Time() < end;)
            PlayOnline(1 / 60.0);
    }
    void Open(const char* tab) {
        UIManager::Instance().ShowPopup<FriendUIBehaviour>("Map/Friend/FriendUI");
        Play(0.5);
        Press(tab);
        Play(0.5);
    }
    void Press(const char* control) { game.Tap(control); }
    void Find(const char* name) {
        Press("Controls/Search");
        game.world.input.Type(name);
        game.world.Frame(0.05);
    }
    static std::string Read(const char* text) { return UIUtility::FindObj(text)->Get<engine::Text>()->text; }
};

TEST_F(FriendsWindow, KeepsWhoIsChosenWhileThePlayerLooksForOthers) {
    LogIn("Ann");
    Open("Tabs/Send");
    Press("FriendItem/Choose[2]");
    // The search ignores case and finds a part of the name.
    Find("WHISK");
    EXPECT_EQ(Read("FriendItem/Who/Name"), "Queen Whiskers");
    Press("Send/Controls/All");
    // The filter is gone before the gift is sent, so the choice made under it has to outlast it.
    Press("Search/Clear");
    Press("Controls/Handle");
    Settle();
    EXPECT_TRUE(Shows("friends", "Queen Whiskers:103:sent"));
    EXPECT_EQ(FriendManager::SendLeft(), 29) << "all are those who show";
}

TEST_F(FriendsWindow, ChoosesAllWhoCanStillGetAGift) {
    LogIn("Ann");
    Open("Tabs/Send");
    Press("FriendItem/Action[2]");
    Settle();
    // One gift has gone, so of the 39 friends left 29 can be served, which brings the counter to
    // 0.
    Press("Send/Controls/All");
    Press("Controls/Handle");
    Settle();
    EXPECT_EQ(Read("Send/Controls/Left"), "Times left : 0/30");
    // A tap throws when there is nothing to press, so this shows that no second button can be used
    // any more.
    EXPECT_THROW(Press("FriendItem/Action[1]"), std::runtime_error);

    Press("Tabs/Collect");
    Play(0.1);
    Press("FriendItem/Action[1]");
    EXPECT_EQ(Read("Collect/Controls/Left"), "Times left : 19/20");
    Press("Collect/Controls/All");
    Press("Controls/Handle");
    EXPECT_EQ(Read("Collect/Controls/Left"), "Times left : 0/20");
    EXPECT_EQ(manager.CollectList().size(), 20u);

    // The window stays open over the change of day and must renew its limits without a new login.
    game.world.clock.SetUtc(game.world.clock.Utc() + 24 * 3600 * 1000);
    Play(0.1);
    EXPECT_EQ(Read("Collect/Controls/Left"), "Times left : 20/20");
    EXPECT_EQ(Read("Tabs/Collect/Badge/Count"), "20");
}

TEST_F(FriendsWindow, AsksOnceWhetherTheGameMayKnowThem) {
    IdentityProvider& facebook = IdentityProvider::Instance();
    TestLogin::Ask(UserSocialState::Facebook);
    // Grants the profile but not the friends, so the window has to ask for them when it opens.
    facebook.Answer("Ann", {"public_profile"});
    Settle();
    Open("Tabs/Send");
    ASSERT_TRUE(facebook.Question());
    facebook.Cancel();
    Press("FriendUI/Frame/Close");
    Play(0.5);
    // Starts at the other tab, so that neither opening the window nor changing to Send brings the
    // question back.
    Open("Tabs/Collect");
    Press("Tabs/Send");
    EXPECT_FALSE(facebook.Question());
}

// A gift and a picture are under way when it is forced shut, or its scene or its player goes.
TEST_F(FriendsWindow, MayBeGoneBeforeTheAnswers) {
    // Each of these takes something away that the pending answers would need: the open window, its
    // node or the player.
    const std::function<void()> ends[] = {
        [] { WindowManager::Instance().ClearAllWindows(); },
        [] { UIManager::Instance().LoadPopupAtPath("Map/Friend/FriendUI")->Destroy(); },
        [] { TestLogin::LogOut(); }};
    for (const auto& end : ends) {
        LogIn("Ann");
        Open("Tabs/Send");
        // The delay keeps the answers back long enough for the window to end first.
        server.Control(R"({"routes": {"/graph": {"delay": 0.1}, "/graph/": {"delay": 0.1}}})");
        Press("FriendItem/Action[1]");
        Find("Robin");
        game.world.Frame(0.2);
        // Without a pending request the rest of the round would prove nothing.
        EXPECT_TRUE(game.world.web.IsBusy());
        end();
        server.Control(R"({"routes": null})");
        // The late answers arrive in here and must find their way without the window or the player
        // they were meant for.
        Settle();
    }
    LogIn("Bob");
    Open("Tabs/Send");
    // Logging out did not close it, so the search for Robin is still in place and would hide Ann.
    Press("Search/Clear"); // that window is still open
    EXPECT_EQ(Read("FriendItem/Who/Name"), "Ann");
}

} // namespace
