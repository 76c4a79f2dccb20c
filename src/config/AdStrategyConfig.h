#pragma once
#include "config/ConfigTable.h"
#include "tables/AdStrategyData.h"

#include <optional>
#include <utility>

// Which ads players see, and what they get for watching. GroupConfig tells the strategy for a player.
class AdStrategyConfig : public ConfigTable<AdStrategyConfig, AdStrategyData> {
public:
    static constexpr const char* Name = "AdStrategy";
    static void Check(const std::vector<AdStrategyData>& rows, const TellMistake& tell);

    // A strategy that doesn't exist allows all ads and pays nothing.
    const AdStrategyData& GetStrategyDataById(int id) const;
    bool IsDoubleWinRewardAdActive(int id) const { return GetStrategyDataById(id).RewardDoubleWin; }
    bool IsRewardLobbyAdActive(int id) const { return GetStrategyDataById(id).RewardLobby; }
    bool IsRewardStoreAdActive(int id) const { return GetStrategyDataById(id).RewardBuy; }
    bool IsLoginAdActive(int id) const { return GetStrategyDataById(id).Login; }
    bool IsFailAdActive(int id) const { return GetStrategyDataById(id).Fail; }
    bool IsHasMailRewardAd(int id) const { return GetStrategyDataById(id).MailAd; }
    bool IsHasNewBigWinRewardAd(int id) const { return GetStrategyDataById(id).NewBigWinReward; }
    bool IsInterstitialActive(int id) const { return GetStrategyDataById(id).InterstitialMachine; }
    bool IsInterstitialActiveExitMachine(int id) const {
        return GetStrategyDataById(id).InterstitialExitMachine;
    }
    bool IsRewardDisableInterstitial(int id) const {
        return GetStrategyDataById(id).IsRewardDisableInterstitial;
    }

    int GetRewardADSLimit(int id) const { return GetStrategyDataById(id).GetRewardADSLimit; } // a day
    int GetBigWinRewardInterval(int id) const { return GetStrategyDataById(id).BigWinRewardInterval; }
    int GetHomeInInterstitialInterval(int id) const { return GetStrategyDataById(id).InterstitialHomeIn; }
    int GetInterstitialCooldownTime(int id) const { return GetStrategyDataById(id).InterstitialCooldownTime; }
    int GetInterstitialProtectedTimeForNewUser(int id) const {
        return GetStrategyDataById(id).InterstitialIntervalForNewUser;
    }
    int GetPlaqueADSPlayEnterMachineLimit(int id) const { return PlaqueInterval(id, 0); }
    int GetPlaqueADSFreshInterval(int id) const { return PlaqueInterval(id, 1); } // minutes
    int GetPlaqueADSPlayLimitInOneInterval(int id) const { return PlaqueInterval(id, 2); }

    int GetRewardCreditByTimes(int id, int times) const; // times: how many the player has watched today
    float GetRewardADSTimeInterval(int id, float amount) const; // seconds, by the dollars that were paid
    float GetInterstitialProbabilityByCurrentSpinTimes(int id) const;
    int GetMailAdRewardCreditByProb(int id) const; // drawn
    // Credits for a big win, the least and the most. They grow with the player's level.
    std::optional<std::pair<std::uint64_t, std::uint64_t>> GetBigWinAmountArea(int id) const;

private:
    int PlaqueInterval(int id, std::size_t place) const;
};
