#include "social/rules/MailInfoManager.h"

#include "ads/rules/ADSShowManager.h"
#include "config/AdStrategyConfig.h"
#include "config/GroupConfig.h"
#include "core/features/RTPCtrlManager.h"
#include "core/spin/PlayedMachine.h"
#include "engine/core/World.h"
#include "events/AccountEvents.h"
#include "events/CreditsEvents.h"
#include "events/MachineEvents.h"
#include "events/SceneEvents.h"
#include "events/SocialEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "net/FeatureRequests.h"
#include "sdk/analytics/AnalysisManager.h"
#include "sdk/analytics/AppsFlyerAdapter.h"
#include "social/rules/MailFactory.h"
#include "social/rules/MailUtility.h"
#include "userdata/CreditsManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserSocial.h"
#include "utility/NumberText.h"
#include "utility/TimeUtility.h"

#include <algorithm>

namespace {

UserBasicData& Player() {
    return UserBasicData::Instance();
}

int NumberOf(const MailInfor& mail) {
    return NumberText::Read<int>(mail.Type).value_or(0);
}

bool IsOfServer(const MailInfor& mail) { // the others have a text of ours
    return mail.MailTextKey.empty();
}

// What has fetched it. Its id is unique among what the same function fetches.
MailServerFunction FunctionOf(const MailInfor& mail) {
    using enum MailServerFunction;
    return mail.Type == MailFactory::kReward   ? GetReward
        : mail.Type == MailFactory::kBillBoard ? GetBillBoard
                                               : GetMail;
}

std::string SettledId(MailServerFunction function, const std::string& id) {
    return std::string(engine::NameOf(function)) + "/" + id;
}

void NoteTaken(const MailInfor& mail) {
    constexpr std::size_t kMost = 100;
    std::vector<std::string>& ids = *Player().TakenMails;
    const bool comesAgain = !IsOfServer(mail) && mail.MajorKey == mail.Type;
    if (!mail.IsOfOneDevice() || comesAgain)
        return;
    if (ids.size() == kMost)
        ids.erase(ids.begin());
    ids.push_back(mail.Id());
}

bool IsSettled(const MailInfor& mail) {
    return IsOfServer(mail) && Player().SettledMails->contains(SettledId(FunctionOf(mail), mail.MajorKey));
}

} // namespace

// --- the mailbox

void MailInfoManager::Init() {
    TovrelEventManager::instance().AddListener(this, &MailInfoManager::OnUserDataLoad);
    TovrelEventManager::instance().AddListener(this, &MailInfoManager::OnLoadSceneFinished);
    TovrelEventManager::instance().AddListener(this, &MailInfoManager::OnLoginBonus);
    TovrelEventManager::instance().AddListener(this, &MailInfoManager::OnRealRTPCalculate);
    engine::World::Current().status.Add(this, "mails", [this] {
        std::vector<std::string> mails;
        for (const MailInfor& mail : MailInfoList())
            mails.push_back(mail.Type + (mail.State == MailState::Readed ? ":read" : ":unread"));
        return mails;
    });
    LoadMailList();
    AppsFlyerAdapter::Instance().onLink.Add(this, [this] {
        if (_hasStarted)
            TryAddDeepLinkMail();
    });
}

void MailInfoManager::OnLoadSceneFinished(const LoadSceneFinishedEvent& event) {
    _hasStarted = true;
    TryAddRewardAdMail(!TimeUtility::IsToday(Player().LastWatchRewardAdMailTimeStamp));
    const bool isNew = TryAddDeepLinkMail();
    if (event.SceneName == "MainMapNew" && event.PreviousSceneName == "StartLoading")
        AnalysisManager::Instance().TrackEvent_T0X(isNew);
}

void MailInfoManager::OnLoginBonus(const LoginBonusEvent& event) {
    if (event.Service == UserSocialState::Facebook)
        RemoveMailByType(MailFactory::kFBLogin);
}

// Who has watched both videos of the day gets the mail's once more when luck comes back to him.
void MailInfoManager::OnRealRTPCalculate(const RealRTPCalculateLuckyModeEvent&) {
    if (RTPCtrlManager::Instance().IsRTPBackToIdeal(PlayedMachine::Instance().BetAmount))
        TryAddRewardAdMail(
            TimeUtility::IsToday(Player().LastWatchRewardAdMailTimeStamp) &&
            TimeUtility::IsToday(Player().LastWatchBigWinRewardAdTimeStamp));
}

