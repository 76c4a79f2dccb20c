/*
 * Checks the mail that offers a rewarded video, from its arrival with a scene or a lucky mode
 * event to its removal. A tap on the mail makes the ad manager announce an offer; the fixture's
 * listener keeps it, and the tests watch it, close it or find that none came. Then they look at
 * the mail list and the credits gained. Mails, user data and managers are shared singletons, so
 * the tests reset stamps and remove mails where a step must start afresh.
 */
#include "ads/rules/RewardADSManager.h"
#include "core/features/RTPCtrlManager.h"
#include "core/spin/PlayedMachine.h"
#include "events/MachineEvents.h"
#include "events/SceneEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "social/mail/MailActions.h"
#include "social/rules/MailFactory.h"
#include "social/rules/MailInfoManager.h"
#include "tests/AdGame.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"

namespace {

struct RewardAdMail : AdGame {
    RewardAdMail() {
        mails.Init();
        RewardADSManager::Instance().DoPopRewardAd.Add(
            &reader, [this](const std::shared_ptr<ADSControllerBase>& controller, ADSPopWindowType type) {
                offer = controller;
                window = type;
            });
    }
    bool IsThere() const { return mails.HasMailOfType(MailFactory::kRewardAd); }
    void EnterScene() { TovrelEventManager::instance().Raise(LoadSceneFinishedEvent{"Game", "MainMapNew"}); }
    // Dereferences the search result without a check, so a reward mail must be in the list when
    // this is called.
    const MailInfor& Mail() const {
        return *std::ranges::find(mails.MailInfoList(), MailFactory::kRewardAd, &MailInfor::Type);
    }
    // Clears the old offer first, so that one found afterwards stems from this tap. The handler
    // gets a copy of the mail, which stays valid even if handling it takes the mail out of the
    // list.
    void Tap() {
        offer = nullptr;
        MailActions::HandleClickMail(MailInfor(Mail()), [] {});
    }
    void WatchOffer(bool toItsEnd) {
        RewardADSManager::Instance().WatchRewardAd(offer);
        Watch(toItsEnd);
    }

    MailInfoManager& mails = MailInfoManager::Instance();
    std::shared_ptr<ADSControllerBase> offer;
    ADSPopWindowType window{};
};

TEST_F(RewardAdMail, ComesOnceADayAndStaysUntilItsVideoWasWatchedOrRefused) {
    for (const bool isWatched : {true, false}) {
        EnterScene();
        ASSERT_TRUE(IsThere());
        EnterScene();
        EXPECT_EQ(std::ranges::count(mails.MailInfoList(), MailFactory::kRewardAd, &MailInfor::Type), 1);
        Tap();
        ASSERT_TRUE(offer);
        const std::uint64_t credits = offer->ADSRewardCredits();
        EXPECT_GT(credits, 0u);
        // A video broken off pays nothing and leaves the mail, so the next tap must bring an offer
        // of the same size again.
        WatchOffer(/*toItsEnd=*/false);
        EXPECT_TRUE(IsThere());
        Tap();
        ASSERT_TRUE(offer);
        EXPECT_EQ(offer->ADSRewardCredits(), credits);
        if (isWatched) {
            WatchOffer(/*toItsEnd=*/true);
            EXPECT_EQ(window, ADSPopWindowType::CollectReward);
        } else {
            offer->CloseAd();
        }
        EXPECT_EQ(Gain(), isWatched ? credits : 0);
        EXPECT_FALSE(IsThere());
        UserDeviceLocalData::Instance().LastGetGetRewardADSVedioTime = DateTime(); // no pause any more
        EnterScene();
        EXPECT_FALSE(IsThere()) << "it has been there today";
        // The stamp still says that today's mail was used. Without this reset the second pass,
        // which refuses the video, would not get its mail.
        UserBasicData::Instance().LastWatchRewardAdMailTimeStamp = 0;
        // Moves the base of Gain() past the first pass's reward, since the second pass expects a
        // gain of 0.
        firstCredits = CreditsManager::Instance().Credits();
    }
}

// Luck that comes back: the return of a bet's spins is the ideal one again, and was not before.
TEST_F(RewardAdMail, ComesOnceMoreAfterBothVideosWhenLuckComesBack) {
    UserBasicData& player = UserBasicData::Instance();
    // The stamps count seconds, and 86'400 of them make a day.
    const std::uint64_t now = NetworkTimeHelper::Instance().GetNowTimeStamp(), yesterday = now - 86'400;
    // IsThere() cannot tell an old mail from one that the event brings, so the list must start
    // without it.
    mails.RemoveMailByType(MailFactory::kRewardAd);
    PlayedMachine::Instance().BetAmount = 100;
    (*player.RTPPool)[100][1] = {1000, 920, 30, 0.5f};
    // Without this condition the two rows that expect no mail would pass for the wrong reason.
    ASSERT_TRUE(RTPCtrlManager::Instance().IsRTPBackToIdeal(100));
    // Each row holds the stamp of the mail's video, that of the big win's video and whether a mail
    // is due. The mail comes again when both are of today. That row must be the last, because its
    // mail stays in the list.
    for (const auto& [mail, bigWin, isDue] :
         std::initializer_list<std::tuple<std::uint64_t, std::uint64_t, bool>>{
             {now, yesterday, false}, {yesterday, now, false}, {now, now, true}}) {
        player.LastWatchRewardAdMailTimeStamp = mail;
        player.LastWatchBigWinRewardAdTimeStamp = bigWin;
        TovrelEventManager::instance().Raise(RealRTPCalculateLuckyModeEvent());
        EXPECT_EQ(IsThere(), isDue);
    }
}

TEST_F(RewardAdMail, StaysWhenThereIsNoVideoNow) {
    EnterScene();
    int failures = 0;
    Ads().onFailure.Add(&reader, [&failures] { ++failures; });
    world.application.isOnline = false;
    Tap();
    EXPECT_FALSE(offer);
    EXPECT_EQ(failures, 1) << "the player is told";
    EXPECT_TRUE(IsThere());
}

TEST_F(RewardAdMail, PaysAtOnceWhoeverSeesNoVideosAnyMoreSinceHeHasPaid) {
    EnterScene();
    ASSERT_TRUE(IsThere());
    // Read before the tap, which removes the mail and its bonus with it.
    const std::uint64_t credits = Mail().Bonus;
    UserBasicData& player = UserBasicData::Instance();
    player.PlayerPayState = UserPayState::PayUser;
    player.RecordPayAmount(4.99f, /*save=*/true);
    Tap();
    EXPECT_FALSE(offer);
    EXPECT_EQ(Gain(), credits);
    EXPECT_FALSE(IsThere());
}

} // namespace
