#include "core/spin/MachineConfig.h"

#include "assets/AssetManager.h"
#include "assets/TextAsset.h"
#include "core/spin/CoreConfig.h"
#include "core/spin/CoreMultiLineChecker.h"
#include "core/spin/RewardResultConfig.h"
#include "core/spin/SmallGameConfigs.h"
#include "core/spin/WheelConfig.h"

#include <stdexcept>

namespace {

// Some sheets may be left out. One that is there must be sound, so this looks for its text only.
bool Has(const std::string& machine, const std::string& sheet) {
    return CoreAssetManager::Instance().LoadExcelAsset<TextAsset>("Machine/", machine, sheet) != nullptr;
}

template <class Sheet>
std::shared_ptr<const Sheet> Load(const std::string& machine, const std::string& sheet) {
    auto found = CoreAssetManager::Instance().LoadExcelAsset<Sheet>("Machine/", machine, sheet);
    if (!found)
        throw std::runtime_error("it has no sheet \"" + sheet + "\", or a faulty one");
    return found;
}

// Modes that have no table of their own change the odds of the normal one.
constexpr CoreLuckyMode kDerivedModes[] = {
    CoreLuckyMode::Unlucky_NormalWithoutBigWins,
    CoreLuckyMode::Unlucky_NormalWithoutSmallWins,
    CoreLuckyMode::Unlucky_NormalWithoutWins,
    CoreLuckyMode::Lucky_NormalWithSlightlyHigherBigWins,
    CoreLuckyMode::Lucky_NormalWithMuchHigherBigWins};

// Those that can have one.
constexpr CoreLuckyMode kModesWithPayouts[] = {
    CoreLuckyMode::Normal, CoreLuckyMode::LongLucky, CoreLuckyMode::Unlucky};

// How much of the small wins a mode with higher big wins keeps; other modes don't ask.
float GetExchangeRatio(CoreLuckyMode mode, bool isMultiLine) {
    const AdrenergicConfig& config = CoreConfig::Instance().AdrenergicConfig();
    if (mode == CoreLuckyMode::Lucky_NormalWithMuchHigherBigWins)
        return isMultiLine ? config.LuckyHigherExchangeRatioOnMultiLine
                           : config.LuckyHigherExchangeRatioOnSingleLine;
    return isMultiLine ? config.LuckySlightlyExchangeRatioOnMultiLine
                       : config.LuckySlightlyExchangeRatioOnSingleLine;
}

template <class T>
const T* Keep(std::vector<std::unique_ptr<const T>>& list, std::unique_ptr<const T> item) {
    return list.emplace_back(std::move(item)).get();
}

void Require(bool isFine, const char* problem) {
    if (!isFine)
        throw std::runtime_error(problem);
}

// Weights of which one is drawn. One below 0 could lead to none of them.
bool CanDraw(const std::vector<int>& weights) {
    return std::ranges::all_of(weights, [](int weight) { return weight >= 0; }) &&
        std::ranges::any_of(weights, [](int weight) { return weight > 0; });
}

// Prepared stops belong to the strips and payouts from which they were worked out.
void CheckRewardResults(const MachineConfig& config, const RewardResultSheet& sheet) {
    const CoreMultiLineChecker checker(config);
    for (const RewardResultData& row : sheet.DataArray) {
        const StopIndexes stops = RewardResultConfig::GetStopIndexes(row);
        for (int reel = 0; reel < stops.size(); ++reel)
            Require(
                stops[reel] < config.ReelConfig.GetSingleReel(reel).SymbolCount(),
                "RewardResult names stops that the reels don't have");
        Require(
            checker.CheckResultWithStopIndexes(stops).PayoutReward == row.payoutReward,
            "RewardResult doesn't tell what its stops pay");
    }
}

// Many games play their spins in advance: a few zeros too many, and the round would never end.
void CheckSpinCounts(const MachineConfig& config) {
    constexpr int kMost = 1000;
    for (const char* key :
         {"EveryBonusAddStep",
          "ExtraReelInFreeSpinStep",
          "ExtraReelInMormalStep",
          "FewTimesRespinCount",
          "FreeSpinDefaultStep",
          "FreeSpinFixCounts",
          "ReSpinCount"}) {
        for (const int count : config.BasicConfig.GetKeyValues<int>(key)) {
            if (count < 0 || count > kMost)
                throw std::runtime_error(std::string(key) + ": must be between 0 and 1000 spins");
        }
    }
    for (int symbol = 0; symbol < config.SymbolConfig.Count(); ++symbol)
        Require(
            config.SymbolConfig.GetSymbolData(symbol).freespinTime <= kMost,
            "freespinTime: must be at most 1000 spins");
}

// Whether free spins may follow a win of this row. What starts them may stand beside the row's own symbols.
bool CanStartFreeSpins(const MachineConfig& config, const PimRow& row) {
    const BasicConfig& basic = config.BasicConfig;
    const auto* free = config.GetSmallGameConfig<FreeSpinConfig>(SmallGameState::FreeSpin);
    SymbolSet starts;
    for (const std::string& name : free->FreeSpinTriggerSymbolNames)
        starts.set(config.SymbolConfig.GetSymbol(name));
    return basic.TriggerType == TriggerType::Collect || (row.AnyAccepted & starts).any() ||
        basic.ReelCount - row.Data->count >= free->FreeSpinTriggerCount;
}

// What bonus games on the machine's own reels look up without asking.
void CheckFreeSpins(const MachineConfig& config) {
    const BasicConfig& basic = config.BasicConfig;
    const auto* free = config.GetSmallGameConfig<FreeSpinConfig>(SmallGameState::FreeSpin);
    if (!free)
        return;
    const FreeSpinType type = basic.FreeSpinType;
    const bool isGrowing = type == FreeSpinType::FixCountWithGrowth;
    if (isGrowing || type == FreeSpinType::FixCount)
        Require(!free->FreeSpinFixCounts.empty(), "FreeSpinFixCounts: how many free spins are there?");
    Require(!isGrowing || !basic.FreeSpinExtraRatio.empty(), "FreeSpinExtraRatio: how much do they grow?");

    // A type with a slip in its name counts as none.
    const bool untilLoss =
        type == FreeSpinType::SpinUntilLose || type == FreeSpinType::None || type == FreeSpinType::Max;
    const bool untilStop = type == FreeSpinType::ReachBonusWild && !basic.SwitchBeforeFreeSpin;
    const auto canLose = [untilLoss](const std::vector<float>& hits) {
        return !untilLoss || hits.empty() || hits.back() < 1;
    };
    Require(
        canLose(free->FreeSpinHitsNonWin) &&
            (!basic.HasPreparedStops() || (canLose(free->FreeSpinHits) && canLose(free->LuckyFreeSpinHits))),
        "FreeSpinHitsNonWin, FreeSpinHits, LuckyFreeSpinHits: with a last one of 1 free spins would never end");
    for (const CoreLuckyMode mode : kModesWithPayouts) {
        for (const PimRow& row : config.GetPayoutConfig(mode)->Rows()) {
            if (basic.IsMultiLine || !CanStartFreeSpins(config, row))
                continue;
            const std::vector<float>& stops = row.Payout->freeSpinStopProbs;
            Require(
                canLose(row.Payout->freeSpinHits),
                "freeSpinHits: with a last one of 1 free spins would never end");
            Require(
                !untilStop || stops.empty() || stops.back() > 0,
                "freeSpinStopProbs: with a last one of 0 free spins would never end");
        }
    }
    if (!untilStop)
        return;
    SymbolSet ends;
    for (const std::string& name : free->FreeSpinStopSymbolNames)
        ends.set(config.SymbolConfig.GetSymbol(name));
    int reels = 0;
    for (int reel = 0; reel < basic.ReelCount; ++reel)
        reels += config.ReelConfig.GetSingleReel(reel).IsContainAnySymbol(ends);
    Require(
        reels >= free->FreeSpinStopCountOfBonusWild,
        "FreeSpinStopSymbolNames: the reels can't show enough of them, so free spins would never end");
}

void CheckRewinds(const MachineConfig& config) {
    if (!config.BasicConfig.HasSmallGame(SmallGameState::Rewind))
        return;
    Require(!config.BasicConfig.IsMultiLine, "Rewind is for machines with one line");
    for (const CoreLuckyMode mode : kModesWithPayouts) {
        for (const PimRow& row : config.GetPayoutConfig(mode)->Rows())
            Require(
                !row.Payout->rewindHits.empty() &&
                    (row.Payout->rewindHits.front() <= 0 || row.Payout->rewindHits.back() < 1),
                "rewindHits: each payout row needs them, and with a last one of 1 the reels would never rest");
    }
}

void CheckSwitches(const MachineConfig& config) {
    if (!config.BasicConfig.HasSmallGame(SmallGameState::SwitchSymbol))
        return;
    Require(!config.BasicConfig.IsMultiLine, "SwitchSymbol is for machines with one line");
    for (int reel = 0; reel < config.BasicConfig.ReelCount; ++reel) {
        for (const int symbol : config.ReelConfig.GetSingleReel(reel).Symbols()) {
            const SymbolData& data = config.SymbolConfig.GetSymbolData(symbol);
            Require(
                data.switchSymbolNames.size() == data.switchSymbolProbs.size() &&
                    RollHelper(data.switchSymbolProbs).GetTotalProb() > 0,
                "switchSymbolProbs: each symbol on the reels needs them, one for each of its switchSymbolNames");
        }
    }
}

// With which bonus games draw what volatile symbols turn into, in place of the symbols' own weights.
constexpr std::pair<SmallGameState, const char*> kSwitchWeights[] = {
    {SmallGameState::BonusRespin, "RespinSwitchSymbolProb"},
    {SmallGameState::BonusRespin, "LuckyRespinSwitchSymbolProb"},
    {SmallGameState::BonusRespin, "UnluckyRespinSwitchSymbolProb"},
    {SmallGameState::BonusFewTimesRespin, "FewTimesRespinSwitchSymbolProb"},
    {SmallGameState::BonusFewTimesRespin, "LuckyFewTimesRespinSwitchSymbolProb"},
    {SmallGameState::BonusFewTimesRespin, "UnluckyFewTimesRespinSwitchSymbolProb"},
    {SmallGameState::DeluxeVegas, "NormalSwitchSymbolProbs"},
    {SmallGameState::DeluxeVegas, "LuckySwitchSymbolProbs"},
    {SmallGameState::DeluxeVegas, "UnLuckySwitchSymbolProbs"},
    {SmallGameState::DeluxeVegas, "NormalFreespinSwitchProbs"},
    {SmallGameState::DeluxeVegas, "LuckyFreespinSwitchProbs"},
    {SmallGameState::DeluxeVegas, "UnluckyFreespinSwitchProbs"},
    {SmallGameState::DeluxeVegas, "RespinSwitchProbs"},
};

void CheckVolatileSymbols(const MachineConfig& config) {
    const BasicConfig& basic = config.BasicConfig;
    for (int symbol = 0; symbol < config.SymbolConfig.Count(); ++symbol) {
        const SymbolData& data = config.SymbolConfig.GetSymbolData(symbol);
        if (data.symbolType != SymbolType::Volatile)
            continue;
        const auto& names =
            basic.IsMultiLineReelSymbolListProb() ? basic.SwitchSymbolNames : data.switchSymbolNames;
        for (const auto& [game, key] : kSwitchWeights) {
            const std::size_t count = basic.GetKeyValues<float>(key).size();
            if (basic.HasSmallGame(game) && count != 0 && count != names.size())
                throw std::runtime_error(
                    std::string(key) + ": needs a weight for each symbol that " + data.name + " turns into");
        }
    }
}

void CheckCollections(const MachineConfig& config) {
    const BasicConfig& basic = config.BasicConfig;
    const auto areSymbols = [&](const std::vector<std::string>& names) {
        return !names.empty() && std::ranges::all_of(names, [&](const std::string& name) {
            return config.SymbolConfig.GetSymbol(name) != kNoSymbol;
        });
    };
    if (basic.IsMultiLine)
        return; // they collect what their reels show
    Require(
        basic.TriggerType != TriggerType::Collect || areSymbols(basic.CollectSymbol),
        "CollectSymbols: which symbols are collected?");
    Require(
        !basic.IsCollection2() || areSymbols(basic.Collect2Symbol),
        "Collect2Symbols: which symbols are collected?");
}

void CheckWheels(const MachineConfig& config) {
    if (!config.BasicConfig.HasSmallGame(SmallGameState::Wheel))
        return;
    for (const CoreLuckyMode mode : {CoreLuckyMode::Normal, CoreLuckyMode::LongLucky}) {
        for (const PimRow& row : config.GetPayoutConfig(mode)->Rows()) {
            for (const std::string& name : row.Payout->wheelNames) {
                const WheelConfig* wheel = config.GetCurWheelConfig(mode, name);
                Require(wheel && wheel->ProbSum() > 0, "wheelNames: each must be a wheel of WheelSheetNames");
            }
        }
    }
}

void CheckTapBoxes(const MachineConfig& config) {
    const auto* taps = config.GetSmallGameConfig<TapBoxConfig>(SmallGameState::TapBox);
    if (!taps)
        return;
    Require(!config.BasicConfig.IsMultiLine, "TapBox is for machines with one line");
    const auto requireTable = [](const auto& values, const std::vector<float>& probs, const char* problem) {
        Require(values.size() == probs.size() && RollHelper(probs).GetTotalProb() > 0, problem);
    };
    if (config.BasicConfig.TapBoxPuzzleType == TapBoxPuzzleType::PuzzleTapScroll) {
        for (const auto* rates :
             {&taps->TapScrollNormalStepRate,
              &taps->TapScrollLuckyStepRate,
              &taps->TapScrollNormalDoubleRate,
              &taps->TapScrollLuckyDoubleRate})
            Require(!rates->empty(), "StepPlusPossibility, DoublePossibility: how likely are they?");
        for (const auto* probs : {&taps->TapScrollNormalStepKindRate, &taps->TapScrollLuckyStepKindRate})
            requireTable(taps->TapScrollStepKind, *probs, "StepKind: each needs its possibility");
        for (const auto* probs : {&taps->TapScrollNormalBetRate, &taps->TapScrollLuckyBetRate})
            requireTable(taps->TapScrollBetRate, *probs, "TapBetRatio: each needs its possibility");
        return;
    }
    Require(config.BasicConfig.TapBoxPuzzleType != TapBoxPuzzleType::None, "TapBoxPuzzleType: which board?");
    for (const auto* probs : {&taps->TapBoxRatioProbsOfNormal, &taps->TapBoxRatioProbsOfLucky})
        requireTable(taps->TapBoxWinRatios, *probs, "TapBoxWinRatios: each needs its probability");
    const bool hasLastBox = taps->IsEndWhenAllBoxOpen && taps->TapBoxTotalBoxNum > 0;
    for (const auto* probs : {&taps->TapBoxWinProbsOfNormal, &taps->TapBoxWinProbsOfLucky})
        Require(
            !probs->empty() && (hasLastBox || probs->back() < 1),
            "TapBoxWinProbs: with a last one of 1 the game would never end");
}

void CheckPrizes(const MachineConfig& config) {
    if (const auto* roll = config.GetSmallGameConfig<DollarRollConfig>(SmallGameState::DollarRoll)) {
        for (const auto* chances :
             {&roll->DollarRollFirstPossibility, &roll->LuckyDollarRollFirstPossibility})
            Require(
                chances->size() <= roll->DollarRollRatios.size() && RollHelper(*chances).GetTotalProb() > 0,
                "DollarRollFirstPossibility: with which bill do ladders begin?");
        for (const auto* steps :
             {&roll->DollarRollLevelUpPossibility, &roll->LuckyDollarRollLevelUpPossibility})
            Require(
                std::ranges::any_of(*steps, [](const auto& step) { return step.second > 0; }),
                "DollarRollLevelUpPossibility: how far do ladders climb?");
    }
    if (const auto* dice = config.GetSmallGameConfig<DoubleDicesConfig>(SmallGameState::DoubleDices))
        Require(dice->DoubleDicesResultRatio.size() > 12, "DoubleDicesResultRatio: each sum needs its own");
}

void CheckRespins(const MachineConfig& config) {
    for (const SmallGameState state : {SmallGameState::ReSpinRatio, SmallGameState::RandomSpin}) {
        const auto* run = config.GetSmallGameConfig<WinningRunConfig>(state);
        if (!run)
            continue;
        for (const auto* hits : {&run->FreeSpinHits, &run->LongLuckyFreeSpinHits})
            Require(
                !hits->empty() && hits->back() < 1,
                "FreeSpinHits: with a last one of 1 the run would never end");
    }
    const auto* respins = config.GetSmallGameConfig<ReSpinConfig>(SmallGameState::ReSpinRatio);
    Require(
        !respins || !respins->FreeSpinBasicRatioForTime.empty(),
        "FreeSpinBasicRatioForTime: what do they pay?");
    if (const auto* bets = config.GetSmallGameConfig<NinelineReSpinConfig>(SmallGameState::NinelineReSpin)) {
        Require(bets->BonusBetCount > 0, "BonusBetCount: respins need a bonus bet to hold");
        Require(
            bets->BetRollHelper.GetTotalProb() > 0 &&
                bets->BonusBetRatio.size() == bets->BonusBetRatioProb.size(),
            "BonusBetRatio: each needs its probability");
        Require(
            std::ranges::min(bets->BonusBetRatio) > 0,
            "BonusBetRatio: each must be above 0, or its bonus bet is never held");
        try {
            bets->EvaluateFormula({1, 1, 1, 1});
        } catch (const std::runtime_error& error) {
            throw std::runtime_error("FormulaRatio: " + std::string(error.what()));
        }
    }
    if (const auto* ratios =
            config.GetSmallGameConfig<NinelineLuckyRatioConfig>(SmallGameState::NinelineLuckyRatio)) {
        for (const auto* weights : {&ratios->NormalRatioWeights, &ratios->LuckyRatioWeights})
            Require(
                weights->size() == ratios->LuckyRatios.size() && CanDraw(*weights),
                "NormalRatioWeights, LuckyRatioWeights: each of LuckyRatios needs its weight");
    }
    if (const auto* vegas = config.GetSmallGameConfig<DeluxeVagasConfig>(SmallGameState::DeluxeVegas)) {
        Require(vegas->TrigRespinBonusCount > 0, "BonusBetCount: respins need a bonus bet to hold");
        Require(
            vegas->GetFreeSpinTimesByCount(0) <= 0,
            "TrigDeluxeVagasRowCount: the first must be 0, or free spins would always win others");
    }
    if (const auto* held = config.GetSmallGameConfig<RepidHitConfig>(SmallGameState::BonusFewTimesRespin)) {
        Require(held->FewTimesRespinCount > 0, "FewTimesRespinCount: how many are there?");
        Require(
            config.SymbolConfig.GetSymbolDataByType(SymbolType::Jackpot),
            "BonusFewTimesRespin holds a symbol of type Jackpot on each reel; there is none");
    }
    if (const auto* horn = config.GetSmallGameConfig<CornucopiaConfig>(SmallGameState::Cornucopia)) {
        const std::size_t options = horn->FreeSpinDefaultStep.size();
        Require(
            options > 0 && horn->FreeSpinRadioProb.size() == 4 * options,
            "FreeSpinRadioProb: each series of free spins needs four");
        for (std::size_t option = 0; option < options; ++option)
            Require(
                RollHelper(std::span(horn->FreeSpinRadioProb).subspan(4 * option, 4)).GetTotalProb() > 0,
                "FreeSpinRadioProb: one of each four must be above 0");
        Require(horn->LowWinRadio.size() >= options + 2, "LowWinRadio: two more than series of free spins");
    }
}

} // namespace

