#pragma once
#include "config/SheetConfigBase.h"
#include "core/spin/CoreDefine.h"
#include "tables/BasicData.h"
#include "utility/OrderedMap.h"
#include "utility/RollHelper.h"

#include <memory>

// Settings of bonus games. All stand in the machine's Basic sheet, beside its other settings.

// How likely a spin starts the tap-box game by chance, normally and in long luck.
class SmallGameTriggerConfig : public SheetConfigBase {
public:
    using SheetConfigBase::SheetConfigBase;

    const float SpinTriggerPossibility = GetFloatValueFromKey("SpinTriggerTapBoxPossibility");
    const float LuckySpinTriggerPossibility = GetFloatValueFromKey("LuckySpinTriggerTapBoxPossibility");
};

// Free spins: what starts them, how many there are, and how often they win.
class FreeSpinConfig : public SheetConfigBase {
public:
    using SheetConfigBase::SheetConfigBase;

    const bool IsFreeSpinFixBonus = GetBoolValueFromKey("IsFreeSpinFixBonus");
    const int FreeSpinTriggerCount = GetIntValueFromKey("FreeSpinTriggerCount");
    const std::vector<std::string> FreeSpinTriggerSymbolNames =
        GetKeyValues<std::string>("FreeSpinTriggerSymbolNames");
    const int FreeSpinStopCountOfBonusWild = GetIntValueFromKey("FreeSpinStopCountOfBonusWild");
    const std::vector<std::string> FreeSpinStopSymbolNames =
        GetKeyValues<std::string>("FreeSpinStopSymbolNames");
    const std::vector<float> FreeSpinHitsNonWin = GetKeyValues<float>("FreeSpinHitsNonWin");
    const std::vector<float> FreeSpinHits = GetKeyValues<float>("FreeSpinHits");
    const std::vector<float> LuckyFreeSpinHits = GetKeyValues<float>("LuckyFreeSpinHits");
    const int FreeSpinForceWinTime = GetIntValueFromKey("FreeSpinForceWinTime");
    const std::vector<int> FreeSpinFixCounts = GetKeyValues<int>("FreeSpinFixCounts");
};

// Boxes to tap, and the scroll that shares their settings. Lists by tap use their last entry for all later
// taps; lucky lists serve all modes but Normal and Unlucky.
class TapBoxConfig : public SheetConfigBase {
public:
    using SheetConfigBase::SheetConfigBase;

    const std::vector<float> TapBoxWinProbsOfNormal = GetKeyValues<float>("TapBoxWinProbsOfNormal");
    const std::vector<float> TapBoxWinProbsOfLucky = GetKeyValues<float>("TapBoxWinProbsOfLucky");
    const std::vector<float> TapBoxWinRatios = GetKeyValues<float>("TapBoxWinRatios");
    const std::vector<float> TapBoxRatioProbsOfNormal = GetKeyValues<float>("TapBoxRatioProbsOfNormal");
    const std::vector<float> TapBoxRatioProbsOfLucky = GetKeyValues<float>("TapBoxRatioProbsOfLucky");
    const std::vector<float> TapScrollNormalStepRate = GetKeyValues<float>("NormalStepPlusPossibility");
    const std::vector<float> TapScrollLuckyStepRate = GetKeyValues<float>("LuckyStepPlusPossibility");
    const std::vector<float> TapScrollNormalDoubleRate = GetKeyValues<float>("NormalDoublePossibility");
    const std::vector<float> TapScrollLuckyDoubleRate = GetKeyValues<float>("LuckyDoublePossibility");
    const std::vector<float> TapScrollBetRate = GetKeyValues<float>("TapBetRatio");
    const std::vector<std::pair<int, int>> TapScrollStepKind = GetStepKinds(); // further picks, and a prize
    const std::vector<float> TapScrollNormalStepKindRate = GetKeyValues<float>("NormalStepKindPossibility");
    const std::vector<float> TapScrollLuckyStepKindRate = GetKeyValues<float>("LuckyStepKindPossibility");
    const std::vector<float> TapScrollNormalBetRate = GetKeyValues<float>("NormalTapBetPossibility");
    const std::vector<float> TapScrollLuckyBetRate = GetKeyValues<float>("LuckyTapBetPossibility");
    const int TapBoxTotalBoxNum = GetIntValueFromKey("TapBoxTotalBoxNum");
    const bool IsEndWhenAllBoxOpen = GetBoolValueFromKey("IsEndWhenAllBoxOpen");

private:
    std::vector<std::pair<int, int>> GetStepKinds() const; // 1-5,2-5
};

