#pragma once
#include "core/spin/BasicSceneConfig.h"
#include "core/spin/CoreDefine.h"
#include "tables/BasicData.h"

ENUM(MultiLineMethod, Exhaustive, SymbolProb, Payline, ReelSymbolListProb, SmallGame)
ENUM(MultiLinePaylineRatioType, All, DividePayline)
ENUM(TriggerType, None, Collect, Payout, UnorderCount, Max)
ENUM(FixWildType, None, Frozen, FishHunting, Christmax, DeluxeVegas, Max)
ENUM(TapBoxPuzzleType, None, PuzzleTapBox, PuzzleTapChip, PuzzleTapScroll, PuzzleLuckyDucky, PuzzleMoneyBags)
ENUM(FreeSpinType, None, FixCount, SpinUntilLose, ReachBonusWild, FixCountWithGrowth, RedHotReSpin, Max)

// Everything about a machine that is not a table. Fields are named as their keys unless the key says
// otherwise.
class BasicConfig : public BasicSceneConfig {
public:
    static constexpr const char* Name = "Basic";
    using BasicSceneConfig::BasicSceneConfig;

    // What decides spins.
    const int ReelCount = GetIntValueFromKey("ReelCount");
    const bool IsMultiLine = GetBoolValueFromKey("IsMultiLine");
    const ::MultiLineMethod MultiLineMethod = GetKeyEnum("MultiLineMethod", ::MultiLineMethod::Exhaustive);
    const bool IsMultiRowMachine = GetBoolValueFromKey("IsMultiRowMachine");
    const int MultiRowMachineColumn = GetIntValueFromKey("MultiRowMachineColumn");
    const std::vector<float> NearHitProbs = GetKeyValues<float>("NearHitProbs");
    const int ForceWinPayoutId = GetIntValueFromKey("ForceWinPayoutId");
    const int ForceWinThresholdForNormal = GetIntValueFromKey("ForceWinThresholdForNormal");
    const int ForceWinThresholdForLucky = GetIntValueFromKey("ForceWinThresholdForLucky");
    const std::vector<std::uint64_t> PeriodRatioBets = GetKeyValues<std::uint64_t>("PeriodRatioBets");
    const int CollectType = GetIntValueFromKey("CollectType");
    const float Collection2RateNormal = GetFloatValueFromKey("Collection2RateNormal");
    const float Collection2RateLucky = GetFloatValueFromKey("Collection2RateLucky");
    const ::MultiLinePaylineRatioType MultiLinePaylineRatioType =
        GetKeyEnum("MultiLinePaylineRatioType", ::MultiLinePaylineRatioType::All);
    const std::vector<float> BonusBetRatios = GetKeyValues<float>("BonusBetRatios");
    const std::vector<int> BonusBetTypes = GetKeyValues<int>("BonusBetType");
    const std::vector<int> NormalBonusBetRatioProb = GetKeyValues<int>("NormalBonusBetRatioProb");
    const std::vector<int> LuckyBonusBetRatioProb = GetKeyValues<int>("LuckyBonusBetRatioProb");
    const std::vector<int> UnluckyBonusBetRatioProb = GetKeyValues<int>("UnluckyBonusBetRatioProb");
    const std::vector<float> NormalBonusBetSwitchProb = GetKeyValues<float>("NormalSwitchSymbolProbs");
    const std::vector<float> LuckyBonusBetSwitchProb = GetKeyValues<float>("LuckySwitchSymbolProbs");
    const std::vector<float> UnluckyBonusBetSwitchProb = GetKeyValues<float>("UnLuckySwitchSymbolProbs");