MachineConfig::MachineConfig(std::string name)
    : Name(std::move(name)),
      BasicConfig(Load<BasicSheet>(Name, ::BasicConfig::Name)),
      SymbolConfig(Load<SymbolSheet>(Name, ::SymbolConfig::Name)),
      ReelConfig(Load<ReelSheet>(Name, ::ReelConfig::Name), BasicConfig, SymbolConfig) {
    if (BasicConfig.IsMultiLine)
        _paylines = std::make_unique<const ::PaylineConfig>(
            *Load<PaylineSheet>(Name, ::PaylineConfig::Name), BasicConfig);
    else if (BasicConfig.ReelCount != 3 && BasicConfig.ReelCount != 4)
        throw std::runtime_error("machines with one line have three or four reels");
    if (BasicConfig.IsMultiRowMachine && BasicConfig.ReelCount != CoreDefine::MaxStripCount)
        throw std::runtime_error("ReelCount: machines whose reels are single cells have nine");
    LoadPayouts();
    if (BasicConfig.ForceWinPayoutId > std::ssize(GetPayoutConfig(CoreLuckyMode::Normal)->Rows()))
        throw std::runtime_error("ForceWinPayoutId names no row of payouts");
    if (BasicConfig.HasPreparedStops())
        LoadDistributions();
    LoadRollers();
    LoadSmallGames();
    CheckSpinCounts(*this);
    CheckFreeSpins(*this);
    CheckRewinds(*this);
    CheckSwitches(*this);
    CheckVolatileSymbols(*this);
    CheckCollections(*this);
    CheckWheels(*this);
    CheckTapBoxes(*this);
    CheckPrizes(*this);
    CheckRespins(*this);
}

