/*
 * Fetches the player's friends and waiting gifts from Facebook, asks the game's server for the
 * levels of the friends, and sends and collects gifts within daily limits. Init starts a pass that
 * repeats until both lists are there; the gifts can also be fetched alone, and the pass then waits
 * for that step instead of starting another. What was sent and how much was collected today is
 * kept on the device, while the ids of paid requests are in the user's data, so that a request
 * which Facebook still lists isn't paid twice.
 */
#include "social/rules/FriendManager.h"

#include "config/FriendSettingConfig.h"
#include "core/features/RTPCtrlManager.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "events/AccountEvents.h"
#include "events/SceneEvents.h"
#include "events/SocialEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "net/NetWorkHelper.h"
#include "sdk/FacebookHelper.h"
#include "sdk/FacebookUtility.h"
#include "sdk/analytics/AnalysisManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserSocial.h"
#include "utility/BuildUtility.h"
#include "utility/TimeUtility.h"

#include <algorithm>

using engine::Json;
using engine::Pending;
using engine::Step;

namespace {

constexpr double kTimeLimit = 10; // seconds of play
// After the first request, so four in a row at most.
constexpr int kMostServerRetries = 3;

using Gift = std::map<GiftType, int>;

const FriendSettingConfig& Settings() {
    return FriendSettingConfig::Instance();
}

UserDeviceLocalData& Device() {
    return UserDeviceLocalData::Instance();
}

Gift DefaultGift() {
    return {{GiftType::Credit, Settings().GiftCoins()}};
}

// As it travels: {"Credit":500}.
std::string ToText(const Gift& gift) {
    Json json = Json::object();
    for (const auto& [type, amount] : gift)
        json[std::string(engine::NameOf(type))] = amount;
    return json.dump();
}

// Another player's request may say anything.
Gift ReadGift(const std::string& text) {
    Gift gift;
    // Damaged text gives a value that isn't an object, and so an empty gift instead of an
    // exception. Amounts are cut to what one gift may bring: with GiftCoins at 500,
    // {"Credit":9999} becomes 500 and {"Credit":-3} becomes 0, while {"Credit":"500"} is left out
    // as it isn't a number.
    const Json json = Json::parse(text, /*callback=*/nullptr, /*allow_exceptions=*/false);
    for (const GiftType type : {GiftType::Credit, GiftType::Lucky, GiftType::Diamond}) {
        const auto amount = json.is_object() ? json.find(engine::NameOf(type)) : json.end();
        if (amount != json.end() && amount->is_number())
            gift[type] = static_cast<int>(std::clamp<double>(*amount, 0, Settings().GiftCoins()));
    }
    return gift;
}

int CreditsOf(const FriendData& data) {
    const auto credits = data.Gift.find(GiftType::Credit);
    return credits == data.Gift.end() ? 0 : credits->second;
}

// Each once, in the order of the ids.
FriendManager::List
Select(const FriendManager::List& list, std::string FriendData::*key, const std::vector<std::string>& ids) {
    // The key is a member pointer, so that friends are found by ID and gifts by RequestID with the
    // same code. Ids that aren't in the list are passed over: b, a, x, b gives the entries of b
    // and a.
    FriendManager::List selected;
    for (const std::string& id : ids) {
        const auto data = std::ranges::find_if(list, [&](const auto& entry) { return (*entry).*key == id; });
        if (data != list.end() && std::ranges::find(selected, *data) == selected.end())
            selected.push_back(*data);
    }
    return selected;
}

void KeepLast(FriendManager::List& list, std::ptrdiff_t count) {
    // Takes entries off the front: of five with a count of 2, the first three go. The clamp lets
    // callers pass a negative count, which empties the list, or one beyond its size, which leaves
    // it whole.
    list.erase(list.begin(), list.end() - std::clamp<std::ptrdiff_t>(count, 0, std::ssize(list)));
}

std::shared_ptr<FriendData> ReadFriend(const Json& person, int level) {
    const auto data = std::make_shared<FriendData>();
    // A missing or wrongly typed member throws here, and the steps that read lists catch it.
    data->Name = person.at("name");
    data->ID = person.at("id");
    data->ICON = FacebookHelper::GetProfilePictureURLWithID(data->ID);
    data->Level = level;
    return data;
}

// What Facebook answers, or null.
Pending<Json> Ask(void (*question)(FacebookCallback)) {
    Pending<Json> answer;
    question([answer](const FacebookResult& result) mutable {
        // Null stands for a failed question, so that the waiting step can tell it from an answer
        // with an empty list.
        answer.Complete(FacebookUtility::ResultValid(result) ? result.ResultDictionary : Json());
    });
    return answer;
}

// Calls back with each entry of a list that Facebook has answered with. False if there is no such list.
bool ForEach(const Json& answer, const char* list, const Callback<const Json&>& read) {
    // Has to be checked first, since reading an absent member of a constant Json is undefined. A
    // list without "data" throws instead, as damaged.
    if (!answer.contains(list))
        return false;
    for (const Json& entry : answer[list].at("data"))
        read(entry);
    return true;
}

void DeleteRequest(const std::string& id) {
    FacebookUtility::DeleteAppRequests(id, [](const FacebookResult&) {}); // its list tells when it is gone
}

} // namespace

