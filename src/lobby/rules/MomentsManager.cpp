#include "lobby/rules/MomentsManager.h"

#include "config/MapSettingConfig.h"
#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "events/ActivityEvents.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "net/NetWorkHelper.h"
#include "userdata/UserBasicData.h"
#include "utility/DeviceUtility.h"

using engine::Json, engine::Step, engine::World;

namespace {

constexpr double kTimeLimit = 15; // seconds of play

MomentsItem MakeItem(const std::string& campaignId) {
    MomentsItem item(campaignId);
    for (const MapSettingConfig::MomentsCampaign& campaign :
         MapSettingConfig::Instance().GetMomentsCampaigns()) {
        if (campaign.id == campaignId) {
            item.Name = campaign.title;
            item.Price = campaign.price;
        }
    }
    return item;
}

} // namespace

void MomentsManager::RequestMomentsCoin() {
    AskForCoin("query_coin", Json::object(), "RequestNetworkData");
}

void MomentsManager::AddMomentsCoin(int addition, const std::string& order) {
    AskForCoin("add_coin", {{"addition", addition}, {"order", order}}, "AddMomentsCoin");
}

void MomentsManager::AskForCoin(const std::string& route, Json members, const std::string& reason) {
    const Callback<const Json&> onReply = [this, reason](const Json& reply) {
        SetMomentsCoin(reply, reason);
    };
    _steps.Start(Call(route, std::move(members), onReply, [] {}));
}

void MomentsManager::RequestRewardInfo(const std::vector<std::string>& campaignIds) {
    for (const std::string& id : campaignIds) {
        const MomentsItem& item = _momentsItems.try_emplace(id, MakeItem(id)).first->second;
        _steps.Start(MomentsAdapter::GetRewardInfo(
            item, [this](const MomentsItem& answer) { OnGetRewardInfoCallback(answer); }));
    }
}

void MomentsManager::OnGetRewardInfoCallback(const MomentsItem& item) {
    _momentsItems.insert_or_assign(item.Id, item);
    TovrelEventManager::instance().Raise(MomentsItemChangeEvent{item.Id});
}

std::string MomentsManager::ExchangeReward(const std::string& campaignId, const std::string& email) {
    if (const std::string reason = CanExchangeReward(campaignId); !reason.empty())
        return reason;
    _exchangingItem = campaignId;
    // Exchanges are numbered, and the number only moves on with a success. So the server knows one that is
    // asked for again, even after a restart.
    engine::Preferences& preferences = World::Current().preferences;
    const std::string key = "momentsExchanges/" + UserBasicData::Instance().UDID.Get() + '/' + campaignId;
    const std::int64_t number = preferences.Integer(key);
    const std::string order = DeviceUtility::GetDeviceId() + '/' + campaignId + '/' + std::to_string(number);

    const Callback<const Json&> onReply = [this, campaignId, key, number](const Json& reply) {
        World::Current().preferences.SetInteger(key, number + 1);
        _exchangingItem.clear();
        SetMomentsCoin(reply, "AfterExchangeItem");
        RequestRewardInfo({campaignId});
        TovrelEventManager::instance().Raise(MomentsExchangeEvent{campaignId});
    };
    const Callback<> onFailure = [this, campaignId] {
        _exchangingItem.clear();
        TovrelEventManager::instance().Raise(MomentsItemChangeEvent{campaignId}); // it is free again
    };
    _steps.Start(Call(
        "exchange_item",
        {{"campaignId", campaignId}, {"email", email}, {"order", order}},
        onReply,
        onFailure));
    return "";
}

std::string MomentsManager::CanExchangeReward(const std::string& campaignId) const {
    if (IsExchanging())
        return "Exchange In Progress";
    const MomentsItem* item = GetMomentsItem(campaignId);
    if (!item)
        return "No Such Moments Item";
    if (item->RemainingCount < 1 || item->RemainingCountInCurrentMonth < 1)
        return "Ramaining Count Not Enough";
    return _momentsCoin < item->Price ? "Moments Exchange Coin Not Enough" : "";
}

const MomentsItem* MomentsManager::GetMomentsItem(const std::string& campaignId) const {
    const auto item = _momentsItems.find(campaignId);
    return item == _momentsItems.end() ? nullptr : &item->second;
}

std::vector<std::string> MomentsManager::GetItemIdList() {
    std::vector<std::string> ids;
    for (const MapSettingConfig::MomentsCampaign& campaign :
         MapSettingConfig::Instance().GetMomentsCampaigns())
        ids.push_back(campaign.id);
    return ids;
}

Step MomentsManager::Call(
    std::string route, Json members, Callback<const Json&> onReply, Callback<> onFailure) {
    const UserBasicData& user = UserBasicData::Instance();
    members["UDID"] = user.UDID.Get();
    members["Token"] = user.ServerToken();
    return NetWorkHelper::UniversalNetCall(
        kTimeLimit,
        "moments/" + route,
        std::move(members),
        std::move(onReply),
        [onFailure = std::move(onFailure)](const Json*) { onFailure(); });
}

void MomentsManager::SetMomentsCoin(const Json& reply, const std::string& reason) {
    const Json coin = reply.value("coin", Json());
    if (!coin.is_number_unsigned())
        return;
    const std::uint64_t before = std::exchange(_momentsCoin, coin.get<std::uint64_t>());
    TovrelEventManager::instance().Raise(
        CurrencyChangeEvent{CurrencyType::Moments, static_cast<std::int64_t>(_momentsCoin - before), reason});
}
