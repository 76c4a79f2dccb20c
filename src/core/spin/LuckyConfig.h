#pragma once
#include "config/SheetConfigBase.h"

// The economy of luck. Long luck is a budget of credits that a player will win back.
class LuckyConfig : public SheetConfigBase {
public:
    static constexpr const char* Name = "Lucky";
    using SheetConfigBase::SheetConfigBase;

    // Given for the first social login, and to a new player.
    const int FaceBookLoginLongLuck = GetScrambledInt("LoginFaceBookCreditsAddLongLucky");
    const int FistStartGameBonusLongLucky = GetScrambledInt("FistStartGameBonusLongLucky");
    const int FaceBookLoginAddCoins = GetScrambledInt("LoginFaceBookCreditsAddCredits");
    const float RewardFactor = GetScrambledFloat("TournamentRewardFactor");

    // What a subtraction must fall below for return-to-player control to forgive, and what then stays
    // (percent).
    const std::uint64_t CreditsLimbo = GetScrambledLong("CreditsLimbo", 20000);
    const int LastRTPPercent = GetScrambledInt("LastRTPPercent", 100);
    const int NormalRTPPoolRootId = GetScrambledInt("RootRTPPoolId", 1);
    const int LuckyRTPPoolRootId = GetScrambledInt("LuckyRootRTPPoolId", 1);
    const float IdealRTP = GetScrambledFloat("IdealRTP");

    // Poor players of some level get a better start at these bets, a few times.
    const int WelfareClearLevelLimit = GetIntValueFromKey("WelfareClearLevelLimit", 30);
    const std::uint64_t WelfareClearCreditsLimit = GetULongValueFromKey("WelfareClearCreditsLimit", 100000);
    const std::uint64_t WelfareClearLastPercent = GetULongValueFromKey("WelfareClearLastPercent", 30);
    const std::vector<std::uint64_t> WelfareClearBets = GetKeyValues<std::uint64_t>("WelfareClearBets");
    const int WelfareClearCount = GetIntValueFromKey("WelfareClearCount", 1);

    // How much of a purchase is gone: 0, or 1 or 2 once both credits and luck are below a mark, for which the
    // player gets more luck. The reference: credits with those of the purchase, luck before it.
    int IsInLongLuckyPeriod(
        std::uint64_t credits,
        std::uint64_t longLucky,
        std::uint64_t referenceCredits,
        std::uint64_t referenceLongLucky,
        std::uint64_t itemCredits) const;

private:
    int GetScrambledInt(std::string_view key, int otherwise = 0) const;
    std::uint64_t GetScrambledLong(std::string_view key, std::uint64_t otherwise) const;
    float GetScrambledFloat(std::string_view key) const;

    const float _longLuckyAdd_CreditsFactor1 = GetScrambledFloat("LongLuckyAdd_CreditsFactor1");
    const float _longLuckyAdd_LuckyFactor1 = GetScrambledFloat("LongLuckyAdd_LuckyFactor1");
    const float _longLuckyAdd_CreditsFactor2 = GetScrambledFloat("LongLuckyAdd_CreditsFactor2");
    const float _longLuckyAdd_LuckyFactor2 = GetScrambledFloat("LongLuckyAdd_LuckyFactor2");
};