FriendManager::FriendManager() {
    TovrelEventManager::instance().AddListener(this, &FriendManager::OnUserDataLoad);
    TovrelEventManager::instance().AddListener(this, &FriendManager::OnEnterMainMapScene);
    engine::Status& status = engine::World::Current().status;
    status.Add(this, "friends", [this] {
        std::vector<std::string> friends;
        for (const auto& data : SendList())
            friends.push_back(
                data->Name + ':' + std::to_string(data->Level) + (IsSentToday(*data) ? ":sent" : ""));
        return friends;
    });
    status.Add(this, "gifts", [this] {
        std::vector<std::string> gifts;
        for (const auto& data : CollectList())
            gifts.push_back(data->Name + ':' + std::to_string(CreditsOf(*data)));
        return gifts;
    });
}

// --- the lists

void FriendManager::OnUserDataLoad(const UserDataLoadEvent&) {
    // Read before the steps are stopped and the flag is cleared, as both would make it false. It
    // remembers that a window has asked for the friends, who then have to be fetched for the new
    // account too.
    const bool isWanted = _hasAllFriends || _pass.IsRunning();
    _steps.StopAll();
    _send = _collect = {};
    _hasAllFriends = false;
    SendScrollViewHandler.Raise();
    CollectScrollViewHandler.Raise();
    TovrelEventManager::instance().Raise(FaceBookCollectListEvent());
    // Init comes to FetchGifts as well, but finds this step running and waits for it.
    FetchGifts();
    if (isWanted && FacebookHelper::IsLoggedIn())
        Init();
}

void FriendManager::FetchGifts() {
    // Called from the lobby, after a change of account and in each round of a pass, so it must do
    // nothing while a fetch is running or once one has succeeded.
    if (FacebookHelper::IsLoggedIn() && !_collect.isFetched && !_gifts.IsRunning())
        _gifts = _steps.Start(InitCollectFriends());
}

void FriendManager::Init() {
    // A second call replaces the running pass, so that there are never two of them asking side by
    // side. A fetch of gifts goes on, as it has its own handle.
    _pass.Stop();
    _serverRetries = 0;
    _pass = _steps.Start(InitFriends());
}

Step FriendManager::InitFriends() {
    // Each round asks again just for the list that is still missing. Logging out ends the loop at
    // its next check.
    while (FacebookHelper::IsLoggedIn()) {
        co_await InitSendFriends();
        FetchGifts();
        co_await engine::Until([this] { return !_gifts.IsRunning(); });
        co_await GetInfoFromServer();
        SaveFriendList();
        // Set after the first round even if a list has failed: it means that both were asked for,
        // and isFetched tells whether they came.
        _hasAllFriends = true;
        SendScrollViewHandler.Raise();
        CollectScrollViewHandler.Raise();
        if (_send.isFetched && _collect.isFetched)
            co_return;
        co_await engine::Seconds(1);
    }
}

Step FriendManager::InitSendFriends() {
    if (_send.isFetched)
        co_return;
    const Json answer = co_await Ask(FacebookUtility::GetFriendsList);
    if (answer.is_null())
        co_return;
    try {
        List friends;
        ForEach(answer, "friends", [&friends](const Json& person) {
            const auto data = ReadFriend(person, person.value("level", 0));
            data->Gift = DefaultGift();
            // Facebook's list doesn't tell when a gift was sent, so the time comes from the
            // device. Without it, friends could get a second gift on the same day after a restart.
            if (const FriendData* known = Device().GetFriendData(data->ID))
                data->LastSendTime = known->LastSendTime;
            friends.push_back(data);
        });
        // Replaced in one go once every entry was read. A damaged one throws before this,
        // isFetched stays false, and the next round of the pass asks again.
        _send = {std::move(friends), /*isFetched=*/true};
    } catch (const Json::exception& error) {
        engine::LogWarning("Facebook's list of friends is damaged: ", error.what());
    }
}