    // Bonus games.
    const bool IsBonusValidOnNonPayline = GetBoolValueFromKey("IsBonusValidOnNonPayline");
    const bool HasSlide = GetBoolValueFromKey("HasSlide");
    const std::vector<std::string> SmallGameTypes = GetKeyValues<std::string>("SmallGameTypes");
    const ::TriggerType TriggerType = GetKeyEnum("TriggerType", ::TriggerType::None);
    const int CollectCoinPercent = GetIntValueFromKey("CollectCoinPercent");
    const ::FixWildType FixWildType = GetKeyEnum("FixWildType", ::FixWildType::None);
    const float FixHitNonWin = GetFloatValueFromKey("FixHitNonWin");
    const std::vector<std::string> CollectSymbol = GetKeyValues<std::string>("CollectSymbols");
    const std::vector<std::string> Collect2Symbol = GetKeyValues<std::string>("Collect2Symbols");
    const int CollectNum = GetIntValueFromKey("CollectCount");
    const float NormalCollectRate = GetFloatValueFromKey("NormalCollectRate");
    const float LuckyCollectRate = GetFloatValueFromKey("LuckyCollectRate");
    const bool SwitchBeforeFreeSpin = GetBoolValueFromKey("SwitchBeforeFreespin");
    const ::FreeSpinType FreeSpinType = GetKeyEnum("FreeSpinType", ::FreeSpinType::None);
    const std::vector<int> FreeSpinExtraRatio = GetKeyValues<int>("FreeSpinExtraRatio");
    const std::vector<std::string> WheelSheetNames = GetKeyValues<std::string>("WheelSheetNames");
    const ::TapBoxPuzzleType TapBoxPuzzleType = GetKeyEnum("TapBoxPuzzleType", ::TapBoxPuzzleType::None);
    const int SymbolSwitchTriggerCount = GetIntValueFromKey("SymbolSwitchTriggerCount");
    const std::vector<std::string> SymbolSwitchTriggerNames =
        GetKeyValues<std::string>("SymbolSwitchTriggerNames");

    // Which reels may keep the player in suspense, and for what.
    const std::vector<int> HypeEffectWinType = GetKeyValues<int>("HypeEffectWinType"); // payout rows
    const int HypeEffectMinRatio = GetIntValueFromKey("HypeEffectMinRatio");
    const int HypeEffectSpecialSymbolCount = GetIntValueFromKey("HypeEffectSpecialSymbolCount");
    std::vector<int> HypeReelIndexes() const;

    const std::vector<std::string> SwitchSymbolNames = GetKeyValues<std::string>("SwitchSymbolNames");
    const std::vector<std::string> FixWildSymbolNames = GetKeyValues<std::string>("FixWildSymbolNames");
    const bool IsJackpot = GetBoolValueFromKey("IsJackpot");
    const std::uint64_t JackpotMinBet = GetULongValueFromKey("JackpotMinBet");
    const std::vector<int> JackpotPayoutIndexes = GetKeyValues<int>("JackpotPayoutIndexes");
    const std::string JackpotScore = ValueFromKey("JackpotScore");

    bool IsMultiLineExhaustive() const { return MultiLineMethod == ::MultiLineMethod::Exhaustive; }
    bool IsMultiLineSymbolProb() const { return MultiLineMethod == ::MultiLineMethod::SymbolProb; }
    bool IsMultiLinePayline() const { return MultiLineMethod == ::MultiLineMethod::Payline; }
    bool IsMultiLineReelSymbolListProb() const {
        return MultiLineMethod == ::MultiLineMethod::ReelSymbolListProb;
    }
    bool IsMultiLineRandomSymbol() const { return MultiLineMethod == ::MultiLineMethod::SmallGame; }
    bool HasPreparedStops() const { // listed in the workbook for each pair of outcomes
        return IsMultiLine && (IsMultiLineExhaustive() || IsMultiLinePayline());
    }
    bool ShouldNormalizeBetAmount() const {
        return MultiLinePaylineRatioType == ::MultiLinePaylineRatioType::DividePayline;
    }
    int ColumnOf(int cell) const { // of machines whose reels are single cells
        return MultiRowMachineColumn > 0 ? cell % MultiRowMachineColumn : cell;
    }
    int BasicReelCount() const { return ReelCount == 4 ? 3 : ReelCount; } // a fourth one follows the others
    bool IsCollection2() const { return CollectType == 2; }
    bool IsPeriodRatioBet() const { return !PeriodRatioBets.empty(); }
    float GetBonusBetRatio(int index) const;
    BonusBetType GetBonusBetTypeByIndex(int index) const;
    bool HasSmallGame(SmallGameState state) const { return _smallGames[static_cast<int>(state)]; }

private:
    using SmallGames = std::bitset<static_cast<int>(SmallGameState::Count)>;
    SmallGames ReadSmallGames() const;
    const SmallGames _smallGames = ReadSmallGames();
};