MachineConfig::~MachineConfig() = default;

void MachineConfig::LoadPayouts() {
    const auto load = [&](const char* sheet) {
        return Keep<::PayoutConfig>(
            _payouts, std::make_unique<const ::PayoutConfig>(Load<PayoutSheet>(Name, sheet), SymbolConfig));
    };
    const ::PayoutConfig* normal = load(::PayoutConfig::Name);
    for (ModeTables& tables : _modes)
        tables.payout = normal;
    if (BasicConfig.IsMultiLine)
        return; // luck changes their reels or distributions

    Mode(CoreLuckyMode::LongLucky).payout = load(::PayoutConfig::LuckySheetName);
    if (Has(Name, ::PayoutConfig::UnluckySheetName))
        Mode(CoreLuckyMode::Unlucky).payout = load(::PayoutConfig::UnluckySheetName);
    for (const CoreLuckyMode mode : kDerivedModes) {
        const float ratio = GetExchangeRatio(mode, false);
        Mode(mode).payout = Keep(_payouts, std::make_unique<const ::PayoutConfig>(*normal, mode, ratio));
    }

    const auto loadMiss = [&](const char* sheet) {
        return Keep<::NearHitConfig>(
            _nearHits,
            std::make_unique<const ::NearHitConfig>(Load<NearHitSheet>(Name, sheet), SymbolConfig));
    };
    const ::NearHitConfig* nearHits = loadMiss(::NearHitConfig::Name);
    for (ModeTables& tables : _modes)
        tables.nearHit = nearHits;
    Mode(CoreLuckyMode::LongLucky).nearHit = loadMiss(::NearHitConfig::LuckySheetName);
}