void MailInfoManager::TryAddRewardAdMail(bool isDue) {
    if (!isDue || !ADSShowManager::Instance().CanShowADS(AdMoment::RewardAdMail))
        return;
    auto mail = MailFactory::CreateLocalMail(LocalMailType::RewardAdMail);
    if (!mail)
        return;
    const int strategy = GroupConfig::Instance().GetAdStrategyId();
    mail->Bonus =
        static_cast<std::uint64_t>(AdStrategyConfig::Instance().GetMailAdRewardCreditByProb(strategy));
    AddMailInfoAndSave(*mail);
}

void MailInfoManager::LoadMailList() {
    std::erase_if(Mails(), IsSettled); // on another device
    if (!Player().HasRegisterMail)
        AddLocalMail(MailFactory::CreateLocalMail(LocalMailType::BindEmailMail));
    TryAddRewardAdMail(!TimeUtility::IsToday(Player().LastWatchRewardAdMailTimeStamp));
    if (!TimeUtility::IsToday(Player().LastOpenFeedbackByMailTimeStamp))
        AddLocalMail(MailFactory::CreateLocalMail(LocalMailType::FeedBackMail));
    if (!Player().IsFirstLoadingFaceBook || UserLoginStateHelper::IsFacebookLoginState())
        std::erase_if(Mails(), [](const MailInfor& mail) { return mail.Type == MailFactory::kFBLogin; });
    else
        AddLocalMail(MailFactory::CreateLocalMail(LocalMailType::FBLoginMail));
    LoadMailSuccess.Raise();
    Changed(/*save=*/true);
}

std::vector<MailInfor>& MailInfoManager::Mails() {
    return *Player().MailInforList;
}

const std::vector<MailInfor>& MailInfoManager::MailInfoList() const {
    return Player().MailInforList;
}

const MailInfor* MailInfoManager::GetMailInfo(std::string_view majorKey) const {
    const auto mail = std::ranges::find(MailInfoList(), majorKey, &MailInfor::MajorKey);
    return mail == MailInfoList().end() ? nullptr : &*mail;
}

bool MailInfoManager::HasMailOfType(std::string_view type) const {
    return std::ranges::count(MailInfoList(), type, &MailInfor::Type) > 0;
}

int MailInfoManager::GetNotReadedMailNum() const {
    return static_cast<int>(std::ranges::count_if(
        MailInfoList(), [](const MailInfor& mail) { return mail.State != MailState::Readed; }));
}

void MailInfoManager::Changed(bool save) {
    std::ranges::stable_sort(Mails(), std::greater(), NumberOf);
    if (save)
        Player().Save();
    TovrelEventManager::instance().Raise(MailCDEvent());
}

// --- what comes

bool MailInfoManager::AddMailInfo(const MailInfor& mail) {
    const bool isThere = std::ranges::any_of(Mails(), [&mail](const MailInfor& other) {
        return other.MajorKey == mail.MajorKey && IsOfServer(other) == IsOfServer(mail) &&
            FunctionOf(other) == FunctionOf(mail);
    });
    if (isThere || IsSettled(mail))
        return false;
    Mails().push_back(mail);
    Changed(/*save=*/false);
    if (mail.IsOfOneDevice())
        TovrelEventManager::instance().Raise(GiftEvent());
    return true;
}

bool MailInfoManager::AddMailInfoAndSave(const MailInfor& mail) {
    const bool isNew = AddMailInfo(mail);
    if (isNew)
        Player().Save();
    return isNew;
}

void MailInfoManager::AddMailInfoIgnoreDuplicate(const MailInfor& mail) {
    Mails().push_back(mail);
    Changed(/*save=*/false);
}

void MailInfoManager::SendLocalNotificationRewardMail() {
    AddLocalMail(MailFactory::CreateLocalMail(LocalMailType::NotificationRewardMail));
    Player().Save();
}

