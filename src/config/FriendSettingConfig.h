/*
 * Gives typed access to the friend settings: each getter looks up its row by key through Number,
 * which gives 0 for a missing or unreadable one, and converts the result.
 */
#pragma once
#include "config/ConfigTable.h"
#include "tables/FriendSettingData.h"

// What friends may give each other.
class FriendSettingConfig : public ConfigTable<FriendSettingConfig, FriendSettingData> {
public:
    static constexpr const char* Name = "FriendSetting";
    static void Check(const std::vector<FriendSettingData>& rows, const TellMistake& tell);

    // The cast drops fractions: 5.9 becomes 5.
    int CollectNumMax() const { return static_cast<int>(Number("CollectNumMax")); } // gifts a day
    int SendNumMax() const { return static_cast<int>(Number("SendNumMax")); }
    int GiftCoins() const { return static_cast<int>(Number("GiftCoins")); } // credits in each
    float CreditsToLuckyFactor() const { return static_cast<float>(Number("CreditsToLuckyFactor")); }

private:
    double Number(std::string_view key) const;
};