// A ladder of ratios that each pick climbs.
class DollarRollConfig : public SheetConfigBase {
public:
    using SheetConfigBase::SheetConfigBase;

    const std::vector<int> DollarRollRatios = GetKeyValues<int>("DollarRollRatio");
    const std::vector<float> DollarRollStopPossibility = GetKeyValues<float>("DollarRollStopPossibility");
    const std::vector<float> DollarRollFirstPossibility = GetKeyValues<float>("DollarRollFirstPossibility");
    const OrderedMap<int, float> DollarRollLevelUpPossibility =
        GetSteps("DollarRollLevelUpPossibility"); // chance of each distance
    const std::vector<float> FinalDollarRollDoublePossibility =
        GetKeyValues<float>("FinalDollarRollDoublePossibility");
    const std::vector<float> LuckyDollarRollStopPossibility =
        GetKeyValues<float>("LuckyDollarRollStopPossibility");
    const std::vector<float> LuckyDollarRollFirstPossibility =
        GetKeyValues<float>("LuckyDollarRollFirstPossibility");
    const OrderedMap<int, float> LuckyDollarRollLevelUpPossibility =
        GetSteps("LuckyDollarRollLevelUpPossibility"); // chance of each distance
    const std::vector<float> LuckyFinalDollarRollDoublePossibility =
        GetKeyValues<float>("LuckyFinalDollarRollDoublePossibility");
    const int TrigPayoutId = GetIntValueFromKey("DollarRollTrigPayout", 1);

private:
    OrderedMap<int, float> GetSteps(std::string_view key) const; // 1-0.6,2-0.4
};

// Two dice that roll until chance stops them. Results are listed by their sum.
class DoubleDicesConfig : public SheetConfigBase {
public:
    using SheetConfigBase::SheetConfigBase;

    const std::vector<int> DoubleDicesResultRatio = GetKeyValues<int>("DoubleDicesResultRatio");
    const std::vector<float> NormalDoubleDicesStopProb = GetKeyValues<float>("NormalDoubleDicesStopProb");
    const std::vector<float> LuckyDoubleDicesStopProb = GetKeyValues<float>("LuckyDoubleDicesStopProb");
    const std::vector<int> NormalDoubleDicesResultProb = GetKeyValues<int>("NormalDoubleDicesResultProb");
    const std::vector<int> LuckyDoubleDicesResultProb = GetKeyValues<int>("LuckyDoubleDicesResultProb");
};

// Money reels that stop one after another. Weights belong to the positions that are no blanks.
class LuckyBucksConfig : public SheetConfigBase {
public:
    using SheetConfigBase::SheetConfigBase;

    const int InitSymbolIndex = GetIntValueFromKey("InitSymbolIndex");
    const std::vector<int> BuckSymbols = GetKeyValues<int>("BuckSymbols");
    const std::vector<int> BuckStopWeights = GetKeyValues<int>("BuckStopWeights");
    const std::vector<int> LuckyBuckStopWeights = GetKeyValues<int>("LuckyBuckStopWeights");
    const std::vector<int> StopCountWeights = GetKeyValues<int>("StopCountWeights");
    const std::vector<int> LuckyStopCountWeights = GetKeyValues<int>("LuckyStopCountWeights");
    const std::vector<int> SingleWinCountWeights = GetKeyValues<int>("SingleWinCountWeights");
    const std::vector<int> LuckyBucksCoinWinRadio = GetKeyValues<int>("LuckyBucksCoinWinRadio");
    const float BucksReelStopInterval = GetFloatValueFromKey("BucksReelStopInterval");

    std::vector<int> BlackIndexs() const;   // positions of the blanks
    static constexpr int InitRollTimes = 3; // at the start, and again whenever a reel stops
};

// Free spins that go on as long as they win: how likely each of them does.
class WinningRunConfig : public SheetConfigBase {
public:
    using SheetConfigBase::SheetConfigBase;

    const std::vector<float> FreeSpinHits = GetKeyValues<float>("FreeSpinHits");
    const std::vector<float> LongLuckyFreeSpinHits = GetKeyValues<float>("LongLuckyFreeSpinHits");
};

// Those whose basic ratio grows.
class ReSpinConfig : public WinningRunConfig {
public:
    using WinningRunConfig::WinningRunConfig;