void MailInfoManager::SendPassFinalRewardMail(std::uint64_t credits) {
    auto mail = MailFactory::CreateLocalMail(LocalMailType::PassFinalReward);
    if (!mail)
        return;
    const auto waiting = std::ranges::find(Mails(), mail->Type, &MailInfor::Type);
    if (waiting == Mails().end()) {
        mail->Bonus = credits;
        Mails().push_back(std::move(*mail));
    } else {
        waiting->Bonus += credits;
    }
    Changed(/*save=*/true);
}

bool MailInfoManager::TryAddDeepLinkMail() {
    constexpr const char *kValue = "deep_link_value", *kCredits = "deep_link_sub1";
    AppsFlyerAdapter& links = AppsFlyerAdapter::Instance();
    const std::string value = links.GetDeepLinkValueWithKey(kValue);
    const auto credits = NumberText::Read<std::uint64_t>(links.GetDeepLinkValueWithKey(kCredits));
    if (value.empty() || !credits || std::ranges::count(*Player().DeepLinkList, value) > 0)
        return false;
    const auto mail = MailFactory::CreateDeepLinkMail(value, *credits);
    if (!mail)
        return false;
    links.ResetDeepLinkValueWithKey(kValue);
    links.ResetDeepLinkValueWithKey(kCredits);
    return AddMailInfoAndSave(*mail);
}

// --- what the player does with it

std::vector<MailInfor>::iterator MailInfoManager::Find(const MailInfor& mail) {
    return std::ranges::find(Mails(), mail); // some have the same key
}

void MailInfoManager::MarkRead(const MailInfor& mail) {
    if (const auto found = Find(mail); found != Mails().end())
        found->State = MailState::Readed;
    Changed(/*save=*/true);
}

void MailInfoManager::GetReward(const MailInfor& mail) {
    const auto found = Find(mail);
    if (found == Mails().end())
        return;
    const MailInfor taken = *found;
    const SaveOnce once;
    RemoveMailInfo(taken);
    MailUtility::GetMailReward(taken);
    AnalysisManager::Instance().ReadMail(taken, MailUtility::String2MailInforExtension(taken.Message));
}

void MailInfoManager::AddFeedBackMailCredits() {
    const SaveOnce once;
    Player().LastOpenFeedbackByMailTimeStamp = NetworkTimeHelper::Instance().GetNowTimeStamp();
    const auto mail = std::ranges::find(Mails(), MailFactory::kFeedBack, &MailInfor::Type);
    if (mail != Mails().end() && mail->Bonus > 0)
        CreditsManager::Instance().AddCredits(mail->Bonus, CreditsChangeSource::FeedBackMailBonus);
    RemoveMailByType(MailFactory::kFeedBack);
}

void MailInfoManager::RemoveMails(const std::function<bool(const MailInfor&)>& isOver) {
    const auto count = std::erase_if(Mails(), [&isOver](const MailInfor& mail) {
        if (!isOver(mail))
            return false;
        if (IsOfServer(mail))
            Player().SettledMails->insert(SettledId(FunctionOf(mail), mail.MajorKey));
        NoteTaken(mail);
        return true;
    });
    if (count > 0)
        Changed(/*save=*/true);
}

void MailInfoManager::RemoveMailInfo(const MailInfor& mail) {
    bool isGone = false;
    RemoveMails([&](const MailInfor& other) { return !isGone && (isGone = other == mail); });
}

void MailInfoManager::RemoveMailByType(std::string_view type) {
    RemoveMails([type](const MailInfor& mail) { return mail.Type == type; });
}

void MailInfoManager::RemoveReadedBounsMail() {
    RemoveMails([](const MailInfor& mail) { // later ones go by what the player does
        return mail.State == MailState::Readed && NumberOf(mail) < 5;
    });
}

// --- the server

void MailInfoManager::ConfirmMissing(MailServerFunction function, const std::vector<std::string>& ids) {
    std::set<std::string> left;
    for (const std::string& id : ids)
        left.insert(SettledId(function, id));
    for (MailInfor& mail : Mails()) {
        const bool isGone =
            FunctionOf(mail) == function && !left.contains(SettledId(function, mail.MajorKey));
        if (mail.State == MailState::WaitingConfirm && isGone)
            mail.State = MailState::DoneConfirm;
    }
    std::erase_if(*Player().SettledMails, [&](const std::string& id) {
        return id.starts_with(SettledId(function, "")) && !left.contains(id);
    });
    Changed(/*save=*/true);
}
