#include "events/AccountEvents.h"
#include "events/SocialEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "sdk/LoginBonus.h"
#include "shell/account/LoginDialog.h"
#include "shell/account/UserDataUIController.h"
#include "social/FacebookLikes.h"
#include "social/rules/MailInfoManager.h"
#include "tests/TestLogin.h"
#include "tests/TestServer.h"
#include "tests/WindowGame.h"
#include "ui/windows/CommonTipsController.h"
#include "ui/windows/UIManager.h"
#include "userdata/UserBasicData.h"

#include <fstream>

using namespace engine;

namespace {

struct LoginOffer : WindowGame {
    LoginOffer() {
        std::filesystem::create_directories(serverFolder);
        server.Connect(world);
        world.preferences.Open(dataFolder / "preferences.json");
        UserDataUIController::Init();
        LoginDialog::Init();
        FacebookHelper::Instance().InitSDK();
        LoginBonus::Instance().Init();
        MailInfoManager::Instance().Init();
        WaitFor([] { return NetworkTimeHelper::Instance().IsServerTimeGetted(); }, 1 / 60.0);
    }

    void Offer() {
        UIManager::Instance().PopOpenFacebookLoginUI();
        Play(0.5);
    }
    // Half a minute, in which a server that answers at all has as much time as it needs.
    void LogIn(const char* name, bool isSilent = false) {
        Press("FacebookLoginUI/Login");
        TestLogin::Answer(name);
        for (int second = 0; second < 30; ++second) {
            for (int waits = isSilent ? 200 : 50'000; PlayOnline(0) && waits > 0;)
                --waits;
            Play(1);
        }
    }

    const std::filesystem::path serverFolder = dataFolder / "server";
    const TestServer server{serverFolder};
};

TEST_F(LoginOffer, ComesOnceADayAndOnlyToGuests) {
    Offer();
    ASSERT_TRUE(IsOpen("FacebookLoginUI"));
    PressBack();
    Offer();
    EXPECT_TRUE(IsOpen(""));
    UIManager::Instance().CickOpenFacebookLoginUI();
    Play(0.5);
    EXPECT_TRUE(IsOpen("FacebookLoginUI")) << "whoever asks gets it";
    LogIn("Ann");
    world.clock.Advance(24 * 3600);
    Offer();
    EXPECT_TRUE(IsOpen(""));
}

TEST_F(LoginOffer, EndsWithoutAnOverlayWhateverTheAnswer) {
    // Only of an account that is there does the game ask for data.
    std::ofstream(serverFolder / "identities.json") << R"({"FB_1001": {"Name": "Ann", "Proof": "she is"}})";
    std::ofstream(serverFolder / "accounts.json")
        << R"({"100001": {"SocialIds": ["FB_1001"], "Token": "hers", "Devices": []}})";
    UIManager::Instance().CickOpenFacebookLoginUI();
    Play(0.5);
    Press("FacebookLoginUI/Login");
    Press("LoginDialogUI/Cancel");
    for (const char* fault : {R"({"status": 500})", R"({"silent": true})", R"({"damaged": true})"}) {
        for (const char* route : {"/identity/login", "/graph", "/user_data/fetch"}) {
            server.Control(R"({"routes": null})");
            server.Control(std::string(R"({"routes": {")") + route + "\": " + fault + "}}");
            UIManager::Instance().CickOpenFacebookLoginUI();
            Play(0.5);
            LogIn("Ann", /*isSilent=*/std::string_view(fault).find("silent") != std::string_view::npos);
            EXPECT_FALSE(world.status.Is("accountPanel", "Loading")) << route << fault;
            if (!world.status.Is("accountPanel", "None"))
                Press("Error/Ok");
            EXPECT_FALSE(FacebookHelper::IsLoggedIn()) << route << fault;
            EXPECT_EQ(Gain(), 0u) << route << fault;
        }
    }
    server.Control(R"({"routes": null})");
    EXPECT_TRUE(MailInfoManager::Instance().HasMailOfType("9"));
    UIManager::Instance().CickOpenFacebookLoginUI();
    Play(0.5);
    LogIn("Bob"); // the server has heard of Ann
    EXPECT_TRUE(IsOpen(""));
    EXPECT_TRUE(world.status.Is("accountPanel", "None"));
    EXPECT_EQ(Gain(), 500'000u);
    EXPECT_FALSE(MailInfoManager::Instance().HasMailOfType("9"));
}

// A round may wait for a touch, which nobody could give below the dialog.
TEST_F(LoginOffer, AndRoundsWaitForEachOther) {
    UserBasicData::Instance().BeginRound();
    const Heard<AccountChangeRefusedEvent> refusals;
    UIManager::Instance().CickOpenFacebookLoginUI(); // as mail and FRIENDS do
    TestLogin::Ask(UserSocialState::Facebook);       // from a window that was open before
    Play(0.5);
    EXPECT_TRUE(IsOpen(""));
    EXPECT_FALSE(IdentityProvider::Instance().Question());
    EXPECT_EQ(refusals.events.size(), 2u);
    UserBasicData::Instance().EndRound();
    while (CommonTipsController::Instance().TryConfirm())
        Play(0.5);

    TestLogin::Ask(UserSocialState::Facebook);
    WindowManager::Instance().ClearAllWindows(); // as a new scene does
    EXPECT_TRUE(WindowManager::Instance().IsThereOpeningWindow()) << "so no round begins";
    Press("LoginDialogUI/Cancel");
    EXPECT_TRUE(IsOpen(""));
}

TEST_F(LoginOffer, GoesWhenThePlayerComesBackFromOurPage) {
    const Heard<LikeUsInFacebookEvent> likes;
    for (const bool isFirst : {true, false}) {
        UIManager::Instance().CickOpenFacebookLoginUI();
        Play(0.5);
        LeaveAndComeBack(); // from elsewhere
        ASSERT_TRUE(IsOpen("FacebookLoginUI"));
        FacebookLikes::Instance().JumpToFacebookPage();
        LeaveAndComeBack();
        EXPECT_EQ(IsOpen(""), isFirst);
    }
    EXPECT_TRUE(UserBasicData::Instance().LikeOurAppInFacebook);
    EXPECT_EQ(likes.events.size(), 1u);
}

} // namespace