Step FriendManager::InitCollectFriends() {
    const Json answer = co_await Ask(FacebookUtility::GetAppRequests);
    if (answer.is_null())
        co_return;
    try {
        // Ids of requests that were paid but may still be listed. With 1, 2 and 3 settled and
        // Facebook listing 2 and 4, request 2 is asked to go once more, 4 becomes a gift, and just
        // 2 remains settled.
        std::set<std::string>& settled = *UserBasicData::Instance().SettledGifts;
        std::set<std::string> stillThere;
        List gifts;
        const bool hasList = ForEach(answer, "apprequests", [&](const Json& request) {
            const std::string id = request.at("id");
            if (settled.contains(id)) {
                stillThere.insert(id);
            } else if (request.contains("data")) {
                const auto data = ReadFriend(request.at("from"), request.value("level", 0));
                data->Gift = ReadGift(request["data"]);
                data->RequestID = id;
                gifts.push_back(data);
            }
        });
        _collect = {std::move(gifts), /*isFetched=*/true};
        // Without a list nothing shows which requests are gone, so the ids have to stay; dropping
        // one too early would let its gift be paid again.
        if (hasList)
            settled = stillThere;
        std::ranges::for_each(stillThere, DeleteRequest);
        TovrelEventManager::instance().Raise(FaceBookCollectListEvent());
    } catch (const Json::exception& error) {
        engine::LogWarning("Facebook's list of requests is damaged: ", error.what());
    }
}

Step FriendManager::GetInfoFromServer() {
    if (SendList().empty())
        co_return;
    Json ids = Json::array();
    for (const auto& data : SendList())
        ids.push_back(UserIDWithPrefix::GetFBIDWithPrefix(data->ID));
    const Callback<const Json&> onReply = [this](const Json& reply) {
        UpdateLevels(reply);
        _serverRetries = 0;
    };
    const Callback<const Json*> onFailure = [this](const Json*) {
        // Runs as a step of its own, which the pass doesn't wait for. Its levels may therefore
        // come after the lists were shown, and UpdateLevels raises the event again for them.
        if (++_serverRetries <= kMostServerRetries)
            _steps.Start(GetInfoFromServer());
        else
            _serverRetries = 0;
    };
    const Json request{
        {"ProjectName", BuildUtility::GetProjectName()},
        {"SocialIdArray", ids},
        {"FieldsArray", {"UserLevel"}}};
    co_await NetWorkHelper::UniversalNetCall(
        kTimeLimit, "user_data/get_by_social_id", request, onReply, onFailure);
}

void FriendManager::UpdateLevels(const Json& reply) {
    // Collected by plain Facebook id, without the prefix that the request has added. If an entry
    // is damaged, the levels read before it still count, and friends who aren't in the reply keep
    // the level they have.
    std::map<std::string, int> levels;
    try {
        for (const Json& player : reply.value("DataArray", Json::array())) {
            if (player.contains("SocialId"))
                levels[UserIDWithPrefix::GetFBIDNoPrefix(player["SocialId"])] = player.at("UserLevel");
        }
    } catch (const Json::exception& error) {
        engine::LogWarning("the levels of friends are damaged: ", error.what());
    }
    for (const auto& data : SendList()) {
        if (const auto level = levels.find(data->ID); level != levels.end())
            data->Level = level->second;
    }
    if (_hasAllFriends) // it was the second try
        SendScrollViewHandler.Raise();
}

void FriendManager::SaveFriendList() const {
    std::map<std::string, FriendData> friends;
    for (const auto& data : SendList())
        friends.emplace(data->ID, *data);
    Device().SetFriendDataList(friends);
}

// --- gifts

int FriendManager::SendMax() {
    return Settings().SendNumMax();
}

int FriendManager::SendLeft() {
    // Never below 0, even if the limit has become smaller than what was already sent today.
    return std::max(SendMax() - Device().FriendSendGiftNum(), 0);
}

int FriendManager::CollectMax() {
    return Settings().CollectNumMax();
}

int FriendManager::CollectLeft() {
    return std::max(CollectMax() - Device().FriendCollectGiftNum(), 0);
}