void MachineConfig::LoadDistributions() {
    const auto load = [&](const char* sheet) {
        return Keep<::PayoutDistConfig>(
            _payoutDists, std::make_unique<const ::PayoutDistConfig>(Load<PayoutDistSheet>(Name, sheet)));
    };
    const ::PayoutDistConfig* normal = load(::PayoutDistConfig::Name);
    for (ModeTables& tables : _modes)
        tables.payoutDist = normal;
    Mode(CoreLuckyMode::LongLucky).payoutDist = load(::PayoutDistConfig::LuckySheetName);
    if (Has(Name, ::PayoutDistConfig::UnluckySheetName))
        Mode(CoreLuckyMode::Unlucky).payoutDist = load(::PayoutDistConfig::UnluckySheetName);
    for (const CoreLuckyMode mode : kDerivedModes) {
        const float ratio = GetExchangeRatio(mode, true);
        Mode(mode).payoutDist =
            Keep(_payoutDists, std::make_unique<const ::PayoutDistConfig>(*normal, mode, ratio));
    }

    const auto loadMiss = [&](const char* sheet) {
        return Keep<::NearHitDistConfig>(
            _nearHitDists, std::make_unique<const ::NearHitDistConfig>(*Load<NearHitDistSheet>(Name, sheet)));
    };
    const ::NearHitDistConfig* nearHits = loadMiss(::NearHitDistConfig::Name);
    for (ModeTables& tables : _modes)
        tables.nearHitDist = nearHits;
    Mode(CoreLuckyMode::LongLucky).nearHitDist = loadMiss(::NearHitDistConfig::LuckySheetName);

    const auto results = Load<RewardResultSheet>(Name, ::RewardResultConfig::Name);
    CheckRewardResults(*this, *results);
    _rewardResults = std::make_unique<const ::RewardResultConfig>(results);
}

