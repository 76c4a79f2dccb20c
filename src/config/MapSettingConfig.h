#pragma once
#include "config/ConfigTable.h"
#include "tables/MapSettingData.h"
#include "utility/NumberText.h"

// Switches and numbers of the game. Features read those that are their own by name:
//
//   MapSettingConfig::Instance().Read("HourBonusStep", 5)
class MapSettingConfig : public ConfigTable<MapSettingConfig, MapSettingData> {
public:
    static constexpr const char* Name = "MapSetting";
    static void Check(const std::vector<MapSettingData>& rows, const TellMistake& tell);

    // An int, float, std::uint64_t or text. Missing and empty settings have the value given here.
    template <class T>
    T Read(std::string_view key, T otherwise) const {
        const std::string& text = TextOf(key);
        if constexpr (std::is_same_v<T, std::string>)
            return text.empty() ? otherwise : text;
        else
            return NumberText::Read<T>(text).value_or(otherwise);
    }
    std::string Read(std::string_view key, const char* otherwise = "") const {
        return Read<std::string>(key, otherwise);
    }
    bool IsOn(std::string_view key) const { return TextOf(key) == "1"; }

    int MinSpinCountOfPopTimeLimitStore() const; // 0 if it is no number
    std::string DailyChallengeBonusAmount() const { return Read("DailyChallengeBonusAmount", "1/2/3/4"); }
    std::string DailyChallengeBonusCredit() const {
        return Read("DailyChallengeBonusCredit", "1000/2000/3000/4000");
    }
    bool ShowAdsAtFirstTime() const { return IsOn("ShowAdsAtFirstTime"); }
    bool IsVipRoomEnable() const { return IsOn("EnableVipRoom"); }
    bool IsVipRoomBillboardEnable() const { return IsOn("EnableVipRoomBillboard"); }
    bool IsTinyMachineRoomEnable() const { return IsOn("EnableTinyRoom"); }
    int RewardAdsShowCD(); // seconds; as first asked, until the next start
    int GetLobbyID() const { return Read("LobbyID", 2); }
    int GetInOutGameAdsID() const { return Read("InOutGameAds", 1); }
    int GetBackFlowRewardLimitedDay() const { return Read("BackFlowRewardLimitedDay", 0); }
    int GetAutoBetThreshold() const { return Read("AutoBetThreshold", 0); } // a place in the list of bets
    std::uint64_t GetLightEffectMinBet() const { return Read("LightEffectMinBet", std::uint64_t{0}); }

    std::vector<std::string> GetNewMachineGamePanelList() const { return NamesOf("NewMachineGamePanel"); }
    std::vector<std::string> GetThemeMachineGamePanelList() const { return NamesOf("ThemeMachineGamePanel"); }
    std::vector<std::string> GetSingleJackpotMachines() const { return NamesOf("SingleJackpotMachines"); }
    std::vector<std::string> GetFourJackpotMachines() const { return NamesOf("FourJackpotMachines"); }

    // How the needs of levels above the table grow, over and over: for so many levels each by so much.
    struct LevelStep {
        std::int64_t levels, experience;
    };
    std::vector<LevelStep> GetSubLevelExp() const;

    // Whose rewards players get for moments coins. The server has the prices, too, and decides.
    struct MomentsCampaign {
        std::string id, title;
        std::uint64_t price;
    };
    std::vector<MomentsCampaign> GetMomentsCampaigns() const;

private:
    const std::string& TextOf(std::string_view key) const;
    std::vector<std::string> NamesOf(std::string_view key) const;

    int _rewardAdsShowCD = -1; // not asked yet
};