bool FriendManager::IsSentToday(const FriendData& data) {
    return TimeUtility::IsSameDay(data.LastSendTime, NetworkTimeHelper::Instance().GetNowTime());
}

void FriendManager::SendGift(const std::vector<std::string>& friendIds, Callback<> end) {
    List receivers = Select(SendList(), &FriendData::ID, friendIds);
    // Those whose gift is still on its way have no new LastSendTime yet, so _receivers has to keep
    // them from getting a second one.
    std::erase_if(
        receivers, [this](const auto& data) { return IsSentToday(*data) || _receivers.contains(data->ID); });
    // SendLeft falls only when Facebook has answered, so gifts on their way are taken off here:
    // with 5 left and 2 under way, 3 more can go. If nobody remains, no request is made and end
    // isn't called.
    KeepLast(receivers, SendLeft() - std::ssize(_receivers));
    if (receivers.empty())
        return;
    std::vector<std::string> ids;
    for (const auto& data : receivers)
        ids.push_back(data->ID);
    _receivers.insert(ids.begin(), ids.end());
    const std::string gift = ToText(DefaultGift());
    AnalysisManager::Instance().SendGiftProcess("send", gift);
    FacebookUtility::SendGift(ids, gift, [=, this](const FacebookResult& result) {
        // Released whatever the result is, so that a failed gift can be tried again. After a
        // success OnGiftsSent marks them right away.
        for (const std::string& id : ids)
            _receivers.erase(id);
        OnGiftsSent(result);
        end();
    });
}

void FriendManager::OnGiftsSent(const FacebookResult& result) {
    if (FacebookUtility::ResultValid(result)) {
        // Facebook tells who has really been sent the request, and just those are marked and
        // counted.
        const List receivers = Select(SendList(), &FriendData::ID, result.To);
        if (receivers.empty())
            return;
        int credits = 0;
        for (const auto& data : receivers) {
            data->LastSendTime = NetworkTimeHelper::Instance().GetNowTime();
            credits += CreditsOf(*data);
        }
        *Device().FriendSendGiftNum() += static_cast<int>(receivers.size());
        *Device().FriendSendCreditsDailySum() += credits;
        SaveFriendList();
        AnalysisManager::Instance().SendGift(credits, Device().FriendSendCreditsDailySum());
    }
    AnalysisManager::Instance().SendGiftProcess("end", result.Error);
}

// Counted before they are paid: killed in between, a player has fewer gifts left today, never more.
std::uint64_t FriendManager::CollectGifts(const std::vector<std::string>& requestIds) {
    List gifts = Select(CollectList(), &FriendData::RequestID, requestIds);
    KeepLast(gifts, CollectLeft());
    if (gifts.empty())
        return 0;
    int credits = 0;
    for (const auto& data : gifts)
        credits += CreditsOf(*data);
    *Device().FriendCollectGiftNum() += static_cast<int>(gifts.size());
    *Device().FriendCollectCreditsDailySum() += credits;
    // Has to come before the payment, which is what makes the rule above hold.
    Device().Save();
    {
        // Holds the removal from the list, the settled ids, the credits and the luck together in
        // one save. If the ids were saved apart from the credits, a gift could be lost or paid
        // twice.
        const SaveOnce once;
        for (const auto& data : gifts) {
            // The entries live on in gifts, which shares them and is still needed below.
            std::erase(_collect.friends, data);
            UserBasicData::Instance().SettledGifts->insert(data->RequestID);
        }
        CreditsManager::Instance().AddCredits(
            static_cast<std::uint64_t>(credits), CreditsChangeSource::FBReceiveGiftBonus, /*save=*/false);
        const float lucky = Settings().CreditsToLuckyFactor() * static_cast<float>(credits);
        RTPCtrlManager::Instance().AddLucky(static_cast<std::int64_t>(lucky), /*save=*/true);
    }
    // Until the record is written, the request is the only proof of the gift, so it mustn't go
    // yet. If it stays, its settled id lets InitCollectFriends ask for its removal later.
    if (UserBasicData::Instance().IsWritten()) {
        for (const auto& data : gifts)
            DeleteRequest(data->RequestID);
    }
    AnalysisManager::Instance().CollectGift(credits, Device().FriendCollectCreditsDailySum());
    TovrelEventManager::instance().Raise(FaceBookCollectGiftEvent());
    return static_cast<std::uint64_t>(credits);
}
