/*
 * Walks through how the player is asked to allow reminders, thanked, and given a mail for days on
 * which they stay on. The manager decides at certain moments: when told to check for a tip, when
 * the game is left, when it starts and when the server's time arrives. Tests therefore move the
 * clock, pause or resume the game, and then look at the topmost tip or the number of mails. The
 * clock and the server's time can drift apart, so a pending time request is waited for first.
 */
#include "lobby/notifications/NotificationManager.h"

#include "engine/core/Template.h"
#include "framework/PopViewManager.h"
#include "lobby/notifications/LocalNotificationService.h"
#include "lobby/notifications/NotificationTipView.h"
#include "lobby/notifications/SystemNotificationView.h"
#include "tests/OnlineGame.h"
#include "tests/WindowGame.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"

namespace {

constexpr double kDay = 86400;

struct Notifications : testing::Test, OnlineGame {
    Notifications() {
        manager.Init();
        files["Views.json"] =
            R"({"components": {"PopViewManager": {"TemplateList": ["Shell/PopWindowManager.json"]}}})";
        engine::Instantiate("Views.json");
        PopViewManager::Instance().Init();
        AskTheServerForTheTime();
        manager.Event_NotificationStateChanged.Add(&manager, [this] { ++changes; });
    }

    void Leave() {
        world.input.Pause();
        world.Rest(0);
    }
    void ComeBack() {
        world.input.Resume();
        world.Rest(0);
        WaitForServerTime();
    }
    // Who comes back asks for it. A late reply would undo what the test then does to the clock.
    void WaitForServerTime() {
        WaitFor([] { return !NetworkTimeHelper::Instance().IsGettingServerTime(); });
    }
    std::string Tip() { // the one on top; empty if there is none
        WaitForServerTime();
        Play(0.2); // until one that was closed has faded
        const auto& tips = PopWindowManager::Instance()->GetNode().Find("Tips")->Children();
        return tips.empty() ? "" : tips.back()->Name();
    }
    template <class View>
    View& TipView() {
        return *PopWindowManager::Instance()->GetNode().GetBelow<View>();
    }
    std::size_t Mails() const { return UserBasicData::Instance().MailInforList->size(); }

    NotificationManager& manager = NotificationManager::Instance();
    int changes = 0;
};

TEST_F(Notifications, AreOfferedAndThankedFor) {
    // This tip is already up, so the check must not lay its own over it.
    PopWindowManager::Instance()->PopTip<SimpleTipView>("Map/Notification/NotificationRewardTipView");
    manager.CheckIfNeedPopTip();
    EXPECT_EQ(Tip(), "NotificationRewardTipView") << "one after the other";
    TipView<SimpleTipView>().Close();

    manager.CheckIfNeedPopTip();
    ASSERT_EQ(Tip(), "NotificationTipView");
    TipView<NotificationTipView>().OnConfirmButtonClick();
    ASSERT_EQ(Tip(), "SystemNotificationView");
    TipView<SystemNotificationView>().Choose(false);
    EXPECT_EQ(Tip(), "");
    EXPECT_FALSE(manager.IsNotificationWorking());
    manager.CheckIfNeedPopTip();
    EXPECT_EQ(Tip(), "") << "nobody is asked twice in three days";

    // One second past the three days for which a refusal silences the question.
    world.clock.Advance(3 * kDay + 1);
    manager.CheckIfNeedPopTip();
    TipView<NotificationTipView>().OnConfirmButtonClick();
    TipView<SystemNotificationView>().Choose(true);
    EXPECT_EQ(Tip(), "NotificationRewardTipView");
    EXPECT_TRUE(manager.IsNotificationWorking());
    EXPECT_GT(changes, 0);
    TipView<SimpleTipView>().Close();

    // Turns them off in the game alone; the phone's permission from above stays.
    manager.ToggleNotificationSend(false);
    world.clock.Advance(7 * kDay); // the server still tells the time of the beginning
    manager.CheckIfNeedPopTip();
    TipView<NotificationTipView>().OnConfirmButtonClick();
    EXPECT_EQ(Tip(), "") << "the phone permits them already";
    EXPECT_TRUE(manager.IsNotificationWorking());
}

TEST_F(Notifications, BringAGiftForEachDayThatTheyAreOn) {
    manager.GoToNotificationSetting();
    TipView<SystemNotificationView>().Choose(true);
    world.clock.Advance(kDay);
    Leave();
    EXPECT_EQ(Mails(), 0u);
    world.clock.SetUtc(world.clock.Utc() + 5'000 * std::int64_t{86'400});
    // Coming back fetches the server's time, which hasn't moved, so the 5,000 days count for
    // nothing.
    ComeBack();
    EXPECT_EQ(Mails(), 0u) << "the player has set the device's clock";

