/*
 * Keeps a local copy of the coin balance and of the campaign items as the servers last reported
 * them, and runs one exchange at a time. Coin requests and exchanges go out through Call, and
 * their replies end in SetMomentsCoin, which announces the change; item answers come by way of
 * MomentsAdapter and replace the entry in the map. Two things guard an exchange: _exchangingItem
 * blocks a second one while the first is running, and an order kept in the preferences lets a
 * failed one be asked for again under the same order. An item must have been requested before it
 * can be exchanged.
 */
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

// Where the order for such a reward is kept until the server has told what has become of it, also when the
// game ends meanwhile. By the order the server knows an exchange that is asked for again.
std::string OrderKey(const std::string& campaignId) {
    return "momentsOrder/" + UserBasicData::Instance().UDID.Get() + '/' + campaignId;
}

// Nothing was taken for the order. After any other error it may have been.
bool WasRefused(const Json& reply) {
    return reply["error"] == ServerErrorCode::momentsNoSuchCampaign ||
        reply["error"] == ServerErrorCode::momentsCoinNotEnough;
}

// An id that the config doesn't list still gives an item, but its name and price stay as the
// constructor left them.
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
    // Without a usable reply nothing happens: the failure callback is empty, so the last known
    // balance stays and no event is raised.
    const Callback<const Json&> onReply = [this, reason](const Json& reply) {
        SetMomentsCoin(reply, reason);
    };
    _steps.Start(Call(route, std::move(members), onReply, [](const Json*) {}));
}

void MomentsManager::RequestRewardInfo(const std::vector<std::string>& campaignIds) {
    for (const std::string& id : campaignIds) {
        // An item that is already in the map stays readable with its old counts until the answer
        // comes; only a new id gets an entry built from the config.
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
    World& world = World::Current();
    const std::string key = OrderKey(campaignId);
    // An order left over from an earlier try is sent again instead of a new one, which is how the
    // server can tell a repeat from a second purchase. A new one joins the device and the time,
    // such as "abc/1700000000".
    if (!world.preferences.Has(key))
        world.preferences.SetText(
            key, DeviceUtility::GetDeviceId() + '/' + std::to_string(world.clock.Utc()));

    const Callback<const Json&> onReply = [this, campaignId, key](const Json& reply) {
        World::Current().preferences.Remove(key);
        // Cleared before the events go out, so that a listener who asks CanExchangeReward is not
        // told that an exchange is still in progress.
        _exchangingItem.clear();
        SetMomentsCoin(reply, "AfterExchangeItem");
        RequestRewardInfo({campaignId});
        TovrelEventManager::instance().Raise(MomentsExchangeEvent{campaignId});
    };
    const Callback<const Json*> onFailure = [this, campaignId, key](const Json* reply) {
        // Only a refusal drops the order. With no reply (null) or another error it stays, and the
        // next try repeats it.
        if (reply && WasRefused(*reply)) { // what is known here is out of date
            World::Current().preferences.Remove(key);
            RequestMomentsCoin();
            RequestRewardInfo({campaignId});
        }
        _exchangingItem.clear();
        TovrelEventManager::instance().Raise(MomentsItemChangeEvent{campaignId}); // it is free again
    };
    _steps.Start(Call(
        "exchange_item",
        {{"campaignId", campaignId}, {"email", email}, {"order", world.preferences.Text(key)}},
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
    // This comes before the checks of counts and coins, since both may already be lower because of
    // the very exchange that is being repeated.
    if (World::Current().preferences.Has(OrderKey(campaignId)))
        return ""; // it may be paid already, and the last one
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
    std::string route, Json members, Callback<const Json&> onReply, Callback<const Json*> onFailure) {
    const UserBasicData& user = UserBasicData::Instance();
    // Each request carries the player's id and token, added here so that callers pass only what is
    // special to their route.
    members["UDID"] = user.UDID.Get();
    members["Token"] = user.ServerToken();
    return NetWorkHelper::UniversalNetCall(
        kTimeLimit,
        "moments/" + route,
        std::move(members),
        std::move(onReply),
        std::move(onFailure));
}

void MomentsManager::SetMomentsCoin(const Json& reply, const std::string& reason) {
    const Json coin = reply.value("coin", Json());
    // A reply whose coin is missing, or is not an unsigned number, leaves the balance alone and
    // raises no event.
    if (!coin.is_number_unsigned())
        return;
    // The unsigned difference may wrap, and the cast makes it negative again: from 500 to 300
    // coins the event carries -200.
    const std::uint64_t before = std::exchange(_momentsCoin, coin.get<std::uint64_t>());
    TovrelEventManager::instance().Raise(
        CurrencyChangeEvent{CurrencyType::Moments, static_cast<std::int64_t>(_momentsCoin - before), reason});
}
