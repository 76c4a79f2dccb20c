/*
 * Lets players log in to Facebook and Apple through the game's own dialog, against a test server
 * that keeps their identities. Start builds a game, connects it and sets up the dialog and both
 * helpers; called again, it restarts the game with the same saved data while the server runs on.
 * LogIn and Ask put their question and then let Settle run until the traffic has ended, so that
 * the outcome can be checked when they return. The tests look at both sides, the helpers in the
 * game and the identities.json of the server.
 */
#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "engine/net/WebRequest.h"
#include "engine/view/Picture.h"
#include "events/AccountEvents.h"
#include "sdk/FacebookUtility.h"
#include "sdk/LoginBonus.h"
#include "shell/account/LoginDialog.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"
#include "tests/TestLogin.h"
#include "tests/TestServer.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserDataHelper.h"

#include <gtest/gtest.h>

namespace {

using engine::Json;

// A player with the dialog of Facebook and Apple, and the server that vouches for him.
struct SocialLogins : testing::Test {
    SocialLogins() {
        std::filesystem::remove_all(serverFolder);
        std::filesystem::create_directories(serverFolder);
        Start();
    }

    // With what the last one has left.
    void Start() {
        const std::string kept = testing::TempDir() + "social-device";
        // A rename onto a folder with files in it would fail, and on the first call a leftover of
        // an earlier test would be taken for this player's data.
        std::filesystem::remove_all(kept);
        // The data is put aside before the old game goes and comes back once the new one is there,
        // so it does not matter what a TestGame does with its folder at either end.
        if (game)
            std::filesystem::rename(game->dataFolder, kept);
        game.reset();
        game.emplace();
        if (std::filesystem::exists(kept))
            std::filesystem::rename(kept, game->dataFolder);
        engine::World& world = game->world;
        world.content.SetReader(
            engine::Content::From(engine::Bundle::Open(BUILD_FOLDER "/content/resources.bundle")));
        server.Connect(world);
        world.preferences.Open(game->dataFolder / "preferences.json");
        // The helpers are set up after the connection and the preferences, because a kept login
        // has to be back by the time Start returns.
        LoginDialog::Init();
        FacebookHelper::Instance().InitSDK();
        AppleLoginHelper::Instance().InitializeAppleLogin();
        LoginBonus::Instance().Init();
    }
    void Press(const std::string& name) {
        game->Play(0.5); // the dialog comes in motion
        game->Tap(name);
    }
    void Settle() {
        // An answer can lead to another request some frames later, so one quiet frame is not
        // enough. Five in a row end the loop at the start. After a busy frame the count is set to
        // 0 and stepped to 1, so four more quiet ones end it.
        for (int quietFrames = 0; quietFrames < 5; ++quietFrames) {
            if (PlayOnline(0.001))
                quietFrames = 0;
            // Apple's helper moves on by its Tick, which is called here with each frame.
            AppleLoginHelper::Instance().Tick();
        }
    }
    void LogIn(UserSocialState service, const std::string& name) {
        TestLogin::LogIn(service, name);
        Settle();
    }
    // The file has to exist, so at least one login must have reached the server before.
    Json People() const { return Json::parse(*engine::ReadFile(serverFolder + "/identities.json")); }
    // The callback writes into a local variable, so the answer has to come while Settle runs. If
    // none comes, the result is an empty one.
    FacebookResult Ask(const std::function<void(FacebookCallback)>& question) {
        FacebookResult answer;
        question([&](const FacebookResult& result) { answer = result; });
        Settle();
        return answer;
    }