    world.clock.Advance(kDay + 1);
    Leave();
    EXPECT_EQ(Mails(), 1u);
    UserBasicData::Instance().MailInforList->clear();
    // The gift starts the day anew, so leaving again at once brings none.
    Leave();
    EXPECT_EQ(Mails(), 0u);
    world.clock.Advance(kDay + 1);
    Leave();
    EXPECT_EQ(Mails(), 1u);
    UserBasicData::Instance().MailInforList->clear();

    // 30,000 days are 2,592,000,000 seconds, more than a 32-bit int holds, hence the 64-bit
    // factor. The time passed since the last gift comes out negative and must not earn one.
    world.clock.SetUtc(world.clock.Utc() - 30'000 * std::int64_t{86'400});
    Leave();
    EXPECT_EQ(Mails(), 0u) << "a clock that was set back";
    manager.ToggleNotificationSend(false);
    world.clock.Advance(2 * kDay);
    Leave();
    EXPECT_EQ(Mails(), 0u);
}

// Whoever closes the window never pauses the game.
TEST(NotificationGift, ComesAtAStartOnceTheServerHasToldTheTime) {
    for (const bool isTimeKnown : {true, false}) {
        OnlineGame game;
        LocalNotificationService::Instance().Permit(true);
        UserDeviceLocalData::Instance().NotificationToggle = true;
        // Opened 86,401 seconds before 1,800,000,000: a day and one second, so a gift is due as
        // soon as the time is known.
        UserDeviceLocalData::Instance().NotificationOpenTime = 1'800'000'000 - 86'400 - 1;
        if (isTimeKnown)
            game.AskTheServerForTheTime();
        NotificationManager::Instance().Init();
        const auto& mails = *UserBasicData::Instance().MailInforList;
        EXPECT_EQ(mails.size(), isTimeKnown ? 1u : 0u);
        // Brings the gift that had to wait, but no second one where Init has already given it.
        game.AskTheServerForTheTime();
        EXPECT_EQ(mails.size(), 1u);
    }
}

// As a button that leads from a window to the store.
TEST_F(WindowGame, InvitesToRemindersAfterTheLastOfSeveralWindows) {
    WindowInfo first, second;
    // All three do nothing: the manager needs something to call, but no window has to appear.
    first.Open = first.ForceToCloseImmediately = second.Open = [] {};
    WindowManager& windows = WindowManager::Instance();
    NotificationManager::Instance().Init();
    windows.ApplyToOpen(first);
    NotificationManager::Instance().CheckIfNeedPopTip();
    windows.ClearAllWindows();
    // Follows within the same frame, so the cleared windows don't yet count as the last ones and
    // the tip holds back.
    windows.ApplyToOpen(second);
    Play(0.5);
    EXPECT_FALSE(PopWindowManager::Instance()->IsTipShown());
    windows.TellClosed(second);
    Play(0.5);
    EXPECT_TRUE(PopWindowManager::Instance()->IsTipShown());
}

} // namespace