    const std::vector<int> FreeSpinBasicRatioForTime = GetKeyValues<int>("FreeSpinBasicRatioForTime");

    int GetFreeSpinBasicRatioByTime(int time) const; // the last entry counts for all later spins
};

// Those that any winning spin may start.
class RandomSpinConfig : public WinningRunConfig {
public:
    using WinningRunConfig::WinningRunConfig;

    const float FreeSpinEnterPossibility = GetFloatValueFromKey("FreespinEnterPossibility");
    const float LuckyFreeSpinEnterPossibility = GetFloatValueFromKey("LuckyFreespinEnterPossibility");
    const std::vector<int> ReelSpinDirs = GetKeyValues<int>("FreeSpinReelSpinDirs");
};

// Bonus bets lock their reels and carry ratios, while the others spin again.
class NinelineReSpinConfig : public SheetConfigBase {
public:
    using SheetConfigBase::SheetConfigBase;

    const std::vector<float> BonusBetRatio = GetKeyValues<float>("BonusBetRatio");
    const int BonusBetCount = GetIntValueFromKey("BonusBetCount", 3);
    const std::vector<float> BonusBetRatioProb = GetKeyValues<float>("BonusBetRatioProb");
    const RollHelper BetRollHelper = RollHelper::Normalized(BonusBetRatioProb); // over BonusBetRatio
    const float SeveralBonusBetRatio = GetFloatValueFromKey("SeveralBonusBetRatio", 2);
    const int ReSpinCount = GetIntValueFromKey("ReSpinCount", 3);
    const std::vector<int> StopCountWeights = GetKeyValues<int>("StopCountWeights");
    const std::vector<int> LuckyStopCountWeights = GetKeyValues<int>("LuckyStopCountWeights");
    const std::vector<int> SingleWinCountWeights = GetKeyValues<int>("SingleWinCountWeights");
    const std::string Formula = ValueFromKey("FormulaRatio");

    // The formula with these numbers in place of {0}, {1} and so on. Throws std::runtime_error if it is none.
    double EvaluateFormula(std::initializer_list<std::int64_t> numbers) const;
};

// A wheel of ratios for a screen full of bonus bets.
class NinelineLuckyRatioConfig : public SheetConfigBase {
public:
    using SheetConfigBase::SheetConfigBase;

    const int BonusBetCountTriggerLuckyRatio = GetIntValueFromKey("BonusBetCountTriggerLuckyRatio", 9);
    const std::vector<int> LuckyRatios = GetKeyValues<int>("LuckyRatios");
    const std::vector<int> NormalRatioWeights = GetKeyValues<int>("NormalRatioWeights");
    const std::vector<int> LuckyRatioWeights = GetKeyValues<int>("LuckyRatioWeights");
};

// Respins in which symbols switch; the lists hold the weights of what they become.
class RepidHitConfig : public SheetConfigBase {
public:
    using SheetConfigBase::SheetConfigBase;

    const int FewTimesRespinCount = GetIntValueFromKey("FewTimesRespinCount", 1);
    const int TriggerFewTimesRespinBonusCount = GetIntValueFromKey("TriggerFewTimesRespinBonusCount", 1);
    const std::vector<float> RespinSwitchSymbolProb = GetKeyValues<float>("RespinSwitchSymbolProb");
    const std::vector<float> FewTimesRespinSwitchSymbolProb =
        GetKeyValues<float>("FewTimesRespinSwitchSymbolProb");
    const std::vector<float> LuckyRespinSwitchSymbolProb = GetKeyValues<float>("LuckyRespinSwitchSymbolProb");
    const std::vector<float> LuckyFewTimesRespinSwitchSymbolProb =
        GetKeyValues<float>("LuckyFewTimesRespinSwitchSymbolProb");
    const std::vector<float> UnluckyRespinSwitchSymbolProb =
        GetKeyValues<float>("UnluckyRespinSwitchSymbolProb");
    const std::vector<float> UnluckyFewTimesRespinSwitchSymbolProb =
        GetKeyValues<float>("UnluckyFewTimesRespinSwitchSymbolProb");
};

// Reels full of bonus symbols give free spins, bonus bets on the grid respins.
class DeluxeVagasConfig : public SheetConfigBase {
public:
    using SheetConfigBase::SheetConfigBase;

