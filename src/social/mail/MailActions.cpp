/*
 * Decides what a tap or a delete does to a mail. A tap looks up the mail's type in a table and
 * runs the handler found there, with a callback that closes the mailbox; handlers that lead to
 * another window close it first, while plain gifts leave it open. Read marks, rewards and removals
 * go through MailInfoManager, and a SaveOnce object is held across steps that belong together.
 */
#include "social/mail/MailActions.h"

#include "ads/rules/ADSShowManager.h"
#include "ads/rules/RewardADSManager.h"
#include "config/AdStrategyConfig.h"
#include "config/GroupConfig.h"
#include "events/CreditsEvents.h"
#include "events/SocialEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "missions/rules/MissionManager.h"
#include "social/mail/RegisterMail.h"
#include "social/rules/MailFactory.h"
#include "social/rules/MailInfoManager.h"
#include "social/rules/MailUtility.h"
#include "store/StoreController.h"
#include "ui/windows/UIManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"

#include <algorithm>

namespace {

void FlyCoins() {
    TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
}

// Takes the callback only to fit the table and never calls it, so the mailbox stays open for the
// next gift. A mail without a bonus is just marked read, and no coins fly.
void TakeGift(const MailInfor& mail, const Callback<>&) {
    if (!MailUtility::HasBonus(mail))
        return MailInfoManager::Instance().MarkRead(mail);
    MailInfoManager::Instance().GetReward(mail);
    FlyCoins();
}

void TakePrize(const MailInfor& mail, const Callback<>& close) {
    const int rank = MailUtility::GetRank(mail);
    // Lives until the function returns, so it also spans what TakeGift changes. The missions and
    // the event get the rank before the reward is taken.
    const SaveOnce once;
    MissionManager::Instance().TournamentReward(rank);
    TovrelEventManager::instance().Raise(TournamentGetRewardEvent{rank});
    TakeGift(mail, close);
}

void TakeLinkGift(const MailInfor& mail, const Callback<>& close) {
    const SaveOnce once;
    // With a bonus of 0 no link is recorded, but the mail still goes through TakeGift and is
    // marked read or paid there.
    if (mail.Bonus != 0)
        UserBasicData::Instance().DeepLinkList->push_back(MailFactory::GetDeepLink(mail));
    TakeGift(mail, close);
}

void AskForAddress(const MailInfor& mail, const Callback<>& close) {
    // The mark does not depend on the form: closing it unfilled leaves the mail read.
    MailInfoManager::Instance().MarkRead(mail);
    close();
    UIManager::Instance().ShowPopup<RegisterMail>("Map/Mail/RegisterMail");
}

void AskForFeedBack(const MailInfor& mail, const Callback<>& close) {
    MailInfoManager::Instance().MarkRead(mail);
    close();
    // The credits come when the feedback window calls back, not at the tap. The lambda captures
    // nothing, so it does not need the mail or the mailbox to be still there.
    UIManager::Instance().OpenFeedBackUI([] {
        MailInfoManager::Instance().AddFeedBackMailCredits();
        FlyCoins();
    });
}

void AskForStars(const MailInfor& mail, const Callback<>& close) {
    close();
    const SaveOnce once;
    TovrelEventManager::instance().Raise(RateUsEvent());
    // Removed, not just marked read, so the same mail cannot be tapped for coins twice. None of
    // these steps waits for a rating.
    MailInfoManager::Instance().RemoveMailInfo(mail);
    FlyCoins();
}

void OfferLogin(const MailInfor& mail, const Callback<>& close) {
    MailInfoManager::Instance().MarkRead(mail);
    close();
    UIManager::Instance().CickOpenFacebookLoginUI();
}

void OpenStore(const MailInfor& mail, const Callback<>& close) {
    MailInfoManager::Instance().MarkRead(mail);
    close();
    // For this kind the bonus is no amount but the number of a discount; CouponMailItem finds its
    // offer by the same number.
    StoreController::Instance().TryShowBigStore(BigStorePanelType::Buy, static_cast<int>(mail.Bonus));
}

// That is all of it for today, watched or not.
void ResetMailAd() {
    // Needs no mail, as it removes by type. That lets it serve both as the callback of the video
    // and for a mail that is deleted.
    const SaveOnce once;
    UserBasicData::Instance().LastWatchRewardAdMailTimeStamp =
        NetworkTimeHelper::Instance().GetNowTimeStamp();
    MailInfoManager::Instance().RemoveMailByType(MailFactory::kRewardAd);
}

// Players who see no ads by now get what it pays without one.
void OfferVideo(const MailInfor& mail, const Callback<>& close) {
    if (!AdStrategyConfig::Instance().IsHasMailRewardAd(GroupConfig::Instance().GetAdStrategyId()))
        return TakeGift(mail, close);
    // Only marked here; ResetMailAd takes the mail away later, when the ad calls it.
    MailInfoManager::Instance().MarkRead(mail);
    close();
    if (!RewardADSManager::Instance().TryPopRewardAd(
            ADSOpenSourceType::Mail, ADSPopWindowType::WatchAd, ResetMailAd))
        ADSShowManager::Instance().onFailure.Raise(); // the mail stays
}

// By their kinds.
constexpr struct {
    // Compared with the type of the mail as text. The first match wins, so a type listed twice
    // would never reach its second entry.
    const char* type;
    void (*tap)(const MailInfor& mail, const Callback<>& close);
} kMailActions[] = {
    {"0", TakeGift},
    {MailFactory::kRankReward, TakePrize},
    {MailFactory::kSystem, TakeGift},
    {MailFactory::kReward, TakeGift},
    {MailFactory::kBillBoard, TakeGift},
    {MailFactory::kBindEmail, AskForAddress},
    {MailFactory::kFeedBack, AskForFeedBack},
    {MailFactory::kRateUsType, AskForStars},
    {MailFactory::kFBLogin, OfferLogin},
    {MailFactory::kDiscountType, OpenStore},
    {"11", TakeGift},
    {"12", TakeGift},
    {MailFactory::kDeepLink, TakeLinkGift},
    {MailFactory::kRewardAd, OfferVideo},
};

} // namespace

void MailActions::HandleClickMail(const MailInfor& mail, const Callback<>& close) {
    const auto* action =
        std::ranges::find(kMailActions, mail.Type, [](const auto& entry) { return entry.type; });
    // A type that the table does not know pays nothing and leaves the mailbox open.
    if (action == std::end(kMailActions))
        MailInfoManager::Instance().MarkRead(mail);
    else
        action->tap(mail, close);
}

void MailActions::HandleDeleteMail(const MailInfor& mail) {
    // Returns early because ResetMailAd holds its own SaveOnce and removes the mail itself.
    if (mail.Type == MailFactory::kRewardAd)
        return ResetMailAd();
    const SaveOnce once;
    if (mail.Type == MailFactory::kFeedBack) // it comes again tomorrow
        UserBasicData::Instance().LastOpenFeedbackByMailTimeStamp =
            NetworkTimeHelper::Instance().GetNowTimeStamp();
    // Reached by feedback mails too; the condition above covers only the time stamp.
    MailInfoManager::Instance().RemoveMailInfo(mail);
}
