#pragma once
#include "config/SheetConfigBase.h"
#include "tables/AdrenergicSettingData.h"
#include "tables/AdrenergicTrendsData.h"

#include <array>

// Plans that lead chosen players through waves of luck, and when each of them is tried.
class AdrenergicConfig : public SheetConfigBase {
public:
    static constexpr const char* SheetName = "AdrenergicSetting";
    static constexpr const char* SheetTrendsName = "AdrenergicTrends";
    // What an event's bundle calls them.
    static constexpr const char* SheetFullName = "CoreSetting_AdrenergicSetting";
    static constexpr const char* SheetTrendsFullName = "CoreSetting_AdrenergicTrends";

    // Under which the player's records keep how far the plans are.
    static constexpr const char* Save_Nopaytodie_Startspincount = "nopaytodie_startspincount";
    static constexpr const char* Save_TikTokRegular_Startspincount = "tiktokregular_startspincount";
    static constexpr const char* Save_TriggerPostPayStrategyCount = "triggerpaycount";
    static constexpr const char* Save_SampleId = "sampleid";
    static constexpr const char* Save_FutureWin = "futurewin";
    static constexpr const char* Save_FutureLose = "futurelose";
    static constexpr const char* Save_SampleHit = "samplehit";

    using Trend = std::vector<AdrenergicTrendsData>; // its waves, in order

    explicit AdrenergicConfig(
        const std::shared_ptr<const AdrenergicSettingSheet>& settings,
        const std::shared_ptr<const AdrenergicTrendsSheet>& trends = nullptr);

    const bool SystemOpen = GetBoolValueFromKey("SystemOpen");
    const bool PostPayStrategyOpen = GetBoolValueFromKey("PostPayStrategyOpen");
    const bool NoPayToDieStrategyOpen = GetBoolValueFromKey("NoPayToDieStrategyOpen");
    const bool LongTimeNoSeeStrategyOpen = GetBoolValueFromKey("LongTimeNoSeeStrategyOpen");
    const bool CookiesForPayerStrategyOpen = GetBoolValueFromKey("CookiesForPayerStrategyOpen");
    const bool TikTokRegularStrategyOpen = GetBoolValueFromKey("TikTokRegularStrategyOpen");

    // Shares of the players that are chosen.
    const int PostPayStrategySampleRatio = GetIntValueFromKey("PostPayStrategySampleRatio");
    const int NoPayToDieStrategySampleRatio = GetIntValueFromKey("NoPayToDieStrategySampleRatio");
    const int LongTimeNoSeeStrategySampleRatio = GetIntValueFromKey("LongTimeNoSeeStrategySampleRatio");
    const int CookiesForPayerStrategySampleRatio = GetIntValueFromKey("CookiesForPayerStrategySampleRatio");
    const int TikTokRegularStrategySampleRatio = GetIntValueFromKey("TikTokRegularStrategySampleRatio");

    // How much of their small wins machines keep in the modes with higher big wins.
    const float LuckySlightlyExchangeRatioOnSingleLine =
        GetFloatValueFromKey("LuckySlightlyExchangeRatioOnSingleLine", 0.618f);
    const float LuckyHigherExchangeRatioOnSingleLine =
        GetFloatValueFromKey("LuckyHigherExchangeRatioOnSingleLine", 0.271f);
    const float LuckySlightlyExchangeRatioOnMultiLine =
        GetFloatValueFromKey("LuckySlightlyExchangeRatioOnMultiLine", 0.78f);
    const float LuckyHigherExchangeRatioOnMultiLine =
        GetFloatValueFromKey("LuckyHigherExchangeRatioOnMultiLine", 0.6f);

    const int UnluckyModeRatioInShortNormal =
        GetIntValueFromKey("UnluckyModeRatioInShortNormal", 70); // of 101
    const int LuckyModeRatioInLongNormal = GetIntValueFromKey("LuckyModeRatioInLongNormal", 20);

    // Spins since the last try, and credits, above which a strategy is tried.
    const int NoPayToDieTotalSpinCountOpenThreshhold =
        GetIntValueFromKey("NoPayToDieTotalSpinCountOpenThreshhold", 5000);
    const int NoPayToDieCreditsOpenThreshhold =
        GetIntValueFromKey("NoPayToDieCreditsOpenThreshhold", 2000000);
    const int TikTokRegularSpinCountThreshhold = GetIntValueFromKey("TikTokRegularSpinCountThreshhold", 2000);
    const int TikTokRegularCreditsThreshhold = GetIntValueFromKey("TikTokRegularCreditsThreshhold", 2000000);

    // Of the luck that comes with the first three purchases.
    const float FirstPayLuckyPlusRatio1 = GetFloatValueFromKey("FirstPayLuckyPlusRatio1", 1);
    const float FirstPayLuckyPlusRatio2 = GetFloatValueFromKey("FirstPayLuckyPlusRatio2", 1);
    const float FirstPayLuckyPlusRatio3 = GetFloatValueFromKey("FirstPayLuckyPlusRatio3", 1);

    const std::vector<Trend>& Strategys(AdrenergicStrategyCategory strategy) const {
        return _strategys[static_cast<int>(strategy)];
    }

private:
    std::array<std::vector<Trend>, static_cast<int>(AdrenergicStrategyCategory::Count)> _strategys;
};
