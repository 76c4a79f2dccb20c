#include "social/rules/MailHelper.h"

#include "engine/core/Json.h"
#include "events/AccountEvents.h"
#include "events/SceneEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "net/FeatureRequests.h"
#include "sdk/analytics/AnalysisManager.h"
#include "social/rules/MailFactory.h"
#include "social/rules/MailInfoManager.h"
#include "social/rules/MailUtility.h"
#include "userdata/UserBasicData.h"

using engine::Json;
using engine::Step;

namespace {

constexpr std::uint64_t kMinGetMailSeconds = 120;

void Add(const MailInfor& mail) {
    if (!MailInfoManager::Instance().AddMailInfo(mail))
        return;
    const SystemMailType type = MailUtility::String2MailInforExtension(mail.Message).SystemType;
    AnalysisManager::Instance().ReceiveMail(
        MailUtility::GetMailTypeString(mail.Type), MailUtility::GetSystemMailTypeString(type));
}

// Saves what has come. False if there is nothing that the server may delete now.
bool CanRemove(MailServerFunction function, const std::vector<std::string>& ids) {
    MailInfoManager::Instance().ConfirmMissing(function, ids);
    return !ids.empty() && UserBasicData::Instance().IsWritten();
}

} // namespace

void MailHelper::Init() {
    TovrelEventManager::instance().AddListener(this, &MailHelper::OnEnterMainMapScene);
    TovrelEventManager::instance().AddListener(this, &MailHelper::OnUserDataServer);
}

// Whoever logs in with another account stays in the lobby, and its mail waits already. A login that had to
// settle which data stay ends without a success.
void MailHelper::OnUserDataServer(const UserDataServerEvent& event) {
    using enum UserDataServerEvent::ShowUI;
    const bool isOver = event.ShowUi == Success || event.ShowUi == NoOne;
    if (isOver && !_account.empty() && _account != UserBasicData::Instance().UDID.Get())
        GetAllMail();
}

void MailHelper::TryGetAllMail() {
    const std::uint64_t now = NetworkTimeHelper::Instance().GetNowTimeStamp();
    const bool isRecent = _lastReceiveMailTime <= now && now < _lastReceiveMailTime + kMinGetMailSeconds;
    if (!isRecent)
        GetAllMail();
}

void MailHelper::GetAllMail() {
    for (const auto function :
         {MailServerFunction::GetMail, MailServerFunction::GetReward, MailServerFunction::GetBillBoard})
        GetMail(function);
}

void MailHelper::GetMail(MailServerFunction function) {
    if (!NetWorkHelper::NetworkCanReach() || UserBasicData::Instance().UDID->empty() ||
        _fetches[function].IsRunning())
        return;
    _lastReceiveMailTime = NetworkTimeHelper::Instance().GetNowTimeStamp();
    _account = UserBasicData::Instance().UDID;
    _fetches[function] = _steps.Start(GetMailIE(function));
}

Step MailHelper::GetMailNow(MailServerFunction function) {
    const auto isOver = [this, function] { return !_fetches[function].IsRunning(); };
    co_await engine::Until(isOver);
    GetMail(function);
    co_await engine::Until(isOver);
}

void MailHelper::TestAddMail() {
    const Json mail{
        {"Title", "test_title"}, {"Type", 1}, {"Msg", "game_tournament"}, {"Bonus", 2000}, {"Rank", 3}};
    _steps.Start(Call(MailServerFunction::AddMail, {{"Mail", mail}}, [](const Json&) {}));
}

Step MailHelper::GetMailIE(MailServerFunction function) {
    Json reply;
    const Callback<const Json&> onReply = [&reply](const Json& answer) { reply = answer; };
    co_await Call(function, Json::object(), onReply);
    if (reply.is_null())
        co_return;
    switch (function) {
    case MailServerFunction::GetMail:
        co_await ProcessMail(reply);
        break;
    case MailServerFunction::GetReward:
        co_await ProcessReward(reply);
        break;
    default:
        ProcessBillBoard(reply);
    }
}

// Nobody hears of a reply that comes when another account plays.
Step MailHelper::Call(MailServerFunction function, Json request, Callback<const Json&> onReply) {
    const std::string account = UserBasicData::Instance().UDID;
    const Callback<const Json&> onAnswer = [&](const Json& reply) {
        if (account == UserBasicData::Instance().UDID.Get())
            onReply(reply);
    };
    const Callback<const Json*> onFailure = [](const Json*) {}; // it is asked again later
    co_await MailNetWorkHelper::NetCall(function, std::move(request), onAnswer, onFailure);
}

Step MailHelper::ProcessMail(Json reply) {
    const Json mails = reply.value("MailList", Json());
    if (!mails.is_object())
        co_return;
    std::vector<std::string> ids;
    for (const auto& [id, json] : mails.items()) {
        if (const auto mail = MailFactory::CreateMail(id, json))
            Add(*mail);
        ids.push_back(id);
    }
    if (!CanRemove(MailServerFunction::GetMail, ids))
        co_return;
    Json request;
    request["IdArray"] = ids;
    const Callback<const Json&> onReply = [&ids](const Json& answer) {
        const Json done = answer.value("SuccessIdArray", Json());
        if (!done.is_array())
            return AnalysisManager::Instance().TrackBackError(
                "DeletMailRJS", "JS Param:" + answer.dump() + ". Exception message: no SuccessIdArray.");
        std::erase_if(ids, [&done](const std::string& id) {
            return std::find(done.begin(), done.end(), Json(id)) != done.end();
        });
        MailInfoManager::Instance().ConfirmMissing(MailServerFunction::GetMail, ids);
    };
    co_await Call(MailServerFunction::DeletMail, std::move(request), onReply);
}

Step MailHelper::ProcessReward(Json reply) {
    const Json rewards = reply.value("BonusArray", Json());
    if (!rewards.is_array())
        co_return;
    std::vector<std::string> ids;
    for (const Json& reward : rewards) {
        const auto mail = MailFactory::CreateReward(reward);
        if (!mail)
            continue;
        Add(*mail);
        ids.push_back(mail->MajorKey);
    }
    if (!CanRemove(MailServerFunction::GetReward, ids))
        co_return;
    Json request;
    request["RemoveIds"] = ids;
    const Callback<const Json&> onReply = [](const Json&) {
        MailInfoManager::Instance().ConfirmMissing(MailServerFunction::GetReward, {});
    };
    co_await Call(MailServerFunction::DeleteReward, std::move(request), onReply);
}

// With the next request the server hears which notices the player has.
void MailHelper::ProcessBillBoard(const Json& reply) {
    const Json notices = reply.value("NoticeArray", Json());
    if (!notices.is_array())
        return;
    std::vector<std::string> ids;
    for (const Json& notice : notices) {
        const auto mail = MailFactory::CreateBillBoard(notice);
        if (!mail)
            continue;
        Add(*mail);
        ids.push_back(mail->MajorKey);
    }
    if (const auto last = reply.find("LastNoticeID"); last != reply.end() && last->is_string())
        UserBasicData::Instance().LastNoticeID = last->get<std::string>();
    MailInfoManager::Instance().ConfirmMissing(MailServerFunction::GetBillBoard, ids);
}