    const std::string serverFolder = testing::TempDir() + "social-logins";
    const TestServer server{serverFolder, BUILD_FOLDER "/content/server"};
    std::optional<TestGame> game;
};

TEST_F(SocialLogins, AskWhoThePlayerIsAndWhatTheGameMayKnow) {
    LogIn(UserSocialState::Facebook, "Bob");
    TestLogin::LogOut();
    TestLogin::Ask(UserSocialState::Facebook);
    Press("LoginDialogUI/Name");
    using enum engine::EditKey;
    // The dialog offers the last name, and three Backspaces from its end remove the three letters
    // of Bob.
    for (const engine::EditKey key : {End, Backspace, Backspace, Backspace})
        game->world.input.Press(key);
    EXPECT_THROW(Press("LogIn"), std::runtime_error) << "without a name";
    game->world.input.Type("Ann");
    // Takes back the third permission, so the server notes only the other two and the question for
    // friends brings none.
    Press("Permission3");
    Press("LogIn");
    Settle();
    // The numbers are given in the order of the first logins: Bob has 1001 and Ann 1002.
    EXPECT_EQ(People()["FB_1002"]["Name"], "Ann");
    EXPECT_EQ(People()["FB_1002"]["Permissions"], Json({"public_profile", "email"}));
    EXPECT_FALSE(FacebookHelper::HaveUserFriends());
    EXPECT_TRUE(Ask(FacebookUtility::GetFriendsList).ResultDictionary.value("friends", Json()).is_null());
    EXPECT_EQ(FacebookHelper::Instance().UserName(), "Ann");

    // More permissions are for the same player.
    FacebookHelper::Instance().LoginPublishWithFB([](const FacebookResult&) {});
    // The dialog must not let another name be typed here, or the permissions would go to somebody
    // else.
    EXPECT_TRUE(IdentityProvider::Instance().Question()->IsNameFixed);
    Press("LogIn");
    Settle();
    EXPECT_TRUE(FacebookHelper::HavePublishActions());
}

TEST_F(SocialLogins, LeaveEverythingAsItIsWithoutOne) {
    const Heard<UserLoginFBFailEvent> facebook;
    const Heard<UserLoginAppleFailEvent> apple;
    // Each service fails twice, once because the dialog is cancelled and once because the server
    // refuses a person it knows. That makes the two events counted at the end.
    for (const UserSocialState service : {UserSocialState::Facebook, UserSocialState::Apple}) {
        TestLogin::Ask(service);
        Press("Cancel");
        Settle();
        LogIn(service, "Ann");
        TestLogin::LogOut();
        Json people = People();
        people.back()["IsRefused"] = true;
        // The file changes under the running server, which has to heed it at the next login.
        engine::ReplaceFile(serverFolder + "/identities.json", people.dump());
        LogIn(service, "Ann");
        EXPECT_TRUE(UserLoginStateHelper::IsDeviceLoginState());
        EXPECT_FALSE(IdentityProvider::Instance().Find(service));
    }
    EXPECT_EQ(facebook.events.size(), 2u);
    EXPECT_EQ(apple.events.size(), 2u);
}

TEST_F(SocialLogins, OutliveNonsense) {
    LogIn(UserSocialState::Facebook, "Ann");
    const auto send = [](FacebookCallback callback) {
        FacebookUtility::SendGift({"1"}, "", std::move(callback));
    };
    // The backslashes are part of the text. Each reply is put between the quotes of a body inside
    // the server's command, which is JSON itself.
    for (const char* nonsense :
         {R"({\"error\": 0, \"Result\": [1]})",
          R"({\"error\": 0, \"Result\": {\"request\": 5, \"to\": 7, \"id\": {}}, \"Permissions\": [{}]})",
          "<html>"}) {
        const std::string fault = std::string(R"({"body": ")") + nonsense + "\"}";
        server.Control(R"({"routes": {"/graph": )" + fault + R"(, "/": )" + fault + "}}");
        EXPECT_FALSE(FacebookUtility::ResultValid(Ask(send))) << nonsense;
        FacebookUtility::RefreshCurrentAccessToken();
        LogIn(UserSocialState::Facebook, "Ann"); // for more permissions
        // A broken answer to a question for more permissions must not end the login that the
        // player already has.
        EXPECT_TRUE(FacebookHelper::IsLoggedIn()) << nonsense;
        EXPECT_TRUE(UserLoginStateHelper::IsFacebookLoginState()) << nonsense;
    }
}

TEST_F(SocialLogins, PayOnceForEachServiceAndAccount) {
    const auto gain = [this](UserSocialState service, const char* name) {
        // Both numbers are unsigned, so credits that have fallen would show as a huge gain.
        const std::uint64_t before = CreditsManager::Instance().Credits();
        LogIn(service, name);
        return CreditsManager::Instance().Credits() - before;
    };
    // Ann is a different account at each service, so both pay the 500,000. The restart and the
    // second login then show that the payment is remembered beyond the running game.
    for (const UserSocialState service : {UserSocialState::Facebook, UserSocialState::Apple}) {
        EXPECT_EQ(gain(service, "Ann"), 500'000u);
        Start();
        EXPECT_EQ(UserLoginStateHelper::GetCurrentSocialLoginState(), service);
        const std::uint64_t credits = CreditsManager::Instance().Credits();
        TestLogin::LogOut();
        LogIn(service, "Ann");
        EXPECT_EQ(CreditsManager::Instance().Credits(), credits);
        TestLogin::LogOut();
    }
}

TEST_F(SocialLogins, OutliveARestartAndKeepTheirProofToThemselves) {
    LogIn(UserSocialState::Facebook, "Ann");
    // Read from the server's side, to compare it with what the game has after the restart.
    const std::string proof = People()["FB_1001"]["Proof"];
    Start();
    EXPECT_EQ(FacebookHelper::Token(), proof);
    // The token comes back from the saved data, but its plain text must not stand in the
    // preferences.
    EXPECT_EQ(engine::ReadFile(game->dataFolder / "preferences.json")->find(proof), std::string::npos);
}

TEST_F(SocialLogins, LetFriendsSendEachOtherGifts) {
    LogIn(UserSocialState::Facebook, "Ann");
    TestLogin::LogOut();
    LogIn(UserSocialState::Facebook, "Bob");
    const Json friends = Ask(FacebookUtility::GetFriendsList).ResultDictionary["friends"]["data"];
    EXPECT_EQ(friends[0], Json::parse(R"({"name": "Ann", "id": "1001"})"));
    const FacebookResult sent = Ask([](FacebookCallback callback) {
        // The second receiver is no account of the server. The gift still goes out, and To names
        // only who gets it.
        FacebookUtility::SendGift({"1001", "of a stranger"}, R"({"Credit": 5})", std::move(callback));
    });
    EXPECT_EQ(sent.To, std::vector<std::string>{"1001"});
    TestLogin::LogOut();

    LogIn(UserSocialState::Facebook, "Ann");
    const Json gifts = Ask(FacebookUtility::GetAppRequests).ResultDictionary["apprequests"]["data"];
    const Json gift = gifts.back();
    EXPECT_EQ(gift["from"], Json::parse(R"({"name": "Bob", "id": "1002"})"));
    // The data comes back as the same text, not as parsed JSON.
    EXPECT_EQ(gift["data"], R"({"Credit": 5})");
    const std::string id = gift["id"];
    // One request can have several receivers, so the id of a gift is that of the request with the
    // receiver's added, and each can be deleted by itself.
    EXPECT_EQ(id, sent.RequestID + "_1001");
    const auto collect = [&id](FacebookCallback callback) {
        FacebookUtility::DeleteAppRequests(id, std::move(callback));
    };
    EXPECT_TRUE(FacebookUtility::ResultValid(Ask(collect)));
    EXPECT_FALSE(FacebookUtility::ResultValid(Ask(collect))) << "it is gone";

    const std::string portrait = FacebookHelper::GetProfilePictureURLWithID("1002");
    engine::WebRequest request(portrait);
    request.Send();
    // The body can only be read once the answer has come.
    Settle();
    EXPECT_EQ(engine::ReadPicture(request.Body()).width, 200);
}

} // namespace
