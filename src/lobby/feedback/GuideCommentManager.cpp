/*
 * Decides when players may be asked about the game, and when a visit to the store's page pays.
 * Flags in memory limit the questions by scene and by run, while the saved player data holds the
 * day of the last feedback and whether an invitation is open. Both RateUsHandler and the
 * RateUsEvent lead to JumpToStoreScorePage, where the payment is made.
 */
#include "lobby/feedback/GuideCommentManager.h"

#include "config/LocalizationConfig.h"
#include "engine/core/World.h"
#include "events/SceneEvents.h"
#include "events/SocialEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "lobby/rules/ScoreAppSystem.h"
#include "net/ServerConfig.h"
#include "social/rules/MailFactory.h"
#include "social/rules/MailInfoManager.h"
#include "ui/scenes/ScenesController.h"
#include "userdata/CreditsManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "utility/StringUtility.h"
#include "utility/TimeUtility.h"

GuideCommentManager::GuideCommentManager() {
    TovrelEventManager::instance().AddListener(this, &GuideCommentManager::OnLoadSceneFinished);
    TovrelEventManager::instance().AddListener(this, &GuideCommentManager::OnRateUs);
    // The open invitation is kept as a flag in the player's data, and the mail is made from it
    // again whenever the mails have loaded.
    MailInfoManager::Instance().LoadMailSuccess.Add(this, [this] {
        if (IfRateUsMailOnLoad())
            AddRateUsMail();
    });
}

void GuideCommentManager::OnLoadSceneFinished(const LoadSceneFinishedEvent&) {
    // Only the question after a win comes back with a new scene; the one in the lobby stays used
    // up for the run.
    _isHadShowWhenBigWin = false;
}

bool GuideCommentManager::CanShowWhenBigWin() const {
    // The question in the lobby rules out the one after a win for new players only.
    const bool wasAskedInLobby = UserBasicData::Instance().IsNewPlayer && _isHadShowWhenLoadLoddy;
    return !_isHadShowWhenBigWin && !wasAskedInLobby && !IsHadShowFeedBackWindow();
}

bool GuideCommentManager::CanShowWhenLoadLoddy() const {
    const ScenesController& scenes = ScenesController::Instance();
    const bool comesHome =
        scenes.IsInMainMapScene() && scenes.PreviousSceneName() == ScenesController::GameSceneName;
    return UserBasicData::Instance().IsNewPlayer && comesHome && !_isHadShowWhenLoadLoddy &&
        !IsHadShowFeedBackWindow();
}

bool GuideCommentManager::IsHadShowFeedBackWindow() const {
    return TimeUtility::IsSameDay(
        UserBasicData::Instance().LastGuideStarCommentTime, NetworkTimeHelper::Instance().GetNowTimeStamp());
}

void GuideCommentManager::SetHadShow(bool isLoadLobby) {
    (isLoadLobby ? _isHadShowWhenLoadLoddy : _isHadShowWhenBigWin) = true;
    // A new question earns a new reward: without this, GiveUserReward would take the payment for
    // the last one as valid for this one too.
    _isPaid = false;
}

void GuideCommentManager::SetLastShowFeedBackWindowTimeStamp() {
    UserBasicData& player = UserBasicData::Instance();
    // From here on IsHadShowFeedBackWindow holds until the day changes, which silences both
    // questions.
    player.LastGuideStarCommentTime = NetworkTimeHelper::Instance().GetNowTimeStamp();
    player.Save();
}

void GuideCommentManager::RateUsHandler() {
    JumpToStoreScorePage();
    // The jump has already cleared the invitation flag, so the mail removed here isn't made again
    // at the next load.
    MailInfoManager::Instance().RemoveMailByType(MailFactory::kRateUsType);
    TovrelEventManager::instance().Raise(RatedUsEvent());
}

void GuideCommentManager::JumpToStoreScorePage() {
    engine::World::Current().application.onOpenPage.Raise(ServerConfig::GoogleStoreScorePageUrl());
    // Lives to the end of the method and so spans both the reward and the note after it.
    const SaveOnce once;
    GiveUserReward();
    SetNeverShow();
}

void GuideCommentManager::GiveUserReward() {
    // A reference, so that clearing it below changes the player's data and not a copy.
    SavedAtOnce<bool>& isInvited = UserBasicData::Instance().IsLaterShowRateUs;
    // Pays for a question not yet paid or for an open invitation. After one question the first
    // visit pays and the second doesn't; if a mail is then added, the third pays once more. When
    // both hold, a single payment settles them together.
    if (!_isPaid || isInvited)
        CreditsManager::Instance().AddCredits(ScoreAppSystem::Reward(), CreditsChangeSource::RateGameBonus);
    _isPaid = true;
    isInvited = false;
}

void GuideCommentManager::AddRateUsMail() {
    // This flag makes the next visit to the store pay, even if the last question has been paid
    // for.
    UserBasicData::Instance().IsLaterShowRateUs = true;
    MailInfoManager::Instance().AddMailInfoAndSave(
        MailFactory::CreateRateUsMail(RateUsContent(), ScoreAppSystem::Reward()));
    TovrelEventManager::instance().Raise(SendRateUsMailEvent());
    TovrelEventManager::instance().Raise(UpdateMailBarStateEvent{"GetMail"});
}

void GuideCommentManager::NeverShowHandler() {
    // The refusal still leaves an invitation in the mail.
    SetNeverShow();
    AddRateUsMail();
}

// Only noted: players who have said so are asked all the same.
void GuideCommentManager::SetNeverShow() {
    UserBasicData::Instance().IsNeverShowGuideComment = true;
}

bool GuideCommentManager::IfRateUsMailOnLoad() const {
    return UserBasicData::Instance().IsLaterShowRateUs;
}

std::string GuideCommentManager::RateUsContent() const {
    return LocalizationConfig::Instance().GetValue(
        "rateUsWindow_android", StringUtility::ConvertDigitalULongToString(ScoreAppSystem::Reward()));
}
