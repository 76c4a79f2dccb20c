#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Step.h"
#include "framework/Callback.h"
#include "framework/SimpleSingleton.h"
#include "sdk/MomentsAdapter.h"

#include <nlohmann/json_fwd.hpp>

#include <map>
#include <string>
#include <vector>

ENUM(CurrencyType, Moments)

// Moments coins, and the campaigns whose rewards players get for them. The game server keeps the coins and
// decides about exchanges; what is known here is what it has said last, and is gone with the run.
class MomentsManager : public SimpleSingleton<MomentsManager> {
public:
    // These ask the servers. Whoever shows the answers hears CurrencyChangeEvent and MomentsItemChangeEvent.
    void RequestMomentsCoin();
    void RequestRewardInfo(const std::vector<std::string>& campaignIds);
    void AddMomentsCoin(int addition, const std::string& order); // if the server knows the order

    // Why it can't be, or an empty text: then the exchange is under way, and nothing else can be exchanged.
    // MomentsExchangeEvent tells its success. If no reply comes the player may always try again, with however
    // few coins: a reward that was taken all the same is not paid twice.
    std::string ExchangeReward(const std::string& campaignId, const std::string& email);
    std::string CanExchangeReward(const std::string& campaignId) const;
    bool IsExchanging() const { return !_exchangingItem.empty(); }

    std::uint64_t GetMomentsCoin() const { return _momentsCoin; }
    const MomentsItem* GetMomentsItem(const std::string& campaignId) const; // null before it was requested
    static std::vector<std::string> GetItemIdList();

private:
    engine::Step Call(
        std::string route,
        nlohmann::ordered_json members,
        Callback<const nlohmann::ordered_json&> onReply,
        Callback<const nlohmann::ordered_json*> onFailure);
    void AskForCoin(const std::string& route, nlohmann::ordered_json members, const std::string& reason);
    void SetMomentsCoin(const nlohmann::ordered_json& reply, const std::string& reason);
    void OnGetRewardInfoCallback(const MomentsItem& item);

    std::map<std::string, MomentsItem> _momentsItems; // by campaign
    std::string _exchangingItem;                      // the campaign of the exchange under way
    std::uint64_t _momentsCoin = 0;
    engine::StepHost _steps;
};