    const std::vector<int> NormalTrigFreeSpinProb = GetKeyValues<int>("NormalTrigFreeSpinProb");
    const std::vector<int> LuckyTrigFreeSpinProb = GetKeyValues<int>("LuckyTrigFreeSpinProb");
    const std::vector<int> UnluckyTrigFreeSpinProb = GetKeyValues<int>("UnluckyTrigFreeSpinProb");
    const std::vector<int> TrigDeluxeVagasTimesByCount = GetKeyValues<int>("TrigDeluxeVagasRowCount");
    const std::vector<float> NormalFreespinSwitchProbs = GetKeyValues<float>("NormalFreespinSwitchProbs");
    const std::vector<float> LuckyFreespinSwitchProbs = GetKeyValues<float>("LuckyFreespinSwitchProbs");
    const std::vector<float> UnluckyFreespinSwitchProbs = GetKeyValues<float>("UnluckyFreespinSwitchProbs");
    const int TrigRespinBonusCount = GetIntValueFromKey("BonusBetCount", 6);
    const int ReSpinCount = GetIntValueFromKey("ReSpinCount", 3);
    const std::vector<int> NormalReSpinStopCountWeights = GetKeyValues<int>("NormalReSpinStopCountWeights");
    const std::vector<int> LuckyReSpinStopCountWeights = GetKeyValues<int>("LuckyReSpinStopCountWeights");
    const std::vector<int> UnluckyReSpinStopCountWeights = GetKeyValues<int>("UnluckyReSpinStopCountWeights");
    const std::vector<float> RespinSwitchProbs = GetKeyValues<float>("RespinSwitchProbs");

    const std::vector<int>& GetTrigFreeSpinProb(CoreLuckyMode mode) const;
    const std::vector<int>& GetRespinStopReelWeight(CoreLuckyMode mode) const;
    int GetFreeSpinTimesByCount(int count) const; // reels full of bonus symbols
};

// Free spins and an extra reel.
class DemonHunterConfig : public SheetConfigBase {
public:
    using SheetConfigBase::SheetConfigBase;

    const int FreeSpinTriggerCount = GetIntValueFromKey("BonusCount", 3);
    const int EveryBonusAddStep = GetIntValueFromKey("EveryBonusAddStep", 2);
    const int FreeSpinDefaultStep = GetIntValueFromKey("FreeSpinDefaultStep", 5);
    const int ExtraReelInMormalStep = GetIntValueFromKey("ExtraReelInMormalStep", 1);
    const int ExtraReelInFreeSpinStep = GetIntValueFromKey("ExtraReelInFreeSpinStep", 3);
    const bool IsUseSmallgameProb = GetBoolValueFromKey("IsUseSmallgameProb");

    int GetFreeSpinTimesByCount(int count) const { return count * EveryBonusAddStep; }
};

// Free spins and a car that collects.
class MineCarConfig : public SheetConfigBase {
public:
    using SheetConfigBase::SheetConfigBase;

    const int FreeSpinTriggerCount = GetIntValueFromKey("BonusCount", 1);
    const int FreeSpinDefaultStep = GetIntValueFromKey("FreeSpinDefaultStep", 8);
    const bool IsUseSmallgameProb = GetBoolValueFromKey("IsUseSmallgameProb");
};

// The player chooses among series of free spins; copper coins hide a jackpot.
class CornucopiaConfig : public SheetConfigBase {
public:
    using SheetConfigBase::SheetConfigBase;

    const std::vector<int> FreeSpinDefaultStep = GetKeyValues<int>("FreeSpinDefaultStep");
    const std::vector<int> LowWinRadio = GetKeyValues<int>("LowWinRadio");
    const int MaxWinRadio = GetIntValueFromKey("MaxWinRadio", 88);
    const int AddFreeSpinStep = GetIntValueFromKey("AddFreeSpinStep", 5);
    const float TurnOverCopperSmallGameProb = GetFloatValueFromKey("TurnOverCopperSmallGameProb");
    const std::vector<float> JackpotWinProb = GetKeyValues<float>("JackpotWinProb");
    const std::vector<float> FreeSpinRadioProb = GetKeyValues<float>("FreeSpinRadioProb");
    const int BonusCount = GetIntValueFromKey("BonusCount");
};

namespace SmallGameConfigFactory {

// Null for a state without settings.
std::unique_ptr<const SheetConfigBase>
CreateSmallGameConfig(SmallGameState state, const std::shared_ptr<const BasicSheet>& sheet);

} // namespace SmallGameConfigFactory