// Shares of wins, near hits and losses come from the totals of their tables, in single precision.
void MachineConfig::LoadRollers() {
    for (ModeTables& tables : _modes) {
        const auto load = [&](const auto& wins, const auto* misses) {
            const float win = wins.TotalProb();
            const float miss = misses ? misses->TotalProb() : 0;
            const float shares[] = {win, miss, 1 - win - miss};
            tables.spin = RollHelper(shares);
            tables.win = RollHelper(wins.OverallHitArray());
            if (misses)
                tables.miss = RollHelper(misses->OverallHitArray());
        };
        if (tables.payoutDist)
            load(*tables.payoutDist, tables.nearHitDist);
        else
            load(*tables.payout, tables.nearHit);
    }
}

void MachineConfig::LoadSmallGames() {
    for (const std::string& wheel : BasicConfig.WheelSheetNames) {
        _wheels[wheel] = std::make_unique<const WheelConfig>(Load<WheelSheet>(Name, wheel));
        _luckyWheels[wheel] = std::make_unique<const WheelConfig>(Load<WheelSheet>(Name, "Lucky" + wheel));
    }
    const auto basic = Load<BasicSheet>(Name, ::BasicConfig::Name);
    for (int i = 0; i < static_cast<int>(SmallGameState::Count); ++i) {
        const auto state = static_cast<SmallGameState>(i);
        if (!BasicConfig.HasSmallGame(state))
            continue;
        if (auto config = SmallGameConfigFactory::CreateSmallGameConfig(state, basic))
            _smallGames[state] = std::move(config);
        if (!_smallGameTrigger)
            _smallGameTrigger = std::make_unique<const ::SmallGameTriggerConfig>(basic);
    }
}

const WheelConfig* MachineConfig::GetCurWheelConfig(CoreLuckyMode mode, const std::string& name) const {
    const bool isLucky = mode != CoreLuckyMode::Normal && mode != CoreLuckyMode::Unlucky;
    const auto& wheels = isLucky ? _luckyWheels : _wheels;
    const auto found = wheels.find(name);
    return found == wheels.end() ? nullptr : found->second.get();
}
